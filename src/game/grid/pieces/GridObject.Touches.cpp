// How pieces follow fingers: picked up, carried, let go.

#include "audio/AudioManager.h"
#include "core/extensions/FixedMap.h"
#include "core/extensions/ListExtensions.h"
#include "core/time/StoppableRoutine.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/guide/TrackHelper.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/GridObjectHighlightManager.h"
#include "game/grid/pieces/MultiGridObject.h"
#include "game/grid/pieces/PieceMotion.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/grid/terrains/TerrainComponent.h"
#include "game/scene/hud/GameUIController.h"
#include "game/scene/tutorial/BuilderModeFtuxController.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"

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

bool IsTrayHintPlaying()
{
    const Ref<BuilderScrollItemController> items = ToolProvider::GetTrayItems();
    return items && items->HintIsPlaying();
}

void StopPinchZoom(Ref<BuilderMode> builderMode)
{
    if (const Ref<BuilderCamera> camera = builderMode ? builderMode->GetBuilderCamera() : nullptr)
        camera->StopPinchZoom();
}

// Of an engine; empty for all else.
std::string_view EngineName(Ref<GridObjectVehicle> vehicle)
{
    const Ref<Engine> engine = vehicle ? Cast<Engine>(vehicle->Train()) : nullptr;
    return engine ? NameOf(engine->EngineId()) : std::string_view();
}
}

// Picked up

bool GridObject::OnTouchBegan(const TouchEvent& event)
{
    m_WasItemScaledUpOnTouch = false;
    // A ghost can be tapped, but it doesn't keep the brush off its ground.
    if (m_InGhostState)
        return !IsPainterActive();
    const Ref<BuilderMode> builderMode = BuilderModeOrCurrent();
    const bool isPartOfBlueprint = m_AssociatedTile && builderMode && builderMode->IsBlueprint();
    if (isPartOfBlueprint || !builderMode || !ToolProvider::GetGameUIController() || IsPainterActive())
        return false;

    StopPinchZoom(builderMode);
    m_InitialTouchPosition = event.m_Position;
    const bool isCarOrGroundOfTray =
        m_IsDraggedOutOfTray && (m_GridObjectType == eGridObjectType::TRAIN || m_GridObjectType == eGridObjectType::TERRAIN);
    if (IsTutorialStepActive())
    {
        if (m_IsDraggedOutOfTray && !isCarOrGroundOfTray)
            SetHighLightLayerStatus(true);
        return false;
    }

    // One at a time, beside the one that the tray's hand shows around.
    std::vector<Ref<GridObject>>& touched = builderMode->TouchedGridObject();
    if (touched.size() > std::size_t(IsTrayHintPlaying()))
        return false;
    AddIfNewAndValid(touched, this);

    const bool isTrack = m_GridObjectType == eGridObjectType::TRACK || m_GridObjectType == eGridObjectType::STUNT;
    const Ref<TrackPieceComponent> track = GetGridComponent<TrackPieceComponent>();
    const Ref<TrackHelper> helper = ToolProvider::GetTrackHelper();
    if (isTrack && !m_OrientToTrack && !m_IsAHint && helper && track && !builderMode->IsBlueprint())
        helper->CheckForConnectingTrackPieces(track);

    if (!isCarOrGroundOfTray)
        SetHighLightLayerStatus(true);
    m_DraggedDistance = 0;
    return true;
}

// Carried

void GridObject::OnTouchMoved(const TouchEvent& event)
{
    const Ref<GameUIController> screen = ToolProvider::GetGameUIController();
    if (IsDestroyed())
    {
        if (screen)
            screen->OnGridObjectTouchEnded(event.m_Position, this);
        return;
    }
    if (m_InGhostState || !screen || IsPainterActive())
        return;
    if (const Ref<BasicTrain> train = m_GridObjectVehicle ? m_GridObjectVehicle->Train() : nullptr)
        if (train->CurrentState() == eTrainState::CRASHED || train->CurrentState() == eTrainState::TURN)
            return;
    if (IsTutorialStepActive() && !m_IsDraggedOutOfTray)
    {
        const eGridObjectType tray = CollectionData::GetTrayFromItem(m_ObjectID);
        if (tray != eGridObjectType::STUNT && tray != eGridObjectType::TOY)
            return;
    }
    const Ref<BuilderMode> builderMode = BuilderModeOrCurrent();
    if (!builderMode || (builderMode->GetBuilderCamera() && builderMode->GetBuilderCamera()->IsInShowCase()))
        return;

    if (!m_IsDragged && Vector2::Distance(m_InitialTouchPosition, event.m_Position) >= MIN_DISTANCE_FOR_DRAGGING)
        BeginDrag();
    if (m_IsDragged)
        Drag(event);
    else if (m_GridObjectType == eGridObjectType::TRAIN && builderMode->GetTrainController())
        builderMode->GetTrainController()->NotifyObserversOnTrainListUpdate(false);

    if (m_OrientToTrack)
        OrientToTrack();
    m_OutOfHalfScreen = m_OutOfHalfScreen || event.m_Position.y >= float(Screen::HEIGHT) * UPPER_SCREEN;
    const Ref<BuilderScrollItemController> items = ToolProvider::GetTrayItems();
    if (m_IsOnHighlightLayer && items && !items->HintIsDragStarted())
        items->StopHint(false);
    m_DraggedDistance += event.m_Delta.Length();
}

