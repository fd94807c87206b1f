#pragma once

#include "core/touch/TappableComponent.h"

namespace game
{
// A toy that only stands there for fun: it hops when it is tapped.
class HoppingToy : public Component, public ITappable
{
    ENGINE_CLASS(HoppingToy, Component)

public:
    bool OnTapped(const TouchEvent& event) override;

protected:
    void OnStart() override;
    void OnDestroy() override { m_Touch.UnregisterTouchComponent(); }

private:
    // Heard with each hop; none when it is empty.
    std::string m_Sound;
    eTouchPriority m_TouchPriority = eTouchPriority::LOWEST;
    float m_Ground = 0;
    TappableComponent m_Touch{this};
};
}
