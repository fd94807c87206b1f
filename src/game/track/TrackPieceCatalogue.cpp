#include "game/track/TrackPieceCatalogue.h"

#include "game/grid/pieces/MultiGridObject.h"
#include "game/track/RideComponent.h"

#include <algorithm>
#include <bit>

namespace game
{
namespace
{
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
}

bool TrackPieceCatalogue::IsRamp(Ref<GridObject> piece)
{
    return std::ranges::any_of(piece->GetGridComponents<RideComponent>(), [](const Ref<RideComponent>& ride) { return ride->IsRamp(); });
}

bool TrackPieceCatalogue::IsAlwaysInacceptable(Ref<GridObject> piece) { return IsRamp(piece) || piece->ObjectID() == "Cross"; }

// On the balloons one lands softly.
bool TrackPieceCatalogue::IsComplexStunt(Ref<GridObject> piece)
{
    return Cast<MultiGridObject>(piece) && piece->ObjectID() != "BalloonBridge";
}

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
