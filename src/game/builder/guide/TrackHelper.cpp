/*
 * Leads the player from a train to a gear by laying one ghost path at a time. Changes to that path
 * go through DeleteGhostPath, which notes whether a new one is wanted and lets the old one vanish.
 * The end of the timer brings OnDeletionDone, which may start RecreateGhostPath, and that routine
 * repeats CreateGhostPath until it returns true. Events of gears, trains, modes and pieces only
 * decide which kind of deletion to ask for.
 */
#include "game/builder/guide/TrackHelper.h"

#include "game/builder/ToolProvider.h"
#include "game/builder/guide/TileHighlight.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/PlayState.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/track/CustomTrackPath.h"
#include "game/track/TrackAnchor.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/TrainController.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(TrackHelper)

void TrackHelper::OnCreate()
{
    ToolProvider::SetTrackHelper(this);
    ToolProvider::OnReset().Add(this, &TrackHelper::CleanUp);
    m_DeletionProcessTimer.m_IsHandlingPauseManager = true;
    m_DeletionProcessTimer.m_OnDone = [this] { OnDeletionDone(); };
}

void TrackHelper::Init()
{
    // During the tutorial this is false, so the request at the end of Init reaches
    // RecreateGhostPath but its loop never lays anything.
    m_IsGhostPathHelperActive = GenericFunctions::IsTutorialOver();
    PlayState::Now().m_OnModeSwitch.AddOnce(this, &TrackHelper::OnGameModeSwitch);
    if (const Ref<Board> board = Board::Current())
    {
        board->m_OnGridObjectAttached.AddOnce(this, &TrackHelper::OnGridObjectAttached);
        board->m_OnGridObjectTouched.AddOnce(this, &TrackHelper::OnGridObjectTouched);
        board->m_OnGridObjectReleased.AddOnce(this, &TrackHelper::OnGridObjectReleased);
        board->Part<TrainController>()->m_OnTrainCrashed.AddOnce(this, &TrackHelper::OnTrainCrashed);
        board->Part<GearSpawner>()->m_OnGearPlaced.AddOnce(this, &TrackHelper::OnGearPlacedOnGrid);
    }
    DeleteGhostPath(true, false);
}

void TrackHelper::CleanUp()
{
    PlayState::Now().m_OnModeSwitch.Remove(this, &TrackHelper::OnGameModeSwitch);
    if (const Ref<Board> board = Board::Current())
    {
        board->m_OnGridObjectAttached.Remove(this, &TrackHelper::OnGridObjectAttached);
        board->m_OnGridObjectTouched.Remove(this, &TrackHelper::OnGridObjectTouched);
        board->m_OnGridObjectReleased.Remove(this, &TrackHelper::OnGridObjectReleased);
    }
    if (!IsQuitting())
        m_GhostPath.Remove(true);
    EndDragGhostStateHint();
}

void TrackHelper::OnDestroy()
{
    CleanUp();
    // Another helper may have registered itself meanwhile, and its entry must stay.
    if (ToolProvider::GetTrackHelper() == this)
        ToolProvider::SetTrackHelper({});
    Super::OnDestroy();
}

// The timer advances here, and its end is what calls OnDeletionDone.
void TrackHelper::OnFrame() { m_DeletionProcessTimer.Update(); }

// Ghost paths

void TrackHelper::SetIsTrackHelperActive(bool isActive)
{
    // Only switching on is refused during the tutorial; switching off works at any time.
    if (isActive && !GenericFunctions::IsTutorialOver())
        return;
    m_IsGhostPathHelperActive = isActive;
    // Asks for no new path, even when switching on. A caller that wants one has to call
    // DeleteGhostPath(true, ...) afterwards, as OnGearPlacedOnGrid does.
    DeleteGhostPath(false, false);
}

void TrackHelper::OnGearPlacedOnGrid(Ref<Gear> gear)
{
    SetIsTrackHelperActive(true);
    m_CurrentGearToReach = gear;
    // If a path was laid, the call above has already started its removal. This one then only sets
    // the flag to true, and the new path follows when the 0.7 seconds are over.
    DeleteGhostPath(true, false);
}

// Another may still lie where no train gets to.
void TrackHelper::OnGearCollected(Ref<Gear>)
{
    // Cleared so that RecreateGhostPath picks a gear from the grid instead of keeping this one.
    m_CurrentGearToReach = nullptr;
    DeleteGhostPath(true, false);
}

// One that merely falls leaves it.
void TrackHelper::OnTrainCrashed(Ref<BasicTrain> train)
{
    // A null train counts as a crash.
    if (!train || train->CurrentState() == eTrainState::CRASHED)
        DeleteGhostPath(false, false);
}

void TrackHelper::OnReturnButtonFired()
{
    // Stays off until something calls SetIsTrackHelperActive(true), as the next placed gear does.
    m_IsGhostPathHelperActive = false;
    DeleteGhostPath(false, true);
}

