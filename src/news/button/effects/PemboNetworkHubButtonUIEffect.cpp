/*
 * Moves the button and picks the moment at which its picture changes. StartEffect begins a change
 * by clips, by scale or by a material value; on the way each kind calls ChangeIcon, which asks
 * CanSwitchIcon and then sets the button's status to SWITCH_ICON. Clips and lights run as
 * routines, sizes as a chain of tweens in m_CurrentTween. All of them take scaled or real time as
 * the manager says, so the manager must exist before an effect starts.
 */
#include "news/button/effects/PemboNetworkHubButtonUIEffect.h"

#include "news/button/PemboNetworkHubButtonManager.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubButtonUIEffect)
ENGINE_FIELDS(PemboNetworkHubButtonUIBlurb, m_Animation)
ENGINE_FIELDS(PemboNetworkHubButtonUIBlurbWave, m_IntroSparkles)
ENGINE_FIELDS(PemboNetworkHubButtonUIBlurbBalloon)
ENGINE_FIELDS(PemboNetworkHubButtonUISpinner, m_SpinScaleThreshold, m_Duration)
ENGINE_FIELDS(PemboNetworkHubButtonUIPunchScale, m_MaxScaleUp)
ENGINE_FIELDS(PemboNetworkHubButtonUILight, m_Renderer, m_ShiningTime)
ENGINE_FIELDS(PemboNetworkHubButtonUIShine)
ENGINE_FIELDS(PemboNetworkHubButtonUISparkle, m_SparkleParticleSystem)

namespace
{
bool UsesUnscaledTime() { return PemboNetworkHubButtonManager::Instance()->UseUnscaledTime(); }
}

// What they share

void PemboNetworkHubButtonUIEffect::OnCreate() { m_PemboNetworkHubButton = GetComponentInObject<PemboNetworkHubButton>(Owner()); }

// Without stopAnimation a running tween goes on to its end, and what waits for that end is still
// called.
void PemboNetworkHubButtonUIEffect::StopEffect(bool stopAnimation)
{
    if (stopAnimation)
        m_CurrentTween.Kill();
}

void PemboNetworkHubButtonUIEffect::ChangeIcon()
{
    if (CanSwitchIcon())
        m_PemboNetworkHubButton->SetCurrentStatus(ePemboNetworkHubButtonStatus::SWITCH_ICON);
}

Wait PemboNetworkHubButtonUIEffect::Pause(float seconds) { return UsesUnscaledTime() ? RealSeconds(seconds) : Seconds(seconds); }
float PemboNetworkHubButtonUIEffect::FrameSeconds() { return UsesUnscaledTime() ? RealFrameTime() : FrameTime(); }

void PemboNetworkHubButtonUIEffect::ScaleTo(Vector3 scale, float seconds, std::function<void()> done)
{
    m_CurrentTween = engine::ScaleTo(Owner(), scale, seconds);
    if (UsesUnscaledTime())
        m_CurrentTween.InRealTime();
    if (done)
        m_CurrentTween.OnComplete(done);
}

// Clips

Wait PemboNetworkHubButtonUIBlurb::Play(const char* clip) const
{
    m_Animation->Play(clip);
    return Pause(m_Animation->Length(clip));
}

void PemboNetworkHubButtonUIBlurb::StartEffect()
{
    // A change that still waits is dropped first, else two routines would play clips over each
    // other.
    StopRoutines();
    Start(Change());
}

void PemboNetworkHubButtonUIBlurb::PlaySlideEffect() { Start(SlideIn()); }

void PemboNetworkHubButtonUIBlurb::StopEffect(bool stopAnimation)
{
    // Routines end before "Out" plays; one left waiting would wake and put "Still" or an idle clip
    // over it.
    StopRoutines();
    PemboNetworkHubButtonUIEffect::StopEffect(stopAnimation);
    if (stopAnimation)
        m_Animation->Stop();
    else
        m_Animation->Play("Out");
}

Routine PemboNetworkHubButtonUIBlurbWave::SlideIn()
{
    constexpr float SPARKLING = 0.75f, REST = 1.5f;
    const float length = m_Animation->Length("In");
    m_Animation->Play("In");
    co_yield Pause(SPARKLING);
    m_IntroSparkles->Stop();
    // Counted from the end of the sparkles: with a clip of 1 second, "Still" begins at 1.75.
    co_yield Pause(length);
    m_Animation->Play("Still");
    co_yield Pause(REST);
    m_Animation->Play("Idle_02");
}

