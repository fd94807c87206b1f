/*
 * Shows the latest news of a list's entries and buttons in two texts, or in the log where a text
 * is not set. Each handler passes its message to Tell. m_IsScrolling is cleared when a slot is
 * touched and set by the first scroll move, so a cancelled tap is told once, not at each move.
 */
#include "ui/widgets/lists/DraggableScrollItemControllerModuleExample.h"

#include "core/log/Depembo.h"
#include "engine/text/TextMesh.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
ENGINE_FIELDS(DraggableScrollItemControllerModuleExample, m_SelectedItemId, m_SelectedButtonId)

namespace
{
// For the entry "7", a tap shows "Tap End: 7" in the text. Without a text, the log gets the longer
// prefix with the handler's name, after six asterisks.
void Tell(Ref<TextMesh> text, const std::string& shown, const std::string& logged, const std::string& what)
{
    if (text)
        text->SetText(shown + what);
    else
        Depembo::Log("****** " + logged + what);
}

// A button named "Buy" with the id 3 gives "Buy(3)".
std::string NameOf(Ref<UIButton> button) { return button->Owner()->Name() + "(" + std::to_string(button->m_UIButtonID) + ")"; }
}

void DraggableScrollItemControllerModuleExample::OnItemTouchBegin(Ref<ItemContainer> slot)
{
    m_IsScrolling = false;
    Tell(m_SelectedItemId, "Tap Begin: ", "DraggableScrollItemControllerModuleExample, OnItemTouchBegin: ", slot->m_ItemId);
}

void DraggableScrollItemControllerModuleExample::OnItemTouchTap(Ref<ItemContainer> slot)
{
    Tell(m_SelectedItemId, "Tap End: ", "DraggableScrollItemControllerModuleExample, OnItemTouchTap: ", slot->m_ItemId);
}

void DraggableScrollItemControllerModuleExample::OnItemTouchDrop(Ref<ItemContainer> slot)
{
    Tell(m_SelectedItemId, "Drop: ", "DraggableScrollItemControllerModuleExample, OnItemTouchDrop: ", slot->m_ItemId);
}

void DraggableScrollItemControllerModuleExample::OnScrollTouchMove(Ref<ScrollTouchController> touch)
{
    // The base class cancels a button that is still held down, so this call must stay.
    Super::OnScrollTouchMove(touch);
    // The exchange returns the old value: of three moves in a row, the first finds false and
    // tells, the others find true.
    if (!std::exchange(m_IsScrolling, true))
        Tell(m_SelectedItemId, "Tap Cancelled.", "DraggableScrollItemControllerModuleExample, OnScrollTouchMove.", "");
}

void DraggableScrollItemControllerModuleExample::OnButtonDown(Ref<UIButton> button)
{
    Super::OnButtonDown(button);
    Tell(m_SelectedButtonId, "Button Down: ", "ScrollItemControllerModuleExample, OnButtonDown: ", NameOf(button));
}

void DraggableScrollItemControllerModuleExample::OnButtonUp(Ref<UIButton> button)
{
    Super::OnButtonUp(button);
    // Cancelled buttons arrive here too, so this text doesn't prove a regular release.
    Tell(m_SelectedButtonId, "Button Up: ", "ScrollItemControllerModuleExample, OnButtonUp: ", NameOf(button));
}

void DraggableScrollItemControllerModuleExample::OnButtonFire(Ref<UIButton> button)
{
    Tell(m_SelectedButtonId, "Button Tap: ", "ScrollItemControllerModuleExample, OnButtonTap: ", NameOf(button));
}
}
