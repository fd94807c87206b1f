#pragma once

#include <functional>
#include <type_traits>

namespace engine
{
// How a movement starts and ends. IN starts gently, OUT ends gently, IN_OUT does both.
enum class eEase
{
    LINEAR,
    IN_SINE,
    OUT_SINE,
    IN_OUT_SINE,
    IN_QUAD,
    OUT_QUAD,
    IN_OUT_QUAD,
    IN_CUBIC,
    OUT_CUBIC,
    IN_OUT_CUBIC,
    IN_QUART,
    OUT_QUART,
    IN_OUT_QUART,
    IN_QUINT,
    OUT_QUINT,
    IN_OUT_QUINT,
    IN_EXPO,
    OUT_EXPO,
    IN_OUT_EXPO,
    IN_CIRC,
    OUT_CIRC,
    IN_OUT_CIRC,
    // Goes a little past the end and comes back.
    IN_BACK,
    OUT_BACK,
    IN_OUT_BACK,
    // Swings around the end like a spring.
    IN_ELASTIC,
    OUT_ELASTIC,
    IN_OUT_ELASTIC,
    IN_BOUNCE,
    OUT_BOUNCE,
    IN_OUT_BOUNCE,
};

// Leads the part of the time that has passed to the part of the way that is done.
class Ease
{
public:
    static constexpr float OVERSHOOT = 1.70158f, PERIOD = 0.3f;

    // How far BACK goes past the end (the usual value means a tenth of the way), and what part of the time ELASTIC takes for
    // one swing.
    Ease(eEase kind, float overshoot = OVERSHOOT, float period = PERIOD) : m_Kind(kind), m_Overshoot(overshoot), m_Period(period) {}
    // A Curve, or any function of the time.
    template <class Function>
        requires std::is_invocable_r_v<float, const Function&, float>
    Ease(Function curve) : m_Curve(std::move(curve))
    {
    }

    // Exactly 0 at 0 and 1 at 1, unless it is a function.
    double At(double time) const;

private:
    double In(double time) const;

    eEase m_Kind = eEase::LINEAR;
    float m_Overshoot = OVERSHOOT, m_Period = PERIOD;
    std::function<float(float)> m_Curve;
};
}
