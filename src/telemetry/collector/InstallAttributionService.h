#pragma once

#include "core/singletons/SingletonComponent.h"
#include "telemetry/collector/CollectorClient.h"

namespace game
{
class DynamicConfiguration;
class InstallAttributionConfiguration;

// Tells the owner once by which campaign the game came onto the device. The first document of a run decides whether it does.
class InstallAttributionService : public SingletonComponent<InstallAttributionService>
{
    ENGINE_CLASS(InstallAttributionService, SingletonComponent<InstallAttributionService>)

public:
    // Asks for the configuration. Once a run.
    static void Load();
    static Ref<InstallAttributionConfiguration> Configuration();
    // Something that tells which campaigns bring players who stay. Nothing where it is switched off.
    static void ReportEvent(const std::string& name);

    // What the server has found out. The log has it, and nobody else needs it.
    void OnConversionDataSuccess(const std::string& data);
    void OnConversionDataFail(const std::string& error);
    void OnAppOpenAttribution(const std::string& data);
    void OnAppOpenAttributionFailure(const std::string& error);

private:
    // The store needs a moment to tell where the install came from.
    static constexpr float REFERRER_DELAY = 2;

    static void InitializeInstallAttribution(Ref<DynamicConfiguration> configuration);
    void Begin(const InstallAttributionConfiguration& configuration);
    void ReportInstall();
    void OnRequestResponse(const HttpRequest& request);

    Ref<CollectorClient> m_Client;
};
}
