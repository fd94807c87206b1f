/*
 * Shows one game with its film and rests the film while another screen or a store is in front.
 * OnStart listens to the current screen and the store, CreateLayout to the closing of the age
 * gate, and their signals end in Pause or Resume. The portrait variants shift the surrounding
 * container and connect the logo before their base lays out the rest.
 */
#include "news/hub/card/MorePemboVideoPopupView.h"

#include "core/log/Depembo.h"
#include "engine/data/Files.h"
#include "engine/video/Film.h"
#include "news/PemboNetworkService.h"
#include "news/catalogue/AppDistributor.h"
#include "news/hub/PemboNetworkHubAdService.h"
#include "news/hub/widgets/CardWidgets.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(MorePemboVideoPopupView, m_VideoPlayer)
ENGINE_FIELDS(MorePemboVideoTriggerView)
ENGINE_FIELDS(MorePemboPortraitImagePopupView)
ENGINE_FIELDS(MorePemboPortraitVideoView)

void MorePemboVideoPopupView::OnStart()
{
    MorePemboSingleView::OnStart();
    if (const Ref<View> view = FlowManager::IsInstanceNull() ? Ref<View>() : FlowManager::Instance()->CurrentView())
        view->RegisterObserver(this);
    if (IAppDistributor* const store = PemboNetworkService::Distributer())
        store->StoreViewOpened().AddOnce(this, &MorePemboVideoPopupView::OnStoreViewOpened);
}

void MorePemboVideoPopupView::CreateLayout(CachedAdRef ad)
{
    PemboNetworkHubAdService::OnAgeGateClosed().AddOnce(this, &MorePemboVideoPopupView::Resume);
    // Stricter than the base, which would also lay out a game that has no campaign.
    if (ad && ad->CurrentServingRequest)
        MorePemboSingleView::CreateLayout(std::move(ad));
}

bool MorePemboVideoPopupView::TakeFile(CachedAd& ad, const std::string&, const std::filesystem::path& file)
{
    try
    {
        // Opened only as a test, before the film is marked ready. A std::runtime_error skips the
        // assignment below, and a false result makes the single view give way to another game.
        sFilm::Open(ReadFile(file));
        ad.Video = {file, true};
    }
    catch (const std::runtime_error& error)
    {
        Depembo::LogWarning(file.string() + " is no film: " + error.what());
    }
    return ad.Video.IsReady;
}

// The screen below loses the child to another one, such as the question for a grown-up, and gets it back. A store has a window of its own,
// behind which all films rest.
void MorePemboVideoPopupView::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    MorePemboSingleView::OnNotify(subject, arguments);
    // A subject that is no View gives an empty reference, and neither branch runs.
    if (const Ref<View> view = Cast<View>(subject); view && view->State() == View::eStateId::FOCUS_LOST)
        Pause();
    else if (view && view->State() == View::eStateId::OPENED)
        Resume();
}

void MorePemboVideoPopupView::OnStoreViewOpened(bool isOpened)
{
    if (isOpened)
        Pause();
    else
        Resume();
}

// Upright screens

void MorePemboPortraitImagePopupView::CreateLayout(CachedAdRef ad)
{
    if (const Ref<UIContentContainer> container = Owner()->Parent()->Get<UIContentContainer>())
    {
        container->AdjustPanelHeight(CONTENT_SCREEN_OFF_POSITION);
        container->AdjustBlurbPosition(CONTENT_SCREEN_OFF_POSITION);
    }
    // The logo ends in the same handler as the icon, so a tap on either is recorded alike. This
    // variant needs a logo, which the base treats as optional.
    m_AppLogo->ButtonTapped.AddOnce(this, &MorePemboPortraitImagePopupView::OnButtonClicked);
    MorePemboImagePopupView::CreateLayout(std::move(ad));
}

void MorePemboPortraitVideoView::CreateLayout(CachedAdRef ad)
{
    if (const Ref<UIContentContainer> container = Owner()->Parent()->Get<UIContentContainer>())
    {
        // The same shift as for pictures, but by -268 and not -308.
        container->AdjustBlurbPosition(CONTENT_SCREEN_OFF_POSITION);
        container->AdjustPanelHeight(CONTENT_SCREEN_OFF_POSITION);
    }
    m_AppLogo->ButtonTapped.AddOnce(this, &MorePemboPortraitVideoView::OnButtonClicked);
    MorePemboVideoTriggerView::CreateLayout(std::move(ad));
}
}
