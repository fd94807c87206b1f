/*
 * Checks how objects adapt to the shape of the screen and how boxes are put together from pieces.
 * The shape is set with Screen::SetShape before a template is instantiated, and a frame is run
 * before the results are read. The rest works without a change of shape: a plane that takes the
 * proportions of its texture, a box whose middle grows while its corners keep their size, and a
 * bar made of three such boxes.
 */
#include "engine/physics/Collider.h"
#include "engine/render/Screen.h"
#include "engine/text/TextMesh.h"
#include "tests/support/GameTest.h"
#include "ui/widgets/layout/ExpandingBox.h"
#include "ui/widgets/layout/ScalableBox.h"
#include "ui/widgets/layout/ScaleToDevice.h"
#include "ui/widgets/layout/ScaleToDeviceTextMeshFontSizeKeeper.h"
#include "ui/widgets/layout/ScaleToRatio.h"
#include "ui/widgets/layout/TransformToRatio.h"

namespace game
{
class LayoutTest : public GameTest
{
protected:
    // The shape is shared by the whole program. Putting it back in the destructor also covers a
    // test that stopped at a failed assertion, so that no later test runs on a tablet.
    ~LayoutTest() override { Screen::SetShape(1280.0f / 720); }
};

TEST_F(LayoutTest, ScreensHaveShapes)
{
    using enum ScaleToDevice::eScreenRatio;
    // The cases sit close to the borders: 2436 / 1125 is about 2.165 and counts as iPhone_X, while
    // 2.16 does not; 1.6 is ratio_16_10, while 1.598 already falls to iPhone_3_2. A screen held
    // upright, 0.75, ends up with the narrowest, iPad_4_3.
    for (const auto& [width, height, ratio] :
         {std::tuple(2436, 1125, iPhone_X), std::tuple(2160, 1000, iPhone_16_9), std::tuple(1280, 800, ratio_16_10),
          std::tuple(1598, 1000, iPhone_3_2), std::tuple(1024, 768, iPad_4_3), std::tuple(768, 1024, iPad_4_3)})
        EXPECT_EQ(ScaleToDevice::RatioOf(float(width) / float(height)), ratio) << width;
    using eNearest = TransformToRatio::eScreenRatio;
    // Here the nearest shape wins instead of the next one below: 1.58 is closer to 1.6 than to
    // 1.5, and 1.4 is closer to 1.33 than to 1.5. Compare 1.598 above, which the other class puts
    // under iPhone_3_2.
    for (const auto& [width, ratio] : {std::pair(1580, eNearest::iPhone_16_10), std::pair(1520, eNearest::iPhone_3_2),
                                       std::pair(1400, eNearest::iPad_4_3), std::pair(2400, eNearest::iPhone_16_9)})
        EXPECT_EQ(TransformToRatio::GetClosestScreenRatio(width, 1000), ratio) << width;
}

TEST_F(LayoutTest, ObjectsAndTextsFitTheShapeOfTheScreen)
{
    ReplaceResource("Widgets/Fitted.template",
                    R"({ "components": [{ "type": "ScaleToDevice", "m_InitialPosition": [100, 0, 0], "m_ScreenRatioTransforms": [
          { "m_ScreenRatio": "iPad_4_3", "m_ScaleMultiplier": [2, 2, 2], "m_PositionOffset": [5, 0, 0], "m_FontScale": 0.55, "m_ObjectsToToggleOff": ["./Extra"] }] }],
        "children": [{ "name": "Extra" }, { "name": "Text", "position": [7, 0, 0], "components": [{ "type": "TextMesh" }, { "type": "BoxCollider", "m_Size": [9, 9, 9] },
          { "type": "ScaleToDeviceTextMeshFontSizeKeeper", "FontSize": 30, "m_deviceSpecificTransforms": { "iPad_4_3": { "position": [1, 2, 3] } } }] }] })");
    Screen::SetShape(4.0f / 3);
    const Ref<SceneObject> tablet = Instantiate(Load<SceneObject>("Widgets/Fitted"));
    Run(1);
    // The initial position of 100 plus the offset of 5 given for this shape.
    EXPECT_EQ(tablet->LocalPosition().x, 105);
    EXPECT_EQ(tablet->LocalScale().x, 2);
    EXPECT_FALSE(tablet->Child("Extra")->IsActive());
    // 30 times 0.55 is 16.5, and the size is a whole number: the half is lost.
    EXPECT_EQ(tablet->Child("Text")->Get<TextMesh>()->FontSize(), 16);
    // This comes from the table of the text's own keeper and replaces the 7 of the template; it is
    // not added to it.
    EXPECT_EQ(tablet->Child("Text")->LocalPosition(), (Vector3{1, 2, 3}));
    EXPECT_EQ(tablet->Child("Text")->Get<BoxCollider>()->Size(), (Vector3{9, 9, 9})) << "nothing is said of its box";

    Screen::SetShape(16.0f / 9);
    const Ref<SceneObject> phone = Instantiate(Load<SceneObject>("Widgets/Fitted"));
    Run(1);
    // The template says nothing about 16:9, so the object stays at its initial position, without
    // an offset, and Extra stays on.
    EXPECT_EQ(phone->LocalPosition().x, 100);
    EXPECT_TRUE(phone->Child("Extra")->IsActive());
}

