/*
 * Runs a promotional page that leads on into the game. Loading fades the cover, starts timing the
 * visit, switches the drawer on and plays the page's music; closing ends the timing, drops the
 * subscription and switches the drawer off. If the drawer isn't ready, the page waits for a
 * configuration update and tries again. When the rules skip the page, loading does none of this
 * and opening moves the flow on at once. Leaving the app moves it on too.
 */
#include "news/drawer/CrossPromoView.h"

#include "audio/AudioManager.h"
#include "news/DrawerUserActivity.h"
#include "news/PemboNetworkService.h"
#include "news/catalogue/AppDistributor.h"
#include "news/drawer/CrossPromoDrawer.h"
#include "news/drawer/CrossPromoInitializer.h"
#include "persistence/saving/SaveManager.h"
#include "settings/gates/AgeGateTelemetry.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/collector/InstallAttributionService.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(CrossPromoView, m_CenterContinueButton, m_WhiteScreenRenderer)

namespace
{
constexpr const char* LOCATION_NAME = "LandingPage";
constexpr const char* TIME_SPENT_EVENT = "CrossPromo.CrossPromoScene.TimeSpent";
}

void CrossPromoView::OnCreate()
{
    Super::OnCreate();
    DrawerUserActivity::AddTelemetry("entry_point", LOCATION_NAME);
    m_CenterContinueButton->ButtonFiredResponse.Add(this,
                                                    [] { PemboTelemetry::LogEvent("CrossPromo.CrossPromoScene.ContinueButtonPressed"); });
    // A missing count reads as 0, so only a saved count of exactly 2 reports the event.
    if (SaveManager::Instance()->Load(CrossPromoDrawer::LAUNCH_COUNT_KEY, 0) == 2)
        InstallAttributionService::ReportEvent("LandingPageSession2");
}

bool CrossPromoView::ShouldSkipLandingPage()
{
    // Without a drawer there are no rules to ask, so the page is shown.
    if (CrossPromoDrawer::IsInstanceNull())
        return false;
    const Ref<CrossPromoDrawer> drawer = CrossPromoDrawer::Instance();
    return drawer->Rules().SkipLandingPage || drawer->ShouldSkipLocation(LOCATION_NAME);
}

void CrossPromoView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    if (ShouldSkipLandingPage())
        return;
    // The cover is optional, and without a drawer its fade time is 0.
    if (m_WhiteScreenRenderer)
        m_WhiteScreenRenderer->Go(CrossPromoDrawer::IsInstanceNull() ? 0 : CrossPromoDrawer::Instance()->Rules().CrossPromoSceneFadeInTime);
    PemboTelemetry::StartTimedEvent(TIME_SPENT_EVENT);
    PemboTelemetry::LogEvent("CrossPromo.CrossPromoScene.Impressions");
    EnableDrawer();
    PlayCrossPromoMusic();
}

// A drawer that isn't ready comes later.
void CrossPromoView::EnableDrawer()
{
    if (!CrossPromoDrawer::IsInstanceNull() && CrossPromoDrawer::Instance()->IsReady())
        CrossPromoDrawer::Instance()->Enable(LOCATION_NAME);
    else
        CrossPromoDrawer::ConfigurationUpdated().AddOnce(this, &CrossPromoView::ConfigurationUpdated);
}

void CrossPromoView::ConfigurationUpdated(Ref<CrossPromoConfiguration>)
{
    // Unsubscribes first, because EnableDrawer subscribes again while the drawer still isn't
    // ready. The other order would drop that new subscription.
    CrossPromoDrawer::ConfigurationUpdated().Remove(this, &CrossPromoView::ConfigurationUpdated);
    EnableDrawer();
    PlayCrossPromoMusic();
}

void CrossPromoView::PlayCrossPromoMusic() const
{
    const std::string& music = CrossPromoSettings::Get()->CrossPromoSceneMusic();
    // With no name set, whatever is playing goes on.
    if (music.empty())
        return;
    AudioManager::Instance()->PlayMusic(music, true, 1);
    AudioManager::Instance()->SetMusicAsLooping(true);
}

// Going on

void CrossPromoView::OnViewOpened()
{
    Super::OnViewOpened();
    // For a skipped page OnViewLoaded only leaves its work undone; the flow moves on here, once
    // the page is open.
    if (ShouldSkipLandingPage())
        TriggerLandingPageNextAction();
}

void CrossPromoView::TriggerLandingPageNextAction() { FlowManager::Instance()->TriggerAction("NEXT_ACTION"); }

void CrossPromoView::OnAppPause(bool isPaused)
{
    if (!isPaused)
        return;
    const IAppDistributor* const store = PemboNetworkService::Distributer();
    // Stored before the flow moves on, since OnViewClosed closes the activity. Having no store at
    // all counts as CloseApp.
    DrawerUserActivity::AddTelemetry("close_reason", store && store->StoreViewActive() ? "PromptOpen" : "CloseApp");
    TriggerLandingPageNextAction();
}

void CrossPromoView::OnViewClosed()
{
    Super::OnViewClosed();
    PemboTelemetry::EndTimedEvent(TIME_SPENT_EVENT);
    DrawerUserActivity::ClosePNLandingPage();
    AgeGateTelemetry::ClearAgeGateTelemetry();
    // A page that is closed while still waiting must not switch the drawer on later.
    CrossPromoDrawer::ConfigurationUpdated().Remove(this, &CrossPromoView::ConfigurationUpdated);
    if (!CrossPromoDrawer::IsInstanceNull())
        CrossPromoDrawer::Instance()->Disable();
}
}
