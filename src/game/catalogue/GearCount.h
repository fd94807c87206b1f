#pragma once

namespace game
{
// How many gears the child has found towards its next prize. They count for all layouts together.
class GearCount
{
public:
    // With the one that is on its way into the panel.
    static int Collected();
    // How many are saved: the last one only once its prize has been given.
    static int Confirmed();
    static int Needed();

    static void Add();
    // As many as a step of the tutorial begins with. They aren't saved.
    static void Set(int count);
    // Back to none, also in what is saved.
    static void Reset();
    // For a new game: none yet, and as many needed as at first.
    static void StartAnew();
    // What was saved last.
    static void Load();
    static void Save();
};
}
