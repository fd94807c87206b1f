/*
 * Base of start-up screens: Show and Hide switch the root object, then call OnShown and OnHidden,
 * which raise the events.
 */
#pragma once

#include "engine/Engine.h"

namespace game
{
// What the child sees while the app starts.
class InitializationScreen : public Component
{
    ENGINE_CLASS(InitializationScreen, Component)

public:
    Event<Ref<InitializationScreen>> Shown, Hidden;

    virtual void Show();
    virtual void Hide();

protected:
    virtual void OnShown() { Shown.Raise(this); }
    // AppInitializer removes the screen on Hidden, so an override has to raise it for the screen
    // to be destroyed.
    virtual void OnHidden() { Hidden.Raise(this); }

private:
    Ref<SceneObject> m_Root;
};
}
