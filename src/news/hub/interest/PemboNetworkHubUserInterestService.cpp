/*
 * Hands a tapped picture to the flow that asks about a game, together with its kind, the place it
 * was tapped in and a callback.
 */
#include "news/hub/interest/PemboNetworkHubUserInterestService.h"

#include "news/hub/PemboNetworkHubAdService.h"
#include "ui/flow/FlowManager.h"

namespace game
{
void PemboNetworkHubUserInterestService::PresentPopup(Held<Texture> image, PemboNetworkHubUserInterestView::eLocation location,
                                                      TappableHubAsset::eType assetType, std::function<void()> onClosed)
{
    using View = PemboNetworkHubUserInterestView;
    // PemboNetworkHubUserInterestView::OnViewClosed turns touches on again, so the two calls have
    // to stay a pair.
    PemboNetworkHubAdService::DisableTouches();
    // No APP_MASK_IMAGE is passed, so the view finds no mask and its pictures keep their own
    // material.
    FlowManager::Instance()->TriggerAction("GO_TO_USER_INTEREST_POPUP", Parameters()
                                                                            .Add(View::APP_ICON_IMAGE, std::move(image))
                                                                            .Add(View::LOCATION, location)
                                                                            .Add(View::ASSET_TYPE, assetType)
                                                                            .Add(View::ON_CLOSED, std::move(onClosed)));
}
}
