/*
 * Turns a text into a list of timed actions and plays them as reports to Input. While reading,
 * m_Length is the time at which the next action is due: Then() adds an action there, and Wait()
 * moves it on. Nothing is pressed until Play() lets its own clock, m_Time, pass the actions in
 * their order. So mistakes in the wording are thrown by the constructor, but an object that is not
 * on the screen only shows while playing. The callbacks for finding, pictures and window size are
 * asked for at that time, too.
 */
#include "engine/input/TouchScript.h"

#include "engine/input/Input.h"
#include "engine/render/Screen.h"

#include <algorithm>
#include <map>
#include <random>
#include <sstream>

namespace engine
{
namespace
{
constexpr double TAP_SECONDS = 0.1;
// Fingers stay for a moment after they were lifted, so that one step does not become part of the next.
constexpr double PAUSE_SECONDS = 0.1;
constexpr double MOVES_PER_SECOND = 60;
// Nothing in the game takes longer to appear.
constexpr double LONGEST_WAIT = 60;
}

// The words of a line, taken in order. Each says what it expects.
class TouchScript::Words
{
public:
    explicit Words(const std::string& line) : m_Stream(line) {}

    // A word that starts with # ends the line like its real end does, so a remark may follow a
    // step. "tap # here" fails with "expected a place".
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
    // The whole word has to be a number: "12px" leaves a rest and gives none. Infinity, NaN and
    // numbers too large for a float, such as 1e99, are refused as well.
    static std::optional<float> ToNumber(const std::string& word)
    {
        char* end = nullptr;
        const float number = std::strtof(word.c_str(), &end);
        return *end || !std::isfinite(number) ? std::nullopt : std::optional(number);
    }
    float Number(const char* expected)
    {
        const std::string word = Next(expected);
        if (const auto number = ToNumber(word))
            return *number;
        throw std::invalid_argument(std::string("expected ") + expected + " instead of \"" + word + "\"");
    }
    static float ToSeconds(const std::string& word)
    {
        const auto seconds = ToNumber(word);
        if (!seconds)
            throw std::invalid_argument("expected seconds instead of \"" + word + "\"");
        if (*seconds < 0)
            throw std::invalid_argument("time does not run backwards");
        return *seconds;
    }
    int Finger() { return int(Number("the number of a finger")); }
    float Seconds() { return ToSeconds(Next("seconds")); }
    // Called when a step has taken its words. "tap 10 20 30" ends here with a complaint about
    // "30".
    void End()
    {
        if (std::string word; m_Stream >> word && !word.starts_with('#'))
            throw std::invalid_argument("did not expect \"" + word + "\"");
    }

private:
    std::istringstream m_Stream;
};

namespace
{
eKey KeyNamed(const std::string& name)
{
    if (const auto key = MemberNamed<eKey>(name))
        return *key;
    throw std::invalid_argument("there is no key \"" + name + "\"");
}
}

TouchScript::TouchScript(std::string_view text)
{
    std::istringstream lines{std::string(text)};
    // Empty lines and remarks count too, so the number fits the one an editor shows.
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
    // The \r is what getline leaves of a Windows line end; without it here, an empty line would be
    // taken for a step.
    const auto start = line.find_first_not_of(" \t\r");
    if (start == line.npos || line[start] == '#')
        return;
    // A new step needs an entry here and a method that takes exactly its own words, since End()
    // refuses what is left over.
    static const std::map<std::string, void (TouchScript::*)(Words&), std::less<>> STEPS{
        {"wait", &TouchScript::ReadWait}, {"tap", &TouchScript::ReadTap},         {"hold", &TouchScript::ReadHold},
        {"drag", &TouchScript::ReadDrag}, {"pinch", &TouchScript::ReadPinch},     {"key", &TouchScript::ReadKey},
        {"down", &TouchScript::ReadDown}, {"move", &TouchScript::ReadMove},       {"up", &TouchScript::ReadUp},
        {"wild", &TouchScript::ReadWild}, {"picture", &TouchScript::ReadPicture}, {"window", &TouchScript::ReadWindow},
    };
    Words words(line);
    const std::string step = words.Next("a step");
    const auto found = STEPS.find(step);
    if (found == STEPS.end())
        throw std::invalid_argument("there is no step \"" + step + "\"");
    (this->*found->second)(words);
    words.End();
}

// The steps, behind their first word

void TouchScript::ReadWait(Words& words)
{
    const std::string how = words.Next("seconds");
    if (how == "for")
        return WaitFor(words.Next("an object"));
    // Wait() adds no action, and IsOver() looks at nothing but actions. Without the empty one, a
    // script that ends with a wait would be over too early.
    Wait(Words::ToSeconds(how));
    // It counts at the end, too.
    Then([] {});
}

void TouchScript::ReadTap(Words& words)
{
    // ReadPlace runs before Slide, so the search for an object stands in the list ahead of the
    // press. The place is read through its pointer only when the finger moves, as it may not be
    // known before.
    Slide(1, TAP_SECONDS, [place = ReadPlace(words)](int, float) { return *place; });
}

void TouchScript::ReadHold(Words& words)
{
    const Place place = ReadPlace(words);
    words.Skip("for");
    Slide(1, words.Seconds(), [=](int, float) { return *place; });
}

// Both places are looked up before the finger goes down, so an object that moves during the drag
// is not followed. "drag 200 80 to 640 360 in 0.8" makes 48 moves and is at 420 220 after 24 of
// them.
void TouchScript::ReadDrag(Words& words)
{
    const Place from = ReadPlace(words);
    words.Skip("to");
    const Place to = ReadPlace(words);
    words.Skip("in");
    Slide(1, words.Seconds(), [=](int, float ratio) { return Lerp(*from, *to, ratio); });
}

void TouchScript::ReadPinch(Words& words)
{
    const Place centre = ReadPlace(words);
    words.Skip("from");
    const float from = words.Number("a distance");
    words.Skip("to");
    const float to = words.Number("a distance");
    words.Skip("in");
    // Finger 0 is half the distance to the left of the centre, finger 1 half of it to the right.
    // "pinch 640 360 from 100 to 300" starts at x 590 and 690 and ends at 490 and 790.
    const auto place = [=](int finger, float ratio) { return *centre + Vector2{Lerp(from, to, ratio) * (float(finger) - 0.5f), 0}; };
    Slide(2, words.Seconds(), place);
}

void TouchScript::ReadKey(Words& words)
{
    const eKey key = KeyNamed(words.Next("a key"));
    Then([=] { Input::PressKey(key); });
    Wait(TAP_SECONDS);
    Then([=] { Input::LiftKey(key); });
    Wait(PAUSE_SECONDS);
}

// Takes no time of its own, nor do move and up: without a wait between them they are played in the
// same call of Play().
void TouchScript::ReadDown(Words& words)
{
    const int finger = words.Finger();
    Then([=, place = ReadPlace(words)] { Input::PressFinger(finger, *place); });
}

void TouchScript::ReadMove(Words& words)
{
    const int finger = words.Finger();
    Then([=, place = ReadPlace(words)] { Input::MoveFinger(finger, *place); });
}

void TouchScript::ReadUp(Words& words)
{
    Then([finger = words.Finger()] { Input::LiftFinger(finger); });
}

void TouchScript::ReadWild(Words& words)
{
    const int fingers = int(words.Number("how many fingers"));
    words.Skip("for");
    const float seconds = words.Seconds();
    words.Skip("seed");
    GoWild(fingers, seconds, unsigned(words.Number("a seed")));
}

void TouchScript::ReadPicture(Words& words)
{
    Then(
        [this, name = words.Next("a name")]
        {
            if (m_TakePicture)
                m_TakePicture(name);
        });
}

void TouchScript::ReadWindow(Words& words)
{
    // The two are read in the order in which they are declared, width first.
    const float width = words.Number("a width"), height = words.Number("a height");
    Then(
        [=, this]
        {
            if (m_Resize)
                m_Resize(int(width), int(height));
        });
}

// Two numbers are known at once. For a name, an action is added that fills in the place when the
// step begins; it shares the pointer with the actions that use the place and has to stand before
// them. A name that is a number as a whole is taken for an x.
TouchScript::Place TouchScript::ReadPlace(Words& words)
{
    const std::string word = words.Next("a place");
    const Place place = std::make_shared<Vector2>();
    if (const auto x = Words::ToNumber(word))
        *place = {*x, words.Number("a place")};
    else
        Then(
            [=, this]
            {
                const auto found = Find(word);
                if (!found)
                    throw std::runtime_error("the script cannot touch " + word + ", which is not on the screen");
                *place = *found;
            });
    return place;
}

std::optional<Vector2> TouchScript::Find(const std::string& name) const { return m_Find ? m_Find(name) : std::nullopt; }

void TouchScript::WaitFor(std::string name)
{
    const auto isThere = [name, this]
    {
        if (m_Waited > LONGEST_WAIT)
            throw std::runtime_error("the script waits for " + name + ", which does not come");
        return Find(name).has_value();
    };
    // The action itself does nothing; it only holds up those behind it until the object is found.
    // It keeps a pointer to this script.
    m_Actions.push_back({m_Length, [] {}, isThere});
}

void TouchScript::Slide(int fingers, double seconds, std::function<Vector2(int, float)> place)
{
    // Adds one action for each finger, all due at the same time.
    const auto all = [=, this](auto report)
    {
        for (int finger = 0; finger < fingers; ++finger)
            Then([=] { report(finger); });
    };
    all([=](int finger) { Input::PressFinger(finger, place(finger, 0)); });
    // At least one move, so that a slide of 0 seconds still arrives and nothing is divided by 0.
    // Half a second gives 30 moves.
    const int moves = std::max(int(seconds * MOVES_PER_SECOND), 1);
    for (int i = 1; i <= moves; ++i)
    {
        // Divided by the number of moves, not taken from the rate, so that the moves together last
        // as long as was asked. The last one has the ratio 1 and ends exactly at the goal.
        Wait(seconds / moves);
        all([=](int finger) { Input::MoveFinger(finger, place(finger, float(i) / float(moves))); });
    }
    all([](int finger) { Input::LiftFinger(finger); });
    Wait(PAUSE_SECONDS);
}

// Each random number is drawn here, while the script is read, so the seed alone fixes what
// happens, however long the frames are in play. Only the scaling to the width of the screen waits
// until then.
void TouchScript::GoWild(int fingers, double seconds, unsigned seed)
{
    constexpr float WIDTH = 1280, HEIGHT = Screen::HEIGHT, KEYS_HEIGHT = 200, SMEAR = 60;
    struct sFinger
    {
        bool m_IsDown = false;
        int m_FramesLeft = 0;
        Vector2 m_Place;
    };
    std::vector<sFinger> all(std::size_t(std::max(fingers, 0)));
    std::mt19937 random(seed);
    // From 0 to just below the limit, in 10000 steps: upTo(200) gives 199.98 at most. The
    // standard's own distributions may differ from one library to another, while mt19937 and this
    // division of its numbers do not.
    const auto upTo = [&](float limit) { return float(random() % 10000) / 10000 * limit; };
    // All over a screen of any width, which is known when the step is played.
    const auto onScreen = [](Vector2 place) { return Vector2{place.x * float(Screen::Width()) / WIDTH, place.y}; };
    for (int frame = 0; frame < int(seconds * MOVES_PER_SECOND); ++frame)
    {
        for (int i = 0; i < fingers; ++i)
        {
            sFinger& finger = all[std::size_t(i)];
            // Counts the frames until the finger changes between up and down. All start at 0, so
            // each goes down in the first frame.
            if (finger.m_FramesLeft-- > 0)
            {
                if (!finger.m_IsDown || random() % 3 != 0)
                    continue;
                // Up to 30 pixels either way. Braces draw x before y; in the parentheses of a call
                // the order would be open, and the same seed could give other places.
                finger.m_Place = finger.m_Place + Vector2{upTo(SMEAR) - SMEAR / 2, upTo(SMEAR) - SMEAR / 2};
                Then([=, to = finger.m_Place] { Input::MoveFinger(i, onScreen(to)); });
                continue;
            }
            finger.m_IsDown = !finger.m_IsDown;
            // The frame of the change comes on top: a finger stays down for 1 to 14 frames and up
            // for 1 to 9.
            finger.m_FramesLeft = int(random() % (finger.m_IsDown ? 14 : 9));
            // Every other time where most buttons are.
            if (finger.m_IsDown)
                finger.m_Place = {upTo(WIDTH), upTo(random() % 2 ? KEYS_HEIGHT : HEIGHT)};
            // The capture copies what the reference names, so the action keeps the state and place
            // of this frame while later ones change them.
            Then([=] { finger.m_IsDown ? Input::PressFinger(i, onScreen(finger.m_Place)) : Input::LiftFinger(i); });
        }
        // In about one frame of 40 the key is pressed and lifted at the same moment.
        if (random() % 40 == 0)
            for (void (*const tell)(eKey) : {Input::PressKey, Input::LiftKey})
                Then([tell] { tell(eKey::BACK); });
        Wait(1 / MOVES_PER_SECOND);
    }
    // Otherwise these fingers would stay down after the step.
    for (int i = 0; i < fingers; ++i)
        if (all[std::size_t(i)].m_IsDown)
            Then([i] { Input::LiftFinger(i); });
}

void TouchScript::Play(double seconds)
{
    m_Time += seconds;
    for (; !IsOver() && m_Actions[m_Next].m_Time <= m_Time; ++m_Next)
    {
        // Actions are only added by the constructor, so this reference holds while one is played.
        const sAction& action = m_Actions[m_Next];
        if (action.m_IsDue && !action.m_IsDue())
        {
            // Sets the clock back to the action that is not due and counts the difference as
            // waiting. With an action at 5 and the clock at 5.02, 0.02 are added and the clock
            // stands at 5 again, so the steps behind keep their distance from the end of the wait.
            m_Waited += m_Time - action.m_Time;
            m_Time = action.m_Time;
            return;
        }
        // Each wait has its own limit, so the count starts anew once an action gets through.
        m_Waited = 0;
        action.m_Do();
    }
}
}
