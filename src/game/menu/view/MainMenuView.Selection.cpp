// What happens when the tables of the main menu move, come to rest, and are left alone.

#include "game/menu/view/MainMenuView.h"

#include "ads/MainMenuMarketing.h"
#include "audio/PlaySound.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "game/builder/BuilderMode.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/Marketing.h"
#include "game/catalogue/VOController.h"
#include "game/menu/booklets/Booklet.h"
#include "game/menu/carousel/BuilderModeTrayController.h"
#include "game/menu/carousel/BuilderTrayHighlights.h"
#include "game/menu/view/FtuxChuffoBehaviour.h"
#include "game/menu/view/MainMenuUIController.h"
#include "ui/flow/FlowManager.h"
#include "ui/links/DeepLink.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
using ItemType = BuilderModeTrayDataItem::ItemType;
using Global::Blueprints;

namespace
{
// Registered when the program starts; the link calls SelectPack, which just notes the wish for the
// menu to pick up.
const DeepLink s_SelectMainMenuPack("pembo://SELECT_MAIN_MENU_PACK", "SelectMainMenuPack", &MainMenuView::SelectPack);
PerRun<std::string> s_LinkedBooklet;
}

// The menu goes there as soon as it can. A child that plays is left in peace: then it opens there the next time.
void MainMenuView::SelectPack(const std::string& pack)
{
    // A pack is opened at its first booklet. The check comes before the assignment, so an unknown
    // pack throws and leaves an earlier wish as it was.
    const std::string booklet = Blueprints::MakeId(pack, 1);
    if (!Blueprints::Contains(booklet))
        throw std::invalid_argument("there is no world \"" + pack + '"');
    *s_LinkedBooklet = booklet;
}

// Taking the wish also clears it, so one link moves the menu once. Empty means that there is none.
std::string MainMenuView::TakeLinkedBooklet() { return std::exchange(*s_LinkedBooklet, {}); }

// Moving

void MainMenuView::OnScrolling(const std::string& itemId, float distance)
{
    // Restarts the wait for a hint, but doesn't begin one where no timer runs.
    if (m_MainMenuInactiveTimer.IsStarted())
        m_MainMenuInactiveTimer.Restart();
    // The steps below run once per movement; OnSettled clears the flag again.
    if (m_StartScrolling)
        return;
    // A little may be a finger that only rests there.
    bool isMoving = distance > SELECTED_ITEM_TO_CENTER_THRESHOLD;
    // The first call notes the item under the finger. Later ones count as movement if the distance
    // is beyond the threshold or the item has changed, even when the new one is already near the
    // centre. An id that contains the noted one still counts as the same item.
    if (m_InitialSelectedItemIdOnScrolling.empty())
        m_InitialSelectedItemIdOnScrolling = itemId;
    else
        isMoving |= itemId.find(m_InitialSelectedItemIdOnScrolling) == std::string::npos;
    if (!isMoving)
        return;

    // A table that has just snapped must not bring its panels up once the next movement has begun.
    CancelSettling();
    if (m_BuilderTrayHighlights)
        m_BuilderTrayHighlights->Stop();
    m_StartScrolling = true;
    m_InitialSelectedItemIdOnScrolling.clear();
    m_MainMenuUIController->HidePanels(true, false);
    if (const Ref<Booklet> booklet = m_BuilderModeTrayScrollController->SelectedBooklet())
        booklet->Close();
}

void MainMenuView::OnSettled(std::string itemId)
{
    if (m_MainMenuInactiveTimer.IsStarted())
        m_MainMenuInactiveTimer.Restart();
    // Without a movement before it, a settling does nothing. That lets OnFocusGain call this
    // freely without repeating the sound or the timer.
    if (!std::exchange(m_StartScrolling, false))
        return;
    ActivateBuilderTrayHighlight();
    m_InitialSelectedItemIdOnScrolling.clear();
    CancelSettling();
    // Listeners hear of the new table at once, while panels and voice wait for the timer below.
    m_OnScrollerSnapped.Raise(itemId);
    m_SnappedBuilderId = itemId;
    // Set after CancelSettling, which empties the callback.
    m_OnSnappedTimer.m_OnDone = [this] { OnSnappedTimerDone(); };
    m_OnSnappedTimer.Start(SNAPPED_WAIT_TIME);
    PlaySound("QVBX_MM_TraySnap");
}

void MainMenuView::CancelSettling()
{
    m_OnSnappedTimer.Stop();
    m_OnSnappedTimer.m_OnDone = {};
}

