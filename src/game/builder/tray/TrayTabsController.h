#pragma once

#include "core/extensions/FixedMap.h"
#include "core/notifications/SubjectObserver.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
// The five tabs that choose what lies in the tray.
class TrayTabsController : public SubjectObserver
{
    ENGINE_CLASS(TrayTabsController, SubjectObserver)

public:
    static constexpr auto TRAY_ID_TO_BUTTON_ID = MakeFixedMap<eGridObjectType, int>({
        {eGridObjectType::TRAIN, 0},
        {eGridObjectType::TRACK, 1},
        {eGridObjectType::STUNT, 2},
        {eGridObjectType::TOY, 3},
        {eGridObjectType::TERRAIN, 4},
    });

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
