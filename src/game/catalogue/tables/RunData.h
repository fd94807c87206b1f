#pragma once

#include "engine/base/PerRun.h"
#include "game/catalogue/GameEnums.h"

#include <map>
#include <string>

// What the game remembers until it ends.

namespace game::Global
{
// What was said or shown once is not repeated in this run.
struct VOData
{
    static inline engine::PerRun<bool> WELCOME_VO_PLAYED;
    static inline engine::PerRun<bool> DRAG_HINT_PLAYED;
    static inline engine::PerRun<bool> TRAIN_PLACED_THIS_SESSION;
    // Seconds since the start. It is the latest time, in spite of its name.
    static inline engine::PerRun<float> FIRST_TRAIN_PLACED_TIME;
    static inline engine::PerRun<bool> FIRST_LOOP_FOUND;
    static inline engine::PerRun<bool> FTUX_COLLECTION_VO_PLAYED;
    static inline engine::PerRun<bool> FTUX_PAINT_BUCKET_VO_PLAYED;
    static inline engine::PerRun<bool> COLLECTION_TAP_HINT_PLAYED;
    static inline engine::PerRun<bool> COLLECTION_SHELF_ITEM_TAPPED;
    static inline engine::PerRun<bool> COLLECTION_SWIPE_HINT_PLAYED;
    static inline engine::PerRun<bool> MAIN_MENU_EMPTY_GRID_VO_PLAYED;
    static inline engine::PerRun<bool> MAIN_MENU_SAVED_MAP_VO_PLAYED;
    static inline engine::PerRun<bool> MAIN_MENU_BLUEPRINT_VO_PLAYED;
};

struct HintData
{
    // Whether a tray has shown how it is scrolled.
    static inline engine::PerRun<std::map<eGridObjectType, bool>> HAS_SCROLL_HINT_PLAYED_ON_TRAY;
};

struct ARHelper
{
    // Whether a treasure may be hidden in the child's room. A full bag earns one; it is saved.
    static bool CanSpawnARChest();
    static void SetCanSpawnARChest(bool canSpawn);
};

struct GearPayoffHelper
{
    // While a gear flies into the bag nothing else may begin: no crash, no tray, no way back.
    static bool IsPlayingGearCollectionSequence();
    static void SetIsPlayingGearCollectionSequence(bool isPlaying);
};
}
