// Ghosts, highlights, and the end of pieces.

#include "game/grid/pieces/GridObject.h"

#include "audio/AudioManager.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObjectHighlight.h"
#include "game/grid/pieces/GridObjectHighlightManager.h"
#include "game/grid/pieces/GridObjectTouchHandler.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/reports/InGameTelemetry.h"

namespace game
{
// The squares in the sky, from which its weather falls, have no material.
float GridObject::SeenAt(Vector2 finger) const
{
    // Stays infinite when the sight line meets no part or there is no grid handler, so callers can
    // compare distances without a special case.
    float nearest = INFINITY;
    const Ref<GridHandler> handler = GetGridHandler();
    if (!handler)
        return nearest;
    const Ray sight = handler->BuildCamera()->ScreenRay({finger.x, finger.y, 0});
    for (const Ref<MeshRenderer>& part : Owner()->GetAllBelow<MeshRenderer>())
        if (part->IsEnabled() && part->MaterialCount() > 0 && part->SharedMesh())
            if (const auto entry = MeshCollider::MeetMesh(sight, *part->SharedMesh(), *part->Owner()))
                nearest = std::min(nearest, entry->m_Distance);
    return nearest;
}

// Ghosts

void GridObject::SetToGhostState()
{
    // The exchange makes repeated calls harmless: components hear of ghost mode only when the
    // state really changes.
    if (std::exchange(m_InGhostState, true))
        return;
    TellComponentsAndTerrain([](GridObjectComponent& component) { component.SetGhostMode(true); });
}

void GridObject::RemoveGhostState()
{
    if (!std::exchange(m_InGhostState, false))
        return;
    TellComponentsAndTerrain([](GridObjectComponent& component) { component.SetGhostMode(false); });
}

void GridObject::SetGhostHighlight(bool highlighted)
{
    if (m_InGhostState)
        TellComponentsAndTerrain([=](GridObjectComponent& component) { component.SetGhostHighlight(highlighted); });
}

void GridObject::HideBelow(const BoardPiece& piece)
{
    // Without ground of its own, or below a piece that covers all its tiles, the whole object
    // goes. Otherwise only the direct child that holds the ground stays on, and it shows through
    // where the piece above has none.
    if (!m_TerrainComponent || piece.HasWholeGround())
        return Owner()->SetActive(false);
    for (std::size_t i = 0; i < Owner()->ChildCount(); ++i)
        if (Owner()->Child(i) != m_TerrainComponent->Owner())
            Owner()->Child(i)->SetActive(false);
}

// On each of its tiles.
bool GridObject::HasWholeGround() const
{
    const auto isShown = [](const Ref<TerrainComponent>& ground) { return ground && ground->Owner()->IsActiveSelf(); };
    const auto large = Cast<MultiTerrainComponent>(m_TerrainComponent);
    // Ground over several tiles counts only if every part is shown: three shown out of four gives
    // false, and so does a missing part.
    return large ? std::ranges::all_of(large->Terrains(), isShown) : isShown(m_TerrainComponent);
}

void GridObject::HideGhost(float delay, std::function<void()> callback, const std::vector<eGridObjectType>& typesOfObjectToHide)
{
    // A real piece or an inactive ghost drops the request together with its callback.
    if (m_InGhostState && Owner()->IsActive())
        m_GhostGrowth.Hide(delay, callback, typesOfObjectToHide);
}

void GridObject::ShowGhost(float delay, std::function<void()> callback, const std::vector<eGridObjectType>& typesOfObjectToShow)
{
    // A real piece has nothing to grow in, so the callback runs at once and whoever waits for it
    // can go on.
    if (m_InGhostState)
        m_GhostGrowth.Show(delay, callback, typesOfObjectToShow);
    else if (callback)
        callback();
}

// Highlights

void GridObject::SetToRedMaterial()
{
    m_IsInRedMaterial = true;
    TellComponentsAndTerrain([](GridObjectComponent& component) { component.SetToRedMaterial(); });
}

void GridObject::SetToBaseMaterial()
{
    m_IsInRedMaterial = false;
    TellComponentsAndTerrain([](GridObjectComponent& component) { component.SetToBaseMaterial(); });
}

void GridObject::TryObjectHighlight()
{
    // Cars and toys get no frame, nor does ground that comes out of the tray. Ground picked up
    // from the board does. A frame that exists already is kept, so repeated calls do not start a
    // second one.
    const bool isWithoutHighlight =
        IsCar() || m_GridObjectType == eGridObjectType::TOY || (m_GridObjectType == eGridObjectType::TERRAIN && m_IsDraggedOutOfTray);
    const Ref<GridObjectHighlightManager> highlights = GridObjectHighlightManager::Current();
    if (!m_ObjectHighlight && !isWithoutHighlight && highlights && !m_IsAHint)
        m_ObjectHighlight = highlights->StartHighlight(this);
}

void GridObject::AddHighlight()
{
    const Ref<Board> board = BoardOrCurrent();
    if (m_GridObjectType == eGridObjectType::TOY || !board)
        return;
    // The colour depends on whether the piece is over the grid at this moment, so it has to be
    // asked for again after a move.
    const bool isOnGrid = GetGridHandler() && GetGridHandler()->IsPointWithinGridBound(Owner()->Position(), false);
    SetHighlightColor(board->GetHighlightColor(isOnGrid), !(m_GridObjectType == eGridObjectType::TERRAIN && m_IsDraggedOutOfTray));
}

void GridObject::SetHighlightColor(Colour color, bool updateColor)
{
    TellComponentsAndTerrain([=](GridObjectComponent& component) { component.AddHighlight(color, updateColor); });
}

void GridObject::RemoveHighlight()
{
    TellComponentsAndTerrain([](GridObjectComponent& component) { component.RemoveHighlight(); });
    if (m_InGhostState && m_ObjectHighlight)
        DestroyNow(m_ObjectHighlight->Owner());
}

void GridObject::SetHighLightLayerStatus(bool setToHighLightLayer)
{
    m_IsOnHighlightLayer = setToHighLightLayer;
    TellComponentsAndTerrain([=](GridObjectComponent& component) { component.SetHighLightLayerStatus(setToHighLightLayer); });
}

void GridObject::EnableTerrainCastShadow()
{
    if (m_TerrainComponent)
        m_TerrainComponent->EnableTerrainCastShadow();
}

void GridObject::DisableTerrainCastShadow()
{
    if (m_TerrainComponent)
        m_TerrainComponent->DisableTerrainCastShadow();
}

// Their end

void GridObject::StartDeletionProcess(bool destroyImmmediately, bool wasDroppedOnGarbageBin)
{
    // Touches are cut off first, so that no finger takes hold of a piece whose components are
    // about to go.
    if (m_TouchHandler)
        m_TouchHandler->UnregisterTouchComponent();
    if (m_Board)
    {
        // Trains and ghosts are left out of the count of removed pieces.
        if (m_GridObjectType != eGridObjectType::TRAIN && !m_InGhostState)
            InGameTelemetry::OnPieceRemoved(m_GridObjectType, destroyImmmediately, wasDroppedOnGarbageBin);
        // Both messages have to go out before the component list and the ground are cleared, or
        // there would be nobody left to tell. A ground that was handed to another piece is no
        // longer referenced here and hears nothing.
        HandleComponentsRemoval();
        TellComponentsAndTerrain([this](GridObjectComponent& component) { component.UnregisterObserver(this); });
        m_GridObjectComponents.clear();
        m_TerrainComponent = nullptr;
    }
    // Without destroyImmmediately the object outlives this call: its looping sounds stop and the
    // board is told that it lies outside the grid.
    if (destroyImmmediately)
        return DestroyGridObject();
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->StopAllLooping3DSFXUnderTransform(Owner());
    if (const Ref<Board> board = BoardOrCurrent())
        board->OnGridObjectOutsideOfGrid(this);
}

void GridObject::DestroyGridObject()
{
    m_AssociatedTile = nullptr;
    // Several paths can end the same piece. The flag lets the first one through, so the highlight
    // is given back and the object destroyed once.
    if (std::exchange(m_Destroyed, true))
        return;
    // Its frame is lent.
    if (const Ref<GridObjectHighlightManager> highlights = GridObjectHighlightManager::Current())
        highlights->StopHighlight(this);
    Destroy(Owner());
}

void GridObject::StartOverLimitDeletionProcess(Ref<ParticleSystem> overLimitParticleSystem)
{
    // The piece vanishes at once but lives on until the timer ends. Meanwhile its renderers are
    // off and it cannot be touched.
    TellComponents(
        [](GridObjectComponent& component)
        {
            for (const Ref<Renderer>& renderer : component.AllRenderers())
                if (renderer)
                    renderer->SetEnabled(false);
        });
    ActivateTouchCollider(false);
    // Taken off the board's list now, not when the timer ends, so the list does not hold an
    // invisible piece in the meantime.
    if (m_Board)
        m_Board->RemoveGridObjectFromList(this, false);
    if (overLimitParticleSystem)
    {
        overLimitParticleSystem->Owner()->SetPosition(Owner()->Position());
        overLimitParticleSystem->Play();
    }
    // The callback is set before the start, so even a very short timer finds it. It ends in the
    // usual deletion, which also tells the components.
    m_OverLimitDeletionTimer.m_OnDone = [this] { StartDeletionProcess(true, false); };
    m_OverLimitDeletionTimer.Start();
}
}
