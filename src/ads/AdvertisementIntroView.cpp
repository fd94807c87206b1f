/*
 * Tries to prepare and show one film at the place IntroVideo, then sends the view's flow action.
 * Opening the view starts a timeout and a preparation; the preparation's result leads to the
 * display, and the status events of the display lead on. Timeout, failure and the end of the film
 * all meet in GoToNextScene, where a flag lets only the first of them through.
 */
#include "ads/AdvertisementIntroView.h"

#include "ads/services/AdvertisementStatusHandler.h"
#include "engine/data/Comparison.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(AdvertisementIntroView, m_ActionKey)

namespace
{
constexpr const char* INTRO_VIDEO = "IntroVideo";
}

void AdvertisementIntroView::OnViewOpened()
{
    Super::OnViewOpened();
    if (!AdvertisementHelper::CanShowAdvertisement(INTRO_VIDEO))
        return GoToNextScene();
    // Listeners and timer are in place before the request goes out, so an answer that comes during
    // the call is heard too.
    AdvertisementStatusHandler::RegisterAdvertisementCallbacks(this, &AdvertisementIntroView::OnAdstatusReceived);
    AdvertisementHelper::OnPreloadResult().AddOnce(this, &AdvertisementIntroView::PreloadResult);
    m_TimeoutTimer.m_IsHandlingPauseManager = true;
    m_TimeoutTimer.m_OnDone = [this] { GoToNextScene(); };
    m_TimeoutTimer.Start(float(AdvertisementHelper::IntroAdvertisementTimeOutTime()));
    AdvertisementHelper::PreloadAdvertisement(INTRO_VIDEO);
}

void AdvertisementIntroView::OnFrame()
{
    Super::OnFrame();
    m_TimeoutTimer.Update();
}

// Others may be preparing something too.
void AdvertisementIntroView::PreloadResult(bool isSuccess, std::string location)
{
    if (location != INTRO_VIDEO)
        return;
    // The result is raised once for each service asked. Leaving after the first answer for this
    // place keeps a second one from calling ShowAdvertisement again.
    AdvertisementHelper::OnPreloadResult().Remove(this, &AdvertisementIntroView::PreloadResult);
    if (isSuccess)
        AdvertisementHelper::ShowAdvertisement(INTRO_VIDEO);
    else
        GoToNextScene();
}

void AdvertisementIntroView::OnAdstatusReceived(Ref<AdStatusListener> listener)
{
    using eStatus = AdStatusListener::eAdvertisementServiceStatus;
    // Once the film is on screen the timeout must not cut it off. A failed display counts only if
    // its location contains IntroVideo.
    const eStatus status = listener->Status();
    if (status == eStatus::AD_DISPLAYED || status == eStatus::AD_PAUSED)
        m_TimeoutTimer.Stop();
    else if (status == eStatus::AD_CLOSED_BY_USER || status == eStatus::AD_DISMISSED ||
             (status == eStatus::AD_DISPLAY_FAILED && Contains(listener->AdInfo().LastShownLocation, INTRO_VIDEO)))
        GoToNextScene();
}

void AdvertisementIntroView::GoToNextScene()
{
    // After a timeout, a preparation that succeeds late must no longer start the film over the
    // next screen.
    AdvertisementHelper::OnPreloadResult().Remove(this, &AdvertisementIntroView::PreloadResult);
    if (!std::exchange(m_HasLedOn, true))
        Start(WaitOnFlow());
}

Routine AdvertisementIntroView::WaitOnFlow()
{
    co_yield Until([] { return !FlowManager::Instance()->IsBusy(); });
    AdvertisementStatusHandler::UnRegisterAdvertisementCallbacks(this, &AdvertisementIntroView::OnAdstatusReceived);
    FlowManager::Instance()->TriggerAction(m_ActionKey);
}
}
