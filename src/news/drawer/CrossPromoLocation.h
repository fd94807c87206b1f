#pragma once

#include "core/json/JsonValue.h"

namespace game
{
// A screen with the drawer: when it is open there, when closed, and when it isn't there at all.
class CrossPromoLocation
{
public:
    // What is counted.
    enum class FrequencyType
    {
        LAUNCHES,
        GAME_LOOPS,
    };
    // The edge that the drawer hangs on.
    enum class eScreenPosition
    {
        BOTTOM,
        TOP,
    };

    CrossPromoLocation() = default;
    explicit CrossPromoLocation(const Hashtable& jsonData);

    // Below the first limit the drawer is hidden, below the second one closed; from there on it begins open each so many times, never for
    // 0.
    bool StartsHidden(int count) const { return count < TrayHiddenUntilCount; }
    bool StartsClosed(int count) const { return !StartsHidden(count) && count < TrayClosedUntilCount; }
    bool StartsOpen(int count) const;
    // So often in a run.
    bool TrayCanStartOpen() const { return MaxCountOpen == 0 || CurrentCountTrayStartedOpen < MaxCountOpen; }
    bool TrayIsAvailable() const { return MaxCountAvailable == 0 || CurrentCountTrayWasAvailable < MaxCountAvailable; }

    bool Enabled = true;
    // As long as the game has been started less often, the whole screen is skipped.
    int SkipUntilSessionCount = 0;
    FrequencyType FrequencyCountType = FrequencyType::LAUNCHES;
    int TrayClosedUntilCount = 0, TrayHiddenUntilCount = 2, TrayOpenFrequency = 1;
    // 0 for no limit.
    int MaxCountOpen = 0, MaxCountAvailable = 0;
    bool AllowTrayToClose = false;
    eScreenPosition TrayOrientation = eScreenPosition::BOTTOM;

    // In this run.
    int CurrentCountTrayStartedOpen = 0, CurrentCountTrayWasAvailable = 0;
};
}
