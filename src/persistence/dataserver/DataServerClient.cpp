/*
 * Hands out what the device has of a configuration at once, and queues a request for something
 * newer. A routine gathers queued keys into batches and sends each batch as one query; the reply
 * is matched to the queue by key, verified, cached and reported to whoever asked. m_Requests holds
 * what is still open, m_Sent tells whether a query has taken a request along, and m_Deadlines
 * holds the queries under way. Until Initialize has run, requests are collected but not sent.
 */
#include "persistence/dataserver/DataServerClient.h"

#include "core/json/PemboJson.h"
#include "core/json/UniqueProjectIdentifier.h"
#include "core/log/Depembo.h"
#include "core/log/Reports.h"
#include "engine/data/Bytes.h"
#include "engine/data/Cryptography.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/DeviceFacts.h"
#include "engine/net/Http.h"
#include "engine/net/Network.h"
#include "engine/net/Uri.h"
#include "persistence/cloud/PersistentData.h"
#include "persistence/dataserver/Answer.h"
#include "persistence/dataserver/CountryCodes.h"
#include "persistence/dataserver/DataServerClientConfiguration.h"
#include "persistence/dataserver/DataServerClientSettings.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(DataServerClient)

namespace
{
const std::string& UserId()
{
    PersistentData::LoadData();
    return PersistentData::PrivateId();
}

constexpr std::string_view DEBUG_TAG = "DataServerClient";
constexpr const char* DATA_SERVER_FOLDER = "DataServerClient";
constexpr const char* CONFIG_VERSION_KEY = "CONFIG_VERSION";
constexpr const char* GOOGLEPLAY_PLATFORM_NAME = "GooglePlay";
// In place of a document that the device has already.
constexpr std::string_view HASH_SAME = ":hash:same";

PerRun<Event<>> s_OnDataServerInitialized;
PerRun<DataServerClientLocale> s_Locale;
// The cache is given the same locale that ParseLocation updates from the replies.
PerRun<std::unique_ptr<DataServerClientCache>> s_Cache(
    [] { return std::make_unique<DataServerClientCache>(DataFolder() / DATA_SERVER_FOLDER, *s_Locale); });
}

Event<>& DataServerClient::OnDataServerInitialized() { return *s_OnDataServerInitialized; }
const std::string& DataServerClient::ClientCountryCode() { return s_Locale->CountryCode(); }
const std::string& DataServerClient::ClientRegionCode() { return s_Locale->RegionCode(); }
DataServerClientCache& DataServerClient::Cache() { return **s_Cache; }

// What the device has

JSONFile DataServerClient::GetJSONFileForKey(const std::string& key, DataServerRequestCallback callback)
{
    const auto request = std::make_shared<DataServerRequest>(key, std::move(callback));
    request->m_Data = GetLastAnswer(key);
    JSONFile document = ReadAnswer(key, request->m_Data);
    // The hash comes from the kept answer, before the packaged document can take its place below.
    // With nothing kept it is empty, and the key goes out alone.
    request->m_Hash = document.Values().GetText(JSONFile::HASH_KEY);
    // Without a packaged default the caller gets an empty document even if an answer is kept. The
    // request still holds that answer in m_Data.
    if (const auto packaged = JSONFile::DefaultPathWithKey(key); !packaged)
        document = {};
    else if (request->m_Data.empty())
        document.Initialize(*packaged);
    // Without a client the caller still gets the document, but nothing is queued.
    if (const Ref<DataServerClient> client = Instance())
        client->QueueRequest(request);
    return document;
}

std::string DataServerClient::GetLastAnswer(const std::string& key)
{
    const std::string answer = Cache().Read(key);
    // The signature is checked at each read, because the file may have changed since it was
    // written.
    return VerifyData(answer) ? answer : "";
}

std::string DataServerClient::GetDebugFilePath(const std::string& key)
{
    // The file lies beside the cached one: "Apps.json" gives "Apps.debug.json".
    return key.empty() ? "" : Cache().GetFilePath(key).replace_extension(".debug.json").string();
}

bool DataServerClient::IsGdprComplianceRequired(const std::string& key)
{
    // The present country joins those that answers were kept for, so moving elsewhere does not
    // lift the rules for older data. An unknown country counts as one where they hold.
    std::vector<std::string> codes = Cache().GetUsedCountryCodes(key);
    codes.push_back(ClientCountryCode());
    return DataServerClientLocale::IsUnknownCountryCode(ClientCountryCode()) || DataServerClientLocale::IsGdprComplianceRequired(codes);
}

