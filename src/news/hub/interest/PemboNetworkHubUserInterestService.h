#pragma once

#include "news/hub/interest/PemboNetworkHubUserInterestView.h"

namespace game
{
struct PemboNetworkHubUserInterestService
{
    // Opens the question whether the child would like a game, with the picture that was tapped. Afterwards it calls back.
    static void PresentPopup(Held<Texture> image, PemboNetworkHubUserInterestView::eLocation location, TappableHubAsset::eType assetType,
                             std::function<void()> onClosed = {});
};
}
