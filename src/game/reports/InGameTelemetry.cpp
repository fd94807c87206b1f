/*
 * Collects what the child does in the game scene into one play loop, and sends it as a single
 * event on the way to the main menu, unless the loop was the tutorial's. A loop starts afresh on
 * coming from the main menu and survives a trip to the collection. Beside it, some actions raise
 * totals in the save that last across loops. The handlers that raise those totals first check that
 * the save manager still exists.
 */
#include "game/reports/InGameTelemetry.h"

#include "engine/data/Format.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/grid/board/Board.h"
#include "game/reports/BlueprintCompletions.h"
#include "game/reports/PlayLoop.h"
#include "game/reports/RTKTelemetry.h"
#include "game/reports/RTKTelemetryHandler.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
constexpr const char* GEARS_SPAWNED = "TOTAL_NB_GEARS_AVAILABLE_SAVE_KEY";
constexpr const char* GEARS_FROM_TRACK = "TOTAL_NB_GEARS_TRACK_SAVE_KEY";
constexpr const char* GEARS_FROM_TERRAIN = "TOTAL_NB_GEARS_TERRAIN_SAVE_KEY";
constexpr const char* AR_USED = "TOTAL_NB_AR_USED_SAVE_KEY";
constexpr const char* CAMERA_USED = "TOTAL_NB_CAM_USED_SAVE_KEY";
constexpr const char* PICTURES_TAKEN = "TOTAL_NB_PICTURE_TAKEN_SAVE_KEY";
constexpr const char* RIDES = "TOTAL_NB_FIRST_PERSON_SAVE_KEY";
constexpr std::string_view MAP_EDITS = "NUMBER_OF_EDITS_FOR_MAP_{0}";

constexpr const char *TRACK = "TRACK", *TERRAIN = "TERRAIN", *CHEST = "CHEST";

struct sState
{
    PlayLoop m_PlayLoop;
    // The main menu, once the child has come from there.
    std::string m_EnteredGameSceneFrom;
    // Layouts are also cleared and shown elsewhere.
    bool m_IsInGameScene = false;
};
PerRun<sState> s_State;

PlayLoop& Loop() { return s_State->m_PlayLoop; }
// As while the app ends, when pieces and engines are destroyed.
bool IsOver() { return SaveManager::IsInstanceNull(); }

int Total(const char* counter) { return SaveManager::Instance()->Load(counter, 0); }
void Raise(const char* counter)
{
    // Saved first, so anything that reads the totals during the update gets the new one.
    SaveManager::Instance()->Save(counter, Total(counter) + 1);
    RTKTelemetryHandler::UpdateCustomUserProperties();
}

std::string CurrentMap()
{
    const Ref<Board> board = Board::Current();
    return board ? board->ID() : "";
}

bool IsEngineOnTrack()
{
    const Ref<Board> board = Board::Current();
    return board && board->IsEngineOnTrack();
}

// Counts a layout at most once per loop. The default of -1 makes the first edited loop save 0 and
// the second 1, so the first building is not taken as an edit. Without a board the flag stays
// unset, and a later change can still count.
void CountMapEdit()
{
    const std::string map = CurrentMap();
    if (map.empty() || std::exchange(Loop().m_HasMapBeenEdited, true))
        return;
    const std::string key = Format(MAP_EDITS, map);
    SaveManager::Instance()->Save(key, SaveManager::Instance()->Load(key, -1) + 1);
}

void SendCompleteBuilderModeEvent(std::string_view exitReason)
{
    const std::string map = CurrentMap();
    const bool isBlueprint = map.find(GameConstants::BLUEPRINT_MODE_KEY) != map.npos;
    Loop().m_InGame.End();

    TelemetryParameters values = Loop().Describe();
    values["entry_point"] = s_State->m_EnteredGameSceneFrom;
    values["type"] = isBlueprint ? "blueprint" : "grid";
    values["entry_point_detail"] = isBlueprint ? map : "grid";
    // Looked up under the full id, also where the event itself says only "grid". A layout with no
    // saved count gives 0, the same as after its first edited loop.
    values["nb_times_edit"] = std::to_string(SaveManager::Instance()->Load(Format(MAP_EDITS, map), 0));
    values["exit_reason"] = exitReason;
    RTKTelemetry::CompleteBuilderMode(values);
}
}