void GridObject::BeginDrag()
{
    AudioManager::Instance()->PlaySFX("QVBX_Builder_FingerSnap");
    SetInDraggingMode(true, false, false);
    if (!m_AssociatedTile)
        return;
    OnRemovedFromGrid();
    if (IsTutorialStepActive())
        SpawnNewGridObject();
}

void GridObject::Drag(const TouchEvent& event)
{
    const Ref<BuilderMode> builderMode = BuilderModeOrCurrent();
    ScaleUpOnTouch();
    StopPinchZoom(builderMode);
    const Vector3 finger = DragOnConstructionPlane(event);
    m_CurrentTouchEvent = event;
    builderMode->OnGridObjectDragged(this);
    ToolProvider::GetGameUIController()->OnGridObjectHovered(event.m_Position, this);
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
    const Ref<BuilderMode> builderMode = BuilderModeOrCurrent();
    const Ref<GridHandler> handler = builderMode ? builderMode->GetGridHandler() : nullptr;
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
    if (m_IsDragged && m_LastDragPoint && !isNewGround && m_BuilderMode && m_BuilderMode->IsBuildModeActive())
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
    const Ref<BuilderMode> builderMode = BuilderModeOrCurrent();
    if (!ToolProvider::GetBuilderModeFtuxController() || IsTutorialStepActive() || !builderMode || builderMode->IsBlueprint())
        return;
    VOController::PlayVoiceOver("HINT_TRASH_ASSET");
    m_GarbageHintTimer.Start(LATER_TIMES_GARBAGE_HINT_TIME);
}

// So that a stunt that is lifted in the tutorial leaves plain track behind.
void GridObject::SpawnNewGridObject()
{
    const Ref<GameUIController> screen = ToolProvider::GetGameUIController();
    const Ref<TrayController> tray = screen ? screen->GetTrayController() : nullptr;
    const Ref<TrackPieceComponent> track = GetGridComponent<TrackPieceComponent>();
    if (!tray || !track || !tray->ObjectIsInThatTray(m_ObjectID, eGridObjectType::STUNT) || !track->GetTrackPiece() ||
        track->GetTrackPiece()->AnchorPoints().empty())
        return;
    const Vector3 direction = track->GetTrackPiece()->AnchorPoints().front()->AnchorPosition()->Forward();
    const bool isVertical = std::abs(Vector3::Dot(direction, {1, 0, 0})) < 0.001f;
    const Ref<GridObject> plain =
        BuilderItemLoader::LoadGridObject(isVertical ? "StraightVertical" : "StraightHorizontal",
                                          Global::TrayItemData::TRAY_ITEM_PATHS.at(eGridObjectType::TRACK).TemplateFolderPath());
    if (!plain)
        return;
    plain->Owner()->SetPosition(Owner()->Position());
    plain->SetBuilderMode(m_BuilderMode);
    plain->Initialize();
    plain->CheckCurrentParent();
    plain->SnapToGrid(false, false);
    plain->UpdateTerrain(m_TerrainComponent, true);
}

// Let go

void GridObject::OnTouchEnded(const TouchEvent& event)
{
    const Ref<BuilderMode> builderMode = BuilderModeOrCurrent();
    if (builderMode)
        RemoveIfExists(builderMode->TouchedGridObject(), this);
    if (IsDestroyed() || m_Destroyed)
        return;
    // Whatever has happened meanwhile, it doesn't stay lit up.
    ResetScale();
    SetHighLightLayerStatus(false);
    m_DraggedDistance = 0;
    PieceMotion::StopSwaying(*this);

    if (m_IsDragged)
        EndDrag(event);
    else if (ToolProvider::GetGameUIController() && !IsPainterActive())
        OnGridObjectClicked();

    if (const Ref<GridObjectHighlightManager> highlights = ToolProvider::GridObjectHighLightManager())
        highlights->StopHighlight(this);
    m_ObjectHighlight = nullptr;
    if (const Ref<TrackHelper> helper = ToolProvider::GetTrackHelper())
        helper->EndDragGhostStateHint();
    SetInDraggingMode(false, false, false);
}

