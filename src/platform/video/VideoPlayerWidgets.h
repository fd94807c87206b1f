/*
 * Declares the button and the slider of the film's controls, with a common base that shows and
 * hides them. The toolkit's events arrive in private handlers and leave as simpler ones, so
 * listeners needn't know the widgets behind them.
 */
#pragma once

#include "ui/toolkit/GraphicFader.h"
#include "ui/toolkit/PUIButton.h"
#include "ui/toolkit/PUISlider.h"

namespace game
{
// A control of the film screen, which comes and goes.
class VideoPlayerControl : public Component
{
    ENGINE_CLASS(VideoPlayerControl, Component)

public:
    void SetVisible(bool isVisible);

private:
    // May be unset; SetVisible then changes only whether the control can be used.
    Ref<GraphicFader> m_GraphicFader;
};

// A key that can change its pictures and reports its release, without saying which toolkit button
// it was.
class VideoPlayerButton : public VideoPlayerControl
{
    ENGINE_CLASS(VideoPlayerButton, VideoPlayerControl)

public:
    Event<> Released;
    // One without a picture changes nothing.
    void SetIdleSprite(const sSprite& sprite);
    void SetPressedSprite(const sSprite& sprite);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnReleased(Ref<IPUIButton>) { Released.Raise(); }

    Ref<PUIButton> m_Button;
};

// Where in the film it is, from 0 to 1.
class VideoPlayerSlider : public VideoPlayerControl
{
    ENGINE_CLASS(VideoPlayerSlider, VideoPlayerControl)

public:
    Event<> DragStarted, DragEnded;
    // Raised for each change that the toolkit's slider reports, during a drag or not; a listener
    // tells them apart by the two events above.
    Event<float> ValueUpdated;

    // Here and in SetValue, m_Slider must already be set.
    float Value() const { return m_Slider->Value(); }
    void SetValue(float value) { m_Slider->SetValue(value); }
    void SetSprites(const sSprite& handle, const sSprite& background, const sSprite& fill);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnValueChanged(float value) { ValueUpdated.Raise(value); }
    void OnDragStarted(const sPointer&) { DragStarted.Raise(); }
    void OnDragEnded(const sPointer&) { DragEnded.Raise(); }

    Ref<PUISlider> m_Slider;
};
}
