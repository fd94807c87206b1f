#pragma once

#include "settings/gates/questions/TypedAnswerChallenge.h"

namespace game
{
// A code that only those know whom the maker told.
class AccessCodeChallenge : public TypedAnswerChallenge
{
public:
    AccessCodeChallenge() { AccessCodeChallenge::Reset(); }

    void Reset() override;
};
}
