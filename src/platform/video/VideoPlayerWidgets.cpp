/*
 * Puts the film's controls on top of the toolkit's widgets. Showing and hiding changes both how a
 * control looks and whether it can be used. Each widget's events are taken in OnEnable, given back
 * in OnDisable, and raised again as the control's own.
 */
#include "platform/video/VideoPlayerWidgets.h"

namespace game
{
ENGINE_FIELDS(VideoPlayerControl, m_GraphicFader)
ENGINE_FIELDS(VideoPlayerButton, m_Button)
ENGINE_FIELDS(VideoPlayerSlider, m_Slider)

void VideoPlayerControl::SetVisible(bool isVisible)
{
    // Hidden, it is out of reach for fingers and arrow keys.
    if (const Ref<Selectable> widget = Get<Selectable>())
        widget->SetInteractable(isVisible);
    if (const Ref<Graphic> touched = Get<Graphic>())
        touched->SetTakesTouches(isVisible);
    // Without a fader only the reach has changed, and nothing here alters the look.
    if (!m_GraphicFader)
        return;
    if (isVisible)
        m_GraphicFader->FadeIn();
    else
        m_GraphicFader->FadeOut();
}

void VideoPlayerButton::SetIdleSprite(const sSprite& sprite)
{
    // The idle picture lies on the button's target graphic, which must be an image to take it.
    if (const Ref<Image> image = m_Button ? Cast<Image>(m_Button->TargetGraphic()) : Ref<Image>(); image && sprite.m_Texture)
        image->SetSprite(sprite);
}

void VideoPlayerButton::SetPressedSprite(const sSprite& sprite)
{
    if (!m_Button || !sprite.m_Texture)
        return;
    // The states are read, changed in one place and written back as a whole, so the pictures for
    // the other states stay as they are.
    sSpriteStates states = m_Button->SpriteStates();
    states.m_Pressed = sprite;
    m_Button->SetSpriteStates(states);
}

void VideoPlayerButton::OnEnable()
{
    if (m_Button)
        m_Button->Released.AddOnce(this, &VideoPlayerButton::OnReleased);
}

void VideoPlayerButton::OnDisable()
{
    if (m_Button)
        m_Button->Released.Remove(this, &VideoPlayerButton::OnReleased);
}

void VideoPlayerSlider::SetSprites(const sSprite& handle, const sSprite& background, const sSprite& fill)
{
    if (!m_Slider)
        return;
    // Unlike the button's pictures, these are passed on without a check for a texture.
    m_Slider->SetHandleImage(handle);
    m_Slider->SetBackgroundImage(background);
    m_Slider->SetFillImage(fill);
}

void VideoPlayerSlider::OnEnable()
{
    if (!m_Slider)
        return;
    // Each handler added here needs its match in OnDisable, or a disabled slider would go on
    // raising events.
    m_Slider->ValueChanged.AddOnce(this, &VideoPlayerSlider::OnValueChanged);
    m_Slider->DragStarted.AddOnce(this, &VideoPlayerSlider::OnDragStarted);
    m_Slider->DragEnded.AddOnce(this, &VideoPlayerSlider::OnDragEnded);
}

void VideoPlayerSlider::OnDisable()
{
    if (!m_Slider)
        return;
    m_Slider->ValueChanged.Remove(this, &VideoPlayerSlider::OnValueChanged);
    m_Slider->DragStarted.Remove(this, &VideoPlayerSlider::OnDragStarted);
    m_Slider->DragEnded.Remove(this, &VideoPlayerSlider::OnDragEnded);
}
}
