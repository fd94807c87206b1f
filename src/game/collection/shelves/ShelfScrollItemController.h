#pragma once

#include "core/time/Timer.h"
#include "ui/widgets/lists/ScrollItemController.h"

namespace game
{
class ShelfItem;

// The cabinet of the collection: a shelf for each world, one below the other, without an end. Left alone, it wanders on by itself.
class ShelfScrollItemController : public ScrollItemController
{
    ENGINE_CLASS(ShelfScrollItemController, ScrollItemController)

public:
    ShelfScrollItemController();

    // Once, at the end of the next scroll.
    std::function<void()> m_OnScrollCompleted;

    void Initialize(bool force) override;
    using ScrollItemController::ScrollTo;
    void ScrollTo(float velocity, const std::string& name, bool scrollToClosest, bool ignoreCurrentIndex) override;
    using ScrollItemController::SnapToItem;
    void SnapToItem(const std::string& name) override;
    // Brings the place of an item to the middle of the screen.
    void SnapToShelfItem(const std::string& itemId);

    // By the id or the asset name of an item. Parts stand for their whole. None, or empty, for one that is on no shelf.
    Ref<ShelfItem> GetShelfItemWithRewardedObjectName(const std::string& name) const { return Find(name).m_Item; }
    std::string GetScrollDataIdFromRewardedObjectName(const std::string& name) const { return Find(name).m_DataId; }

    // For testers' keys, each to one shelf.
    void TestScrollToItem0() { TestScrollTo("Obrak"); }
    void TestScrollToItem2() { TestScrollTo("Nobbel"); }
    void TestScrollToItem5() { TestScrollTo("Chuffo"); }
    void TestScrollToItem8() { TestScrollTo("Dummy2"); }

    // Those that only fill the list go.
    void RemoveDummyItems();
    // Whether the shelves wander when nobody touches them.
    void SetAutoScrollTimer(bool start);

    void NotifyObservers(const Value& arguments = {}) override;
    bool OnTouchStart(Ref<ScrollTouchController> touch) override;
    void OnTouchMoved(Ref<ScrollTouchController> touch) override;
    void OnTouchEnd(Ref<ScrollTouchController> touch) override;

protected:
    void OnFrame() override;
    void OnDestroy() override;
    void UpdateContainerImage(int index) override;
    void AdjustItemObjectsColliderSize(Ref<SceneObject> slot, Ref<ScrollDataItem> dataItem) override;

private:
    static constexpr float IDLE_AUTO_SCROLL_WAIT_TIME = 5;
    // Units a second: so slow that everything can still be touched.
    static constexpr float SHELVES_IDLE_SCROLL_SPEED = 75;
    static constexpr float TAP_HINT_TIME = 15;

    struct sPlace
    {
        std::string m_DataId;
        Ref<ShelfItem> m_Item;
    };
    sPlace Find(const std::string& name) const;
    void TestScrollTo(const char* shelf) { ScrollTo(2000, shelf, false, true); }
    void PlaceCenterPoint(const std::string& name);
    Routine SnapToPlace(std::string itemId);
    void StartIdleTimer();
    void OnIdleAutoScrollTimerDone();
    void CountToTapHint();

    Timer m_IdleAutoScrollTimer{IDLE_AUTO_SCROLL_WAIT_TIME};
    bool m_StartIdleTimer = false;
    // Seconds since something was touched.
    float m_TapHintTimer = 0;
};
}
