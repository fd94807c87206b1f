#pragma once

#include "settings/notices/AppDistributionPlatform.h"

namespace game
{
// A store whose pages have numbers of their own, which it is asked for by the app's name.
class AppleAppStoreRating : public AppDistributionPlatform
{
public:
    explicit AppleAppStoreRating(Ref<RateThisAppConfiguration> configuration) : AppDistributionPlatform(configuration) {}

    void OpenProductPage(const std::string& appIdentifier, Parameters parameters = {}) override;
    // The device asks by itself.
    void TriggerRating() override;

    // Out of the store's answer; empty when it knows no such app.
    static std::string FindTrackId(const std::string& answer);
};
}
