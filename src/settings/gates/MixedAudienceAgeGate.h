#pragma once

#include "engine/canvas/Image.h"
#include "settings/gates/AgeGate.h"
#include "ui/toolkit/PUIButton.h"

namespace game
{
// Asks everybody for their age. Nothing is judged before a key of its own is tapped, which lights up once an age stands there.
class MixedAudienceAgeGate : public AgeGate
{
    ENGINE_CLASS(MixedAudienceAgeGate, AgeGate)

public:
    static constexpr const char* PASSED_MIXED_AUDIENCE_AGE_GATE = "PASSED_MIXED_AUDIENCE_AGE_GATE";

    // It knows no other question.
    void SetChallengeType(eChallengeType) override { Super::SetChallengeType(eChallengeType::AGE); }
    void Backspace() override;

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void RegisterDelegates() override;
    void UnregisterDelegates() override;
    void UpdateTimers() override;
    void OnButtonReleased(std::string value, std::string localizedValue) override;
    void OnChallengeSucceeded() override;

private:
    // How the key looks.
    struct sLook
    {
        sSprite m_Sprite, m_PressedSprite;
        Colour m_Colour = WHITE;
        ENGINE_RECORD(m_Sprite, m_PressedSprite, m_Colour)
    };

    void OnKeyboardRelease();
    void OnClearButtonReleased(Ref<IPUIButton>);
    void OnValidateButtonReleased(Ref<IPUIButton>) { AttemptChallenge(); }
    void SetValidateButtonActive() { Show(m_ValidatedCheckmark); }
    void Show(const sLook& look);

    Ref<PUIButton> m_ClearButton, m_ValidateButton;
    Ref<Image> m_ValidateButtonImage;
    // Once an age stands there; before that it is as its template has it.
    sLook m_ValidatedCheckmark, m_Checkmark;

    Timer m_ValidAgeTimer;
    bool m_HasSucceededGate = false;
};
}
