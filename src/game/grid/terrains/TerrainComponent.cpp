/*
 * Takes the ground of one tile through placing, removal and dragging, and passes placing, removal
 * and a change of parent on to its weather component. While a new terrain is dragged out of the
 * tray, it is previewed in place of the ground under it, or its carrier is set on the empty tile
 * there. m_WeatherPreviewGridObject remembers the piece whose ground is hidden, so that EndPreview
 * can show that ground again. The dragged ground hangs on the previewed piece meanwhile, and
 * MoveHome brings it back to its carrier.
 */
#include "game/grid/terrains/TerrainComponent.h"

#include "core/extensions/EnumExtensions.h"
#include "game/catalogue/GameEnums.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GhostLooks.h"
#include "game/grid/pieces/GridObjectHighlightManager.h"
#include "game/grid/terrains/TerrainMeshHandler.h"
#include "game/grid/weather/WeatherComponent.h"
#include "game/grid/weather/WeatherController.h"

namespace game
{
ENGINE_FIELDS(TerrainComponent, m_TerrainType, m_ObjectAnchor, m_Collider, m_TerrainVisualAnchor, m_WeatherComponent, m_TerrainMeshHandler,
              m_ParticleSystemOnDrag, m_DragOutOfTrayEffect)

void TerrainComponent::ShowVisual(bool isShown)
{
    if (m_TerrainVisualAnchor)
        m_TerrainVisualAnchor->SetActive(isShown);
}

// What its object goes through

void TerrainComponent::OnGridObjectPlaced(Ref<GridHandler> gridHandler)
{
    // Dragging and the end of the touch can leave a new ground hidden, so placing has to show it
    // again.
    ShowVisual(true);
    Super::OnGridObjectPlaced(gridHandler);
    if (m_WeatherComponent)
        m_WeatherComponent->OnGridObjectPlaced(gridHandler);
    if (m_ParticleSystemOnDrag)
        m_ParticleSystemOnDrag->StopAndClear();
    // It has served: it belongs to the way out of the tray.
    if (m_DragOutOfTrayEffect)
    {
        m_DragOutOfTrayEffect->SetActive(false);
        Destroy(m_DragOutOfTrayEffect);
    }
}

void TerrainComponent::OnGridObjectRemoved(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectRemoved(gridHandler);
    if (m_WeatherComponent)
        m_WeatherComponent->OnGridObjectRemoved(gridHandler);
}

void TerrainComponent::SetParentGridObject(Ref<BoardPiece> gridObject)
{
    Super::SetParentGridObject(gridObject);
    if (m_WeatherComponent)
        m_WeatherComponent->SetParentGridObject(gridObject);
    UpdateTerrainMesh();
}

void TerrainComponent::SetInDraggingMode(bool isDragged, bool isSpawnedFromTray)
{
    Super::SetInDraggingMode(isDragged, isSpawnedFromTray);
    // Without the tray flag only the drag particles start, whatever isDragged says, and nothing
    // gets hidden.
    if (!isSpawnedFromTray)
        return TurnOnWeatherParticles();
    // A new ground is seen on the tiles only.
    if (isDragged && m_AssociatedGridObject && m_AssociatedGridObject->GridObjectType() == eGridObjectType::TERRAIN)
        ShowVisual(false);
    if (m_DragOutOfTrayEffect)
        Start(RestartDragOutEffect());
}

// Where it was made is not where the finger is: it waits a frame.
Routine TerrainComponent::RestartDragOutEffect()
{
    m_DragOutOfTrayEffect->SetActive(false);
    co_yield EndOfFrame();
    // The ground may have been placed during the wait, and placing destroys the effect, so it is
    // checked again.
    if (m_DragOutOfTrayEffect)
        m_DragOutOfTrayEffect->SetActive(true);
}

void TerrainComponent::TurnOnWeatherParticles()
{
    if (m_ParticleSystemOnDrag)
        m_ParticleSystemOnDrag->Play();
}

// Its own, or that of the piece that stands on it.
void TerrainComponent::UpdateTerrainMesh()
{
    Ref<TerrainMeshHandler> shape = m_TerrainMeshHandler;
    if (!shape && m_AssociatedGridObject)
        shape = Cast<TerrainMeshHandler>(m_AssociatedGridObject->GetGridComponent(TerrainMeshHandler::StaticClass()));
    // The list of shapes goes by asset names, so WHITE_SNOW is looked up as WhiteSnow.
    if (shape)
        shape->UpdateTerrainMesh(EnumToAssetName(NameOf(m_TerrainType)));
}

void TerrainComponent::SetCastsShadow(bool casts)
{
    for (const Ref<Renderer>& renderer : m_AllRenderers)
        if (renderer)
            renderer->SetCastsShadow(casts);
}

Ref<Material> TerrainComponent::GhostMaterial(bool isHighlighted) const
{
    const Ref<GhostLooks> looks = GhostLooks::Current();
    return looks ? looks->Ground(m_TerrainType, isHighlighted) : Held<Material>();
}

Ref<Material> TerrainComponent::RedMaterial() const
{
    const Ref<GridObjectHighlightManager> highlights = GridObjectHighlightManager::Current();
    return highlights ? highlights->TerrainRedMaterial() : nullptr;
}

// Carried over the board

void TerrainComponent::OnNewTerrainDragged(Vector3 nextPosition)
{
    const Ref<BoardPiece> carrier = m_AssociatedGridObject;
    // Only a terrain piece that comes out of the tray gets a preview. The ground under track or
    // any other piece stops here.
    if (!carrier || !carrier->IsDraggedOutOfTray() || carrier->GridObjectType() != eGridObjectType::TERRAIN)
        return;
    const Ref<Board> board = carrier->GetBoard();
    if (!board)
        return;
    if (const Ref<WeatherController> weather = board->Part<WeatherController>())
        weather->StopWeatherEffects(false);

    const Ref<Tile> tile = board->GetGridHandler()->GetTileFromWorldPosition(nextPosition);
    const Ref<BoardPiece> snapped = tile ? tile->SnappedObject<BoardPiece>() : nullptr;
    if (snapped)
    {
        // Another tile of something large is another ground.
        const Ref<TerrainComponent> present = snapped->GetTerrainComponent();
        // The preview starts anew when the piece changes, or when the finger reaches another tile
        // of the same large piece: previewed on tile 12, a MultiTerrainComponent says no for tile
        // 13. A ground of one tile says yes to every index, so moving about on it changes nothing.
        if (m_WeatherPreviewGridObject != snapped || (present && !present->IsPreviewedOn(tile->TileIndex())))
        {
            // The old ground has to be shown before StartPreview overwrites
            // m_WeatherPreviewGridObject, or it would stay hidden.
            EndPreview();
            MoveHome();
            StartPreview(snapped, *tile);
        }
    }
    else
    {
        // Over an empty tile the carrier moves there and the ground is seen on it. Off the tiles
        // the carrier is left where it is and the ground is hidden.
        EndPreview();
        if (tile)
            carrier->Owner()->SetPosition(tile->Owner()->Position());
        MoveHome();
        ShowVisual(bool(tile));
    }
    PlaceDragOutEffect(nextPosition);
}

void TerrainComponent::StartPreview(Ref<BoardPiece> snapped, const Tile& tile)
{
    const Ref<TerrainComponent> present = snapped->GetTerrainComponent();
    // Remembered only when the ground accepts, so that a refusal leaves EndPreview nothing to
    // reset.
    if (present && present->PreviewTerrain(this, tile.TileIndex()))
        m_WeatherPreviewGridObject = snapped;
}

bool TerrainComponent::PreviewTerrain(Ref<TerrainComponent> newTerrain, int)
{
    // Without an anchor this ground can't be hidden, so it refuses before it touches the new one.
    if (!m_TerrainVisualAnchor)
        return false;
    ShowVisual(false);
    newTerrain->ShowVisual(true);
    newTerrain->Owner()->SetPosition(Owner()->Position());
    // The new ground keeps its world position through the change of parent. ResetTerrains doesn't
    // send it back: that is left to its own MoveHome.
    newTerrain->Owner()->AttachKeepingWorld(m_AssociatedGridObject->Owner());
    return true;
}

void TerrainComponent::EndPreview()
{
    // Emptied before the reset, so a second call finds nothing to do.
    const Ref<BoardPiece> previewed = std::exchange(m_WeatherPreviewGridObject, nullptr);
    if (const Ref<TerrainComponent> present = previewed ? previewed->GetTerrainComponent() : nullptr)
        present->ResetTerrains();
}

void TerrainComponent::MoveHome()
{
    if (!m_AssociatedGridObject)
        return;
    Owner()->AttachKeepingWorld(m_AssociatedGridObject->Owner());
    Owner()->SetLocalPosition({});
}

void TerrainComponent::PlaceDragOutEffect(Vector3 finger)
{
    if (!m_DragOutOfTrayEffect || !m_DragOutOfTrayEffect->IsActiveSelf())
        return;
    const Ref<Board> board = m_AssociatedGridObject->GetBoard();
    const Ref<Camera> camera = board->GetGridHandler()->BuildCamera();
    if (!camera)
        return;
    const Vector3 from = camera->Owner()->Position();
    // Nine tenths of the way to the finger: with the camera at x = 0 and the finger at x = 10, the
    // effect lies at x = 9. Its height is then put back, so only x and z follow.
    Vector3 place = from + (finger - from) * DRAG_OUT_EFFECT_OFFSET_RATIO;
    place.y = m_DragOutOfTrayEffect->Position().y;
    m_DragOutOfTrayEffect->SetPosition(place);
    // The zoom ratio is held between 0.67 and 1 first: 0.2 gives a scale of about 1, 0.8 gives 1.2
    // and 1 gives 1.5.
    const float scale =
        DRAG_OUT_EFFECT_ADJUSTED_FACTOR * std::clamp(board->Current01ZoomRatio(), DRAG_OUT_EFFECT_CLAMP_MIN, DRAG_OUT_EFFECT_CLAMP_MAX);
    m_DragOutOfTrayEffect->SetLocalScale({scale, 1, scale});
}

void TerrainComponent::OnNewTerrainGridObjectTouchEnd()
{
    EndPreview();
    MoveHome();
    ShowVisual(false);
    if (m_DragOutOfTrayEffect)
        m_DragOutOfTrayEffect->SetActive(false);
    const Ref<Board> board = m_AssociatedGridObject ? m_AssociatedGridObject->GetBoard() : nullptr;
    // The drag stopped the weather over the whole board, so it is started again here.
    if (const Ref<WeatherController> weather = Board::PartOf<WeatherController>(board))
        weather->PlayParticulesEffect();
}
}
