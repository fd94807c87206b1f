#pragma once

namespace game
{
// A return after long absence counts as a start.
class ResumeLaunch
{
public:
    // From then on it hears when the app goes and comes.
    static void Init();

private:
    static void OnApplicationPaused(bool isPaused);
};
}
