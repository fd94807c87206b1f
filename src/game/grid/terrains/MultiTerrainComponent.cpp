/*
 * Treats several terrains as one component of a piece: it finds them by world position or tile
 * index, swaps or previews single ones, and passes on to the rest what concerns them all. It
 * observes their auto loaders from creation on; their news arrives in OnNotify, which counts
 * finished loads and tells its own observers once there are as many as entries in the list.
 * Entries may be null, so the loops check them. A place in the list is not a tile index.
 */
#include "game/grid/terrains/MultiTerrainComponent.h"

#include "core/notifications/Notification.h"
#include "engine/tween/Motions.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(MultiTerrainComponent, m_TerrainComponents)

namespace
{
// How far a terrain may lie from the place that is asked for, along each axis: where it is looked up, and where a painted tile takes
// its place.
constexpr float LOOK_UP_MARGIN = 0.001f, SWAP_MARGIN = 0.1f;
constexpr float GHOST_SECONDS = 0.5f;
}

void MultiTerrainComponent::OnCreate()
{
    Super::OnCreate();
    for (const Ref<TerrainComponent>& terrain : m_TerrainComponents)
        if (terrain && terrain->GetAutoLoader())
            terrain->GetAutoLoader()->RegisterObserver(this);
}

void MultiTerrainComponent::OnStart()
{
    Super::OnStart();
    TellTerrains([this](TerrainComponent& terrain) { terrain.SetParentGridObject(m_AssociatedGridObject); });
}

void MultiTerrainComponent::TellTerrains(const std::function<void(TerrainComponent&)>& tell) const
{
    for (const Ref<TerrainComponent>& terrain : m_TerrainComponents)
        if (terrain)
            tell(*terrain);
}

// All that can be seen of it is there once that of each tile is.
void MultiTerrainComponent::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    const auto news = arguments.Get<sNotification>();
    // Only finished loads count. The count is never set back, so once all are loaded, a terrain
    // brought in by UpdateTerrain announces the visuals again when its own load is done.
    if (news && news->Key == AutoLoader::AUTO_LOAD_COMPLETE_KEY && Cast<AutoLoader>(subject))
        ++m_CurrentTerrainLoadedCount;
    if (m_IsGhostMode)
        UpdateGhostVisuals();
    // With three entries, the first two loads end here and the third goes on.
    if (m_CurrentTerrainLoadedCount < int(m_TerrainComponents.size()))
        return;
    OnAutoLoaderCompletion();
    NotifyObservers(sNotification(VISUAL_LOADED, Ref<GridObjectComponent>(this)));
}

// Which ground lies where

int MultiTerrainComponent::FindAt(Vector3 position, float margin) const
{
    // The first match wins. Each axis is measured by itself, so the reach is a cube: with a margin
    // of 0.1, an offset of 0.09 on all three axes matches, though the distance is about 0.156.
    for (std::size_t i = 0; i < m_TerrainComponents.size(); ++i)
        if (m_TerrainComponents[i])
        {
            const Vector3 distance = m_TerrainComponents[i]->Owner()->Position() - position;
            if (std::abs(distance.x) <= margin && std::abs(distance.y) <= margin && std::abs(distance.z) <= margin)
                return int(i);
        }
    return -1;
}

Ref<TerrainComponent> MultiTerrainComponent::GetTerrainFromWorldPosition(Vector3 position, bool removeFromList)
{
    const int index = FindAt(position, LOOK_UP_MARGIN);
    if (index < 0)
        return {};
    // A copy, since erasing moves the later entries down and a reference would then show another
    // terrain.
    const Ref<TerrainComponent> found = m_TerrainComponents[std::size_t(index)];
    // Only the entry goes, not the object. Indices behind it shift by one.
    if (removeFromList)
        m_TerrainComponents.erase(m_TerrainComponents.begin() + index);
    return found;
}

Ref<TerrainComponent> MultiTerrainComponent::GetTerrainFromTileIndex(int tileIndex) const
{
    const Ref<Board> board = m_AssociatedGridObject ? m_AssociatedGridObject->GetBoard() : nullptr;
    const Ref<GridHandler> handler = board ? board->GetGridHandler() : nullptr;
    // Without a piece, a board or a handler nothing matches, and the result is null.
    for (const Ref<TerrainComponent>& terrain : m_TerrainComponents)
        if (handler && terrain && handler->PositionToIndex(terrain->Owner()->Position()) == tileIndex)
            return terrain;
    return {};
}

