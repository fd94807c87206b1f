/*
 * Lights or dims a glow when the ring's ratio crosses m_ActivationRatio; on the way up it also
 * plays particles and a sound.
 */
#include "game/scene/room/hunt/HuntProgressionChevronUI.h"

#include "audio/PlaySound.h"
#include "engine/tween/Motions.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(HuntProgressionChevronUI, m_ChevronGlowSprite, m_ActivationRatio, m_ActivationParticles, m_ActivationSFX)

void HuntProgressionChevronUI::Init() { m_ChevronGlowSprite->SetAlpha(0); }

void HuntProgressionChevronUI::OnFillerRatioChanged(float ratio)
{
    const bool isReached = ratio >= m_ActivationRatio;
    // With a ratio of 0.5 set, going from 0.4 to 0.5 lights it, 0.6 changes nothing, and 0.4 again
    // dims it.
    if (std::exchange(m_IsGlowActive, isReached) == isReached)
        return;
    FadeGlow(isReached ? 1 : 0);
    if (!isReached)
        return;
    if (m_ActivationParticles)
        m_ActivationParticles->Play();
    PlaySound(m_ActivationSFX);
}

void HuntProgressionChevronUI::FadeGlow(float alpha)
{
    const Ref<PemboSprite> glow = m_ChevronGlowSprite;
    // Otherwise the end of a fade out could switch off a glow that lights up again.
    m_AlphaTweener.Kill();
    glow->Owner()->SetActive(true);
    m_AlphaTweener = Animate(
                         glow, [glow] { return glow->Alpha(); }, [glow](float value) { glow->SetAlpha(value); }, alpha, 0.25f)
                         .Ease(eEase::LINEAR)
                         .OnComplete([glow, alpha] { glow->Owner()->SetActive(alpha > 0); });
}
}
