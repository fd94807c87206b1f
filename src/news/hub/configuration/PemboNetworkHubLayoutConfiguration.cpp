/*
 * Picks what the card shows for an advertisement. GetRandomLayout starts from the layouts that
 * suit the advertisement's type, lets a targeted location put its own list in their place, draws
 * one, and has GetLayoutFromType turn the name into section templates. IsValidLayout goes by the
 * type alone and doesn't look at targeted locations.
 */
#include "news/hub/configuration/PemboNetworkHubLayoutConfiguration.h"

#include "engine/base/Random.h"

namespace game
{
namespace
{
const std::vector<eLayout>& LayoutsFor(AdConfig::AdType type)
{
    static const std::vector<eLayout> HUB_BUTTON{eLayout::LargeIcons}, STATIC{eLayout::ImagePopup}, VIDEO{eLayout::VideoPopup};
    // Whatever is neither a hub button nor an interstitial gets the film layout.
    return type == AdConfig::AdType::HubButton ? HUB_BUTTON : type == AdConfig::AdType::Interstitial ? STATIC : VIDEO;
}
}

PemboNetworkHubLayoutConfiguration::Layout PemboNetworkHubLayoutConfiguration::GetLayoutFromType(eLayout name)
{
    // The card with a film makes its visitor wait for the close key.
    return {name, {name == eLayout::VideoPopup ? "VideoPopupTrigger" : std::string(engine::NameOf(name))}};
}

bool PemboNetworkHubLayoutConfiguration::IsValidLayout(eLayout name, AdConfig::AdType type)
{
    return std::ranges::find(LayoutsFor(type), name) != LayoutsFor(type).end();
}

PemboNetworkHubLayoutConfiguration::Layout PemboNetworkHubLayoutConfiguration::GetRandomLayout(const AdConfig::AdEntry& entry,
                                                                                               AdConfig::AdType type) const
{
    const std::vector<eLayout>* candidates = &LayoutsFor(type);
    // The search goes on after a match, so of two entries for the same location the later one
    // counts.
    for (const TargetedLocation& location : m_TargetedLocations)
        if (location.Location == entry.Location)
            candidates = &location.SupportedLayouts;
    // A targeted location may have an empty list; it then gets the film card, whatever the type.
    if (candidates->empty())
        return GetLayoutFromType(eLayout::VideoPopup);
    return GetLayoutFromType((*candidates)[std::size_t(engine::Random::Unpredictable().Int(0, int(candidates->size())))]);
}
}
