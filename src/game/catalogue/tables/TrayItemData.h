#pragma once

#include "core/extensions/FixedMap.h"
#include "core/json/JsonValue.h"
#include "game/catalogue/GameEnums.h"

#include <string>

namespace game::Global
{
// The trays from which things are dragged onto the board.
struct TrayItemData
{
    // Says what lies in each tray.
    static constexpr const char* TRAYS_DEFINITION_PATH = "Configs/TraysDefinition";
    static constexpr auto TRAYS_DEFINITION_KEYS = MakeFixedMap<eGridObjectType, const char*>({
        {eGridObjectType::TRAIN, "ENGINES"},
        {eGridObjectType::TRACK, "TRACK_TRAY"},
        {eGridObjectType::STUNT, "STUNT_TRAY"},
        {eGridObjectType::TOY, "TOYS"},
        {eGridObjectType::TERRAIN, "TERRAINS"},
    });

    // Where the pictures of a kind of things stand, and the folder of their templates, behind which an asset name goes.
    struct AtlasToTemplateData
    {
        constexpr const char* SpriteAtlasPath() const { return m_SpriteAtlasPath; }
        constexpr const char* TemplateFolderPath() const { return m_TemplateFolderPath; }

        const char* m_SpriteAtlasPath;
        const char* m_TemplateFolderPath;
    };
    static constexpr auto TRAY_ITEM_PATHS = MakeFixedMap<eGridObjectType, AtlasToTemplateData>({
        {eGridObjectType::TOY, {"SpriteAtlases/GridObjects/Toys/ToysAtlas/ToysAtlasData", "Prefabs/GridObjects/Toys/"}},
        {eGridObjectType::STUNT, {"SpriteAtlases/GridObjects/Stunts/StuntsAtlas/StuntsAtlasData", "Prefabs/GridObjects/Stunts/"}},
        {eGridObjectType::TERRAIN, {"SpriteAtlases/GridObjects/Terrain/TerrainAtlas/TerrainAtlasData", "Prefabs/GridObjects/Terrain/"}},
        {eGridObjectType::TRACK, {"SpriteAtlases/GridObjects/Tracks/TracksAtlas/TracksAtlasData", "Prefabs/GridObjects/Tracks/"}},
        {eGridObjectType::TRAIN, {"SpriteAtlases/GridObjects/Trains/TrainsAtlas/TrainsAtlasData", "Prefabs/GridObjects/Trains/"}},
        // Wagons have no tray.
        {eGridObjectType::WAGON, {"", "Prefabs/GridObjects/Wagons/"}},
    });
    static constexpr auto BUILDER_TRAY_LAYOUT_LOCATIONS = MakeFixedMap<eBuilderTrayLayoutMode, const char*>({
        {eBuilderTrayLayoutMode::IPAD_MODE, "Prefabs/BuilderTrays/BuilderTrayIpadLayout"},
        {eBuilderTrayLayoutMode::IPHONE_MODE, "Prefabs/BuilderTrays/BuilderTrayIphoneLayout"},
    });
};

struct PhysicsData
{
    enum ePhysicsLayers
    {
        GridObject = 10,
        TrackTrigger = 12,
        TrainTrigger = 13,
        Terrain = 14,
        ToyTrigger = 15,
        PhysicsCatcher = 16,
        TrainCollider = 17,
        ToyCollider = 18,
        WagonTrigger = 19,
    };
};

namespace Utilities
{
struct JsonUtilities
{
    // A list of a packaged document. It may also be written as one text with commas; numbers and truth values are told apart then.
    // The default when there is no such document or list.
    static ArrayList GetArrayListFromJson(const std::string& filePath, std::string_view key, ArrayList defaultValue = {});
};
}
}
