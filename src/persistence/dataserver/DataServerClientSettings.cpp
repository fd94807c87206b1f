#include "persistence/dataserver/DataServerClientSettings.h"

#include "app/modules/FrameworkSettings.h"

namespace game
{
ENGINE_FIELDS(DataServerClientSettings, m_BrandName, m_AppName, m_ProductionURL, m_DevelopmentURL, m_PublicKey)

Held<DataServerClientSettings> DataServerClientSettings::Get()
{
    const Ref<FrameworkSettings> all = FrameworkSettings::Instance();
    if (const Ref<DataServerClientSettings> settings = all ? all->Get<DataServerClientSettings>() : Ref<DataServerClientSettings>())
        return settings;
    return MakeAsset<DataServerClientSettings>();
}
}
