#include "core/time/DelayCall.h"
#include "game/trains/zones/StuntComponent.h"
#include "tests/game/track/RailwayTest.h"

namespace game
{
// As README.md has it: what a newcomer writes for a piece that stops trains.
class SheepOnRails : public StuntComponent
{
    ENGINE_CLASS(SheepOnRails, StuntComponent)

public:
    void Initialize() override { CallOnEnter({m_Zone}, &SheepOnRails::Stop); }

private:
    void Stop(Ref<BasicTrain> train, Ref<TrackEvent>)
    {
        train->Hold("sheep");
        DelayCall::BySeconds(m_Seconds,
                             [train]
                             {
                                 if (train)
                                     train->Release("sheep");
                             });
    }

    Ref<TrackEvent> m_Zone;
    float m_Seconds = 3;
};
ENGINE_FIELDS(SheepOnRails, m_Zone, m_Seconds)

class HeldTrainTest : public RailwayTest
{
protected:
    static constexpr float FRAME = 1 / 60.0f;
};

TEST_F(HeldTrainTest, ASheepOnTheRailsStopsATrainForAWhile)
{
    ReplaceResource("Prefabs/GridObjects/Stunts/RollingBridge.template", R"({
        "name": "RollingBridge", "template": "Prefabs/GridObjects/Bases/Machine",
        "components": [{ "type": "SheepOnRails", "m_Zone": "./Trigger", "m_Seconds": 2 }],
        "children": [
            { "name": "RollingBridge", "template": "Prefabs/Track/StraightVertical" },
            { "name": "Ground", "template": "Prefabs/Grounds/ShortGreenGrass" }
        ],
        "override": { ".:GridObject": { "m_GridObjectComponents": ["./RollingBridge", "."], "m_TerrainComponent": "./Ground" } }
    })");
    const Ref<GridObject> piece = BuilderItemLoader::LoadGridObject("RollingBridge", CollectionData::GetTemplatePathForItem("RollingBridge"));
    piece->SetBoard(m_Board);
    piece->ForceInit();
    piece->Owner()->SetPosition({4, 0, 2});
    piece->Owner()->SetAngles({0, 90, 0});
    piece->LoadToGrid(true, true);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine(1, 2);
    Go();
    ASSERT_TRUE(RunUntil([=] { return engine->IsHeld(); }, 600, FRAME));
    Run(60, FRAME);
    const Vector3 place = engine->Owner()->Position();
    EXPECT_NEAR(place.x, 4, 0.8f);
    Run(30, FRAME);
    EXPECT_EQ(engine->Owner()->Position(), place) << "it waits";
    EXPECT_TRUE(RunUntil([=] { return engine->Owner()->Position().x > 5.5f; }, 600, FRAME)) << "and goes on";
}

TEST_F(HeldTrainTest, ATrainStandsAsLongAsAnybodyHoldsIt)
{
    LayStraight(2);
    const Ref<Engine> engine = PutEngine(1, 2);
    engine->Hold("gate");
    engine->Hold("gate");
    engine->Hold("sheep");
    Go();
    const auto hasMoved = [=, place = engine->Owner()->Position()] { return engine->Owner()->Position() != place; };
    EXPECT_FALSE(RunUntil(hasMoved, 30, FRAME));
    engine->Release("gate");
    EXPECT_FALSE(RunUntil(hasMoved, 30, FRAME));
    engine->Release("sheep");
    EXPECT_TRUE(RunUntil(hasMoved, 30, FRAME));
}
}
