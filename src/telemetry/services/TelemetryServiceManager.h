#pragma once

#include "engine/base/Event.h"
#include "telemetry/properties/UserProperties.h"
#include "telemetry/services/TelemetryService.h"

#include <memory>

namespace game
{
// All telemetry services, each made once, and what they are told of the player. A configuration chooses those that hear of events.
class TelemetryServiceManager
{
public:
    using ServiceRef = std::shared_ptr<TelemetryService>;

    static constexpr std::string_view TELEMETRY_SERVICE_SUFFIX = "TelemetryService";
    static constexpr const char* OBJECT_NAME = "PemboTelemetryWrapper";

    // Makes, starts and announces it, or gives the one that is there.
    template <class T>
    static std::shared_ptr<T> CreateService()
    {
        if (const auto present = GetService<T>())
            return present;
        const auto made = std::make_shared<T>();
        Add(KeyOf<T>(), made);
        return made;
    }
    // None when there is none.
    template <class T>
    static std::shared_ptr<T> GetService()
    {
        return std::static_pointer_cast<T>(Find(KeyOf<T>()));
    }
    // Events still reach it until the list of active ones is made anew.
    template <class T>
    static void DestroyService()
    {
        Remove(KeyOf<T>());
    }
    // Raised for each new one, be it active or not.
    static engine::Event<ServiceRef>& ServiceAdded();

    // Those that hear of events.
    static const std::vector<ServiceRef>& ListOfServices();
    // In the order in which they were made.
    static std::vector<ServiceRef> AllServices();
    // By the names of their classes, with or without the ending. The names count for services that are still to come, too.
    static void UpdateActiveServices(const std::vector<std::string>& activeServices, bool useAllServices);

    // Timed events and properties of the player reach all services.
    static void StartTimedEvent(const std::string& eventName, const TelemetryParameters& parameters);
    static void EndTimedEvent(const std::string& eventName, const TelemetryParameters& parameters);

    // Keys are kept and sent in upper case.
    static TelemetryParameters GetUserProperties();
    static std::optional<std::string> GetUserProperty(const std::string& key);
    static void SetUserProperty(const std::string& key, UserProperties::Provider value);
    static void SetUserProperty(const std::string& key, const std::string& value);
    static void SetUserProperties(const TelemetryParameters& properties);
    static void RemoveUserProperty(const std::string& key);
    static void UpdateUserProperties();
    static void SetServiceUserProperties(TelemetryService& service, const UserProperties& properties);
    // These go to the active services, as they are.
    static void AddUserProperty(const std::string& key, const TelemetryParameters& parameters);
    static void AppendUserProperty(const std::string& key, const TelemetryParameters& parameters);

private:
    template <class T>
    static std::string KeyOf()
    {
        return std::string(engine::TypeName<T>());
    }
    static ServiceRef Find(const std::string& key);
    static void Add(const std::string& key, const ServiceRef& service);
    static void Remove(const std::string& key);
};
}
