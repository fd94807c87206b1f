/*
 * Lets tests see which engine hooks ran and in what order. Each hook passes its word to Note,
 * which adds it to the one log that all witnesses share and then runs the action a test stored
 * under that word. ProbeTest makes objects that carry a witness and reads the log.
 */
#pragma once

#include "tests/support/GameTest.h"

namespace game
{
// Writes down which hooks ran, and does in each what a test asks for.
class Witness : public Component
{
    ENGINE_CLASS(Witness, Component)

public:
    static PerRun<std::string> s_Log;
    std::map<std::string, std::function<void()>> m_Do;
    Ref<SceneObject> m_Other;
    std::string m_Heard;

    void Note(const std::string& what);
    void Hear(const std::string& text) { m_Heard += text + ";"; }
    void HearNothing() { m_Heard += "!;"; }

protected:
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
    void OnAppPause(bool isPaused) override { Note(isPaused ? "pause" : "resume"); }
    void OnAppFocus(bool isFocused) override { Note(isFocused ? "focus" : "blur"); }
    void OnAppQuit() override { Note("quit"); }
};

class ProbeTest : public GameTest
{
protected:
    static Ref<Witness> MakeProbe(const char* name, Ref<SceneObject> parent = {})
    {
        return World::Current().Create(name, parent)->AddComponent<Witness>();
    }
    // Reading empties the log, so the next check sees just what came since. An entry looks like
    // "A.frame ", with its closing space.
    static std::string TakeLog() { return std::exchange(*Witness::s_Log, ""); }
};
}
