/*
 * Asks FindOnScreen for objects by path and compares the pixel it answers with, or expects no
 * answer when the object is missing, out of view or on a layer that no camera shows.
 */
#include "window/Sight.h"

#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "tests/support/GameTest.h"

namespace game
{
using SightTest = GameTest;

TEST_F(SightTest, AnObjectIsFoundWhereItIsShown)
{
    const auto camera = Make<Camera>("Camera");
    camera->SetOrthographic(true);
    camera->SetHalfHeight(10);
    camera->Owner()->SetPosition({0, 0, -50});
    const auto tray = m_World->Create("Tray");
    const auto slot = Make<BoxCollider>("Slot", tray);
    slot->SetCentre({0, 5, 0});
    const Vector2 middle{float(Screen::Width()) / 2, 360};
    // Half the height is 10 units on 360 pixels, so the collider's centre at 5 lies 180 above the
    // middle.
    EXPECT_EQ(FindOnScreen("Tray/Slot"), (middle + Vector2{0, 180}));
    EXPECT_EQ(FindOnScreen("Tray"), middle);
    EXPECT_FALSE(FindOnScreen("Tray/Slat"));
    // A card above has a slot, too.
    const auto card = Make<Camera>("CardCamera");
    card->SetOrthographic(true);
    card->SetDepth(5);
    card->SetMask(1 << 5);
    card->Owner()->SetPosition({0, 0, -50});
    const auto cardSlot = m_World->Create("Slot");
    cardSlot->SetLayer(5);
    // Both slots fit the name; the one seen by the camera of greater depth comes first, as long as
    // it is active.
    EXPECT_EQ(FindOnScreen("Slot"), middle);
    cardSlot->SetActive(false);
    EXPECT_EQ(FindOnScreen("Slot"), (middle + Vector2{0, 180}));

    tray->SetPosition({0, 50, 0});
    EXPECT_FALSE(FindOnScreen("Slot")) << "beyond the upper edge";
    tray->SetPosition({0, 0, 0});
    // This mask has only the bit of layer 1.
    camera->SetMask(2);
    EXPECT_FALSE(FindOnScreen("Slot"));
}
}
