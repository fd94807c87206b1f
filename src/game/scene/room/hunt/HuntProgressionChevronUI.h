#pragma once

#include "engine/Engine.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Tween.h"

namespace game
{
class PemboSprite;

// A chevron beside the hunt's ring. It lights up when the ring has filled so far.
class HuntProgressionChevronUI : public Component
{
    ENGINE_CLASS(HuntProgressionChevronUI, Component)

public:
    void Init();
    void OnFillerRatioChanged(float ratio);

protected:
    void OnDestroy() override { m_AlphaTweener.Kill(); }

private:
    void FadeGlow(float alpha);

    Ref<PemboSprite> m_ChevronGlowSprite;
    float m_ActivationRatio = 1;
    Ref<ParticleSystem> m_ActivationParticles;
    Ref<AudioClip> m_ActivationSFX;

    bool m_IsGlowActive = false;
    Tween m_AlphaTweener;
};
}
