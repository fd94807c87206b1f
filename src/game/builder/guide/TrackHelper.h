#pragma once

#include "core/notifications/SubjectObserver.h"
#include "core/time/Timer.h"
#include "game/builder/guide/GhostPath.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class Gear;
class TileHighlight;

// Shows where track can go. While the child carries a piece of track, the tiles light up on which it would join an open end. And
// when a gear has landed where no train gets to, a ghost path leads there: see-through pieces from the track of the nearest train.
class TrackHelper : public SubjectObserver
{
    ENGINE_CLASS(TrackHelper, SubjectObserver)

public:
    static constexpr const char* TILE_HIGHLIGHT_PATH = "Prefabs/GridObjectHighlight/TileHighlight";

    // When the game screen is ready; and when it closes.
    void Init();
    void CleanUp();

    // Ghost paths

    // Only after the tutorial.
    void SetIsTrackHelperActive(bool isActive);
    bool IsGhostPathActive() const { return m_GhostPath.IsLaid(); }
    // Its pieces are on their way out.
    bool InDeletingProcess() const { return m_DeletionProcessTimer.IsStarted(); }

    void OnGearPlacedOnGrid(Ref<Gear> gear);
    void OnGearCollected(Ref<Gear> gear);
    void OnTrainCrashed(Ref<BasicTrain> train);
    void OnReturnButtonFired();
    void OnGameModeSwitch(eGameMode gameMode);
    // What it has hidden can be seen again. `createAnew` lays another path afterwards.
    void DeleteGhostPath(bool createAnew, bool immediately);

    // The hint while a piece is carried

    void CheckForConnectingTrackPieces(Ref<TrackPieceComponent> touched);
    void EndDragGhostStateHint();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void OnDeletionDone();
    Routine RecreateGhostPath();
    bool CreateGhostPath(Vector3 end);
    static bool IsReachedByTrain(Board& board, Vector3 place);
    void OnGridObjectAttached(Ref<GridObject> piece);
    void OnGridObjectTouched(Ref<GridObject> piece);
    void OnGridObjectReleased(Ref<GridObject>) { EndDragGhostStateHint(); }
    Routine RemoveWhenReached();

    std::vector<Vector3> FindPlaces(TrackPieceComponent& touched) const;

    bool m_IsGhostPathHelperActive = true;
    GhostPath m_GhostPath;
    Ref<Gear> m_CurrentGearToReach;
    bool m_CreateGhostPathAfterDeletion = false;
    StartedRoutine m_Recreation;
    Timer m_DeletionProcessTimer{0.7f};
    std::vector<Ref<TileHighlight>> m_TileHighlights;
};
}
