#pragma once

#include "settings/gates/legacy/LegacyAgeGateView.h"

namespace engine
{
class TextMesh;
}

namespace game
{
// Is answered with digits.
class NumberAgeGateView : public LegacyAgeGateView
{
    ENGINE_CLASS(NumberAgeGateView, LegacyAgeGateView)

protected:
    void OnCreate() override;

private:
    // The question, what is to be typed, and what was.
    Ref<TextMesh> m_TitleText, m_CodeText, m_InputText;
    // With the ids 0 to 9, in this order.
    std::vector<Ref<UIButton>> m_NumberPadButtons;
    // For questions whose answers have no fixed length.
    Ref<UIButton> m_OKButton, m_ResetInputButton;
};

// Asks for the year of birth.
class BirthYearAgeGateView : public NumberAgeGateView
{
    ENGINE_CLASS(BirthYearAgeGateView, NumberAgeGateView)

protected:
    AgeGate::eChallengeType GetChallengeType() const override { return AgeGate::eChallengeType::BIRTH_YEAR; }
};

// Asks for a product.
class MultiplicationAgeGateView : public NumberAgeGateView
{
    ENGINE_CLASS(MultiplicationAgeGateView, NumberAgeGateView)

protected:
    AgeGate::eChallengeType GetChallengeType() const override { return AgeGate::eChallengeType::MULTIPLICATION; }
};

// Asks for digits that are written in words.
class SequenceAgeGateView : public NumberAgeGateView
{
    ENGINE_CLASS(SequenceAgeGateView, NumberAgeGateView)

protected:
    AgeGate::eChallengeType GetChallengeType() const override { return AgeGate::eChallengeType::SEQUENCE; }
    void ConfigureChallenge() override;

private:
    int m_InputLength = 4;
};

// Asks for the age.
class YearsAgeOldGateView : public NumberAgeGateView
{
    ENGINE_CLASS(YearsAgeOldGateView, NumberAgeGateView)

protected:
    AgeGate::eChallengeType GetChallengeType() const override { return AgeGate::eChallengeType::AGE; }
    void ConfigureChallenge() override;

private:
    int m_MinimumAge = 13;
};
}
