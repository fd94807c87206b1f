#pragma once

#include "core/json/JsonValue.h"
#include "engine/Engine.h"
#include "engine/net/Http.h"
#include "telemetry/TelemetryEvent.h"

#include <filesystem>

namespace game
{
// A server that counts what players do.
struct sCollector
{
    // Without it nothing is kept or sent.
    std::string m_Address;
    std::string m_AppKey;
    // Names the player there, and nowhere else.
    std::string m_PlayerId;
    // Whether the server may look up in which city the device is.
    bool m_IsCityWelcome = false;
    // Whether it hears when the game begins, pauses and ends.
    bool m_TracksSessions = false;
    // Whether each request is logged.
    bool m_IsLogged = false;
};

// Takes reports to a collector, some together. Until they have arrived they wait in a folder, a JSON line each, also while the
// game is not running.
class CollectorClient : public Component
{
    ENGINE_CLASS(CollectorClient, Component)

public:
    // The name is that of its folder. It outlives scenes.
    static Ref<CollectorClient> Make(const std::string& name);

    void Start(sCollector collector);
    bool IsStarted() const { return !m_Collector.m_Address.empty(); }

    void LogEvent(const std::string& name, const TelemetryParameters& parameters);
    // Only what is new goes out.
    void SetUser(const TelemetryParameters& properties);
    // {"TOTAL_NB_SESSIONS": {"$inc": 1}, "INSTALL_DATE": {"$setOnce": "23/12/2026"}}
    void ChangeUser(const Hashtable& changes);

    // The server has taken some reports or refused them, or could not be reached.
    Event<const HttpRequest&> Answered;

protected:
    void OnFrame() override;
    void OnAppPause(bool isPaused) override;
    void OnAppQuit() override { EndSession(); }

private:
    void BeginSession();
    void EndSession();
    void Write(const Hashtable& report);
    void BeginBatch();
    std::string Introduction() const;
    void SendOldest();
    void OnAnswer(const HttpRequest& request);

    std::filesystem::path m_Folder;
    sCollector m_Collector;
    TelemetryParameters m_User;
    // The one that grows, and the one that is under way.
    std::filesystem::path m_Batch, m_Sent;
    std::size_t m_BatchSize = 0;
    bool m_HasIntroduced = false;
    // Real times: when the growing one may leave, and when there is something to do next.
    double m_BatchDue = 0;
    std::optional<double> m_SendAt;
    double m_Wait = 0;
    std::optional<double> m_SessionBegan;
};
}
