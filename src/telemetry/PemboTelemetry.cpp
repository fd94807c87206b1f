#include "telemetry/PemboTelemetry.h"

#include "engine/base/PerRun.h"

namespace game
{
namespace
{
engine::PerRun<std::vector<std::shared_ptr<ITelemetryService>>> s_Services;
engine::PerRun<std::vector<std::shared_ptr<TelemetryContext>>> s_Contexts;
}

void PemboTelemetry::AddService(std::shared_ptr<ITelemetryService> service) { s_Services->push_back(std::move(service)); }

void PemboTelemetry::LogEvent(const std::string& eventName, const TelemetryParameters& parameters)
{
    for (const auto& service : *s_Services)
        service->LogEvent(eventName, parameters);
}

void PemboTelemetry::StartContext(std::shared_ptr<TelemetryContext> context) { s_Contexts->push_back(std::move(context)); }

std::shared_ptr<TelemetryContext> PemboTelemetry::CurrentContext() { return s_Contexts->empty() ? nullptr : s_Contexts->back(); }

void PemboTelemetry::EndContext()
{
    if (s_Contexts->empty())
        return;
    const auto context = s_Contexts->back();
    s_Contexts->pop_back();
    context->LogEvents();
}

void PemboTelemetry::StartTimedEvent(const std::string& eventName, const TelemetryParameters& parameters)
{
    for (const auto& service : *s_Services)
        service->StartTimedEvent(eventName, parameters);
}

void PemboTelemetry::SetUserProperties(const TelemetryParameters& properties)
{
    for (const auto& service : *s_Services)
        service->SetUserProperties(properties);
}

void PemboTelemetry::EndTimedEvent(const std::string& eventName, const TelemetryParameters& parameters)
{
    for (const auto& service : *s_Services)
        service->EndTimedEvent(eventName, parameters);
}
}
