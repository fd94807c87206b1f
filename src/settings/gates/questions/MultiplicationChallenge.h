#pragma once

#include "settings/gates/questions/TypedAnswerChallenge.h"

namespace game
{
// A sum that needs no paper, and some years at school.
class MultiplicationChallenge : public TypedAnswerChallenge
{
public:
    MultiplicationChallenge() { MultiplicationChallenge::Reset(); }

    void Reset() override;
};
}
