#pragma once

#include "core/notifications/SubjectObserver.h"
#include "game/trains/camera/NavigationCamera.h"

namespace game
{
// The way into driving: tells the engines and the driving camera when the child rides along.
class NavigationHandler : public SubjectObserver
{
    ENGINE_CLASS(NavigationHandler, SubjectObserver)

public:
    static constexpr const char* ACTIVATE_NAVIGATION_MODE_KEY = "ActivateNavigationMode";
    static constexpr const char* DEACTIVATE_NAVIGATION_MODE_KEY = "DeactivateNavigationMode";

    // Engines that were there before the screen hear of it too.
    void Initialize();
    Ref<game::NavigationCamera> GetNavigationCamera() const { return m_NavigationCamera; }

private:
    Ref<game::NavigationCamera> m_NavigationCamera;
};
}
