/*
 * Supplies the tutorial with what each step needs: the step to go on with, the map, the pieces in
 * the trays and the tiles to be filled. There are two boards, one for tablets and one for phones,
 * and the methods that depend on the board all ask the same helper, so that map, tray and tiles
 * fit together. Texts from the save and the configuration are turned into enum values, and an
 * unknown one falls back to a usual value with a warning.
 */
#include "game/catalogue/tables/FTUXData.h"

#include "core/extensions/EnumExtensions.h"
#include "core/extensions/FixedMap.h"
#include "core/log/Depembo.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/tables/BuilderModeSaveData.h"
#include "persistence/configuration/ConfigurationManager.h"
#include "persistence/saving/SaveManager.h"

namespace game::Global
{
namespace
{
using eStep = eBuilderModeFTUXType;
using Names = std::string_view[];

// These lists hold asset names. They live as long as the program, so the spans that are handed out
// stay valid.
constexpr Names ENGINES = {"ChuffoClassic", "ChuffoHero", "ChuffoSpooky", "ChuffoConstruction", "ChuffoAquatic"};
constexpr Names TRACKS = {"StraightHorizontal", "StraightVertical", "BottomRightTurn", "BottomLeftTurn", "TopRightTurn", "TopLeftTurn"};
constexpr Names STUNTS = {"PaintWorkshopVertical", "FoundryVertical", "EngineWashVertical"};
constexpr Names DECORATIONS = {"Cottage1", "CedarTree", "RoundTree", "LongTree"};
constexpr Names TERRAINS = {"Water", "ShortGreenGrass", "LongDarkGrass"};

// The tray of a step must offer every piece that the tiles of that step ask for, or the child
// could not finish it.
constexpr Names FIRST_TRACKS = {"StraightHorizontal", "StraightVertical", "TopLeftTurn"};
constexpr Names SECOND_TRACKS_IPAD = {"StraightHorizontal", "StraightVertical", "BottomLeftTurn"};
// Has no vertical piece, because the second step on the phone's board asks for none.
constexpr Names SECOND_TRACKS_IPHONE = {"StraightHorizontal", "BottomLeftTurn"};
constexpr Names THIRD_TRACKS = {"StraightHorizontal", "StraightVertical", "BottomRightTurn", "TopRightTurn"};

// The ring that the child builds: each step goes on where the last one ended, and leads to a gear.
using Tiles = FTUXData::FtuxTileData[];
// Tiles are counted row by row. From 17 to 26 is one row on the tablet's board, which is 9 tiles
// wide; on the phone's it is 8, as from 15 to 23. The same ring therefore has other numbers on
// each board.
constexpr Tiles FIRST_TILES_IPAD = {{16, "StraightHorizontal"}, {17, "TopLeftTurn"}, {26, "StraightVertical", true}};
constexpr Tiles FIRST_TILES_IPHONE = {{14, "StraightHorizontal"}, {15, "TopLeftTurn"}, {23, "StraightVertical", true}};
constexpr Tiles SECOND_TILES_IPAD = {{35, "StraightVertical"},   {44, "BottomLeftTurn"},     {43, "StraightHorizontal"},
                                     {42, "StraightHorizontal"}, {41, "StraightHorizontal"}, {40, "StraightHorizontal", true}};
constexpr Tiles SECOND_TILES_IPHONE = {{31, "BottomLeftTurn"},
                                       {30, "StraightHorizontal"},
                                       {29, "StraightHorizontal"},
                                       {28, "StraightHorizontal"},
                                       {27, "StraightHorizontal", true}};
constexpr Tiles THIRD_TILES_IPAD = {
    {39, "StraightHorizontal"}, {38, "BottomRightTurn"},    {29, "StraightVertical"},         {20, "StraightVertical"},
    {11, "TopRightTurn"},       {12, "StraightHorizontal"}, {13, "StraightHorizontal", true},
};
constexpr Tiles THIRD_TILES_IPHONE = {
    {26, "BottomRightTurn"}, {18, "StraightVertical"}, {10, "TopRightTurn"}, {11, "StraightHorizontal", true}};
// Ground on which the toys are to stand.
constexpr Tiles GROUND_IPAD = {
    {21, "ShortGreenGrass"}, {22, "ShortGreenGrass"}, {23, "ShortGreenGrass"}, {24, "ShortGreenGrass"}, {25, "ShortGreenGrass"},
    {30, "ShortGreenGrass"}, {31, "ShortGreenGrass"}, {32, "ShortGreenGrass"}, {33, "ShortGreenGrass"}, {34, "ShortGreenGrass"},
};
constexpr Tiles GROUND_IPHONE = {{19, "ShortGreenGrass"}, {20, "ShortGreenGrass"}, {21, "ShortGreenGrass"}, {22, "ShortGreenGrass"}};

// Only views of the arrays above, one for each board.
struct sStep
{
    std::span<const FTUXData::FtuxTileData> m_IPad, m_IPhone;
};
constexpr auto STEP_TILES = MakeFixedMap<eStep, sStep>({
    {eStep::FIRST_PLACE_TRACKS, {FIRST_TILES_IPAD, FIRST_TILES_IPHONE}},
    {eStep::SECOND_PLACE_TRACKS, {SECOND_TILES_IPAD, SECOND_TILES_IPHONE}},
    {eStep::THIRD_PLACE_TRACKS, {THIRD_TILES_IPAD, THIRD_TILES_IPHONE}},
    {eStep::PLACE_DECORATIONS, {GROUND_IPAD, GROUND_IPHONE}},
});

// NONE means that the configuration has not been asked yet.
PerRun<eFtuxCompletionConfigurationType> s_CompletionType;

// Whoever began on another screen goes on with the board of that.
bool IsOnTabletBoard()
{
    const auto isBegun = [](const char* map) { return FileExists(DataFolder() / (std::string(map) + ".json")); };
    const bool isTablet = isBegun(FTUXData::IPAD_MODE_MAP_NAME), isPhone = isBegun(FTUXData::IPHONE_MODE_MAP_NAME);
    // If just one of the two maps was begun, that one decides: a phone that finds only the
    // tablet's map goes on with the tablet's board. With none or both of them, the layout of this
    // screen decides.
    return isTablet == isPhone ? Device::HasTabletLayout() : isTablet;
}
}

eStep FTUXData::SavedStep()
{
    const std::string name = SaveManager::Instance()->Load(GameConstants::LAST_SAVED_FTUX_BEHAVIOUR_TYPE, "");
    const auto step = MemberNamed<eStep>(name, true);
    // NONE is a member of the enum but no step to go on with, so it is treated like an unknown
    // name.
    const bool isKnown = step && *step != eStep::NONE;
    // An empty name means that no step was saved, as at the first start, and needs no warning.
    if (!name.empty() && !isKnown)
        Depembo::LogWarning("The tutorial has no step called \"" + name + "\", so it begins anew");
    return isKnown ? *step : INITIAL_FTUX_TYPE;
}

// The name and the original's name below go by the same test, so they belong to the same board.
const char* FTUXData::FtuxMapName() { return IsOnTabletBoard() ? IPAD_MODE_MAP_NAME : IPHONE_MODE_MAP_NAME; }
const char* FTUXData::FtuxMapOriginalName() { return IsOnTabletBoard() ? IPAD_MODE_ORIGINAL_MAP_NAME : IPHONE_MODE_ORIGINAL_MAP_NAME; }
std::string FTUXData::FtuxMapPath() { return std::string(FTUX_MAP_PATH) + FtuxMapName(); }

std::span<const std::string_view> FTUXData::FTUX_TRAY_ITEMS(eGridObjectType tray)
{
    switch (tray)
    {
    case eGridObjectType::TRAIN:
        return ENGINES;
    case eGridObjectType::TRACK:
        return TRACKS;
    case eGridObjectType::STUNT:
        return STUNTS;
    case eGridObjectType::TOY:
        return DECORATIONS;
    case eGridObjectType::TERRAIN:
        return TERRAINS;
    default:
        return {};
    }
}

std::span<const std::string_view> FTUXData::FTUX_TYPE_TO_TRACK_TRAY_ITEMS(eBuilderModeFTUXType step)
{
    switch (step)
    {
    // When the child is still to tap the tray, it already holds the pieces of the first step.
    case eStep::TAP_TRACKS_TRAY:
    case eStep::FIRST_PLACE_TRACKS:
        return FIRST_TRACKS;
    case eStep::SECOND_PLACE_TRACKS:
        // The two arrays differ in length and so in type. Making one of them a span gives both
        // branches a common type.
        return IsOnTabletBoard() ? std::span<const std::string_view>(SECOND_TRACKS_IPAD) : SECOND_TRACKS_IPHONE;
    case eStep::THIRD_PLACE_TRACKS:
        return THIRD_TRACKS;
    default:
        return {};
    }
}

std::vector<FTUXData::FtuxTileData> FTUXData::GetFtuxTileDataByFtuxType(eBuilderModeFTUXType step)
{
    const auto found = STEP_TILES.find(step);
    // Steps in which no tile is to be filled have no entry, and give an empty list.
    if (found == STEP_TILES.end())
        return {};
    // The board is looked up at each call, from the files that exist at that moment.
    const auto& tiles = IsOnTabletBoard() ? found->second.m_IPad : found->second.m_IPhone;
    return {tiles.begin(), tiles.end()};
}

eFtuxCompletionConfigurationType FTUXData::CurrentFtuxCompletionConfigurationType()
{
    using eType = eFtuxCompletionConfigurationType;
    // The configuration is read once and the answer is then kept, so the way out of the tutorial
    // stays the same if the configuration changes during the run.
    if (*s_CompletionType == eType::NONE)
    {
        const std::string name = ConfigurationManager::Instance()->GetStringValue(GameConstants::FTUX_COMPLETION_FLOW_OPTION, "A");
        // With nothing configured the name is "A". A name that the enum doesn't have ends at A
        // too, but with a warning.
        const auto type = MemberNamed<eType>(name, true);
        if (!type)
            Depembo::LogWarning("There is no way out of the tutorial called \"" + name + "\", so it takes the usual one");
        *s_CompletionType = type.value_or(eType::A);
    }
    return *s_CompletionType;
}
}
