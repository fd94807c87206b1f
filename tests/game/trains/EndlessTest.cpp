// Trains run for ever, whatever they meet.
#include "tests/support/BoardTest.h"

namespace game
{
// FillWithEngines puts the engines on an open map, and Play then runs them and gives the first
// fault as text, or an empty one. Play takes the number of engines at its start as the number that
// must be accounted for in every frame.
class EndlessTest : public BoardTest
{
protected:
    // Up to three on the map, each on a straight piece with nobody near.
    void FillWithEngines()
    {
        constexpr float APART = 1.6f;
        const auto isFree = [&](Ref<Tile> tile)
        {
            const Vector3 place = tile->Owner()->Position();
            return tile->SnappedObject() && tile->SnappedObject()->ObjectID().starts_with("Straight") &&
                   std::ranges::none_of(Trains()->TrainsOnGrid(), [&](const Ref<BasicTrain>& train)
                                        { return Vector3::Distance(train->Owner()->Position(), place) < APART; });
        };
        // The count is read anew for each tile and picks the next name. Since it is tested before
        // anything is put down, the index stays within the three names.
        const char* const ids[] = {"GRIMBLE_COW", "SAFFRA_SWEET", "CHUFFO_SPOOKY"};
        for (const Ref<Tile>& tile : Layout()->GetGrid()->TileList())
            if (const int count = Trains()->NumbreEnginOnGrid(); count < 3 && isFree(tile))
                PutEngine(ids[count], tile->Owner()->Position(),
                          tile->SnappedObject()->ObjectID() == "StraightHorizontal" ? Vector3{1, 0, 0} : Vector3{0, 0, 1});
    }

    // Says what went wrong.
    std::string Play(float seconds)
    {
        constexpr float LONGEST_REST = 3;
        const int engines = Trains()->NumbreEnginOnGrid();
        std::map<eEngineId, std::pair<Vector3, float>> rests;
        // Crashes from an earlier map would otherwise be added to this one's count.
        m_Crashed.clear();
        Go();
        for (float time = 0; time < seconds; time += FRAME)
        {
            Run(1, FRAME);
            for (const eEngineId id : Trains()->EnginesOnTrackIds())
            {
                auto& [place, rest] = rests[id];
                const Vector3 now = Trains()->GetEngineById(id)->Owner()->Position();
                // The exchange stores the new place and gives back the old one, so rest grows only
                // while both are exactly equal. Any movement sets it back to 0, and more than 3
                // seconds without one is a fault.
                rest = now == std::exchange(place, now) ? rest + FRAME : 0;
                if (rest > LONGEST_REST)
                    return std::string(NameOf(id)) + " is stuck at " + std::to_string(now.x) + " " + std::to_string(now.z);
            }
            // Wagons may be in the list of crashes too, so only names of engines are counted. Of
            // three engines, two on the track and one crashed still make three; any other sum
            // means that one is missing.
            const auto crashed =
                std::ranges::count_if(m_Crashed, [](const std::string& id) { return MemberNamed<eEngineId>(id).has_value(); });
            if (int(Trains()->EnginesOnTrackIds().size()) + int(crashed) != engines)
                return "an engine has vanished after " + std::to_string(time) + " s";
        }
        return "";
    }
};

// PLAY_SECONDS=600 build/check/tests/tests --gtest_filter='Endless*' lets them run for ten minutes on each.
TEST_F(EndlessTest, NoEngineIsStuckOrLostOnAnyMap)
{
    const char* const wanted = std::getenv("PLAY_SECONDS");
    const float seconds = wanted ? float(std::atof(wanted)) : 15;
    std::vector<std::string> maps;
    // Each blueprint has one map for each of the two screens, and both are played.
    for (const std::string& id : Global::Blueprints::BlueprintIds())
        for (const char* const screen : {"IpadMode/", "IphoneMode/"})
            maps.push_back(Global::BuilderModeSaveData::BLUEPRINT_BASE_PATH + std::string(screen) + id);
    for (const std::string_view id : Global::BuilderModeSaveData::SHOWCASE_BUILDER_MODE_IDS)
        maps.push_back(Global::BuilderModeSaveData::ShowCaseMapPath() + std::string(id));
    for (const std::string_view id : Global::BuilderModeSaveData::INTRO_BUILDER_MODE_IDS)
        maps.push_back(Global::BuilderModeSaveData::IntroMapPath() + std::string(id));
    for (const char* const id : {"JumpingSchool", "NightTown"})
        maps.push_back("Configs/BuilderStoreMaps/BUILDER_STORE_" + std::string(id));
    for (const std::string& map : maps)
    {
        OpenMap(map);
        FillWithEngines();
        // A map on which the engines found no room would otherwise pass without showing anything.
        EXPECT_GE(Trains()->NumbreEnginOnGrid(), 2) << map;
        EXPECT_EQ(Play(seconds), "") << map;
    }
}

TEST_F(EndlessTest, EnginesDriveMoreThanTheyTurn)
{
    // Gives the share of its time that an engine spends turning, measured over 900 frames after
    // the first 30 seconds. With two engines, 600 turning states make 600 / (900 * 2), or about
    // 0.33.
    const auto turning = [&](const char* what)
    {
        Go();
        RunFor(30);
        int turns = 0, frames = 0;
        for (; frames < 900; ++frames)
        {
            Run(1, FRAME);
            for (const Ref<BasicTrain>& car : Trains()->TrainsOnTrack())
                turns += car->CurrentState() == eTrainState::TURN;
        }
        EXPECT_EQ(m_Crashed, std::vector<std::string>()) << what;
        return float(turns) / float(frames * Trains()->NumbreEnginOnGrid());
    };
    // On a line both ends force the engines to turn, and they also face each other, so this is the
    // harder case.
    OpenEmpty({8, 3});
    LayStraight(1);
    PutEngine("GRIMBLE_COW", Above(2, 1), EAST);
    PutEngine("SAFFRA_SWEET", Above(6, 1), WEST);
    EXPECT_LT(turning("on a line"), 0.5f);

    OpenMap(Global::BuilderModeSaveData::BLUEPRINT_BASE_PATH + std::string("IphoneMode/COUNTRYSIDE_Blueprint1"));
    FillWithEngines();
    EXPECT_LT(turning("on a ring"), 0.5f);
}
}
