// How pieces follow fingers: picked up, carried, let go.

#include "game/grid/pieces/GridObject.h"

#include "audio/AudioManager.h"
#include "audio/PlaySound.h"
#include "core/extensions/FixedMap.h"
#include "core/extensions/ListExtensions.h"
#include "core/time/StoppableRoutine.h"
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
#include "game/grid/pieces/GridObjectHighlightManager.h"
#include "game/grid/pieces/PieceMotion.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/grid/terrains/TerrainComponent.h"

namespace game
{
namespace
{
// How much small things grow under a finger on phones. Others don't.
constexpr auto IPHONE_ITEM_TOUCH_SCALE_BY_TYPE = MakeFixedMap<eGridObjectType, float>({
    {eGridObjectType::TRAIN, 1.5f},
    {eGridObjectType::TRACK, 1.3f},
    {eGridObjectType::STUNT, 1.2f},
    {eGridObjectType::TOY, 1.75f},
});
// A drag above this part of the screen's height has left the tray behind.
constexpr float UPPER_SCREEN = 1 / 2.5f;

// One at a time, beside the one that the tray's hand shows around.
bool IsAnotherHeld(const Board& board)
{
    return std::ranges::any_of(board.TouchedGridObject(), [](const Ref<GridObject>& piece) { return !piece->IsHandHint(); });
}
}

// Picked up

bool GridObject::OnTouchBegan(const TouchEvent& event)
{
    m_WasItemScaledUpOnTouch = false;
    // A ghost can be tapped, but it doesn't keep the brush off its ground.
    if (m_InGhostState)
        return !IsPainterActive();
    const Ref<Board> board = BoardOrCurrent();
    const bool isPartOfBlueprint = m_AssociatedTile && board && board->IsBlueprint();
    if (isPartOfBlueprint || !board || !IsPlaying() || IsPainterActive())
        return false;

    m_InitialTouchPosition = event.m_Position;
    const bool isCarOrGroundOfTray =
        m_IsDraggedOutOfTray && (m_GridObjectType == eGridObjectType::TRAIN || m_GridObjectType == eGridObjectType::TERRAIN);
    if (IsTutorialStepActive())
    {
        if (m_IsDraggedOutOfTray && !isCarOrGroundOfTray)
            SetHighLightLayerStatus(true);
        return false;
    }
    if (!m_IsAHint && IsAnotherHeld(*board))
        return false;

    board->OnGridObjectTouched(this);
    if (!isCarOrGroundOfTray)
        SetHighLightLayerStatus(true);
    m_DraggedDistance = 0;
    return true;
}

// Carried

void GridObject::OnTouchMoved(const TouchEvent& event)
{
    const Ref<Board> board = BoardOrCurrent();
    if (IsDestroyed())
    {
        if (board)
            board->OnGridObjectReleased(this);
        return;
    }
    if (!board || m_InGhostState || !IsPlaying() || IsPainterActive() || !CanBeCarried() ||
        PlayState::Now().m_Mode == eGameMode::SHOW_CASE_MODE)
        return;
    if (IsTutorialStepActive() && !m_IsDraggedOutOfTray)
    {
        const eGridObjectType tray = CollectionData::GetTrayFromItem(m_ObjectID);
        if (tray != eGridObjectType::STUNT && tray != eGridObjectType::TOY)
            return;
    }

    if (!m_IsDragged && Vector2::Distance(m_InitialTouchPosition, event.m_Position) >= MIN_DISTANCE_FOR_DRAGGING)
        BeginDrag();
    if (m_IsDragged)
        Drag(event);
    else
        OnHeld();
    if (m_OrientToTrack)
        OrientToTrack();
    m_OutOfHalfScreen = m_OutOfHalfScreen || event.m_Position.y >= float(Screen::HEIGHT) * UPPER_SCREEN;
    m_DraggedDistance += event.m_Delta.Length();
}

void GridObject::BeginDrag()
{
    PlaySound("QVBX_Builder_FingerSnap");
    SetInDraggingMode(true, false, false);
    if (!m_AssociatedTile)
        return;
    m_Home = sHome{m_AssociatedTile, Owner()->Position(), Owner()->Angles()};
    OnRemovedFromGrid();
}

void GridObject::Drag(const TouchEvent& event)
{
    const Ref<Board> board = BoardOrCurrent();
    ScaleUpOnTouch();
    const Vector3 finger = DragOnConstructionPlane(event);
    m_CurrentTouchEvent = event;
    board->OnGridObjectDragged(this);
    if (m_GridObjectType == eGridObjectType::TERRAIN && m_IsDraggedOutOfTray && m_TerrainComponent)
        m_TerrainComponent->OnNewTerrainDragged(finger);

    if (m_GarbageHintTimer.IsStarted())
        return;
    m_GarbageHintTimer.m_IsHandlingPauseManager = true;
    m_GarbageHintTimer.m_OnDone = [this] { PlayGarbageHint(); };
    m_GarbageHintTimer.Start(FIRST_TIME_GARBAGE_HINT_TIME);
}

Vector3 GridObject::DragOnConstructionPlane(const TouchEvent& event)
{
    const Ref<Board> board = BoardOrCurrent();
    const Ref<GridHandler> handler = board ? board->GetGridHandler() : nullptr;
    const Ref<Camera> camera = handler ? handler->BuildCamera() : nullptr;
    const Vector3 position = Owner()->Position();
    const auto hit = camera ? Physics::RayCast(camera->ScreenRay({event.m_Position.x, event.m_Position.y, 0}), INFINITY,
                                               LayerMask({GridHandler::DRAG_PLANE_LAYER_ID}))
                            : std::nullopt;
    // Beside the plane it stays where it was last.
    if (!hit)
        return m_LastDragPoint.value_or(position);
    m_LastDragPoint = hit->m_Point;

    Vector3 place = hit->m_Point + DRAG_OFFSET;
    if (!m_SnapToGrid)
    {
        place.y = hit->m_Point.y;
        if (handler->IsPointWithinGridBound(position, false))
            place.y = GetObjectDropPosition(handler->GetTileFromWorldPosition(position), hit->m_Point).y;
    }
    Owner()->SetPosition(place);
    PieceMotion::Sway(*this, place - position);
    return hit->m_Point;
}

// While the finger rests, the camera may still move. New ground is seen on the tiles, and stays there.
void GridObject::StayUnderFinger()
{
    const bool isNewGround = m_GridObjectType == eGridObjectType::TERRAIN && m_IsDraggedOutOfTray;
    if (m_IsDragged && m_LastDragPoint && !isNewGround && m_Board && m_Board->IsBuildModeActive())
        DragOnConstructionPlane(m_CurrentTouchEvent);
}

void GridObject::UpdateCameraDragging() { OnTouchMoved(m_CurrentTouchEvent); }

void GridObject::SetInDraggingMode(bool isDragged, bool isSpawnedFromTray, [[maybe_unused]] bool isTerrainSwapper)
{
    m_IsDraggedOutOfTray = isSpawnedFromTray;
    if (isDragged && !m_IsDragged)
    {
        m_LastDragPoint.reset();
        TryObjectHighlight();
    }
    m_IsDragged = isDragged;

    TellComponents([=](GridObjectComponent& component) { component.SetInDraggingMode(isDragged, isSpawnedFromTray); });
    if (m_TerrainComponent && isSpawnedFromTray)
    {
        m_TerrainComponent->SetParentGridObject(this);
        m_TerrainComponent->SetInDraggingMode(isDragged, true);
    }
    else if (m_TerrainComponent && isDragged)
        m_TerrainComponent->TurnOnWeatherParticles();

    if (isDragged)
        AudioManager::Instance()->StopAllLooping3DSFXUnderTransform(Owner());
}

void GridObject::ScaleUpOnTouch()
{
    if (m_WasItemScaledUpOnTouch || Global::Device::BuilderTrayLayoutMode() != eBuilderTrayLayoutMode::IPHONE_MODE ||
        !IPHONE_ITEM_TOUCH_SCALE_BY_TYPE.contains(m_GridObjectType))
        return;
    bool isAnyVisible = false, isLarge = false;
    for (const Ref<GridObjectComponent>& component : m_GridObjectComponents)
        for (const Ref<Renderer>& renderer : component ? component->AllRenderers() : std::vector<Ref<Renderer>>())
            if (renderer && !isLarge)
            {
                const Vector3 size = renderer->WorldBounds().Size();
                isAnyVisible = true;
                isLarge = size.x > 1 || size.y > 1 || size.z > 1;
            }
    // Its visible parts may still be on their way.
    if (!isAnyVisible)
        return;
    if (!isLarge)
        Owner()->SetLocalScale(m_InitialLocalScale * IPHONE_ITEM_TOUCH_SCALE_BY_TYPE.at(m_GridObjectType));
    m_WasItemScaledUpOnTouch = true;
}

void GridObject::ResetScale() { Owner()->SetLocalScale(m_InitialLocalScale); }

void GridObject::PlayGarbageHint()
{
    const Ref<Board> board = BoardOrCurrent();
    if (PlayState::Now().m_Mode != eGameMode::BUILD_MODE || IsTutorialStepActive() || !board || board->IsBlueprint())
        return;
    VOController::PlayVoiceOver("HINT_TRASH_ASSET");
    m_GarbageHintTimer.Start(LATER_TIMES_GARBAGE_HINT_TIME);
}

// Let go

void GridObject::OnTouchEnded(const TouchEvent& event)
{
    const bool isInterrupted = event.m_Phase == eTouchPhase::CANCELED;
    const Ref<Board> board = BoardOrCurrent();
    const bool isOverBin = board && board->HowHeld(this) == eHold::OVER_BIN;
    if (board)
        board->LetGo(this);
    if (IsDestroyed() || m_Destroyed)
        return;
    // Whatever has happened meanwhile, it doesn't stay lit up.
    ResetScale();
    SetHighLightLayerStatus(false);
    m_DraggedDistance = 0;
    PieceMotion::StopSwaying(*this);
    if (m_IsDragged)
        EndDrag(isInterrupted, isOverBin);
    else if (!isInterrupted && IsPlaying() && !IsPainterActive())
        OnGridObjectClicked();
    if (const Ref<GridObjectHighlightManager> highlights = GridObjectHighlightManager::Current())
        highlights->StopHighlight(this);
    m_ObjectHighlight = nullptr;
    if (board)
        board->OnGridObjectReleased(this);
    SetInDraggingMode(false, false, false);
}

void GridObject::EndDrag(bool isInterrupted, bool isOverBin)
{
    CheckCurrentParent();
    m_GarbageHintTimer.Stop();
    m_GarbageHintTimer.m_OnDone = nullptr;
    if (m_GridObjectType == eGridObjectType::TERRAIN && m_IsDraggedOutOfTray && m_TerrainComponent)
        m_TerrainComponent->OnNewTerrainGridObjectTouchEnd();
    if (const Ref<Board> board = BoardOrCurrent())
        board->OnGridObjectDragEnded(this);
    const bool isPlaced = isInterrupted ? PutDownUnasked() : Drop(isOverBin);
    m_Home.reset();
    // Nobody has put it there, and when the app ends, nobody is left who could play a sound.
    if (isPlaced && !isInterrupted)
    {
        CelebrateLanding();
        PieceMotion::Land(*this, Neighbours());
    }
    RemoveHighlight();
}

// Mountains don't hop.
std::vector<Ref<BoardPiece>> GridObject::Neighbours() const
{
    std::vector<Ref<BoardPiece>> neighbours;
    if (const Ref<GridHandler> handler = GetGridHandler())
        for (const Vector3 side : {Vector3{1, 0, 0}, Vector3{-1, 0, 0}, Vector3{0, 0, 1}, Vector3{0, 0, -1}})
            if (const Ref<Tile> tile = handler->GetTileFromWorldPosition(Owner()->Position() + side))
                if (const Ref<GridObject> piece = tile->SnappedObject(); piece && &*piece != this && !piece->IsLarge())
                    AddIfNewAndValid(neighbours, Ref<BoardPiece>(piece));
    return neighbours;
}

void GridObject::CelebrateLanding() { Global::SFXData::PlayCreationSFX(m_GridObjectType, m_ObjectID); }

bool GridObject::Drop(bool isOverBin)
{
    const Ref<Board> board = BoardOrCurrent();
    const Ref<GridHandler> handler = GetGridHandler();
    if (!isOverBin && handler && handler->IsPointWithinGridBound(Owner()->Position(), false) && MayStay(false))
    {
        if (SnapToGrid(false, false))
            return true;
        // In a blueprint, and where it is too large for its place, it has been told already.
        if (!IsLarge() && board && !board->IsBlueprint())
            PlaySound("QVBX_Builder_TileFall");
        return false;
    }
    if (!isOverBin)
    {
        if (IsLarge())
            VOController::PlayVoiceOver("HINT_INVALID_BLOCK");
        PlaySound("QVBX_Builder_TileFall");
    }
    StartDeletionProcess(isOverBin, isOverBin);
    if (board)
        board->UpdateCameraZoom(-1);
    return false;
}

// Something has come in between, and nobody knows where the child would have put it. It must not cost anything that was there.
bool GridObject::PutDownUnasked()
{
    if (GoHome())
        return true;
    if (IsPlaceFree())
        return Drop(false);
    StartDeletionProcess(true, false);
    return false;
}

void GridObject::Interrupt()
{
    TouchEvent event = m_CurrentTouchEvent;
    event.m_Phase = eTouchPhase::CANCELED;
    m_IsDraggedOutOfTray ? StartDeletionProcess(true, false) : OnTouchEnded(event);
}

bool GridObject::MayStay(bool isCarried)
{
    sPlacement placement{this, isCarried};
    if (const Ref<Board> board = BoardOrCurrent())
        board->m_OnPlacement.Raise(placement);
    return placement.m_IsAllowed;
}

// Tapped

void GridObject::OnGridObjectClicked()
{
    if (const Ref<Board> board = BoardOrCurrent())
        board->m_OnGridObjectClicked.Raise(this);
    TellComponents([](GridObjectComponent& component) { component.OnClicked(); });
}
}
