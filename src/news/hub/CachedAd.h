#pragma once

#include "engine/render/Texture.h"
#include "news/hub/configuration/PemboNetworkHubCampaignConfiguration.h"
#include "news/hub/configuration/PemboNetworkHubLayoutConfiguration.h"

namespace game
{
// A game that can be tapped on the card.
struct IconMetadata
{
    std::string AppNameLine1, AppNameLine2, StoreKey;
    // Its code, and the name of the picture.
    std::string AppAcronym, AppAssetName;
    Held<Texture> IconTexture;
    // Among those on the card, from 1 on.
    int AppPosition = 1;
};

// A picture of the card that is being prepared, or there.
struct sCreative
{
    std::string Path;
    Held<engine::Texture> Texture;
    bool IsReady = false;
};
struct sVideoCreative
{
    std::string Path;
    bool IsReady = false;
};

// A card that is prepared, or shown: for whom, and with what on it.
struct CachedAd
{
    sVideoCreative Video;
    sCreative Image;
    AdConfig::AdEntry AdEntry;
    // The game that it is for; none where the catalogue doesn't know it.
    AppMetadataRef App;
    std::optional<IconMetadata> TappedIcon;
    // The campaign whose turn it is. None: nobody serves this place.
    HubCampaignRef CurrentServingRequest;
    int NbDownloadTapped = 0;
    PemboNetworkHubLayoutConfiguration::Layout Layout;
};
using CachedAdRef = std::shared_ptr<CachedAd>;
}
