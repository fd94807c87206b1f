/*
 * Fills the two server addresses twice: from the settings when the object is created, and again
 * when a document is loaded. An address that the document leaves out falls back to the settings,
 * not to the value held before.
 */
#include "persistence/dataserver/DataServerClientConfiguration.h"

#include "persistence/dataserver/DataServerClientSettings.h"

namespace game
{
ENGINE_FIELDS(DataServerClientConfiguration)

void DataServerClientConfiguration::OnCreate()
{
    Super::OnCreate();
    const Held<DataServerClientSettings> settings = DataServerClientSettings::Get();
    m_ProductionURL = settings->m_ProductionURL;
    m_DevelopmentURL = settings->m_DevelopmentURL;
}

void DataServerClientConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    // An empty document changes nothing, so the addresses held so far stay.
    if (values.empty())
        return;
    const Held<DataServerClientSettings> settings = DataServerClientSettings::Get();
    m_ProductionURL = values.GetValue("ProductionURL", settings->m_ProductionURL);
    m_DevelopmentURL = values.GetValue("DevelopmentURL", settings->m_DevelopmentURL);
}
}
