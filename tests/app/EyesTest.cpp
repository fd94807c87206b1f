/*
 * Shows Eyes a white quad that is switched on or off for each letter, with twenty pictures to the
 * second, and checks the complaints.
 */
#include "tests/app/Eyes.h"

#include "tests/engine/render/DrawingTest.h"

namespace game
{
class EyesTest : public DrawingTest
{
protected:
    EyesTest()
    {
        const Ref<Camera> camera = MakeCamera();
        camera->SetTarget({});
        m_Thing = MakeQuad(WHITE, {});
    }
    // Look leaves the screen at its own small size, which would otherwise reach the tests that
    // follow.
    ~EyesTest() override { Screen::SetPictureSize(1280, 720); }

    // One picture after the other: a letter for each, with a thing or empty.
    std::set<std::string> Watch(std::string_view pictures)
    {
        Eyes eyes;
        double time = 0;
        for (const char picture : pictures)
        {
            m_Thing->SetEnabled(picture == 'T');
            eyes.Look(time += 0.05, "it");
        }
        return eyes.Complaints();
    }

    Ref<MeshRenderer> m_Thing;
};

TEST_F(EyesTest, MindAPictureWithNothingAmongOthers)
{
    EXPECT_EQ(Watch("TTTTTTTTTT"), std::set<std::string>());
    EXPECT_EQ(Watch("TTTTT-TTTT"), std::set<std::string>{"it is suddenly empty"});
    // Fourteen pictures last from 0.05 to 0.7, just over the 0.6 allowed. Nothing was seen before
    // them, so it is not sudden.
    EXPECT_EQ(Watch("--------------"), std::set<std::string>{"it stays empty"});
}

TEST_F(EyesTest, MindMoreThanThreeFlashesASecond)
{
    // The first change to dark only sets the direction. Six turns remain here, which is still
    // allowed; the faster row below makes eight within a second.
    EXPECT_FALSE(Watch("TTT---TTT---TTT---TTT---").contains("it flashes"));
    EXPECT_TRUE(Watch("TT--TT--TT--TT--TT--").contains("it flashes"));
}
}
