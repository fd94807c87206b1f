/*
 * Takes in the events of the game and distributes them to the telemetry services, some of which
 * appear later than the first events. LogEvent notes the name, repairs it, gives the event to each
 * listed service and, while services are still awaited, keeps a copy. Initialize subscribes to new
 * services; OnServiceAdded strikes an awaited one off the list, replays the kept events to it if
 * it is active, and frees them after the last. Timed events and user properties go straight to
 * TelemetryServiceManager. The contexts form a stack in the same shared state.
 */
#include "telemetry/PemboTelemetry.h"

#include "core/json/PemboJson.h"
#include "core/log/Depembo.h"
#include "core/log/Reports.h"
#include "core/singletons/CoreServices.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/net/Network.h"
#include "localization/ILocalizationService.h"
#include "persistence/device/Device.h"
#include "telemetry/PemboTelemetryWrapperConfiguration.h"
#include "telemetry/collector/InstallAttributionTelemetryService.h"
#include "telemetry/collector/ProductAnalyticsConfiguration.h"
#include "telemetry/properties/TelemetryLocationInfo.h"
#include "telemetry/referrer/GooglePlayTelemetry.h"
#include "telemetry/services/DebugTelemetryService.h"
#include "telemetry/services/TelemetryServiceManager.h"

namespace game
{
namespace
{
using ServiceRef = TelemetryServiceManager::ServiceRef;

struct sTelemetry
{
    bool m_IsInitialized = false;
    Held<PemboTelemetryWrapperConfiguration> m_Configuration;
    std::vector<std::shared_ptr<TelemetryContext>> m_Contexts;
    // Used as a set: the names are the keys, and the values carry nothing.
    Hashtable m_EventNames;
    // Services that are still to come, and what they have missed.
    std::vector<std::string> m_UninitializedServices{ProductAnalyticsConfiguration::KEY, InstallAttributionConfiguration::KEY};
    std::vector<TelemetryEvent> m_QueuedEvents;
    GooglePlayTelemetry m_GooglePlay;
    // Does nothing at first, so that it can be called without a check. Whoever replaces it must
    // put in something callable, as an empty std::function throws.
    std::function<void(const std::string&, const std::string&)> m_Listener = [](const auto&, const auto&) {};
};
PerRun<sTelemetry> s_Telemetry;

// Before the program begins, so that no report comes too early.
const Reports::sTaker& s_Taker = Reports::Taker() = {&PemboTelemetry::LogEvent, &PemboTelemetry::SetUserProperties};

void HandOver(TelemetryService& service, const TelemetryEvent& event)
{
    // A service that isn't enabled gets the event for its own queue, without a check of the name.
    // CanLogEvent is asked only of an enabled one, and what it refuses is dropped.
    if (!service.IsEnabled())
        service.QueueEvent(event.EventName(), event.GetParameters());
    else if (service.CanLogEvent(event.EventName()))
        service.LogEvent(event.EventName(), event.GetParameters());
}

void OnServiceAdded(const ServiceRef& service)
{
    // Nothing was erased, so the service was not awaited or has had its replay already.
    if (std::erase(s_Telemetry->m_UninitializedServices, service->Name()) == 0)
        return;
    // An inactive service gets no events, but its name is struck off all the same, or the queue
    // would never be freed. The loop runs over a copy, because a service that logs something
    // itself would add to the queue meanwhile.
    if (std::ranges::find(TelemetryServiceManager::ListOfServices(), service) != TelemetryServiceManager::ListOfServices().end())
        for (const TelemetryEvent& event : std::vector(s_Telemetry->m_QueuedEvents))
            HandOver(*service, event);
    if (s_Telemetry->m_UninitializedServices.empty())
        s_Telemetry->m_QueuedEvents = {};
}

// The collector has a module of its own.
void InitializeServices()
{
    if (Device::IsInternal())
    {
        // The name goes in before the service is created, as OnServiceAdded replays events only to
        // services it finds in this list.
        s_Telemetry->m_UninitializedServices.push_back(DebugTelemetryService::NAME);
        TelemetryServiceManager::CreateService<DebugTelemetryService>();
    }
    TelemetryServiceManager::CreateService<InstallAttributionTelemetryService>();
}

// "Menu..Play" lacks a part.
std::string RepairName(const std::string& name)
{
    if (name.find("..") == name.npos)
        return name;
    std::string repaired;
    // "Menu..Play" yields "Menu", an empty part and "Play", and so "Menu.UNKNOWN.Play". With <=
    // instead of <, a dot at the very end still gives a last, empty part: "Menu.." becomes
    // "Menu.UNKNOWN.UNKNOWN".
    for (std::size_t begin = 0; begin <= name.size();)
    {
        const std::size_t end = std::min(name.find('.', begin), name.size());
        repaired += (begin > 0 ? "." : "") + (end > begin ? name.substr(begin, end - begin) : PemboTelemetry::UNKNOWN);
        begin = end + 1;
    }
    return repaired;
}

void LoadLoggedEvents()
{
    const std::string path = PemboTelemetry::GetTelemetryEventsFilePath();
    if (!FileExists(path))
        return;
    // Content that isn't a JSON object is ignored and leaves the names as they are.
    if (const JsonValue names = PemboJson::jsonDecode(ReadText(path)); names.As<Hashtable>())
        s_Telemetry->m_EventNames = *names.As<Hashtable>();
}

void SaveEventName(const std::string& name)
{
    if (!PemboTelemetry::Configuration()->IsEventNameCollectionEnabled)
        return;
    s_Telemetry->m_EventNames[name] = true;
    try
    {
        // The whole file is written anew at each call, even for a known name. If that fails, the
        // error is logged, the name stays in memory and the event still goes out.
        WriteFile(PemboTelemetry::GetTelemetryEventsFilePath(), PemboJson::jsonEncode(s_Telemetry->m_EventNames, true));
    }
    catch (const FileError& error)
    {
        Depembo::LogException("TELEMETRY", error);
    }
}
}

void PemboTelemetry::Initialize()
{
    // The flag is set before the work begins, so a call made during the start returns at once,
    // too.
    if (std::exchange(s_Telemetry->m_IsInitialized, true))
        return;
    TelemetryLocationInfo::Initialize();
    const Ref<PemboTelemetryWrapperConfiguration> configuration = Configuration();
    if (const auto localization = CoreServices::Get<ILocalizationService>())
        localization->LocaleUpdated.Add(configuration, [](const Locale&) { UpdateUserProperties(); });

    // Subscribed before the loop and before InitializeServices: the loop catches up on services
    // that already exist, the subscription serves those that come later.
    TelemetryServiceManager::ServiceAdded().Add(configuration, OnServiceAdded);
    for (const ServiceRef& service : TelemetryServiceManager::AllServices())
        OnServiceAdded(service);
    InitializeServices();
    LoadLoggedEvents();
    s_Telemetry->m_GooglePlay.LogInstallReferrerDetails();
}

Ref<PemboTelemetryWrapperConfiguration> PemboTelemetry::Configuration()
{
    if (!s_Telemetry->m_Configuration)
    {
        // Stored before it is loaded, so that a call that comes back here during the load gets
        // this object instead of starting another load. Loading also updates the active services,
        // so the first call has that effect.
        s_Telemetry->m_Configuration = MakeAsset<PemboTelemetryWrapperConfiguration>();
        s_Telemetry->m_Configuration->Load();
    }
    return s_Telemetry->m_Configuration;
}

// Events

std::function<void(const std::string&, const std::string&)>& PemboTelemetry::Listener() { return s_Telemetry->m_Listener; }

void PemboTelemetry::LogEvent(const std::string& eventName, const TelemetryParameters& parameters)
{
    SaveEventName(eventName);
    const TelemetryEvent event(RepairName(eventName), parameters);
    // A copy, so that the list may change while a service handles the event.
    for (const ServiceRef& service : std::vector(TelemetryServiceManager::ListOfServices()))
        // Online it will soon be ready.
        if (service->CanQueueEvents() && Network::IsReachable())
            service->QueueEvent(event.EventName(), parameters);
        else
            HandOver(*service, event);
    // Kept in addition to the delivery above, for services that aren't there yet.
    if (!s_Telemetry->m_UninitializedServices.empty())
        s_Telemetry->m_QueuedEvents.push_back(event);
    s_Telemetry->m_Listener(event.EventName(), "LogEvent");
}

void PemboTelemetry::LogDebug(const std::string& typeName, TelemetryParameters parameters)
{
    // A TYPE that the caller has already put into the parameters wins over typeName.
    parameters.try_emplace(TYPE_KEY, typeName);
    LogEvent(DEBUG_KEY, parameters);
}

void PemboTelemetry::StartTimedEvent(const std::string& eventName, const TelemetryParameters& parameters)
{
    // The name goes on as given: unlike in LogEvent it isn't repaired, and nothing is kept here
    // for services still awaited.
    SaveEventName(eventName);
    TelemetryServiceManager::StartTimedEvent(eventName, parameters);
    s_Telemetry->m_Listener(eventName, "StartTimedEvent");
}

void PemboTelemetry::EndTimedEvent(const std::string& eventName, const TelemetryParameters& parameters)
{
    SaveEventName(eventName);
    TelemetryServiceManager::EndTimedEvent(eventName, parameters);
    s_Telemetry->m_Listener(eventName, "EndTimedEvent");
}

std::string PemboTelemetry::GetTelemetryEventsFilePath() { return DataFolder() / ALL_EVENTS_FILE_NAME; }
// Counts different names, not events: one name logged five times counts once.
int PemboTelemetry::GetTotalEventCounts() { return int(s_Telemetry->m_EventNames.size()); }

// Contexts

void PemboTelemetry::StartContext(std::shared_ptr<TelemetryContext> context) { s_Telemetry->m_Contexts.push_back(std::move(context)); }

std::shared_ptr<TelemetryContext> PemboTelemetry::CurrentContext()
{
    return s_Telemetry->m_Contexts.empty() ? nullptr : s_Telemetry->m_Contexts.back();
}

void PemboTelemetry::EndContext()
{
    const auto context = CurrentContext();
    if (!context)
        return;
    // Logged while the context is still on the stack, so GetFullContext includes it. It is then
    // erased by identity, not taken from the top, since logging may have changed the stack. A
    // context that was started twice vanishes entirely.
    context->LogEvents();
    std::erase(s_Telemetry->m_Contexts, context);
}

// Unlike EndContext, this drops the contexts without logging what they have collected.
void PemboTelemetry::ClearContext() { s_Telemetry->m_Contexts.clear(); }

std::string PemboTelemetry::GetFullContext()
{
    std::string names;
    for (const auto& context : s_Telemetry->m_Contexts)
        names += context->ContextName() + ".";
    return names;
}

// The player

void PemboTelemetry::SetUserProperty(const std::string& key, std::function<std::string()> value)
{
    TelemetryServiceManager::SetUserProperty(key, std::move(value));
}
void PemboTelemetry::SetUserProperty(const std::string& key, const std::string& value)
{
    TelemetryServiceManager::SetUserProperty(key, value);
}
void PemboTelemetry::SetUserProperties(const TelemetryParameters& properties) { TelemetryServiceManager::SetUserProperties(properties); }
void PemboTelemetry::AddUserProperty(const std::string& key, const TelemetryParameters& parameters)
{
    TelemetryServiceManager::AddUserProperty(key, parameters);
}
void PemboTelemetry::AppendUserProperty(const std::string& key, const TelemetryParameters& parameters)
{
    TelemetryServiceManager::AppendUserProperty(key, parameters);
}
void PemboTelemetry::UpdateUserProperties() { TelemetryServiceManager::UpdateUserProperties(); }
}
