#include "game/builder/layout/GridLoader.h"
#include "game/builder/painter/GridPainter.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/scene/tutorial/BuilderModeFtuxController.h"
#include "persistence/saving/SaveManager.h"
#include "tests/game/grid/BoardTest.h"

namespace game
{
namespace
{
class BuilderModeTest : public BoardTest
{
protected:
    BuilderModeTest() { SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true); }

    void Play()
    {
        m_Set->InitializeForGameScene(false, 0);
        m_Set->ActivateBuildMode(true);
        Run(2);
    }
    static bool IsKept() { return GridLoader::DoesBuilderModeIdExist("42", true); }
};
}

TEST_F(BuilderModeTest, MostPiecesDecideWhichWorldItIs)
{
    int changes = 0;
    m_Set->m_OnStoreDataUpdated.Add(m_Set, [&] { ++changes; });
    EXPECT_EQ(m_Set->MajorityItemPack(), "");
    Drop("StraightHorizontal", 0, 0);
    Drop("WhiteSnow", 1, 0);
    Drop("Sand", 2, 0);
    EXPECT_EQ(m_Set->MajorityItemPack(), "WINTER_WONDERLAND") << "the first of equals";
    Drop("BeachWater", 3, 0);
    EXPECT_EQ(m_Set->MajorityItemPack(), "AQUA_PARK");
    EXPECT_EQ(m_Set->CountOfPack("AQUA_PARK"), 2);
    EXPECT_GE(changes, 4);
    Drag(Above(3, 0), Above(3, 0) - Vector3{0, 0, 2.5f});
    Run(40);
    EXPECT_EQ(m_Set->MajorityItemPack(), "WINTER_WONDERLAND");
}

TEST_F(BuilderModeTest, ALayoutIsKeptTwoSecondsAfterAChangeButNeverDuringADrag)
{
    Play();
    Run(60);
    EXPECT_FALSE(IsKept()) << "nothing was built";
    Drop("StraightHorizontal", 1, 1);
    Run(30);
    EXPECT_FALSE(IsKept());
    Drop("StraightHorizontal", 2, 1);
    Run(10);
    EXPECT_TRUE(IsKept()) << "who goes on building doesn't put it off";

    GridLoader::DeleteSaveFile("42");
    Drop("StraightHorizontal", 3, 1);
    const Ref<GridObject> carried = TakeOutOfTray("StraightHorizontal");
    CarryTo(carried, Above(4, 1));
    Run(100);
    EXPECT_FALSE(IsKept());
    LetGo(carried);
    Run(5);
    EXPECT_TRUE(IsKept());
}

TEST_F(BuilderModeTest, TurnedToysAndPaintedGroundAreKeptToo)
{
    const Ref<GridPainter> painter = Instantiate(Load<GridPainter>("Prefabs/GridPainter/GridPainter"));
    painter->Initialize(m_Set);
    Play();
    Drop("StraightHorizontal", 3, 2);
    const Ref<GridObject> tree = Drop("RoundTree", 3, 2);
    const auto isKeptAfter = [&](const std::function<void()>& change)
    {
        Run(60);
        GridLoader::DeleteSaveFile("42");
        m_Set->SetHasBuilderModeChanged(false);
        change();
        Run(60);
        return IsKept();
    };
    EXPECT_FALSE(isKeptAfter([] {}));
    EXPECT_TRUE(isKeptAfter([&] { tree->OnGridObjectClicked(); }));
    EXPECT_TRUE(isKeptAfter(
        [&]
        {
            painter->StartPainting("Water", true);
            Drag(OnScreen(Above(3, 2)) - GridPainter::NON_HINT_PAINTER_OFFSET, OnScreen(Above(3, 2)));
            painter->StopPainting();
        }));
}

TEST_F(BuilderModeTest, OneToyTooManyGoesInAPuff)
{
    const auto tutorial = Make<BuilderModeFtuxController>("Tutorial");
    ToolProvider::SetBuilderModeFtuxController(tutorial);
    for (int i = 0; i < 4; ++i)
        Drop("ShortGreenGrass", i, 1);
    for (int i = 0; i < Global::Device::LOW_END_DECORATION_CAP; ++i)
        Drop("ConeTree", Above(i % 4, 1));
    Run(50);
    EXPECT_EQ(int(m_Set->FreeGridObjects().size()), Global::Device::LOW_END_DECORATION_CAP);
    const Ref<GridObject> last = Drop("ConeTree", 1, 1);
    EXPECT_TRUE(last);
    Run(50);
    EXPECT_FALSE(last);
    EXPECT_EQ(int(m_Set->FreeGridObjects().size()), Global::Device::LOW_END_DECORATION_CAP);
}

TEST_F(BuilderModeTest, APieceIsOnlyMadeFromItsOwnFolder)
{
    EXPECT_FALSE(BuilderItemLoader::LoadGridObject("../Toys/ConeTree", "Prefabs/GridObjects/Tracks/"));
    EXPECT_EQ(TakeLogged().size(), 1u);
    EXPECT_FALSE(BuilderItemLoader::LoadGridObject("Teapot", "Prefabs/GridObjects/Toys/", true));
    const Ref<GridObject> made = BuilderItemLoader::LoadGridObject("ConeTree", "Prefabs/GridObjects/Toys/");
    ASSERT_TRUE(made);
    EXPECT_EQ(made->Owner()->Name(), "ConeTree");
}
}
