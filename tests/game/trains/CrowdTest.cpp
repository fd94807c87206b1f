// Many engines and wagons on little track. Nobody is lost there, and nobody drives through another.
#include "tests/support/BoardTest.h"

namespace game
{
// Each round lays random track, puts cars on it and calls FindFault after every frame, until that
// gives a text or the time is up. LayTrack has to come before PutCars, which puts cars only on
// tiles that hold a piece.
class CrowdTest : public BoardTest
{
protected:
    // A line between two buffers, or any pieces beside each other as a small child lays them.
    void LayTrack(Random& random)
    {
        // Int leaves out its upper bound, as the index into ids below needs, so this gives 0 or 1:
        // a line in about half the rounds.
        if (random.Int(0, 2) == 0)
        {
            OpenEmpty({random.Int(3, 10), 3});
            return LayStraight(1);
        }
        // Kept over all rounds, so the prefabs are loaded only for the first layout that needs
        // their names.
        static std::vector<std::string> ids;
        if (ids.empty())
            for (const Ref<GridObject>& piece : LoadAll<GridObject>("Prefabs/GridObjects/Tracks/"))
                ids.push_back(piece->Owner()->Name());
        OpenEmpty({8, 5});
        for (const Ref<Tile>& tile : Layout()->GetGrid()->TileList())
            if (random.Int(0, 10) < 8)
                Lay(ids[std::size_t(random.Int(0, int(ids.size())))], tile->Owner()->Position());
    }

    // As many as find room, apart from each other.
    void PutCars(Random& random)
    {
        constexpr float APART = 1.4f;
        std::vector<std::string> ids{"GRIMBLE_COW", "SAFFRA_SWEET", "CHUFFO_SPOOKY", "CHUFFO_CLASSIC", "WENDLE_CLASSIC"};
        // Two to five engines stay, from the front of the list. As it has five, this never adds an
        // empty name.
        ids.resize(std::size_t(random.Int(2, 6)));
        // Goes in before index 1 up to size - 1, so both ends stay engines: two engines and one
        // wagon give engine, wagon, engine. The list is used up from the back, so an engine is put
        // down first.
        for (const char* const wagon : {"GOLD_INGOTS", "ICE_CREAM", "CAKE"})
            ids.insert(ids.begin() + random.Int(1, int(ids.size())), wagon);
        const auto isFree = [&](Vector3 place)
        {
            return std::ranges::none_of(Trains()->TrainsOnGrid(), [&](const Ref<BasicTrain>& car)
                                        { return Vector3::Distance(car->Owner()->Position(), place) < APART; });
        };
        for (const Ref<Tile>& tile : Layout()->GetGrid()->TileList())
            if (const Vector3 place = tile->Owner()->Position(); tile->SnappedObject() && isFree(place) && !ids.empty())
            {
                const Vector3 forward = random.Int(0, 2) ? EAST : Vector3{0, 0, -1};
                // The casts give both branches the same type, whatever the two calls return.
                MemberNamed<eWagonId>(ids.back()) ? void(PutWagon(ids.back(), place, forward))
                                                  : void(PutEngine(ids.back(), place, forward));
                ids.pop_back();
            }
    }

    static int CountPieces()
    {
        return int(
            std::ranges::count_if(Layout()->GetGrid()->TileList(), [](const Ref<Tile>& tile) { return bool(tile->SnappedObject()); }));
    }

    // Empty while all is well.
    std::string FindFault(std::size_t cars, int pieces)
    {
        constexpr float LONGEST_REST = 3, INSIDE = 0.3f;
        const std::vector<Ref<BasicTrain>>& onTrack = Trains()->TrainsOnTrack();
        // Comes before the count, so that a crash is reported by the car's name and not as a car
        // that has vanished.
        if (!m_Crashed.empty())
            return m_Crashed.front() + " has crashed";
        if (onTrack.size() != cars)
            return std::to_string(cars - onTrack.size()) + " of " + std::to_string(cars) + " cars have vanished";
        if (CountPieces() != pieces)
            return "track has vanished";
        for (const Ref<BasicTrain>& car : onTrack)
        {
            float& rest = m_Rests[car];
            // Cars without an engine may stand for ever, so their rest stays at 0. A car that is
            // new to the map starts at 0 as well.
            rest = car->HasTrainPhysicallyMoved() || !car->HasEngines() ? 0 : rest + FRAME;
            if (rest > LONGEST_REST)
                return car->TrainId() + " is stuck";
            // Cars that share a front car belong to one train and aren't compared.
            for (const Ref<BasicTrain>& other : onTrack)
                if (car != other && car->GetFrontTrain() != other->GetFrontTrain() &&
                    Vector3::Distance(car->Owner()->Position(), other->Owner()->Position()) < INSIDE)
                    return car->TrainId() + " drives through " + other->TrainId();
        }
        return "";
    }

    std::map<Ref<BasicTrain>, float> m_Rests;
};

// PLAY_ROUNDS=500 PLAY_SECONDS=60 build/check/tests/tests --gtest_filter='Crowd*' lets them go on for longer.
TEST_F(CrowdTest, NobodyIsLostOnPlainTrack)
{
    const auto wanted = [](const char* name, int usual) { return std::getenv(name) ? std::atoi(std::getenv(name)) : usual; };
    const int rounds = wanted("PLAY_ROUNDS", 40), seconds = wanted("PLAY_SECONDS", 20);
    for (int round = 0; round < rounds; ++round)
    {
        // The round's number is the seed, so a round that failed can be played again with the same
        // choices.
        Random random{std::uint32_t(round)};
        LayTrack(random);
        Run(2);
        PutCars(random);
        Run(2);
        m_Rests.clear();
        // Counted only now, as PutCars leaves out the cars that find no room.
        const std::size_t cars = Trains()->TrainsOnTrack().size();
        const int pieces = CountPieces();
        Go();
        std::string fault;
        float time = 0;
        for (; time < float(seconds) && fault.empty(); time += FRAME)
        {
            Run(1, FRAME);
            fault = FindFault(cars, pieces);
        }
        EXPECT_EQ(fault, "") << "after " << time << " s in round " << round;
        // Otherwise this round's crash would be reported in the next rounds too.
        m_Crashed.clear();
    }
}
}
