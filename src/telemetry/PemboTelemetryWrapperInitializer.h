#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class PemboTelemetryWrapperSettings : public ModuleSettings
{
    ENGINE_CLASS(PemboTelemetryWrapperSettings, ModuleSettings)

public:
    const std::string& TelemetryConsoleTemplatePath() const { return m_TelemetryConsoleTemplatePath; }
    // Where a token of search-ads attribution is sent. Empty: nowhere.
    const std::string& NetworkApiUrl() const { return m_NetworkApiUrl; }
    // A project that is only tried out, which the same service keeps apart.
    const std::string& DevelopmentProjectId() const { return m_DevelopmentProjectId; }
    // The game's key at the server for install attribution.
    const std::string& InstallAttributionKey() const { return m_InstallAttributionKey; }

private:
    std::string m_TelemetryConsoleTemplatePath;
    std::string m_InstallAttributionKey;
    std::string m_NetworkApiUrl, m_DevelopmentProjectId;
};

// Telemetry comes before the services that announce themselves to it.
class PemboTelemetryWrapperInitializer : public ModuleInitializerWith<PemboTelemetryWrapperSettings>
{
    ENGINE_CLASS(PemboTelemetryWrapperInitializer, ModuleInitializerWith<PemboTelemetryWrapperSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override { return true; }
};
}
