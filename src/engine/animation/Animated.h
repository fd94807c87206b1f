#pragma once

#include "engine/scene/World.h"

namespace engine
{
// A component that plays clips on its object. It has its turn after the tweens and before the late hooks. Switched off it holds
// still, and goes on where it was.
class Animated : public Component
{
    ENGINE_CLASS(Animated, Component)

protected:
    void OnEnable() override;
    void OnDisable() override;

    virtual void Animate(float seconds) = 0;

private:
    friend struct sAnimatedList;
};
}
