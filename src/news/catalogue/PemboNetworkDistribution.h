#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

#include <set>

namespace game
{
// In which countries games of which brand are not offered.
class PemboNetworkDistributionConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(PemboNetworkDistributionConfiguration, FilterableConfiguration)

public:
    static constexpr const char* CONFIG_FILENAME = "PemboNetworkDistribution";

    std::string Key() const override { return CONFIG_FILENAME; }
    void LoadFromJsonFile(const JSONFile& document) override;
    // Also a game that no rule knows. Codes and countries must match exactly.
    bool IsAppAvailable(std::string_view app, std::string_view countryCode) const;

    // The data server can't be asked.
    Event<Ref<DynamicConfiguration>> OnDataServerError;

protected:
    void OnServerResponseError(const DataServerRequest&) override { OnDataServerError.Raise(this); }

private:
    std::map<std::string, std::string, std::less<>> m_AppBrands;
    std::map<std::string, std::set<std::string, std::less<>>, std::less<>> m_BrandBlocked;
};

class PemboNetworkDistributionUtility
{
public:
    // Once a run. The object and its function hear when the rules are there, or can't be had.
    template <class Target, class Method>
    static void LoadConfiguration(const Target& target, Method method)
    {
        const Ref<PemboNetworkDistributionConfiguration> made = MakeConfiguration();
        if (!made)
            return;
        made->ServerResponseReceived.AddOnce(target, method);
        made->OnDataServerError.AddOnce(target, method);
        made->Load();
    }
    // Where the player is. Every game is, as long as there are no rules.
    static bool IsAppAvailable(std::string_view app);

private:
    // None when there is one already.
    static Ref<PemboNetworkDistributionConfiguration> MakeConfiguration();
};
}
