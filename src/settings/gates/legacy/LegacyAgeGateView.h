#pragma once

#include "settings/gates/AgeGateView.h"

namespace game
{
class UIButton;

// An older gate, of keys that stand in the world. Each kind asks one question, which stays unless a request names another.
class LegacyAgeGateView : public AgeGateView
{
    ENGINE_CLASS(LegacyAgeGateView, AgeGateView)

protected:
    void OnCreate() override;
    void OnAgeGateResultReceived(AgeGate::eResult result) override;

    virtual AgeGate::eChallengeType GetChallengeType() const = 0;
    // Before the question is asked.
    virtual void ConfigureChallenge() {}
    virtual void OnCancelled() {}
    virtual void OnFailed() {}
    virtual void OnSuccess() {}

private:
    Ref<UIButton> m_CloseButton, m_FullScreenCloseButton;
    Ref<SceneObject> m_LeavingNote;
    // With 1, the first wrong answer is the last.
    int m_NbFailsAllowed = 1;
};
}
