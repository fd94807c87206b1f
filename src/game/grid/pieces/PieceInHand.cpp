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
// Seconds until a child that carries something around is told of the bin.
constexpr float FIRST_TIME_GARBAGE_HINT_TIME = 6, LATER_TIMES_GARBAGE_HINT_TIME = 15;

// Pixels by which a finger may wipe over a piece without costing anything. By a row, which is low on large boards, a child moves it.
float WipeOver(Vector3 place, const Board& board)
{
    constexpr float PART_OF_ROW = 0.95f;
    const Ref<Camera> camera = board.GetGridHandler()->BuildCamera();
    const float row = camera->WorldToScreen(place + Vector3{0, 0, 1}).y - camera->WorldToScreen(place).y;
    return std::min(2 * TouchHandler::TAP_SLIP, row * PART_OF_ROW);
}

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
    if (!m_Piece.IsDragged() && Way().Length() >= LeastWay())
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

// The tap of a small child slips by less. A wipe would take a car out of its train and the ground from below toys, and a mountain would
// bury others.
float PieceInHand::LeastWay() const
{
    const bool isHeavy = m_Piece.IsCar() || m_Piece.IsLarge() || IsAnythingOn(m_Piece);
    return isHeavy ? WipeOver(m_Piece.Owner()->Position(), *m_Piece.BoardOrCurrent()) : TouchHandler::TAP_SLIP;
}

void PieceInHand::Lift()
{
    PlaySound("QVBX_Builder_FingerSnap");
    m_Piece.SetInDraggingMode(true, false, false);
    // What drives may be far from where it was touched.
    if (!m_Piece.AssociatedTile())
        return;
    const Vector3 place = m_Piece.Owner()->Position();
    if (const auto taken = PointUnder(m_InitialTouchPosition))
        m_Grip = m_Hang = {place.x - taken->x, 0, place.z - taken->z};
    m_Home = sHome{m_Piece.AssociatedTile(), place, m_Piece.RestingAngles()};
    m_Piece.OnRemovedFromGrid();
    if (m_Piece.GetTerrainComponent())
        m_Piece.GetTerrainComponent()->TurnOnWeatherParticles();
}

void PieceInHand::Carry(const TouchEvent& event)
{
    const Ref<Board> board = m_Piece.BoardOrCurrent();
    m_Piece.ScaleUpOnTouch();
    const Vector3 finger = FollowFinger(event);
    board->OnGridObjectDragged(&m_Piece);
    if (IsNewGround() && m_Piece.GetTerrainComponent())
        m_Piece.GetTerrainComponent()->OnNewTerrainDragged(finger);

    if (m_GarbageHintTimer.IsStarted())
        return;
    m_GarbageHintTimer.m_IsHandlingPauseManager = true;
    m_GarbageHintTimer.m_OnDone = [this] { PlayGarbageHint(); };
    m_GarbageHintTimer.Start(FIRST_TIME_GARBAGE_HINT_TIME);
}

std::optional<Vector3> PieceInHand::PointUnder(Vector2 finger) const
{
    const Ref<Board> board = m_Piece.BoardOrCurrent();
    const Ref<GridHandler> handler = board ? board->GetGridHandler() : nullptr;
    if (!handler || !handler->BuildCamera())
        return {};
    const Ray sight = handler->BuildCamera()->ScreenRay({finger.x, finger.y, 0});
    const auto hit = Physics::RayCast(sight, INFINITY, LayerMask({GridHandler::DRAG_PLANE_LAYER_ID}));
    return hit ? std::optional(hit->m_Point) : std::nullopt;
}

Vector3 PieceInHand::FollowFinger(const TouchEvent& event)
{
    const Vector3 position = m_Piece.Owner()->Position();
    const auto point = PointUnder(event.m_Position);
    // Beside the plane it stays where it was last.
    if (!point)
        return m_LastDragPoint.value_or(position);
    const float way = Vector3::Distance(*point, m_LastDragPoint.value_or(*point));
    m_LastDragPoint = point;
    SetGroundSolid(false);

    const Ref<GridHandler> handler = m_Piece.BoardOrCurrent()->GetGridHandler();
    Vector3 place = *point + DRAG_OFFSET;
    if (!m_Piece.IsSnappingToGrid())
    {
        place.y = point->y;
        if (handler->IsPointWithinGridBound(position, false))
            place.y = m_Piece.GetObjectDropPosition(handler->GetTileFromWorldPosition(position), *point).y;
    }
    // It slides there from where it was taken, as far as the finger moves. Held at its top, a high one would hang behind the last row and
    // fall, so there it slides back, and quickly.
    constexpr float QUICKLY = 4;
    m_Piece.Owner()->SetPosition(place);
    m_Hang = m_Piece.IsWithinGridBounds() ? MoveTowards(m_Hang, {}, way) : MoveTowards(m_Hang, m_Grip, way * QUICKLY);
    m_Piece.Owner()->SetPosition(place + m_Hang);
    PieceMotion::Sway(m_Piece, m_Piece.Owner()->Position() - position);
    return *point;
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

// Nothing is lost by it.
bool PieceInHand::CanStayHere() const
{
    const Ref<GridHandler> handler = m_Piece.GetGridHandler();
    const Vector3 place = m_Piece.Owner()->Position();
    // Toys fall where no piece lies.
    return handler && handler->IsPointWithinGridBound(place, false) && m_Piece.IsWithinGridBounds() && m_Piece.IsPlaceFree() &&
           (m_Piece.IsSnappingToGrid() || handler->GetGridObjectAtWorldPosition(place)) && m_Piece.MayStay(false);
}

void PieceInHand::PutDown(bool isInterrupted, bool isOverBin)
{
    m_Piece.CheckCurrentParent();
    SetGroundSolid(true);
    m_GarbageHintTimer.Stop();
    m_GarbageHintTimer.m_OnDone = nullptr;
    if (IsNewGround() && m_Piece.GetTerrainComponent())
        m_Piece.GetTerrainComponent()->OnNewTerrainGridObjectTouchEnd();
    const Ref<Board> board = m_Piece.BoardOrCurrent();
    if (board)
        board->OnGridObjectDragEnded(&m_Piece);
    const bool isUnasked =
        isInterrupted || (m_Home && board && !isOverBin && Way().Length() < WipeOver(m_Home->m_Position, *board) && !CanStayHere());
    const bool isPlaced = isUnasked ? DropUnasked() : Drop(isOverBin);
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
    else if (m_Piece.IsCar() && !isOverBin && handler)
        PieceAim::KeepOnRails(m_Piece, *handler, m_Touch.m_Position);
    // While the finger rested, the camera may have led it to another tile.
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
