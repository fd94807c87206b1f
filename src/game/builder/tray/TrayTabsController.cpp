/*
 * Keeps the tray's tabs in step with the tray through three separate states: which tab stands out
 * as open, which are unlocked and so may be seen, and which button ids react to taps. A tap
 * arrives from the toggle group through OnNotify, and the observers that are told of it change the
 * tray. Code that changes tabs itself goes through SwitchToTab, which drives the tray directly.
 * Initialize has to run before taps are heard, since it registers with the toggle group and sets
 * the first locks.
 */
#include "game/builder/tray/TrayTabsController.h"

#include "core/extensions/ListExtensions.h"
#include "core/notifications/Notification.h"
#include "core/touch/TouchBlocker.h"
#include "engine/render/Renderer.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/hints/TapHint.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/CustomToggleButtonGroup.h"
#include "game/builder/tray/TrayController.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "ui/loading/AutoLoader.h"
#include "ui/widgets/buttons/UIPanel.h"
#include "ui/widgets/buttons/UIToggleButton.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(TrayTabsController, m_TabButtonPanels, m_ToggleButtonGroup, m_ToggleButtonsUIPanel, m_ButtonTransforms, m_ButtonAnchors,
              m_TouchBlocker, m_VisualContainer, m_HintLoader, m_AppearingTrainSprite, m_AppearingTrainEndAnchor, m_AppearingTrainSet,
              m_HighLightAppearingTab, m_AppearingTabLight, m_GodLight, m_TabAnchors)

namespace
{
// Local x on phones: the open tab moves from 609 to 590, the others rest at 609.
constexpr float IPHONE_BUTTON_PRESSED_X_LOCAL_POSITION = 590, IPHONE_BUTTON_RELEASED_X_LOCAL_POSITION = 609;
constexpr float IPAD_BUTTON_PRESSED_Z_POSITION = 1, IPAD_BUTTON_UNPRESSED_Z_POSITION = 0;
// Before all other controls.
constexpr float HINT_Z = -300;
}

void TrayTabsController::OnStart()
{
    Super::OnStart();
    // A loader that is already assigned wins; the search below the owner is only a fallback, and
    // without either there is simply no hint.
    if (!m_HintLoader)
        m_HintLoader = Owner()->GetBelow<AutoLoader>(true);
    if (m_HintLoader)
        m_HintLoader->RegisterObserver(this);
}

void TrayTabsController::OnDestroy()
{
    // The tweens are stopped before the base class is torn down, so that none goes on working for
    // a controller that is gone.
    m_AppearingTrainTween.Kill();
    m_AppearingLightTween.Kill();
    m_FadeTweener.Kill();
    m_TabFade.Kill();
    if (m_HintLoader)
        m_HintLoader->UnregisterObserver(this);
    Super::OnDestroy();
}

void TrayTabsController::Initialize(eGridObjectType initialTrayId)
{
    m_ToggleButtonGroup->RegisterObserver(this);
    ShowAsOpen(initialTrayId);
    SetTabTouchBlockerStatus(false);
    if (const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode())
        RegisterObserver(builderMode->GetBuilderCamera());
    if (const Ref<TrayController> tray = ToolProvider::GetTrayController())
    {
        tray->m_OnTrayChanged.AddOnce(this, &TrayTabsController::CheckAndHidePanelOverlap);
        tray->ScrollItemController()->m_OnTabHint.AddOnce(this, &TrayTabsController::OnHintDue);
        tray->ScrollItemController()->m_OnEnginesReturned.AddOnce(this, &TrayTabsController::TrainAppearing);
    }
    // After the tutorial every tab starts unlocked. During it only the initial one does, and the
    // rest wait for UnlockTabPanel. Both lines must come before OpenTabsPanel, which shows panels
    // by these flags.
    m_UnlockedTabPanels.fill(GenericFunctions::IsTutorialOver());
    UnlockTabPanel(initialTrayId);
    OpenTabsPanel();
    AddAllInteractableTabs();
}

// Which is open

