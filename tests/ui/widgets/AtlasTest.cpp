/*
 * Goes through the definition lists of the trays and requires for each id a sprite in that tray's
 * atlas, a material that exists as a resource and, save for one rock formation, a height of 150.
 * The height is taken from the vertices, so the drawn mesh counts and not the source image.
 */
#include "engine/base/Bounds.h"
#include "game/catalogue/tables/TrayItemData.h"
#include "tests/support/GameTest.h"
#include "ui/widgets/sprites/PemboSpriteAtlasData.h"

namespace game
{
using Global::TrayItemData;

using AtlasTest = GameTest;

TEST_F(AtlasTest, ThereIsAPictureOfEverythingInTheTrays)
{
    for (const auto& [type, key] : TrayItemData::TRAYS_DEFINITION_KEYS)
    {
        const auto atlas = Load<PemboSpriteAtlasData>(TrayItemData::TRAY_ITEM_PATHS.at(type).SpriteAtlasPath());
        // Ends the test at a missing atlas, since the loop below reads from it.
        ASSERT_TRUE(atlas) << key;
        for (const JsonValue& entry : Global::Utilities::JsonUtilities::GetArrayListFromJson(TrayItemData::TRAYS_DEFINITION_PATH, key))
        {
            const std::string id = entry.To<std::string>();
            const SpriteData* const picture = atlas->Find(id, 1);
            ASSERT_TRUE(picture) << id << " is missing: run content/atlases/items.py";
            EXPECT_TRUE(HasResource(picture->material)) << id;
            Bounds place;
            for (const Vector3& corner : picture->vertices)
                place.Add(corner);
            // The tray enlarges lower ones on phones.
            if (id != "RockFormation1")
                EXPECT_EQ(place.Size().y, 150) << id;
        }
    }
}
}
