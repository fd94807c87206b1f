#pragma once

namespace game
{
// Names and numbers that several parts of the game agree on.
struct GameConstants
{
    // Screens, as flow parameters name the one that the child comes from.
    static constexpr const char* MAIN_MENU_SCENE_KEY = "MAIN_MENU";
    static constexpr const char* GAME_SCENE_KEY = "GAME_SCENE";
    static constexpr const char* BOOKLET_PAYOFF_SCENE_KEY = "BOOKLET_PAYOFF";
    static constexpr const char* COLLECTION_SCENE_KEY = "COLLECTION";
    static constexpr const char* RATE_THIS_APP = "RATE_THIS_APP";
    static constexpr const char* AGE_GATE_SCENE_KEY = "AGE_GATE";
    static constexpr const char* SETTINGS_SCENE_KEY = "SETTINGS";

    // Ways to other screens. Those that end in LOADING lead there behind the loading screen.
    static constexpr const char* GO_TO_MAIN_MENU = "GO_TO_MAIN_MENU";
    static constexpr const char* GO_TO_MAIN_MENU_LOADING = "GO_TO_MAIN_MENU_LOADING";
    static constexpr const char* GO_TO_COLLECTION = "GO_TO_COLLECTION";
    static constexpr const char* GO_TO_GAME_SCENE = "GO_TO_GAME_SCENE";
    static constexpr const char* GO_TO_GAME_SCENE_LOADING = "GO_TO_GAME_SCENE_LOADING";
    static constexpr const char* GO_TO_GAME_SCENE_FTUX = "GO_TO_GAME_SCENE_FTUX";
    static constexpr const char* GO_TO_GAME_SCENE_FTUX_LOADING = "GO_TO_GAME_SCENE_FTUX_LOADING";
    static constexpr const char* GO_TO_SETTINGS = "GO_TO_SETTINGS";
    static constexpr const char* GO_TO_BOOKLET_PAYOFF = "GO_TO_BOOKLET_PAYOFF";
    static constexpr const char* GO_TO_PHOTOFRAME_POPUP = "GO_TO_PHOTOFRAME";
    static constexpr const char* GO_TO_MORE_APPS_KEY = "GO_TO_MORE_APPS_CONTENT_VERIFICATION";
    static constexpr const char* GO_TO_CHART_BOOST_AGE_GATE_KEY = "GO_TO_CHARTBOOST_AGE_GATE_POPUP";
    static constexpr const char* GO_TO_CHART_BOOST_PARENT_KEY = "GO_TO_CHARTBOOST_PARENT_VERIFICATION_POPUP";
    static constexpr const char* GO_TO_DIALOG_PROMPT_KEY = "GO_TO_DIALOG_PROMPT";
    static constexpr const char* AGE_GATE_POPUP_KEY = "GO_TO_AGE_GATE";
    static constexpr const char* CLOSE_FLOW_ACTION_KEY = "CLOSE";

    // Flow parameters: the booklet that the menu opens at; whether a gift comes into the collection; the room around the table.
    static constexpr const char* SELECTED_BOOKLET_PARAM = "SelectedBookletParam";
    static constexpr const char* GIFT_RECEIVED_LOCATION_KEY = "GIFT_RECEIVED_LOCATION";
    static constexpr const char* ROOM_ENVIRONMENT_HANDLER = "ROOM_ENVIRONMENT_HANDLER";
    // Stands in the id of every layout that rebuilds a blueprint.
    static constexpr const char* BLUEPRINT_MODE_KEY = "Blueprint";

    // Where the button to the maker's other games stands, and after how many seconds it comes.
    static constexpr const char* HUB_BUTTON_COLLECTION_LOCATION = "Collection";
    static constexpr const char* HUB_BUTTON_MAIN_MENU_LOCATION = "MainMenu";
    static constexpr float HUB_BUTTON_DEFAULT_WAIT_TIME = 1;
    static constexpr float HUB_BUTTON_MAIN_MENU_WAIT_TIME = 1.5f;

