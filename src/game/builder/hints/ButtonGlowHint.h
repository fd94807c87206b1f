#pragma once

#include "engine/tween/Tween.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
// The light around a button, which breathes until the button was pressed.
class ButtonGlowHint : public Component
{
    ENGINE_CLASS(ButtonGlowHint, Component)

public:
    void PlayEffect();
    void StopEffect();
    Ref<PemboSprite> Sprite() const { return m_ButtonGlowSprite; }

protected:
    void OnCreate() override { StopEffect(); }
    void OnDestroy() override { m_GlowTween.Kill(); }

private:
    Ref<PemboSprite> m_ButtonGlowSprite;
    Tween m_GlowTween;
};
}