Routine PemboNetworkHubButtonUIBlurbWave::Change()
{
    constexpr float TURNED = 0.5f, REST = 1.5f;
    const float length = m_Animation->Length("ChangeIcons");
    m_Animation->Play("ChangeIcons");
    co_yield Pause(TURNED);
    ChangeIcon();
    // Only the rest of the clip: if it lasts 2 seconds, the picture changes at 0.5, "Still" starts
    // at 2 and "Idle_02" at 3.5.
    co_yield Pause(length - TURNED);
    m_Animation->Play("Still");
    co_yield Pause(REST);
    m_Animation->Play("Idle_02");
}

void PemboNetworkHubButtonUIBlurbWave::StopEffect(bool stopAnimation)
{
    PemboNetworkHubButtonUIBlurb::StopEffect(stopAnimation);
    if (stopAnimation)
        m_IntroSparkles->Stop();
}

Routine PemboNetworkHubButtonUIBlurbBalloon::SlideIn()
{
    constexpr float RISING = 0.75f;
    const float length = m_Animation->Length("In");
    m_Animation->Play("In");
    co_yield Pause(RISING + length);
    co_yield Play("Idle_01");
    m_Animation->Play("Idle_02");
}

Routine PemboNetworkHubButtonUIBlurbBalloon::Change()
{
    constexpr float WAIT = 2;
    co_yield Pause(WAIT);
    ChangeIcon();
    co_yield Play("Idle_01");
    m_Animation->Play("Idle_02");
}

// Sizes

void PemboNetworkHubButtonUISpinner::StartEffect()
{
    // CanSwitchIcon needs this when the tween is done. Only x narrows, by default to 0.15 in 0.1
    // seconds, and widens again in another 0.1.
    m_IsSpinning = true;
    ScaleTo({m_SpinScaleThreshold, m_OriginalScale.y, m_OriginalScale.z}, m_Duration,
            Bind(this, &PemboNetworkHubButtonUISpinner::OnScaleComplete));
}

void PemboNetworkHubButtonUISpinner::OnScaleComplete()
{
    ChangeIcon();
    ScaleTo(m_OriginalScale, m_Duration);
}

// Once for each turn.
bool PemboNetworkHubButtonUISpinner::CanSwitchIcon()
{
    // The width is tested first, so that a call while it is still too wide leaves the flag set.
    return Owner()->LocalScale().x <= m_SpinScaleThreshold && std::exchange(m_IsSpinning, false);
}

void PemboNetworkHubButtonUISpinner::StopEffect(bool)
{
    Owner()->SetLocalScale(m_OriginalScale);
    m_IsSpinning = false;
}

void PemboNetworkHubButtonUIPunchScale::StartEffect()
{
    m_IsSpinning = true;
    ScaleTo(Vector3{1, 1, 1} * m_SpinScaleThreshold, m_Duration, Bind(this, &PemboNetworkHubButtonUIPunchScale::OnScaleComplete));
}

void PemboNetworkHubButtonUIPunchScale::OnScaleComplete()
{
    const Vector3 original = m_OriginalScale;
    // With the defaults and an original of 1, it grows from 0.15 to 1.3, then settles at 1. The
    // last tween has no callback, which ends the chain.
    ScaleTo(original + Vector3{1, 1, 1} * m_MaxScaleUp, m_Duration, [this, original] { ScaleTo(original, m_Duration); });
    ChangeIcon();
}

// Lights

void PemboNetworkHubButtonUILight::StartEffect()
{
    StopRoutines();
    Start(Shine());
}

Routine PemboNetworkHubButtonUILight::Shine()
{
    if (!m_Renderer)
        co_return;
    const sRun run = GetRun();
    bool hasChanged = false;
    // The loop ends only once time is past m_ShiningTime, so the last step is at m_End and even a
    // single long frame reaches m_ChangeAt. With an end of 2 and a change at 1.1, the picture
    // changes about 0.275 seconds into 0.5.
    for (float time = 0; time <= m_ShiningTime;)
    {
        time += FrameSeconds();
        const float value = run.m_End * std::min(time / m_ShiningTime, 1.0f);
        m_Renderer->OwnMaterial()->SetNumber(run.m_Value, value);
        // Once, however few frames there are.
        if (value >= run.m_ChangeAt && !std::exchange(hasChanged, true))
            ChangeIcon();
        OnStep();
        co_yield NextFrame();
    }
    m_Renderer->OwnMaterial()->SetNumber(run.m_Value, run.m_After);
}
}
