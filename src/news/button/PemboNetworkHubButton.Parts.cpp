/*
 * Passes a tap on to the manager, slides the button in and out, and keeps it within its corner or
 * edge. The panel reports the stages of a slide to the button as statuses, and lets the button be
 * visible again when a slide in has ended. Shifting and anchoring just move objects and report no
 * status.
 */
#include "news/button/PemboNetworkHubButton.h"

#include "ads/AdvertisementHelper.h"
#include "core/log/Depembo.h"
#include "core/touch/TouchManager.h"
#include "news/button/PemboNetworkHubButtonManager.h"

// What stands around the button in its template.

namespace game
{
ENGINE_FIELDS(PemboNetworkHubButtonUI)
ENGINE_FIELDS(PemboNetworkHubButtonUIPanel, m_CustomSlideAxis, m_PemboNetworkHubButton)
ENGINE_FIELDS(PemboNetworkHubButtonUIAnchorScale, m_ScreenPosition, m_PemboNetworkHubButtonContainer, m_PemboNetworkHubButtonTransform)

using eStatus = ePemboNetworkHubButtonStatus;

// Touches

void PemboNetworkHubButtonUI::OnButtonFire()
{
    // While an ad is on its way the tap is dropped before the base class hears of it.
    if (AdvertisementHelper::IsAttemptingToShowAd())
        return;
    UIButton::OnButtonFire();
    PemboNetworkHubButtonManager::Instance()->OpenPemboNetworkHub();
    TouchManager::CancelAllTouches();
}

// Sliding

void PemboNetworkHubButtonUIPanel::Show(bool playSFX, bool canPause, bool useUnscaledTime)
{
    UIPanel::Show(playSFX, canPause, useUnscaledTime);
    m_PemboNetworkHubButton->SetCurrentStatus(eStatus::SLIDING_IN);
    // Stays off until InterpolationCompleteDelegate finds the slide done and the panel not hidden.
    m_PemboNetworkHubButton->SetVisible(false);
}

void PemboNetworkHubButtonUIPanel::Hide(bool playSFX, bool canPause, bool useUnscaledTime)
{
    UIPanel::Hide(playSFX, canPause, useUnscaledTime);
    m_PemboNetworkHubButton->SetCurrentStatus(eStatus::SLIDING_OUT);
}

void PemboNetworkHubButtonUIPanel::HideImmediate(bool stopAnimation)
{
    UIPanel::HideImmediate(stopAnimation);
    m_PemboNetworkHubButton->SetCurrentStatus(eStatus::HIDDEN);
}

void PemboNetworkHubButtonUIPanel::InterpolationCompleteDelegate(Ref<SceneObject> animatedObject)
{
    UIPanel::InterpolationCompleteDelegate(animatedObject);
    // Both slides end here, and IsHidden() tells which one it was: DISPLAYED and visible after a
    // slide in, HIDDEN and not visible after a slide out.
    m_PemboNetworkHubButton->SetCurrentStatus(IsHidden() ? eStatus::HIDDEN : eStatus::DISPLAYED);
    m_PemboNetworkHubButton->SetVisible(!IsHidden());
}

void PemboNetworkHubButtonUIPanel::Offset(Vector2 offset)
{
    // What is taken off the place is added to the way along the slide axis, and the other axis is
    // set to 0. An offset of 30 moves a button from x = 300 to 270 and turns a horizontal way of
    // 200 into 230.
    Owner()->SetLocalPosition(Owner()->LocalPosition() - Vector3{offset.x, offset.y, 0});
    Vector3& way = m_HiddenPositionDiff;
    if (m_CustomSlideAxis == eSlideAxis::HORIZONTAL)
        way = {offset.x + way.x, 0, way.z};
    else
        way = {0, offset.y + way.y, way.z};
}

// Its place

void PemboNetworkHubButtonUIAnchorScale::UpdateScale()
{
    SetAnchorPoint();
    ScaleByDeviceScreenSize::UpdateScale();
}

void PemboNetworkHubButtonUIAnchorScale::SetAnchorPoint() const
{
    if (!m_PemboNetworkHubButtonContainer || !m_PemboNetworkHubButtonTransform)
        return Depembo::LogError("PemboNetworkHubButton button and/or the container have not been set. Check the prefab and make sure "
                                 "they're set in the Editor.");
    // Which way the middle of the button lies from its corner or edge.
    constexpr std::pair<float, float> WAYS[] = {{1, -1}, {-1, -1}, {-1, 1}, {1, 1}, {-1, 0}, {1, 0}, {0, -1}, {0, 1}};
    // The enum value is the index, so the table must keep the order of eScreenPosition.
    // BOTTOM_LEFT is 3 and gives {1, 1}: a button of 200 by 100 gets its middle at 100, 50.
    const auto [x, y] = WAYS[std::size_t(m_ScreenPosition)];
    m_PemboNetworkHubButtonContainer->SetLocalPosition({});
    const Vector3 half = m_PemboNetworkHubButtonTransform->LocalScale() * 0.5f;
    m_PemboNetworkHubButtonContainer->SetLocalPosition({x * half.x, y * half.y, m_PemboNetworkHubButtonTransform->Position().z});
}
}