void MainMenuView::OnSnappedTimerDone()
{
    m_Marketing->TryShowInterstitial();
    const Ref<Booklet> booklet = m_BuilderModeTrayScrollController->SelectedBooklet();
    // Has to be read before the booklet is told to open: ShowPanels uses it to choose whether the
    // play button waits for the opening.
    const bool wasOpen = booklet && booklet->IsOpen();
    if (booklet)
        booklet->Open(false);
    m_MainMenuUIController->ShowPanels(m_SnappedBuilderId, m_BuilderModeTrayScrollController->SelectedItemType(), wasOpen);
    *Global::FTUXData::FTUX_FINISHED_THIS_GAME_SESSION = false;
    // Before the end of the tutorial ShowPanels shows nothing, and the train's ride takes the
    // place of the explanation.
    if (GenericFunctions::IsTutorialOver())
        ExplainOnce(m_SnappedBuilderId);
    else
        m_FtuxChuffoBehaviour->StartTransitionSequence();
}

// Each kind of table in its turn.
void MainMenuView::ExplainOnce(const std::string& itemId) const
{
    using Global::VOData;
    const bool isBooklet = m_BuilderModeTrayScrollController->SelectedItemType() == ItemType::BOOKLET;
    // The exchange reads the flag and sets it in one step, so the line is spoken the first time
    // this is reached and not again while the flag stays set.
    if (isBooklet && !std::exchange(*VOData::MAIN_MENU_BLUEPRINT_VO_PLAYED, true))
        VOController::PlayVoiceOver("BLUEPRINT_BOOK_EXPLANATION_A");
    else if (!isBooklet && !MainMenuUIController::IsPlayable(itemId))
    {
        // Nested rather than joined to the condition above: otherwise an empty table whose line
        // was already spoken would fall through to the one for saved layouts.
        if (!std::exchange(*VOData::MAIN_MENU_EMPTY_GRID_VO_PLAYED, true))
            VOController::PlayVoiceOver("MAIN_MENU_CHOOSE_MAP_INACTIVE_B");
    }
    else if (!std::exchange(*VOData::MAIN_MENU_SAVED_MAP_VO_PLAYED, true))
        VOController::PlayVoiceOver("MAIN_MENU_CHOOSE_MAP_INACTIVE");
}

void MainMenuView::ActivateBuilderTrayHighlight()
{
    const Ref<BuilderModeTrayDataItem> entry = m_BuilderModeTrayScrollController->SelectedDataItem();
    if (!m_BuilderTrayHighlights || !entry || !entry->TableTransform())
        return;
    // The highlight moves under the selected table, and its local values are then reset so that it
    // lies exactly on it.
    m_BuilderTrayHighlights->Owner()->AttachKeepingLocal(entry->TableTransform());
    ResetLocalValues(m_BuilderTrayHighlights->Owner());
    m_BuilderTrayHighlights->Activate(entry->DataItemType() == ItemType::BOOKLET);
}

// Left alone

void MainMenuView::StartInactiveTimer(float seconds)
{
    m_MainMenuInactiveTimer.Stop();
    m_MainMenuInactiveTimer.m_OnDone = [this] { OnInactiveHintTimerDone(); };
    m_MainMenuInactiveTimer.Start(seconds);
}

void MainMenuView::OnInactiveHintTimerDone()
{
    constexpr float AFTER_A_HINT = 25;
    const bool isBehindCard = State() == eStateId::FOCUS_LOSING || State() == eStateId::FOCUS_LOST;
    // No hint behind a card, over another voice or at a table that isn't a layout; the full wait
    // begins again instead.
    if (isBehindCard || VOController::IsPlaying() || m_BuilderModeTrayScrollController->SelectedItemType() != ItemType::BUILDER_MODE)
        return StartInactiveTimer(MAIN_MENU_INACTIVE_HINT_TIME);
    // With the bomb in view, about half of the hints speak of it; the others depend on whether the
    // layout is playable.
    if (m_MainMenuUIController->IsBombPanelShown() && GlobalRandom().Float() > 0.5f)
        VOController::PlayVoiceOver("BOMB_PROMPT_HINT");
    else if (!MainMenuUIController::IsPlayable(m_BuilderModeTrayScrollController->SelectedItemId()))
        VOController::PlayVoiceOver("MAIN_MENU_CHOOSE_MAP_INACTIVE_B");
    else
        VOController::PlayVoiceOver("MAIN_MENU_CHOOSE_MAP_INACTIVE");
    // The timer is started anew after each hint, so hints go on as long as the menu is left alone.
    StartInactiveTimer(AFTER_A_HINT);
}

// Held still

void MainMenuView::SetTouchController(bool isEnabled)
{
    m_SettingsButton->SetActive(isEnabled);
    m_SettingsButtonVisuals->SetActive(isEnabled);
    // Switching off the collider keeps touches from the tables, while the tables themselves stay
    // visible.
    m_BuilderModeTrayScrollController->TouchControllerCollider()->SetEnabled(isEnabled);
}

