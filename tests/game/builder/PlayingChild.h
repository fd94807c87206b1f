#pragma once

#include "game/trains/driving/TrainController.h"
#include "tests/support/PlayTest.h"

#include <set>

namespace game
{
// A child that plays without a plan: it builds, paints, carries things around, drives and looks at other screens. What it has built is
// written down in every frame, as it sees it.
class PlayingChild : public PlayTest
{
public:
    // The pieces and grounds of all tiles, the toys, the engines.
    static std::string Look(Ref<BuilderMode> layout = Layout());
    static std::string LookInto(const std::filesystem::path& file);

protected:
    // One state of the layout, and since when it was there, in seconds of the game.
    struct sSeen
    {
        double m_Since;
        std::string m_Layout;
    };

    // In a layout of its own with a ring, an engine, grounds and toys.
    void StartPlaying(unsigned seed);
    // With its fingers, or whatever may come in between. Says what it was.
    std::string DoSomething();
    // Until all fingers are lifted and the child sees its layout.
    void ComeBack();

    static bool IsSame(const std::string& file, const std::string& layout);
    // How old the oldest change is that the file lacks. None when the file tells something that never was.
    static std::optional<double> Missing(const std::vector<sSeen>& seen, const std::string& file, double now);

    virtual void OnSeen(const sSeen& state) { m_Seen.push_back(state); }

    static constexpr const char* LAYOUT = "42";
    std::vector<sSeen> m_Seen;

private:
    void Watch();
    bool Chance(int percent) { return m_Random.Int(0, 100) < percent; }
    template <class T>
    T AnyOf(const std::vector<T>& choices)
    {
        return choices.empty() ? T() : choices[std::size_t(m_Random.Int(0, int(choices.size())))];
    }
    Vector2 AnyPlace() { return {m_Random.Float(40, float(Screen::Width()) - 40), m_Random.Float(20, 700)}; }
    Vector2 AnyTile() { return OnScreen(AnyOf(Layout()->GetGrid()->TileList())->Owner()->Position()); }
    static bool IsReadyToBuild();
    void Carry(Vector2 from, Vector2 to, int finger = 0);
    std::string TakeFromTray();
    std::string Paint();
    std::string Move();
    std::string LookAtOtherScreens();
    std::string Press(const char* key);

    Random m_Random;
    std::optional<std::string> m_Last;
};
}
