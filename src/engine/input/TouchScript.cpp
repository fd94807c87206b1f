#include "engine/input/TouchScript.h"

#include "engine/input/Input.h"

#include <algorithm>
#include <sstream>

namespace engine
{
namespace
{
constexpr double TAP_SECONDS = 0.1;
// Fingers stay for a moment after they were lifted, so that one step does not become part of the next.
constexpr double PAUSE_SECONDS = 0.1;
constexpr double MOVES_PER_SECOND = 60;

// The words of a line, taken in order. Each says what it expects.
class Words
{
public:
    explicit Words(const std::string& line) : m_Stream(line) {}

    std::string Next(const char* expected)
    {
        std::string word;
        if (!(m_Stream >> word) || word.starts_with('#'))
            throw std::invalid_argument(std::string("expected ") + expected);
        return word;
    }
    void Skip(const char* word)
    {
        if (Next(word) != word)
            throw std::invalid_argument(std::string("expected \"") + word + "\"");
    }
    float Number(const char* expected)
    {
        const std::string word = Next(expected);
        char* end = nullptr;
        const float number = std::strtof(word.c_str(), &end);
        if (*end || !std::isfinite(number))
            throw std::invalid_argument(std::string("expected ") + expected + " instead of \"" + word + "\"");
        return number;
    }
    float Seconds()
    {
        const float seconds = Number("seconds");
        if (seconds < 0)
            throw std::invalid_argument("time does not run backwards");
        return seconds;
    }
    Vector2 Place()
    {
        const float x = Number("a place");
        return {x, Number("a place")};
    }
    void End()
    {
        if (std::string word; m_Stream >> word && !word.starts_with('#'))
            throw std::invalid_argument("did not expect \"" + word + "\"");
    }

private:
    std::istringstream m_Stream;
};

eKey KeyNamed(const std::string& name)
{
    constexpr auto& NAMES = MEMBER_NAMES<eKey>;
    const auto found = std::find(NAMES.begin(), NAMES.end(), name);
    if (name.empty() || found == NAMES.end())
        throw std::invalid_argument("there is no key \"" + name + "\"");
    return eKey(found - NAMES.begin());
}
}

TouchScript::TouchScript(std::string_view text)
{
    std::istringstream lines{std::string(text)};
    int number = 1;
    for (std::string line; std::getline(lines, line); ++number)
        try
        {
            ReadLine(line);
        }
        catch (const std::invalid_argument& mistake)
        {
            throw std::invalid_argument("line " + std::to_string(number) + ": " + mistake.what());
        }
}

void TouchScript::ReadLine(const std::string& line)
{
    const auto start = line.find_first_not_of(" \t\r");
    if (start == line.npos || line[start] == '#')
        return;
    Words words(line);
    const std::string step = words.Next("a step");
    if (step == "wait")
        Wait(words.Seconds());
    else if (step == "tap" || step == "hold")
    {
        const Vector2 place = words.Place();
        if (step == "hold")
            words.Skip("for");
        Slide(1, step == "hold" ? words.Seconds() : TAP_SECONDS, [=](int, float) { return place; });
    }
    else if (step == "drag")
    {
        const Vector2 from = words.Place();
        words.Skip("to");
        const Vector2 to = words.Place();
        words.Skip("in");
        Slide(1, words.Seconds(), [=](int, float ratio) { return Lerp(from, to, ratio); });
    }
    else if (step == "pinch")
    {
        const Vector2 centre = words.Place();
        words.Skip("from");
        const float from = words.Number("a distance");
        words.Skip("to");
        const float to = words.Number("a distance");
        words.Skip("in");
        const auto place = [=](int finger, float ratio) { return centre + Vector2{Lerp(from, to, ratio) * (float(finger) - 0.5f), 0}; };
        Slide(2, words.Seconds(), place);
    }
    else if (step == "key")
    {
        const eKey key = KeyNamed(words.Next("a key"));
        Then([=] { Input::PressKey(key); });
        Wait(TAP_SECONDS);
        Then([=] { Input::LiftKey(key); });
        Wait(PAUSE_SECONDS);
    }
    else if (step == "picture")
        Then(
            [this, name = words.Next("a name")]
            {
                if (m_TakePicture)
                    m_TakePicture(name);
            });
    else
        throw std::invalid_argument("there is no step \"" + step + "\"");
    words.End();
}

void TouchScript::Slide(int fingers, double seconds, std::function<Vector2(int, float)> place)
{
    const auto all = [=, this](auto report)
    {
        for (int finger = 0; finger < fingers; ++finger)
            Then([=] { report(finger); });
    };
    all([=](int finger) { Input::PressFinger(finger, place(finger, 0)); });
    const int moves = std::max(int(seconds * MOVES_PER_SECOND), 1);
    for (int i = 1; i <= moves; ++i)
    {
        Wait(seconds / moves);
        all([=](int finger) { Input::MoveFinger(finger, place(finger, float(i) / float(moves))); });
    }
    all([](int finger) { Input::LiftFinger(finger); });
    Wait(PAUSE_SECONDS);
}

void TouchScript::Play(double seconds)
{
    m_Time += seconds;
    for (; !IsOver() && m_Actions[m_Next].m_Time <= m_Time; ++m_Next)
        m_Actions[m_Next].m_Do();
}
}