void MultiTerrainComponent::UpdateTerrains(Ref<TerrainComponent> newTerrain, bool)
{
    // The new terrain must already stand in its place, because its own position decides which
    // entry it replaces.
    const int index = newTerrain && m_AssociatedGridObject ? FindAt(newTerrain->Owner()->Position(), SWAP_MARGIN) : -1;
    if (index < 0)
        return;
    // A reference, so the assignment below changes the list itself and the other indices stay
    // valid.
    Ref<TerrainComponent>& entry = m_TerrainComponents[std::size_t(index)];
    const Ref<Board> board = m_AssociatedGridObject->GetBoard();
    const Ref<GridHandler> handler = board ? board->GetGridHandler() : nullptr;
    // The parent is read from the old terrain, so this has to happen before that one is destroyed.
    newTerrain->Owner()->AttachKeepingWorld(entry->Owner()->Parent());
    // The old ground leaves the grid before the new one is placed on it.
    entry->OnGridObjectRemoved(handler);
    Destroy(entry->Owner());
    entry = newTerrain;
    // It gets its piece before it hears of being placed, as the other terrains do when they are
    // set up through OnStart first.
    newTerrain->SetParentGridObject(m_AssociatedGridObject);
    newTerrain->OnGridObjectPlaced(handler);
}

// Swaps by place in the list, from 0 to size - 1, and moves the new terrain to where the old one
// stood. Unlike UpdateTerrains, it tells neither of them about the grid, but it does observe the
// new loader.
void MultiTerrainComponent::UpdateTerrain(Ref<TerrainComponent> newTerrain, int terrainIndex)
{
    if (!newTerrain || terrainIndex < 0 || terrainIndex >= int(m_TerrainComponents.size()))
        return;
    Ref<TerrainComponent>& entry = m_TerrainComponents[std::size_t(terrainIndex)];
    if (entry)
    {
        // A late message from the old loader would otherwise raise the count for a terrain that is
        // gone.
        if (entry->GetAutoLoader())
            entry->GetAutoLoader()->UnregisterObserver(this);
        // Moved first, then attached with its world place kept, so it ends up exactly where the
        // old one was.
        newTerrain->Owner()->SetPosition(entry->Owner()->Position());
        newTerrain->Owner()->AttachKeepingWorld(entry->Owner()->Parent());
        Destroy(entry->Owner());
    }
    if (newTerrain->GetAutoLoader())
        newTerrain->GetAutoLoader()->RegisterObserver(this);
    newTerrain->SetParentGridObject(m_AssociatedGridObject);
    entry = newTerrain;
}

// A ground is carried over it

bool MultiTerrainComponent::PreviewTerrain(Ref<TerrainComponent> newTerrain, int tileIndex)
{
    // Undoes an earlier preview, so that at most one terrain is hidden and one copy exists.
    ResetTerrains();
    m_PreviewedTileIndex = tileIndex;
    const Ref<TerrainComponent> present = GetTerrainFromTileIndex(tileIndex);
    // Ground of the same type would look no different, so it stays visible and no copy is made.
    if (present && present->TerrainType() != newTerrain->TerrainType() && present->TerrainVisualAnchor() &&
        newTerrain->TerrainVisualAnchor())
    {
        m_PreviewedTerrain = present;
        present->ShowVisual(false);
        // Only the visual is copied. The list and the grid keep the present terrain, which makes
        // the preview easy to take back.
        m_PreviewVisual = Instantiate(newTerrain->TerrainVisualAnchor(), present->Owner());
        m_PreviewVisual->SetPosition(present->TerrainVisualAnchor()->Position());
        m_PreviewVisual->SetActive(true);
    }
    // Comes after the copying, and also happens where there was nothing to replace.
    newTerrain->ShowVisual(false);
    return true;
}

