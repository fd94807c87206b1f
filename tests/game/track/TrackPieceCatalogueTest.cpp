/*
 * Checks what the catalogue answers for pieces on a board, and that the list of pieces with a roof
 * agrees with the trays. The first test lays one piece per table row and asks two yes or no
 * questions about it.
 */
#include "game/track/TrackPieceCatalogue.h"

#include "game/catalogue/CollectionData.h"
#include "game/catalogue/Global.h"
#include "tests/support/BoardTest.h"

namespace game
{
using TrackPieceCatalogueTest = BoardTest;

TEST_F(TrackPieceCatalogueTest, APieceOfTrackSaysByItselfHowTrainsMayUseIt)
{
    struct sRow
    {
        const char* m_Id;
        // These are two separate answers and not opposites: plain track has neither.
        bool m_IsAlwaysInacceptable, m_IsComplexStunt;
    };
    for (const sRow& row : std::initializer_list<sRow>{{"StraightVertical", false, false},
                                                       {"BakeryVertical", false, false},
                                                       {"BalloonBridge", false, false},
                                                       {"GrassMountain", false, true},
                                                       {"StandardLoopVertical", false, true},
                                                       {"StandardRampTop", true, false},
                                                       {"SpookyCastleRampLeft", true, false},
                                                       {"Cross", true, false}})
    {
        const Ref<GridObject> piece = Lay(row.m_Id, 4, 2);
        EXPECT_EQ(TrackPieceCatalogue::IsAlwaysInacceptable(piece), row.m_IsAlwaysInacceptable) << row.m_Id;
        EXPECT_EQ(TrackPieceCatalogue::IsComplexStunt(piece), row.m_IsComplexStunt) << row.m_Id;
        // Frees tile 4,2, as the next row lays its piece on the same place.
        piece->StartDeletionProcess(true, false);
    }
}

TEST_F(TrackPieceCatalogueTest, EveryPieceWithARoofIsInATray)
{
    // The list holds bare ids, so one that is misspelt or was renamed would match nothing. Its
    // tray then comes back as NONE and the message names it.
    for (const std::string& id : Global::GridObjectData::Get().ROOFTOP_GRID_OBJECTS)
        EXPECT_NE(CollectionData::GetTrayFromItem(id), eGridObjectType::NONE) << "no piece with a roof is called " << id;
}
}
