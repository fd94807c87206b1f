/*
 * Builds a small track piece from an inline template, with one path and one button, and presses
 * the button by simulated touch. Each press has to do two things at once: switch the linked path
 * on or off and change the material that the button shows.
 */
#include "core/touch/TouchManager.h"
#include "game/track/TrackPath.h"
#include "game/track/TrackPieceConfigurationHandler.h"
#include "tests/support/TouchTest.h"

namespace game
{
using TrackHandlerButtonTest = TouchTest;

TEST_F(TrackHandlerButtonTest, AButtonBesideTheTrackSwitchesItsPath)
{
    ReplaceResource("Test/Points.template", R"({
        "components": [{ "type": "TrackPieceConfigurationHandler", "m_Links": [{ "m_Button": "./Button", "m_Path": "./Way" }] }],
        "children": [
            { "name": "Way", "components": [{ "type": "TrackPath" }] },
            { "name": "Button", "components": [
                { "type": "BoxCollider", "m_Size": [50, 50, 1] }, { "type": "MeshRenderer" },
                { "type": "TrackHandlerButton", "m_Renderer": ".", "m_EnabledMaterial": "Materials/Toys/GreenYellow",
                  "m_DisabledMaterial": "Materials/Toys/RedYellow" }] }] })");
    const auto points = Instantiate(Load<TrackPieceConfigurationHandler>("Test/Points"));
    const auto path = points->Owner()->GetBelow<TrackPath>();
    // Reads the material anew on each call, since the button replaces it on its renderer at every
    // switch.
    const auto look = [&] { return points->Owner()->GetBelow<MeshRenderer>()->SharedMaterial(); };
    EXPECT_EQ(look(), Load<Material>("Materials/Toys/GreenYellow"));
    Press(0);
    Lift();
    EXPECT_FALSE(path->IsPathActive());
    EXPECT_EQ(look(), Load<Material>("Materials/Toys/RedYellow"));
    Press(0);
    Lift();
    EXPECT_TRUE(path->IsPathActive());
    // The other hand holds the tablet.
    Press(-300, 0, 1);
    // The path has to be off before any lift, so it is the press that switches and not the
    // release. Touch 1 is still held down, which must not keep this press from counting.
    Press(0);
    EXPECT_FALSE(path->IsPathActive());
}
}
