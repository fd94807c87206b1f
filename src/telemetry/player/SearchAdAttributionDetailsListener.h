#pragma once

#include "core/json/JsonValue.h"
#include "core/singletons/SingletonComponent.h"

namespace game
{
class DynamicConfiguration;

// Hears from the store by which of its advertisements the game was found. The device calls three of its functions by name.
class SearchAdAttributionDetailsListener : public SingletonComponent<SearchAdAttributionDetailsListener>
{
    ENGINE_CLASS(SearchAdAttributionDetailsListener, SingletonComponent<SearchAdAttributionDetailsListener>)

public:
    // The player came by an advertisement, and what the store says of it.
    Event<Hashtable, bool> Result;
    static bool UserClickOnSearchAd();

    void AttributionTokenReceived(const std::string& token);
    // {"Version3.1": {"iad-attribution": "true", "iad-campaign-name": "Autumn"}}
    void AdAttributionDetailsJson(const std::string& json);
    void UserLimitedAdTracking(const std::string& flag);

protected:
    void Initialize() override;

private:
    void OnServerResponse(Ref<DynamicConfiguration> configuration);
    void TakeDetails(const std::string& version, const Hashtable& attributes);
};
}
