/*
 * Turns what the device reports about store advertisements into user properties, and raises Result
 * when the player came by one. At the start it waits for the configuration from the server, then
 * fills the attribution properties with "Unknown" once per install. Later the device hands over a
 * token, which is passed on to be posted, or the details as JSON, which are unwrapped and given to
 * TakeDetails.
 */
#include "telemetry/player/SearchAdAttributionDetailsListener.h"

#include "core/json/PemboJson.h"
#include "core/log/Depembo.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/PemboTelemetryWrapperConfiguration.h"
#include "telemetry/player/PemboNetworkTelemetry.h"

namespace game
{
ENGINE_FIELDS(SearchAdAttributionDetailsListener, &SearchAdAttributionDetailsListener::AttributionTokenReceived,
              &SearchAdAttributionDetailsListener::AdAttributionDetailsJson, &SearchAdAttributionDetailsListener::UserLimitedAdTracking)

namespace
{
constexpr const char* ATTRIBUTION_KEYS[] = {
    "iad-adgroup-id",    "iad-adgroup-name",    "iad-attributes-version", "iad-attribution",     "iad-campaign-id", "iad-campaign-name",
    "iad-click-date",    "iad-conversion-date", "iad-creative-id",        "iad-creative-name",   "iad-keyword",     "iad-lineitem-id",
    "iad-lineitem-name", "iad-org-name",        "iad-country-or-region",  "iad-conversion-type",
};
constexpr const char *VERSION_KEY = "iad-attributes-version", *ATTRIBUTION_KEY = "iad-attribution";
constexpr const char* ARE_DEFAULTS_SET_KEY = "DefaultUserPropertiesSet";

// Set by TakeDetails and not taken back in this run.
PerRun<bool> s_UserClickOnSearchAd;

bool IsWanted() { return PemboTelemetry::Configuration()->IsSearchAdAttributesEnabled; }
}

bool SearchAdAttributionDetailsListener::UserClickOnSearchAd() { return *s_UserClickOnSearchAd; }

void SearchAdAttributionDetailsListener::Initialize()
{
    Super::Initialize();
    const Ref<PemboTelemetryWrapperConfiguration> configuration = PemboTelemetry::Configuration();
    // A response that is already here may not be announced again, so it is handled at once instead
    // of being waited for.
    if (configuration->DidReceiveServerResponse())
        return OnServerResponse(configuration);
    configuration->ServerResponseReceived.Add(this, &SearchAdAttributionDetailsListener::OnServerResponse);
}

// Until the store says more, nothing is known.
void SearchAdAttributionDetailsListener::OnServerResponse(Ref<DynamicConfiguration> configuration)
{
    configuration->ServerResponseReceived.Remove(this, &SearchAdAttributionDetailsListener::OnServerResponse);
    const Ref<SaveManager> saves = SaveManager::Instance();
    // Placeholders are written once and not after a token was sent, as they could otherwise cover
    // what the store has said since.
    if (!IsWanted() || saves->Load(PemboNetworkTelemetry::IS_TOKEN_SENT_KEY, false) || saves->Load(ARE_DEFAULTS_SET_KEY, false))
        return;
    TelemetryParameters unknown;
    for (const char* const key : ATTRIBUTION_KEYS)
        unknown[key] = "Unknown";
    PemboTelemetry::SetUserProperties(unknown);
    saves->Save(ARE_DEFAULTS_SET_KEY, true);
}

void SearchAdAttributionDetailsListener::AttributionTokenReceived(const std::string& token)
{
    PemboNetworkTelemetry::PostAttributionTokenEvent(token);
}

void SearchAdAttributionDetailsListener::AdAttributionDetailsJson(const std::string& json)
{
    // Details are also dropped when the configuration doesn't want them, with the same message as
    // for empty text.
    if (json.empty() || !IsWanted())
        return Depembo::Log("Attribution Details were null!");
    const JsonValue decoded = PemboJson::jsonDecode(json);
    const Hashtable* const details = decoded.As<Hashtable>();
    if (!details)
        return Depembo::Log("Could not decode attributionJason data");
    // The outer object must have a single entry, the version with its attributes; with more there
    // would be no telling which one to take.
    if (details->size() != 1)
        return Depembo::Log("Unknown Search Ad Attribution Data format: " + json);
    // Both names refer into decoded, which has to outlive the call of TakeDetails.
    const auto& [version, attributes] = *details->begin();
    if (!attributes.As<Hashtable>())
        return Depembo::Log("Attribution Data is null!");
    TakeDetails(version, *attributes.As<Hashtable>());
}

void SearchAdAttributionDetailsListener::TakeDetails(const std::string& version, const Hashtable& attributes)
{
    TelemetryParameters known;
    // Attributes without text or with empty text are left out of what is sent.
    for (const auto& [key, value] : attributes)
        if (const auto text = attributes.TryGetValue<std::string>(key); text && !text->empty())
            known[key] = *text;
    // Set after the loop, so that the outer name wins over an attribute of the same key. From
    // "Version3.1" with the campaign "Autumn" come "iad-attributes-version" as "Version3.1" and
    // "iad-campaign-name" as "Autumn".
    known[VERSION_KEY] = version;
    PemboTelemetry::SetUserProperties(known);
    // The properties are sent either way, but a missing or unreadable attribution counts as no,
    // and then nobody is told of a click.
    if (!attributes.TryGetValue<bool>(ATTRIBUTION_KEY).value_or(false))
        return;
    *s_UserClickOnSearchAd = true;
    // Raised after the flag is set, so that handlers asking UserClickOnSearchAd already get yes.
    Result.Raise(attributes, true);
}

void SearchAdAttributionDetailsListener::UserLimitedAdTracking(const std::string& flag)
{
    PemboTelemetry::SetUserProperty("iad-adtracking-limited", flag);
    Depembo::Log("SearchAdAttributionDetailsListener: User has limited ad tracking.");
}
}
