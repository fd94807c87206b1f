#include "persistence/dataserver/DataServerClientInitializer.h"

#include "core/log/Depembo.h"
#include "persistence/dataserver/DataServerClient.h"

namespace game
{
ENGINE_FIELDS(DataServerClientInitializer)

void DataServerClientInitializer::InitializeModule()
{
    if (!m_Settings->HasAppKeys())
    {
        Depembo::LogError("DataServerClient", "DataServerClient: No app keys for the current platform exist. The DataServerClientSettings "
                                              "of the framework settings must name the brand and the app.");
        return OnFailure();
    }
    // Each visit to the main menu reads its document anew, maybe while an earlier question is still open.
    DataServerClient::Instance()->Initialize(*m_Settings, "", DataServerClient::eDataServerCallbackMode::Additive);
    OnSuccess();
}

bool DataServerClientInitializer::IsModuleInitialized() const { return DataServerClient::IsInitialized(); }
}
