// Ghosts, highlights, and the end of pieces.

#include "game/grid/pieces/GridObject.h"

#include "audio/AudioManager.h"
#include "core/extensions/ListExtensions.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/PlayState.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObjectHighlight.h"
#include "game/grid/pieces/GridObjectHighlightManager.h"
#include "game/grid/pieces/GridObjectTouchHandler.h"
#include "game/grid/pieces/RailsComponent.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/reports/InGameTelemetry.h"

namespace game
{
namespace
{
constexpr float HIDE_SECONDS = 0.5f, SHOW_SECONDS = 0.3f;
}

// Ghosts

void GridObject::SetToGhostState()
{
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
    return large ? std::ranges::all_of(large->Terrains(), isShown) : isShown(m_TerrainComponent);
}

void GridObject::CreateGhostGridObject(Ref<Tile> targetTile)
{
    if (!m_SnapToGrid)
        return;
    const Ref<GridObject> ghost = Instantiate(Ref(this));
    targetTile->SetGhostObject(ghost);
    DropCloneSuffix(*ghost->Owner());
    const Ref<Board> board = BoardOrCurrent();
    ghost->SetBoard(board);
    if (board)
        ghost->Owner()->AttachKeepingWorld(board->SnapPiecesContainer());
    ghost->Owner()->SetPosition(targetTile->AttachedObjectsAnchor()->Position());
    ghost->SetToGhostState();
    ghost->SetAssociatedTile(targetTile);
}

// What can grow and shrink by itself. A ghost shows no more of itself than what is still missing there.
std::vector<Ref<SceneObject>> GridObject::GhostParts(eGridObjectType type, bool isShowing) const
{
    if (type == eGridObjectType::TOY)
        return {Owner()};
    if (type == eGridObjectType::TERRAIN && m_TerrainComponent && m_TerrainComponent->TerrainVisualAnchor())
        return {m_TerrainComponent->TerrainVisualAnchor()};
    const bool isTrack = type == eGridObjectType::TRACK || type == eGridObjectType::STUNT;
    if (!isTrack || (!isShowing && m_GridObjectType != type))
        return {};

    std::vector<Ref<SceneObject>> parts;
    const auto isThere = [&](const Class& type) { return isShowing && SnappedObjectHasVisibleObjectOfType(type); };
    const bool areRailsThere = isThere(RailsComponent::StaticClass());
    const Ref<RailsComponent> rails = GetGridComponent<RailsComponent>();
    if (rails && rails->Rails() && !areRailsThere)
        parts.push_back(rails->Rails());
    for (const Ref<GridObjectComponent>& component : m_GridObjectComponents)
    {
        const eGhostPart part = component ? component->GhostPart() : eGhostPart::NONE;
        const bool isWanted = part == eGhostPart::SHAPE || (part != eGhostPart::NONE && (isShowing || type == eGridObjectType::STUNT));
        if (isWanted && !(part == eGhostPart::ON_RAILS ? areRailsThere : isThere(component->GetClass())))
            parts.push_back(component->Owner());
    }
    return parts;
}

bool GridObject::SnappedObjectHasVisibleObjectOfType(const Class& type) const
{
    const Ref<GridObject> snapped = m_AssociatedTile ? m_AssociatedTile->SnappedObject() : nullptr;
    const Ref<GridObjectComponent> component = snapped ? snapped->GetGridComponent(type) : nullptr;
    return component && component->Owner()->IsActive();
}

void GridObject::HideGhost(float delay, std::function<void()> callback, const std::vector<eGridObjectType>& typesOfObjectToHide)
{
    if (!m_InGhostState || !Owner()->IsActive())
        return;
    ResetGhostTweener({1, 1, 1}, &typesOfObjectToHide);
    const std::size_t others = m_ShowHideGhostTweeners.size();
    for (const eGridObjectType type : typesOfObjectToHide)
    {
        const Ref<MultiTerrainComponent> large = Cast<MultiTerrainComponent>(m_TerrainComponent);
        if (large && type == eGridObjectType::TERRAIN)
        {
            for (const Tween& tween : large->HideGhost(delay, callback))
                m_ShowHideGhostTweeners.push_back({tween, type});
            continue;
        }
        for (const Ref<SceneObject>& part : GhostParts(type, false))
            if (part->LocalScale().x != 0)
                m_ShowHideGhostTweeners.push_back({ScaleTo(part, 0, HIDE_SECONDS).Delay(delay).OnComplete(callback), type});
    }
    if (m_ShowHideGhostTweeners.size() > others)
        PlayGhostSound("QVBX_BP_PiecesDisappear");
}

void GridObject::ShowGhost(float delay, std::function<void()> callback, const std::vector<eGridObjectType>& typesOfObjectToShow)
{
    if (!m_InGhostState)
    {
        if (callback)
            callback();
        return;
    }
    ResetGhostTweener({}, &typesOfObjectToShow);
    const std::size_t others = m_ShowHideGhostTweeners.size();
    for (const eGridObjectType type : typesOfObjectToShow)
    {
        const Ref<MultiTerrainComponent> large = Cast<MultiTerrainComponent>(m_TerrainComponent);
        if (large && type == eGridObjectType::TERRAIN)
        {
            for (const Tween& tween : large->ShowGhost(delay, callback))
                m_ShowHideGhostTweeners.push_back({tween, type});
            continue;
        }
        for (const Ref<SceneObject>& part : GhostParts(type, true))
            if (part->LocalScale().x != 1)
                m_ShowHideGhostTweeners.push_back(
                    {ScaleTo(part, 1, SHOW_SECONDS).Delay(delay).OnComplete(callback).OnKill(callback), type});
    }
    if (m_ShowHideGhostTweeners.size() > others)
        PlayGhostSound("QVBX_BP_GuideAppears");
}

void GridObject::PlayGhostSound(const char* name) const
{
    if (PlayState::Now().m_Mode == eGameMode::BUILD_MODE)
        AudioManager::Instance()->TryPlaySFX(name);
}

void GridObject::ResetGhostTweener(Vector3 initScale, const std::vector<eGridObjectType>* types)
{
    // Their callbacks may start others.
    const std::vector<TweenerAndGridObjectType> tweeners = std::exchange(m_ShowHideGhostTweeners, {});
    for (auto tweener = tweeners.rbegin(); tweener != tweeners.rend(); ++tweener)
    {
        const auto& [tween, type] = *tweener;
        if (tween.IsOver())
            continue;
        if (types && std::ranges::find(*types, type) == types->end())
        {
            m_ShowHideGhostTweeners.push_back(*tweener);
            continue;
        }
        const Ref<SceneObject> part = Cast<SceneObject>(tween.Target());
        tween.Kill();
        if (part)
            part->SetLocalScale(initScale);
    }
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
    const bool isWithoutHighlight = m_GridObjectType == eGridObjectType::TRAIN || m_GridObjectType == eGridObjectType::TOY ||
                                    m_GridObjectType == eGridObjectType::WAGON ||
                                    (m_GridObjectType == eGridObjectType::TERRAIN && m_IsDraggedOutOfTray);
    const Ref<GridObjectHighlightManager> highlights = GridObjectHighlightManager::Current();
    if (!m_ObjectHighlight && !isWithoutHighlight && highlights && !m_IsAHint)
        m_ObjectHighlight = highlights->StartHighlight(this);
}

void GridObject::AddHighlight()
{
    const Ref<Board> board = BoardOrCurrent();
    if (m_GridObjectType == eGridObjectType::TOY || !board)
        return;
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
    if (m_TouchHandler)
        m_TouchHandler->UnregisterTouchComponent();
    if (m_Board)
    {
        if (m_GridObjectType != eGridObjectType::TRAIN && !m_InGhostState)
            InGameTelemetry::OnPieceRemoved(m_GridObjectType, destroyImmmediately, wasDroppedOnGarbageBin);
        HandleComponentsRemoval();
        TellComponentsAndTerrain([this](GridObjectComponent& component) { component.UnregisterObserver(this); });
        m_GridObjectComponents.clear();
        m_TerrainComponent = nullptr;
    }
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
    if (std::exchange(m_Destroyed, true))
        return;
    // Its frame is lent.
    if (const Ref<GridObjectHighlightManager> highlights = GridObjectHighlightManager::Current())
        highlights->StopHighlight(this);
    Destroy(Owner());
}

void GridObject::StartOverLimitDeletionProcess(Ref<ParticleSystem> overLimitParticleSystem)
{
    TellComponents(
        [](GridObjectComponent& component)
        {
            for (const Ref<Renderer>& renderer : component.AllRenderers())
                if (renderer)
                    renderer->SetEnabled(false);
        });
    ActivateTouchCollider(false);
    if (m_Board)
        m_Board->RemoveGridObjectFromList(this, false);
    if (overLimitParticleSystem)
    {
        overLimitParticleSystem->Owner()->SetPosition(Owner()->Position());
        overLimitParticleSystem->Play();
    }
    m_OverLimitDeletionTimer.m_OnDone = [this] { StartDeletionProcess(true, false); };
    m_OverLimitDeletionTimer.Start();
}
}
