#pragma once

#include "ui/toolkit/PUIButtonEffect.h"
#include "ui/toolkit/PUIImage.h"

namespace game
{
// Lights a black picture up as long as it is pressed. Every later release makes it black again, whatever colour it got meanwhile.
class PressedButtonEffect : public PUIButtonEffect
{
    ENGINE_CLASS(PressedButtonEffect, PUIButtonEffect)

protected:
    void OnButtonPressed(Ref<IPUIButton> button) override;
    void OnButtonReleased(Ref<IPUIButton>) override { Restore(); }
    void OnButtonDeselected(Ref<IPUIButton>) override { Restore(); }

private:
    void Restore();

    Ref<Image> m_PUIImage;
    Colour m_HighlightedColor = Colour32{53, 53, 53};

    Colour m_PreviousColor = WHITE;
};

// Shows another picture as long as it is pressed.
class PressedImageButtonEffect : public PUIButtonEffect
{
    ENGINE_CLASS(PressedImageButtonEffect, PUIButtonEffect)

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnButtonPressed(Ref<IPUIButton>) override { Show({.m_Texture = m_PressedImage}); }
    void OnButtonReleased(Ref<IPUIButton>) override { Show(m_OriginalSprite); }
    void OnButtonDeselected(Ref<IPUIButton>) override { Show(m_OriginalSprite); }

private:
    void Show(const sSprite& sprite);

    Ref<Image> m_Image;
    Held<Texture> m_PressedImage;

    sSprite m_OriginalSprite;
};
}