void MultiTerrainComponent::ResetTerrains()
{
    m_PreviewedTileIndex = -1;
    // Both fields are emptied as they are read, so a second call finds nothing to undo.
    Destroy(std::exchange(m_PreviewVisual, nullptr));
    if (const Ref<TerrainComponent> previewed = std::exchange(m_PreviewedTerrain, nullptr))
        previewed->ShowVisual(true);
}

// What concerns all of them

void MultiTerrainComponent::OnGridObjectPlaced(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectPlaced(gridHandler);
    TellTerrains([=](TerrainComponent& terrain) { terrain.OnGridObjectPlaced(gridHandler); });
}

void MultiTerrainComponent::OnGridObjectRemoved(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectRemoved(gridHandler);
    TellTerrains([=](TerrainComponent& terrain) { terrain.OnGridObjectRemoved(gridHandler); });
}

void MultiTerrainComponent::SetParentGridObject(Ref<BoardPiece> gridObject)
{
    Super::SetParentGridObject(gridObject);
    // Passed on at once, so terrains already in the list do not keep a former piece.
    TellTerrains([=](TerrainComponent& terrain) { terrain.SetParentGridObject(gridObject); });
}

void MultiTerrainComponent::AddHighlight(Colour color, bool updateColor)
{
    TellTerrains([=](TerrainComponent& terrain) { terrain.AddHighlight(color, updateColor); });
}

void MultiTerrainComponent::RemoveHighlight()
{
    TellTerrains([](TerrainComponent& terrain) { terrain.RemoveHighlight(); });
}

void MultiTerrainComponent::SetHighLightLayerStatus(bool setToHighLightLayer)
{
    TellTerrains([=](TerrainComponent& terrain) { terrain.SetHighLightLayerStatus(setToHighLightLayer); });
}

void MultiTerrainComponent::ScalePunchGhostVisuals()
{
    TellTerrains([](TerrainComponent& terrain) { terrain.ScalePunchGhostVisuals(); });
}

void MultiTerrainComponent::SetToRedMaterial()
{
    TellTerrains([](TerrainComponent& terrain) { terrain.SetToRedMaterial(); });
}

void MultiTerrainComponent::SetToBaseMaterial()
{
    TellTerrains([](TerrainComponent& terrain) { terrain.SetToBaseMaterial(); });
}

void MultiTerrainComponent::UpdateGhostVisuals()
{
    TellTerrains(
        [this](TerrainComponent& terrain)
        {
            // Inactive terrains keep the mode they had. While in ghost mode, OnNotify comes
            // through here at each message, so one that has become active by then is caught up.
            if (terrain.Owner()->IsActive())
                terrain.SetGhostMode(m_IsGhostMode);
        });
}

// Ghosts

std::vector<Tween> MultiTerrainComponent::HideGhost(float delay, std::function<void()> callback)
{
    std::vector<Tween> tweens;
    TellTerrains(
        [&](TerrainComponent& terrain)
        {
            const Ref<SceneObject> visual = terrain.TerrainVisualAnchor();
            // A visual already at 0 gets neither tween nor callback. With four terrains, one of
            // them hidden, three tweens come back, each with its own call at its end.
            if (visual && visual->LocalScale().x != 0)
                tweens.push_back(ScaleTo(visual, 0, GHOST_SECONDS).Delay(delay).OnComplete(callback));
        });
    return tweens;
}

std::vector<Tween> MultiTerrainComponent::ShowGhost(float delay, std::function<void()> callback)
{
    std::vector<Tween> tweens;
    // The loop below would have nobody to call it for.
    if (callback && m_TerrainComponents.empty())
        callback();
    TellTerrains(
        [&](TerrainComponent& terrain)
        {
            const Ref<SceneObject> visual = terrain.TerrainVisualAnchor();
            // A killed tween calls back too, so whoever waits is not left hanging. Terrains at
            // full size or without a visual answer at once: with four terrains, two of them at
            // full size, two calls come before this method returns.
            if (visual && visual->LocalScale().x != 1)
                tweens.push_back(ScaleTo(visual, 1, GHOST_SECONDS).Delay(delay).OnComplete(callback).OnKill(callback));
            else if (callback)
                callback();
        });
    return tweens;
}
}
