#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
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
    ~WonItemPopIn() override { m_Flight.Kill(); }

    // The object is what the child sees of it, and flies there; it can be none.
    void Start(const std::string& item, Ref<SceneObject> payoffObject, Ref<TrayController> tray, Ref<TrayTabsController> tabs);
    void Update();

private:
    // Seconds until the tray is open, and has scrolled there.
    static constexpr float POP_DELAY = 1;
    static constexpr float SCROLL_VELOCITY = 1500;

    // None when it has no place in the tray.
    Ref<BuilderScrollDataItem> FindDataItem() const;
    void HideAwaited();
    void ScrollToItem();
    void Pop();
    // In so many seconds, and how long it swings then.
    void Appear(float growth, float swing);
    static void ResetGears();

    std::string m_Item;
    Ref<SceneObject> m_PayoffObject;
    Ref<TrayController> m_Tray;
    // Its place in the tray stays empty.
    bool m_IsAwaited = false;
    Timer m_DelayTimer;
    Tween m_Flight;
};
}
