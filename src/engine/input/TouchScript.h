#pragma once

#include "engine/base/Maths.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
// Plays the game without hands, from a text with one step a line. Places are pixels of the game's screen from the lower left.
//
//     # The first engine goes onto the board.
//     wait 2
//     tap 640 360
//     hold 640 360 for 1.5
//     drag 200 80 to 640 360 in 0.8
//     pinch 640 360 from 100 to 300 in 0.5      (distances between the two fingers)
//     key BACK
//     picture Board
class TouchScript
{
public:
    // Throws std::invalid_argument, which names the line and what was expected there.
    explicit TouchScript(std::string_view text);
    TouchScript(const TouchScript&) = delete;
    TouchScript& operator=(const TouchScript&) = delete;

    // Before each frame, with its length.
    void Play(double seconds);
    bool IsOver() const { return m_Next == m_Actions.size(); }
    // Seconds from the beginning to the last step.
    double Length() const { return m_Length; }

    // Keeps what the screen shows under a name.
    std::function<void(const std::string& name)> m_TakePicture;

private:
    struct sAction
    {
        double m_Time;
        std::function<void()> m_Do;
    };

    void ReadLine(const std::string& line);
    void Wait(double seconds) { m_Length += seconds; }
    void Then(std::function<void()> action) { m_Actions.push_back({m_Length, std::move(action)}); }
    // Some fingers go down, move for a while, and are lifted.
    void Slide(int fingers, double seconds, std::function<Vector2(int finger, float ratio)> place);

    std::vector<sAction> m_Actions;
    std::size_t m_Next = 0;
    double m_Length = 0, m_Time = 0;
};
}