void InGameTelemetry::Init() { Loop() = {}; }

// Coming and going

void InGameTelemetry::OnEnteredGameScene(std::string_view from)
{
    if (IsOver())
        return;
    s_State->m_IsInGameScene = true;
    // Only the main menu starts a new loop. From elsewhere, such as the collection, the old one
    // goes on and keeps its entry point.
    if (from == GameConstants::MAIN_MENU_SCENE_KEY)
    {
        Loop() = {};
        s_State->m_EnteredGameSceneFrom = from;
    }
    Loop().m_Reward.End();
    // OnExitGameScene ended the train play, so it must begin again for an engine that is still on
    // the track.
    if (IsEngineOnTrack())
        Loop().m_TrainPlay.Begin();
}

void InGameTelemetry::OnExitGameScene(std::string_view leaveAction)
{
    if (IsOver())
        return;
    // Set first, because OnPieceRemoved and OnTrainRemoved ignore whatever is cleared away once
    // the scene has been left.
    s_State->m_IsInGameScene = false;
    Loop().m_TrainPlay.End();
    // A full bag leads from a ride straight to the collection.
    Loop().m_FirstPerson.End();
    if (leaveAction == GameConstants::GO_TO_COLLECTION)
        Loop().m_Reward.Begin();
    // Any other way out leaves the loop open, with nothing sent.
    if (leaveAction != GameConstants::GO_TO_MAIN_MENU && leaveAction != GameConstants::GO_TO_MAIN_MENU_LOADING)
        return;
    if (!Loop().m_IsCurrentBuilderModeFTUX)
        SendCompleteBuilderModeEvent(leaveAction);
    // Only after the event, which reads the loop. This also drops the tutorial mark, so the next
    // loop is reported.
    Loop() = {};
}

// The loop marked here sends no event when it ends.
void InGameTelemetry::SetBuilderModeToFTUX() { Loop().m_IsCurrentBuilderModeFTUX = true; }

void InGameTelemetry::OnEnteredFirstPersonMode()
{
    if (IsOver())
        return;
    ++Loop().m_NumberOfFirstPersonTriggered;
    Loop().m_FirstPerson.Begin();
    Raise(RIDES);
}
void InGameTelemetry::OnExitFirstPersonMode() { Loop().m_FirstPerson.End(); }

void InGameTelemetry::OnEnteredAR()
{
    if (IsOver())
        return;
    ++Loop().m_NumberOfARTriggered;
    Loop().m_AR.Begin();
    Raise(AR_USED);
}
void InGameTelemetry::OnExitAR() { Loop().m_AR.End(); }

void InGameTelemetry::OnShowCaseModeEntered()
{
    if (!IsOver())
        Raise(CAMERA_USED);
}

void InGameTelemetry::OnPictureTaken()
{
    if (!IsOver())
        Raise(PICTURES_TAKEN);
}

// Building

void InGameTelemetry::OnPiecePlaced(std::string_view id, eGridObjectType type)
{
    if (IsOver())
        return;
    Loop().Place(id, type, IsEngineOnTrack());
    CountMapEdit();
}

void InGameTelemetry::OnPieceRemoved(eGridObjectType type, bool instantRemoval, bool wasDroppedOnGarbageBin)
{
    if (IsOver() || !s_State->m_IsInGameScene)
        return;
    // Terrain is never counted as a deleted piece. Another piece that is removed instantly counts
    // only if it went into the bin; one that is not removed instantly counts either way. The edit
    // below is noted in each of these cases.
    if (type != eGridObjectType::TERRAIN && (!instantRemoval || wasDroppedOnGarbageBin))
        ++Loop().m_NumberOfPieceDeleted;
    CountMapEdit();
}

void InGameTelemetry::OnPieceRotated()
{
    if (IsOver())
        return;
    ++Loop().m_NumberOfPieceRotations;
    CountMapEdit();
}

