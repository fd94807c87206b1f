#pragma once

#include "core/singletons/SingletonComponent.h"
#include "persistence/dataserver/DataServerClientCache.h"
#include "persistence/dataserver/DataServerRequest.h"

namespace game
{
class DataServerClientConfiguration;
class DataServerClientSettings;

// Fetches the latest configurations from the maker's data server. Those that are asked for within a second go out together. What
// comes back counts only with the server's signature, and is kept for the next start. Nobody waits for an answer: everything
// begins with what the device has.
class DataServerClient : public SingletonComponent<DataServerClient>
{
    ENGINE_CLASS(DataServerClient, SingletonComponent<DataServerClient>)

public:
    using eRequestError = DataServerRequest::eRequestError;
    using DataServerRequestCallback = DataServerRequest::DataServerRequestCallback;
    using DataServerRequestRef = std::shared_ptr<DataServerRequest>;

    // What a second request for a key does that is being asked for.
    enum class eDataServerCallbackMode
    {
        // It fails.
        Single,
        // Both hear the answer.
        Additive,
    };

    // Seconds that a batch waits for more keys, keys in a query, and seconds until an answer must be there.
    static constexpr float BATCH_TIME = 1;
    static constexpr std::size_t BATCH_REQUEST_SIZE = 200;
    static constexpr int REQUEST_TIMEOUT = 10;

    // Whether it sends already, and the moment from which on it does. Add handlers with AddOnce.
    static bool IsInitialized() { return !IsInstanceNull() && Instance()->m_IsInitialized; }
    static Event<>& OnDataServerInitialized();
    // Without one the packaged documents are the answers.
    static bool HasServer() { return !IsInstanceNull() && !Instance()->m_ServerUrl.empty(); }
    // "XX" when unknown.
    static const std::string& ClientCountryCode();
    static const std::string& ClientRegionCode();
    static DataServerClientCache& Cache();

    // Asks for a configuration, and gives what the device has of it until the answer comes: the last answer, if the default is
    // packaged too, else the default.
    static JSONFile GetJSONFileForKey(const std::string& key, DataServerRequestCallback callback);
    // The server's last answer with its signature; empty without one, or when somebody has changed it.
    static std::string GetLastAnswer(const std::string& key);
    // Where developers find what a configuration has become.
    static std::string GetDebugFilePath(const std::string& key);
    static void DeleteFromCache(const std::string& key) { Cache().Delete(key); }

    // Whether the European rules on personal data hold for this device, or have held for what is kept under this key.
    static bool IsGdprComplianceRequired(const std::string& key);
    // Whether a document with its signature comes from the server.
    static bool VerifyData(std::string_view requestData);

    // The experiments decide what the server answers: it is asked once they are known, and each query says what they are.
    struct sExperiments
    {
        bool (*m_AreKnown)();
        std::string (*m_Describe)();
    };
    static sExperiments& Experiments();

    using SingletonComponent<DataServerClient>::Initialize;
    // An address takes the place of the configured one.
    void Initialize(const DataServerClientSettings& settings, const std::string& url, eDataServerCallbackMode callbackMode);
    void QueueRequest(const DataServerRequestRef& request);

protected:
    void OnFrame() override;

private:
    void ConfigurationUpdate();
    void CheckConfigVersion();
    void InternetStatusChange(bool isReachable);

    Routine ProcessQueuedRequests();
    void DispatchQueuedRequests();
    void AnswerFromPackage();
    bool AllRequestsSent() const;
    std::string MakeQuery(const std::vector<std::string>& keys) const;
    Routine RequestData(std::string url);
    void ParseData(const std::string& body);
    void ParseLocation(const Hashtable& reply);
    void TakeAnswer(DataServerRequest& request, const JsonValue* answer);
    void HandleSendingError(eRequestError type, const std::string& message);
    void RemoveCanceledRequests();
    DataServerRequestRef FindRequest(std::string_view key) const;

    eDataServerCallbackMode m_CallbackMode = eDataServerCallbackMode::Single;
    bool m_IsInternetReachable = true;
    std::string m_ServerUrl;
    // Part of every query, in this order.
    std::vector<std::pair<std::string, std::string>> m_Parameters;
    // One for each key, in the order in which they came.
    std::vector<DataServerRequestRef> m_Requests;
    bool m_IsInitialized = false;
    // Game times until which the queries under way must be answered, by their numbers.
    std::map<int, double> m_Deadlines;
    int m_LastQuery = 0;
    // Of a server with another key: once is enough.
    bool m_HasWarned = false;
    Held<DataServerClientConfiguration> m_Configuration;
};
}