bool DataServerClient::VerifyData(std::string_view requestData)
{
    // The form is the text, one zero byte, then the signature in Base64. No zero byte, or a second
    // one, makes the whole invalid.
    const std::size_t end = requestData.find('\0');
    if (end == requestData.npos || requestData.find('\0', end + 1) != requestData.npos)
        return false;
    const Held<DataServerClientSettings> settings = DataServerClientSettings::Get();
    const auto signature = FromBase64(requestData.substr(end + 1));
    if (!signature || settings->m_PublicKey.empty())
        return false;
    // An invalid argument in the check counts as a failed signature, so callers get false and no
    // exception.
    try
    {
        return IsSignedBy(settings->m_PublicKey, ToAscii(requestData.substr(0, end)), *signature);
    }
    catch (const std::invalid_argument& error)
    {
        Depembo::LogException(DEBUG_TAG, error);
        return false;
    }
}

// The client

void DataServerClient::Initialize(const DataServerClientSettings& settings, const std::string& url, eDataServerCallbackMode callbackMode)
{
    // Done once. A later call keeps the configuration and its handler, but still replaces the
    // parameters and the callback mode.
    if (!m_Configuration)
    {
        m_Configuration = MakeAsset<DataServerClientConfiguration>();
        m_Configuration->Updated.Add(this, [this](const auto&) { ConfigurationUpdate(); });
        m_Configuration->Load();
        ConfigurationUpdate();
    }
    // Must follow ConfigurationUpdate, which sets the same member and would overwrite the given
    // address.
    if (!url.empty())
        m_ServerUrl = url;
    m_Parameters = {{"v", AppFacts().m_Version},
                    {"b", settings.m_BrandName},
                    {"a", settings.m_AppName},
                    {"p", GOOGLEPLAY_PLATFORM_NAME + UniqueProjectIdentifier::GlobalIdentifier()}};
    Network::Changed().AddOnce(this, &DataServerClient::InternetStatusChange);
    // Clears what another version has kept before sending is allowed, so that no fresh answer is
    // deleted with it.
    CheckConfigVersion();
    // This and the callback mode are set before the event is raised, so that a handler asking for
    // a configuration already gets its request sent, and in the right mode.
    m_IsInitialized = true;
    m_CallbackMode = callbackMode;
    s_OnDataServerInitialized->RaiseGuarded("the start of the data server's client");
}

void DataServerClient::ConfigurationUpdate() { m_ServerUrl = m_Configuration->ProductionURL(); }

// What an earlier version has kept may not suit this one.
void DataServerClient::CheckConfigVersion()
{
    const std::string& version = AppFacts().m_Version;
    // An unknown version leaves the cache alone. On a first start nothing is stored, so the cache
    // is cleared and the version noted.
    if (version.empty() || Preferences().Get(CONFIG_VERSION_KEY, "") == version)
        return;
    // Deleting comes before noting the version: if the app ends in between, the next start deletes
    // again.
    Cache().Delete();
    Preferences().Set(CONFIG_VERSION_KEY, version);
}

void DataServerClient::InternetStatusChange(bool isReachable)
{
    m_IsInternetReachable = isReachable;
    if (!isReachable || !m_IsInitialized)
        return;
    // Sends at once instead of waiting for a batch. The routine is needed just for what remains:
    // of 250 waiting keys, 200 go now and 50 a second later.
    DispatchQueuedRequests();
    if (!AllRequestsSent())
        Start(ProcessQueuedRequests());
}

// Asking

DataServerClient::DataServerRequestRef DataServerClient::FindRequest(std::string_view key) const
{
    const auto found = std::ranges::find(m_Requests, key, [](const auto& request) -> std::string_view { return request->Key(); });
    return found == m_Requests.end() ? nullptr : *found;
}

bool DataServerClient::AllRequestsSent() const
{
    // An empty queue counts as sent, which is what ends the routine and keeps new ones from
    // starting.
    return std::ranges::all_of(m_Requests, [](const auto& request) { return request->m_Sent; });
}

void DataServerClient::QueueRequest(const DataServerRequestRef& request)
{
    // The queue holds one request for each key. If the key is there already, the mode decides
    // whether the new callbacks join it or the new request fails. With no query under way, one
    // marked as sent is opened again.
    const DataServerRequestRef queued = FindRequest(request->Key());
    // An answer that has left it out is no reason to stay silent for ever.
    if (queued && m_Deadlines.empty())
        queued->m_Sent = false;
    if (!queued)
        m_Requests.push_back(request);
    else if (m_CallbackMode == eDataServerCallbackMode::Additive)
        queued->m_Callbacks.insert(queued->m_Callbacks.end(), request->m_Callbacks.begin(), request->m_Callbacks.end());
    else
    {
        // The new request is completed within this call and does not enter the queue. The earlier
        // one goes on unharmed.
        request->SetError(eRequestError::DUPLICATE, "DataServerClient: Duplicate Request Already in Queue: " + request->Key());
        request->RequestComplete();
    }
    // Keys asked for during the wait share the query: with one at 0 s and another at 0.5 s, the
    // routine that wakes after a second takes both, and a later one finds nothing left to send.
    if (m_IsInitialized && !AllRequestsSent())
        Start(ProcessQueuedRequests());
}

