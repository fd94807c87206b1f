#pragma once

#include "engine/Engine.h"

namespace game
{
// A question that only grown-ups can answer.
class AgeGate : public Component
{
    ENGINE_CLASS(AgeGate, Component)

public:
    enum class eResult
    {
        SUCCESS,
        FAILED,
        CANCELLED,
    };
    enum class eChallengeType
    {
        // The one that is set for the place, or for all.
        DEFAULT,
        AGE,
        BIRTH_YEAR,
        MULTIPLICATION,
        SEQUENCE,
        SHAPE,
        CUSTOM_MIXED_AUDIENCE_GATE,
        SHAPE_IMAGE,
        ACCESS_CODE,
        EXIT_GATE,
        EXIT_SHAPE_IMAGE,
    };
};
}