void TrayTabsController::ShowAsOpen(eGridObjectType tabId)
{
    // Expects one of the five kinds that have a tab, not NONE or WAGON. TOY, for example, gives
    // button 3, so entry 3 of the list below gets the pressed place and the others the released
    // one.
    const int open = TRAY_ID_TO_BUTTON_ID.at(tabId);
    m_ToggleButtonGroup->SetActiveButton(open);

    const bool isTablet = Global::Device::HasTabletLayout();
    const std::vector<Ref<SceneObject>>& tabs = isTablet ? m_ButtonTransforms : m_ButtonAnchors;
    for (int i = 0; i < int(tabs.size()); ++i)
    {
        if (!tabs[std::size_t(i)])
            continue;
        // Only one axis is replaced, z on tablets and x on phones, so the rest of the placement
        // stays as it was laid out.
        Vector3 place = tabs[std::size_t(i)]->LocalPosition();
        if (isTablet)
            place.z = i == open ? IPAD_BUTTON_PRESSED_Z_POSITION : IPAD_BUTTON_UNPRESSED_Z_POSITION;
        else
            place.x = i == open ? IPHONE_BUTTON_PRESSED_X_LOCAL_POSITION : IPHONE_BUTTON_RELEASED_X_LOCAL_POSITION;
        tabs[std::size_t(i)]->SetLocalPosition(place);
    }
}

// The tab is marked as open even when there is no tray to change. With instant set, refreshSelf
// has no effect.
void TrayTabsController::SwitchToTab(eGridObjectType tabId, bool instant, bool refreshSelf)
{
    ShowAsOpen(tabId);
    const Ref<TrayController> tray = ToolProvider::GetTrayController();
    if (!tray)
        return;
    if (instant)
        tray->ChangeTrayForSkin(tabId);
    else
        tray->ChangeTray(tabId, false, refreshSelf);
    CheckAndHidePanelOverlap(tabId);
}

void TrayTabsController::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    const auto news = arguments.Get<sNotification>();
    if (!news)
        return;
    // A tap that carries no button id counts as button 0, the train tab.
    if (news->Key == CustomToggleButtonGroup::BUTTON_FIRE_KEY)
        OnTabFired(news->Get<int>(0).value_or(0));
    else if (news->Key == AutoLoader::AUTO_LOAD_COMPLETE_KEY && Cast<AutoLoader>(subject) == m_HintLoader)
        m_Hint = m_HintLoader->GeneratedSceneObject()->GetBelow<TapHint>(true);
}

// The id indexes the table directly, so it must lie between 0 and 4. Observers hear of the choice
// before the tab is drawn as open.
void TrayTabsController::OnTabFired(int buttonId)
{
    const eGridObjectType tab = BUTTON_ID_TO_TRAY_ID[buttonId];
    StopHint();
    NotifyObservers(tab);
    ShowAsOpen(tab);
    NotifyObservers(sNotification(Global::EventData::TouchEvents::RESTART_INACTIVITY, Ref(this)));
    // Locks that changed since the last refresh become visible here.
    RefreshTabPanels();
    Global::SFXData::PlayTrayTabSFX(tab);
}

// Null for kinds without a tab, such as WAGON, so callers have to check.
Ref<PemboSprite> TrayTabsController::TabSprite(eGridObjectType tabId) const
{
    const Ref<UIToggleButton> tab =
        TRAY_ID_TO_BUTTON_ID.contains(tabId) ? m_ToggleButtonGroup->ToggleOf(TRAY_ID_TO_BUTTON_ID.at(tabId)) : nullptr;
    return tab ? tab->Get<PemboSprite>() : nullptr;
}

// Which are there

void TrayTabsController::SetUnlocked(eGridObjectType trayType, bool isUnlocked)
{
    // NONE has no button of its own and therefore can stand for all tabs. Other kinds without a
    // tab are ignored.
    if (trayType == eGridObjectType::NONE)
        m_UnlockedTabPanels.fill(isUnlocked);
    else if (TRAY_ID_TO_BUTTON_ID.contains(trayType))
        m_UnlockedTabPanels[std::size_t(TRAY_ID_TO_BUTTON_ID.at(trayType))] = isUnlocked;
}

