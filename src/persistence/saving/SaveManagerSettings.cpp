#include "persistence/saving/SaveManagerSettings.h"

#include "app/modules/FrameworkSettings.h"

namespace game
{
ENGINE_FIELDS(SaveManagerSettings, m_SignaturePrefix, m_SignatureSuffix, m_NamePrefix, m_NameSuffix)

Held<SaveManagerSettings> SaveManagerSettings::Get()
{
    const Ref<FrameworkSettings> all = FrameworkSettings::Instance();
    if (const Ref<SaveManagerSettings> settings = all ? all->Get<SaveManagerSettings>() : Ref<SaveManagerSettings>())
        return settings;
    return MakeAsset<SaveManagerSettings>();
}
}
