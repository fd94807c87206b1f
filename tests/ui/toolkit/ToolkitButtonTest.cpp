/*
 * Checks what buttons and toggles report when they are tapped, dragged off, cancelled or used with
 * keys, and when the chosen one looks chosen. Note hooks handlers to a widget that add words to
 * one log; a test then acts, and TakeLog returns the words and empties the log. The log is shared
 * by all noted widgets, so it has to be taken before the next step is checked.
 */
#include "engine/canvas/CanvasGroup.h"
#include "tests/engine/canvas/CanvasTest.h"
#include "ui/toolkit/PUIButton.h"
#include "ui/toolkit/PUIToggle.h"
#include "ui/toolkit/SelectionRing.h"
#include "ui/toolkit/Stylers.h"

namespace game
{
// Buttons, and all that tells of fingers and keys like them.
class ToolkitButtonTest : public CanvasTest
{
protected:
    void Note(Ref<IPUIButton> button)
    {
        // name is kept as a pointer, so it has to live as long as the handler does, as a literal
        // does.
        const auto note = [&](Event<Ref<IPUIButton>>& event, const char* name)
        { event.Add(m_Canvas, [this, name](Ref<IPUIButton>) { m_Log += name; }); };
        note(button->Pressed, "pressed ");
        note(button->Released, "released ");
    }
    void PressKey(eKey key) { Input::PressKey(key), Run(1), Input::LiftKey(key), Run(1); }
    std::string TakeLog() { return std::exchange(m_Log, ""); }

    std::string m_Log;
};

TEST_F(ToolkitButtonTest, ATapIsToldOnceAndWhatIsTakenAwayIsNone)
{
    const auto button = MakeWidget<PUIButton>("button", {-50, -50, 100, 100});
    const auto toggle = MakeWidget<PUIToggle>("toggle", {100, -50, 100, 100});
    for (const auto& [widget, x] : {std::pair(Cast<IPUIButton>(button), 0.0f), std::pair(Cast<IPUIButton>(toggle), 150.0f)})
    {
        Note(widget);
        Tap(x, 0);
        EXPECT_EQ(TakeLog(), "pressed released ");
        // A long way within it counts, too.
        Press(x - 45, -45), MoveTo(x + 45, 45), Lift();
        EXPECT_EQ(TakeLog(), "pressed released ");
        // Neither a finger lifted outside nor a cancelled one gives a release, so only the two
        // presses are noted.
        Press(x, 0), MoveTo(x, 200), Lift();
        Press(x, 0), Input::CancelAll(), Run(1);
        EXPECT_EQ(TakeLog(), "pressed pressed ");
    }
    // Whoever hears of the tap still sees what it changes.
    const bool wasOn = toggle->IsOn();
    // Released is raised before the toggle changes, so the handler reads the old value; the new
    // one is there after the tap.
    toggle->Released.Add(toggle, [&](Ref<IPUIButton>) { EXPECT_EQ(toggle->IsOn(), wasOn); });
    Tap(150, 0);
    EXPECT_NE(toggle->IsOn(), wasOn);
    TakeLog();

    m_Canvas->Owner()->AddComponent<CanvasGroup>()->SetInteractable(false);
    Tap(0, 0), Tap(150, 0);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(ToolkitButtonTest, WhatIsChosenIsSeenOnlyWhileKeysAreUsed)
{
    const auto left = MakeWidget<PUIButton>("left", {-150, -50, 100, 100}), right = MakeWidget<PUIButton>("right", {50, -50, 100, 100});
    const auto states = [&] { return std::pair(left->State(), right->State()); };
    constexpr auto NORMAL = eSelectionState::NORMAL, CHOSEN = eSelectionState::HIGHLIGHTED;
    Note(right);
    m_Events->SetFirstSelected(left->Owner());
    Tap(100, 0);
    EXPECT_EQ(states(), std::pair(NORMAL, NORMAL));
    // After a finger, the first key only shows the choice, and at the first selected button rather
    // than the tapped one. The next key moves it.
    PressKey(eKey::RIGHT);
    EXPECT_EQ(states(), std::pair(CHOSEN, NORMAL));
    PressKey(eKey::RIGHT);
    EXPECT_EQ(states(), std::pair(NORMAL, CHOSEN));
    // Drops what the tap at the start noted. CONFIRM then gives a release without a press.
    TakeLog();
    PressKey(eKey::CONFIRM);
    EXPECT_EQ(TakeLog(), "released ");
    Run(10);
    EXPECT_EQ(states(), std::pair(NORMAL, CHOSEN));
    Tap(0, 300);
    Run(10);
    EXPECT_EQ(states(), std::pair(NORMAL, NORMAL));
}
}
