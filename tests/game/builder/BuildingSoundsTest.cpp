/*
 * Listens to what the builder plays while a child picks up, drops, paints and fills the board. The
 * tests act with touches, let a few frames run and then take from an Ear what has sounded since it
 * was last emptied. Emptying it before the act matters, or earlier sounds would be counted as
 * well.
 */
#include "audio/AudioManager.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/Grid.h"
#include "tests/support/Ear.h"
#include "tests/support/PlayTest.h"

namespace game
{
class BuildingSoundsTest : public PlayTest
{
protected:
    Vector2 On(int column, int row) { return OnScreen(TileAt(column, row)->Owner()->Position()); }
    // Leaves the finger down at the end, so the piece stays in the hand until the caller lifts it.
    void Carry(Vector2 from, Vector2 to)
    {
        Press(from);
        Move(from + Vector2{0, 60});
        for (int i = 0; i < 4; ++i)
            Move(to);
    }
};

// What a child does, and what it hears.
TEST_F(BuildingSoundsTest, PiecesAreHeardInTheHandAndOnTheBoard)
{
    Open("101");
    Ear ear;
    const struct
    {
        const char* m_What;
        std::function<void()> m_Do;
        Ear::Sounds m_Sounds;
    } cases[] = {
        {"out of the tray", [&] { Carry(Find("StraightHorizontal"), On(3, 2)); }, {{"QVBX_Builder_FingerSnap", 1}}},
        {"onto the board", [&] { Lift(); }, {{"QVBX_Builder_TileDrop", 1}}},
        {"up again", [&] { Carry(On(3, 2), On(4, 2)); }, {{"QVBX_Builder_FingerSnap", 1}}},
        {"the telephone rings", [&] { TouchManager::CancelAllTouches(); }, {}},
        {"down beside the board",
         [&]
         {
             Lift();
             Carry(On(3, 2), On(0, 2) - Vector2{400, 0});
             Lift();
         },
         {{"QVBX_Builder_FingerSnap", 1}, {"QVBX_Builder_TileFall", 1}}},
    };
    // The cases build on one another: each starts with the piece where the one before has left it,
    // so their order must stay.
    for (const auto& [what, act, sounds] : cases)
    {
        AudioManager::Instance()->StopSFX();
        Run(1);
        ear.Take();
        act();
        Run(2);
        Ear::Sounds heard = ear.Take();
        // Sounds from outside the builder are dropped, as they would spoil the exact comparison.
        std::erase_if(heard, [](const auto& sound) { return !sound.first.starts_with("QVBX_Builder"); });
        EXPECT_EQ(heard, sounds) << what;
    }
}

TEST_F(BuildingSoundsTest, AFullBoardIsWorthACheer)
{
    Open();
    const std::vector<Ref<Tile>> tiles = Layout()->GetGrid()->TileList();
    std::string cheered;
    for (std::size_t i = 0; i < tiles.size(); ++i)
    {
        VOController::StopAllVoiceOvers();
        Lay("StraightHorizontal", tiles[i]->Owner()->Position());
        Run(1);
        // Writes down how many tiles were still empty before this piece, so the 1 expected below
        // stands for the last tile.
        if (!VOController::CurrentVoiceOver().empty())
            cheered += std::to_string(tiles.size() - i) + " " + VOController::CurrentVoiceOver() + " ";
    }
    EXPECT_EQ(cheered, "1 GOOD_ACTION_CHEER_RANDOM ");
}

TEST_F(BuildingSoundsTest, TheBrushIsHeardOnlyWhileItPaints)
{
    Open("101");
    OpenTab(eTray::TERRAIN);
    Tap(Find("ShortGreenGrass"));
    Run(30);
    Ear ear;
    Press(On(3, 3));
    for (const int column : {3, 4, 5})
        Move(On(column, 3));
    Run(20);
    EXPECT_TRUE(ear.Take().contains("QVBX_Builder_GrassTile_LOOP"));
    Lift();
    Run(40);
    // Thrown away, since the loop may still have sounded while it ended; just the five frames
    // after this count.
    ear.Take();
    Run(5);
    EXPECT_FALSE(ear.Take().contains("QVBX_Builder_GrassTile_LOOP"));
}
}
