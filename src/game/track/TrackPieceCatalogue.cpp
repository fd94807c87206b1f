#include "game/track/TrackPieceCatalogue.h"

#include <algorithm>
#include <bit>

namespace game
{
namespace
{
constexpr std::string_view ALWAYS_INACCEPTABLE_TRACK_PIECES[] = {
    "Cross",
    "StandardRampBottom",
    "StandardRampLeft",
    "StandardRampRight",
    "StandardRampTop",
    "SpookyCastleRampBottom",
    "SpookyCastleRampLeft",
    "SpookyCastleRampRight",
    "SpookyCastleRampTop",
    "CliffJumpLeft",
    "CliffJumpRight",
    "FireHoopJumpLeft",
    "FireHoopJumpRight",
};
// The names of some differ a little between the lists of the game; both count.
constexpr std::string_view STRAIGHT_THROUGH[] = {
    "PhoneBoothBoosterVertical",
    "StandardBoostVertical",
    "CrudeStoneBridgeVertical",
    "CrystalMineVertical",
    "EngineWashVertical",
    "FoundryVertical",
    "GrassHillVertical",
    "GrassHillTunnelVertical",
    "GreenSuspensionBridgeVertical",
    "HollowLogTunnelVertical",
    "IceBridgeVertical",
    "IceCreamStandVertical",
    "IceWallVertical",
    "IceWorkshopVertical",
    "IglooTunnelVertical",
    "MerrowbyStationRoofTunnelVertical",
    "PaintWorkshopVertical",
    "PileOfDeadLeavesVertical",
    "PrehistoricRhinoVertical",
    "RainbowBridgeVertical",
    "TimberLogsVertical",
    "TriceratopsSkullTunnelVertical",
    "WaterBalloonsVertical",
    "WindmillVertical",
    "NightTimeSwitchVertical",
    "WoodenBridgeVertical",
    "PostOfficeVertical",
    "DeliveryBoxes",
    "DeliveryBoxesVertical",
    "EnchantedForestVertical",
    "MagicToadstoolVertical",
    "TrollBridgeVertical",
};
constexpr std::string_view COMPLEX_STUNTS[] = {
    "DinoSpineRail",    "GrassMountain",  "StandardWhirlRail",  "StandardMRail",   "StandardLoopVertical", "StandardLoopHorizontal",
    "StandardSpinRail", "SpookyMansion",  "SkyscraperDropRail", "IceMountain",     "GiantGeyserFalls",     "WaterslideLoop",
    "WhirlpoolTube",    "FrozenLoop",     "FairyCornerHouse",   "Volcano",         "FloatingIslands",      "MedievalCastle",
    "RollerCoaster1",   "RollerCoaster2", "ClassicCoaster2",    "ClassicCoaster3",
};

// The ways that lead through each plain piece.
enum eWay
{
    HORIZONTAL = 1,
    VERTICAL = 2,
    BOTTOM_LEFT = 4,
    BOTTOM_RIGHT = 8,
    TOP_LEFT = 16,
    TOP_RIGHT = 32,
};
struct sPiece
{
    std::string_view m_Id;
    int m_Ways;
};
// The crossing has all ways, and stands in for every piece that there isn't.
constexpr std::string_view CURVED_CROSSING = "CurvedCrossing";
constexpr sPiece PLAIN_TRACK[] = {
    {"StraightHorizontal", HORIZONTAL},
    {"StraightVertical", VERTICAL},
    {"BottomLeftTurn", BOTTOM_LEFT},
    {"BottomRightTurn", BOTTOM_RIGHT},
    {"TopLeftTurn", TOP_LEFT},
    {"TopRightTurn", TOP_RIGHT},
    {"BottomTShapeHorizontal", HORIZONTAL | BOTTOM_LEFT | BOTTOM_RIGHT},
    {"TopTShapeHorizontal", HORIZONTAL | TOP_LEFT | TOP_RIGHT},
    {"LeftTShapeVertical", VERTICAL | BOTTOM_LEFT | TOP_LEFT},
    {"RightTShapeVertical", VERTICAL | BOTTOM_RIGHT | TOP_RIGHT},
    {"TopLeftBottomRightTurn", TOP_LEFT | BOTTOM_RIGHT},
    {"TopRightBottomLeftTurn", TOP_RIGHT | BOTTOM_LEFT},
    {"TopLeftBottomRightHorizontal", HORIZONTAL | TOP_LEFT | BOTTOM_RIGHT},
    {"TopRightBottomLeftVertical", VERTICAL | TOP_RIGHT | BOTTOM_LEFT},
    // Its two straights don't count: nobody gets round a corner on it.
    {"Cross", 0},
    {CURVED_CROSSING, HORIZONTAL | VERTICAL | BOTTOM_LEFT | BOTTOM_RIGHT | TOP_LEFT | TOP_RIGHT},
};

int WaysOf(std::string_view id)
{
    const auto found = std::ranges::find(PLAIN_TRACK, id, &sPiece::m_Id);
    return found == std::end(PLAIN_TRACK) ? 0 : found->m_Ways;
}

template <std::size_t N>
bool Contains(const std::string_view (&list)[N], std::string_view id)
{
    return std::ranges::find(list, id) != std::end(list);
}
}

bool TrackPieceCatalogue::IsAlwaysInacceptable(std::string_view id) { return Contains(ALWAYS_INACCEPTABLE_TRACK_PIECES, id); }
bool TrackPieceCatalogue::IsStraightThrough(std::string_view id) { return Contains(STRAIGHT_THROUGH, id); }

bool TrackPieceCatalogue::IsComplexStunt(std::string_view id) { return Contains(COMPLEX_STUNTS, id); }

// Near its ends a car would stand half on the next piece; and mountains begin steeply.
Vector2 TrackPieceCatalogue::SnapRange(std::string_view id, float pathLength)
{
    constexpr float LONG_PATH_MINIMUM_LENGTH = 3;
    if (id == "IceMountain")
        return {0.1f, 0.9f};
    if (id == "GrassMountain")
        return {0.07f, 0.925f};
    return pathLength >= LONG_PATH_MINIMUM_LENGTH ? Vector2{0.07f, 0.93f} : Vector2{0.15f, 0.85f};
}

bool TrackPieceCatalogue::IsPlainTrack(std::string_view id)
{
    return id != CURVED_CROSSING && std::ranges::find(PLAIN_TRACK, id, &sPiece::m_Id) != std::end(PLAIN_TRACK);
}

bool TrackPieceCatalogue::DoesProvide(std::string_view id, std::string_view wantedWay) { return (WaysOf(id) & WaysOf(wantedWay)) != 0; }

std::string_view TrackPieceCatalogue::FindComplement(std::string_view id, std::string_view wantedWay)
{
    // This pair of corners gets a straight as well.
    if (id == "BottomLeftTurn" && wantedWay == "TopRightTurn")
        return "TopRightBottomLeftVertical";
    // Only single ways are joined to a smaller piece: what has more becomes the crossing.
    const int standing = WaysOf(id), both = standing | WaysOf(wantedWay);
    if (std::popcount(unsigned(standing)) == 1)
        for (const sPiece& piece : PLAIN_TRACK)
            if ((piece.m_Ways & both) == both)
                return piece.m_Id;
    return CURVED_CROSSING;
}
}
