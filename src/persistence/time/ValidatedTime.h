#pragma once

#include "core/singletons/SingletonComponent.h"
#include "persistence/time/ValidatedTimeConfiguration.h"

namespace game
{
// A clock that nobody can turn: it begins with the device's, and goes by a time server as soon as one has answered. It knows
// whether it can be trusted, also at later starts without the internet.
class ValidatedTime : public SingletonComponent<ValidatedTime>
{
    ENGINE_CLASS(ValidatedTime, SingletonComponent<ValidatedTime>)

public:
    struct SaveManagerKeys
    {
        static constexpr const char* SECONDS_SINCE_SERVER_RESPONSE = "SecondsSinceServerResponse";
        static constexpr const char* UTC_SERVER_TIME = "UtcServerTime";
    };

    static engine::UtcTime UtcTime();
    static void SetUtcTime(engine::UtcTime time);
    static std::tm LocalTime() { return ToLocal(UtcTime()); }
    static bool IsTrusted();
    // With what it is now.
    static Event<bool>& TrustChanged();

    // The last time from a server, and how long the game has run since. Both are kept.
    static engine::UtcTime UtcServerTime();
    static int SecondsSinceServerResponse();

    static bool IsClientTimeTrusted(engine::UtcTime clientTime, engine::UtcTime serverTime, float drift,
                                    Ref<ValidatedTimeConfiguration> configuration);
    static bool ApproximatelyEquals(engine::UtcTime a, engine::UtcTime b, std::chrono::seconds margin);

    // Takes the device's time again if there is no better one, and asks a server.
    void Refresh();
    std::string ToString() const;

protected:
    void Initialize() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnAppPause(bool isPaused) override;

private:
    void OnInternetStatusChanged(bool isReachable);
    void OnInternetTimeReceived(engine::UtcTime time);

    // The last second in which the interval was looked at.
    int m_LastSecond = -1;
};
}
