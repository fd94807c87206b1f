/*
 * Records what a scrolling list tells its observer and compares it as text. The listener is
 * registered with a list and adds a few words to one string for each callback it overrides. The
 * fixture builds the list and its entries, finds the slot that shows a given entry, and reads the
 * string through Heard. That reading also empties it, so an expectation covers just what happened
 * since the last one.
 */
#pragma once

#include "tests/ui/widgets/WidgetTest.h"
#include "ui/widgets/lists/DraggableScrollDataItem.h"
#include "ui/widgets/lists/ItemContainer.h"
#include "ui/widgets/lists/ItemManager.h"
#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/lists/ScrollItemController.h"

namespace game
{
// Writes down what a list tells.
class ListListener : public ItemManager
{
    ENGINE_CLASS(ListListener, ItemManager)

public:
    // The exchange leaves an empty string behind, so the next note begins without a comma.
    std::string Take() { return std::exchange(m_Heard, {}); }

protected:
    // The comma goes before every note but the first: "touched 4, pulled 4".
    void Note(const std::string& what) { m_Heard += (m_Heard.empty() ? "" : ", ") + what; }
    // A callback may come without an item, which then reads "none".
    static std::string Id(Ref<ScrollDataItem> item) { return item ? item->ItemId() : "none"; }

    void OnItemTouchBegin(Ref<ItemContainer> slot) override { Note("touched " + slot->m_ItemId); }
    void OnItemTouchTap(Ref<ItemContainer> slot) override { Note("tapped " + slot->m_ItemId); }
    void OnItemTouchDrag(Ref<ItemContainer> slot) override { Note("pulled " + slot->m_ItemId); }
    void OnItemTouchDrop(Ref<ItemContainer> slot) override { Note("dropped " + slot->m_ItemId); }
    void OnItemTouchCancel(Ref<ItemContainer> slot) override { Note("let go " + slot->m_ItemId); }
    void OnScrollTouchEnd(Ref<ScrollTouchController>) override { Note("scrolled"); }
    void OnScrollTouchCancel(Ref<ScrollTouchController>) override { Note("not scrolled"); }
    void OnScrollSelectItem(Ref<ScrollDataItem> item) override { Note("selected " + Id(item)); }
    void OnScrollStarted(Ref<ScrollDataItem>) override { Note("started"); }
    void OnItemSnap(Ref<ScrollDataItem> item) override { Note("snapped " + Id(item)); }
    void OnScrollFinished() override { Note("finished"); }

private:
    std::string m_Heard;
};

// A list between -300 and 300 on the screen, with entries 100 wide and 20 apart. Their ids are their numbers.
class ListTest : public WidgetTest
{
protected:
    // Settings are fields of the list, such as `"m_IsLoopable": true`.
    Ref<ScrollItemController> MakeList(int count, const std::string& settings = {}, const std::string& base = "List");
    Ref<ScrollDataItem> AddEntry(Ref<ScrollData> data, const std::string& id) const;

    Ref<ItemContainer> Slot(int dataIndex) const;
    // Slot and owner are used unchecked, so ask only for an entry that has a slot now.
    float Place(int dataIndex) const { return Slot(dataIndex)->Owner()->Position().x; }
    // What the slots show, in their order on the screen.
    std::string Shown() const;
    std::string Heard() { return m_Listener->Take(); }

    Ref<ScrollItemController> m_List;
    Ref<ListListener> m_Listener;
};
}
