#pragma once

#include "engine/canvas/ValueBar.h"
#include "ui/toolkit/PUIImage.h"

namespace game
{
// A slider whose pictures can be replaced, and which tells when a finger takes and leaves it: a film stands still meanwhile.
class PUISlider : public Slider, public IPUIElement
{
    ENGINE_CLASS(PUISlider, Slider)

public:
    Event<const sPointer&> DragStarted, DragEnded;

    // One without a picture changes nothing.
    void SetBackgroundImage(const sSprite& sprite) { SetImage(m_Background, sprite); }
    void SetHandleImage(const sSprite& sprite) { SetImage(m_Handle, sprite); }
    void SetFillImage(const sSprite& sprite) { SetImage(m_Fill, sprite); }

    void OnBeginDrag(sPointer& pointer) override { DragStarted.Raise(pointer); }
    void OnEndDrag(sPointer& pointer) override { DragEnded.Raise(pointer); }

private:
    static void SetImage(Ref<Image> image, const sSprite& sprite);

    Ref<Image> m_Background, m_Handle, m_Fill;
};

class PUISliderHandle : public PUIImage
{
    ENGINE_CLASS(PUISliderHandle, PUIImage)
};
}