void GridObject::EndDrag(const TouchEvent& event)
{
    CheckCurrentParent();
    m_GarbageHintTimer.Stop();
    m_GarbageHintTimer.m_OnDone = nullptr;
    if (m_GridObjectType == eGridObjectType::TERRAIN && m_IsDraggedOutOfTray && m_TerrainComponent)
        m_TerrainComponent->OnNewTerrainGridObjectTouchEnd();
    if (const Ref<BuilderMode> builderMode = BuilderModeOrCurrent())
        builderMode->OnGridObjectDragEnded(this);

    if (Drop())
    {
        const std::string_view engine = EngineName(m_GridObjectVehicle);
        if (!engine.empty() && m_IsDraggedOutOfTray)
            VOController::PlayTrainOnGridVO(engine);
        Global::SFXData::PlayCreationSFX(m_GridObjectType, engine.empty() ? std::string_view(m_ObjectID) : engine);
        PieceMotion::Land(*this);
    }
    RemoveHighlight();
    if (const Ref<GameUIController> screen = ToolProvider::GetGameUIController())
        screen->OnGridObjectTouchEnded(event.m_Position, this);
}

bool GridObject::Drop()
{
    const Ref<BuilderMode> builderMode = BuilderModeOrCurrent();
    const Ref<GameUIController> screen = ToolProvider::GetGameUIController();
    const Ref<BuilderModeFtuxController> tutorial = ToolProvider::GetBuilderModeFtuxController();
    const bool isOnGrid = m_GridHandler && m_GridHandler->IsPointWithinGridBound(Owner()->Position(), false);
    const bool isOverBin = screen && screen->IsGridObjectOnGarbageBin(this);
    const bool isLarge = Cast<MultiGridObject>(this);

    if (isOnGrid && !isOverBin && (!tutorial || tutorial->ValidateDroppedGridObject(this, false)))
    {
        if (SnapToGrid(false, false))
            return true;
        // In a blueprint, and where it is too large for its place, it has been told already.
        if (!isLarge && builderMode && !builderMode->IsBlueprint())
            AudioManager::Instance()->PlaySFX("QVBX_Builder_TileFall");
        return false;
    }

    if (!isOverBin)
    {
        if (isLarge)
            VOController::PlayVoiceOver("HINT_INVALID_BLOCK");
        AudioManager::Instance()->PlaySFX("QVBX_Builder_TileFall");
    }
    StartDeletionProcess(isOverBin, isOverBin);
    if (builderMode)
        builderMode->UpdateCameraZoom(-1);
    return false;
}

// Tapped

void GridObject::OnGridObjectClicked()
{
    const Ref<BuilderMode> builderMode = BuilderModeOrCurrent();
    if (m_InGhostState && builderMode && !builderMode->IsBlueprint())
    {
        const Ref<GameUIController> screen = ToolProvider::GetGameUIController();
        if (const Ref<TrayTabsController> tabs = screen ? screen->GetTrayTabsController() : nullptr)
            tabs->SwitchToTab(eGridObjectType::TRACK, false, false);
        Start(ShowInTray());
    }
    TellComponents([](GridObjectComponent& component) { component.OnClicked(); });
}

// The tray leads the child to the piece that a ghost stands for.
Routine GridObject::ShowInTray()
{
    constexpr float VELOCITY = 2000;
    co_yield WaitIfPaused(true);
    const auto tray = []() -> Ref<TrayController>
    {
        const Ref<GameUIController> screen = ToolProvider::GetGameUIController();
        return screen ? screen->GetTrayController() : nullptr;
    };
    while (tray() && tray()->IsHidden())
        co_yield WaitIfPaused(true);
    if (!ToolProvider::GetTrayItems())
        co_return;
    ToolProvider::GetTrayItems()->ScrollTo(VELOCITY, m_ObjectID, true, false);
    while (ToolProvider::GetTrayItems() && ToolProvider::GetTrayItems()->IsScrolling())
        co_yield WaitIfPaused(true);
    if (ToolProvider::GetTrayItems())
        ToolProvider::GetTrayItems()->Highlight(m_ObjectID);
}
}
