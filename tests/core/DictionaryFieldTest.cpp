/*
 * Loads a template whose component has maps as fields, then copies the instance. Values must
 * survive the loading, and references inside a map must point into the tree of the instance that
 * holds them.
 */
#include "tests/support/GameTest.h"

namespace game
{
enum class eWagon
{
    COAL,
    CIRCUS,
};

// Dictionaries stand in templates like any other field.
class TestStation : public Component
{
    ENGINE_CLASS(TestStation, Component)

public:
    std::map<eWagon, float> m_Chances;
    std::map<std::string, Ref<SceneObject>> m_Doors;
};
ENGINE_FIELDS(TestStation, m_Chances, m_Doors)

class DictionaryFieldTest : public GameTest
{
};

TEST_F(DictionaryFieldTest, IsStoredAndCopied)
{
    const auto station = Instantiate(Load<TestStation>("Core/Station"));
    EXPECT_EQ(station->m_Chances, (std::map<eWagon, float>{{eWagon::COAL, 0.75f}, {eWagon::CIRCUS, 0.25f}}));
    EXPECT_EQ(station->m_Doors.at("left"), station->Owner()->Child("Left"));
    const auto copy = Instantiate(station);
    EXPECT_EQ(copy->m_Doors.at("left"), copy->Owner()->Child("Left"));
    // A reference copied as it stands would still open the door of the first station.
    EXPECT_NE(copy->m_Doors.at("left"), station->m_Doors.at("left"));
}
}
