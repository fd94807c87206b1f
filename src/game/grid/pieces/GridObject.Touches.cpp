// What pieces do while fingers hold them. PieceInHand moves them.

#include "game/grid/pieces/GridObject.h"

#include "audio/AudioManager.h"
#include "core/extensions/FixedMap.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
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
}

bool GridObject::OnTouchBegan(const TouchEvent& event)
{
    // Cleared for each new touch, so that ScaleUpOnTouch can measure the piece again.
    m_WasItemScaledUpOnTouch = false;
    return m_Hand.PickUp(event);
}

void GridObject::OnTouchMoved(const TouchEvent& event) { m_Hand.Move(event); }
void GridObject::OnTouchEnded(const TouchEvent& event) { m_Hand.LetGo(event); }

// Sends the current touch through the normal move path again, so the piece is updated even if the
// finger rests.
void GridObject::UpdateCameraDragging() { OnTouchMoved(m_Hand.CurrentTouchEvent()); }

void GridObject::SetInDraggingMode(bool isDragged, bool isSpawnedFromTray, [[maybe_unused]] bool isTerrainSwapper)
{
    // Set before the highlight is tried, because TryObjectHighlight reads it to leave out ground
    // from the tray.
    m_IsDraggedOutOfTray = isSpawnedFromTray;
    // Only the change to being dragged begins a hold, so this has to compare before m_IsDragged is
    // overwritten.
    if (isDragged && !m_IsDragged)
    {
        m_Hand.Begin();
        TryObjectHighlight();
    }
    m_IsDragged = isDragged;

    TellComponents([=](GridObjectComponent& component) { component.SetInDraggingMode(isDragged, isSpawnedFromTray); });
    // Ground hears of dragging only when the piece comes from the tray.
    if (m_TerrainComponent && isSpawnedFromTray)
    {
        m_TerrainComponent->SetParentGridObject(this);
        m_TerrainComponent->SetInDraggingMode(isDragged, true);
    }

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
                // One part longer than 1 along any axis keeps the whole piece at its size. A toy
                // whose parts measure at most 0.8 grows by 1.75.
                isLarge = size.x > 1 || size.y > 1 || size.z > 1;
            }
    // Its visible parts may still be on their way.
    if (!isAnyVisible)
        return;
    // Starts from the initial scale, not the present one, so growth cannot add up over several
    // touches.
    if (!isLarge)
        Owner()->SetLocalScale(m_InitialLocalScale * IPHONE_ITEM_TOUCH_SCALE_BY_TYPE.at(m_GridObjectType));
    // Set for large pieces too, so the renderers are measured successfully only once in a touch.
    m_WasItemScaledUpOnTouch = true;
}

void GridObject::ResetScale() { Owner()->SetLocalScale(m_InitialLocalScale); }

void GridObject::CelebrateLanding() { Global::SFXData::PlayCreationSFX(m_GridObjectType, m_ObjectID); }

void GridObject::Interrupt()
{
    TouchEvent event = m_Hand.CurrentTouchEvent();
    event.m_Phase = eTouchPhase::CANCELED;
    // A piece from the tray has no place to return to and is deleted at once. One from the board
    // ends its touch the normal way, but with the phase CANCELED.
    m_IsDraggedOutOfTray ? StartDeletionProcess(true, false) : OnTouchEnded(event);
}

bool GridObject::MayStay(bool isCarried)
{
    // Listeners answer through m_IsAllowed. Without a board nobody is asked, and its initial value
    // decides.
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
