/*
 * Carries a piece from creation to destruction and passes events on to its components and its
 * terrain. OnCreate starts listening to them, Initialize counts the visible parts still to come,
 * and OnNotify counts arrivals until observers can be told that all are there. Initialize takes
 * effect once, whether GetClone or OnStart reaches it first. OnDestroy cuts these ties again, and
 * the lookups and treasure calls work on the same component fields.
 */
#include "game/grid/pieces/GridObject.h"

#include "core/notifications/Notification.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObjectTouchHandler.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/grid/pieces/TreasureAnchorComponent.h"
#include "game/grid/terrains/TerrainComponent.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(GridObject, m_GridAnchor, m_ObjectAnchor, m_AssociateToTile, m_GearSpawnable, m_OrientToTrack, m_TouchHandler,
              m_GridObjectComponents, m_TerrainComponent, m_TreasureAnchorComponent)

// Its life

void GridObject::OnCreate()
{
    m_ObjectID = WithoutCloneSuffix(Owner()->Name());
    // Listening starts at creation because OnNotify relies on each component's VISUAL_LOADED to
    // complete the count.
    TellComponentsAndTerrain(
        [this](GridObjectComponent& component)
        {
            component.SetGridObject(this);
            component.RegisterObserver(this);
        });
    m_InitialLocalScale = Owner()->LocalScale();
}

void GridObject::OnStart()
{
    Super::OnStart();
    Initialize();
}

void GridObject::Initialize()
{
    // exchange sets the flag and hands back its old value, so OnStart does nothing for a clone
    // that GetClone has initialized. A second run would add the same visuals to m_VisualCount
    // again, and the loaded count would fall short of it.
    if (std::exchange(m_IsInit, true))
        return;
    // A board given beforehand is kept, as GetClone does for its copy.
    if (!m_Board)
        SetBoard(Board::Current());
    if (m_TouchHandler)
        m_TouchHandler->Initialize(this);
    // Each component adds 0 or 1, and the loader is only asked for where HasVisuals holds. With
    // three components, one without visuals and one whose loader's owner is inactive, the count is
    // 1.
    TellComponentsAndTerrain(
        [this](GridObjectComponent& component)
        {
            // What is hidden, such as ground that is still to be painted, doesn't load until it is shown.
            m_VisualCount += component.HasVisuals() && component.GetAutoLoader()->Owner()->IsActive();
            component.SetParentGridObject(this);
        });
    // No component would send the news that completes the count, so it is announced at once.
    if (m_VisualCount == 0)
        OnAllObjectsLoaded();

    // Only track keeps the setting; for other types it is switched off here.
    m_GearSpawnable = m_GearSpawnable && m_GridObjectType == eGridObjectType::TRACK;
    m_OverLimitDeletionTimer.m_IsHandlingPauseManager = true;
}

void GridObject::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    if (!news || news->Key != GridObjectComponent::VISUAL_LOADED || !Cast<GridObjectComponent>(subject))
        return;
    // The count goes up before it is compared: of two expected visuals the first gives 1 and stays
    // quiet, the second gives 2 and announces. A hidden part that loads later makes it 3 and
    // announces again, so observers must cope with hearing it more than once.
    if (const auto component = news->Get<Ref<GridObjectComponent>>(0); component && (*component)->HasVisuals())
        if (++m_LoadedVisualCount >= m_VisualCount)
            OnAllObjectsLoaded();
}

void GridObject::OnAllObjectsLoaded() { NotifyObservers(sNotification(GRID_OBJECT_VISUALS_LOADED, Ref(this))); }

void GridObject::OnFrame()
{
    m_OverLimitDeletionTimer.Update();
    m_Hand.OnFrame();
}

void GridObject::OnDestroy()
{
    Super::OnDestroy();
    m_GhostGrowth.Stop({1, 1, 1});
    // While it shows itself in place of another ground, it hangs elsewhere.
    if (m_GridObjectType == eGridObjectType::TERRAIN && m_TerrainComponent)
    {
        m_TerrainComponent->OnNewTerrainGridObjectTouchEnd();
        Destroy(m_TerrainComponent->Owner());
        // Cleared so that the later round over components and terrain doesn't reach the one just
        // destroyed.
        m_TerrainComponent = nullptr;
    }
    // Done while the associated tile is still known and the components are still observed; both
    // end just below.
    if (m_Board)
        HandleComponentsRemoval();

    m_AssociatedTile = nullptr;
    TellComponentsAndTerrain([this](GridObjectComponent& component) { component.UnregisterObserver(this); });
    if (m_TouchHandler)
        m_TouchHandler->UnregisterTouchComponent();
    if (m_TreasureAnchorComponent)
        m_TreasureAnchorComponent->OnGridObjectDestroying();
    m_OverLimitDeletionTimer.Stop();
    // The callback goes with the timer, so nothing can call back into an object that is gone.
    m_OverLimitDeletionTimer.m_OnDone = nullptr;
}

