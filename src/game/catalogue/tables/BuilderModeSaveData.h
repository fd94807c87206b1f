/*
 * Gathers the fixed values for building: how many toys a board takes, where packaged layouts lie
 * and what they are called, and which ground goes with which pack. The layout of the tray also
 * decides in which folder showcase and blueprint maps are looked up, so those paths differ from
 * screen to screen. The two maps of grounds and packs don't mirror each other: MINI_PACK_1 leads
 * to SHORT_GREEN_GRASS, but that ground leads back to COUNTRYSIDE.
 */
#pragma once

#include "core/extensions/FixedMap.h"
#include "game/catalogue/GameEnums.h"

#include <array>
#include <string>
#include <string_view>

namespace game::Global
{
struct Device
{
    // Toys that fit on a board, by how finely is drawn.
    static constexpr int LOW_END_DECORATION_CAP = 30;
    static constexpr int MID_END_DECORATION_CAP = 60;
    static constexpr int HIGH_END_DECORATION_CAP = 100;

    static eBuilderTrayLayoutMode BuilderTrayLayoutMode();
    // True for a phone with a 3:2 screen as well, since it asks for the layout and not for the
    // device.
    static bool HasTabletLayout() { return BuilderTrayLayoutMode() == eBuilderTrayLayoutMode::IPAD_MODE; }
};

// Where packaged layouts lie, and how many the child may keep. The id of a layout goes behind a path.
struct BuilderModeSaveData
{
    // Ends with a slash, as the one below does, because further folders and the id are appended as
    // they are.
    static constexpr const char* SHOWCASE_MAPS_PATH = "Configs/ShowcaseMaps/";
    static constexpr const char* BLUEPRINT_BASE_PATH = "Configs/BlueprintMaps/";
    // The configuration can set another number under this key; the one below holds when it has
    // none.
    static constexpr const char* MAX_NUMBER_OF_SAVES_KEY = "MaxNumberOfSaves";
    static constexpr int MAX_NUMBER_OF_SAVES = 5;

    // The place in this list is the index that a showcase is asked by, from 0 to 2. A new id here
    // opens the showcase for both questions below, by index and by name.
    static constexpr std::array<std::string_view, 3> SHOWCASE_BUILDER_MODE_IDS = {"Showcase1", "Showcase2", "Showcase3"};
    // One for each theme.
    static constexpr std::array<std::string_view, 8> INTRO_BUILDER_MODE_IDS = {
        "IntroMapCountrySide", "IntroMapJurassic", "IntroMapWinter", "IntroMapSpooky",
        "IntroMapBeach",       "IntroMapCity",     "IntroMapMagic",  "IntroMapCoaster",
    };

    // The ground that goes with the things of a pack.
    static constexpr auto PACK_TERRAIN_TYPES = MakeFixedMap<std::string_view, eTerrainType>({
        {"COUNTRYSIDE", eTerrainType::SHORT_GREEN_GRASS},
        {"WINTER_WONDERLAND", eTerrainType::WHITE_SNOW},
        {"SPOOKY_FOREST", eTerrainType::DEAD_LEAVES},
        {"AQUA_PARK", eTerrainType::SAND},
        {"JURASSIC_COVE", eTerrainType::WASTELAND},
        {"CITY_BLOCK", eTerrainType::ASPHALT},
        {"MAGICAL_KINGDOM", eTerrainType::FANTASY_GRASS},
        {"COASTER_CITY", eTerrainType::CONFETTI_ASPHALT},
        {"MINI_PACK_1", eTerrainType::SHORT_GREEN_GRASS},
        {"MINI_PACK_2", eTerrainType::SHORT_GREEN_GRASS},
        {"MINI_PACK_3", eTerrainType::SHORT_GREEN_GRASS},
        {"MINI_PACK_4", eTerrainType::SHORT_GREEN_GRASS},
    });
    // The pack that a ground belongs to. Cake, jelly and guides belong to none.
    static constexpr auto TERRAIN_TYPES_TO_PACKS = MakeFixedMap<eTerrainType, const char*>({
        {eTerrainType::SHORT_GREEN_GRASS, "COUNTRYSIDE"},
        {eTerrainType::LONG_DARK_GRASS, "COUNTRYSIDE"},
        {eTerrainType::WATER, "COUNTRYSIDE"},
        {eTerrainType::WASTELAND, "JURASSIC_COVE"},
        {eTerrainType::LAVA, "JURASSIC_COVE"},
        {eTerrainType::WHITE_SNOW, "WINTER_WONDERLAND"},
        {eTerrainType::ICE, "WINTER_WONDERLAND"},
        {eTerrainType::DEAD_LEAVES, "SPOOKY_FOREST"},
        {eTerrainType::GREEN_SWAMP, "SPOOKY_FOREST"},
        {eTerrainType::SAND, "AQUA_PARK"},
        {eTerrainType::BEACH_WATER, "AQUA_PARK"},
        {eTerrainType::ASPHALT, "CITY_BLOCK"},
        {eTerrainType::COBBLESTONE, "CITY_BLOCK"},
        {eTerrainType::FANTASY_GRASS, "MAGICAL_KINGDOM"},
        {eTerrainType::MAGICAL_WATER, "MAGICAL_KINGDOM"},
        {eTerrainType::CONFETTI_ASPHALT, "COASTER_CITY"},
        {eTerrainType::BOARDWALK, "COASTER_CITY"},
    });

    // On a screen with the tablet layout this is "Configs/ShowcaseMaps/IpadMode/", otherwise it
    // ends in "IphoneMode/".
    static std::string ShowCaseMapPath();
    static std::string BlueprintMapPath();
    static std::string IntroMapPath();
    static int GetMaxNumberOfSaves();

    static bool IsShowcaseBuilderModeUnlocked(int showcaseIndex);
    static bool IsShowcaseBuilderModeUnlocked(std::string_view builderModeId);
};
}
