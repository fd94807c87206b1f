#pragma once

#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
// A sprite whose picture, alpha and sight follow the curves of an animation clip: that writes its fields.
class PemboAnimationCurveSprite : public PemboSprite
{
    ENGINE_CLASS(PemboAnimationCurveSprite, PemboSprite)

protected:
    void OnLateFrame() override;

private:
    bool m_IsAnimatingSpriteId = false;
    float m_AnimationSpriteId = 0;
    bool m_IsAnimatingAlpha = false;
    float m_Alpha = 1;
    bool m_IsAnimatingRenderer = false;
    // Shown from one half on.
    float m_IsRendererEnabled = 1;
};
}
