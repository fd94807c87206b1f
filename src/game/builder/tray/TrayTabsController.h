#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
enum class eGridObjectType;

// The five tabs that choose what lies in the tray.
class TrayTabsController : public SubjectObserver
{
    ENGINE_CLASS(TrayTabsController, SubjectObserver)

public:
    void Initialize([[maybe_unused]] eGridObjectType initialTrayId) {}
    void SwitchToTab([[maybe_unused]] eGridObjectType tabId, [[maybe_unused]] bool instant, [[maybe_unused]] bool refreshSelf) {}
    void OpenTabsPanel() {}
    void CloseTabsPanel() {}
    void ShowTabPanels() {}
    void HideTabPanels() {}
    void RefreshTabPanels() {}
    // NONE for all.
    void UnlockTabPanel([[maybe_unused]] eGridObjectType trayType) {}
    void LockTabPanels([[maybe_unused]] eGridObjectType trayType) {}
    // Whether they react to taps.
    void AddInteractableTabs([[maybe_unused]] eGridObjectType type) {}
    void RemoveInteractableTabs([[maybe_unused]] eGridObjectType type) {}
    void AddAllInteractableTabs() {}
    void RemoveAllInteractableTabs() {}
    void SetTabTouchBlockerStatus([[maybe_unused]] bool activate) {}
    void SetVisualActivationStatus([[maybe_unused]] bool isActivate) {}
    float GetLongestAnimationDuration() const { return 0; }
    void PlayHint([[maybe_unused]] int index) {}
    void StopHint() {}
    // Engines that come back from the board.
    void TrainAppearing([[maybe_unused]] const std::vector<std::string>& ids) {}
    void EndOfTrainAppearing() {}
};
}
