/*
 * Fades a sprite between alpha 0 and 1 without end, and hides it through its renderer when
 * stopped; the sprite must be set before OnCreate, which already uses it.
 */
#include "game/builder/hints/ButtonGlowHint.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(ButtonGlowHint, m_ButtonGlowSprite)

void ButtonGlowHint::PlayEffect()
{
    StopEffect();
    m_ButtonGlowSprite->GetMeshRenderer()->SetEnabled(true);
    m_ButtonGlowSprite->SetAlpha(0);
    m_GlowTween = Animate(
                      m_ButtonGlowSprite, [sprite = m_ButtonGlowSprite] { return sprite->Alpha(); },
                      [sprite = m_ButtonGlowSprite](float alpha) { sprite->SetAlpha(alpha); }, 1, 1)
                      .Forever(eLoop::YOYO);
}

void ButtonGlowHint::StopEffect()
{
    // Killed first, or the tween could overwrite the alpha set next.
    m_GlowTween.Kill();
    m_ButtonGlowSprite->SetAlpha(1);
    m_ButtonGlowSprite->GetMeshRenderer()->SetEnabled(false);
}
}
