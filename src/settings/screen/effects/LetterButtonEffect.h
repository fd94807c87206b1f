#pragma once

#include "settings/screen/effects/AgeGateButtonEffect.h"

namespace game
{
class PUIText;

// Lets parents write to the maker, with a program of their own. What he would ask first stands in the letter already.
class LetterButtonEffect : public AgeGateButtonEffect
{
    ENGINE_CLASS(LetterButtonEffect, AgeGateButtonEffect)

protected:
    void OnAgeGateSuccess() override;
};
}
