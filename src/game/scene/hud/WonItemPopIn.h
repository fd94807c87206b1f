#pragma once

#include "core/time/Timer.h"
#include "engine/tween/Sequence.h"

namespace game
{
class BuilderScrollDataItem;
class TrayController;
class TrayTabsController;

// What was won comes into its tray: the tray opens there, and the picture of the thing pops up among the others.
class WonItemPopIn : public Object
{
public:
    WonItemPopIn();
    ~WonItemPopIn() override { m_Animation.Kill(); }

    // The object is what the child sees of it, and flies there; it can be none.
    void Start(const std::string& item, Ref<SceneObject> payoffObject, Ref<TrayController> tray, Ref<TrayTabsController> tabs);
    void Update() { m_DelayTimer.Update(); }

private:
    // Seconds until the tray is open, and has scrolled there.
    static constexpr float POP_DELAY = 1;
    static constexpr float SCROLL_VELOCITY = 1500;

    Ref<BuilderScrollDataItem> FindDataItem() const;
    void ShowIcon(float alpha);
    void ScrollToItem();
    void Pop();
    void FlyIntoIcon(const Sequence& animation) const;
    static void ResetGears();

    std::string m_Item;
    Ref<SceneObject> m_PayoffObject;
    Ref<TrayController> m_Tray;
    Ref<BuilderScrollDataItem> m_DataItem;
    Vector3 m_IconScale{1, 1, 1};
    Timer m_DelayTimer;
    Sequence m_Animation;
};
}
