#pragma once

#include "core/extensions/FixedMap.h"
#include "game/catalogue/GameEnums.h"

namespace game::Global
{
// What a ground brings besides its look. Cake, jelly and guides can't be painted, and bring nothing.
struct sGround
{
    // Whose world it makes.
    const char* m_Pack = "";
    // Under the finger: clips that end in _START, _LOOP and _END.
    const char* m_Sound = "";
    // What flies from the brush, in Prefabs/GridPainter, and the colour of its trail.
    const char* m_Particles = "";
    const char* m_Colour = "";
};
constexpr auto GROUNDS = MakeFixedMap<eTerrainType, sGround>({
    {eTerrainType::WATER, {"COUNTRYSIDE", "QVBX_Builder_WaterTile", "WaterParticles", "55B5F0"}},
    {eTerrainType::SHORT_GREEN_GRASS, {"COUNTRYSIDE", "QVBX_Builder_GrassTile", "GreenGrassParticles", "8CCB5E"}},
    {eTerrainType::LONG_DARK_GRASS, {"COUNTRYSIDE", "QVBX_Builder_GrassTile", "LongGrassParticles", "4FA450"}},
    {eTerrainType::WHITE_SNOW, {"WINTER_WONDERLAND", "QVBX_Builder_SnowTile", "WhiteSnowParticles", "EDEAEE"}},
    {eTerrainType::ICE, {"WINTER_WONDERLAND", "QVBX_Builder_IceTile", "IceParticles", "8FD3F3"}},
    {eTerrainType::DEAD_LEAVES, {"SPOOKY_FOREST", "QVBX_Builder_LeavesTile", "DeadLeavesParticles", "B0764C"}},
    {eTerrainType::GREEN_SWAMP, {"SPOOKY_FOREST", "QVBX_Builder_SwampTile", "GreenSwampParticles", "86A636"}},
    {eTerrainType::WASTELAND, {"JURASSIC_COVE", "QVBX_Builder_SandTile", "WastelandParticles", "DE8A5C"}},
    {eTerrainType::LAVA, {"JURASSIC_COVE", "QVBX_Builder_LavaTile", "LavaParticles", "FF6426"}},
    {eTerrainType::COBBLESTONE, {"CITY_BLOCK", "QVBX_Builder_CobblestoneTile", "CobbleStoneParticles", "B4BDD0"}},
    {eTerrainType::ASPHALT, {"CITY_BLOCK", "QVBX_Builder_AsphaltTile", "AsphaltParticles", "6A7896"}},
    {eTerrainType::SAND, {"AQUA_PARK", "QVBX_Builder_SandTile", "SandParticles", "F0D08A"}},
    {eTerrainType::BEACH_WATER, {"AQUA_PARK", "QVBX_Builder_WaterTile", "BeachWaterParticles", "3CCFD2"}},
    {eTerrainType::FANTASY_GRASS, {"MAGICAL_KINGDOM", "QVBX_Builder_MagicGrass", "FantasyGrassParticles", "94E3B4"}},
    {eTerrainType::MAGICAL_WATER, {"MAGICAL_KINGDOM", "QVBX_Builder_MagicWater", "MagicalWaterParticles", "B58CF2"}},
    {eTerrainType::CONFETTI_ASPHALT, {"COASTER_CITY", "QVBX_Builder_ConfettiAsphalt", "ConfettiAsphaltParticles", "6D63B0"}},
    {eTerrainType::BOARDWALK, {"COASTER_CITY", "QVBX_Builder_Boardwalk", "BoardwalkParticles", "E2AE70"}},
});
}
