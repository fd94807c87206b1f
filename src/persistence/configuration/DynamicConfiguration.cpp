#include "persistence/configuration/DynamicConfiguration.h"

#include "app/Device.h"
#include "core/Depembo.h"
#include "engine/data/Characters.h"
#include "engine/data/Files.h"
#include "persistence/dataserver/DataServerClient.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
ENGINE_FIELDS(DynamicConfiguration)

namespace
{
constexpr std::string_view DEBUG_TAG = "DynamicConfiguration";
}

void DynamicConfiguration::OnEnable()
{
    Asset::OnEnable();
    DataServerClient::OnDataServerInitialized().AddOnce(this, &DynamicConfiguration::AskServer);
}

void DynamicConfiguration::OnDisable()
{
    DataServerClient::OnDataServerInitialized().Remove(this, &DynamicConfiguration::AskServer);
    Asset::OnDisable();
}

void DynamicConfiguration::Load()
{
    if (!IsCacheEnabled())
        DataServerClient::DeleteFromCache(Key());
    if (!DataServerClient::IsInstanceNull())
        AskServer();
    else if (IsCacheEnabled())
        Reload(LocalDocument());
}

// The server's last answer counts only with its signature.
JSONFile DynamicConfiguration::LocalDocument() const
{
    const std::string answer = DataServerClient::Cache().Read(Key());
    if (answer.empty() || !DataServerClient::VerifyData(answer))
        return PackagedDocument();
    JSONFile document;
    document.ParseFromString(answer);
    return document;
}

JSONFile DynamicConfiguration::PackagedDocument() const
{
    JSONFile document;
    if (const auto path = JSONFile::DefaultPathWithKey(Key()))
        document.Initialize(*path);
    return document;
}

void DynamicConfiguration::AskServer()
{
    m_IsGdprComplianceRequired = DataServerClient::IsGdprComplianceRequired(Key());
    const auto onAnswer = [self = Ref(this)](const DataServerRequest& request)
    {
        if (self)
            self->OnDataServerResponse(request);
    };
    JSONFile document = DataServerClient::GetJSONFileForKey(Key(), onAnswer);
    if (IsCacheEnabled())
        Reload(std::move(document));
}

void DynamicConfiguration::OnDataServerResponse(const DataServerRequest& request)
{
    // An earlier request is still under way, and its answer will come here.
    if (request.ErrorType() == DataServerRequest::eRequestError::DUPLICATE)
        return;
    m_DidReceiveServerResponse = true;
    m_IsGdprComplianceRequired = request.IsGdprComplianceRequired();
    if (request.DidError())
        return OnServerResponseError(request);
    m_IsFromServer = true;
    Reload(request.ProcessedJSONFile());
    ServerResponseReceived.Raise(this);
}

void DynamicConfiguration::LoadFromJsonString(std::string_view json)
{
    JSONFile document;
    document.ParseFromString(json);
    Reload(std::move(document));
}

void DynamicConfiguration::Reload(JSONFile document)
{
    if (document.Values().empty())
        return;
    document.SetFileKey(Key());
    Preprocess(document);
    ReportLocation();
    if (document.IsEqualByValue(m_Configuration))
        return;
    Adopt(std::move(document));
    LoadMetadata();
    Depembo::Log(DEBUG_TAG, "Updated configuration: \"" + Key() + "\".");
    WriteForDevelopers();
    Updated.Raise(this);
}

// Somebody's mistake in a document from outside must not stop the game: what counted before goes on, or what was packaged.
void DynamicConfiguration::Adopt(JSONFile document)
{
    JSONFile before = std::exchange(m_Configuration, std::move(document));
    try
    {
        LoadFromJsonFile(m_Configuration);
    }
    catch (const std::invalid_argument& error)
    {
        Depembo::LogError(DEBUG_TAG, "The configuration \"" + Key() + "\" can't be used: " + error.what());
        m_Configuration = before.Values().empty() ? PackagedDocument() : std::move(before);
        LoadFromJsonFile(m_Configuration);
    }
}

void DynamicConfiguration::ReportLocation()
{
    const char* const location = m_IsFromServer ? "dataServer" : "local";
    if (std::exchange(m_ReportedLocation, location) != location)
        PemboTelemetry::SetUserProperties({{"CONFIG_" + ToUpper(Key()), location}});
}

// {"Metadata": {"Version": "1.2"}}
void DynamicConfiguration::LoadMetadata()
{
    const JsonValue* const metadata = m_Configuration.Values().Find("Metadata");
    const Hashtable* const table = metadata ? metadata->As<Hashtable>() : nullptr;
    const std::string text = table ? table->TryGetValue<std::string>("Version").value_or("") : "";
    if (text.empty())
        return;
    const Version previous = std::exchange(m_Version, Version::Parse(text).value_or(Version(0, 0, 0)));
    if (previous != Version() && previous != m_Version)
        OnVersionChanged(previous, m_Version);
}

void DynamicConfiguration::WriteForDevelopers() const
{
    if (!Device::IsInternal())
        return;
    try
    {
        m_Configuration.WriteFile(DataServerClient::GetDebugFilePath(Key()));
    }
    catch (const FileError& error)
    {
        Depembo::LogException(DEBUG_TAG, error);
    }
}
}
