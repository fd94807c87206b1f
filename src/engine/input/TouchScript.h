#pragma once

#include "engine/base/Maths.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
// Plays the game without hands, from a text with one step a line. A place is an object, by its name or
// path, or two numbers: pixels of the game's screen from the lower left.
//
//     # The first engine goes onto the board.
//     wait for PlayButton
//     tap PlayButton
//     wait 2
//     hold Tray/Slot3 for 1.5
//     drag 200 80 to 640 360 in 0.8
//     pinch 640 360 from 100 to 300 in 0.5      (distances between the two fingers)
//     key BACK
//     picture Board
//     window 960 720                           (as if somebody had dragged its corner)
//
// Single fingers, by their numbers, and hands that know no reason. The same seed does the same.
//
//     down 1 PlayButton
//     move 1 640 360
//     up 1
//     wild 3 for 20 seed 7
class TouchScript
{
public:
    // Throws std::invalid_argument, which names the line and what was expected there.
    explicit TouchScript(std::string_view text);
    TouchScript(const TouchScript&) = delete;
    TouchScript& operator=(const TouchScript&) = delete;

    // Before each frame, with its length. Throws std::runtime_error when an object is not there.
    void Play(double seconds);
    bool IsOver() const { return m_Next == m_Actions.size(); }
    // Seconds from the beginning to the last step.
    double Length() const { return m_Length; }

    // Keeps what the screen shows under a name.
    std::function<void(const std::string& name)> m_TakePicture;
    // Gives the window another size.
    std::function<void(int width, int height)> m_Resize;
    // Where an object is on the screen; none when it cannot be seen.
    std::function<std::optional<Vector2>(const std::string& name)> m_Find;

private:
    struct sAction
    {
        double m_Time;
        std::function<void()> m_Do;
        // Until it says so, the time of the script stands still.
        std::function<bool()> m_IsDue;
    };
    class Words;
    // Known when the step begins.
    using Place = std::shared_ptr<Vector2>;

    void ReadLine(const std::string& line);
    void ReadWait(Words& words);
    void ReadTap(Words& words);
    void ReadHold(Words& words);
    void ReadDrag(Words& words);
    void ReadPinch(Words& words);
    void ReadKey(Words& words);
    void ReadDown(Words& words);
    void ReadMove(Words& words);
    void ReadUp(Words& words);
    void ReadWild(Words& words);
    void ReadPicture(Words& words);
    void ReadWindow(Words& words);
    Place ReadPlace(Words& words);
    std::optional<Vector2> Find(const std::string& name) const;
    void Wait(double seconds) { m_Length += seconds; }
    void WaitFor(std::string name);
    void Then(std::function<void()> action) { m_Actions.push_back({m_Length, std::move(action), nullptr}); }
    // They tap and smear wherever they like, and now and then one hits the back key.
    void GoWild(int fingers, double seconds, unsigned seed);
    // Some fingers go down, move for a while, and are lifted.
    void Slide(int fingers, double seconds, std::function<Vector2(int finger, float ratio)> place);

    std::vector<sAction> m_Actions;
    std::size_t m_Next = 0;
    double m_Length = 0, m_Time = 0, m_Waited = 0;
};
}
