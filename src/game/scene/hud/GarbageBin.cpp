#include "game/scene/hud/GarbageBin.h"

#include "app/cameras/CameraManager.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/grid/pieces/GridObject.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
namespace
{
void AddOnce(std::vector<Ref<GridObject>>& list, const Ref<GridObject>& gridObject)
{
    if (std::ranges::find(list, gridObject) == list.end())
        list.push_back(gridObject);
}
}

void GarbageBin::Initialize(Ref<PemboSprite> icon, Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight, Ref<TrayController> tray,
                            Ref<TrayTabsController> tabs)
{
    m_Icon = icon;
    m_Tray = tray;
    m_Tabs = tabs;
    const Ref<Camera> camera = CameraManager::Instance()->GUICamera();
    const Vector3 upperLeft = camera->WorldToScreen(topLeft->Position()), lowerRight = camera->WorldToScreen(bottomRight->Position());
    m_LowerLeft = {upperLeft.x, lowerRight.y};
    m_UpperRight = {lowerRight.x, upperLeft.y};
    if (m_Dragged.empty())
        m_Icon->Owner()->SetActive(false);
    else
        Refresh();
}

void GarbageBin::OnGridObjectHovered(Vector2 finger, Ref<GridObject> gridObject)
{
    const bool isInside = finger.x >= m_LowerLeft.x && finger.x <= m_UpperRight.x && finger.y >= m_LowerLeft.y && finger.y <= m_UpperRight.y;
    if (isInside && m_Icon)
        AddOnce(m_Hovering, gridObject);
    else
        std::erase(m_Hovering, gridObject);
    AddOnce(m_Dragged, gridObject);
    Refresh();
}

void GarbageBin::OnGridObjectTouchEnded(Ref<GridObject> gridObject)
{
    std::erase(m_Dragged, gridObject);
    std::erase(m_Hovering, gridObject);
    Refresh();
}

bool GarbageBin::IsHoveredBy(Ref<GridObject> gridObject) const { return std::ranges::find(m_Hovering, gridObject) != m_Hovering.end(); }
bool GarbageBin::IsActive() const { return m_Icon && m_Icon->Owner()->IsActiveSelf(); }

// Not while a new piece comes out of the tray.
bool GarbageBin::IsWanted() const
{
    bool isCarriedFar = false;
    for (const Ref<GridObject>& gridObject : m_Dragged)
    {
        if (!gridObject)
            continue;
        if (gridObject->IsDraggedOutOfTray())
            return false;
        isCarriedFar = isCarriedFar || gridObject->DraggedDistance() > GARBAGE_BIN_DRAG_DISTANCE_THRESHOLD;
    }
    return isCarriedFar;
}

void GarbageBin::Refresh()
{
    // One that has gone meanwhile doesn't keep it open.
    std::erase_if(m_Dragged, [](const Ref<GridObject>& gridObject) { return !gridObject; });
    std::erase_if(m_Hovering, [](const Ref<GridObject>& gridObject) { return !gridObject; });
    const bool isWanted = IsWanted();
    SetActive(isWanted);
    if (isWanted && m_Icon)
        m_Icon->SwitchSprite(m_Hovering.empty() ? CLOSED_SPRITE_NAME : OPEN_SPRITE_NAME);
}

void GarbageBin::SetActive(bool isActive)
{
    if (!m_Icon || isActive == IsActive())
        return;
    m_Icon->Owner()->SetActive(isActive);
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
