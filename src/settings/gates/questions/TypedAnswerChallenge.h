#pragma once

#include "settings/gates/questions/AgeGateChallenge.h"

namespace game
{
// A question with one right answer. It is judged as soon as as much has been typed.
class TypedAnswerChallenge : public AgeGateChallenge
{
public:
    eResponse Attempt(const std::string& value) override
    {
        return value.empty() || value.size() != m_Answer.size() ? eResponse::NONE : AgeGateChallenge::Attempt(value);
    }

protected:
    using AgeGateChallenge::AgeGateChallenge;
    bool IsValidResponse(const std::string& value) override { return value == m_Answer; }

    std::string m_Answer;
};
}
