/*
 * Puts a bin in the place of the tray while a piece is carried about, and gives the tray back
 * afterwards. Hover and release first record on the board how the piece is held. Refresh then
 * works out from the dragged pieces whether the bin is wanted and its lid open. No piece is
 * remembered here, so the board must be told before Refresh runs.
 */
#include "game/scene/hud/GarbageBin.h"

#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/grid/board/Board.h"
#include "game/grid/pieces/GridObject.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
std::vector<Ref<GridObject>> GarbageBin::Dragged()
{
    const Ref<Board> board = Board::Current();
    return board ? board->DraggedGridObjects() : std::vector<Ref<GridObject>>();
}

void GarbageBin::Initialize(Ref<PemboSprite> icon, Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight, Ref<TrayController> tray,
                            Ref<TrayTabsController> tabs)
{
    m_Icon = icon;
    m_Tray = tray;
    m_Tabs = tabs;
    TrayState::Now().m_IsGarbageActive = false;
    const Ref<Camera> camera = CameraManager::Instance()->GUICamera();
    const Vector3 upperLeft = camera->WorldToScreen(topLeft->Position()), lowerRight = camera->WorldToScreen(bottomRight->Position());
    // Each corner gives one coordinate to the other diagonal: marks at (10, 90) and (60, 20) span
    // (10, 20) to (60, 90). This is measured once and doesn't follow marks that move later.
    m_LowerLeft = {upperLeft.x, lowerRight.y};
    m_UpperRight = {lowerRight.x, upperLeft.y};
    // Hidden directly rather than through SetActive, which would also open the tray.
    if (Dragged().empty())
        m_Icon->Owner()->SetActive(false);
    else
        Refresh();
}

void GarbageBin::OnGridObjectHovered(Vector2 finger, Ref<GridObject> gridObject)
{
    const bool isInside =
        finger.x >= m_LowerLeft.x && finger.x <= m_UpperRight.x && finger.y >= m_LowerLeft.y && finger.y <= m_UpperRight.y;
    if (const Ref<Board> board = Board::Current())
        board->Hold(gridObject, isInside && m_Icon ? eHold::OVER_BIN : eHold::CARRIED);
    Refresh();
}

void GarbageBin::OnGridObjectTouchEnded(Ref<GridObject> gridObject)
{
    if (const Ref<Board> board = Board::Current())
        board->LetGo(gridObject);
    Refresh();
}

bool GarbageBin::IsHoveredBy(Ref<GridObject> gridObject) const
{
    const Ref<Board> board = Board::Current();
    return board && board->HowHeld(gridObject) == eHold::OVER_BIN;
}

bool GarbageBin::IsActive() const { return m_Icon && m_Icon->Owner()->IsActiveSelf(); }

// Not while a new piece comes out of the tray.
bool GarbageBin::IsWanted()
{
    bool isCarriedFar = false;
    for (const Ref<GridObject>& gridObject : Dragged())
    {
        // One piece fresh from the tray keeps the bin away, however far the others are carried.
        if (gridObject->IsDraggedOutOfTray())
            return false;
        // One piece beyond the threshold is enough: 36 pixels bring the bin, exactly 35 don't.
        isCarriedFar = isCarriedFar || gridObject->Hand().DraggedDistance() > GARBAGE_BIN_DRAG_DISTANCE_THRESHOLD;
    }
    return isCarriedFar;
}

void GarbageBin::Refresh()
{
    const bool isWanted = IsWanted();
    const bool isAnyAbove = std::ranges::any_of(Dragged(), [this](const Ref<GridObject>& gridObject) { return IsHoveredBy(gridObject); });
    SetActive(isWanted);
    if (isWanted && m_Icon)
        m_Icon->SwitchSprite(isAnyAbove ? OPEN_SPRITE_NAME : CLOSED_SPRITE_NAME);
}

void GarbageBin::SetActive(bool isActive)
{
    // Refresh runs with every hover, so an unchanged state must not open or close the tray again.
    if (!m_Icon || isActive == IsActive())
        return;
    m_Icon->Owner()->SetActive(isActive);
    TrayState::Now().m_IsGarbageActive = isActive;
    if (isActive)
    {
        m_Tray->CloseTray();
        m_Tabs->CloseTabsPanel();
    }
    else
    {
        m_Tray->OpenTray();
        m_Tabs->OpenTabsPanel();
    }
}
}
