/*
 * Moves a ratio up while the aim rests on the chest and down while it doesn't, and shows it as a
 * ring, chevrons and a looping sound. Activate ties the two handlers to the hunt's events; each
 * call moves the ratio by one frame. At 1 the ring lets go of the hunt and raises
 * m_OnProgressionDone. With m_DoScaleAnim off it doesn't listen, and its owner must call the
 * handlers itself.
 */
#include "game/scene/room/hunt/ARTreasureHuntProgressionUI.h"

#include "audio/AudioManager.h"
#include "audio/PlaySound.h"
#include "core/time/PauseManager.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/Global.h"
#include "game/scene/room/ARController.h"
#include "game/scene/room/ARToolsController.h"
#include "game/scene/room/hunt/HuntProgressionChevronUI.h"

namespace game
{
ENGINE_FIELDS(ARTreasureHuntProgressionUI, m_FillerRenderer, m_HuntProgressionChevronUI)

namespace
{
// How much of it fills in a second, and how fast it comes.
constexpr float PROGRESSION_SPEED = 0.25f, SCALE_SPEED = 10;
// Hidden, it lies around the screen.
constexpr Vector3 SHOWN_SCALE{1, 1, 1}, HIDDEN_SCALE{3.5f, 3.5f, 1};
}

void ARTreasureHuntProgressionUI::Init()
{
    Owner()->SetLocalScale(m_DoScaleAnim ? HIDDEN_SCALE : SHOWN_SCALE);
    for (const Ref<HuntProgressionChevronUI>& chevron : m_HuntProgressionChevronUI)
        chevron->Init();
    SetRatio(0);
}

Ref<TreasureHuntController> ARTreasureHuntProgressionUI::Hunt()
{
    return ARController::Instance()->GetARToolsController()->GetTreasureHuntController();
}

void ARTreasureHuntProgressionUI::ListenToHunt(bool isListening)
{
    if (!m_DoScaleAnim)
        return;
    const Ref<TreasureHuntController> hunt = Hunt();
    // Taken off first, so that listening twice doesn't count each frame twice.
    hunt->m_OnScreenCenterOnTreasureArea.Remove(this, &ARTreasureHuntProgressionUI::OnTargetOverTreasureArea);
    hunt->m_OnScreenCenterOutsideTreasureArea.Remove(this, &ARTreasureHuntProgressionUI::OnTargetOutsideTreasureArea);
    if (!isListening)
        return;
    hunt->m_OnScreenCenterOnTreasureArea.Add(this, &ARTreasureHuntProgressionUI::OnTargetOverTreasureArea);
    hunt->m_OnScreenCenterOutsideTreasureArea.Add(this, &ARTreasureHuntProgressionUI::OnTargetOutsideTreasureArea);
}

void ARTreasureHuntProgressionUI::Activate()
{
    Deactivate();
    m_IsActive = true;
    ListenToHunt(true);
}

void ARTreasureHuntProgressionUI::Deactivate()
{
    m_IsShown = m_IsActive = m_IsFull = false;
    // A tween still running would overwrite the scale set below.
    m_ScaleTweener.Kill();
    if (m_DoScaleAnim)
    {
        Owner()->SetLocalScale(HIDDEN_SCALE);
        // Show switches it on again with the first frame on the chest.
        Owner()->SetActive(false);
    }
    ListenToHunt(false);
    StopSound();
    SetRatio(0);
}

// The child looks at the chest, or elsewhere

void ARTreasureHuntProgressionUI::OnTargetOverTreasureArea()
{
    if (PauseManager::IsPaused() || m_IsFull)
        return;
    if (!m_IsShown)
        Show();
    // At 50 frames a second each adds 0.005, which fills it in four seconds.
    SetRatio(m_ProgressRatio + FrameTime() * PROGRESSION_SPEED);
    const Ref<AudioManager> sounds = AudioManager::Instance();
    // This runs in each frame, so the loop is started only when it isn't playing yet.
    if (sounds && !sounds->IsLoopingSFXPlaying(Global::SFXData::LoopingSFXTags::AR_FILLING_TARGET))
        sounds->PlayLoopingSFX(Global::SFXData::LoopingSFXTags::AR_FILLING_TARGET, "QVBX_AR_TargetFills", 1);
    if (m_ProgressRatio >= 1)
        OnProgressionDone();
}

void ARTreasureHuntProgressionUI::OnTargetOutsideTreasureArea()
{
    if (m_IsFull)
        return;
    SetRatio(m_ProgressRatio - FrameTime() * PROGRESSION_SPEED);
    StopSound();
    // At 0 this goes on being called, and m_IsShown keeps the tween from starting over.
    if (m_ProgressRatio <= 0 && m_IsShown)
        Hide();
}

void ARTreasureHuntProgressionUI::OnProgressionDone()
{
    // Set before the event: both handlers now return at once, until Deactivate clears it.
    m_IsFull = true;
    ListenToHunt(false);
    StopSound();
    PlaySound("QVBX_AR_TargetFull");
    if (m_IsActive)
        m_OnProgressionDone.Raise();
}

void ARTreasureHuntProgressionUI::SetRatio(float ratio)
{
    // Clamped, so the tests for 0 and 1 above meet exactly those values.
    m_ProgressRatio = Clamp01(ratio);
    m_FillerRenderer->OwnMaterial()->SetNumber("_Cutoff", m_ProgressRatio);
    for (const Ref<HuntProgressionChevronUI>& chevron : m_HuntProgressionChevronUI)
        chevron->OnFillerRatioChanged(m_ProgressRatio);
}

void ARTreasureHuntProgressionUI::StopSound() const
{
    if (const Ref<AudioManager> sounds = AudioManager::Instance();
        sounds && sounds->IsLoopingSFXPlaying(Global::SFXData::LoopingSFXTags::AR_FILLING_TARGET))
        sounds->StopLoopingSFX(Global::SFXData::LoopingSFXTags::AR_FILLING_TARGET, false);
}

// Into the middle, and out again

void ARTreasureHuntProgressionUI::Show()
{
    m_IsShown = true;
    Owner()->SetActive(true);
    ScaleTo(SHOWN_SCALE);
}

void ARTreasureHuntProgressionUI::Hide()
{
    // ScaleTo reads this to know whether to switch the ring off at the end.
    m_IsShown = false;
    StopSound();
    ScaleTo(HIDDEN_SCALE);
}

void ARTreasureHuntProgressionUI::ScaleTo(Vector3 scale)
{
    m_ScaleTweener.Kill();
    if (!m_DoScaleAnim)
        return Owner()->SetLocalScale(scale);
    // SCALE_SPEED is a speed, not a time, so a ring that turns back halfway takes less long.
    m_ScaleTweener = engine::ScaleTo(Owner(), scale, SCALE_SPEED).AtSpeed().Ease(eEase::IN_OUT_QUAD);
    // On wide screens it would still be seen at the sides.
    if (!m_IsShown)
        m_ScaleTweener.OnComplete([ring = Owner()] { ring->SetActive(false); });
}
}
