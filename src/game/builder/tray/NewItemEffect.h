#pragma once

#include "engine/Engine.h"
#include "engine/tween/Tween.h"

namespace game
{
class PemboSprite;

// Turning rays and a growing ring of light behind something in the tray that the child has not tried yet.
class NewItemEffect : public Component
{
    ENGINE_CLASS(NewItemEffect, Component)

public:
    Ref<SceneObject> NewItemEffectContainer() const { return m_NewItemEffectContainer; }
    void PlayEffect();
    // Otherwise it stands still where it is.
    void StopEffect(bool turnOffVisuals);

protected:
    void OnCreate() override { StopEffect(true); }
    void OnEnable() override;
    void OnDestroy() override { StopEffect(false); }

private:
    void FadeCircle();

    Ref<SceneObject> m_NewItemEffectContainer;
    Ref<PemboSprite> m_NewItemLightCircle, m_NewItemLightRays;

    Tween m_RotateTween, m_GlowTween;
    bool m_IsShown = false;
};
}
