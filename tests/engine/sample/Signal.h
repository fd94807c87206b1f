#pragma once

#include "engine/Engine.h"

namespace game
{
class Car;

enum class eSignal
{
    RED,
    GREEN,
};

// The lamp beside the track. A tap changes it, and waiting cars hear of it.
class Signal : public Component
{
    ENGINE_CLASS(Signal, Component)

public:
    Event<eSignal> Changed;

    void Toggle();
    eSignal Colour() const { return m_Colour; }
    void SetWaiting(Ref<Car> car) { m_Waiting = car; }
    Ref<Car> Waiting() const { return m_Waiting; }

private:
    eSignal m_Colour = eSignal::GREEN;
    Ref<Car> m_Waiting;
};
}
