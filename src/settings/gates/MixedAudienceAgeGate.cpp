/*
 * Takes an age from the keypad and waits for a separate key before judging it. Each digit restarts
 * a short delay, after which the validate key lights up; at full length it lights up at once and
 * the keypad locks. Clearing, or deleting the last digit, brings back the plain look. Lighting up
 * is only a look: the attempt is made when the key is tapped.
 */
#include "settings/gates/MixedAudienceAgeGate.h"

#include "persistence/saving/SaveManager.h"
#include "settings/gates/AgeGateConfiguration.h"
#include "settings/gates/IAgeGateKeypad.h"
#include "settings/gates/PlayerAge.h"
#include "settings/gates/questions/MixedAudienceChallenge.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/TelemetryText.h"

namespace game
{
ENGINE_FIELDS(MixedAudienceAgeGate, m_ClearButton, m_ValidateButton, m_ValidateButtonImage, m_ValidatedCheckmark)

void MixedAudienceAgeGate::OnCreate()
{
    Super::OnCreate();
    // The plain look is read from the template before Show can change it.
    if (m_ValidateButton && m_ValidateButtonImage)
        m_Checkmark = {m_ValidateButtonImage->GetSprite(), m_ValidateButton->SpriteStates().m_Pressed, m_ValidateButtonImage->GetColour()};
    // Without a configuration there is no delay.
    m_ValidAgeTimer.SetStartTime(Configuration() ? Configuration()->AgeEnteredDelay() : 0);
    m_ValidAgeTimer.m_OnDone = [this] { SetValidateButtonActive(); };
}

void MixedAudienceAgeGate::OnDestroy()
{
    m_ValidatedCheckmark = m_Checkmark = {};
    Super::OnDestroy();
    // Sent once as the gate goes, so it says false also when no age was ever accepted.
    PemboTelemetry::LogEvent("AgeGate.UserType", {{"result", TelemetryText(m_HasSucceededGate)}});
}

void MixedAudienceAgeGate::RegisterDelegates()
{
    Super::RegisterDelegates();
    if (m_ClearButton)
        m_ClearButton->Released.AddOnce(this, &MixedAudienceAgeGate::OnClearButtonReleased);
    if (m_ValidateButton)
        m_ValidateButton->Released.AddOnce(this, &MixedAudienceAgeGate::OnValidateButtonReleased);
}

void MixedAudienceAgeGate::UnregisterDelegates()
{
    Super::UnregisterDelegates();
    if (m_ClearButton)
        m_ClearButton->Released.Remove(this, &MixedAudienceAgeGate::OnClearButtonReleased);
    if (m_ValidateButton)
        m_ValidateButton->Released.Remove(this, &MixedAudienceAgeGate::OnValidateButtonReleased);
}

void MixedAudienceAgeGate::UpdateTimers()
{
    Super::UpdateTimers();
    m_ValidAgeTimer.Update();
}

void MixedAudienceAgeGate::OnButtonReleased(std::string value, std::string)
{
    // Digits beyond the full length are dropped, as are keys that stand for nothing.
    if (value.empty() || UserInput().size() >= MixedAudienceChallenge::AGE_LENGTH)
        return;
    Append(value, "");
    OnKeyboardRelease();
}

// Somebody who has typed a digit may go on.
void MixedAudienceAgeGate::OnKeyboardRelease()
{
    // Another digit stops the running wait, so the delay counts from the latest one.
    m_ValidAgeTimer.Reset();
    if (UserInput().size() < MixedAudienceChallenge::AGE_LENGTH)
        return m_ValidAgeTimer.Start();
    SetKeypadInteractable(false);
    SetValidateButtonActive();
}

void MixedAudienceAgeGate::OnClearButtonReleased(Ref<IPUIButton>)
{
    ClearUserInput();
    // Otherwise a wait still running would light up the key over an empty field.
    m_ValidAgeTimer.Reset();
    Show(m_Checkmark);
    SetKeypadInteractable(true);
}

void MixedAudienceAgeGate::Backspace()
{
    Super::Backspace();
    // One digit fewer leaves room again, so a keypad locked at full length has to open.
    SetKeypadInteractable(true);
    // While digits remain, the look and a running wait stay as they are.
    if (!UserInput().empty())
        return;
    m_ValidAgeTimer.Reset();
    Show(m_Checkmark);
}

void MixedAudienceAgeGate::Show(const sLook& look)
{
    if (!m_ValidateButton || !m_ValidateButtonImage)
        return;
    // The states are copied, changed in one place and written back, so the other sprites survive.
    sSpriteStates states = m_ValidateButton->SpriteStates();
    states.m_Pressed = look.m_PressedSprite;
    m_ValidateButton->SetSpriteStates(states);
    m_ValidateButtonImage->SetSprite(look.m_Sprite);
    m_ValidateButtonImage->SetColour(look.m_Colour);
}

void MixedAudienceAgeGate::OnChallengeSucceeded()
{
    // The message takes the place of what was typed.
    m_HasSucceededGate = std::stoi(UserInput()) > PlayerAge::AdulthoodAge();
    Super::OnChallengeSucceeded();
    // Saved whatever m_HasSucceededGate says: it records that the question was answered, not how
    // old the player is.
    SaveManager::Instance()->Save(PASSED_MIXED_AUDIENCE_AGE_GATE, true);
}
}
