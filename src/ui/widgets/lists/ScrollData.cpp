/*
 * Keeps the ordered entries of a list and the id of the highlighted one. Initialization gathers
 * the entries, sorts them and hides them; from then on their order gives the index that the rest
 * of the list works with. The highlight is kept as an id and not as an entry, so
 * SetComponentVisible can mark an entry that comes into sight long after HighlightItem was called.
 */
#include "ui/widgets/lists/ScrollData.h"

#include "engine/data/Comparison.h"
#include "ui/widgets/lists/ScrollDataItem.h"

namespace game
{
ENGINE_FIELDS(ScrollData, m_ComponentList, m_AutoFeedComponentList, m_SortComponentList)

int ScrollData::GetIndex(std::string_view itemId) const
{
    const auto found = std::ranges::find_if(m_ComponentList, [&](const auto& item) { return item->ItemId() == itemId; });
    return found == m_ComponentList.end() ? -1 : int(found - m_ComponentList.begin());
}

Ref<ScrollDataItem> ScrollData::GetScrollDataItemItemByItemId(std::string_view itemId) const
{
    // The result of GetIndex is used at once, since an insertion or a new feed shifts the indices.
    const int index = GetIndex(itemId);
    return index < 0 ? Ref<ScrollDataItem>() : m_ComponentList[index];
}

void ScrollData::InsertBefore(Ref<ScrollDataItem> toInsert, Ref<ScrollDataItem> nextItem)
{
    if (!toInsert || std::erase(m_ComponentList, toInsert) > 0)
        return;
    const int index = nextItem ? GetIndex(nextItem->ItemId()) : -1;
    m_ComponentList.insert(index < 0 ? m_ComponentList.end() : m_ComponentList.begin() + index, toInsert);
}

void ScrollData::InsertAfter(Ref<ScrollDataItem> toInsert, Ref<ScrollDataItem> prevItem)
{
    if (!toInsert)
        return;
    // Taken out before the neighbour is looked up, so that the index fits the shortened list.
    // Moving A behind C in A, B, C leaves B, C, finds C at 1 and inserts at 2, which gives B, C,
    // A. An index of -1 becomes 0, the beginning.
    std::erase(m_ComponentList, toInsert);
    const int index = prevItem ? GetIndex(prevItem->ItemId()) : -1;
    m_ComponentList.insert(m_ComponentList.begin() + index + 1, toInsert);
}

void ScrollData::Initialization(bool forceInitialized)
{
    if (m_IsInitialized && !forceInitialized)
        return;
    if (m_AutoFeedComponentList)
        FeedComponentList();
    // Goes through SetComponentVisible, so the markers are brought in line with the highlighted id
    // too.
    for (const Ref<ScrollDataItem>& item : m_ComponentList)
        SetComponentVisible(item, false);
    m_IsInitialized = true;
}

void ScrollData::FeedComponentList()
{
    // Replaces the whole list, so entries inserted by hand do not outlast a forced initialization
    // unless they are below the object.
    RefreshComponentList();
    if (m_SortComponentList)
        std::ranges::sort(m_ComponentList,
                          [](const auto& a, const auto& b) { return Compare(a->Owner()->Name(), b->Owner()->Name()) < 0; });
}

void ScrollData::RefreshComponentList() { m_ComponentList = Owner()->GetAllBelow<ScrollDataItem>(true); }

void ScrollData::SetComponentVisible(Ref<ScrollDataItem> dataItem, bool isVisible)
{
    if (!dataItem || !dataItem->m_ToBeDisplayed)
        return;
    dataItem->m_ToBeDisplayed->SetActiveOfAll(isVisible);
    if (!m_HighlightedItemId.empty() && dataItem->ItemId() == m_HighlightedItemId)
        HighlightData(dataItem);
    else
        UnhighlightData(dataItem);
}

void ScrollData::HighlightItem(const std::string& itemId)
{
    if (itemId.empty() || itemId == m_HighlightedItemId)
        return;
    // The old id has to go first: UnHighlightItem finds the old entry by it and clears it, which
    // would wipe the new one if that were set already.
    UnHighlightItem();
    m_HighlightedItemId = itemId;
    for (const Ref<ScrollDataItem>& item : m_ComponentList)
        if (item->m_ToBeDisplayed && item->m_ToBeDisplayed->IsActive() && item->ItemId() == itemId)
            HighlightData(item);
}

void ScrollData::UnHighlightItem()
{
    if (m_HighlightedItemId.empty())
        return;
    for (const Ref<ScrollDataItem>& item : m_ComponentList)
        if (item->m_ToBeDisplayed && item->m_ToBeDisplayed->IsActive() && item->ItemId() == m_HighlightedItemId)
            UnhighlightData(item);
    // Cleared only after the loop, which still compares with it.
    m_HighlightedItemId.clear();
}

void ScrollData::HighlightData(Ref<ScrollDataItem> dataItem) { dataItem->HighlightItem(true); }
void ScrollData::UnhighlightData(Ref<ScrollDataItem> dataItem) { dataItem->HighlightItem(false); }
}
