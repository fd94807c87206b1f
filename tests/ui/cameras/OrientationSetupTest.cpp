/*
 * Checks that a choice of allowed orientations first forces the screen into one of them where
 * needed, and hands it back to AUTO_ROTATION some frames later. The tests write the turn of screen
 * and device into Orientation() and read the result from there. The grey view is checked apart
 * from that, by counting cameras.
 */
#include "ui/cameras/OrientationSetup.h"

#include "engine/device/DeviceFacts.h"
#include "engine/render/Camera.h"
#include "tests/support/GameTest.h"
#include "ui/cameras/GrayscaleContrastRendering.h"

namespace game
{
class OrientationSetupTest : public GameTest
{
};

TEST_F(OrientationSetupTest, TheScreenTurnsIntoWhatIsAllowedAndThenFollowsTheDevice)
{
    using enum eOrientation;
    using eAllowed = OrientationSetup::eAllowed;
    const Ref<OrientationSetup> setup = Make<OrientationSetup>("Orientation");
    // A screen that is already allowed goes to AUTO_ROTATION at once. Otherwise it takes the
    // device's turn if that is allowed, and else a fixed one: LandscapeBoth with the device in
    // PORTRAIT gives LANDSCAPE_LEFT.
    const struct
    {
        eAllowed m_Allowed;
        eOrientation m_Screen, m_Device, m_Expected;
    } cases[] = {
        {eAllowed::LandscapeBoth, PORTRAIT, LANDSCAPE_RIGHT, LANDSCAPE_RIGHT},
        {eAllowed::LandscapeBoth, PORTRAIT, PORTRAIT, LANDSCAPE_LEFT},
        {eAllowed::PortraitBoth, PORTRAIT_UPSIDE_DOWN, PORTRAIT, AUTO_ROTATION},
        {eAllowed::LandscapeRight, LANDSCAPE_LEFT, LANDSCAPE_LEFT, LANDSCAPE_RIGHT},
        {eAllowed::All, PORTRAIT, LANDSCAPE_LEFT, AUTO_ROTATION},
    };
    for (const auto& [allowed, screen, device, expected] : cases)
    {
        SCOPED_TRACE(NameOf(allowed));
        Orientation().m_Screen = screen;
        Orientation().m_Device = device;
        setup->SetAllowedOrientation(allowed);
        EXPECT_EQ(Orientation().m_Screen, expected);
        Run(50);
        EXPECT_EQ(Orientation().m_Screen, AUTO_ROTATION);
    }
    setup->SetAllowedOrientation(eAllowed::LandscapeBoth);
    EXPECT_TRUE(Orientation().m_AllowsLandscapeLeft && Orientation().m_AllowsLandscapeRight);
    EXPECT_FALSE(Orientation().m_AllowsPortrait || Orientation().m_AllowsPortraitUpsideDown);
}

TEST_F(OrientationSetupTest, ASecondChoiceBeginsTheWaitAnew)
{
    const Ref<OrientationSetup> setup = Make<OrientationSetup>("Orientation");
    Run(30);
    setup->SetAllowedOrientation(OrientationSetup::eAllowed::Portrait);
    // That makes 60 frames since the start but 30 since the choice. A wait still counted from the
    // start would be over, as 45 frames are enough below.
    Run(30);
    EXPECT_EQ(Orientation().m_Screen, eOrientation::PORTRAIT);
    Run(15);
    EXPECT_EQ(Orientation().m_Screen, eOrientation::AUTO_ROTATION);
}

TEST_F(OrientationSetupTest, TheViewInGreysGoesOnAndOff)
{
    const std::size_t cameras = Camera::All().size();
    GrayscaleContrastRendering::Toggle();
    EXPECT_EQ(Camera::All().size(), cameras + 1);
    Run(1);
    GrayscaleContrastRendering::Toggle();
    // Switching on adds the camera within the call; switching off is checked a frame later.
    Run(1);
    EXPECT_EQ(Camera::All().size(), cameras);
}
}
