#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
#include "settings/gates/questions/AgeGateChallenge.h"

namespace game
{
class AgeGateConfiguration;
class AgeGateEventSystemInitializer;
class AgeGateViewUI;
class IAgeGateKeypad;
class IAgeGateLabels;
enum class eAgeGateLabel;

// A question that only grown-ups can answer. It shows what a challenge asks, takes what is typed or tapped to it, says whether that was
// right, and asks again or tells its screen how it went.
class AgeGate : public Component
{
    ENGINE_CLASS(AgeGate, Component)

public:
    enum class eResult
    {
        SUCCESS,
        FAILED,
        CANCELLED,
    };
    enum class eChallengeType
    {
        // The one that is set for the place, or for all.
        DEFAULT,
        AGE,
        BIRTH_YEAR,
        MULTIPLICATION,
        SEQUENCE,
        SHAPE,
        CUSTOM_MIXED_AUDIENCE_GATE,
        SHAPE_IMAGE,
        ACCESS_CODE,
        EXIT_GATE,
        EXIT_SHAPE_IMAGE,
    };

    // Once, when it is over.
    Event<eResult> ResultReceived;

    // For those that a configuration may name; all others are DEFAULT.
    static eChallengeType GetChallengeType(std::string_view name);

    eChallengeType ChallengeType() const { return m_ChallengeType; }
    // Asks another question.
    virtual void SetChallengeType(eChallengeType type);
    // Takes the one that is set for the place from which the gate was asked for.
    void CheckOverrideLocation(const std::string& location);
    // Asks the question that is usual here, unless there is one already.
    void AskFirst();
    AgeGateChallenge* Challenge() const { return m_Challenge.get(); }
    void SetMaxRetryCount(int count);
    // Asks anew, with all that the question has been told meanwhile.
    void InitializeChallenge();

    eResult Result() const { return m_Result; }
    // For a moment, in which nothing can be answered.
    bool IsTellingHowItWent() const { return m_WaitTimer.IsStarted(); }
    // A year of birth is kept.
    void SetSaveBirthYear(bool isSaved) { m_SaveBirthYear = isSaved; }
    // Whether the message takes the place of what was typed.
    void SetShowResultMessage(bool isShown) { m_ShowResultMessage = isShown; }
    void SetChallengeParameters(std::shared_ptr<Parameters> parameters) { m_ChallengeParameters = std::move(parameters); }
    void SetLabel(eAgeGateLabel label, const std::string& text);

    // For those who type: the digits and the key that erases.
    void TakeTypedKeys();
    virtual void Backspace();

protected:
    void OnCreate() override;
    void OnEnable() override { RegisterDelegates(); }
    void OnDisable() override { UnregisterDelegates(); }
    void OnFrame() override { UpdateTimers(); }

    virtual void RegisterDelegates();
    virtual void UnregisterDelegates();
    virtual void UpdateTimers() { m_WaitTimer.Update(); }
    virtual void OnButtonReleased(std::string value, std::string localizedValue);
    virtual void OnChallengeSucceeded();

    void AttemptChallenge();
    void ClearUserInput();
    void SetKeypadInteractable(bool isInteractable);
    const std::string& UserInput() const { return m_UserInput; }
    void Append(const std::string& value, const std::string& localizedValue);
    Ref<AgeGateConfiguration> Configuration() const { return m_Configuration; }

private:
    std::unique_ptr<AgeGateChallenge> CreateChallenge(eChallengeType type) const;
    void SetKeypadLocalization();
    void ShowUserInput();

    void Finish(eResult result, const char* messageKey);
    void DisplayMessage(const std::string& key, std::function<void()> then);
    void SignalResult() { ResultReceived.Raise(m_Result); }
    void OnConfigurationUpdated(Ref<AgeGateConfiguration> configuration) { m_Configuration = configuration; }

    eChallengeType m_ChallengeType = eChallengeType::SEQUENCE;
    // In seconds, unless the challenge has a time of its own.
    float m_MessageDisplayDelayDuration = 1;
    bool m_SaveBirthYear = false;
    bool m_ShowResultMessage = true;
    // None on the older gates.
    Ref<AgeGateViewUI> m_AgeGateViewUI;
    Ref<AgeGateEventSystemInitializer> m_EventSystemInitializer;

    Ref<IAgeGateKeypad> m_Keypad;
    Ref<IAgeGateLabels> m_Labels;
    // None in tests that never launched.
    Ref<AgeGateConfiguration> m_Configuration;
    std::unique_ptr<AgeGateChallenge> m_Challenge;
    std::shared_ptr<Parameters> m_ChallengeParameters;
    eResult m_Result = eResult::CANCELLED;
    Timer m_WaitTimer{0, true};
    // As the challenge reads it, and as the player does.
    std::string m_UserInput, m_LocalizedUserInput;
};
}
