/*
 * Finds the row of RAMPS whose pack name occurs in the given id, and loads one texture from it.
 * The three public methods share FindRamp and differ only in the folder and the column they pass.
 */
#include "game/catalogue/tables/ThemeHelper.h"

namespace game::Global
{
namespace
{
struct sRamps
{
    std::string_view m_Pack;
    const char* m_Background;
    const char* m_Grid;
    const char* m_Carpet;
};
constexpr sRamps RAMPS[] = {
    {"AQUA_PARK", "Ramp_BG_Aqua", "Ramp_Grid_Aqua", "Ramp_Carpet_Aqua"},
    {"CITY_BLOCK", "Ramp_BG_City", "Ramp_Grid_City", "Ramp_Carpet_City"},
    {"COUNTRYSIDE", "Ramp_BG_Country", "Ramp_Grid_Country", "Ramp_Carpet_Country"},
    {"JURASSIC_COVE", "Ramp_BG_Jurassic", "Ramp_Grid_Jurassic", "Ramp_Carpet_Jurassic"},
    {"SPOOKY_FOREST", "Ramp_BG_Spooky", "Ramp_Grid_Spooky", "Ramp_Carpet_Spooky"},
    {"WINTER_WONDERLAND", "Ramp_BG_Winter", "Ramp_Grid_Winter", "Ramp_Carpet_Winter"},
    {"MAGICAL_KINGDOM", "Ramp_BG_Kingdom", "Ramp_Grid_Magical", "Ramp_Carpet_Magical"},
    {"COASTER_CITY", "Ramp_BG_Coaster", "Ramp_Grid_Coaster", "Ramp_Carpet_Coaster"},
};
// Must be the name of a row in RAMPS, since FindRamp uses the row it finds for it without asking
// again.
constexpr std::string_view DEFAULT_PACK = "COUNTRYSIDE";

// The column is passed as a pointer to a member, so one search serves all three kinds of ramp.
Ref<Texture> FindRamp(std::string_view itemId, const char* folder, const char* sRamps::* name)
{
    // The pack name may stand anywhere in the id, and the first row that fits wins.
    const sRamps* ramps = std::ranges::find_if(RAMPS, [&](const sRamps& row) { return itemId.find(row.m_Pack) != std::string_view::npos; });
    if (ramps == std::end(RAMPS))
        ramps = std::ranges::find(RAMPS, DEFAULT_PACK, &sRamps::m_Pack);
    return Load<Texture>(std::string(folder) + ramps->*name);
}
}

Ref<Texture> ThemeHelper::GetBackgroundTextureWithId(std::string_view itemId)
{
    return FindRamp(itemId, COLOR_RAMP_PATH, &sRamps::m_Background);
}
Ref<Texture> ThemeHelper::GetGridTextureWithId(std::string_view itemId) { return FindRamp(itemId, COLOR_RAMP_PATH, &sRamps::m_Grid); }
Ref<Texture> ThemeHelper::GetCarpetTextureWithId(std::string_view itemId) { return FindRamp(itemId, CARPET_RAMP_PATH, &sRamps::m_Carpet); }
}