TEST_F(LayoutTest, APlaneTakesTheShapeOfItsPicture)
{
    const Ref<SceneObject> plane = m_World->Create("Plane");
    plane->SetLocalScale({4, 1, 4});
    const Held<Material> material = Material::Make("Unlit/Transparent");
    material->SetTexture(Texture::MakeTarget(200, 50));
    plane->AddComponent<MeshRenderer>()->SetSharedMaterial(material);
    plane->AddComponent<ScaleToRatio>();
    Run(1);
    // The texture is 200 by 50, four times as wide as it is high. The width of 4 stays and the z
    // scale becomes 4 / 4 = 1; y, the thickness of the plane, is left alone.
    EXPECT_EQ(plane->LocalScale(), (Vector3{4, 1, 1}));
}

TEST_F(LayoutTest, ABoxGrowsInItsMiddle)
{
    ReplaceResource("Widgets/Frame.asset", R"({ "type": "BoxTextureAsset", "m_Texture": "Canvas/Icons/Star", "m_CenterSize": [16, 16] })");
    ReplaceResource("Widgets/Frame.template", R"({ "components": [{ "type": "ExpandingBox", "m_BoxTextureAsset": "Widgets/Frame" }] })");
    const Ref<ExpandingBox> box = Instantiate(Load<ExpandingBox>("Widgets/Frame"));
    // Only the width is set; the mesh keeps its height of 10. It lies around the origin, so its
    // lower left is at (-15, -5), and the inner point of that corner at (-14, -4) leaves the
    // corner 1 wide and 1 high.
    box->SetWidth(30);
    const Ref<Mesh> mesh = box->Get<MeshRenderer>()->SharedMesh();
    EXPECT_EQ(mesh->LocalBounds().Size(), (Vector3{30, 10, 0}));
    // The corner at the lower left keeps its size.
    EXPECT_EQ(mesh->Vertices()[2].m_Position, (Vector3{-14, -4, 0}));

    ReplaceResource(
        "Widgets/Bar.template",
        R"({ "components": [{ "type": "ScalableBox", "m_LeftPiece": "./Left", "m_MiddlePiece": "./Middle", "m_RightPiece": "./Right",
        "m_ExpendAnchor": "./Anchor", "m_ExtraPct": 0 }], "children": [{ "name": "Left", "template": "Widgets/Frame" }, { "name": "Middle", "template": "Widgets/Frame",
        "override": { ".:ExpandingBox": { "m_AutoUpdate": false } } }, { "name": "Right", "template": "Widgets/Frame" }, { "name": "Anchor", "position": [50, 0, 0] }] })");
    const Ref<ScalableBox> bar = Instantiate(Load<ScalableBox>("Widgets/Bar"));
    const Ref<SceneObject> middle = bar->Owner()->Child("Middle");
    // The middle gets a material of its own, since its texture scale is going to change and the
    // ends are made from the same template.
    middle->Get<MeshRenderer>()->SetSharedMaterial(Material::Make("Unlit/Transparent"));
    Run(1);
    bar->UpdateBoxSize(15);
    EXPECT_EQ(middle->LocalScale().x, 0) << "both ends are enough";
    bar->UpdateBoxSize(43);
    EXPECT_EQ(middle->LocalScale().x, 3);
    // The texture scale goes up together with the scale of the object, so the picture is repeated
    // three times and not stretched.
    EXPECT_EQ(middle->Get<MeshRenderer>()->SharedMaterial()->TextureScale().x, 3);
    // The right piece goes to the Anchor, which the template puts at x 50.
    EXPECT_EQ(bar->Owner()->Child("Right")->Position().x, 50);
}
}
