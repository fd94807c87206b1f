#pragma once

#include "engine/base/PerRun.h"
#include "game/catalogue/GameEnums.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace game::Global
{
// What the tutorial offers and asks for, step by step.
struct FTUXData
{
    static constexpr const char* IPAD_MODE_MAP_NAME = "FTUX_IpadMode";
    static constexpr const char* IPHONE_MODE_MAP_NAME = "FTUX_IphoneMode";
    // Ids under which nothing is ever saved, so that they lead to the layout as it was at first.
    static constexpr const char* IPAD_MODE_ORIGINAL_MAP_NAME = "FTUX_IpadMode_Original";
    static constexpr const char* IPHONE_MODE_ORIGINAL_MAP_NAME = "FTUX_IphoneMode_Original";
    static constexpr const char* FTUX_MAP_PATH = "Configs/ShowcaseMaps/FTUXMaps/";
    static constexpr eBuilderModeFTUXType INITIAL_FTUX_TYPE = eBuilderModeFTUXType::PLACE_ENGINE;

    // Where the child goes on. What isn't known leads to the first step.
    static eBuilderModeFTUXType SavedStep();

    // Those for this screen, or for the one on which the child has begun.
    static const char* FtuxMapName();
    static const char* FtuxMapOriginalName();
    static std::string FtuxMapPath();

    // The engine that the tutorial gives, by its asset name.
    static inline engine::PerRun<std::string> m_UnlockedTrainName;
    // Until the menu closes again.
    static inline engine::PerRun<bool> FTUX_FINISHED_THIS_GAME_SESSION;

    // What a tray holds as long as the tutorial isn't completed, by asset names.
    static std::span<const std::string_view> FTUX_TRAY_ITEMS(eGridObjectType tray);
    // The track tray in one of the steps that place track. Empty in all others.
    static std::span<const std::string_view> FTUX_TYPE_TO_TRACK_TRAY_ITEMS(eBuilderModeFTUXType step);

    // A tile that a step prepares: with a guide that is to be covered, or with real ground.
    struct FtuxTileData
    {
        int m_Index;
        const char* m_GridObjectName;
        bool m_SpawnGearAtTile = false;
    };
    // Empty for a step that prepares none.
    static std::vector<FtuxTileData> GetFtuxTileDataByFtuxType(eBuilderModeFTUXType step);

    // What comes after the tutorial. Asked for once.
    static eFtuxCompletionConfigurationType CurrentFtuxCompletionConfigurationType();
};
}
