#pragma once

#include "engine/Engine.h"

namespace game
{
class ScrollDataItem;

// What a scroll list shows: its entries in order. They are those below its object, or whoever fills the list switches that off.
class ScrollData : public Component
{
    ENGINE_CLASS(ScrollData, Component)

public:
    std::vector<Ref<ScrollDataItem>>& ComponentList() { return m_ComponentList; }
    const std::vector<Ref<ScrollDataItem>>& ComponentList() const { return m_ComponentList; }
    int Count() const { return int(m_ComponentList.size()); }
    // -1, or none, when there is none with this id.
    virtual int GetIndex(std::string_view itemId) const;
    Ref<ScrollDataItem> GetScrollDataItemItemByItemId(std::string_view itemId) const;

    // For lists whose entries change while they are shown; none of the game's do. The end for none. One that is there already is taken out.
    virtual void InsertBefore(Ref<ScrollDataItem> toInsert, Ref<ScrollDataItem> nextItem);
    // The beginning for none. One that is there already moves.
    virtual void InsertAfter(Ref<ScrollDataItem> toInsert, Ref<ScrollDataItem> prevItem);

    // Gathers the entries and hides them all. Once, unless it is forced.
    virtual void Initialization(bool forceInitialized);
    virtual void RefreshComponentList();
    virtual void SetComponentVisible(Ref<ScrollDataItem> dataItem, bool isVisible);

    // Marks the entry of this id, as soon as it is in sight.
    virtual void HighlightItem(const std::string& itemId);
    virtual void UnHighlightItem();
    const std::string& HighlightedItemId() const { return m_HighlightedItemId; }

protected:
    void OnCreate() override { Initialization(false); }
    virtual void FeedComponentList();
    virtual void HighlightData(Ref<ScrollDataItem> dataItem);
    virtual void UnhighlightData(Ref<ScrollDataItem> dataItem);

    std::vector<Ref<ScrollDataItem>> m_ComponentList;
    bool m_AutoFeedComponentList = true;
    // By the names of their objects.
    bool m_SortComponentList = true;

private:
    std::string m_HighlightedItemId;
    bool m_IsInitialized = false;
};
}
