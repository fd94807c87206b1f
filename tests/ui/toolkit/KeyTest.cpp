/*
 * Checks the look of keys on the settings screen, which the fixture opens through the flow before
 * each test. One test holds a key and looks at its scale, the other counts the triangles of a sign
 * on a dark and on a light face.
 */
#include "engine/canvas/EventSystem.h"
#include "tests/support/GameTest.h"
#include "ui/flow/FlowManager.h"
#include "ui/toolkit/PUIButton.h"

namespace game
{
// The keys of a canvas screen.
class KeyTest : public GameTest
{
protected:
    KeyTest()
    {
        FlowManager::Instance()->Launch("XML/Flow", "SETTINGS");
        RunUntil([] { return !FlowManager::Instance()->IsBusy(); });
        // Until they have popped in.
        Run(40);
    }
    // A template's key in any colour, on its own.
    Ref<Image> SignOn(Colour face)
    {
        const Ref<SceneObject> key = Instantiate(Load<SceneObject>("Templates/Places/Button"), m_World->Find("Buttons"));
        key->Get<Image>()->SetColour(face);
        Run(1);
        return key->Child("Icon")->Get<Image>();
    }
    // Fills an empty shape and counts its corners, three to a triangle.
    static std::size_t Triangles(const Image& image)
    {
        sShape shape;
        image.Fill(shape, WHITE);
        return shape.m_Triangles.size() / 3;
    }
};

TEST_F(KeyTest, AKeyStaysDownAsLongAsItIsHeld)
{
    const Ref<PUIButton> key = m_World->Find("Home")->Get<PUIButton>();
    sPointer finger;
    key->OnPointerEnter(finger);
    key->OnPointerDown(finger);
    // Long enough that a short press animation would have sprung back by itself. The key must
    // still be at 0.9.
    Run(40);
    EXPECT_FLOAT_EQ(key->Owner()->LocalScale().y, 0.9f);
    key->OnPointerUp(finger);
    Run(20);
    EXPECT_EQ(key->Owner()->LocalScale(), (Vector3{1, 1, 1}));
}

TEST_F(KeyTest, ASignOnALightFaceHasARim)
{
    // A plain picture is one rectangle, hence two triangles. More than ten means that a rim was
    // drawn as well.
    EXPECT_EQ(Triangles(*SignOn(*Colour::Parse("3E8EDE"))), 2u);
    EXPECT_GT(Triangles(*SignOn(*Colour::Parse("F2914A"))), 10u);
}
}
