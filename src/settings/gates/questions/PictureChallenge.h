#pragma once

#include "settings/gates/questions/AgeGateChallenge.h"
#include "ui/toolkit/PUIButton.h"

namespace game
{
class AgeGateViewUI;

// One of several pictures is to be tapped: whoever can read knows which. Each picture's key has the answer as its text.
class PictureChallenge : public AgeGateChallenge
{
public:
    // Two tries, whatever the gate was asked for: a third would let chance in.
    int MaxRetryCount() const override { return 2; }
    eResponse Attempt(const std::string& value) override;

protected:
    PictureChallenge(Ref<AgeGateViewUI> ui, std::string_view gateType) : AgeGateChallenge(gateType), m_UI(ui) {}

    bool IsValidResponse(const std::string& value) override { return value == m_Answer; }
    // The keys that are shown.
    void SetupButtons();

    Ref<AgeGateViewUI> m_UI;
    std::vector<Ref<PUIButton>> m_Buttons;
    std::string m_Answer;
};
}
