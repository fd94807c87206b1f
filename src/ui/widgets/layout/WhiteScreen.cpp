/*
 * Every fade runs through Fade, which stops the one before it, so a single tween at a time changes
 * the alpha.
 */
#include "ui/widgets/layout/WhiteScreen.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(WhiteScreen, m_Renderer)

void WhiteScreen::Come(float duration, Call then) { Fade(1, duration, std::move(then)); }

void WhiteScreen::Go(float duration, Call then)
{
    Fade(0, duration,
         [this, then = std::move(then)]
         {
             // Switched off before the callback runs, so that a callback which calls Come again
             // leaves the picture on.
             m_Renderer->SetEnabled(false);
             if (then)
                 then();
         });
}

void WhiteScreen::Flash(float duration)
{
    // Only the alpha is set here; Fade, called through Go, switches the renderer on.
    m_Renderer->OwnMaterial()->SetAlpha(1);
    Go(duration);
}

void WhiteScreen::Hide()
{
    m_Fade.Kill();
    m_Renderer->OwnMaterial()->SetAlpha(0);
    m_Renderer->SetEnabled(false);
}

void WhiteScreen::Fade(float alpha, float duration, Call then)
{
    m_Fade.Kill();
    m_Renderer->SetEnabled(true);
    m_Fade = FadeTo(m_Renderer->OwnMaterial(), alpha, duration).Ease(eEase::LINEAR).OnComplete(std::move(then));
}
}
