#pragma once

#include "ads/configuration/AdConfig.h"

#include <optional>

namespace game
{
// What the card shows. Spelled as reports have them.
enum class eLayout
{
    // One game with a film, or with a picture.
    VideoPopup,
    ImagePopup,
    // All of them.
    LargeIcons,
};

// Of which parts the card is made up, by what asks for it.
class PemboNetworkHubLayoutConfiguration
{
public:
    struct Layout
    {
        eLayout Name = eLayout::VideoPopup;
        // Templates of Prefabs/Layouts.
        std::vector<std::string> Sections;
    };
    // A place of advertisements with layouts of its own.
    struct TargetedLocation
    {
        std::string Location;
        std::vector<eLayout> SupportedLayouts;
    };

    static Layout GetLayoutFromType(eLayout name);
    static bool IsValidLayout(eLayout name, AdConfig::AdType type);

    // One of those that suit.
    Layout GetRandomLayout(const AdConfig::AdEntry& entry, AdConfig::AdType type) const;

    std::vector<TargetedLocation> m_TargetedLocations;
};
}
