#pragma once

#include "engine/Engine.h"

namespace game
{
// A component that is told of each pause of the game while it is enabled.
class PausableBehaviour : public Component
{
    ENGINE_CLASS(PausableBehaviour, Component)

protected:
    virtual void OnPaused() = 0;
    virtual void OnResumed() = 0;

    void OnEnable() override;
    void OnDisable() override;
};
}
