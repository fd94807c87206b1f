#pragma once

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/base/Random.h"

namespace game
{
// A range to pick from, as components store it.
struct MinMaxFloat
{
    float Min = 0, Max = 0;

    float GetRandomValue() const { return engine::GlobalRandom().Float(Min, Max); }
    float Lerp(float ratio) const { return engine::Lerp(Min, Max, ratio); }

    ENGINE_RECORD(Min, Max)
};

// The same for whole numbers. The upper end is never picked.
struct MinMaxInt
{
    int Min = 0, Max = 0;

    int GetRandomValue() const { return engine::GlobalRandom().Int(Min, Max); }
    float Lerp(float ratio) const { return engine::Lerp(float(Min), float(Max), ratio); }

    ENGINE_RECORD(Min, Max)
};
}
