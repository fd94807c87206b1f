/*
 * Keeps the clock as a pair: a time, and the moment of the running clock at which it was set.
 * Refresh sets the pair from the device until a server has answered, and asks a server whenever
 * the network is there. A newer answer is stored, sets the pair and raises TrustChanged if the
 * trust is another than before. OnFrame adds up the stored seconds since that answer; trust is
 * worked out afresh from the clock, both stored values and the configured margin. All this lies in
 * one shared state, which the static methods use without a component.
 */
#include "persistence/time/ValidatedTime.h"

#include "core/log/Depembo.h"
#include "engine/data/Dates.h"
#include "engine/data/NumberText.h"
#include "engine/net/Network.h"
#include "engine/scene/LaunchHook.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/time/NtpClient.h"

namespace game
{
ENGINE_FIELDS(ValidatedTime)

namespace
{
constexpr std::string_view DEBUG_TAG = "ValidatedTime";
constexpr std::string_view DATE_PATTERN = "MM/dd/yyyy HH:mm:ss";
constexpr engine::UtcTime MINIMUM = std::chrono::sys_days(std::chrono::year(1) / 1 / 1);
constexpr float REQUEST_TIMEOUT = 1;

// Also read when there is no component yet.
struct sState
{
    // None until Initialize; until then nothing is trusted.
    Held<ValidatedTimeConfiguration> m_Configuration;
    NtpClient m_NtpClient;
    Event<bool> m_TrustChanged;
    // Once true, Refresh no longer puts the device's time over the server's.
    bool m_HasReceivedServerResponse = false;
    bool m_AreKeysSecure = false;
    // What the clock showed at a moment, and that moment in seconds since the start.
    engine::UtcTime m_ReferenceTime = MINIMUM;
    double m_ReferenceTimestamp = 0;
};
PerRun<std::unique_ptr<sState>> s_State([] { return std::make_unique<sState>(); });

// None at launch: the start-up modules make it later. Both values are secure from then on.
Ref<SaveManager> Saves()
{
    if (SaveManager::IsInstanceNull())
        return {};
    const Ref<SaveManager> saves = SaveManager::Instance();
    // The exchange lets the keys be added once per state, and before the first value is read or
    // written through here.
    if (!std::exchange((*s_State)->m_AreKeysSecure, true))
        for (const char* const key :
             {ValidatedTime::SaveManagerKeys::SECONDS_SINCE_SERVER_RESPONSE, ValidatedTime::SaveManagerKeys::UTC_SERVER_TIME})
            saves->AddEncryptedKey(key);
    return saves;
}

std::string LoadText(const char* key)
{
    // Without a SaveManager the callers get an empty text, which they have to be able to read as
    // no value.
    const Ref<SaveManager> saves = Saves();
    return saves ? saves->Load(key, "") : "";
}

void SaveText(const char* key, const std::string& text)
{
    if (const Ref<SaveManager> saves = Saves())
        saves->Save(key, text);
}

const LaunchHook s_Start(eLaunch::BEFORE_FIRST_SCENE, ValidatedTime::PrewarmInstance);
}

// By the moment and not by the frame, which may be from before the device slept.
engine::UtcTime ValidatedTime::UtcTime()
{
    // If the clock was set to 12:00:00 at second 100, it shows 12:00:25 at second 125, whatever
    // the device's own clock has been turned to meanwhile.
    const std::chrono::duration<double> since(RealTime() - (*s_State)->m_ReferenceTimestamp);
    return (*s_State)->m_ReferenceTime + std::chrono::duration_cast<Ticks>(since);
}

void ValidatedTime::SetUtcTime(engine::UtcTime time)
{
    (*s_State)->m_ReferenceTime = time;
    (*s_State)->m_ReferenceTimestamp = RealTime();
}

Event<bool>& ValidatedTime::TrustChanged() { return (*s_State)->m_TrustChanged; }

engine::UtcTime ValidatedTime::UtcServerTime()
{
    // A text that is no date gives the year 1, so that the first answer of a server counts as
    // newer.
    return ParseDate(LoadText(SaveManagerKeys::UTC_SERVER_TIME), DATE_PATTERN).value_or(MINIMUM);
}

int ValidatedTime::SecondsSinceServerResponse() { return ParseWhole(LoadText(SaveManagerKeys::SECONDS_SINCE_SERVER_RESPONSE)).value_or(0); }

bool ValidatedTime::IsTrusted()
{
    return IsClientTimeTrusted(UtcTime(), UtcServerTime(), float(SecondsSinceServerResponse()), (*s_State)->m_Configuration);
}

bool ValidatedTime::IsClientTimeTrusted(engine::UtcTime clientTime, engine::UtcTime serverTime, float drift,
                                        Ref<ValidatedTimeConfiguration> configuration)
{
    // Both must hold: the clock is at most the margin away from the server's time, and the counted
    // seconds are below it. With 6 hours, which are 21600 seconds, a count of 21300 passes and one
    // of 21600 doesn't.
    return configuration && ApproximatelyEquals(clientTime, serverTime, configuration->ErrorMargin()) &&
           float(configuration->ErrorMargin().count()) > drift;
}

bool ValidatedTime::ApproximatelyEquals(engine::UtcTime a, engine::UtcTime b, std::chrono::seconds margin)
{
    return std::chrono::abs(a - b) <= margin;
}

void ValidatedTime::Initialize()
{
    Super::Initialize();
    (*s_State)->m_Configuration = MakeAsset<ValidatedTimeConfiguration>();
    Refresh();
}

void ValidatedTime::OnEnable() { Network::Changed().AddOnce(this, &ValidatedTime::OnInternetStatusChanged); }
void ValidatedTime::OnDisable() { Network::Changed().Remove(this, &ValidatedTime::OnInternetStatusChanged); }

void ValidatedTime::OnAppPause(bool isPaused)
{
    // An answer would be too old by the time that the device has slept.
    if (isPaused)
        (*s_State)->m_NtpClient.ClearRequest();
    else
        Refresh();
}

void ValidatedTime::OnInternetStatusChanged(bool isReachable)
{
    if (isReachable)
        Refresh();
}

void ValidatedTime::Refresh()
{
    // The device's time is only a stopgap; after an answer from a server the pair is left to run
    // on.
    if (!(*s_State)->m_HasReceivedServerResponse)
        SetUtcTime(UtcNow());
    // There is no call for a timeout: the clock simply goes on as it is until the next Refresh.
    if (Network::IsReachable())
        (*s_State)->m_NtpClient.RequestInternetTime(Ref(this), &ValidatedTime::OnInternetTimeReceived, nullptr, REQUEST_TIMEOUT);
}

void ValidatedTime::OnInternetTimeReceived(engine::UtcTime time)
{
    const std::string text = DateText(time, DATE_PATTERN);
    Depembo::Log(DEBUG_TAG, "NTP Time Received: " + text);
    // A time that isn't later than the stored one changes neither the clock nor the stored values.
    if (time <= UtcServerTime())
        return;
    // Read before the lines below, since they change everything but the margin that IsTrusted
    // looks at.
    const bool wasTrusted = IsTrusted();
    (*s_State)->m_HasReceivedServerResponse = true;
    // The count belongs to the stored server time, so it starts again together with it.
    SaveText(SaveManagerKeys::SECONDS_SINCE_SERVER_RESPONSE, "0");
    SaveText(SaveManagerKeys::UTC_SERVER_TIME, text);
    SetUtcTime(time);
    if (IsTrusted() != wasTrusted)
        TrustChanged().Raise(!wasTrusted);
}

// Counts how long the game has run, in steps of the interval, and asks again when too much time has passed.
void ValidatedTime::OnFrame()
{
    const int interval = (*s_State)->m_Configuration->RefreshInterval();
    const int second = int(World::Current().RealNow());
    // With an interval of 300, the first frame within second 600 goes on, while further frames in
    // that second and those in 601 return. The exchange stands first so that the last second is
    // kept up in each frame. An interval of 0 skips the whole test, and with it a division by
    // zero.
    if (interval > 0 && (std::exchange(m_LastSecond, second) == second || second % interval != 0))
        return;
    SaveText(SaveManagerKeys::SECONDS_SINCE_SERVER_RESPONSE, std::to_string(SecondsSinceServerResponse() + interval));
    if (!IsTrusted())
        Refresh();
}

std::string ValidatedTime::ToString() const
{
    return std::string("IsTrusted=\"") + (IsTrusted() ? "True" : "False") + "\", LocalTime=\"" + DateText(LocalTime(), DATE_PATTERN) +
           "\", UtcTime=\"" + DateText(UtcTime(), DATE_PATTERN) + '"';
}
}
