#pragma once

#include "ads/AdRequest.h"
#include "ads/configuration/AdvertisementHelperConfiguration.h"
#include "ads/services/AdService.h"
#include "persistence/saving/UserPreferences.h"

#include <deque>

namespace game
{
// Shows news of the maker's other games, at the places and times that are meant for it:
//
//     AdvertisementHelper::PreloadAdvertisement("HomeButton");
//     AdvertisementHelper::ShowAdvertisement("HomeButton");
//
// Requests wait for each other. One that can't be granted does nothing but tell so; the child plays on.
class AdvertisementHelper
{
public:
    static constexpr const char* ADS_SHOWN_TODAY_COUNT = "AdsShownTodayCount";
    // The parents' switch.
    static constexpr const char* PROMO_TOGGLE_KEY = UserPreferences::ADVERTISEMENTS_ENABLED_KEY;
    static constexpr const char* PASSED_AGEGATE_KEY = "PASSED_ADVERTISEMENT_AGEGATE";
    static constexpr const char* LAST_COUNTRY_INITIALIZED = "_LastCountryInitialized";

    // Asked before each; the game sets its own rule. At first it answers yes.
    static std::function<bool()>& CanShowAdvertisements();

    static void PreloadAdvertisement(const std::string& location, bool ignorePlaytimeTimer = false);
    static void PreLoadInterstitial(const std::string& location) { PreloadAdvertisement(location); }
    static void PreloadRewardAdvertisement(const std::string& location, bool ignorePlaytimeTimer = false);
    static void ShowAdvertisement(const std::string& location, float reward = 0, const std::string& locationPrefix = "",
                                  bool ignoreTimers = false);
    static void ShowInterstitial(const std::string& location, float reward = 0, const std::string& locationPrefix = "")
    {
        ShowAdvertisement(location, reward, locationPrefix);
    }
    static void ShowRewardAdvertisement(const std::string& location, bool ignoreTimers = false);
    // For events that bring an advertisement with them.
    static void ShowTelemetryInterstitial(const std::string& eventName, const std::string& locationPrefix);

    // How a display ended: the third comes after each of the others.
    static Event<>& OnAdSuccess();
    static Event<>& OnAdFailure();
    static Event<>& OnAdResult();
    // How a preparation went, with its location; once for each service that was asked.
    static Event<bool, std::string>& OnPreloadResult();
    static Event<bool, std::string>& OnRewardPreloadResult();
    static Event<AdRewardInfo::eRewardResult, AdRewardInfo>& OnAdRewardResult();
    // All services that are to be there are ready.
    static Event<>& AdvertisementsReady();
    static Event<>& OnServerResponseReceivedCallback();

    // The start. It is over with the first answer of the data server.
    static void Initialize();
    static bool Initialized();
    // Made when it is first asked for.
    static Ref<AdvertisementHelperConfiguration> Configuration();
    static void UpdateConfiguration();
    static bool IsAdvertisementEnabled() { return Configuration()->Enabled(); }
    static void ResetAll();

    // The services, in the order in which they came.
    static const std::vector<AdServiceRef>& RegisteredServices();
    static bool CanRegisterService(std::string_view serviceName) { return !GetAdServiceFromName(serviceName); }
    static void RegisterAdvertisement(Held<AdWrapper> wrapper, const std::string& serviceName);
    static AdServiceRef GetAdServiceFromName(std::string_view serviceName);
    static bool HasAdServicesInRegistry() { return !RegisteredServices().empty(); }
    static bool IsUsing3rdPartySDK();
    static bool IsUsingAdsSDKs(bool) { return IsUsing3rdPartySDK(); }
    template <class T>
    static Ref<T> GetAdWrapper()
    {
        for (const AdServiceRef& service : RegisteredServices())
            if (const Ref<T> wrapper = Cast<T>(Ref<Object>(&service->Advertisement())))
                return wrapper;
        return {};
    }
    static void InitializeServices();
    static void UpdateReadyStatus();

