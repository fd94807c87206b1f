/*
 * Chooses the template of a tile and its turn about the upright axis. A region found by its colour
 * can go into GetTileTemplateForDirection, where its own tiles come before the board's; FirstOf
 * takes the first that is set, in that order, and yields none if all are empty.
 */
#include "game/grid/board/GridTileConfiguration.h"

#include "core/extensions/FixedMap.h"

namespace game
{
namespace
{
// How a border tile is turned so that its border looks outwards.
constexpr auto BORDER_ANGLES = MakeFixedMap<eGridDirection, float>({
    {eGridDirection::NORTH, 180},
    {eGridDirection::SOUTH, 0},
    {eGridDirection::EAST, -90},
    {eGridDirection::WEST, 90},
    {eGridDirection::INLAND, 0},
});
constexpr float QUARTER = 90;

Ref<Tile> FirstOf(std::initializer_list<Ref<Tile>> tiles)
{
    const auto found = std::ranges::find_if(tiles, [](const Ref<Tile>& tile) { return bool(tile); });
    return found == tiles.end() ? Ref<Tile>() : *found;
}
}

const GridRegion* GridRegions::GetRegionForColor(Colour32 colour) const
{
    const auto found = std::ranges::find_if(m_GridRegions, [&](const GridRegion& region)
                                            { return region.m_RegionColor == colour || region.IsEditable(colour); });
    return found == m_GridRegions.end() ? nullptr : &*found;
}

TileInfo GridTileConfiguration::GetTileTemplateForDirection(eGridDirection direction, bool isCorner, bool isEdgeCase,
                                                            const GridRegion* region) const
{
    const ReferenceTile own = region ? region->m_RegionTile : ReferenceTile();
    if (!IsTileBorder(direction))
        return {FirstOf({own.m_DefaultTile, m_ReferenceTile}), {}};
    // A corner to the east is turned by -90 degrees, as an edge case by -90 - 90 = -180.
    const Vector3 rotation{0, BORDER_ANGLES.at(direction) - (isEdgeCase ? QUARTER : 0), 0};
    // Without a corner tile of the board, a corner is laid as border, even if the region has one.
    if (isCorner && m_CornerTile)
        return {FirstOf({own.m_CornerTile, own.m_DefaultTile, m_CornerTile}), rotation};
    return {FirstOf({own.m_BorderTile, own.m_DefaultTile, m_BorderTile}), rotation};
}

bool GridTileConfiguration::IsTileBorder(eGridDirection direction) const
{
    // Without a border tile of the board no side has a border, whatever the region brings along.
    return m_BorderTile && std::ranges::find(m_Borders, direction) != m_Borders.end();
}
}
