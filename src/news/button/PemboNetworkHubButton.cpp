/*
 * Shows one app's icon at a time and goes round the list for as long as the button is there.
 * ShowButton picks an app that has a picture, starts a turn and slides the panel in; the turn
 * waits, moves the index on and starts the effect, whose SWITCH_ICON status starts the next turn.
 * The index is shared by all buttons of a run, and the configured cycle type decides whether it is
 * reset, kept or saved. InitializeButton has to come first, since the waiting times come from its
 * entry.
 */
#include "news/button/PemboNetworkHubButton.h"

#include "core/extensions/StringExtensions.h"
#include "device/PemboInternetReachability.h"
#include "news/button/PemboNetworkHubButtonManager.h"
#include "news/button/effects/PemboNetworkHubButtonUIEffect.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubButton, m_Button, m_ButtonCollider, m_PemboNetworkHubButtonUIPanel, m_PemboNetworkHubButtonUIEffect)

using eStatus = ePemboNetworkHubButtonStatus;
using eCycle = PemboNetworkHubCycle::eType;

namespace
{
constexpr const char* APP_POSITION_SAVE_KEY = "PemboNetworkHubButtonAppPosition";
// The maker's own sign passes at once.
constexpr std::string_view MAKER = "pemboicon";

// Whose turn it is, also for the next button.
PerRun<int> s_CurrentImageIndex;

Ref<PemboNetworkHubButtonManager> Manager() { return PemboNetworkHubButtonManager::Instance(); }
}

// Turns the percent text into a shift of the panel, measured on the button's distance from the
// middle. "10,0" with the button at x = 300 gives 300 * 10 / 100 = 30 and no shift in y. A part
// that is absent or not a number counts as 0.
void PemboNetworkHubButton::InitializeButton(const LocationEntry& entry, const std::string& location)
{
    m_LocationEntry = entry;
    m_LocationName = location;
    const std::vector<std::string> percents = Split(entry.ButtonOffsetPercentage, ',');
    // From the middle of the screen.
    const Vector3 place = Owner()->Position();
    const auto offset = [&](std::size_t axis, float distance)
    { return axis < percents.size() ? float(ParseNumber(percents[axis]).value_or(0)) / 100 * distance : 0; };
    m_PemboNetworkHubButtonUIPanel->Offset({offset(0, place.x), offset(1, place.y)});
}

void PemboNetworkHubButton::OnDestroy()
{
    // Saving reads the cycle type through the manager, which may already be gone when the game
    // closes.
    if (!PemboNetworkHubButtonManager::IsInstanceNull())
        SaveCycleSettings();
}

void PemboNetworkHubButton::SetVisible(bool isVisible)
{
    m_IsVisible = isVisible;
    m_Button->SetActive(isVisible);
}

void PemboNetworkHubButton::SetCurrentStatus(eStatus status)
{
    m_CurrentStatus = status;
    m_IsAnimating = status == eStatus::SLIDING_OUT || status == eStatus::SLIDING_IN;
    // Listeners hear of SWITCH_ICON before the next turn is started below.
    Manager()->OnPemboNetworkHubButtonStatusChanged.Raise(status);
    if (status == eStatus::SWITCH_ICON)
        StartCycle();
}

// Coming and going

void PemboNetworkHubButton::ShowButton()
{
    LoadCycleSettings();
    if (!HasImages())
    {
        // Heard as a passing event: hiding the panel sets HIDDEN right after it, so
        // CurrentStatus() doesn't stay at NO_APP_ICONS_FOUND.
        SetCurrentStatus(eStatus::NO_APP_ICONS_FOUND);
        return HideImmediately();
    }
    // The index may point at an app whose picture isn't loaded. HasImages() has just shown that
    // there is at least one to move on to.
    if (!CanShowButton(*s_CurrentImageIndex))
        SetNextImageIndex();
    StartCycle();
    // A button that is disabled or already sliding, or a device without internet, gets its turn
    // restarted but neither slides nor logs.
    if (!m_Button->IsEnabled() || m_IsAnimating || !PemboInternetReachability::Instance()->IsInternetReachable())
        return;
    Slide();
    Manager()->LogShowButtonTelemetry();
    Manager()->LogTelemetryEventWithLocation("PemboNetworkHubButton.ButtonServed");
}

void PemboNetworkHubButton::Slide()
{
    // SWITCH_ICON counts as being in place, because the button changes its picture without leaving
    // the screen.
    if (m_CurrentStatus == eStatus::DISPLAYED || m_CurrentStatus == eStatus::SWITCH_ICON)
        return;
    StartCycle();
    // Must come before Show(), which sets SLIDING_IN, so that listeners hear the two in this
    // order.
    SetCurrentStatus(eStatus::WILL_DISPLAY);
    m_PemboNetworkHubButtonUIPanel->Show(true, true, Manager()->UseUnscaledTime());
    m_PemboNetworkHubButtonUIEffect->PlaySlideEffect();
}

void PemboNetworkHubButton::Hide()
{
    // A button that is hidden already needs no slide, but its turn is still stopped and its index
    // saved.
    if (m_CurrentStatus != eStatus::HIDDEN)
    {
        m_PemboNetworkHubButtonUIEffect->StopEffect(false);
        m_PemboNetworkHubButtonUIPanel->Hide(true, true, Manager()->UseUnscaledTime());
    }
    CleanUp();
}

