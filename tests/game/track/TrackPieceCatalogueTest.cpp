#include "game/track/TrackPieceCatalogue.h"

#include "game/catalogue/CollectionData.h"
#include "game/catalogue/Global.h"
#include "tests/support/GameTest.h"

namespace game
{
namespace
{
// Track runs straight through them, too, but ghost paths lead around them.
constexpr std::string_view AVOIDED[] = {
    "RollingBridge", "WarpspaceGateBoosterVertical", "WarpspaceGateBoosterHorizontal", "BakeryVertical",
    "FunHouse",      "ElectricLauncherBoosterVertical", "ElectricLauncherBoosterHorizontal", "BalloonBridge",
};
}

TEST_F(GameTest, TheCatalogueOfTrackKnowsEveryPieceOfTheTrays)
{
    using Global::TrayItemData;
    using Catalogue = TrackPieceCatalogue;
    CollectionData::Initialize(false);
    for (const eGridObjectType tray : {eGridObjectType::TRACK, eGridObjectType::STUNT})
        for (const JsonValue& value : Global::Utilities::JsonUtilities::GetArrayListFromJson(TrayItemData::TRAYS_DEFINITION_PATH,
                                                                                             TrayItemData::TRAYS_DEFINITION_KEYS.at(tray)))
        {
            const std::string id = *value.As<std::string>();
            const bool isKnown = Catalogue::IsPlainTrack(id) || Catalogue::IsAlwaysInacceptable(id) || Catalogue::IsStraightThrough(id) ||
                                 Catalogue::IsComplexStunt(id) || id == "CurvedCrossing" || std::ranges::find(AVOIDED, id) != std::end(AVOIDED);
            EXPECT_TRUE(isKnown) << "say in TrackPieceCatalogue.cpp how paths may lead over " << id;
        }
    for (const std::string_view id : Global::GridObjectData::ROOFTOP_GRID_OBJECTS)
        EXPECT_NE(CollectionData::GetTrayFromItem(id), eGridObjectType::NONE)
            << "no piece with a roof is called " << id;
}
}
