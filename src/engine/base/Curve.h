#pragma once

#include "engine/base/Fields.h"

#include <optional>

namespace engine
{
// [time, value], or with the steepness there as a third number; a fourth one is that behind the key.
struct sCurveKey
{
    float m_Time = 0, m_Value = 0;
    std::optional<float> m_Before, m_Behind;
};
void ReadValue(const Source& source, sCurveKey& key);

enum class eCurve
{
    // Runs through the keys without swinging past them.
    SMOOTH,
    LINEAR,
    // Holds each value until the next key.
    STEPS,
};

// A value over time, drawn by hand: `{ "m_Keys": [[0, 0], [0.2, 1.1], [0.3, 1]] }`. Before the first key and behind the last
// one it stays as it is there.
class Curve
{
public:
    Curve() = default;
    Curve(std::vector<sCurveKey> keys, eCurve form = eCurve::SMOOTH) : m_Form(form), m_Keys(std::move(keys)) {}

    float Length() const { return m_Keys.empty() ? 0 : m_Keys.back().m_Time; }
    float At(float time) const;
    float operator()(float time) const { return At(time); }

private:
    float Steepness(std::size_t key) const;

    eCurve m_Form = eCurve::SMOOTH;
    std::vector<sCurveKey> m_Keys;

public:
    ENGINE_RECORD(m_Form, m_Keys)
};
}
