#pragma once

#include "engine/Engine.h"

namespace game
{
class GridObject;
class PemboSprite;
class TrayController;
class TrayTabsController;

// Takes the place of the tray while a piece from the board is carried around. Its lid opens for what hovers over it.
class GarbageBin
{
public:
    // Pixels that a piece is carried until it comes: nobody wants it for a small step.
    static constexpr float GARBAGE_BIN_DRAG_DISTANCE_THRESHOLD = 35;
    static constexpr const char *CLOSED_SPRITE_NAME = "TrashBin", *OPEN_SPRITE_NAME = "TrashBin_Open";

    // With two corners of the place where pieces are let go into it.
    void Initialize(Ref<PemboSprite> icon, Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight, Ref<TrayController> tray,
                    Ref<TrayTabsController> tabs);

    void OnGridObjectHovered(Vector2 finger, Ref<GridObject> gridObject);
    void OnGridObjectTouchEnded(Ref<GridObject> gridObject);
    // Also of new pieces, for which it stays away.
    bool IsHoveredBy(Ref<GridObject> gridObject) const;
    bool IsActive() const;
    void Refresh();
    void Hide() { SetActive(false); }

private:
    // Those in the child's hands.
    static std::vector<Ref<GridObject>> Dragged();
    static bool IsWanted();
    void SetActive(bool isActive);

    Ref<PemboSprite> m_Icon;
    Ref<TrayController> m_Tray;
    Ref<TrayTabsController> m_Tabs;
    // On the screen.
    Vector2 m_LowerLeft, m_UpperRight;
};
}