Routine MainMenuView::DeletionTriggered()
{
    EnableTouchController();
    m_InitialSelectedItemIdOnScrolling.clear();
    // The selected layout is reset before the panels are hidden and the wait begins, so the loop
    // below watches what has taken its place.
    m_BuilderModeTrayScrollController->ResetSelectedBuilderMode();
    m_MainMenuUIController->HidePanels(true, false);
    const auto isLoading = [this]
    {
        const Ref<BuilderMode> layout = m_BuilderModeTrayScrollController->SelectedBuilderMode();
        return layout && !layout->IsVisualLoaded();
    };
    // Waits at least one frame before it first looks. A missing layout counts as ready, so the
    // panels come back even if there is nothing to load.
    do
        co_yield NextFrame();
    while (isLoading());
    ShowPanels();
}

void MainMenuView::OnHubButtonTapped()
{
    // While this is set, OnFocusGain leaves the panels hidden.
    m_HubButtonFired = true;
    DisableTouchController();
}

void MainMenuView::OnHubButtonFinished()
{
    m_HubButtonFired = false;
    EnableTouchController();
}

// Behind other screens

void MainMenuView::OnFocusLost()
{
    // Cards, behind which the menu stays as it is.
    static constexpr std::string_view CARDS[] = {
        GameConstants::AGE_GATE_POPUP_KEY,
        GameConstants::GO_TO_MORE_APPS_KEY,
        GameConstants::GO_TO_CHART_BOOST_AGE_GATE_KEY,
        GameConstants::GO_TO_CHART_BOOST_PARENT_KEY,
        GameConstants::GO_TO_DIALOG_PROMPT_KEY,
        "GO_TO_MORE_APPS_BUTTON_VERIFICATION",
        "GO_TO_USER_INTEREST_POPUP",
    };
    Super::OnFocusLost();
    // Behind these cards neither timer starts, and a table that has just snapped may still finish
    // settling.
    if (std::ranges::find(CARDS, FlowManager::Instance()->LastUsedActionKey) != std::end(CARDS))
        return;
    if (!GenericFunctions::IsAndroidLowEnd())
        m_DeactivatePerspectiveCameraTimer.Start(0.15f);
    // Menu parts are switched off with a delay, so a short absence, ended by OnFocusGain, leaves
    // them running.
    m_DeactivateBuilderModeTrayScrollController.Start(1.5f);
    // Panels and voice must not come up behind the other screen; OnFocusGain shows the panels
    // afterwards.
    CancelSettling();
    m_InitialSelectedItemIdOnScrolling.clear();
}

void MainMenuView::OnFocusGain()
{
    Super::OnFocusGain();
    // Stopped before the objects are switched on, or a timer still running could switch them off
    // again.
    m_DeactivatePerspectiveCameraTimer.Stop();
    m_DeactivateBuilderModeTrayScrollController.Stop();
    Marketing::ShowHubButton(GameConstants::HUB_BUTTON_MAIN_MENU_LOCATION);
    m_PerspectiveCamera->Owner()->SetActive(true);
    m_BuilderModeTrayScrollController->Owner()->SetActive(true);
    if (const Ref<SceneObject> selected = m_BuilderModeTrayScrollController->SelectedItem())
        selected->SetActive(true);
    // Those that still move settle when they have arrived.
    if (!m_BuilderModeTrayScrollController->IsScrolling())
        OnSettled(m_BuilderModeTrayScrollController->SelectedBuilderModeId());
    if (!m_HubButtonFired)
        ShowPanels();
}

// Parents have answered for the settings.
void MainMenuView::GainFocus(const Parameters& parameters)
{
    Super::GainFocus(parameters);
    // The flag is cleared whatever screen the menu returns from, so an old press can't open the
    // settings on a later visit.
    if (!std::exchange(m_SettingsButtonFired, false) || !IsComingFrom(GameConstants::AGE_GATE_SCENE_KEY))
        return;
    const auto says = [&](const char* key) { return parameters.Get(key, std::string()) == "SUCCESS"; };
    // Success may be reported in two ways: as RESULT, or as ACTION when PARAMETER is there too.
    // Anything else leaves the menu as it is.
    if (!says("RESULT") && !(GetParameter("PARAMETER") && says("ACTION")))
        return;
    // Forced, since the table's own panels may already be hidden, and then an unforced call would
    // leave the others showing.
    m_MainMenuUIController->HidePanels(false, true);
    FlowManager::Instance()->TriggerAction(GameConstants::GO_TO_SETTINGS);
}
}
