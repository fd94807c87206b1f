/*
 * Checks the sprite atlas builder from three sides: the order and lookups of its picture list, the
 * reading of older and newer documents, and the atlases stored on disk. The first two use small
 * inputs written in the tests. The third loads the builder documents below the SpriteAtlases
 * folder and compares their settings with the pages and sprites that belong to them. It calls no
 * build itself, so it fails when a document and its stored result have drifted apart.
 */
#include "engine/base/Bounds.h"
#include "engine/resources/ResourceFolders.h"
#include "tests/support/GameTest.h"
#include "ui/widgets/sprites/PemboSpriteAtlasBuilder.h"

#include <gmock/gmock.h>

namespace game
{
class AtlasBuilderTest : public GameTest
{
};

TEST_F(AtlasBuilderTest, PicturesAreSortedAsPeopleCount)
{
    PemboSpriteAtlasBuilderTextureListContainer pictures;
    for (const char* path : {"Art/Wheel10.png", "Art/Wheel2.png", "Keys/btn_ok.png", "Art/Wheel99999999999.png", "", "Art/Axle.png"})
        pictures.Add(path);
    pictures.SortByName();
    std::vector<std::string> names;
    for (const auto& picture : pictures.m_TextureInfos)
        names.push_back(picture.m_Name);
    // Digits are compared as a number, so 2 comes before 10, and 99999999999 needs more than 32
    // bits. Case counts too: the capitals come before btn_ok.
    EXPECT_THAT(names, testing::ElementsAre("", "Axle", "Wheel2", "Wheel10", "Wheel99999999999", "btn_ok"));

    EXPECT_TRUE(pictures.Contains("Art/Wheel2.png"));
    pictures.Remove([](const auto& picture) { return picture.m_Name.starts_with("Wheel"); });
    // One call takes out a single picture: Wheel2 is the first match after sorting and goes, while
    // Wheel10 matches as well and stays.
    EXPECT_FALSE(pictures.Contains("Art/Wheel2.png"));
    EXPECT_TRUE(pictures.Contains("Art/Wheel10.png"));
}

TEST_F(AtlasBuilderTest, DocumentsOfEarlierToolsAreUnderstood)
{
    ReplaceResource("Old.template",
                    R"({ "components": [{ "type": "PemboSpriteAtlasBuilder", "m_UseDicing": true, "m_ScaleFactor": 2 }] })");
    // Both forms are present here, and the 3 in m_Settings wins over the flat 2.
    ReplaceResource("New.template", R"({ "components": [{ "type": "PemboSpriteAtlasBuilder", "m_ScaleFactor": 2,
        "m_Settings": { "ScaleFactor": 3, "IsInitialized": true }, "m_Resolutions": [{ "m_Scale": 2, "m_MaxAtlasSize": 512 }] }] })");
    const auto old = Instantiate(Load<PemboSpriteAtlasBuilder>("Old"));
    EXPECT_TRUE(old->Settings().UseDicing);
    EXPECT_EQ(old->Settings().ScaleFactor, 2);
    EXPECT_TRUE(old->Settings().DiscardPaddedTransparency) << "the earlier tool knew nothing of it";
    EXPECT_TRUE(old->Resolutions().empty());
    // A document without resolutions gets one at scale 1 from Initialize.
    old->Initialize();
    ASSERT_EQ(old->Resolutions().size(), 1u);
    EXPECT_EQ(old->Resolutions()[0].ToString(), "@1x");

    const auto recent = Instantiate(Load<PemboSpriteAtlasBuilder>("New"));
    EXPECT_EQ(recent->Settings().ScaleFactor, 3);
    recent->Initialize();
    ASSERT_EQ(recent->Resolutions().size(), 1u);
    EXPECT_LT(recent->Resolutions()[0], old->Resolutions()[0]) << "the sharpest comes first";
    // Neither value is taken as given: the scale stays at the document's 2, and the dicing size
    // reads back as 64.
    recent->Resolutions()[0].SetScale(0);
    recent->Resolutions()[0].SetDicingSize(1);
    EXPECT_EQ(recent->Resolutions()[0].m_Scale, 2);
    EXPECT_EQ(recent->Resolutions()[0].m_DicingSize, 64);
    EXPECT_EQ((AtlasBuilderResolutionAtlas{12.5f, 1024, 512}.ToString()), "1024 x 512, 12.50% of wastage");
}

// Whoever changes a document runs content/atlases/atlas.py.
TEST_F(AtlasBuilderTest, EachAtlasIsMadeAsItsDocumentSays)
{
    int documents = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(ResourceFolders().front() / "SpriteAtlases"))
    {
        const std::string name = std::filesystem::relative(file.path(), ResourceFolders().front()).replace_extension();
        if (!name.ends_with("AtlasBuilder"))
            continue;
        SCOPED_TRACE(name);
        ++documents;
        const Ref<PemboSpriteAtlasBuilder> builder = Load<PemboSpriteAtlasBuilder>(name);
        const AtlasBuilderResolution& resolution = builder->Resolutions().at(0);
        // Ends the test if the counts differ, as the loop indexes both lists by the same number.
        ASSERT_EQ(builder->NumberOfAtlases(), int(resolution.m_Atlases.size()));
        for (int i = 0; i < builder->NumberOfAtlases(); ++i)
        {
            const Ref<Texture> page = builder->AtlasTextures()[i];
            EXPECT_EQ(page->Width(), resolution.m_Atlases[i].m_Width);
            EXPECT_EQ(page->Height(), resolution.m_Atlases[i].m_Height);
            EXPECT_LE(std::max(page->Width(), page->Height()), resolution.m_MaxAtlasSize);
        }

        std::vector<std::string> names;
        for (const auto& picture : builder->TextureInfoContainer().m_TextureInfos)
        {
            names.push_back(picture.m_Name);
            EXPECT_EQ(PemboSpriteAtlasBuilderTextureInfo(picture.m_TexturePath).m_Name, picture.m_Name);
            const SpriteData* const made = builder->AtlasData()->Find(picture.m_Name, 1);
            ASSERT_TRUE(made) << picture.m_Name;
            // Pictures with parts are checked for their name and presence only.
            if (!picture.m_Parts.empty())
                continue;
            Bounds bounds;
            for (const Vector3 corner : made->vertices)
                bounds.Add(corner);
            // The sprite's origin lies on its anchor, so the lower left corner is at minus the
            // anchor. A custom anchor is given before scaling and is multiplied first; otherwise
            // the middle counts, and a 100 by 60 sprite starts at (-50, -30).
            const Vector2 middle = picture.m_Anchor == eSpriteAnchor::CUSTOM
                                       ? Vector2{picture.m_CustomAnchorX, picture.m_CustomAnchorY} * builder->Settings().ScaleFactor
                                       : Vector2{bounds.Size().x, bounds.Size().y} / 2;
            EXPECT_EQ(Vector2(bounds.m_Min.x, bounds.m_Min.y), -middle) << picture.m_Name;
        }
        EXPECT_EQ(names, builder->AtlasData()->Sprites());
    }
    // Without this the test would pass on an empty folder, having compared nothing.
    EXPECT_GT(documents, 15);
}
}
