/*
 * Runs the drawer as a set of states. Screens, the player, a timer and the internet ask for a
 * state, and ChangeState turns it into showing or hiding the tray. Init has to come before Enable,
 * which uses the tray without asking whether it is there. OnFrame moves the row and opens a closed
 * drawer after a while, held back by the two pause flags that the other methods set. An open
 * drawer is reported with ReportClosing before its state changes, because hiding empties the list
 * of tapped games.
 */
#include "news/drawer/CrossPromoController.h"

#include "core/log/Depembo.h"
#include "device/PemboInternetReachability.h"
#include "device/Utils.h"
#include "news/drawer/CrossPromoDrawer.h"
#include "news/drawer/CrossPromoItem.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetry.h"
#include "ui/widgets/lists/MomentumScrollBehaviour.h"
#include "ui/widgets/lists/ScrollItemController.h"

namespace game
{
ENGINE_FIELDS(CrossPromoController, m_ScrollItemController, m_ScrollSpeed, m_ScrollTouchController)

namespace
{
const CrossPromoRules& Rules() { return CrossPromoDrawer::Instance()->Rules(); }

// The starts or rounds by which a screen goes.
int CountFor(const CrossPromoLocation& location)
{
    // Only GAME_LOOPS goes by rounds; any other type goes by launches.
    const bool countsLoops = location.FrequencyCountType == CrossPromoLocation::FrequencyType::GAME_LOOPS;
    return SaveManager::Instance()->Load(countsLoops ? CrossPromoDrawer::GAME_LOOPS_COUNT_KEY : CrossPromoDrawer::LAUNCH_COUNT_KEY, 0);
}
}

// Every later scale starts from this first padding, so scales don't pile up: 10 at scale 2 and
// then at scale 3 gives 30, not 60.
void CrossPromoController::OnCreate() { m_InitialScrollItemPadding = m_ScrollItemController->FixedPadding(); }

void CrossPromoController::OnStart()
{
    m_ScrollItemController->SetScrollVelocity(m_ScrollSpeed);
    PemboInternetReachability::Instance()->RegisterCallback(this, &CrossPromoController::OnInternetReachabilityChanged);
}

void CrossPromoController::Init(Ref<CrossPromoUI> tray)
{
    // Kept before the download is asked for, since its answer may reset the row, and that asks the
    // tray whether it is visible.
    m_CrossPromoUI = tray;
    tray->TrayScaleChange.Add(this, &CrossPromoController::OnTrayScaleChange);
    tray->Visible.Add(this, &CrossPromoController::OnVisible);
    tray->Invisible.Add(this, &CrossPromoController::OnInvisible);
    tray->TrayButtonFired.Add(this, &CrossPromoController::OnTrayButtonFired);
    tray->HideButtonFired.Add(this, &CrossPromoController::OnHideButtonFired);
    DownloadTextures();
}

// Screens

CrossPromoLocation* CrossPromoController::CurrentLocation() const
{
    // The name outlives Disable, so the flag decides whether it still counts.
    return m_IsActive ? CrossPromoDrawer::Instance()->Configuration()->FindLocation(m_CurrentLocationName) : nullptr;
}

void CrossPromoController::Enable(const std::string& name, Ref<CrossPromoConfiguration> configuration)
{
    // An unknown name returns before anything has changed, and the screen that was enabled stays
    // so.
    CrossPromoLocation* const location = configuration->FindLocation(name);
    if (!location)
        return Depembo::LogError(DEPEMBO_KEY, "Location '" + name +
                                                  "' was triggered to be Enabled but that location was not found in the CrossPromo.json");
    if (m_IsActive && name == m_CurrentLocationName)
        return Depembo::LogError(DEPEMBO_KEY,
                                 "Location '" + name +
                                     "' has already been Enabled and another Enable on this location was attempted. Make sure to "
                                     "call Disable() before trying to Enable another location.");
    if (m_IsActive)
    {
        const std::string& before = m_CurrentLocationName;
        Depembo::LogWarning(DEPEMBO_KEY, "Location '" + before + "' has already been Enabled and an Enable on location " + name +
                                             " was attempted. Calling Disable() on Location '" + before +
                                             "'. Make sure to Disable a location before Enabling another.");
        Disable();
    }
    else if (!location->Enabled)
        return Disable();

    // Flag and name must both be set before IsHiddenHere is asked below, as it finds the screen
    // through them.
    m_IsActive = true;
    m_CurrentLocationName = name;
    m_CrossPromoUI->SetToAnchor(location->TrayOrientation);
    if (!location->TrayIsAvailable())
        return;
    // Counted before the internet is looked at, so a visit without it counts too. In that case the
    // tray button comes later, with OnInternetReachabilityChanged.
    ++location->CurrentCountTrayWasAvailable;
    if (!PemboInternetReachability::Instance()->IsInternetReachable())
        return;
    m_PauseAutoOpen = IsHiddenHere();
    StartAtLocation(*location);
}

bool CrossPromoController::IsHiddenHere() const
{
    const CrossPromoLocation* const location = CurrentLocation();
    return location && location->StartsHidden(CountFor(*location));
}

// Between its limits it stays as it is, unless its turn has come.
void CrossPromoController::StartAtLocation(CrossPromoLocation& location)
{
    const int count = CountFor(location);
    // Hidden is asked before closed, and closed before open, so the more reserved answer wins
    // where several hold.
    if (location.StartsHidden(count))
        ChangeState(eState::HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON);
    else if (location.StartsClosed(count))
        ChangeState(eState::HIDE_WITH_TRAY_BUTTON);
    else if (location.StartsOpen(count))
    {
        // Counts only openings by the screen's own limits, not those by the player or the timer.
        ++location.CurrentCountTrayStartedOpen;
        Open(eTelemetryOpenReason::startOpen);
    }
}

void CrossPromoController::Disable()
{
    // UpdateAutoOpen doesn't look at m_IsActive, so this pause is what keeps a disabled drawer
    // from opening by itself.
    m_PauseAutoOpen = true;
    m_IsActive = false;
    // There may be no tray yet. One that is out of sight is made visible again, so the next screen
    // doesn't inherit that.
    if (m_CrossPromoUI && !m_CrossPromoUI->IsVisible())
        m_CrossPromoUI->SetVisible(true, true);
    if (m_State == eState::SHOW)
        ReportClosing(eTelemetryCloseReason::automatic);
    ChangeState(eState::HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON);
    if (!Rules().DestroyCrossPromoOnDisable)
        return;
    // This one hangs below it.
    Destroy(CrossPromoDrawer::Instance()->Owner());
}

// Opening and closing

void CrossPromoController::ChangeState(eState state, bool force)
{
    // Asking for the same state again does nothing, so the tray isn't hidden twice and the closing
    // isn't raised twice. Force repeats it when the content or the sight of the tray has changed.
    if (state == m_State && !force)
        return;
    // Set even if Show then turns back for lack of content. OnContentChanged relies on that to
    // show the drawer once games arrive.
    m_State = state;
    if (state == eState::SHOW)
        Show();
    else
        Hide(state == eState::HIDE_IMMEDIATE_WITH_TRAY_BUTTON || state == eState::HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON,
             state == eState::HIDE_WITHOUT_TRAY_BUTTON || state == eState::HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON);
}

void CrossPromoController::Show()
{
    if (!TrayHasContent())
        return;
    // Hide leaves the pause on, so each showing has to set it anew from the rules.
    m_PauseScrolling = !Rules().AutoScrollingEnabled;
    if (m_PauseScrolling)
        StopScrolling();
    m_CrossPromoUI->Show();
}

void CrossPromoController::Hide(bool hideImmediately, bool hideTrayButton)
{
    // The wait for opening by itself starts again with each hiding.
    m_AutoOpenTimer = 0;
    StopScrolling();
    m_PauseScrolling = true;
    if (m_CrossPromoUI)
        m_CrossPromoUI->Hide(hideImmediately, hideTrayButton, TrayHasContent());
    // The list is emptied before the listeners are called, so taps of a next opening never mix
    // with these.
    OnCrossPromoControllerCloseAction.Raise(std::exchange(m_CurrentAppNamesTapped, {}));
}

void CrossPromoController::Open(eTelemetryOpenReason reason)
{
    // Reason and start time are kept for ReportClosing, which sends both when the drawer closes.
    m_CurrentOpenReason = reason;
    m_TimeOpen.Begin();
    PemboTelemetry::LogEvent("DisplayCrossPromoDrawer", {{"location", m_CurrentLocationName},
                                                         {"open_reason", std::string(NameOf(reason))},
                                                         {"nb_icon_displayed", std::to_string(CountActiveItems())}});
    ChangeState(eState::SHOW);
}

void CrossPromoController::ReportClosing(eTelemetryCloseReason reason) const
{
    PemboTelemetry::LogEvent("CloseCrossPromoDrawer", {{"location", m_CurrentLocationName},
                                                       {"duration", std::to_string(std::lround(m_TimeOpen.CurrentTimeElapsed()))},
                                                       {"open_reason", std::string(NameOf(m_CurrentOpenReason))},
                                                       {"close_reason", std::string(NameOf(reason))},
                                                       {"nb_icon_displayed", std::to_string(CountActiveItems())},
                                                       {"nb_icon_tapped", std::to_string(m_CurrentAppNamesTapped.size())}});
}

void CrossPromoController::OnTrayButtonFired()
{
    const CrossPromoLocation* const location = CurrentLocation();
    // A tap opens from any other state. On an open drawer it does nothing unless the screen allows
    // closing by the tray.
    if (m_State != eState::SHOW)
        Open(eTelemetryOpenReason::player);
    else if (location && location->AllowTrayToClose)
        OnHideButtonFired();
}

void CrossPromoController::OnHideButtonFired()
{
    ReportClosing(eTelemetryCloseReason::player);
    ChangeState(eState::HIDE_WITH_TRAY_BUTTON);
}

void CrossPromoController::UpdateAutoOpen()
{
    const float wait = Rules().AutoOpenTime;
    // Time adds up only while none of these holds. With a wait of 15 the drawer opens in the first
    // frame that brings the sum above 15.
    if (wait == 0 || m_PauseAutoOpen || m_State == eState::SHOW || !TrayHasContent())
        return;
    m_AutoOpenTimer += FrameTime();
    if (m_AutoOpenTimer <= wait)
        return;
    m_AutoOpenTimer = 0;
    Open(eTelemetryOpenReason::automatic);
}

void CrossPromoController::OnVisible(bool isInstant)
{
    m_ScrollTouchController->SetActive(true);
    if (!isInstant)
        ChangeState(m_State, true);
    // ResetRow put this off while the tray was out of sight.
    if (m_ResetScrollControllerUponVisible)
        ResetRow();
}

void CrossPromoController::OnInvisible(bool)
{
    StopScrolling();
    m_ScrollTouchController->SetActive(false);
}

void CrossPromoController::OnInternetReachabilityChanged(bool isReachable)
{
    if (isReachable)
    {
        // The drawer comes back closed, even if it was open when the internet went.
        if (m_IsActive && !IsHiddenHere())
        {
            m_PauseAutoOpen = false;
            ChangeState(eState::HIDE_WITH_TRAY_BUTTON);
        }
        // Before it has a tray there is nothing to fill.
        if (m_CrossPromoUI)
            DownloadTextures();
        return;
    }
    // Without the pause the timer could open the drawer while there is no internet.
    m_PauseAutoOpen = true;
    if (m_State == eState::SHOW)
        ReportClosing(eTelemetryCloseReason::automatic);
    ChangeState(eState::HIDE_WITHOUT_TRAY_BUTTON);
    Utils::CloseStore();
    StopRoutines();
}

// The row runs by

void CrossPromoController::OnFrame()
{
    UpdateAutoScroll();
    UpdateAutoOpen();
}

void CrossPromoController::UpdateAutoScroll()
{
    // Time adds up only while the row rests in sight. A scroll holds the timer but doesn't set it
    // back; StopScrolling does.
    if (m_PauseScrolling || !m_CrossPromoUI || !m_CrossPromoUI->IsVisible() || !m_ScrollItemController->IsScrollable() ||
        m_ScrollItemController->IsScrolling())
        return;
    m_ScrollTimer += FrameTime();
    if (m_ScrollTimer <= SCROLL_TIMEOUT)
        return;
    m_ScrollTimer = 0;
    // The last run is stopped first, so that two never push the row at once.
    m_Routine.Stop();
    m_Routine = Start(AccelerateScrolling(m_ScrollSpeed, SCROLL_ACCELERATION_TIME));
}

// Until a finger stops the row, or nobody sees it any more.
Routine CrossPromoController::AccelerateScrolling(float velocity, float seconds)
{
    // Asked for again at each use, since the behaviour may change between two frames. One of
    // another kind gives null and ends the run.
    const auto row = [this] { return dynamic_cast<MomentumScrollBehaviour*>(m_ScrollItemController->GetScrollBehaviour()); };
    if (!row())
        co_return;
    float speed = row()->ScrollVelocity();
    // Starts from the present speed, so the row doesn't jerk. From 0 to 100 in 2 seconds the rate
    // is 50, and a frame of 0.1 seconds adds 5. The last frame counts whole, so the speed may end
    // a little past its goal.
    const float rate = (velocity - speed) / seconds;
    for (float time = 0; time < seconds && !m_PauseScrolling && m_CrossPromoUI->IsVisible();)
    {
        time += FrameTime();
        speed += rate * FrameTime();
        row()->ScrollLoop(speed, velocity >= 0);
        co_yield NextFrame();
        if (!row() || !row()->IsScrollLooping())
            co_return;
    }
}

void CrossPromoController::StopScrolling()
{
    // Routine, row and timer stop together, so the next run by itself waits the full time again.
    m_Routine.Stop();
    m_ScrollItemController->StopScroll();
    m_ScrollTimer = 0;
}

void CrossPromoController::OnTrayScaleChange(float scale)
{
    m_ScrollItemController->SetFixedPadding(m_InitialScrollItemPadding * scale);
    ResetRow();
}

void CrossPromoController::ResetRow()
{
    // One line both sets and clears the mark: out of sight the reset is left to OnVisible, and in
    // sight it is done now, once for however many requests there were.
    m_ResetScrollControllerUponVisible = !m_CrossPromoUI->IsVisible();
    if (!m_ResetScrollControllerUponVisible)
        m_ScrollItemController->ResetScrollController();
}
}
