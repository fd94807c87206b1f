/*
 * Opens a store page in two steps: a web request finds the app's number, then the page's address
 * is built from it. OpenProductPage checks what is needed and starts the routine on
 * RateThisAppManager. A shared set of identifiers keeps the same app from being opened twice at
 * once.
 */
#include "settings/notices/AppleAppStoreRating.h"

#include "core/log/Depembo.h"
#include "device/Utils.h"
#include "engine/net/Http.h"
#include "settings/notices/RateThisAppManager.h"

#include <regex>
#include <set>

namespace game
{
namespace
{
// Whose pages are being opened.
PerRun<std::set<std::string>> s_ActiveAppIdentifiers;

// However it ends.
struct sOpening
{
    std::string m_App;
    explicit sOpening(std::string app) : m_App(std::move(app)) { s_ActiveAppIdentifiers->insert(m_App); }
    // Runs at the early co_return too, so a failed lookup doesn't block the app for good.
    ~sOpening() { s_ActiveAppIdentifiers->erase(m_App); }
};

// Takes its strings by value, since it goes on after the caller's own are gone.
Routine LookUpPage(std::string appIdentifier, std::string lookUpUrl, std::string page, std::string query)
{
    const sOpening opening(appIdentifier);
    const HttpRequest lookUp = Http::Send({.m_Url = lookUpUrl + query});
    co_yield lookUp;
    // A network error and an answer without a number both end as an empty text, and nothing opens.
    const std::string trackId = lookUp.IsNetworkError() ? "" : AppleAppStoreRating::FindTrackId(lookUp.Body());
    if (trackId.empty())
        co_return;
    Utils::OpenUrl(page + trackId + query);
    // Holds the app's entry for another half second, so a quick second tap is still turned away.
    co_yield Seconds(0.5f);
}
}

void AppleAppStoreRating::TriggerRating() { Utils::RequestReview(); }

std::string AppleAppStoreRating::FindTrackId(const std::string& answer)
{
    // From "trackId":123 the group takes 123. The first match counts, and a space after the colon
    // would prevent one.
    static const std::regex trackId("\"trackId\":([0-9]+)");
    std::smatch found;
    return std::regex_search(answer, found, trackId) ? found[1].str() : "";
}

void AppleAppStoreRating::OpenProductPage(const std::string& appIdentifier, Parameters parameters)
{
    if (s_ActiveAppIdentifiers->contains(appIdentifier))
        return Depembo::LogWarning("RateThisApp",
                                   "Cannot open " + appIdentifier + " product page due to it already opening or being open.");
    if (RateThisAppManager::IsInstanceNull() || BaseProductPageUri().empty() || LookUpUri().empty())
        return;
    // Goes into the one query that serves both the lookup and the page.
    parameters["bundleId"] = appIdentifier;
    RateThisAppManager::Instance()->Start(LookUpPage(appIdentifier, LookUpUri(), BaseProductPageUri(), ToQueryString(parameters)));
}
}