void PemboNetworkHubButton::HideImmediately()
{
    m_PemboNetworkHubButtonUIEffect->StopEffect(true);
    m_PemboNetworkHubButtonUIPanel->HideImmediate(true);
    m_IsVisible = false;
    CleanUp();
}

void PemboNetworkHubButton::CleanUp()
{
    StopRoutines();
    SaveCycleSettings();
    m_InitialWaitDone = false;
}

// The pictures

Wait PemboNetworkHubButton::Pause(float seconds) const { return Manager()->UseUnscaledTime() ? RealSeconds(seconds) : Seconds(seconds); }

void PemboNetworkHubButton::StartCycle()
{
    // At most one turn may run. Two at once would both move the shared index on, and apps would be
    // skipped.
    StopRoutines();
    Start(WaitAndFlipImage());
}

// One turn. The effect ends it, and begins the next by SWITCH_ICON.
Routine PemboNetworkHubButton::WaitAndFlipImage()
{
    ShowImage();
    if (!m_IsVisible)
        co_yield NextFrame();
    // The flag is set as the wait begins, so a later turn goes without it. With the defaults a
    // turn that finds it unset takes 10 + 5 = 15 seconds, and one that finds it set takes 5.
    if (!std::exchange(m_InitialWaitDone, true))
        co_yield Pause(float(m_LocationEntry.CycleStartDelayInSecs));
    const bool isMaker = Contains(GetCurrentImage(), MAKER, eComparison::ORDINAL_IGNORE_CASE);
    co_yield Pause(isMaker ? 0 : float(m_LocationEntry.AppCycleTimeInSecs));
    // The index moves on before the effect runs, so that the next turn finds its picture when
    // SWITCH_ICON starts it. Until then GetCurrentImage() already names the coming app.
    SetNextImageIndex();
    // Without the effect no SWITCH_ICON follows, and so the chain of turns ends here.
    if (m_LocationEntry.AppCycleTimeInSecs >= 1)
        m_PemboNetworkHubButtonUIEffect->StartEffect();
}

void PemboNetworkHubButton::ShowImage() const
{
    const Held<Texture> icon = Manager()->GetTexture(GetCurrentImage());
    const Ref<MeshRenderer> renderer = m_Button->Get<MeshRenderer>();
    // Without an icon or a renderer the button keeps the picture it has. Mask and outline are
    // optional, and a missing one leaves the material's own in place.
    if (!icon || !renderer)
        return;
    const Ref<Material> material = renderer->OwnMaterial();
    material->SetTexture("_MainTex", icon);
    if (const Held<Texture> mask = Manager()->GetMaskTexture())
        material->SetTexture("_MaskTex", mask);
    if (const Held<Texture> outline = Manager()->GetOutlineTexture())
        material->SetTexture("_OutlineTex", outline);
}

// Whose turn it is

const std::vector<std::string>& PemboNetworkHubButton::Apps() const { return Manager()->Configuration()->Apps(); }

std::string PemboNetworkHubButton::GetCurrentImage() const
{
    const int index = *s_CurrentImageIndex;
    // An index out of range gives an empty name, which OpenHub() takes as no app.
    return index >= 0 && index < int(Apps().size()) ? Apps()[std::size_t(index)] : "";
}

bool PemboNetworkHubButton::CanShowButton(int index) const
{
    return index >= 0 && index < int(Apps().size()) && Manager()->HasTexture(Apps()[std::size_t(index)]);
}

bool PemboNetworkHubButton::HasImages() const
{
    return std::ranges::any_of(Apps(), [](const std::string& app) { return Manager()->HasTexture(app); });
}

// To the next one with a picture.
void PemboNetworkHubButton::SetNextImageIndex()
{
    // Tries each app once at most and comes back to where it began if none has a picture: with 3
    // apps and index 1 it tries 2, 0, 1. With an empty list the loop doesn't run, so there is no
    // division by 0.
    const int count = int(Apps().size());
    for (int i = 0; i < count; ++i)
    {
        *s_CurrentImageIndex = (*s_CurrentImageIndex + 1) % count;
        if (CanShowButton(*s_CurrentImageIndex))
            return;
    }
}

void PemboNetworkHubButton::LoadCycleSettings()
{
    const eCycle type = Manager()->Configuration()->CycleType();
    if (type == eCycle::NoCycle)
        *s_CurrentImageIndex = 0;
    // The index of this run is the fallback when nothing has been saved. Types other than these
    // two keep it as it is.
    if (type == eCycle::ResumeCycle)
        *s_CurrentImageIndex = SaveManager::Instance()->Load(APP_POSITION_SAVE_KEY, *s_CurrentImageIndex);
    // The list may have become shorter since the index was set: 7 with 5 apps left goes back to 0.
    if (*s_CurrentImageIndex < 0 || *s_CurrentImageIndex >= int(Apps().size()))
        *s_CurrentImageIndex = 0;
}

void PemboNetworkHubButton::SaveCycleSettings() const
{
    // Without a configuration it counts as SessionCycle, which neither resets nor saves the index.
    const eCycle type = Manager()->Configuration() ? Manager()->Configuration()->CycleType() : eCycle::SessionCycle;
    if (type == eCycle::NoCycle)
        *s_CurrentImageIndex = 0;
    if (type == eCycle::ResumeCycle)
        SaveManager::Instance()->Save(APP_POSITION_SAVE_KEY, *s_CurrentImageIndex);
}
}
