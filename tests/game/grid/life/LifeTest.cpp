// What lives on a board by itself.
#include "engine/render/MeshRenderer.h"
#include "game/grid/life/TileShade.h"
#include "tests/support/RailwayTest.h"

namespace game
{
class LifeTest : public RailwayTest
{
protected:
    // A meadow with a ring of track, a tunnel below a hill, and a sheep on top.
    LifeTest() { OpenLayout("COUNTRYSIDE_Blueprint1", true); }
};

TEST_F(LifeTest, TheSheepHopsForEachTrain)
{
    Ref<SceneObject> sheep;
    for (const Ref<GridObject>& piece : Layout()->SnapGridObjects())
        if (piece->ObjectID() == "GrassHillTunnelVertical")
            for (const Ref<MeshRenderer>& part : piece->Owner()->GetAllBelow<MeshRenderer>())
                if (part->Owner()->Name() == "Sheep")
                    sheep = part->Owner();
    ASSERT_TRUE(sheep);
    const auto isUp = [&] { return sheep->LocalPosition().y > 0.05f; };
    EXPECT_FALSE(RunUntil(isUp, 40)) << "nobody is there yet";
    ASSERT_TRUE(GridObjectVehicle::SpawnNewTrainOnGrid("CHUFFO_CLASSIC"));
    Go();
    for (int round = 0; round < 2; ++round)
    {
        EXPECT_TRUE(RunUntil(isUp, 400)) << "round " << round;
        EXPECT_TRUE(RunUntil([&] { return sheep->LocalPosition().y < 0.01f; }, 40));
        Run(40);
    }
}

TEST_F(LifeTest, AMeadowShowsItsTilesInTwoShades)
{
    std::set<float> shades;
    const auto look = [&]
    {
        for (const Ref<TileShade>& tile : FindAll<TileShade>())
            if (const Ref<MeshRenderer> ground = tile->Get<MeshRenderer>(); ground->SharedMesh()->Name() == "ShortGreenGrass")
                shades.insert(ground->Tint().g);
    };
    look();
    EXPECT_EQ(shades.size(), 2u);
    // A copy of a dark tile is no darker.
    for (const Ref<GridObject>& piece : Layout()->SnapGridObjects())
        piece->GetClone();
    Run(2);
    look();
    EXPECT_EQ(shades.size(), 2u);
}
}
