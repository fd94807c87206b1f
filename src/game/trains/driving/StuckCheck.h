#pragma once

namespace game
{
class BasicTrain;

// An engine that ought to run and doesn't is taken off the board, so that the child isn't left with it. What it has waited before it was
// allowed to run doesn't count.
class StuckCheck
{
public:
    // In each frame. False once it has stood for too long.
    bool HasTrainMoved(BasicTrain& train, float seconds);
    void StartAnew() { m_Seconds = 0; }

private:
    static bool AreCrashRequirementsMet(BasicTrain& train);

    // In which it should have run and didn't.
    float m_Seconds = 0;
};
}