void TrayTabsController::OpenTabsPanel()
{
    m_ToggleButtonsUIPanel->Show();
    SetTabTouchBlockerStatus(false);
    ShowTabPanels();
}

// The locks are left alone, so opening again brings back the same tabs.
void TrayTabsController::CloseTabsPanel()
{
    m_ToggleButtonsUIPanel->Hide();
    HideTabPanels();
}

void TrayTabsController::ShowTabPanels()
{
    // Locked panels are passed over, not hidden; one that is already on screen needs
    // RefreshTabPanels to go. The flags are read by panel index, so there may be no more than five
    // panels.
    for (std::size_t i = 0; i < m_TabButtonPanels.size(); ++i)
        if (m_UnlockedTabPanels[i])
            m_TabButtonPanels[i]->Show();
}

void TrayTabsController::HideTabPanels()
{
    for (const Ref<UIPanel>& panel : m_TabButtonPanels)
        panel->Hide();
}

void TrayTabsController::RefreshTabPanels()
{
    for (std::size_t i = 0; i < m_TabButtonPanels.size(); ++i)
        m_TabButtonPanels[i]->Toggle(m_UnlockedTabPanels[i]);
}

void TrayTabsController::AddInteractableTabs(eGridObjectType type)
{
    AddIfNewAndValid(m_ToggleButtonGroup->InteractableButtonIds(), TRAY_ID_TO_BUTTON_ID.at(type));
}

void TrayTabsController::RemoveInteractableTabs(eGridObjectType type)
{
    // Changes the group's own list. A tab that is not in it is no error.
    std::erase(m_ToggleButtonGroup->InteractableButtonIds(), TRAY_ID_TO_BUTTON_ID.at(type));
}

void TrayTabsController::AddAllInteractableTabs()
{
    for (const eGridObjectType tab : BUTTON_ID_TO_TRAY_ID)
        AddInteractableTabs(tab);
}

void TrayTabsController::RemoveAllInteractableTabs() { m_ToggleButtonGroup->InteractableButtonIds().clear(); }

void TrayTabsController::SetTabTouchBlockerStatus(bool activate)
{
    if (m_TouchBlocker)
        m_TouchBlocker->Owner()->SetActive(activate);
}

void TrayTabsController::SetVisualActivationStatus(bool isActivate)
{
    // Only showing is refused, hiding always works. The refused request is not remembered, so the
    // caller has to ask again after the sequence.
    if (isActivate && Global::GearPayoffHelper::IsPlayingGearCollectionSequence())
        return;
    m_VisualContainer->SetActive(isActivate);
    if (isActivate)
        ShowTabPanels();
}

float TrayTabsController::GetLongestAnimationDuration() const
{
    // The longest duration counts, not the sum: open panels of 0.3 and 0.5 seconds give 0.5.
    // Hidden ones add nothing, and with all hidden it is 0.
    float longest = m_ToggleButtonsUIPanel->IsHidden() ? 0 : m_ToggleButtonsUIPanel->m_AnimationDuration;
    for (const Ref<UIPanel>& panel : m_TabButtonPanels)
        if (!panel->IsHidden())
            longest = std::max(longest, panel->m_AnimationDuration);
    return longest;
}

// The finger that shows which one to tap

void TrayTabsController::PlayHint(int index)
{
    const Ref<UIToggleButton> tab = m_ToggleButtonGroup->Toggle(index);
    // Until the loader has delivered the hint, this does nothing.
    if (!m_Hint || !tab)
        return;
    // The tab's world position gives x and y; z is replaced to bring the finger in front of the
    // controls.
    const Vector3 place = tab->Owner()->Position();
    m_Hint->Owner()->AttachKeepingWorld(tab->Owner());
    if (m_Hint->Owner()->IsActive())
        m_Hint->StartHint({place.x, place.y, HINT_Z});
}

void TrayTabsController::StopHint()
{
    if (m_Hint)
        m_Hint->StopHint();
}
}
