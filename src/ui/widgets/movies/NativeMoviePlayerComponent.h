#pragma once

#include "core/notifications/Observer.h"
#include "core/touch/TappableComponent.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
// A control of the film screen: the whole screen takes taps, which show and hide a key. Without a key a tap ends the film.
class NativeMoviePlayerComponent : public Observer, public ITappable
{
    ENGINE_CLASS(NativeMoviePlayerComponent, Observer)

public:
    bool OnTapped(const TouchEvent& event) override;
    void SetShowButtonAtStart(bool isShown);
    // Puts a key that skips back where it began, for a screen that shows another film.
    void InitSkipButton();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

    void SetButtonVisiblility(bool isVisible);
    bool CanBeTapped() const;
    void ToggleButton();
    bool IsFiredBy(Ref<ISubject> subject, const Value& arguments) const { return m_Button && m_Button->IsFired(subject, arguments); }

    Ref<UIButton> m_Button;
    eTouchPriority m_TouchPriority = eTouchPriority::LOWEST;
    bool m_IsButtonAlwaysVisible = false, m_ShowButtonAtStart = false;
    // Whether there is one to skip with, and whether a tap anywhere does it.
    bool m_UseSkipButton = false, m_UseFullScreenTransparentButton = false;

private:
    TappableComponent m_TappableComponent{this};
};

// Skips the film, after a delay if there is one.
class NativeMoviePlayerSkipComponent : public NativeMoviePlayerComponent
{
    ENGINE_CLASS(NativeMoviePlayerSkipComponent, NativeMoviePlayerComponent)

public:
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;
    bool OnTapped(const TouchEvent& event) override;

    float m_SkipTimer = 0;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void Skip();

    // Where the key hangs, by the shape of the screen.
    Ref<SceneObject> m_LandscapeButtonAnchor, m_PortraitButtonAnchor;
};

// Does what the film screen has been given to do.
class NativeMoviePlayerActionComponent : public NativeMoviePlayerComponent
{
    ENGINE_CLASS(NativeMoviePlayerActionComponent, NativeMoviePlayerComponent)

public:
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;
};
}
