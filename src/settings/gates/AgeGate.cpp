/*
 * Runs one age gate: it chooses a question, collects what is typed, has the question judge it and
 * tells the outcome after a short message. AskFirst and CheckOverrideLocation pick the type, and
 * SetChallengeType makes the question and puts its labels and keys on show. Typed keys gather in
 * m_UserInput until AttemptChallenge hands them over. A wrong answer that may be tried again leads
 * back to InitializeChallenge, while success and failure go through Finish to the signal. Keypad,
 * labels, view and configuration may each be absent, and the gate then does without them.
 */
#include "settings/gates/AgeGate.h"

#include "engine/data/Characters.h"
#include "engine/input/Input.h"
#include "localization/GetLocalizedText.h"
#include "settings/gates/AgeGateEventSystemInitializer.h"
#include "settings/gates/AgeGateInitializer.h"
#include "settings/gates/AgeGateViewUI.h"
#include "settings/gates/IAgeGateLabels.h"
#include "settings/gates/PlayerAge.h"
#include "settings/gates/questions/AccessCodeChallenge.h"
#include "settings/gates/questions/ExitGateImageChallenge.h"
#include "settings/gates/questions/MixedAudienceChallenge.h"
#include "settings/gates/questions/MultiplicationChallenge.h"
#include "settings/gates/questions/SequenceChallenge.h"
#include "settings/gates/questions/ShapeImageChallenge.h"

