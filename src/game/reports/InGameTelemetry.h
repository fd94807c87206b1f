#pragma once

#include <string_view>

namespace game
{
enum class eGridObjectType;

// Watches what the child does in the game scene, and reports it as one event on the way back to the main menu. Some of it is counted
// for good: over the life of the game, and for each layout. Nothing happens without a save manager, as while the app ends.
class InGameTelemetry
{
public:
    static void Init();

    // The screen that it comes from, and the action by which it leaves.
    static void OnEnteredGameScene(std::string_view from);
    static void OnExitGameScene(std::string_view leaveAction);
    // Its next return to the main menu is not reported.
    static void SetBuilderModeToFTUX();
    static void OnEnteredFirstPersonMode();
    static void OnExitFirstPersonMode();
    static void OnEnteredAR();
    static void OnExitAR();
    static void OnShowCaseModeEntered();
    static void OnPictureTaken();

    static void OnPiecePlaced(std::string_view id, eGridObjectType type);
    // Not for ghosts, which only show where something could stand.
    static void OnPieceRemoved(eGridObjectType type, bool instantRemoval, bool wasDroppedOnGarbageBin);
    static void OnPieceRotated();
    // In a blueprint, where it doesn't belong.
    static void OnPieceMissplaced();
    static void OnTerrainEdited();

    // Those that are there already are told after OnEnteredGameScene, as gears are.
    static void OnTrainPlaced(std::string_view engineId, bool wasLoadedOnBoard);
    // Beside OnPieceRemoved: by the child's hand, or after a crash.
    static void OnTrainRemoved(bool wasCarried);
    // It still drives while the child goes. Told before OnExitGameScene.
    static void OnTrainLeftDriving();
    static void OnTooManyTrainsSpawned();
    // "TRACK", "TERRAIN" or "CHEST".
    static void OnGearSpawned(std::string_view spawnType, bool wasPresentOnGrid);
    static void OnGearCollected(bool gearSpawnedOnTrack);
    static void OnChestCollected();

    // Blueprints count as completed from three quarters on.
    static void CheckForBlueprintCompletion(std::string_view id, float ratio);
    static int GetNumberOfCompletedBlueprints();
    static void ResetBlueprintCompletionStatus(std::string_view id);
    // In how many visits a layout was changed, apart from the first.
    static void ResetMapEdits(std::string_view id);

    // Since the game was installed.
    static int TotalGearSpawned();
    static int TotalGearCollected() { return TotalGearCollectedFromTrackSpawned() + TotalGearCollectedFromTerrainSpawned(); }
    static int TotalGearCollectedFromTrackSpawned();
    static int TotalGearCollectedFromTerrainSpawned();
    static int TotalArUsage();
    static int Total3DCameraUsage();
    static int TotalPictureTaken();
    static int TotalFirstPersonModeEntered();
};
}
