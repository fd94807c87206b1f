/*
 * Builds the link to a game's page in each store and hands it to the device. Open picks the call
 * by the loading mode; for the stores here preloading does nothing and a preloaded page opens like
 * any other, so callers can use the same steps everywhere. StoreViewOpened gives out one event
 * that all these stores share.
 */
#include "news/catalogue/AppDistributor.h"

#include "core/extensions/DictionaryExtensions.h"
#include "device/Utils.h"
#include "engine/base/PerRun.h"
#include "engine/device/Desktop.h"
#include "engine/net/Uri.h"
#include "news/PemboNetworkInitializer.h"
#include "telemetry/PemboTelemetry.h"
#include "ui/dialogs/DialogBuilder.h"
#include "ui/flow/FlowManager.h"

namespace game
{
namespace
{
engine::PerRun<engine::Event<bool>> s_StoreViewOpened;

void TellThatThereIsNoStore()
{
    DialogBuilder dialog;
    dialog.m_IsLocalized = true;
    dialog.m_MessageText = "HUB_NO_STORE";
    dialog.m_ConfirmButtonText = "CONFIRM_BUTTON_MSG";
    const Ref<FlowManager> flow = FlowManager::Instance();
    // Confirming closes through the flow, not through the dialog itself.
    dialog.Confirmed().Add(flow, [flow] { flow->TriggerAction(FlowManager::FLOW_ACTION_CLOSE); });
    dialog.ShowDialog();
}
}

void IAppDistributor::Open(eStoreLoading loading, const std::string& storeKey, const StoreParameters& parameters)
{
    if (loading == eStoreLoading::OPEN_STORE)
        OpenProductPage(storeKey, parameters);
    else if (loading == eStoreLoading::OPEN_PRELOADED_STORE)
        OpenPreloadedProductPage(storeKey, parameters);
    else
        PreloadProductPage(storeKey, parameters);
}

engine::Event<bool>& AppDistributor::StoreViewOpened() { return *s_StoreViewOpened; }

void GooglePlay::OpenProductPage(const std::string& storeKey, const StoreParameters& parameters)
{
    const std::string& store = PemboNetworkSettings::Get()->StoreURL();
    if (store.empty())
        return TellThatThereIsNoStore();
    std::string link = store + "/store/apps/details?id=" + engine::PercentEncode(storeKey);
    // Values are encoded so that a campaign such as "a&b" goes in as "a%26b" and doesn't start
    // another parameter.
    for (const char* const name : {"utm_campaign", "utm_medium", "utm_source"})
        link += std::string("&") + name + "=" + engine::PercentEncode(GetValue(parameters, name));
    PemboTelemetry::LogDebug("DEBUG", {{"url", link}});
    Utils::OpenGoogleStore(link);
}

void AmazonAppStore::OpenProductPage(const std::string& storeKey, const StoreParameters&)
{
    // Needs no store address from the settings, and the campaign is left out of the link.
    Utils::OpenAmazonStore("amzn://apps/android?p=" + engine::PercentEncode(storeKey));
}

void AppleAppStore::OpenProductPage(const std::string&, const StoreParameters& parameters)
{
    // The page is found by "id" among the parameters, not by the store key. With no address set,
    // nothing opens.
    if (const std::string& store = PemboNetworkSettings::Get()->StoreURL(); !store.empty())
        engine::OpenAddress(store + "/app/id" + engine::PercentEncode(GetValue(parameters, "id")));
}
}
