/*
 * Writes each report to a file at once and sends the files one after another, oldest first. Make
 * gives the component its folder, and Start must follow before anything is kept. Reports go
 * through Write into the growing file m_Batch. OnFrame watches m_SendAt and lets SendOldest post a
 * file, whose path stays in m_Sent until OnAnswer deletes the file or leaves it for another
 * attempt.
 */
#include "telemetry/collector/CollectorClient.h"

#include "core/json/PemboJson.h"
#include "core/log/Depembo.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/NumberText.h"
#include "engine/device/DeviceFacts.h"
#include "engine/net/Network.h"
#include "telemetry/collector/CollectorBatch.h"
#include "telemetry/properties/ChangedProperties.h"

namespace game
{
ENGINE_FIELDS(CollectorClient)

namespace
{
constexpr std::string_view DEBUG_TAG = "Collector";
constexpr const char* FILES = "*.jsonl";

constexpr std::size_t LARGEST_BATCH = 50, MOST_BATCHES = 100;
// Seconds. More may follow at once; after a failure it waits twice as long each time.
constexpr double SEND_DELAY = 10, LONGEST_WAIT = 900;

std::int64_t Milliseconds() { return std::chrono::duration_cast<std::chrono::milliseconds>(UtcNow().time_since_epoch()).count(); }
std::string ToLine(const Hashtable& report) { return PemboJson::toJson(report) + "\n"; }
double Now() { return World::Current().RealNow(); }
}

Ref<CollectorClient> CollectorClient::Make(const std::string& name)
{
    const Ref<SceneObject> object = World::Current().Create("Collector " + name);
    object->KeepAcrossScenes();
    const auto client = object->AddComponent<CollectorClient>();
    client->m_Folder = DataFolder() / "Telemetry" / name;
    return client;
}

void CollectorClient::Start(sCollector collector)
{
    m_Collector = std::move(collector);
    if (m_Collector.m_Address.ends_with('/'))
        m_Collector.m_Address.pop_back();
    // Also what was kept for a collector that there was before.
    if (!IsStarted())
        return DeleteFolder(m_Folder);
    m_Wait = SEND_DELAY;
    // What an earlier run has left goes first.
    m_SendAt = Now();
    BeginSession();
}

// Reports

void CollectorClient::LogEvent(const std::string& name, const TelemetryParameters& parameters)
{
    Write({{"key", name}, {"count", 1}, {"timestamp", Milliseconds()}, {"segmentation", parameters}});
}

void CollectorClient::SetUser(const TelemetryParameters& properties)
{
    if (!IsStarted())
        return;
    if (const TelemetryParameters changes = TakeChanges(m_User, properties); !changes.empty())
        Write({{CollectorBatch::USER, changes}});
}

void CollectorClient::ChangeUser(const Hashtable& changes) { Write({{CollectorBatch::USER, changes}}); }

void CollectorClient::OnAppPause(bool isPaused) { isPaused ? EndSession() : BeginSession(); }

void CollectorClient::BeginSession()
{
    // A second call while a session runs changes nothing, so its starting time stays.
    if (!m_Collector.m_TracksSessions || m_SessionBegan)
        return;
    m_SessionBegan = RealTime();
    Write({{CollectorBatch::SESSION, Hashtable{{"begin_session", "1"}}}});
}

// In a request of its own: the server takes either a beginning or an end.
void CollectorClient::EndSession()
{
    // Taking the time out ends the session, so a quit after a pause doesn't report a second end.
    const auto began = std::exchange(m_SessionBegan, std::nullopt);
    if (!began)
        return;
    // An empty path makes Write begin a new file. Clearing it again afterwards keeps the next
    // beginning out of the file with this end.
    m_Batch.clear();
    // Whole seconds, cut off and not rounded: 61.9 gives "61".
    const auto seconds = std::to_string(std::int64_t(RealTime() - *began));
    Write({{CollectorBatch::SESSION, Hashtable{{"end_session", "1"}, {"session_duration", seconds}}}});
    m_Batch.clear();
}

// Files

void CollectorClient::Write(const Hashtable& report)
{
    if (!IsStarted())
        return;
    try
    {
        // The lines that BeginBatch writes itself aren't counted, so a file holds up to 50 reports
        // besides them.
        if (m_Batch.empty() || m_BatchSize >= LARGEST_BATCH)
            BeginBatch();
        AppendToFile(m_Batch, ToLine(report));
        ++m_BatchSize;
    }
    catch (const FileError& error)
    {
        Depembo::Log(DEBUG_TAG, std::string("A report is lost: ") + error.what());
    }
    // A time that is already set stays, so a new report doesn't shorten the wait after a failure.
    if (!m_SendAt)
        m_SendAt = m_BatchDue;
}

void CollectorClient::BeginBatch()
{
    std::vector<std::filesystem::path> batches = ListFiles(m_Folder, FILES, false);
    // Makes room before the new file comes: of 100 waiting files the first is given up, and 99
    // remain.
    for (; batches.size() >= MOST_BATCHES; batches.erase(batches.begin()))
        DeleteFile(batches.front());
    // Behind all others, also when somebody has turned the clock back.
    const std::int64_t last = batches.empty() ? 0 : ParseWhole<std::int64_t>(batches.back().stem().string()).value_or(0);
    m_BatchSize = 0;
    m_BatchDue = Now() + SEND_DELAY;
    // The name is a time in milliseconds, and also the timestamp of the request. If the last file
    // is 1000 and the clock says 900, the new one is 1001.
    m_Batch = m_Folder / (std::to_string(std::max(Milliseconds(), last + 1)) + ".jsonl");
    // Each file names the player, because it is read and sent without the others. The device is
    // told only in the first file of a run.
    AppendToFile(m_Batch,
                 ToLine({{CollectorBatch::PLAYER, m_Collector.m_PlayerId}}) + (std::exchange(m_HasIntroduced, true) ? "" : Introduction()));
}

// Once a run.
std::string CollectorClient::Introduction() const
{
    const std::string device = ToLine({{CollectorBatch::DEVICE, Hashtable{{"_os", "Linux"}, {"_app_version", AppFacts().m_Version}}}});
    // An empty place keeps the server from looking up where the address is.
    return device + (m_Collector.m_IsCityWelcome ? "" : ToLine({{CollectorBatch::SESSION, Hashtable{{"location", ""}}}}));
}

// Sending

void CollectorClient::OnFrame()
{
    // While m_Sent is set a request is under way, and no second one starts.
    if (m_SendAt && m_Sent.empty() && Now() >= *m_SendAt && Network::IsReachable())
        SendOldest();
}

void CollectorClient::SendOldest()
{
    const std::vector<std::filesystem::path> batches = ListFiles(m_Folder, FILES, false);
    // With no files left nothing is due, until Write sets a time again.
    m_SendAt.reset();
    if (batches.empty())
        return;
    // Only the growing file has to wait until it is due; files before it go at once.
    if (batches.front() == m_Batch && Now() < m_BatchDue)
    {
        m_SendAt = m_BatchDue;
        return;
    }
    const CollectorBatch batch(ReadText(batches.front()));
    m_Sent = batches.front();
    // A file that is being sent must not grow: OnAnswer deletes it whole, with any line added
    // since it was read. The next report begins a new one.
    if (m_Sent == m_Batch)
        m_Batch.clear();
    if (m_Collector.m_IsLogged)
        Depembo::Log(DEBUG_TAG, std::to_string(batch.NumberOfEvents()) + " events go to " + m_Collector.m_Address);
    Http::Send({.m_Url = m_Collector.m_Address + "/i",
                .m_Method = "POST",
                .m_Headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                .m_Body = batch.ToForm(m_Collector.m_AppKey, m_Sent.stem().string())},
               this, [this](const HttpRequest& request) { OnAnswer(request); });
}

void CollectorClient::OnAnswer(const HttpRequest& request)
{
    const std::int64_t status = request.Status();
    // Sending the same again wouldn't help after most 4xx answers, so a 400 ends the batch. 408
    // (timeout) and 429 (too many requests) are worth another attempt.
    const bool isRefused = status >= 400 && status < 500 && status != 408 && status != 429;
    const bool isOver = request.Error().empty() || isRefused;
    if (isRefused)
        Depembo::LogWarning(DEBUG_TAG, "The collector refuses what it gets: " + request.Error());
    else if (m_Collector.m_IsLogged)
        Depembo::Log(DEBUG_TAG, isOver ? "They have arrived" : "They have to wait: " + request.Error());
    if (isOver)
        DeleteFile(m_Sent);
    m_Sent.clear();
    // Starting from 10, failures in a row give waits of 20, 40, 80, 160, 320, 640 and then 900
    // seconds. A batch that is over sets it back to 10.
    m_Wait = isOver ? SEND_DELAY : std::min(2 * m_Wait, LONGEST_WAIT);
    // After a finished batch the next may follow without a pause; SendOldest still holds back a
    // growing one that isn't due.
    m_SendAt = Now() + (isOver ? 0 : m_Wait);
    Answered.Raise(request);
}
}
