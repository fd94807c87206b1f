#include "persistence/cloud/CloudSettings.h"

#include "app/modules/FrameworkSettings.h"

namespace game
{
ENGINE_FIELDS(CloudSettings, m_Url, m_StagingUrl)

Held<CloudSettings> CloudSettings::Get()
{
    const Ref<FrameworkSettings> all = FrameworkSettings::Instance();
    if (const Ref<CloudSettings> settings = all ? all->Get<CloudSettings>() : Ref<CloudSettings>())
        return settings;
    return MakeAsset<CloudSettings>();
}
}