    // What is saved of the tutorial. The step is saved by its name.
    static constexpr const char* FTUX_COMPLETED_KEY = "FTUX_COMPLETED";
    static constexpr const char* FTUX_STARTED_KEY = "FTUX_STARTED";
    static constexpr const char* LAST_SAVED_FTUX_BEHAVIOUR_TYPE = "LastSavedFtuxBehaviourType";
    static constexpr const char* FTUX_UNLOCKED_SKIN_Key = "FtuxUnlockedSkin";
    // Of the surprise bag.
    static constexpr const char* GEAR_COLLECTED_SAVE_KEY = "GearCollected";
    static constexpr const char* GEAR_NEEDED_SAVE_KEY = "GearNeeded";
    // Of the layouts: all ids, the last one played, and whether that was a blueprint.
    static constexpr const char* SAVED_BUILDER_MODE_DATA = "SavedBuilderModeData";
    static constexpr const char* LAST_SAVED_BUILDER_ID = "LastSavedBuilderId";
    static constexpr const char* LAST_SAVED_BUILDER_COMPLETED = "LastSavedBuilderCompleted";
    // Of what is won next: the blueprint that is being filled, and the place in its list.
    static constexpr const char* NEXT_BLUEPRINT_TO_UNLOCK_SAVE_KEY = "NextBluePrintToUnlock";
    static constexpr const char* CURRENT_WINNABLE_OBJECT_INDEX = "CurrentWinnableObjectIndex";
    static constexpr const char* FIRST_BLUEPRINT_COMPLETED_VO_PLAYED_KEY = "FirstBlueprintCompletedVoPlayed";
    // The item that the collection shows first when it next opens.
    static constexpr const char* NEW_ITEMS_IN_COLLECTION_KEY = "NewItemsInCollection";
    static constexpr const char* CAN_SPAWN_AR_CHEST_KEY = "CanSpawnARChest";
    static constexpr const char* GAME_WAS_RESET = "GameWasReset";
    static constexpr const char* AR_NATIVE_SESSTION_EVER_INITIALIZED = "ArNativeSessionEverInitialized";
    static constexpr const char* HAS_SEEN_AR_SECURITY_WARNING = "HasSeenARSecurityWarning";
    static constexpr const char* AR_COMPATIBILITY_KEY = "AR_COMPATIBILITY";
    // With the id of a blueprint behind it.
    static constexpr const char* BLUEPRINT_STARTED_PARTIAL_KEY = "STARTED_BLUEPRINT_";

    // Ids of layouts that have not been given one, and of a fresh empty one.
    static constexpr const char* DEFAULT_BUILDER_ID = "DefaultBuilder";
    static constexpr const char* EMPTY_BUILDER_ID = "EmptyBuilder";

    // What can be chosen from outside.
    static constexpr const char* FTUX_COMPLETION_FLOW_OPTION = "FTUXCompletionFlowOption";
    static constexpr const char* PROGRESSION_SPEED_OPTION = "LockedItemsInCountrySide";
    static constexpr const char* ALWAYS_SHOW_AR_SECURITY_WARNING = "AlwaysShowARSecurityWarning";
    static constexpr const char* PAID_GEAR_SPAWN_TIMER = "PaidGearSpawnTimer";
    static constexpr const char* PAID_BLUEPRINT_GEAR_SPAWN_TIMER = "PaidBlueprintGearSpawnTimer";
    // How finely is drawn, on every device.
    static constexpr const char* ANDROID_QUALITY_KEY = "ANDROID_QUALITY";

    static constexpr const char* TABLE_TEMPLATE_LOAD_PATH = "Prefabs/BuilderModeTray/Table";
    static constexpr const char* ROOM_BACKGROUND_TEMPLATE_LOAD_PATH = "Prefabs/BuilderModeTray/RoomBG";
    static constexpr const char* BLUEPRINT_PARTICLE_HIGHLIGHT_TEMPLATE_LOAD_PATH = "Prefabs/ParticleEffects/Blueprint_Highlight";

    // They fill the surprise bag.
    static constexpr int GEARS_NEEDED = 3;
};
}
