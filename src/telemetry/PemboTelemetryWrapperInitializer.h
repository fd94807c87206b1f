#pragma once

#include "app/modules/ModuleInitializer.h"

namespace game
{
class PemboTelemetryWrapperSettings : public ModuleSettings
{
    ENGINE_CLASS(PemboTelemetryWrapperSettings, ModuleSettings)

public:
    const std::string& TelemetryConsoleTemplatePath() const { return m_TelemetryConsoleTemplatePath; }
    // Where a token of search-ads attribution is sent. Empty: nowhere.
    const std::string& NetworkApiUrl() const { return m_NetworkApiUrl; }

private:
    std::string m_TelemetryConsoleTemplatePath;
    std::string m_NetworkApiUrl;
};

// Telemetry comes before the services that announce themselves to it.
class PemboTelemetryWrapperInitializer : public ModuleInitializerWith<PemboTelemetryWrapperSettings>
{
    ENGINE_CLASS(PemboTelemetryWrapperInitializer, ModuleInitializerWith<PemboTelemetryWrapperSettings>)

protected:
    void InitializeModule() override { OnSuccess(); }
    bool IsModuleInitialized() const override { return true; }
};
}
