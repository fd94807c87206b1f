/*
 * Passes button presses to one listener each and decides which panels suit the selected item.
 * Initialize comes first: it registers the controller, connects the buttons and marks the panels
 * as hidden. ShowPanels and HidePanels then share m_IsHidden, which spares the settings,
 * collection and arrow panels a repeated Show, while the play, new-layout and bomb controls are
 * chosen afresh for each selection.
 */
#include "game/menu/view/MainMenuUIController.h"

#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/hints/ButtonGlowHint.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/Marketing.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/menu/MainMenuTelemetry.h"
#include "game/menu/view/BombDeletionBehaviour.h"
#include "game/menu/view/MainMenuView.h"
#include "game/menu/view/NewGridButtonController.h"
#include "game/menu/view/UIScaleButtonPanel.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
ENGINE_FIELDS(MainMenuUIController, m_PlayButtonPanel, m_PlayButton, m_NewGridButtonController, m_BombDeletionBehaviour, m_BombButtonPanel,
              m_SettingsPanel, m_SettingsButton, m_CollectionPanel, m_CollectionButton, m_CollectionNewItemEffect, m_SubmissionButtonPanel,
              m_AutoScrollLeft, m_AutoScrollRight, m_BackPanel, m_BackButton, m_Darken)

namespace
{
void Call(const std::function<void()>& listener)
{
    // The copy keeps the function alive if the listener replaces itself during the call.
    if (const auto call = listener)
        call();
}

// On a card that lies above the menu, the arrows mean something else.
bool IsMainMenuInFront() { return !FlowManager::IsInstanceNull() && Cast<MainMenuView>(FlowManager::Instance()->CurrentView()); }
}

void MainMenuUIController::OnDestroy()
{
    // Another controller may have registered since; its entry must stay.
    if (ToolProvider::GetMainMenuUIController() == this)
        ToolProvider::SetMainMenuUiController({});
}

void MainMenuUIController::Initialize()
{
    ToolProvider::SetMainMenuUiController(this);
    m_PlayButton->SetActive(true);
    m_BombDeletionBehaviour->Initialize();

    const std::pair<Ref<UIButton>, void (MainMenuUIController::*)()> buttons[] = {
        {m_PlayButton, &MainMenuUIController::OnPlayButtonFired},
        {m_NewGridButtonController->Button(), &MainMenuUIController::OnNewButtonFired},
        {m_SettingsButton, &MainMenuUIController::OnSettingsButtonFired},
        {m_CollectionButton, &MainMenuUIController::OnCollectionButtonFired},
        {m_AutoScrollLeft, &MainMenuUIController::OnAutoScrollLeftButtonFired},
        {m_AutoScrollRight, &MainMenuUIController::OnAutoScrollRightButtonFired},
        {m_BackButton, &MainMenuUIController::OnBackButtonFired},
    };
    // Optional buttons, such as the back button, may be null and are left out.
    for (const auto& [button, handler] : buttons)
        if (button)
            button->ButtonFiredResponse.AddOnce(this, handler);

    // Counts as hidden, so that the first ShowPanels after the tutorial also shows the shared
    // panels. Until then an unforced HidePanels returns at once.
    m_IsHidden = true;
    // The glow depends on whether anything is stored under the key for new items; an absent entry
    // reads as empty and stops it.
    if (SaveManager::Instance()->Load(GameConstants::NEW_ITEMS_IN_COLLECTION_KEY, "").empty())
        m_CollectionNewItemEffect->StopEffect();
    else
        m_CollectionNewItemEffect->PlayEffect();
}

// What is shown

bool MainMenuUIController::IsPlayable(const std::string& id)
{
    const Ref<BuilderMode> layout = ToolProvider::GetBuilderMode(id);
    // The null check on the layout has to come before its board is read. A layout that exists but
    // has an empty board isn't playable, and so gets the button for a new one.
    return id != GameConstants::EMPTY_BUILDER_ID && GridLoader::DoesBuilderModeIdExist(id, false) && layout &&
           !layout->SnapGridObjects().empty();
}

void MainMenuUIController::HidePanels(bool builderModeRelatedOnly, bool forceHideHubButton)
{
    // The flag is also set when just the table's own panels were hidden. Force is then needed to
    // hide the rest: after HidePanels(true, false), a call with (false, false) changes nothing,
    // but (false, true) goes through.
    if (m_IsHidden && !forceHideHubButton)
        return;
    m_IsHidden = true;
    m_PlayButtonPanel->Hide();
    m_NewGridButtonController->Hide();
    HideBomb();
    HideBack();
    if (builderModeRelatedOnly)
        return;
    for (const Ref<UIPanel>& panel : {m_SettingsPanel, m_CollectionPanel, m_SubmissionButtonPanel})
        panel->Hide();
    Marketing::HideHubButton();
}

