#include "game/grid/pieces/GridObjectTouchHandler.h"

#include "game/grid/board/Board.h"
#include "game/grid/pieces/GridObject.h"

namespace game
{
ENGINE_FIELDS(GridObjectTouchHandler, m_Collider)

namespace
{
bool IsBuilding()
{
    const Ref<Board> board = Board::Current();
    return board && board->IsBuildModeActive();
}

// By the tray's hand. Fingers end there and do nothing, neither to it nor to what lies below.
bool IsOnlyShown(const Ref<ITouchable>& touched)
{
    const Ref<GridObject> piece = Cast<GridObject>(touched);
    return piece && piece->IsHandHint();
}
}

void GridObjectTouchHandler::Initialize(Ref<ITouchable> gridObject)
{
    m_GridObject = gridObject;
    m_TouchComponent.GetTouchHandler().m_HandleMultipleTouch = true;
    m_TouchComponent.RegisterTouchComponent();
}

void GridObjectTouchHandler::UnregisterTouchComponent() { m_TouchComponent.UnregisterTouchComponent(); }

void GridObjectTouchHandler::ActivateCollider(bool isActive)
{
    if (m_Collider)
        m_Collider->SetEnabled(isActive);
}

bool GridObjectTouchHandler::OnTouchBegan(const TouchEvent& event)
{
    return IsBuilding() && m_GridObject && (IsOnlyShown(m_GridObject) || m_GridObject->OnTouchBegan(event));
}

void GridObjectTouchHandler::OnTouchMoved(const TouchEvent& event)
{
    if (IsBuilding() && m_GridObject && !IsOnlyShown(m_GridObject))
        m_GridObject->OnTouchMoved(event);
}

// Also when another finger has meanwhile pressed "drive": the piece would count as held for good.
void GridObjectTouchHandler::OnTouchEnded(const TouchEvent& event)
{
    if (m_GridObject && !IsOnlyShown(m_GridObject))
        m_GridObject->OnTouchEnded(event);
}

void GridObjectTouchHandler::OnDestroy() { UnregisterTouchComponent(); }
}
