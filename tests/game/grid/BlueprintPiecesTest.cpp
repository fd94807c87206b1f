#include "game/grid/board/GridLoader.h"
#include "game/track/TrackPieceComponent.h"
#include "tests/game/grid/BoardTest.h"

namespace game
{
// The first blueprint of the countryside, on a board of 8 × 5.
class BlueprintPiecesTest : public BoardTest
{
protected:
    BlueprintPiecesTest()
    {
        ToolProvider::ClearAllBuilderMode();
        Run(1);
        OpenBoard("COUNTRYSIDE_Blueprint1");
        m_Set->LoadGrid(false, true, false);
        m_Set->SetIsCameraAutoZooming(false);
        Run(3);
    }

    Ref<TrackPieceComponent> GhostTrackAt(int column, int row)
    {
        return TileAt(column, row)->GhostObject()->GetGridComponent<TrackPieceComponent>();
    }
};

TEST_F(BlueprintPiecesTest, ATileTakesWhatItsGhostShows)
{
    ASSERT_TRUE(m_Set->IsBlueprint());
    const Ref<GridObject> track = Drop("StraightHorizontal", 2, 1);
    EXPECT_EQ(TileAt(2, 1)->SnappedObject(), track);
    EXPECT_FALSE(GhostTrackAt(2, 1)->GetTrackPiece()->Owner()->IsActive());
    // It stands on the ground of the ghost until that is painted.
    EXPECT_FALSE(track->GetTerrainComponent()->Owner()->IsActive());

    const Ref<GridObject> wrong = Drop("StraightVertical", 3, 1);
    Run(60);
    EXPECT_FALSE(wrong);
    EXPECT_EQ(IdAt(3, 1), "None");
    EXPECT_TRUE(GhostTrackAt(3, 1)->GetTrackPiece()->Owner()->IsActive());
    // Nothing that is gone is counted.
    EXPECT_EQ(m_Set->SnapGridObjects(), (std::vector<Ref<GridObject>>{track}));

    // Ground that the ghost doesn't ask for is refused, that which it asks for comes to lie below the track.
    const Ref<GridObject> lava = Drop("Lava", 2, 1);
    Run(60);
    EXPECT_FALSE(lava);
    EXPECT_TRUE(track);
    Drop("ShortGreenGrass", 2, 1);
    EXPECT_EQ(TileAt(2, 1)->SnappedObject(), track);
    EXPECT_TRUE(track->GetTerrainComponent()->Owner()->IsActive());
    EXPECT_EQ(GroundAt(2, 1), eTerrainType::SHORT_GREEN_GRASS);

    // What has found its place stays there.
    Drag(Above(2, 1), Above(5, 4));
    EXPECT_EQ(TileAt(2, 1)->SnappedObject(), track);
}
}
