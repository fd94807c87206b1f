#pragma once

#include "ui/widgets/lists/ItemManager.h"

namespace engine
{
class TextMesh;
}

namespace game
{
// Shows what a list tells whose entries can be pulled out. A sample for whoever makes such a list; the game has none of it.
class DraggableScrollItemControllerModuleExample : public ItemManager
{
    ENGINE_CLASS(DraggableScrollItemControllerModuleExample, ItemManager)

protected:
    void OnItemTouchBegin(Ref<ItemContainer> slot) override;
    void OnItemTouchTap(Ref<ItemContainer> slot) override;
    void OnItemTouchDrop(Ref<ItemContainer> slot) override;
    void OnScrollTouchMove(Ref<ScrollTouchController> touch) override;
    void OnButtonDown(Ref<UIButton> button) override;
    void OnButtonUp(Ref<UIButton> button) override;
    void OnButtonFire(Ref<UIButton> button) override;

private:
    // Of entries and buttons. What has no text goes to the log.
    Ref<TextMesh> m_SelectedItemId, m_SelectedButtonId;
    bool m_IsScrolling = false;
};
}
