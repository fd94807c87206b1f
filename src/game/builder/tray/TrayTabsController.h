#pragma once

#include "core/extensions/FixedMap.h"
#include "core/notifications/SubjectObserver.h"
#include "core/time/StoppableRoutine.h"
#include "engine/tween/Tween.h"
#include "game/catalogue/GameEnums.h"

namespace engine
{
class Renderer;
}

namespace game
{
class AutoLoader;
class CustomToggleButtonGroup;
class PemboSprite;
class TapHint;
class TouchBlocker;
class UIPanel;

// The five tabs that choose what lies in the tray. Each can be locked away, and each can rest while it is seen.
//
// Observers hear the kind of things that was chosen, then "RestartInactivity".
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
    static constexpr eGridObjectType BUTTON_ID_TO_TRAY_ID[] = {eGridObjectType::TRAIN, eGridObjectType::TRACK, eGridObjectType::STUNT,
                                                               eGridObjectType::TOY, eGridObjectType::TERRAIN};

    void Initialize(eGridObjectType initialTrayId);
    // As a tap does, but nobody hears of it. Instantly, or the tray slides away and comes back.
    void SwitchToTab(eGridObjectType tabId, bool instant, bool refreshSelf);
    Ref<CustomToggleButtonGroup> ToggleButtonGroup() const { return m_ToggleButtonGroup; }

    void OpenTabsPanel();
    void CloseTabsPanel();
    // Those that are not locked.
    void ShowTabPanels();
    void HideTabPanels();
    void RefreshTabPanels();
    // NONE for all. What is seen changes at the next refresh.
    void UnlockTabPanel(eGridObjectType trayType) { SetUnlocked(trayType, true); }
    void LockTabPanels(eGridObjectType trayType) { SetUnlocked(trayType, false); }
    // Whether they react to taps.
    void AddInteractableTabs(eGridObjectType type);
    void RemoveInteractableTabs(eGridObjectType type);
    void AddAllInteractableTabs();
    void RemoveAllInteractableTabs();
    void SetTabTouchBlockerStatus(bool activate);
    // Not while a gear flies into the bag.
    void SetVisualActivationStatus(bool isActivate);
    // Seconds until all that are open have gone.
    float GetLongestAnimationDuration() const;

    // A finger taps the tab at this place of the list.
    void PlayHint(int index);
    void StopHint();

    // Engines that come back from the board while another tray is open fly into their tab, one after the other.
    void TrainAppearing(const std::vector<std::string>& ids);
    void EndOfTrainAppearing();
    // A tray of a blueprint is complete. At the last one it shines for longer, and then calls.
    void ShowTabBackLight(bool isPayoff, std::function<void()> onPayoffComplete);
    // In a blueprint: the open tab turns clear when a toy is to be placed below it, until another one is open.
    void CheckAndHidePanelOverlap(eGridObjectType tabId);

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    void OnTabFired(int buttonId);
    void OnHintDue(eGridObjectType tab) { PlayHint(TRAY_ID_TO_BUTTON_ID.at(tab)); }
    void ShowAsOpen(eGridObjectType tabId);
    void SetUnlocked(eGridObjectType trayType, bool isUnlocked);
    Ref<PemboSprite> TabSprite(eGridObjectType tabId) const;

    void LaunchAppearingTrain();
    void FlyIntoTab();
    void LightUpTab(Ref<SceneObject> tab);
    void OnTrainAppeared();
    void HideAppearingLights();
    void PlaceTabLight(Ref<SceneObject> parent);
    void OnBackLightGone();

    Routine FadeTabOverToy(eGridObjectType tabId);
    bool CoversToy(eGridObjectType tabId) const;

    // One for each tab, in the order of their ids.
    std::vector<Ref<UIPanel>> m_TabButtonPanels;
    Ref<CustomToggleButtonGroup> m_ToggleButtonGroup;
    Ref<UIPanel> m_ToggleButtonsUIPanel;
    // The open tab stands out: nearer on tablets, further in on phones. Of each tab.
    std::vector<Ref<SceneObject>> m_ButtonTransforms, m_ButtonAnchors;
    Ref<TouchBlocker> m_TouchBlocker;
    // All that is seen of them.
    Ref<SceneObject> m_VisualContainer;
    Ref<AutoLoader> m_HintLoader;

    Ref<PemboSprite> m_AppearingTrainSprite;
    Ref<SceneObject> m_AppearingTrainEndAnchor, m_AppearingTrainSet;
    Ref<Renderer> m_HighLightAppearingTab, m_AppearingTabLight;
    Ref<SceneObject> m_GodLight;
    // Where the light behind each tab goes.
    std::vector<Ref<SceneObject>> m_TabAnchors;

    Ref<TapHint> m_Hint;
    std::array<bool, 5> m_UnlockedTabPanels{};
    // The oldest first.
    std::vector<std::string> m_AppearingTrainIds;
    Tween m_AppearingTrainTween, m_AppearingLightTween, m_FadeTweener, m_TabFade;
    std::function<void()> m_OnPayoffComplete;
    StoppableRoutine m_OverlapCheck;
    eGridObjectType m_CheckedTab = eGridObjectType::NONE;
};
}
