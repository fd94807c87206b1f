/*
 * Takes documents from the last answer, the package, the server or a caller through one gate,
 * Reload, which drops empty and unchanged ones, adopts the rest and raises Updated. Load begins
 * with what is at hand and asks the server at once if its client is ready; otherwise AskServer
 * follows from the event that OnEnable listens to. Subclasses join in through Preprocess, before
 * the comparison, and LoadFromJsonFile, inside Adopt.
 */
#include "persistence/configuration/DynamicConfiguration.h"

#include "core/log/Depembo.h"
#include "core/log/Reports.h"
#include "engine/data/Characters.h"
#include "engine/data/Files.h"
#include "persistence/dataserver/Answer.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/device/Device.h"

namespace game
{
ENGINE_FIELDS(DynamicConfiguration)

namespace
{
constexpr std::string_view DEBUG_TAG = "DynamicConfiguration";

std::string ReportedName(DynamicConfiguration::eLocation location)
{
    using enum DynamicConfiguration::eLocation;
    return location == DataServer           ? "dataServer"
           : location == Swrve              ? "swrveOnly"
           : location == SwrveAndDataServer ? "dataServerAndSwrve"
           : location == ABTest             ? "abTest"
                                            : "local";
}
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
    // The stored answer has to go before either path below can read it.
    if (!IsCacheEnabled())
        DataServerClient::DeleteFromCache(Key());
    if (DataServerClient::IsInitialized())
        return AskServer();
    // When the client is ready later, AskServer runs BeginWith again; Reload then drops the
    // document if it is still the same.
    BeginWith(ReadAnswer(Key(), DataServerClient::GetLastAnswer(Key())));
}

void DynamicConfiguration::AskServer()
{
    // The answer may come when the configuration is gone, hence the check of self.
    const auto onAnswer = [self = Ref(this)](const DataServerRequest& request)
    {
        if (self)
            self->OnDataServerResponse(request);
    };
    BeginWith(DataServerClient::GetJSONFileForKey(Key(), onAnswer));
}

// Without it, or when it has a mistake and there is no other yet, the packaged one counts.
void DynamicConfiguration::BeginWith(JSONFile document)
{
    if (!IsCacheEnabled())
        return;
    // Noted before the move. Reload returns nothing, so a document that was there while
    // m_Configuration is still empty afterwards means that Adopt refused it and had nothing to go
    // back to.
    const bool isThere = !document.Values().empty();
    Reload(std::move(document));
    if (isThere && !m_Configuration.Values().empty())
        return;
    JSONFile packaged;
    packaged.Initialize(JSONFile::DefaultPathWithKey(Key()).value_or(""));
    Reload(std::move(packaged));
}

bool DynamicConfiguration::IsGdprComplianceRequired() const { return DataServerClient::IsGdprComplianceRequired(Key()); }

void DynamicConfiguration::OnDataServerResponse(const DataServerRequest& request)
{
    m_DidReceiveServerResponse = true;
    if (request.DidError())
        return OnServerResponseError(request);
    // Without a server the package has answered.
    if (DataServerClient::HasServer())
        SetLocation(eLocation::DataServer);
    // The location is set by now because Reload reports it. The event below follows even if Reload
    // drops the document; if it is taken, Updated comes first.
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
    // Comes before Preprocess, which may name the document by its key in the log.
    document.SetFileKey(Key());
    Preprocess(document);
    ReportLocation();
    // m_Configuration has been through Preprocess too, so like is compared with like: the same
    // text from the server counts as new when its filters now give other values. The location is
    // reported before this, as it can change while the values don't.
    if (document.IsEqualByValue(m_Configuration))
        return;
    if (!Adopt(std::move(document)))
        return;
    LoadMetadata();
    Depembo::Log(DEBUG_TAG, "Updated configuration: \"" + Key() + "\".");
    WriteForDevelopers();
    Updated.Raise(this);
}

// Somebody's mistake in a document from outside must not stop the game.
bool DynamicConfiguration::Adopt(JSONFile document)
{
    // Swapped in before it is read, so that LoadFromJsonFile finds the new document in
    // m_Configuration as well. An override tells of a mistake by throwing std::invalid_argument;
    // no other type is caught here.
    JSONFile before = std::exchange(m_Configuration, std::move(document));
    try
    {
        LoadFromJsonFile(m_Configuration);
        return true;
    }
    catch (const std::invalid_argument& error)
    {
        Depembo::LogError(DEBUG_TAG, "The configuration \"" + Key() + "\" can't be used: " + error.what());
        m_Configuration = std::move(before);
    }
    // The reading that threw may already have set some fields, so the old document is read once
    // more to put them back.
    if (!m_Configuration.Values().empty())
        LoadFromJsonFile(m_Configuration);
    return false;
}

void DynamicConfiguration::ReportLocation()
{
    // Reports only a change. The previous location starts as None and the present one as Local, so
    // the first document is reported even if nobody has called SetLocation, as "local".
    if (std::exchange(m_PreviousLocation, m_Location) != m_Location)
        Reports::SetUserProperties({{"CONFIG_" + ToUpper(Key()), ReportedName(m_Location)}});
}

void DynamicConfiguration::SetLocation(eLocation location)
{
    // DataServer followed by Swrve, or the other way round, gives SwrveAndDataServer, whose 6 is 2
    // + 4. ABTest after DataServer is just ABTest.
    const bool areBoth = (location == eLocation::DataServer && m_Location == eLocation::Swrve) ||
                         (location == eLocation::Swrve && m_Location == eLocation::DataServer);
    m_Location = areBoth ? eLocation::SwrveAndDataServer : location;
}

// {"Metadata": {"Version": "1.2"}}
void DynamicConfiguration::LoadMetadata()
{
    const auto* const metadata = m_Configuration.Values().FindAs<Hashtable>("Metadata");
    const std::string text = metadata ? metadata->TryGetValue<std::string>("Version").value_or("") : "";
    // A document without a version leaves the last known one in place, and the next that has one
    // is compared with that.
    if (text.empty())
        return;
    // Text that can't be parsed counts as 0.0.0. With "1.2" first and "1.3" next, the first is
    // only stored and the second calls OnVersionChanged with both.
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
        // The file shows the document after Preprocess, with its overrides in it. A FileError is
        // only logged, so that Updated still follows.
        m_Configuration.WriteFile(DataServerClient::GetDebugFilePath(Key()));
    }
    catch (const FileError& error)
    {
        Depembo::LogException(DEBUG_TAG, error);
    }
}
}
