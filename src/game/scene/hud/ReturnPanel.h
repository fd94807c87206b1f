#pragma once

#include "core/notifications/SubjectObserver.h"
#include "core/time/Timer.h"
#include "engine/tween/Sequence.h"

namespace game
{
class BluePrintCompletionCheckMark;
class TapHint;
class UIButton;
class UIPanel;

// The key that leads back: from an engine to the board, and from there to the main menu.
class ReturnPanel : public SubjectObserver
{
    ENGINE_CLASS(ReturnPanel, SubjectObserver)

public:
    // News, when a press is accepted.
    static constexpr const char* RETURN_BUTTON_PRESSED_KEY = "ReturnButtonPressed";

    void Initialize();
    void Open();
    void Close();
    // After each change of the game's mode.
    void UpdateSprite();
    // 0 while it is hidden.
    float AnimationDuration() const;
    // The device's own key does the same.
    void BackButtonPressed();

    void PlayTapHint();
    void StopTapHint();
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnFrame() override { m_WiggleHintTimer.Update(); }
    void OnDestroy() override;

private:
    // Seconds between two wiggles, and so many of them until it is said where the key leads.
    static constexpr float WIGGLE_HINT_WAIT_TIME = 5;
    static constexpr int WIGGLES_PER_VOICE = 11;

    void OnWiggleTimerDone();
    void Wiggle();
    void StopWiggle();

    Ref<UIPanel> m_Panel;
    Ref<UIButton> m_Button;
    Ref<BluePrintCompletionCheckMark> m_BluePrintCompletionCheckMark;

    Ref<TapHint> m_TapHint;
    Sequence m_WiggleSequence;
    Timer m_WiggleHintTimer;
    int m_VoHintCounter = 0;
};
}
