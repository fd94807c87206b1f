#pragma once

namespace game
{
// How old the player is, as far as grown-ups have said.
struct PlayerAge
{
    // From which age on he is grown up. The configuration of advertisements may set another one.
    static int& AdulthoodAge();
    // So is everybody whose year of birth isn't known.
    static bool IsUnderage();
    static void UpdateUnderageStatus();

    static bool IsKnown();
    static void SaveYearOfBirth(int year);
    static void Forget();
};
}
