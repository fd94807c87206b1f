#include "game/grid/pieces/PieceInHand.h"

#include "audio/PlaySound.h"
#include "core/extensions/ListExtensions.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/GridObjectHighlightManager.h"
#include "game/grid/pieces/PieceAim.h"
#include "game/grid/pieces/PieceMotion.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/grid/terrains/TerrainComponent.h"

namespace game
{
namespace
{
// A drag above this part of the screen's height has left the tray behind.
constexpr float UPPER_SCREEN = 1 / 2.5f;
// Pixels by which a slow finger nudges a toy; by less it has slipped. All else has tiles or rails to go to, which are farther away.
constexpr float NUDGE = 20;
// And by which one may wipe over a piece within so many seconds, before anybody has seen where that hangs.
constexpr float WIPE = 60, WIPE_SECONDS = 0.5f, PINCH_SECONDS = 4;
// Seconds until a child that carries something around is told of the bin.
constexpr float FIRST_TIME_GARBAGE_HINT_TIME = 6, LATER_TIMES_GARBAGE_HINT_TIME = 15;

// A toy, or a car that is there, will soon be or has just left. It falls as soon as the piece leaves its place.
bool IsAnythingOn(const GridObject& piece)
{
    constexpr float NEAR = 0.5f;
    const Ref<Board> board = piece.GetBoard();
    const auto isOnIt = [&](const Ref<GridObject>& thing)
    {
        const auto isBelow = [&](Vector3 place) { return board->GetGridHandler()->GetGridObjectAtWorldPosition(place) == Ref(&piece); };
        const Vector3 place = thing->Owner()->Position(), way = thing->IsCar() ? thing->Owner()->Forward() * NEAR : Vector3();
        return PieceAim::IsToyOrCar(*thing) && (isBelow(place) || isBelow(place + way) || isBelow(place - way));
    };
    return board && std::ranges::any_of(board->Owner()->GetAllBelow<GridObject>(), isOnIt);
}
}

Ref<GridObject> PieceInHand::FindHeld()
{
    const Ref<Board> board = Board::Current();
    for (const Ref<GridObject>& piece : board ? board->TouchedGridObject() : std::vector<Ref<GridObject>>())
        if (!piece->IsHandHint())
            return piece;
    return {};
}

// Out of the tray of grounds. It is seen on the tiles, not under the finger.
bool PieceInHand::IsNewGround() const { return m_Piece.GridObjectType() == eGridObjectType::TERRAIN && m_Piece.IsDraggedOutOfTray(); }

// Picked up

bool PieceInHand::PickUp(const TouchEvent& event)
{
    const Ref<Board> board = m_Piece.BoardOrCurrent();
    if (!board || IsPainterActive())
        return false;
    // A second finger takes nothing, and may begin a pinch.
    if (!m_Piece.IsHandHint() && (FindHeld() || PieceAim::IsMeantForAnother(m_Piece, event.m_Position)))
        return false;
    // A ghost can only be tapped.
    if (m_Piece.IsInGhostState())
        return true;
    const bool isPartOfBlueprint = m_Piece.AssociatedTile() && board->IsBlueprint();
    const bool isBrushMeant = !m_Piece.IsDraggedOutOfTray() && GameTime() < PlayState::Now().m_BrushIsDue;
    if (isPartOfBlueprint || !IsPlaying() || isBrushMeant)
        return false;

    m_Touch = event;
    m_InitialTouchPosition = event.m_Position;
    m_PickUpTime = GameTime();
    const bool isCarOrGroundOfTray = IsNewGround() || (m_Piece.IsDraggedOutOfTray() && m_Piece.GridObjectType() == eGridObjectType::TRAIN);
    if (IsTutorialStepActive())
    {
        if (m_Piece.IsDraggedOutOfTray() && !isCarOrGroundOfTray)
            m_Piece.SetHighLightLayerStatus(true);
        return false;
    }

    board->OnGridObjectTouched(&m_Piece);
    if (!isCarOrGroundOfTray)
        m_Piece.SetHighLightLayerStatus(true);
    m_DraggedDistance = 0;
    return true;
}

// Carried

void PieceInHand::Move(const TouchEvent& event)
{
    const Ref<Board> board = m_Piece.BoardOrCurrent();
    if (m_Piece.IsDestroyed())
    {
        if (board)
            board->OnGridObjectReleased(&m_Piece);
        return;
    }
    if (!board || m_Piece.IsInGhostState() || !IsPlaying() || IsPainterActive() || !m_Piece.CanBeCarried() ||
        PlayState::Now().m_Mode == eGameMode::SHOW_CASE_MODE)
        return;
    if (IsTutorialStepActive() && !m_Piece.IsDraggedOutOfTray())
    {
        const eGridObjectType tray = CollectionData::GetTrayFromItem(m_Piece.ObjectID());
        if (tray != eGridObjectType::STUNT && tray != eGridObjectType::TOY)
            return;
    }

    m_Touch = event;
    // What drives has no home to wait in, and off the rails it has left its train.
    const bool isCarWiped = !m_Piece.AssociatedTile() && IsWipe(WIPE_SECONDS);
    if (!m_Piece.IsDragged() && Way().Length() >= TapSlip() && !isCarWiped)
        Lift();
    if (m_Piece.IsDragged())
        Carry(event);
    else
        m_Piece.OnHeld();
    if (m_Piece.IsOrientedToTrack())
    {
        m_Piece.OrientToTrack();
        PieceAim::FitIntoGap(m_Piece);
    }
    m_OutOfHalfScreen = m_OutOfHalfScreen || event.m_Position.y >= float(Screen::HEIGHT) * UPPER_SCREEN;
    m_DraggedDistance += event.m_Delta.Length();
}

void PieceInHand::Lift()
{
    PlaySound("QVBX_Builder_FingerSnap");
    m_Piece.SetInDraggingMode(true, false, false);
    if (!m_Piece.AssociatedTile())
        return;
    const Vector3 place = m_Piece.Owner()->Position();
    const Ref<GridHandler> handler = m_Piece.GetGridHandler();
    const Ref<Camera> camera = handler ? handler->BuildCamera() : nullptr;
    const Vector3 onScreen = camera ? camera->WorldToScreen(place) : Vector3();
    m_Home = sHome{m_Piece.AssociatedTile(), place, m_Piece.RestingAngles(), {onScreen.x, onScreen.y}};
}

void PieceInHand::LeaveHome()
{
    if (!IsStillHome())
        return;
    m_Home->m_IsLeft = true;
    m_Piece.OnRemovedFromGrid();
    if (m_Piece.GetTerrainComponent())
        m_Piece.GetTerrainComponent()->TurnOnWeatherParticles();
}

void PieceInHand::Carry(const TouchEvent& event)
{
    const Ref<Board> board = m_Piece.BoardOrCurrent();
    const Vector3 finger = FollowFinger(event);
    if (!IsStillHome())
        m_Piece.ScaleUpOnTouch();
    board->OnGridObjectDragged(&m_Piece);
    if (IsNewGround() && m_Piece.GetTerrainComponent())
        m_Piece.GetTerrainComponent()->OnNewTerrainDragged(finger);

    if (m_GarbageHintTimer.IsStarted())
        return;
    m_GarbageHintTimer.m_IsHandlingPauseManager = true;
    m_GarbageHintTimer.m_OnDone = [this] { PlayGarbageHint(); };
    m_GarbageHintTimer.Start(FIRST_TIME_GARBAGE_HINT_TIME);
}

Vector3 PieceInHand::FollowFinger(const TouchEvent& event)
{
    const Ref<Board> board = m_Piece.BoardOrCurrent();
    const Ref<GridHandler> handler = board ? board->GetGridHandler() : nullptr;
    const Ref<Camera> camera = handler ? handler->BuildCamera() : nullptr;
    const Vector3 position = m_Piece.Owner()->Position();
    const auto hit = camera ? Physics::RayCast(camera->ScreenRay({event.m_Position.x, event.m_Position.y, 0}), INFINITY,
                                               LayerMask({GridHandler::DRAG_PLANE_LAYER_ID}))
                            : std::nullopt;
    // Beside the plane it stays where it was last.
    if (!hit)
        return m_LastDragPoint.value_or(position);
    m_LastDragPoint = hit->m_Point;
    // Beside another finger it may yet become a pinch.
    const float patience = Input::Touches().size() > 1 ? PINCH_SECONDS : WIPE_SECONDS;
    if (IsStillHome() && (HasSlipped(TapSlip()) || (IsWipe(patience) && IsAnythingOn(m_Piece))))
        return hit->m_Point;
    LeaveHome();
    SetGroundSolid(false);

    Vector3 place = hit->m_Point + DRAG_OFFSET;
    if (!m_Piece.IsSnappingToGrid())
    {
        place.y = hit->m_Point.y;
        if (handler->IsPointWithinGridBound(position, false))
            place.y = m_Piece.GetObjectDropPosition(handler->GetTileFromWorldPosition(position), hit->m_Point).y;
    }
    m_Piece.Owner()->SetPosition(place);
    PieceMotion::Sway(m_Piece, place - position);
    return hit->m_Point;
}

// Toys that still slide after a train has touched them pass below it. It would sweep them off the board.
void PieceInHand::SetGroundSolid(bool isSolid)
{
    if (IsNewGround() || std::exchange(m_IsGroundSolid, isSolid) == isSolid)
        return;
    for (const Ref<Collider>& part : m_Piece.Owner()->GetAllBelow<Collider>(true))
        if (part->Owner()->Layer() == Global::PhysicsData::Terrain)
            part->SetEnabled(isSolid);
}

// While the finger rests, the camera may still move.
void PieceInHand::OnFrame()
{
    m_GarbageHintTimer.Update();
    if (m_Piece.IsDragged() && m_LastDragPoint && !IsNewGround() && m_Piece.GetBoard() && m_Piece.GetBoard()->IsBuildModeActive())
        FollowFinger(m_Touch);
}

void PieceInHand::PlayGarbageHint()
{
    const Ref<Board> board = m_Piece.BoardOrCurrent();
    if (PlayState::Now().m_Mode != eGameMode::BUILD_MODE || IsTutorialStepActive() || !board || board->IsBlueprint())
        return;
    // The bin comes only for what stood on the board.
    if (m_Piece.IsDraggedOutOfTray())
        return;
    VOController::PlayVoiceOver("HINT_TRASH_ASSET");
    m_GarbageHintTimer.Start(LATER_TIMES_GARBAGE_HINT_TIME);
}

// Let go

void PieceInHand::LetGo(const TouchEvent& event)
{
    const bool isInterrupted = event.m_Phase == eTouchPhase::CANCELED;
    const Ref<Board> board = m_Piece.BoardOrCurrent();
    const bool isOverBin = board && board->HowHeld(&m_Piece) == eHold::OVER_BIN;
    if (board)
        board->LetGo(&m_Piece);
    if (m_Piece.IsDestroyed() || m_Piece.m_Destroyed)
        return;
    // Whatever has happened meanwhile, it doesn't stay lit up.
    m_Piece.ResetScale();
    m_Piece.SetHighLightLayerStatus(false);
    m_DraggedDistance = 0;
    PieceMotion::StopSwaying(m_Piece);
    if (m_Piece.IsDragged())
        PutDown(isInterrupted, isOverBin);
    else if (!isInterrupted && IsPlaying() && !IsPainterActive())
        m_Piece.OnGridObjectClicked();
    if (const Ref<GridObjectHighlightManager> highlights = GridObjectHighlightManager::Current())
        highlights->StopHighlight(&m_Piece);
    m_Piece.m_ObjectHighlight = nullptr;
    if (board)
        board->OnGridObjectReleased(&m_Piece);
    m_Piece.SetInDraggingMode(false, false, false);
}

float PieceInHand::TapSlip() const
{
    const bool isNudge = m_Piece.GridObjectType() == eGridObjectType::TOY && GameTime() - m_PickUpTime >= WIPE_SECONDS;
    return isNudge ? NUDGE : TouchHandler::TAP_SLIP;
}

bool PieceInHand::HasSlipped(float pixels) const { return m_Home && Way().Length() < pixels && !m_IsCarriedOn; }

bool PieceInHand::IsWipe(float seconds) const
{
    return !m_Piece.IsDraggedOutOfTray() && GameTime() - m_PickUpTime < seconds && Way().Length() < WIPE;
}

// Without a loss. A high piece hangs far behind the place where it was touched.
bool PieceInHand::CanStayHere() const
{
    const Ref<GridHandler> handler = m_Piece.GetGridHandler();
    const Vector3 place = m_Piece.Owner()->Position();
    // Toys fall where no piece lies.
    return !m_Piece.IsLarge() && handler && handler->IsPointWithinGridBound(place, false) &&
           (m_Piece.IsSnappingToGrid() || handler->GetGridObjectAtWorldPosition(place)) && m_Piece.MayStay(false) && m_Piece.IsPlaceFree();
}

void PieceInHand::PutDown(bool isInterrupted, bool isOverBin)
{
    m_Piece.CheckCurrentParent();
    SetGroundSolid(true);
    m_GarbageHintTimer.Stop();
    m_GarbageHintTimer.m_OnDone = nullptr;
    if (IsNewGround() && m_Piece.GetTerrainComponent())
        m_Piece.GetTerrainComponent()->OnNewTerrainGridObjectTouchEnd();
    if (const Ref<Board> board = m_Piece.BoardOrCurrent())
        board->OnGridObjectDragEnded(&m_Piece);
    // What has hardly been moved isn't meant to fall, however long that took. At its top, a high toy hangs behind the last row.
    const bool hasSlipped = HasSlipped(TouchHandler::TAP_SLIP), isHardlyMoved = hasSlipped || IsWipe(WIPE_SECONDS);
    if (const Ref<GridHandler> handler = m_Piece.GetGridHandler(); handler && hasSlipped && !isInterrupted && !isOverBin)
        PieceAim::KeepFromFalling(m_Piece, *handler, *m_Home, Way());
    const bool isUnasked = isInterrupted || HasSlipped(TapSlip()) || (!isOverBin && (IsStillHome() || (isHardlyMoved && !CanStayHere())));
    // A toy that was on the move comes to rest on the tile where it has been stopped.
    if (!isUnasked || !m_Piece.IsSnappingToGrid())
        LeaveHome();
    const bool isPlaced = !IsStillHome() && (isUnasked ? DropUnasked() : Drop(isOverBin));
    m_Home.reset();
    // Nobody has put it there, and when the app ends, nobody is left who could play a sound.
    if (isPlaced && !isInterrupted)
    {
        m_Piece.CelebrateLanding();
        PieceMotion::Land(m_Piece, Neighbours());
    }
    m_Piece.RemoveHighlight();
}

// Mountains don't hop.
std::vector<Ref<BoardPiece>> PieceInHand::Neighbours() const
{
    std::vector<Ref<BoardPiece>> neighbours;
    if (const Ref<GridHandler> handler = m_Piece.GetGridHandler())
        for (const Vector3 side : {Vector3{1, 0, 0}, Vector3{-1, 0, 0}, Vector3{0, 0, 1}, Vector3{0, 0, -1}})
            if (const Ref<Tile> tile = handler->GetTileFromWorldPosition(m_Piece.Owner()->Position() + side))
                if (const Ref<GridObject> piece = tile->SnappedObject(); piece && &*piece != &m_Piece && !piece->IsLarge())
                    AddIfNewAndValid(neighbours, Ref<BoardPiece>(piece));
    return neighbours;
}

bool PieceInHand::Drop(bool isOverBin)
{
    const Ref<Board> board = m_Piece.BoardOrCurrent();
    const Ref<GridHandler> handler = m_Piece.GetGridHandler();
    // A high one is seen before other tiles, too, and beyond the board.
    const bool hasGhosts = board && board->IsBlueprint() && m_LastDragPoint;
    if (const Ref<GridObject> ghost = hasGhosts ? PieceAim::FindGhost(m_Piece, m_Touch.m_Position) : nullptr)
        m_Piece.Owner()->SetPosition(ghost->Owner()->Position());
    else if (m_Home && !isOverBin && handler)
        PieceAim::KeepFromFalling(m_Piece, *handler, *m_Home, Way());
    else if (m_Piece.IsCar() && !isOverBin && handler)
        PieceAim::KeepOnRails(m_Piece, *handler, m_Touch.m_Position);
    // It may not have hung above that place before.
    PieceAim::FitIntoGap(m_Piece);
    if (!isOverBin && handler && handler->IsPointWithinGridBound(m_Piece.Owner()->Position(), false) && m_Piece.MayStay(false))
    {
        if (m_Piece.SnapToGrid(false, false))
            return true;
        // In a blueprint, and where it is too large for its place, it has been told already.
        if (!m_Piece.IsLarge() && board && !board->IsBlueprint())
            PlaySound("QVBX_Builder_TileFall");
        return false;
    }
    if (!isOverBin)
    {
        if (m_Piece.IsLarge())
            VOController::PlayVoiceOver("HINT_INVALID_BLOCK");
        PlaySound("QVBX_Builder_TileFall");
    }
    m_Piece.StartDeletionProcess(isOverBin, isOverBin);
    if (board)
        board->UpdateCameraZoom(-1);
    return false;
}

// Something has come in between, and nobody knows where the child would have put it. It must not cost anything that was there.
bool PieceInHand::DropUnasked()
{
    if (m_Piece.GoHome())
        return true;
    if (m_Piece.IsPlaceFree())
        return Drop(false);
    m_Piece.StartDeletionProcess(true, false);
    return false;
}
}
