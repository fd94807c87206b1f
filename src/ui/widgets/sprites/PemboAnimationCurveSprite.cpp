/*
 * Late in each frame, copies the animated fields to the sprite, each only if its flag is set; a
 * picture number of 2.6 is rounded to 3.
 */
#include "ui/widgets/sprites/PemboAnimationCurveSprite.h"

namespace game
{
ENGINE_FIELDS(PemboAnimationCurveSprite, m_IsAnimatingSpriteId, m_AnimationSpriteId, m_IsAnimatingAlpha, m_Alpha, m_IsAnimatingRenderer,
              m_IsRendererEnabled)

void PemboAnimationCurveSprite::OnLateFrame()
{
    if (m_IsAnimatingSpriteId)
        SetSpriteId(int(std::lround(m_AnimationSpriteId)));
    if (m_IsAnimatingAlpha)
        SetAlpha(m_Alpha);
    if (m_IsAnimatingRenderer)
        GetMeshRenderer()->SetEnabled(m_IsRendererEnabled >= 0.5f);
}
}