void InGameTelemetry::OnPieceMissplaced() { ++Loop().m_NumberOfPieceMissplaced; }
void InGameTelemetry::OnTerrainEdited() { ++Loop().m_NumberOfTerrainEdited; }

// Engines and gears

void InGameTelemetry::OnTrainPlaced(std::string_view engineId, bool wasLoadedOnBoard)
{
    if (IsOver())
        return;
    // Engines that come with a loaded board are listed, but count neither as placed nor as an
    // edit. For them, OnEnteredGameScene looks whether one is on the track.
    Loop().m_TrainsPlaced.emplace_back(engineId);
    if (wasLoadedOnBoard)
        return;
    ++Loop().m_NumberOfTrainPlaced;
    if (IsEngineOnTrack())
        Loop().m_TrainPlay.Begin();
    CountMapEdit();
}

void InGameTelemetry::OnTrainRemoved(bool wasCarried)
{
    if (IsOver() || !s_State->m_IsInGameScene)
        return;
    // Play goes on while another engine is still on the track.
    if (!IsEngineOnTrack())
        Loop().m_TrainPlay.End();
    Loop().m_TrainDespawnReasons.push_back(wasCarried ? "manually" : "crash");
}

void InGameTelemetry::OnTrainLeftDriving() { Loop().m_TrainDespawnReasons.push_back("alive"); }

void InGameTelemetry::OnTooManyTrainsSpawned() { Loop().m_UserTriedToPlace4thTrain = true; }

void InGameTelemetry::OnGearSpawned(std::string_view spawnType, bool wasPresentOnGrid)
{
    if (IsOver())
        return;
    ++Loop().m_NumberOfGearAvailable;
    Loop().m_AvailableGearSpawnLocations.emplace_back(spawnType);
    // The loop counts each gear, the saved total only those that were not on the grid before, and
    // none until the tutorial is over.
    if (!wasPresentOnGrid && GenericFunctions::IsTutorialOver())
        Raise(GEARS_SPAWNED);
}

void InGameTelemetry::OnGearCollected(bool gearSpawnedOnTrack)
{
    if (IsOver())
        return;
    ++Loop().m_GearsCollected;
    Loop().m_GearCollectedLocations.emplace_back(gearSpawnedOnTrack ? TRACK : TERRAIN);
    Raise(gearSpawnedOnTrack ? GEARS_FROM_TRACK : GEARS_FROM_TERRAIN);
}

// A chest counts as a gear in the loop but raises no saved total.
void InGameTelemetry::OnChestCollected()
{
    ++Loop().m_GearsCollected;
    Loop().m_GearCollectedLocations.emplace_back(CHEST);
}

// What is kept of each layout

void InGameTelemetry::CheckForBlueprintCompletion(std::string_view id, float ratio)
{
    // Each call reads the saved list anew. A ratio of exactly 0.75 counts as done; a lower one
    // later sets the entry back to not done.
    if (!IsOver())
        BlueprintCompletions().Set(id, ratio >= BlueprintCompletions::THRESHOLD);
}
int InGameTelemetry::GetNumberOfCompletedBlueprints() { return BlueprintCompletions().NumberOfCompleted(); }
void InGameTelemetry::ResetBlueprintCompletionStatus(std::string_view id) { BlueprintCompletions().Set(id, false); }
// With the key gone, the next edited loop starts again at 0.
void InGameTelemetry::ResetMapEdits(std::string_view id) { SaveManager::Instance()->Remove(Format(MAP_EDITS, id)); }

int InGameTelemetry::TotalGearSpawned() { return Total(GEARS_SPAWNED); }
int InGameTelemetry::TotalGearCollectedFromTrackSpawned() { return Total(GEARS_FROM_TRACK); }
int InGameTelemetry::TotalGearCollectedFromTerrainSpawned() { return Total(GEARS_FROM_TERRAIN); }
int InGameTelemetry::TotalArUsage() { return Total(AR_USED); }
int InGameTelemetry::Total3DCameraUsage() { return Total(CAMERA_USED); }
int InGameTelemetry::TotalPictureTaken() { return Total(PICTURES_TAKEN); }
int InGameTelemetry::TotalFirstPersonModeEntered() { return Total(RIDES); }
}
