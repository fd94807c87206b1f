#include "persistence/time/ValidatedTimeSettings.h"

#include "app/modules/FrameworkSettings.h"

namespace game
{
ENGINE_FIELDS(ValidatedTimeSettings, m_HostName, m_Port)

Held<ValidatedTimeSettings> ValidatedTimeSettings::Get()
{
    const Ref<FrameworkSettings> all = FrameworkSettings::Instance();
    if (const Ref<ValidatedTimeSettings> settings = all ? all->Get<ValidatedTimeSettings>() : Ref<ValidatedTimeSettings>())
        return settings;
    return MakeAsset<ValidatedTimeSettings>();
}
}
