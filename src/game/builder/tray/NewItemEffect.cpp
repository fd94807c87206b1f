/*
 * Runs two endless tweens, one that turns the rays and one that grows the ring from nothing to
 * full size, and takes the ring's alpha from its own scale at each step. The shown flag is kept
 * apart from the container's active state, so that OnEnable can bring the right state back.
 */
#include "game/builder/tray/NewItemEffect.h"

#include "engine/tween/Motions.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(NewItemEffect, m_NewItemEffectContainer, m_NewItemLightCircle, m_NewItemLightRays)

void NewItemEffect::PlayEffect()
{
    constexpr float SECONDS_PER_TURN = 5, SECONDS_PER_RING = 2;
    // Tweens of an earlier call would otherwise run on beside the new ones.
    StopEffect(false);
    m_IsShown = true;
    m_NewItemEffectContainer->SetActive(true);
    m_RotateTween = TurnBy(m_NewItemLightRays->Owner(), {0, 0, 360}, SECONDS_PER_TURN).Ease(eEase::LINEAR).Forever(eLoop::INCREMENTAL);
    m_NewItemLightCircle->Owner()->SetLocalScale({0, 0, 1});
    m_GlowTween = ScaleTo(m_NewItemLightCircle->Owner(), Vector3{1, 1, 1}, SECONDS_PER_RING)
                      .Ease(eEase::LINEAR)
                      .Forever()
                      .OnStep(this, &NewItemEffect::FadeCircle);
}

// In the last quarter of its growth.
void NewItemEffect::FadeCircle()
{
    constexpr float FADE_BEGIN = 0.75f;
    const float scale = m_NewItemLightCircle->Owner()->LocalScale().x;
    // A scale up to 0.75 gives alpha 1, 0.875 gives 0.5 and 1 gives 0, so the ring has vanished at
    // full size.
    m_NewItemLightCircle->SetAlpha(1 - Clamp01((scale - FADE_BEGIN) / (1 - FADE_BEGIN)));
}

void NewItemEffect::StopEffect(bool turnOffVisuals)
{
    m_RotateTween.Kill();
    m_GlowTween.Kill();
    if (!turnOffVisuals)
        return;
    m_IsShown = false;
    m_NewItemEffectContainer->SetActive(false);
}

// The list switches on all that hangs below an entry when that comes into sight.
void NewItemEffect::OnEnable() { m_NewItemEffectContainer->SetActive(m_IsShown); }
}