namespace game
{
ENGINE_FIELDS(AgeGate, m_ChallengeType, m_MessageDisplayDelayDuration, m_SaveBirthYear, m_ShowResultMessage, m_AgeGateViewUI,
              m_EventSystemInitializer)

namespace
{
void DropLastCharacter(std::string& text)
{
    // Works on whole characters, because a digit of another script can take several bytes in
    // UTF-8, and cutting off one byte would leave a broken text.
    std::u32string characters = ToCharacters(text);
    if (!characters.empty())
        characters.pop_back();
    text = ToText(characters);
}
}

AgeGate::eChallengeType AgeGate::GetChallengeType(std::string_view name)
{
    using enum eChallengeType;
    // A name has to be in this list as well as in the enumeration: "AGE" is a member but gives
    // DEFAULT, just as an unknown name does.
    constexpr eChallengeType NAMED[] = {BIRTH_YEAR, SHAPE, EXIT_SHAPE_IMAGE, SEQUENCE, SHAPE_IMAGE, EXIT_GATE, ACCESS_CODE, MULTIPLICATION};
    const auto type = MemberNamed<eChallengeType>(name);
    return type && std::ranges::find(NAMED, *type) != std::end(NAMED) ? *type : DEFAULT;
}

void AgeGate::OnCreate()
{
    m_Keypad = Owner()->GetBelow<IAgeGateKeypad>(true);
    m_Labels = Owner()->GetBelow<IAgeGateLabels>(true);
    m_Configuration = AgeGateInitializer::Configuration();
    AgeGateInitializer::ConfigurationUpdated().Add(this, &AgeGate::OnConfigurationUpdated);
}

// The question

void AgeGate::AskFirst()
{
    // A question that was set before, for instance by an override, stays.
    if (m_Challenge)
        return;
    const eChallengeType usual = m_Configuration ? m_Configuration->AgeGateChallengeType() : eChallengeType::DEFAULT;
    // The configuration goes before the gate's own setting, and DEFAULT there means that it has no
    // wish.
    SetChallengeType(usual == eChallengeType::DEFAULT ? m_ChallengeType : usual);
}

void AgeGate::CheckOverrideLocation(const std::string& location)
{
    const eChallengeType type = m_Configuration ? m_Configuration->GetLocationOverride(location) : eChallengeType::DEFAULT;
    // A place that asks for the type already set changes nothing, so a question under way isn't
    // begun again.
    if (type != eChallengeType::DEFAULT && type != m_ChallengeType)
        SetChallengeType(type);
}

void AgeGate::SetChallengeType(eChallengeType type)
{
    m_ChallengeType = type;
    // The question before may have hidden the keys of this one.
    if (m_AgeGateViewUI)
        m_AgeGateViewUI->ShowKeys(AgeGateViewUI::eKeys::DIGITS);
    m_Challenge = CreateChallenge(type);
    // Has to come before InitializeChallenge, which ends by telling the same object to begin anew.
    if (m_EventSystemInitializer)
        m_EventSystemInitializer->Initialize(type);
    InitializeChallenge();
}

std::unique_ptr<AgeGateChallenge> AgeGate::CreateChallenge(eChallengeType type) const
{
    // Without a configuration the question gets the default ages, and no prints further down.
    const sAgeLimits ages = m_Configuration ? sAgeLimits{m_Configuration->MinimumAge(), m_Configuration->MaximumAge()} : sAgeLimits();
    const Parameters parameters = m_ChallengeParameters ? *m_ChallengeParameters : Parameters();
    const std::vector<std::string> prints = m_Configuration ? m_Configuration->ExitGateImages() : std::vector<std::string>();
    // These questions need no view. The picture questions are handled separately below, as they
    // are given the view to work with.
    switch (type)
    {
    case eChallengeType::AGE:
        return std::make_unique<MixedAudienceChallenge>(ages);
    case eChallengeType::BIRTH_YEAR:
        return std::make_unique<BirthYearChallenge>(PlayerAge::AdulthoodAge(), ages, m_SaveBirthYear);
    case eChallengeType::MULTIPLICATION:
        return std::make_unique<MultiplicationChallenge>();
    case eChallengeType::ACCESS_CODE:
        return std::make_unique<AccessCodeChallenge>();
    default:
        break;
    }
    // Gates without pictures ask for numbers.
    if (m_AgeGateViewUI)
        switch (type)
        {
        case eChallengeType::SHAPE:
            return std::make_unique<ShapeChallenge>(m_AgeGateViewUI);
        case eChallengeType::SHAPE_IMAGE:
            return std::make_unique<ShapeImageChallenge>(m_AgeGateViewUI, parameters);
        case eChallengeType::EXIT_GATE:
            return std::make_unique<ExitGateChallenge>(m_AgeGateViewUI, prints);
        case eChallengeType::EXIT_SHAPE_IMAGE:
        {
            auto question = std::make_unique<ExitGateImageChallenge>(m_AgeGateViewUI, prints, parameters);
            m_AgeGateViewUI->SetShowExitGateESRBLogo(m_Configuration && m_Configuration->ShowESRBLogoInExitGate());
            return question;
        }
        default:
            break;
        }
    // SEQUENCE and DEFAULT end here, and so does a picture question such as SHAPE when the gate
    // has no view. The result is therefore never null.
    return std::make_unique<SequenceChallenge>();
}

void AgeGate::InitializeChallenge()
{
    // Runs for a new question and again after each wrong answer that may be repeated. The reset
    // comes first, so that the keys and labels below are taken from the question as it stands
    // afterwards.
    m_Challenge->Reset();
    if (m_Keypad)
    {
        m_Keypad->SetEnableOkButton(m_Challenge->EnableOkButton());
        m_Keypad->SetEnableResetInputButton(m_Challenge->EnableResetInputButton());
    }
    SetKeypadLocalization();
    SetLabel(eAgeGateLabel::CHALLENGE_PROMPT, m_Challenge->Prompt());
    SetLabel(eAgeGateLabel::TITLE, m_Challenge->Title());
    SetLabel(eAgeGateLabel::TOP_TITLE, m_Challenge->TopTitle());
    SetLabel(eAgeGateLabel::MIDDLE_TITLE, m_Challenge->MiddleTitle());
    ClearUserInput();
    // Undoes the lock that DisplayMessage has put on the keys; without it a second try couldn't be
    // typed.
    SetKeypadInteractable(true);
    if (m_EventSystemInitializer)
        m_EventSystemInitializer->BeginAnew();
}

void AgeGate::SetMaxRetryCount(int count)
{
    // The count goes to the present question and isn't remembered here, so it has to be set after
    // the question is chosen, and again after a change of type.
    if (m_Challenge)
        m_Challenge->SetMaxRetryCount(count);
}

void AgeGate::SetLabel(eAgeGateLabel label, const std::string& text)
{
    if (m_Labels)
        m_Labels->SetLabel(label, text);
}

void AgeGate::SetKeypadLocalization()
{
    if (!m_AgeGateViewUI || !m_AgeGateViewUI->Keypad())
        return;
    int digit = 0;
    for (const Ref<PUIText>& text : m_AgeGateViewUI->Keypad()->ButtonDigitTexts())
    {
        // The number goes up for an empty place too, so the text at place 7 gets "AGEGATE_DIGIT_7"
        // even if an earlier one is absent.
        const std::string key = "AGEGATE_DIGIT_" + std::to_string(digit++);
        if (text)
            text->SetLocalizationKey(key);
    }
}

void AgeGate::SetKeypadInteractable(bool isInteractable)
{
    if (m_Keypad)
        m_Keypad->SetInteractable(isInteractable);
}

// What is typed

void AgeGate::RegisterDelegates()
{
    if (!m_Keypad)
        return;
    m_Keypad->ButtonReleased.AddOnce(this, &AgeGate::OnButtonReleased);
    m_Keypad->OKButtonReleased.AddOnce(this, &AgeGate::AttemptChallenge);
    m_Keypad->ResetInputButtonReleased.AddOnce(this, &AgeGate::ClearUserInput);
}

void AgeGate::UnregisterDelegates()
{
    if (!m_Keypad)
        return;
    // Has to name the same three pairs as RegisterDelegates, or a key would go on reaching the
    // gate.
    m_Keypad->ButtonReleased.Remove(this, &AgeGate::OnButtonReleased);
    m_Keypad->OKButtonReleased.Remove(this, &AgeGate::AttemptChallenge);
    m_Keypad->ResetInputButtonReleased.Remove(this, &AgeGate::ClearUserInput);
}

void AgeGate::TakeTypedKeys()
{
    // While the outcome is being told nothing may be typed, since the text would get into the
    // message.
    if (!m_Keypad || IsTellingHowItWent())
        return;
    // Counts on the ten digits following one another in eKey: DIGIT_0 plus 7 has to be the key for
    // 7.
    for (int digit = 0; digit < 10; ++digit)
        if (Input::IsKeyDown(eKey(int(eKey::DIGIT_0) + digit)))
            m_Keypad->PressButton(digit);
    if (Input::IsKeyDown(eKey::ERASE))
        Backspace();
}

void AgeGate::OnButtonReleased(std::string value, std::string localizedValue)
{
    const int limit = m_Challenge ? m_Challenge->MaxInputLength() : AgeGateChallenge::NO_LIMIT;
    // A negative limit means none. With a limit of 4 and "1987" typed, a further key is dropped
    // without a word.
    if (value.empty() || (limit >= 0 && int(m_UserInput.size()) >= limit))
        return;
    Append(value, localizedValue);
    // Some questions judge after each key and don't wait for the OK button.
    if (m_Challenge && m_Challenge->ChallengeOnButtonPress())
        AttemptChallenge();
}

void AgeGate::Append(const std::string& value, const std::string& localizedValue)
{
    // Two texts grow side by side: this one is what the question judges, the localized one is only
    // shown.
    m_UserInput += value;
    m_LocalizedUserInput += localizedValue;
    ShowUserInput();
}

// Falls back to the plain text when the keys brought no localized one.
void AgeGate::ShowUserInput() { SetLabel(eAgeGateLabel::USER_INPUT, m_LocalizedUserInput.empty() ? m_UserInput : m_LocalizedUserInput); }

void AgeGate::Backspace()
{
    // Both lose one character, so that what is seen stays in step with what is judged.
    DropLastCharacter(m_UserInput);
    DropLastCharacter(m_LocalizedUserInput);
    ShowUserInput();
}

void AgeGate::ClearUserInput()
{
    m_UserInput.clear();
    m_LocalizedUserInput.clear();
    ShowUserInput();
}

// How it was answered

void AgeGate::AttemptChallenge()
{
    // OK without any input is no attempt, so the question never hears of it.
    if (!m_Challenge || m_UserInput.empty())
        return;
    switch (m_Challenge->Attempt(m_UserInput))
    {
    case AgeGateChallenge::eResponse::SUCCESS:
        return OnChallengeSucceeded();
    case AgeGateChallenge::eResponse::FAIL:
        return Finish(eResult::FAILED, "AGEGATE_FAIL");
    case AgeGateChallenge::eResponse::RETRY:
        // No result is set here: once the message has been shown the same question is put again
        // with empty input.
        return DisplayMessage("AGEGATE_TRY", Bind(this, &AgeGate::InitializeChallenge));
    case AgeGateChallenge::eResponse::NONE:
        return;
    }
}

void AgeGate::OnChallengeSucceeded() { Finish(eResult::SUCCESS, "AGEGATE_VALID"); }

void AgeGate::Finish(eResult result, const char* messageKey)
{
    // The result is kept at once but signalled only when the wait is over, so the player can read
    // the message first.
    m_Result = result;
    DisplayMessage(messageKey, Bind(this, &AgeGate::SignalResult));
}

void AgeGate::DisplayMessage(const std::string& key, std::function<void()> then)
{
    // Locked before anything else, so that no second answer comes in during the wait.
    SetKeypadInteractable(false);
    if (m_ShowResultMessage)
    {
        // Clearing writes to the same label as the message, so it has to come first or it would
        // wipe the message out.
        ClearUserInput();
        SetLabel(eAgeGateLabel::USER_INPUT, GetLocalizedText(key, key));
    }
    const float delay = m_Challenge->MessageDisplayDelayDuration();
    // Set before the timer starts, so that it is in place however short the wait is.
    m_WaitTimer.m_OnDone = std::move(then);
    // A question may bring its own delay, and DELAY_OF_GATE stands for the one set on the gate.
    // The wait also takes place when no message is shown.
    m_WaitTimer.Start(delay == AgeGateChallenge::DELAY_OF_GATE ? m_MessageDisplayDelayDuration : delay);
}
}