Ref<GridObject> GridObject::GetClone()
{
    const Ref<GridObject> clone = Instantiate(Ref(this));
    DropCloneSuffix(*clone->Owner());
    // The original adopts the current board too, if it had none, so both end up on the same one.
    // The copy must get it before Initialize, which would otherwise choose for itself.
    if (!m_Board)
        m_Board = Board::Current();
    clone->SetBoard(m_Board);
    clone->Initialize();
    if (m_Board)
        clone->Owner()->AttachKeepingWorld(m_Board->SnapPiecesContainer());
    // A visible part that was copied along sends no loading news, so the renderers and materials
    // are recorded here.
    clone->TellComponentsAndTerrain([](GridObjectComponent& component) { component.GetAllChildRenderers(); });
    return clone;
}

// Where it belongs

Ref<GridHandler> GridObject::GetGridHandler() const { return m_Board ? m_Board->GetGridHandler() : nullptr; }
Ref<Board> GridObject::BoardOrCurrent() const { return m_Board ? m_Board : Board::Current(); }

bool GridObject::IsWithinGridBounds() const
{
    const Ref<GridHandler> handler = GetGridHandler();
    return handler && handler->IsPointWithinGridBound(Owner()->Position(), true);
}

void GridObject::CheckCurrentParent()
{
    const Ref<Board> board = BoardOrCurrent();
    if (!board)
        return;
    // Pieces that snap and free-standing ones live in separate containers; one already in the
    // right place isn't attached again.
    const Ref<SceneObject> container = m_SnapToGrid ? board->SnapPiecesContainer() : board->FreeStylePiecesContainer();
    if (GetObjectContainer()->Parent() != container)
        GetObjectContainer()->AttachKeepingWorld(container);
}

void GridObject::UpdateVerticalScale(float scaleRatio)
{
    // From 0.05 up only the height changes, so 0.5 gives a piece half as high. Below that it
    // shrinks to nothing in all directions instead of lying there as a flat sheet, but stays
    // active.
    constexpr float SMALLEST_RATIO = 0.05f;
    if (scaleRatio >= SMALLEST_RATIO)
    {
        Owner()->SetActive(true);
        Owner()->SetLocalScale({1, scaleRatio, 1});
    }
    else if (Owner()->IsActiveSelf())
        Owner()->SetLocalScale({});
}

void GridObject::ActivateTouchCollider(bool isActive)
{
    if (m_TouchHandler)
        m_TouchHandler->ActivateCollider(isActive);
}

// Components

Ref<GridObjectComponent> GridObject::GetGridComponent(const Class& type) const
{
    // The terrain has a field of its own outside the list, so a request for exactly this class is
    // answered from there, with null when there is no ground.
    if (&type == &TerrainComponent::StaticClass())
        return m_TerrainComponent;
    for (const Ref<GridObjectComponent>& component : m_GridObjectComponents)
        if (component && component->GetClass().Is(type))
            return component;
    return {};
}

std::vector<Ref<GridObjectComponent>> GridObject::GetGridComponents(const Class& type) const
{
    if (&type == &TerrainComponent::StaticClass())
        return {m_TerrainComponent};
    std::vector<Ref<GridObjectComponent>> found;
    for (const Ref<GridObjectComponent>& component : m_GridObjectComponents)
        if (component && component->GetClass().Is(type))
            found.push_back(component);
    return found;
}

void GridObject::TellComponents(const Tell& tell) const
{
    // One of them may take the object off the board, which empties the list.
    const std::vector<Ref<GridObjectComponent>> components = m_GridObjectComponents;
    for (const Ref<GridObjectComponent>& component : components)
        if (component)
            tell(*component);
}

void GridObject::TellComponentsAndTerrain(const Tell& tell) const
{
    // The terrain field is read only after the components have been told, so a ground that one of
    // them exchanges or removes is already taken into account.
    TellComponents(tell);
    if (m_TerrainComponent)
        tell(*m_TerrainComponent);
}

void GridObject::TakeTerrain(Ref<TerrainComponent> terrain)
{
    // The expected count isn't raised, so a ground that loads later comes on top of it and
    // announces the visuals again.
    m_TerrainComponent = terrain;
    terrain->RegisterObserver(this);
}

// The treasure hunt

bool GridObject::CanContainsTreasure() const { return m_TreasureAnchorComponent && !m_TreasureAnchorComponent->TreasureAnchors().empty(); }

// Without an anchor component this and the two calls below do nothing, so callers needn't ask
// first.
void GridObject::OnTreasureAnchored(const TreasureAnchor& treasureAnchor)
{
    if (m_TreasureAnchorComponent)
        m_TreasureAnchorComponent->OnTreasureAnchored(treasureAnchor);
}

void GridObject::OnTreasureUnanchored()
{
    if (m_TreasureAnchorComponent)
        m_TreasureAnchorComponent->OnTreasureUnanchored();
}

void GridObject::OnTreasureFound()
{
    if (m_TreasureAnchorComponent)
        m_TreasureAnchorComponent->OnTreasureFound();
}
}
