// An engine runs round every packaged map.
#include "engine/render/Screen.h"
#include "tests/support/RailwayTest.h"

namespace game
{
using Global::BuilderModeSaveData;

// One ride is a map on one shape of screen. Both values go into the test's name, so no pair may
// occur twice.
struct sRide
{
    std::string m_Map;
    bool m_IsTablet;
};

class RideTest : public RailwayTest, public testing::WithParamInterface<sRide>
{
protected:
    // The shape is set here because the layout is opened later, in the test body.
    RideTest() { Screen::SetShape(GetParam().m_IsTablet ? 4.0f / 3 : 16.0f / 9); }
};

TEST_P(RideTest, EnginesRunForAMinute)
{
    const std::string& map = GetParam().m_Map;
    OpenLayout(map, true);
    if (Trains()->TrainsOnGrid().empty())
        ASSERT_TRUE(GridObjectVehicle::SpawnNewTrainOnGrid("CHUFFO_CLASSIC"));
    // The list is copied before the start, so an engine that disappears on the way is still asked
    // for.
    const std::vector<Ref<BasicTrain>> engines = Trains()->TrainsOnGrid();
    Go();

    constexpr float FRAME = 0.05f;
    constexpr int SECONDS = 60;
    std::map<Ref<BasicTrain>, Vector3> places;
    for (int second = 0; second < SECONDS; second += 3)
    {
        // Each round runs 3 / 0.05 = 60 frames, so 20 rounds make the minute.
        Run(int(3 / FRAME), FRAME);
        for (const Ref<BasicTrain>& engine : engines)
        {
            ASSERT_TRUE(engine && engine->CurrentState() != eTrainState::CRASHED) << "crashed after " << second << " s";
            const Vector3 place = engine->Owner()->Position();
            ASSERT_TRUE(Layout()->GetGridHandler()->IsPointWithinGridBound(place, true)) << "left the board after " << second << " s";
            // The exchange stores the new place and hands back the one from the round before. In
            // the first round that is a fresh Vector3, so a standstill is truly measured from the
            // second round on.
            ASSERT_GT(Vector3::Distance(place, std::exchange(places[engine], place)), 0.01f)
                << engine->TrainId() << " stands still at " << place.x << " " << place.z << " after " << second << " s, "
                << NameOf(engine->CurrentState());
        }
    }
}

namespace
{
// GoogleTest asks for this list while it registers the tests, before any fixture exists, so
// nothing here may depend on what a fixture loads.
std::vector<sRide> AllRides()
{
    std::vector<sRide> rides;
    for (const bool isTablet : {true, false})
    {
        for (const std::string& id : Global::Blueprints::BlueprintIds())
            rides.push_back({id, isTablet});
        for (const std::string_view id : BuilderModeSaveData::SHOWCASE_BUILDER_MODE_IDS)
            rides.push_back({std::string(id), isTablet});
    }
    // Greetings and premade layouts are the same on all screens.
    for (const std::string_view id : BuilderModeSaveData::INTRO_BUILDER_MODE_IDS)
        rides.push_back({std::string(id), true});
    for (const char* const id : {"BUILDER_STORE_JumpingSchool", "BUILDER_STORE_NightTown"})
        rides.push_back({id, true});
    return rides;
}
}

// GoogleTest allows only letters, digits and underscores in these names, so the ids of maps must
// keep to that. An example is BUILDER_STORE_NightTown_tablet.
INSTANTIATE_TEST_SUITE_P(Maps, RideTest, testing::ValuesIn(AllRides()),
                         [](const auto& ride) { return ride.param.m_Map + (ride.param.m_IsTablet ? "_tablet" : "_phone"); });
}