// Once offline, it is the return of the internet that goes on.
Routine DataServerClient::ProcessQueuedRequests()
{
    // Waits before the first dispatch too, which is what lets a batch fill. Further turns serve
    // keys beyond the batch size, or experiments that are not known yet.
    do
    {
        co_yield Seconds(BATCH_TIME);
        DispatchQueuedRequests();
    } while (m_IsInternetReachable && !AllRequestsSent());
}

DataServerClient::sExperiments& DataServerClient::Experiments()
{
    // Until somebody sets other functions through the returned reference, the experiments count as
    // known and add nothing to the query.
    static sExperiments s_Experiments{[] { return true; }, [] { return std::string(); }};
    return s_Experiments;
}

void DataServerClient::DispatchQueuedRequests()
{
    if (AllRequestsSent())
        return;
    // Checked before the internet, since the packaged documents need no connection.
    if (m_ServerUrl.empty())
        return AnswerFromPackage();
    if (!m_IsInternetReachable)
    {
        HandleSendingError(eRequestError::NO_INTERNET, "DataServerClient: No Internet");
        return StopRoutines();
    }
    // The requests stay unsent, so the routine tries again after its next wait.
    if (!Experiments().m_AreKnown())
        return;
    // Canceled requests go first, so that they take up no places in the batch.
    RemoveCanceledRequests();
    std::vector<std::string> keys;
    for (const DataServerRequestRef& request : m_Requests)
        if (!request->m_Sent && keys.size() < BATCH_REQUEST_SIZE)
        {
            // A key with a known hash goes as "Apps:1a2b", so that the server can say that nothing
            // has changed instead of sending the document again.
            keys.push_back(request->m_Hash.empty() ? request->Key() : request->Key() + ":" + request->m_Hash);
            request->m_Sent = true;
        }
    // The list is empty when all that was unsent had been canceled.
    if (!keys.empty())
        Start(RequestData(MakeQuery(keys)));
}

// Without a server the packaged documents are what it would say.
void DataServerClient::AnswerFromPackage()
{
    // The queue is emptied before anyone is told, so that a callback asking for another document
    // adds to a new queue and does not disturb this loop.
    for (const DataServerRequestRef& request : std::exchange(m_Requests, {}))
    {
        const auto packaged = JSONFile::DefaultPathWithKey(request->Key());
        JSONFile document;
        document.Initialize(packaged.value_or(""));
        request->m_Data = document.ToJson();
        if (packaged)
            request->SetError(eRequestError::OK, "");
        else
            request->SetError(eRequestError::INVALID, "DataServerClient: No data for Key: " + request->Key());
        request->RequestComplete();
    }
}

std::string DataServerClient::MakeQuery(const std::vector<std::string>& keys) const
{
    // The path is appended directly, so the configured address must bring its own closing slash.
    std::string query = m_ServerUrl + "query?";
    for (const auto& [name, value] : m_Parameters)
        query += name + "=" + PercentEncode(value) + "&";
    std::string list = PemboJson::toJson(keys);
    // Spaces go from the whole list, also from within keys, so a key must not contain any.
    std::erase(list, ' ');
    query += "s=" + PercentEncode(list);
    // Added as it is, unlike the other values, so the description must already be fit for a query.
    if (const std::string experiments = Experiments().m_Describe(); !experiments.empty())
        query += "&ab=" + experiments;
    return query + "&uuid=" + PercentEncode(UserId());
}

// The address is taken by value, because the routine goes on after the caller's temporary is gone.
Routine DataServerClient::RequestData(std::string url)
{
    // The number is kept locally, since other queries may raise m_LastQuery while this one waits.
    // Sent at game time 30, it is overdue after 40.
    const int query = ++m_LastQuery;
    m_Deadlines[query] = GameTime() + REQUEST_TIMEOUT;
    const HttpRequest request = Http::Send({.m_Url = std::move(url)});
    co_yield request;
    // Once its time is up and everybody has been told, only an answer is still news.
    const bool isAwaited = m_Deadlines.erase(query) > 0;
    if (request.Error().empty())
        ParseData(request.Body());
    else if (isAwaited)
        HandleSendingError(eRequestError::SERVER_ERROR, "DataServerClient: Received error response from Data Server: " + request.Error());
}

void DataServerClient::OnFrame()
{
    // One overdue query is enough to report the failure to everything queued. That also clears the
    // deadlines, so the same timeout is not raised again in the next frame.
    if (std::ranges::none_of(m_Deadlines, [](const auto& deadline) { return GameTime() > deadline.second; }))
        return;
    HandleSendingError(eRequestError::UNKNOWN, "DataServerClient: Request timeout:" + std::to_string(REQUEST_TIMEOUT));
}

