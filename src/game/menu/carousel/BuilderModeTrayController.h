#pragma once

#include "game/menu/carousel/AnchorItemTransformData.h"
#include "game/menu/carousel/BuilderModeTrayDataItem.h"
#include "ui/widgets/lists/ScrollItemController.h"

namespace game
{
class BuilderModeTrayItemContainer;
class MainMenuTrayConfiguration;

// The row of tables in the main menu: the child's own layouts, a place for a new one, and a booklet for each world that can be
// rebuilt. One of them stands in the middle and is the selected one.
//
// BuilderModeTrayController.cpp has which one is selected and how it follows a finger, BuilderModeTrayController.Moving.cpp how it moves by
// itself, BuilderModeTrayController.Contents.cpp what stands on the tables, and what is kept of them.
class BuilderModeTrayController : public ScrollItemController
{
    ENGINE_CLASS(BuilderModeTrayController, ScrollItemController)

public:
    // In which the other tables make way.
    static constexpr float SCROLLER_SPACE_OUT_DURATION = 0.65f;

    // While it moves, with the selected table's id and how far that is from the middle.
    std::function<void(const std::string&, float)> m_OnScrolling;
    // A table has come to stand in the middle.
    Event<std::string> m_OnSnapped;

    void Initialize(bool force) override;
    // All tables anew.
    void PopulateScrollData(bool activateTouchControllerCollider);
    // One in each frame, while something else is shown.
    StartedRoutine PopulateOverFrames();

    // The selected one

    eNotifyState CurrentScrollerState() const { return m_CurrentScrollerState; }
    const std::string& SelectedBuilderModeId() const { return m_SelectedBuilderModeId; }
    std::string SelectedItemId() const;
    BuilderModeTrayDataItem::ItemType SelectedItemType() const;
    Ref<BuilderModeTrayDataItem> SelectedDataItem() const { return m_SelectedDataItem; }
    // Its place in the row.
    Ref<SceneObject> SelectedItem() const;
    Ref<BuilderMode> SelectedBuilderMode() const;
    Ref<Booklet> SelectedBooklet() const;
    // None when there is no such table.
    Ref<BuilderModeTrayDataItem> GetBuildmodeTrayDataItem(std::string_view itemId) const;
    void UpdateSelectedBuilderModeId();

    // Moving

    // The way in: it glides to the layout that was played last.
    void StartScrollingSequence();
    // To one of them, at once or gliding. No finger interferes meanwhile.
    void StartAutoScrollingSequence(const std::string& itemID, bool snapTo);
    void AutoScrollLeft();
    void AutoScrollRight();
    void SnapToItem(int index) override;
    void SnapToItem(const std::string& name) override;
    // All but one make way for the camera that flies to it, and come back.
    void SpaceOutTrayContainers(const std::string& itemId, bool immediate, float duration);
    void ResetSpacedOutTrayContainers(const std::string& itemId, bool immediate, float duration);

    // What is kept

    // The ids of the child's own layouts, the selected one first. Only once the tables are there.
    void SaveBuilderModeData();
    // Gives the selected empty table a layout of its own.
    void CreateNewBuilderMode();
    // Deletes the layout on the selected table; a booklet begins anew.
    void ResetSelectedBuilderMode();

    Ref<Collider> TouchControllerCollider() const { return m_TouchControllerCollider; }
    // From one end of the row to the other.
    float TotalWidth() const { return std::abs(EndClippingPoint()->Position().x - BeginClippingPoint()->Position().x); }
    const AnchorTable& AnchorItemTransformDatas() const { return m_AnchorItemTransformDatas; }
    const AnchorTable& BookletsAnchorItemTransformDatas() const { return m_BookletsAnchorItemTransformDatas; }

    void NotifyObservers(const Value& arguments = {}) override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;
    bool OnTouchStart(Ref<ScrollTouchController> touch) override;
    void OnTouchMoved(Ref<ScrollTouchController> touch) override;
    void OnTouchEnd(Ref<ScrollTouchController> touch) override;
    void ClearScrollController() override;

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnAppPause(bool isPaused) override;
    void OnAppQuit() override;

    void CreateItemContainer(const std::string& name) override;
    // However few there are, each comes to the middle.
    void DetectIsScrollable() override;

private:
    // So many tables away from its goal the row begins to glide.
    static constexpr int INITIAL_SCROLLING_INDEX_OFFSET = 2;
    // So many layouts stand on their tables, those nearest to the selected one. Others wait in their files.
    static constexpr int MOST_LAYOUTS = 5;
    // Places in the row that differ by less are the same.
    static constexpr float SNAP_TOLERANCE = 0.5f;

    // How far the selected table is from the middle, to the right.
    float SelectedOffset() const;
    void SnapToItemWithOffset(int currentIndex);
    void GlideTo(int index);
    void ShowLastPlayed(const std::string& last);
    void OnScrollerStartScrolling();
    void OnScrollerSnappedToItem();
    void OnSnapped(const std::string& itemId);
    void FollowTouch(ScrollTouchController& touch);
    // Tables that nobody sees do nothing.
    void RestHiddenTables();
    // While others come to the middle, layouts come and go, one in each frame.
    void FollowWithLayouts();
    Routine BringNearLayouts();
    Ref<BuilderModeTrayItemContainer> GetCentreContainer(std::string_view itemId);
    template <class Call>
    void ForOtherContainers(std::string_view itemId, Call call);

    // What is still to be decided while the child's layouts are read.
    struct sFilling
    {
        Ref<BuilderModeTrayDataItem> m_Empty;
        std::string m_Missing;
    };
    void ClearData();
    Routine Populate(bool activateTouchControllerCollider, bool isOverFrames);
    void AddLayout(const std::string& id, sFilling& filling);
    void AddPlaceForNew(const sFilling& filling, std::size_t savedCount);
    void AddTutorial(const std::vector<std::string>& saved);
    std::vector<std::pair<std::string, int>> OpenBooklets() const;
    Ref<BuilderModeTrayDataItem> GetDataItem() const;
    Ref<BuilderModeTrayDataItem> CreateDataItem(const std::string& builderModeId);
    Ref<BuilderModeTrayDataItem> CreateDataItemWithBooklet(const std::string& storePackId, int level) const;
    void AddBuilderTrayItem(Ref<BuilderModeTrayDataItem> dataItem);
    std::vector<std::string> PackOrder() const;
    Ref<BuilderModeTrayDataItem> EntryInSelectedSlot() const;

    Ref<Collider> m_TouchControllerCollider;

    Held<MainMenuTrayConfiguration> m_Config;
    AnchorTable m_AnchorItemTransformDatas, m_BookletsAnchorItemTransformDatas;
    std::string m_SelectedBuilderModeId;
    Ref<BuilderModeTrayDataItem> m_SelectedDataItem;
    eNotifyState m_CurrentScrollerState = eNotifyState::ITEM_SELECTED;
    // Behind the child's own layouts.
    int m_FirstCustomMapIndex = 0;
    StartedRoutine m_BringingLayouts;
    // Before, not all is known of the layouts, and nothing of them may be written.
    bool m_IsPopulated = false;
    // Layouts that wait behind the tutorial.
    std::vector<std::string> m_WaitingLayouts;
    // Of the present touch: which place was selected when it began, whether the row stood still then, and whether another has been
    // selected since.
    int m_ScrollStartIndex = 0;
    bool m_WasAtRest = false, m_HasUserScrolled = false;
};
}
