/*
 * Holds one registry of all services, the active ones and the player's properties, and passes
 * calls on to them. A new service is initialized, registered, made active if the configuration
 * wants it, given the properties and then announced. A changed property is stored in the registry
 * first; then every service gets the whole set and is told to update.
 */
#include "telemetry/services/TelemetryServiceManager.h"

#include "core/extensions/ListExtensions.h"
#include "engine/Engine.h"
#include "engine/data/Characters.h"
#include "telemetry/properties/TelemetryLocationInfo.h"

namespace game
{
namespace
{
using ServiceRef = TelemetryServiceManager::ServiceRef;

struct sRegistry : Object
{
    sRegistry()
    {
        m_UserProperties.LoadDefaults();
        // The lambda asks for the registry only when the event is raised; here it is still being
        // made.
        TelemetryLocationInfo::InfoChanged().Add(this, [] { TelemetryServiceManager::UpdateUserProperties(); });
    }
    ~sRegistry() override = default;

    // By the names of their classes.
    std::vector<std::pair<std::string, ServiceRef>> m_Services;
    // These references own their services too, so one that was removed from m_Services lives on
    // while it is listed here.
    std::vector<ServiceRef> m_ActiveServices;
    // With the ending, for services added later; empty while all services are used.
    std::vector<std::string> m_ActiveServiceNames;
    bool m_UseAllServices = true;
    UserProperties m_UserProperties;
    Event<ServiceRef> m_ServiceAdded;
};
PerRun<std::unique_ptr<sRegistry>> s_Registry([] { return std::make_unique<sRegistry>(); });

sRegistry& Registry() { return **s_Registry; }
}

Event<ServiceRef>& TelemetryServiceManager::ServiceAdded() { return Registry().m_ServiceAdded; }
const std::vector<ServiceRef>& TelemetryServiceManager::ListOfServices() { return Registry().m_ActiveServices; }

std::vector<ServiceRef> TelemetryServiceManager::AllServices()
{
    // A copy, so a service may add or remove others while a caller walks through the list.
    std::vector<ServiceRef> all;
    for (const auto& [key, service] : Registry().m_Services)
        all.push_back(service);
    return all;
}

ServiceRef TelemetryServiceManager::Find(const std::string& key)
{
    for (const auto& [name, service] : Registry().m_Services)
        if (name == key)
            return service;
    // The null reference tells CreateService that it has to make the service.
    return {};
}

void TelemetryServiceManager::Add(const std::string& key, const ServiceRef& service)
{
    // Before the service enters a list, since from then on calls reach it that may need what
    // Initialize sets up.
    service->Initialize(OBJECT_NAME);
    sRegistry& registry = Registry();
    registry.m_Services.emplace_back(key, service);
    // Only the end is compared, so a namespace before the class name doesn't matter.
    const auto isMeant = [&](const std::string& name) { return key.ends_with(name); };
    if (registry.m_UseAllServices || std::ranges::any_of(registry.m_ActiveServiceNames, isMeant))
        AddIfNewAndValid(registry.m_ActiveServices, service);
    // Only handed over; the service is told to send them at the next update.
    SetServiceUserProperties(*service, registry.m_UserProperties);
    // Last, so that listeners find the service registered and with its properties.
    registry.m_ServiceAdded.Raise(service);
}

void TelemetryServiceManager::Remove(const std::string& key)
{
    std::erase_if(Registry().m_Services, [&](const auto& entry) { return entry.first == key; });
}

void TelemetryServiceManager::UpdateActiveServices(const std::vector<std::string>& activeServices, bool useAllServices)
{
    sRegistry& registry = Registry();
    registry.m_UseAllServices = useAllServices;
    registry.m_ActiveServiceNames.clear();
    registry.m_ActiveServices = useAllServices ? AllServices() : std::vector<ServiceRef>();
    if (useAllServices)
        return;
    // By value, because the ending is added to the copy.
    for (std::string name : activeServices)
    {
        // "Debug" becomes "DebugTelemetryService"; a name that has the ending stays as it is.
        if (!name.ends_with(TELEMETRY_SERVICE_SUFFIX))
            name += TELEMETRY_SERVICE_SUFFIX;
        // If the configuration names a service twice, as "Debug" and as "DebugTelemetryService",
        // it is still listed once.
        for (const auto& [key, service] : registry.m_Services)
            if (key.ends_with(name))
                AddIfNewAndValid(registry.m_ActiveServices, service);
        // Moved only now, as the loop above still compares with it.
        registry.m_ActiveServiceNames.push_back(std::move(name));
    }
}

// Timed events

void TelemetryServiceManager::StartTimedEvent(const std::string& eventName, const TelemetryParameters& parameters)
{
    for (const ServiceRef& service : AllServices())
        service->StartTimedEvent(eventName, parameters);
}

void TelemetryServiceManager::EndTimedEvent(const std::string& eventName, const TelemetryParameters& parameters)
{
    for (const ServiceRef& service : AllServices())
        service->EndTimedEvent(eventName, parameters);
}

// The player

TelemetryParameters TelemetryServiceManager::GetUserProperties() { return Registry().m_UserProperties.GetUserProperties(); }

std::optional<std::string> TelemetryServiceManager::GetUserProperty(const std::string& key)
{
    // Upper case as in the setters, so "Level" and "LEVEL" are one property.
    return Registry().m_UserProperties.Get(ToUpper(key));
}

void TelemetryServiceManager::SetUserProperty(const std::string& key, UserProperties::Provider value)
{
    Registry().m_UserProperties.Set(ToUpper(key), std::move(value));
    UpdateUserProperties();
}

void TelemetryServiceManager::SetUserProperty(const std::string& key, const std::string& value) { SetUserProperties({{key, value}}); }

void TelemetryServiceManager::SetUserProperties(const TelemetryParameters& properties)
{
    for (const auto& [key, value] : properties)
        Registry().m_UserProperties.Set(ToUpper(key), value);
    // Once after all are stored, so several properties cost one update.
    UpdateUserProperties();
}

void TelemetryServiceManager::RemoveUserProperty(const std::string& key)
{
    Registry().m_UserProperties.Remove(ToUpper(key));
    // The services must be told, because an update only sets what is there and never takes away
    // what is missing.
    for (const ServiceRef& service : AllServices())
        service->RemoveUserProperty(ToUpper(key));
}

void TelemetryServiceManager::UpdateUserProperties()
{
    for (const ServiceRef& service : AllServices())
    {
        // The providers run anew for each service. One that set a property would start another
        // update from within this one, without end.
        SetServiceUserProperties(*service, Registry().m_UserProperties);
        service->UpdateUserProperties();
    }
}

void TelemetryServiceManager::SetServiceUserProperties(TelemetryService& service, const UserProperties& properties)
{
    // The defaults were loaded without going through the setters here, so their keys are put in
    // upper case now.
    for (const auto& [key, value] : properties.GetUserProperties())
        service.SetUserProperty(ToUpper(key), value);
}

void TelemetryServiceManager::AddUserProperty(const std::string& key, const TelemetryParameters& parameters)
{
    // Walks through a copy, so the active list may be replaced while a service is being called.
    for (const ServiceRef& service : std::vector(ListOfServices()))
        service->AddUserProperty(key, parameters);
}

void TelemetryServiceManager::AppendUserProperty(const std::string& key, const TelemetryParameters& parameters)
{
    for (const ServiceRef& service : std::vector(ListOfServices()))
        service->AppendUserProperty(key, parameters);
}
}
