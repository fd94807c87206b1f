/*
 * Holds the settings of cloud saving: the addresses come from CloudSettings at creation, and a
 * document with values sets them anew with the rest.
 */
#include "persistence/cloud/CloudConfiguration.h"

#include "persistence/cloud/CloudSettings.h"

namespace game
{
ENGINE_FIELDS(CloudConfiguration)

void CloudConfiguration::OnCreate()
{
    Super::OnCreate();
    const Held<CloudSettings> settings = CloudSettings::Get();
    m_TargetUrl = settings->m_Url;
    m_TargetStagingUrl = settings->m_StagingUrl;
}

void CloudConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    // An empty document leaves the present values alone.
    if (values.empty())
        return;
    const Held<CloudSettings> settings = CloudSettings::Get();
    // Whatever a document leaves out goes back to its default: one with only a BatchLimit also
    // sets Enabled to false.
    m_Enabled = values.GetValue("Enabled", false);
    m_DistributeNewIDs = values.GetValue("DistributeNewIDs", false);
    m_BatchTime = values.GetValue("BatchTime", 30.0f);
    m_BatchLimit = values.GetValue("BatchLimit", 5);
    m_TargetUrl = values.GetValue("Url", settings->m_Url);
    m_TargetStagingUrl = values.GetValue("StagingUrl", settings->m_StagingUrl);
    m_AccountTable = values.GetValue("AccountTable", "PemboAccountIDs");
}
}
