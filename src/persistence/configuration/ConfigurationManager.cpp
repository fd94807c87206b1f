/*
 * Loads the document of single values and, at each update, goes back from the copy changed by hand
 * to the real one.
 */
#include "persistence/configuration/ConfigurationManager.h"

namespace game
{
ENGINE_FIELDS(ConfigurationManagerConfiguration)

void ConfigurationManager::Initialize()
{
    m_Configuration = MakeAsset<ConfigurationManagerConfiguration>();
    m_Configuration->Updated.Add(this, &ConfigurationManager::OnUpdated);
    m_Configuration->Load();
}

void ConfigurationManager::OnUpdated(Ref<DynamicConfiguration>)
{
    // Done before the event, so that its handlers read the new values and not the copy.
    m_IsUsingCustomFile = false;
    ResetCustomConfigFile();
    OnConfigManagerInitialized.Raise();
}
}
