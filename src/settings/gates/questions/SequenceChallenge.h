#pragma once

#include "settings/gates/questions/TypedAnswerChallenge.h"

namespace game
{
// Digits in words, to be typed. Whoever can't read passes it once in some thousand times.
class SequenceChallenge : public TypedAnswerChallenge
{
public:
    SequenceChallenge();

    void Reset() override;

    // From the next question on.
    void SetLength(int length) { m_Length = length; }

private:
    int m_Length = 4;
};
}
