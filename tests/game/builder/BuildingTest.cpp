/*
 * Plays through building on two screen shapes: painting ground, laying track, carrying pieces,
 * closing a ring, and leaving or pausing in the middle of it. Much of it goes through real touches
 * on the tray and the board, while some tests set ground down by code to reach a state faster. The
 * results are read from the tiles, from the renderers and from the saved file. The shape of the
 * screen is shared state, so the fixture sets it for the test and puts it back afterwards.
 */
#include "core/extensions/EnumExtensions.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Layers.h"
#include "game/builder/effects/ColorRampBlendHandler.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/grid/life/TileShade.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/GridObjectHighlight.h"
#include "game/grid/pieces/GridObjectHighlightManager.h"
#include "game/track/LoopPayoffProb.h"
#include "tests/support/Ear.h"
#include "tests/support/PlayTest.h"

namespace game
{
namespace
{
// An afternoon in one test, on a phone and on a tablet.
class BuildingTest : public PlayTest, public testing::WithParamInterface<float>
{
protected:
    // Set in the constructor, so the shape already holds when a test opens its layout and works
    // out where to touch.
    BuildingTest() { Screen::SetShape(GetParam()); }
    ~BuildingTest() override { Screen::SetShape(1280.0f / 720); }

    // Writes the board as text, row 4 first and row 0 last, so that two states can be compared
    // with one string. Toys do not snap to a tile and follow in a line of their own, which is why
    // a house never hides the ground in the rows above.
    static std::string Board()
    {
        std::string all;
        for (int row = 4; row >= 0; --row)
        {
            // Where nothing stands, the ground.
            for (int column = 0; column < 8; ++column)
            {
                const Ref<GridObject> piece = TileAt(column, row)->SnappedObject();
                const bool isGround = piece && piece->GridObjectType() == eTray::TERRAIN;
                all += (isGround ? EnumToAssetName(NameOf(piece->GetTerrainComponent()->TerrainType())) : IdAt(column, row)) + " ";
            }
            all += "\n";
        }
        for (const Ref<GridObject>& toy : Layout()->FreeGridObjects())
            all += toy->ObjectID() + " ";
        return all;
    }
};
}

TEST_P(BuildingTest, AChildPaintsBuildsLeavesAndFindsItAgain)
{
    for (const char* const won : {"FoundryVertical", "StandardHouse", "Cottage1"})
        GenericFunctions::SaveUnlockedItem(won);
    Open();

    // A meadow with a pond.
    PaintMiddle("ShortGreenGrass", 1, 6);
    // Painted over the grass, so row 2 shows water in columns 3 and 4 and keeps its grass in 2 and
    // 5.
    PaintMiddle("Water", 3, 4);

    // Every second tile is a little darker.
    std::set<float> shades;
    // A set keeps equal tints once, so its size is the number of shades and not of tiles.
    for (const Ref<TileShade>& tile : Layout()->Owner()->GetAllBelow<TileShade>())
        shades.insert(tile->Get<MeshRenderer>()->Tint().g);
    EXPECT_EQ(shades.size(), 4u);

    // A ring through a foundry and an engine wash.
    BuildRing();
    OpenTab(eTray::STUNT);
    Build("FoundryVertical", 1, 2);
    Build("EngineWashVertical", 6, 2);
    // And two houses.
    OpenTab(eTray::TOY);
    Build("StandardHouse", 2, 2);
    Build("Cottage1", 5, 2);

    const std::string built = Board();
    EXPECT_EQ(built,
              "None None None None None None None None \n"
              "None BottomRightTurn StraightHorizontal StraightHorizontal StraightHorizontal StraightHorizontal BottomLeftTurn None \n"
              "None FoundryVertical ShortGreenGrass Water Water ShortGreenGrass EngineWashVertical None \n"
              "None TopRightTurn StraightHorizontal StraightHorizontal StraightHorizontal StraightHorizontal TopLeftTurn None \n"
              "None None None None None None None None \n"
              "StandardHouse Cottage1 ");

    FlowManager::Instance()->TriggerAction("GO_TO_COLLECTION");
    EXPECT_TRUE(RunUntil([] { return !BuilderView::IsOpen() && !FlowManager::Instance()->IsBusy(); }));
    Run(5);
    EXPECT_FALSE(Layout());
    FlowManager::Instance()->TriggerAction("GO_TO_GAME_SCENE");
    // Waits for the visuals too, because the board is read right afterwards and has to be complete
    // by then.
    EXPECT_TRUE(RunUntil([] { return BuilderView::IsOpen() && Layout() && Layout()->IsVisualLoaded(); }));
    EXPECT_EQ(Board(), built);
}

TEST_P(BuildingTest, WhatIsHeldWhenTheAppGoesAwayIsKept)
{
    Open("101");
    Build("StraightHorizontal", 3, 2);
    Press(OnScreen(TileAt(3, 2)->Owner()->Position()));
    for (const int column : {4, 5})
        Move(OnScreen(TileAt(column, 2)->Owner()->Position()));
    // The lifted piece has already left its tile, so a save that looked at the tiles alone would
    // lose it.
    EXPECT_EQ(IdAt(3, 2), "None");
    m_World->SetPaused(true);
    EXPECT_NE(ReadText(DataFolder() / "101.json").find("StraightHorizontal"), std::string::npos);
    m_World->SetPaused(false);
    Input::LiftFinger(0);
    Run(30);

    // And what has been put down in the same moment.
    const Vector2 from = Find("StraightVertical");
    Press(from);
    for (const float way : {25.0f, 60.0f})
        Move(from + Vector2{0, way});
    for (int i = 0; i < 4; ++i)
        Move(OnScreen(TileAt(5, 3)->Owner()->Position()));
    Input::LiftFinger(0);
    // One frame lies between letting go and the pause, so the piece must reach the file through
    // the pause and not through some later save.
    Run(1);
    ASSERT_EQ(IdAt(5, 3), "StraightVertical");
    m_World->SetPaused(true);
    EXPECT_NE(ReadText(DataFolder() / "101.json").find("StraightVertical"), std::string::npos);
}

TEST_P(BuildingTest, TheAppMayEndWhileAFingerCarriesSomething)
{
    Open("101");
    Build("StraightHorizontal", 3, 2);
    Press(OnScreen(TileAt(3, 2)->Owner()->Position()));
    for (const int column : {4, 5})
        Move(OnScreen(TileAt(column, 2)->Owner()->Position()));
    // Quits without lifting the finger; the piece belongs to no tile at this moment and must still
    // be written.
    m_World->Quit();
    EXPECT_NE(ReadText(DataFolder() / "101.json").find("StraightHorizontal"), std::string::npos);
}

TEST_P(BuildingTest, APieceBouncesWhenItLands)
{
    Open("101");
    const Vector2 from = Find("StraightHorizontal"), to = OnScreen(TileAt(3, 2)->Owner()->Position());
    Press(from);
    Move(from + Vector2{0, 60});
    for (int i = 0; i < 4; ++i)
        Move(to);
    Input::LiftFinger(0);
    float least = 1, most = 1;
    // Watches one second in 60 steps and keeps the smallest and the largest height of the parts.
    // Both start at 1, the size at rest, so a piece that never moves fails both checks below.
    for (int i = 0; i < 60; ++i)
    {
        Run(1, 1 / 60.0f);
        const Ref<GridObject> piece = TileAt(3, 2)->SnappedObject();
        // In the first frames the tile may not have its piece yet; an empty list then stands in,
        // and the frame is passed over.
        for (const Ref<MeshRenderer>& look : piece ? piece->Owner()->GetAllBelow<MeshRenderer>() : std::vector<Ref<MeshRenderer>>())
        {
            least = std::min(least, look->Owner()->Scale().y);
            most = std::max(most, look->Owner()->Scale().y);
        }
    }
    EXPECT_LT(least, 0.9f);
    EXPECT_GT(most, 1.01f);
}

TEST_P(BuildingTest, ACarriedPieceIsRedWhereItCannotStayAndLightsUpTheTileWhereItCan)
{
    Open("101");
    const Vector2 from = Find("StraightHorizontal");
    Press(from);
    Move(from + Vector2{0, 60});
    // One unit to the left of column 0, which is off the board.
    const Vector3 free = TileAt(3, 2)->Owner()->Position(), beside = TileAt(0, 2)->Owner()->Position() - Vector3{1, 0, 0};
    // The free tile comes twice, so the test also sees the red being taken away again and the
    // light coming back.
    for (const Vector3 place : {free, beside, free})
    {
        for (int i = 0; i < 6; ++i)
            Move(OnScreen(place));
        const auto frames = FindAll<GridObjectHighlight>();
        // Several highlights may exist at once, and the one in use belongs to the carried piece.
        const auto frame = std::ranges::find_if(frames, [](const Ref<GridObjectHighlight>& one) { return one->IsBeingUsed(); });
        ASSERT_NE(frame, frames.end());
        const auto looks = (*frame)->AssociatedGridObject()->Owner()->GetAllBelow<MeshRenderer>();
        const Ref<Material> red = GridObjectHighlightManager::Current()->RedMaterial();
        // Compares the material object itself, and one red part is enough to call the piece red.
        const bool isRed = std::ranges::any_of(looks, [&](const Ref<MeshRenderer>& part) { return part->SharedMaterial() == red; });
        EXPECT_EQ(isRed, place == beside);
        EXPECT_EQ((*frame)->Owner()->Child("Light")->IsActiveSelf(), place == free);
    }
    Lift();
}

// The booth boosts and rings, and so two of its components have the same look.
TEST_P(BuildingTest, AStuntWithTwoComponentsIsNoLongerRedNorBeforeAllElseOnceItStands)
{
    Open("101");
    OpenTab(eTray::STUNT);
    Build("PhoneBoothBoosterVertical", 3, 2);
    const Ref<Material> red = GridObjectHighlightManager::Current()->RedMaterial();
    const auto looks = TileAt(3, 2)->SnappedObject()->Owner()->GetAllBelow<MeshRenderer>();
    // Makes sure there are parts to look at, as the loop below would pass over an empty list
    // without checking anything.
    EXPECT_GT(looks.size(), 4u);
    for (const Ref<MeshRenderer>& part : looks)
    {
        EXPECT_NE(part->SharedMaterial(), red) << part->Owner()->Name();
        // A part left on the highlight layer would still be drawn as if it were being carried.
        EXPECT_NE(part->Owner()->Layer(), FindLayer(GridObjectComponent::HIGHLIGHTED_LAYER)) << part->Owner()->Name();
    }
}

TEST_P(BuildingTest, TheLightBelowACarriedMountainIsAsLargeAsTheMountain)
{
    GenericFunctions::SaveUnlockedItem("GrassMountain");
    Open("101");
    OpenTab(eTray::STUNT);
    const Vector2 from = Find("GrassMountain");
    Press(from);
    Move(from + Vector2{0, 60});
    for (int i = 0; i < 6; ++i)
        Move(OnScreen(TileAt(3, 2)->Owner()->Position()));
    const auto frames = FindAll<GridObjectHighlight>();
    const auto frame = std::ranges::find_if(frames, [](const Ref<GridObjectHighlight>& one) { return one->IsBeingUsed(); });
    ASSERT_NE(frame, frames.end());
    const Ref<SceneObject> light = (*frame)->Owner()->Child("Light");
    ASSERT_TRUE(light->IsActiveSelf());
    // Width and depth are checked apart because they differ: one scale for both, say 3 by 3, would
    // fail on z.
    EXPECT_NEAR(light->Scale().x, 3, 0.2f);
    EXPECT_NEAR(light->Scale().z, 2, 0.2f);
    Lift();
}

TEST_P(BuildingTest, SparklesRunAroundARingThatTheChildHasClosed)
{
    Open("101");
    BuildRing();
    const Ref<SceneObject> sparkles = Layout()->Owner()->GetBelow<LoopPayoffProb>()->Owner();
    // Opens the ring at its lower side. The long run after it lets the sparkles come to rest, so
    // that the next ten frames can show that they stand still.
    TileAt(3, 1)->SnappedObject()->StartDeletionProcess(true, false);
    Run(100);
    const Vector3 before = sparkles->Position();
    Run(10);
    EXPECT_EQ(sparkles->Position(), before);
    Build("StraightHorizontal", 3, 1);
    // Once the gap is filled the ring is closed again, and the sparkles must have left the place
    // where they waited.
    EXPECT_GT(Vector3::Distance(sparkles->Position(), before), 0.5f);
}

TEST_P(BuildingTest, TrackOverWaterStandsOnPlanks)
{
    Open("101");
    // The look of the bed shows in the name of its first child, which says Pier over water and
    // Plain elsewhere.
    const auto bed = [](int column) { return TileAt(column, 2)->SnappedObject()->Owner()->Child("Bed")->Child(0)->Name(); };
    for (const char* const ground : {"Water", "ShortGreenGrass"})
    {
        const Ref<GridObject> piece =
            BuilderItemLoader::LoadGridObject(ground, CollectionData::GetTemplatePathFromTrayType(eTray::TERRAIN));
        piece->SetBoard(Layout());
        // Water goes to column 2 and grass to column 4, so the two tracks do not touch. The ground
        // has to lie there before the track is built on it.
        const int column = std::string_view(ground) == "Water" ? 2 : 4;
        piece->Owner()->SetPosition(TileAt(column, 2)->Owner()->Position());
        piece->SnapToGrid(false, true);
        Build("StraightHorizontal", column, 2);
        EXPECT_NE(bed(column).find(column == 2 ? "Pier" : "Plain"), std::string::npos) << bed(column);
    }
}

TEST_P(BuildingTest, EachWorldIsHeardWhereItsGroundLiesAndColoursTheControls)
{
    Open("101");
    Ear ear;
    for (const auto& [ground, pack] : Global::BuilderModeSaveData::TERRAIN_TYPES_TO_PACKS)
    {
        // The same four tiles are covered for every kind of ground, so each world replaces the one
        // before it and just one pack should be heard.
        for (int column = 1; column < 5; ++column)
        {
            const std::string id = EnumToAssetName(NameOf(ground));
            const Ref<GridObject> piece =
                BuilderItemLoader::LoadGridObject(id, CollectionData::GetTemplatePathFromTrayType(eTray::TERRAIN));
            piece->SetBoard(Layout());
            piece->Owner()->SetPosition(TileAt(column, 2)->Owner()->Position());
            piece->SnapToGrid(false, true);
        }
        // The ground was set down by code and not by a finger, so the test asks for these updates
        // itself, the packs before the sounds.
        Layout()->UpdateStorePackDatas();
        Layout()->UpdateAmbienceSFX();
        const auto& sounds = BuilderMode::STORE_PACK_NAME_TO_SFX();
        ASSERT_TRUE(sounds.contains(pack)) << pack;
        // Emptied after the change of ground, so the loop of the previous world does not count
        // unless it goes on sounding.
        ear.Take();
        Run(50);
        const Ear::Sounds heard = ear.Take();
        // Checks silence as well as sound: the loop of this pack must be heard, and those of the
        // other packs must not.
        for (const auto& [other, sound] : sounds)
            EXPECT_EQ(heard.contains(sound.m_LoopingSFXName), other == pack) << other << " in " << pack;
        ASSERT_FALSE(Hud()->ColorThemedUIElements().empty());
        for (const Ref<ColorRampBlendHandler>& control : Hud()->ColorThemedUIElements())
            EXPECT_EQ(control->CurrentTexture(), Global::ThemeHelper::GetGridTextureWithId(pack)) << pack;
    }
}

// Runs the whole suite at 1.6 and again at about 1.33, as width over height.
INSTANTIATE_TEST_SUITE_P(Shapes, BuildingTest, testing::Values(1280.0f / 800, 1024.0f / 768));
}
