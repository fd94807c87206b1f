/*
 * Moves the tray in and out, and keeps its keys, size and advertisement text in step with rules
 * and screen. The controller decides the state; this class reads it back from the drawer when it
 * chooses which keys to show, so the state has to be set before Show or Hide is called. Being open
 * and being visible are separate: SetVisible switches the objects on and off, while the panels
 * keep track of open and closed. Taps on the keys only raise events. New rules come in through
 * OnConfigurationUpdated, which scales the tray first and then fits the text to it.
 */
#include "news/drawer/CrossPromoUI.h"

#include "audio/PlaySound.h"
#include "core/colour/ColorExtensions.h"
#include "core/log/Depembo.h"
#include "engine/render/Screen.h"
#include "engine/text/TextMesh.h"
#include "news/DrawerUserActivity.h"
#include "news/drawer/CrossPromoDrawer.h"
#include "ui/toolkit/PUIStyleResource.h"

namespace game
{
ENGINE_FIELDS(CrossPromoUI, m_Background, m_DarkenedBackgrounds, m_AdvertisementText, m_AdvertisementTextBackground, m_Root,
              m_TopScreenAnchor, m_BottomScreenAnchor, m_DistanceToEdge, m_TouchBlocker, m_Panel, m_TopPanel, m_BottomPanel,
              m_ScrollLimitParent, m_TrayButtonParent, m_AdvertisementTextResize, m_HideButtonResize, m_AdTextWithButtonPosition,
              m_AdTextNoButtonPosition, m_HideButtonAnchor, m_HideOffscreenAnchor, m_TopShowTrayButtonParent, m_TopHideTrayButtonParent,
              m_BottomShowTrayButtonParent, m_BottomHideTrayButtonParent, m_TopShowTrayButton, m_TopHideTrayButton, m_BottomShowTrayButton,
              m_BottomHideTrayButton, m_HideButtonBottom, m_HideButtonTop)

using eState = CrossPromoController::eState;

namespace
{
// Takes null, as not every prefab has all of these objects.
void Activate(Ref<SceneObject> object, bool isActive)
{
    if (object)
        object->SetActive(isActive);
}

// The object that a key hangs on.
void ActivateParent(Ref<UIButton> button, bool isActive)
{
    if (button)
        Activate(button->Owner()->Parent(), isActive);
}
}

void CrossPromoUI::OnStart()
{
    CrossPromoDrawer::ConfigurationUpdated().Add(this, &CrossPromoUI::OnConfigurationUpdated);
    Activate(m_HideOffscreenAnchor, false);
    Activate(m_HideButtonAnchor, false);
    // All four keys raise the same event, so whoever listens must tell opening from closing by the
    // state.
    for (const Ref<UIButton>& button : {m_TopShowTrayButton, m_TopHideTrayButton, m_BottomShowTrayButton, m_BottomHideTrayButton})
        if (button)
            button->ButtonFiredResponse.Add(this, [this] { TrayButtonFired.Raise(); });
    for (const Ref<UIButton>& button : {m_HideButtonBottom, m_HideButtonTop})
        if (button)
            button->ButtonFiredResponse.Add(this, [this] { HideButtonFired.Raise(); });
    m_Panel->PanelAnimationComplete.Add(this, &CrossPromoUI::OnPanelAnimationComplete);
    m_TimeSpentInView.m_OnDone = [this] { CountTimeInView(); };

    // The sizes from the prefab are kept, because UpdateTrayScale multiplies them anew each time.
    // Scaling the current size instead would add up with every new configuration.
    m_InitialTopPanelScale = m_TopPanel->Owner()->Parent()->LocalScale();
    m_InitialBottomPanelScale = m_BottomPanel->Owner()->Parent()->LocalScale();
    if (m_ScrollLimitParent)
        m_InitialScrollLimitsScale = m_ScrollLimitParent->LocalScale();
    // They move only when the tray says so.
    for (const auto& part : PlacedParts())
        if (part)
            part->SetEnabled(false);
    // UpdateTrayScale does nothing before this is set, so it must come before the call of
    // OnConfigurationUpdated below.
    m_InitialSizesSet = true;
    SetupBackground();
    // The first document may have come before this frame.
    if (!CrossPromoDrawer::IsInstanceNull())
        OnConfigurationUpdated(CrossPromoDrawer::Instance()->Configuration());
}

std::array<Ref<ResettableRepositionToResizeCam>, 3> CrossPromoUI::PlacedParts() const
{
    return {m_TrayButtonParent, m_AdvertisementTextResize, m_HideButtonResize};
}

void CrossPromoUI::SetupBackground()
{
    const Ref<PUIStyleResource> style = PUIStyle::Style();
    if (!style)
        return Depembo::LogWarning(
            CrossPromoController::DEPEMBO_KEY,
            "There currently is no Style set to choose material colours with for your tray. Is your PUIStyle scriptable "
            "asset missing a reference?");
    if (m_Background)
        m_Background->OwnMaterial()->SetColour(style->PrimaryColor());
    if (m_DarkenedBackgrounds.empty() || !m_DarkenedBackgrounds.front())
        return;
    // One material is coloured and then shared by all the dark backgrounds, so the first of them
    // must exist.
    const Held<Material> dark = m_DarkenedBackgrounds.front()->OwnMaterial();
    dark->SetColour(ColorExtensions::Darken(style->PrimaryColor(), 0.5f));
    for (const Ref<Renderer>& background : m_DarkenedBackgrounds)
        background->SetSharedMaterial(dark);
}

// Opening and closing

void CrossPromoUI::Show()
{
    // A second call while it is open changes nothing. Only the main panel counts: with just its
    // keys in sight the tray is closed.
    if (!m_Panel->IsHidden())
        return;
    m_IsTrayOpen = true;
    TrayOpened.Raise();
    DrawerUserActivity::OpenPNDrawer();
    DrawerUserActivity::AddTelemetry("drawer_displayed", "true");
    // The place of the text depends on whether this screen lets the tray be closed, so it is
    // worked out at each opening.
    UpdateAdvertisementText(CrossPromoDrawer::Instance()->Rules());
    SetCloseButtonVisible(true);
    // Needs the state to be SHOW already, or the keys of a closed tray appear.
    UpdateTrayButton();
    // An invisible tray may open too; its objects then stay off until SetVisible brings them back.
    if (m_IsVisible)
    {
        m_HideOffscreenAnchor->SetActive(true);
        m_TrayButtonParent->Owner()->SetActive(true);
        Activate(m_TouchBlocker, true);
    }
    PlaySound("PMQ_CP_TrayIN");
    for (const Ref<UIPanel>& panel : Panels())
        panel->Show();
    m_TimeSpentInView.Restart();
}

void CrossPromoUI::CountTimeInView()
{
    // Counts finished rounds of the timer, which starts again each time. Neither Show nor Hide
    // sets the total back: three rounds in one opening and two in the next make 5.
    DrawerUserActivity::AddTelemetry("duration", std::to_string(++m_TotalTimeSpent));
    m_TimeSpentInView.Restart();
}

void CrossPromoUI::Hide(bool hideImmediately, bool hideTrayButton, bool trayHasContent)
{
    // Hide may also be called on a closed tray, to change only its keys; then nobody is told of a
    // closing.
    if (!m_Panel->IsHidden())
        TrayClosed.Raise();
    m_IsTrayOpen = false;
    m_TimeSpentInView.Stop();
    if (hideImmediately)
    {
        // Nothing slides here, so what OnPanelAnimationComplete does after a slide is done at
        // once.
        m_HideOffscreenAnchor->SetActive(false);
        // It stands higher than the panel sinks.
        SetCloseButtonVisible(false);
        UpdateTrayButton();
        m_Panel->HideImmediate(true);
    }
    else
    {
        PlaySound("PMQ_CP_TrayOUT");
        // The objects stay on during the slide, or it couldn't be seen; OnPanelAnimationComplete
        // switches them off.
        m_Panel->Hide();
    }

    if (hideTrayButton)
    {
        if (hideImmediately)
            Activate(m_TouchBlocker, false);
        for (const Ref<UIPanel>& keys : {m_TopPanel, m_BottomPanel})
            hideImmediately ? keys->HideImmediate(true) : keys->Hide();
    }
    else if (trayHasContent)
    {
        if (m_IsVisible)
            m_TrayButtonParent->Owner()->SetActive(true);
        // The key to open it slides in only when there is something to show. Without content the
        // panels of the keys are left as they are.
        m_TopPanel->Show();
        m_BottomPanel->Show();
    }
}

void CrossPromoUI::OnPanelAnimationComplete(bool isHidden)
{
    // The panel also reports the end of sliding in, when there is nothing to clear away.
    if (!isHidden)
        return;
    // The keys change only now, so those of the open tray last until it has gone down.
    UpdateTrayButton();
    Activate(m_HideOffscreenAnchor, false);
    Activate(m_HideButtonAnchor, false);
}

void CrossPromoUI::SetVisible(bool visible, bool instant)
{
    // Set first, because SetCloseButtonVisible and the listeners of the events below depend on it.
    m_IsVisible = visible;
    if (visible && instant)
    {
        // Coming back at once restores what the state asks for: an open tray gets its panel and
        // closing key back, a closed one only its tray keys.
        if (CrossPromoDrawer::Instance()->CurrentState() == eState::SHOW)
        {
            SetCloseButtonVisible(true);
            m_HideOffscreenAnchor->SetActive(true);
        }
        m_TrayButtonParent->Owner()->SetActive(true);
    }
    else if (visible)
        // The controller lets them slide in again.
        for (const Ref<UIPanel>& panel : Panels())
            panel->HideImmediate(true);
    else
    {
        // Only objects are switched off. The panels aren't hidden, so an instant return finds the
        // tray as it was.
        Activate(m_HideButtonAnchor, false);
        m_HideOffscreenAnchor->SetActive(false);
        m_TrayButtonParent->Owner()->SetActive(false);
    }
    (visible ? Visible : Invisible).Raise(instant);
    Activate(m_TouchBlocker, visible);
}

// Keys

void CrossPromoUI::SetCloseButtonVisible(bool visible)
{
    if (!m_HideButtonAnchor)
        return;
    const CrossPromoLocation* const location = CrossPromoDrawer::Instance()->CurrentLocation();
    // Four things must hold together: it is asked for, the tray is visible, a screen is enabled,
    // and that screen allows closing.
    m_HideButtonAnchor->SetActive(visible && m_IsVisible && location && location->AllowTrayToClose);
    // The key is the one named after the opposite edge: a tray at the bottom uses m_HideButtonTop.
    const bool isAtBottom = m_CurrentPosition == eScreenPosition::BOTTOM;
    ActivateParent(m_HideButtonBottom, !isAtBottom);
    ActivateParent(m_HideButtonTop, isAtBottom);
}

void CrossPromoUI::UpdateTrayButton()
{
    const Ref<CrossPromoDrawer> drawer = CrossPromoDrawer::Instance();
    const eState state = drawer->CurrentState();
    // False while the controller is inactive or in either state without a tray key; then all four
    // objects below go off.
    const bool isThere =
        drawer->IsActive() && state != eState::HIDE_WITHOUT_TRAY_BUTTON && state != eState::HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON;
    // Otherwise exactly one of the four is on. A closed tray at the bottom shows
    // m_TopHideTrayButtonParent, and once open m_TopShowTrayButtonParent: the names follow neither
    // the edge nor what a tap will do.
    const bool isOpen = state == eState::SHOW, isAtBottom = m_CurrentPosition == eScreenPosition::BOTTOM;
    m_TopShowTrayButtonParent->SetActive(isThere && isAtBottom && isOpen);
    m_TopHideTrayButtonParent->SetActive(isThere && isAtBottom && !isOpen);
    m_BottomShowTrayButtonParent->SetActive(isThere && !isAtBottom && isOpen);
    m_BottomHideTrayButtonParent->SetActive(isThere && !isAtBottom && !isOpen);
}

// Place and size

void CrossPromoUI::SetToAnchor(eScreenPosition position)
{
    constexpr float HIDDEN_OFFSET = 160;
    // StandOnEdge and the choice of keys read this, so it changes before anything is placed.
    m_CurrentPosition = position;
    const bool isAtTop = position == eScreenPosition::TOP;
    if (m_Panel)
    {
        m_Panel->Owner()->SetLocalPosition({});
        // The hidden place lies outwards: 160 up for a tray at the top, 160 down for one at the
        // bottom.
        m_Panel->m_HiddenPositionDiff = {0, isAtTop ? HIDDEN_OFFSET : -HIDDEN_OFFSET, 0};
        // Hidden after the new offset is set, so that it waits beyond the right edge. A tray that
        // was open is closed by this without TrayClosed.
        m_Panel->HideImmediate(true);
    }
    if (const Ref<SceneObject> anchor = isAtTop ? m_TopScreenAnchor : m_BottomScreenAnchor; m_Root && anchor)
        m_Root->AttachKeepingLocal(anchor);
    // The sign of the offset depends on the edge, so it is set again after the move.
    StandOnEdge();
}

void CrossPromoUI::StandOnEdge()
{
    // Makes the distance grow with the tray. At a scale of 1.25 the inverse is 0.8, and a distance
    // of 20 gives 20 / 0.8 - 20 = 5 units inwards; below a scale of 1 the result is negative and
    // points outwards.
    const float inwards = m_DistanceToEdge / m_InverseTrayScaler - m_DistanceToEdge;
    if (m_Root)
        m_Root->SetLocalPosition({0, m_CurrentPosition == eScreenPosition::TOP ? -inwards : inwards, 0});
}

void CrossPromoUI::OnConfigurationUpdated(Ref<CrossPromoConfiguration> configuration)
{
    const CrossPromoRules& rules = configuration->Rules();
    for (const Ref<UIPanel>& panel : Panels())
        panel->m_AnimationDuration = rules.TrayPopUpTime;
    // Comes before the text, whose plate is sized with the inverse scale that is set here.
    UpdateTrayScale(rules);
    UpdateAdvertisementText(rules);
}

void CrossPromoUI::UpdateTrayScale(const CrossPromoRules& rules)
{
    // A scaler or target ratio of 0 would lead to a division by zero, so such rules leave the tray
    // at its last size.
    if (CrossPromoDrawer::IsInstanceNull() || !m_InitialSizesSet || rules.TrayScaler == 0 || rules.TrayTargetAspectRatio == 0)
        return;
    const float width = float(Screen::Width()), height = float(Screen::HEIGHT);
    // Long side over short side, so turning the screen makes no difference. On 2000 by 1000 with a
    // TrayScaler of 1 and a target ratio of 1.6 the scale is 2 / 1.6 = 1.25.
    const float scale = rules.TrayScaler * std::max(width, height) / std::min(width, height) / rules.TrayTargetAspectRatio;
    m_InverseTrayScaler = 1 / scale;
    StandOnEdge();
    m_BottomPanel->Owner()->Parent()->SetLocalScale(m_InitialBottomPanelScale * scale);
    m_TopPanel->Owner()->Parent()->SetLocalScale(m_InitialTopPanelScale * scale);
    // Gets the inverse, 0.8 in that example, so that below a parent scaled by 1.25 it would keep
    // its size.
    if (m_ScrollLimitParent)
        m_ScrollLimitParent->SetLocalScale(m_InitialScrollLimitsScale * m_InverseTrayScaler);
    for (const auto& part : PlacedParts())
        if (part)
        {
            // Only the width is corrected; the height factor stays 1.
            part->SetScaler({m_InverseTrayScaler, 1});
            part->Refresh(true);
        }
    // Raised last, when every part has its new size.
    TrayScaleChange.Raise(scale);
}

void CrossPromoUI::UpdateAdvertisementText(const CrossPromoRules& rules)
{
    if (!m_AdvertisementText)
        return;
    PlaceAdvertisementText(rules);
    m_AdvertisementText->SetDefaultText(rules.AdText);
    m_AdvertisementText->SetKey(rules.AdTextLocalizationKey);
    // Must come last, as it measures the letters where they now stand.
    FitAdvertisementTextBackground();
}

void CrossPromoUI::PlaceAdvertisementText(const CrossPromoRules& rules)
{
    const bool isRight = rules.AdTextPosition == CrossPromoRules::eAdTextPosition::RIGHT;
    if (const Ref<TextMesh> text = m_AdvertisementText->Get<TextMesh>())
        text->SetAnchor(isRight ? eTextAnchor::MIDDLE_RIGHT : eTextAnchor::MIDDLE_LEFT);
    // Null as long as no screen is enabled; the text then takes the place without a key.
    const CrossPromoLocation* const location =
        CrossPromoDrawer::IsInstanceNull() ? nullptr : CrossPromoDrawer::Instance()->CurrentLocation();
    // Only text on the right has to make room for the closing key.
    Vector3 place = isRight && location && location->AllowTrayToClose ? m_AdTextWithButtonPosition : m_AdTextNoButtonPosition;
    // Both places are given for the left side and mirrored for the right: an x of -180 becomes
    // 180.
    if (isRight)
        place.x = -place.x;
    m_AdvertisementTextResize->SetStartPosition(place);
    m_AdvertisementTextResize->Refresh(true);
}

void CrossPromoUI::FitAdvertisementTextBackground()
{
    constexpr Vector2 PADDING{25, 10};
    const Ref<TextMesh> text = m_AdvertisementText->Get<TextMesh>();
    if (!m_AdvertisementTextBackground || !text)
        return;
    const Ref<SceneObject> plate = m_AdvertisementTextBackground->Owner();
    const Bounds letters = text->WorldBounds();
    // Centred on the letters, but at its own depth, so the order of plate and text stays the same.
    plate->SetPosition({letters.Centre().x, letters.Centre().y, plate->Position().z});
    // The padding is for both sides together. Letters of 75 by 20 at an inverse scale of 0.8 give
    // a plate of (25 + 75) * 0.8 = 80 by (10 + 20) * 0.8 = 24.
    plate->SetLocalScale({(PADDING.x + letters.Size().x) * m_InverseTrayScaler, (PADDING.y + letters.Size().y) * m_InverseTrayScaler,
                          plate->LocalScale().z});
}
}