// Back at building the child needs it again.
void TrackHelper::OnGameModeSwitch(eGameMode gameMode)
{
    if (gameMode == eGameMode::NAVIGATION_MODE || gameMode == eGameMode::SHOW_CASE_MODE)
        DeleteGhostPath(false, false);
    else if (gameMode == eGameMode::BUILD_MODE && !IsGhostPathActive())
        DeleteGhostPath(true, false);
}

// A path that was followed, in whatever way, is no longer needed.
void TrackHelper::OnGridObjectAttached(Ref<GridObject> piece)
{
    if (!IsGhostPathActive())
        return;
    m_GhostPath.GiveWayTo(piece);
    Start(RemoveWhenReached());
}

// The new piece is joined to its neighbours by then.
Routine TrackHelper::RemoveWhenReached()
{
    co_yield EndOfFrame();
    const Ref<Board> board = Board::Current();
    // A piece that closes only part of the gap does not end the guidance: the gear's own place
    // must be reachable.
    if (board && m_CurrentGearToReach && IsReachedByTrain(*board, m_CurrentGearToReach->Owner()->Position()))
        DeleteGhostPath(false, false);
}

void TrackHelper::DeleteGhostPath(bool createAnew, bool immediately)
{
    // The latest request wins. After (true, false), a call with (false, false) within the 0.7
    // seconds leaves no path, because it overwrites the flag; a routine that already waits is
    // stopped here.
    m_Recreation.Stop();
    m_CreateGhostPathAfterDeletion = createAnew;
    // Must come after the flag is set, or a request made during a removal would be lost.
    if (InDeletingProcess())
        return;
    // With nothing to remove there is nothing to wait for.
    if (!IsGhostPathActive())
        return OnDeletionDone();
    m_GhostPath.Remove(immediately);
    // Time for its pieces to go.
    if (!immediately)
        m_DeletionProcessTimer.Start();
}

void TrackHelper::OnDeletionDone()
{
    if (m_CreateGhostPathAfterDeletion)
        m_Recreation = Start(RecreateGhostPath());
}

Routine TrackHelper::RecreateGhostPath()
{
    co_yield EndOfFrame();
    // One may lie there since the last time.
    const Ref<Board> board = Board::Current();
    // A gear that is already known is kept; otherwise the first on the grid is taken. Without a
    // board the list is empty.
    if (const auto gears = board ? board->Part<GearSpawner>()->GearsOnGrid() : std::vector<Ref<Gear>>();
        !m_CurrentGearToReach && !gears.empty())
        m_CurrentGearToReach = gears.front();
    // True from CreateGhostPath means that the matter is settled, not that a path was laid. False
    // means try again in a second, since trains move and change state.
    while (m_CurrentGearToReach && m_IsGhostPathHelperActive && !CreateGhostPath(m_CurrentGearToReach->Owner()->Position()))
        co_yield Seconds(1);
}

bool TrackHelper::IsReachedByTrain(Board& board, Vector3 place)
{
    // Looks for the piece under the place among all paths that the trains on track can get to.
    const Ref<TrackPieceComponent> piece = board.GetGridHandler()->GetTrackPieceComponentAtWorldPosition(place);
    const auto isThere = [piece](const Ref<TrackPath>& path)
    {
        const auto track = Cast<CustomTrackPath>(path);
        return track && track->GetTrackPieceComponent() == piece;
    };
    // Without track at the place the answer is no. The check also keeps a null piece from matching
    // a path that has none.
    return piece &&
           std::ranges::any_of(board.Part<TrainController>()->TrainsOnTrack(), [&](const Ref<BasicTrain>& train)
                               { return train && std::ranges::any_of(train->GetAllTrackPathsReachableFromCurrentTrackPath(), isThere); });
}

// For the train that is nearest, which drives on as fast as the child let it. False when there is none yet, or no way from where it is
// just now. In a blueprint the tiles have ghosts of their own.
bool TrackHelper::CreateGhostPath(Vector3 end)
{
    const Ref<Board> board = Board::Current();
    // True ends the retries here. OnGameModeSwitch asks again on the return to BUILD_MODE.
    if (!board || board->IsBlueprint() || PlayState::Now().m_Mode != eGameMode::BUILD_MODE)
        return true;
    Ref<BasicTrain> nearest;
    // The square is enough to compare: offsets of (3, 4, 0) and (6, 0, 0) give 25 and 36, so the
    // first is nearer.
    const auto distance = [end](const BasicTrain& train) { return (train.Owner()->Position() - end).SquaredLength(); };
    for (const Ref<BasicTrain>& train : board->Part<TrainController>()->TrainsOnTrack())
        if (train && train->IsDriver() && (train->CurrentState() == eTrainState::DRIVING || train->CurrentState() == eTrainState::TURN) &&
            (!nearest || distance(*train) < distance(*nearest)))
            nearest = train;
    if (!nearest)
        return false;
    const Ref<Tile> from = nearest->GetCurrentTile(), to = board->GetGridHandler()->GetTileFromWorldPosition(end);
    if (!to || IsReachedByTrain(*board, end))
        return true;
    if (from)
        m_GhostPath.Lay(board, nearest, from->Owner()->Position(), to->Owner()->Position());
    // False when the train is on no tile or Lay found no way, so the routine tries again.
    return IsGhostPathActive();
}
}