    // Whether somebody could show something there now.
    static bool CanShowAdvertisement(const std::string& location, bool ignoreTimer = false);
    static void PreloadAllServices();
    static void PreloadService(const AdServiceRef& service, AdWrapper::Callback callback);
    static void PreloadService(const std::string& serviceName, AdWrapper::Callback callback);
    static void RefreshCache();
    static bool IsCacheRefreshing();
    // From a wrapper that goes ahead with a display.
    static void MoveToNextService();
    static int GetAdServiceIndex();
    static void AdRewardResult(AdRewardInfo::eRewardResult result);
    static void OnAdPromptShown(const std::string& location);
    static int GetRewardCurrencyValue(const std::string& location);
    static std::string GetRewardCurrencyType(const std::string& location);

    static bool IsAttemptingToShowAd();
    // A service is shown at the moment.
    static bool IsAdBeingDisplayed();
    static const std::string& LocationBeingShown();
    // That of the last display that began.
    static const std::string& LocationPrefix();
    static const std::string& LastServedService();
    static AdServiceRef CurrentProcessingAdService();
    static AdServiceRef LastSuccessfullAdService();
    // In seconds since 1970.
    static double LastShownTime();
    static AdConfig::AdType CurrentAdType();
    static void SetCurrentAdType(AdConfig::AdType type);
    // Whom the last one came from, where a service only hands on.
    static std::string& SecondaryAdService();
    static bool IsRewardPreloaded() { return false; }
    static bool HasSuccessfullyCachedAnAd() { return false; }
    static double LastCacheStatusCheck() { return 0; }

    // Whom they are for, and what comes first

    // True also while the year of birth isn't known.
    static bool IsUnderage();
    static void UpdateUnderageStatus();
    static int AdulthoodAge() { return Configuration()->AdulthoodAge(); }
    // Another attempt at the place where something is being shown. 0 when nothing is.
    static int IncreaseAttempt();
    static int LoadAttempt(const std::string& location);
    static void ResetAttemptCount();
    // Whether parents are to be told first. During a display that counts as an attempt.
    static bool ShouldShowAdvertisementWarning();
    static bool IsAdvertisementMixedAudienceGateEnabledByCountry();
    static std::vector<std::string> CountriesFilteredByAction(std::string_view action);
    // In another country the player's age is asked for anew.
    static void CheckCountryChange(const std::string& newCountry);
    static bool IsUnknownCountryCode(std::string_view code);
    // Whether parents may switch advertisements off, and whether they have.
    static bool CanToggleAdvertisement();
    static bool AreSwitchedOffByParents();
    // Leads to the question for grown-ups.
    static std::string GetFlowAction();
    static AdvertisementAdConfig::eWarningViewAction GetWarningViewAction() { return Configuration()->WarningViewAction(); }
    static bool ShouldShowMessageBox() { return GetWarningViewAction() == AdvertisementAdConfig::eWarningViewAction::MESSAGE_BOX; }
    static bool ShouldShowAgeGateAfterMessageBox()
    {
        return GetWarningViewAction() == AdvertisementAdConfig::eWarningViewAction::MESSAGE_BOX_AGE_GATE;
    }
    static bool ShouldShowMessageBoxAfterAgeGate()
    {
        return GetWarningViewAction() == AdvertisementAdConfig::eWarningViewAction::AGE_GATE_MESSAGE_BOX;
    }
    static AgeGate::eChallengeType GetChallengeType() { return Configuration()->ChallengeType(); }
    static bool ShouldExitOnAgeGateFailure() { return Configuration()->ExitOnAdvertisementAgeGateFail(); }
    static bool ShouldRemoveAdvertisementOnAgeGateFail() { return Configuration()->RemoveAdvertisementOnAgeGateFail(); }
    static int IntroAdvertisementTimeOutTime() { return Configuration()->IntroAdvertisementTimeOutTime(); }
    static bool FullScreenCloseButtonEnabled();

private:
    static void OnServerResponse();
    static void Ask(AdRequest::eType type, Advertisement ad);
    static void ProcessQueue();
    static void GoOnLater();
    static void DisplayAd(const AdRequest& request);
    static void ShowWithNextService(bool ignoreTimers);
    static void OnDisplayResult(bool isSuccess);
    static void NoteSuccess();
    static void FinishDisplay(bool isRefused);
    static void PreloadAd(const AdRequest& request);
    static void PreloadWithNextService();
    static void OnPreloaded(bool isSuccess);
    static void FinishCaching();
    static std::deque<std::string> ServicesInOrder();
};
}