// Those that somebody waits for stay, for the next time that anything is sent.
void DataServerClient::HandleSendingError(eRequestError type, const std::string& message)
{
    // Clearing the deadlines marks all queries under way as no longer awaited, so that their later
    // errors are not reported a second time.
    m_Deadlines.clear();
    // Goes over a copy, because a callback may queue another request and change m_Requests during
    // the loop.
    for (const DataServerRequestRef& request : std::vector(m_Requests))
    {
        request->Reset();
        request->SetError(type, message);
        request->RequestComplete();
    }
    RemoveCanceledRequests();
}

void DataServerClient::RemoveCanceledRequests()
{
    std::erase_if(m_Requests, [](const DataServerRequestRef& request) { return request->m_IsCanceled; });
}

// Answers

void DataServerClient::ParseData(const std::string& body)
{
    const JsonValue parsed = PemboJson::jsonDecode(body);
    // Also when it was cut off.
    if (parsed.IsNull())
        return HandleSendingError(eRequestError::SERVER_ERROR, "DataServerClient: Invalid data received from server");
    // Valid JSON that is no table counts as an empty one: no key is answered, and the requests
    // stay queued.
    const Hashtable reply = parsed.As<Hashtable>() ? *parsed.As<Hashtable>() : Hashtable();
    // The location must come first, because the cache files the answers below under the country
    // and region known at that time.
    ParseLocation(reply);
    // The reply repeats the keys and holds each answer under its own: {"query": {"s": ["Apps"]},
    // "Apps": "..."}. A key that is not repeated there stays open.
    const Hashtable* const query = reply.FindAs<Hashtable>("query");
    const JsonValue* const answered = query ? query->Find("s") : nullptr;
    if (const auto* const keys = answered ? answered->As<ArrayList>() : nullptr)
        for (const JsonValue& key : *keys)
        {
            const DataServerRequestRef request = key.As<std::string>() ? FindRequest(*key.As<std::string>()) : nullptr;
            if (!request)
                continue;
            TakeAnswer(*request, reply.Find(request->Key()));
            // Removed before its callbacks run, so that one asking for the same key again starts a
            // new request instead of meeting this one as a duplicate. The local reference keeps it
            // alive until then.
            std::erase(m_Requests, request);
            request->RequestComplete();
        }
}

void DataServerClient::ParseLocation(const Hashtable& reply)
{
    const Hashtable* const location = reply.FindAs<Hashtable>("IPLocationInfo");
    // The country comes either in a table with details or as a plain member. If neither names one,
    // the last known location stays.
    const std::string country = location ? location->GetText("country_iso_code") : reply.GetText("ClientCountryCode");
    if (!country.empty())
    {
        s_Locale->SetCountryCode(country);
        // Set along with the country, and emptied when the reply gives no region, so that no
        // region of an earlier country remains.
        s_Locale->SetRegionCode(location ? location->GetText("subdivision_1_name") : "");
    }
    Reports::SetUserProperties({{"DATA_SERVER_COUNTRY", ClientCountryCode()}, {"DATA_SERVER_REGION", ClientRegionCode()}});
}

void DataServerClient::TakeAnswer(DataServerRequest& request, const JsonValue* answer)
{
    // A text is a document or the mark for an unchanged one, a table is a refusal with its reason,
    // and anything else means that there is no data.
    const auto* const data = answer ? answer->As<std::string>() : nullptr;
    const auto* const refusal = answer ? answer->As<Hashtable>() : nullptr;
    request.SetError(eRequestError::OK, "");
    // Checked before the signature, since the mark carries none and would fail as a document.
    if (data && *data == HASH_SAME)
    {
        // The device may be in another country now, for which nothing or something older is kept.
        if (!request.m_Data.empty())
            Cache().Write(request.Key(), request.m_Data);
    }
    else if (data && VerifyData(*data))
    {
        // Kept with its signature, which GetLastAnswer needs to verify it again.
        Cache().Write(request.Key(), *data);
        request.m_Data = *data;
    }
    else if (data)
    {
        // Neither the cache nor m_Data is touched, so the earlier answer remains in use.
        request.SetError(eRequestError::VERIFICATION_ERROR, "DataServerClient: Could not verify data for Key: " + request.Key());
        if (!std::exchange(m_HasWarned, true))
            Depembo::LogWarning(DEBUG_TAG, "What " + m_ServerUrl +
                                               " says is not signed with the key that this game knows, so the game goes "
                                               "on with what it has. Publish with the key that it was built for");
    }
    else
    {
        const std::string reason = refusal ? refusal->GetText("error") : "";
        request.SetError(eRequestError::INVALID, reason.empty() ? "DataServerClient: No data for Key: " + request.Key() : reason);
    }
}
}