void MainMenuUIController::ShowPanels(const std::string& selectedItemId, ItemType selectedItemType, bool isBookletAndAlreadyOpened)
{
    if (!GenericFunctions::IsTutorialOver())
        return;
    HideBack();
    // A booklet that was still closed gets its play button after 1 s, when it has opened; one
    // already open gets it without delay.
    if (selectedItemType == ItemType::BOOKLET)
        ShowPlayButton(selectedItemId, isBookletAndAlreadyOpened ? 0 : BOOKLET_OPENING_DURATION);
    else if (selectedItemType == ItemType::BUILDER_MODE && IsPlayable(selectedItemId))
        ShowPlayButton(selectedItemId, 0);
    else if (selectedItemType == ItemType::BUILDER_MODE)
        ShowNewGridButton();
    // Asked for on each call, even when the other panels are already there.
    Marketing::ShowHubButton(GameConstants::HUB_BUTTON_MAIN_MENU_LOCATION);
    // The exchange clears the flag and tells whether the shared panels had been hidden; if not,
    // they need no second Show.
    if (!std::exchange(m_IsHidden, false))
        return;
    for (const Ref<UIPanel>& panel : {m_SettingsPanel, m_CollectionPanel, m_SubmissionButtonPanel})
        panel->Show();
}

void MainMenuUIController::ShowPlayButton(const std::string& builderModeId, float delay)
{
    m_PlayButtonPanel->Show(0.5f, delay);
    m_NewGridButtonController->Hide();
    // Booklet layouts are recognised by the blueprint base id anywhere within their own id.
    const bool isBlueprint = builderModeId.find(Global::Blueprints::BlueprintBaseID) != std::string::npos;
    // One that was never begun can't begin anew.
    if (isBlueprint && (!GridLoader::DoesBuilderModeIdExist(builderModeId, true) || !ToolProvider::GetBuilderMode(builderModeId)))
        return HideBomb();
    m_BombButtonPanel->Show();
    // The bomb has to follow the selection, or holding it would concern the layout assigned
    // before.
    m_BombDeletionBehaviour->AssignBuilderMode(builderModeId);
}

void MainMenuUIController::ShowNewGridButton()
{
    m_NewGridButtonController->Show();
    m_PlayButtonPanel->Hide();
    HideBomb();
}

void MainMenuUIController::HideBomb()
{
    // Hiding the panel goes together with resetting the wick, so the bomb starts afresh when it is
    // next shown.
    m_BombButtonPanel->Hide();
    m_BombDeletionBehaviour->ResetBombWick();
}

void MainMenuUIController::HideBack()
{
    if (m_BackPanel)
        m_BackPanel->Hide();
}

void MainMenuUIController::SetDarken(bool isVisible)
{
    if (m_Darken)
        m_Darken->SetActive(isVisible);
}

bool MainMenuUIController::IsBombPanelShown() const { return !m_BombButtonPanel->IsHidden(); }

void MainMenuUIController::SetArrows(bool isLeftFree, bool isRightFree)
{
    // Sets an arrow just when its state changes, so this may be called repeatedly with the same
    // values.
    for (const auto& [arrow, isFree] : {std::pair(m_AutoScrollLeft, isLeftFree), std::pair(m_AutoScrollRight, isRightFree)})
        if (arrow->IsEnabled() != isFree)
            arrow->SetEnabled(isFree);
}

// Presses

void MainMenuUIController::OnPlayButtonFired() { Call(m_OnPlayButtonFired); }
void MainMenuUIController::OnNewButtonFired() { Call(m_OnNewButtonFired); }
void MainMenuUIController::OnSettingsButtonFired() { Call(m_OnSettingsButtonFired); }
void MainMenuUIController::OnCollectionButtonFired() { Call(m_OnCollectionButtonFired); }
void MainMenuUIController::OnBackButtonFired() { Call(m_OnBackButtonFired); }
void MainMenuUIController::OnPlayBluePrintFired() { Call(m_OnPlayBluePrintFired); }

void MainMenuUIController::OnAutoScrollLeftButtonFired()
{
    // Behind a card, the press neither scrolls the tables nor counts as scrolling in the
    // telemetry.
    if (!IsMainMenuInFront())
        return;
    Call(m_OnAutoScrollLeftButtonfired);
    MainMenuTelemetry::OnUserScrolled();
}

void MainMenuUIController::OnAutoScrollRightButtonFired()
{
    if (!IsMainMenuInFront())
        return;
    Call(m_OnAutoScrollRightButtonfired);
    MainMenuTelemetry::OnUserScrolled();
}

void MainMenuUIController::OnBagMoveDone()
{
    // Set before the collection is opened, so that the listener already finds the reward marked.
    WinnableObjectManager::Instance()->SetIsWinningBlueprintReward(true);
    OnCollectionButtonFired();
}
}
