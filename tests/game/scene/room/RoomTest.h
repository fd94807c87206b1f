#pragma once

#include "engine/ar/Surroundings.h"
#include "game/scene/room/ARCameraWorldScale.h"
#include "game/scene/room/ARController.h"
#include "game/scene/room/ARHitController.h"
#include "game/scene/room/ARToolsController.h"
#include "game/scene/room/ARUIController.h"
#include "game/scene/room/PemboARCore.h"
#include "game/scene/room/hunt/Treasure.h"
#include "game/scene/room/hunt/TreasurePayoff.h"
#include "game/stunts/gears/GearSpawner.h"
#include "tests/support/PlayTest.h"

namespace game
{
// A child that takes its railway into the room, by fingers alone.
class RoomTest : public PlayTest
{
protected:
    static Ref<ARController> Room() { return ARController::Instance(); }
    static Ref<ARHitController> Search() { return Room()->GetARToolsController()->GetARHitController(); }
    static Ref<TreasureHuntController> Hunt() { return Room()->GetARToolsController()->GetTreasureHuntController(); }
    static bool IsOpeningChest() { return Hunt()->GetTreasurePayoff()->IsPlayingPayoff(); }
    static Ref<Camera> Eye() { return Room()->GetARToolsController()->ARCamera(); }

    void OpenIn(float shape, const std::string& layout = "Showcase1")
    {
        Screen::SetShape(shape);
        Screen::SetNextShape(shape);
        Open(layout);
        // No gears fall while nobody looks.
        Layout()->GetGearSpawner()->StopAllGearTimer();
    }
    // A chest waits on the key, as after a while of building.
    void Invite()
    {
        ASSERT_TRUE(Hunt()->CheckIfHuntPossible());
        Room()->GetARUIController()->ShowTreasureIconPanel();
        RunFor(2);
    }
    void Enter()
    {
        Touch("tap Activation/Key\nwait 0.5");
        // Told once.
        if (FlowManager::Instance()->CurrentView()->Key() == "DIALOG_PROMPT")
            Touch("tap Buttons/Confirm\nwait 1");
        ASSERT_TRUE(Room()->IsActive());
    }
    void FindGearAsWarningCloses()
    {
        Touch("tap Activation/Key\nwait 1");
        Layout()->GetGearSpawner()->SpawnGearAtTile(3);
        RunFor(4);
        // An engine waits there.
        Layout()->GetGearSpawner()->GearsOnGrid().at(0)->Owner()->SetPosition(Trains()->TrainsOnTrack().front()->Owner()->Position());
        Touch("tap Buttons/Confirm");
    }
    // Onto the table, whatever is there to be seen first.
    void LayDown()
    {
        Touch("tap " + Middle() + "\nwait 0.5");
        ASSERT_TRUE(Search()->IsLocked());
    }
    void SkipIntro()
    {
        ASSERT_TRUE(RunUntil([] { return FindOnScreen("Hint/Skip").has_value(); }, 300));
        RunFor(0.5f);
        Touch("tap Hint/Skip\nwait 1.5");
    }
    void BeginHunt()
    {
        Invite();
        Enter();
        LayDown();
        SkipIntro();
    }
    static std::string Middle() { return std::to_string(Screen::Width() / 2) + " 360"; }

    // Walks around the toy room's table until the chest is straight ahead, beyond the table's middle, and looks at it.
    void Aim()
    {
        constexpr float TURN_PER_PIXEL = 0.2f;
        const Vector3 chest = Hunt()->RandomActivatedChest()->Owner()->Position();
        const Vector3 table = Surroundings::Surfaces()[0].m_Place.m_Position, origin = Search()->HitTransform()->Position();
        const Vector3 seen = origin + (chest - origin) * Room()->GetARToolsController()->GetARCameraWorldScale()->WorldScale() - table;
        const float turn = WrapAngle(std::atan2(seen.x, seen.z) * 180 / float(M_PI) - Eye()->Owner()->Angles().y);
        Glide({turn / TURN_PER_PIXEL, 0});
        for (int i = 0; i < 20; ++i)
            if (const float miss = Eye()->WorldToScreen(chest).y - float(Screen::HEIGHT) / 2; std::abs(miss) > 3)
                Glide({0, -miss * 0.7f});
    }
    // With one finger, beyond what counts as trembling.
    void Glide(Vector2 way)
    {
        const Vector2 from{float(Screen::Width()) / 2, 360}, start = way.x ? Vector2{0, 35} : Vector2{35, 0};
        Input::PressFinger(7, from);
        Run(1);
        Input::MoveFinger(7, from + start);
        Run(1);
        Input::MoveFinger(7, from + start + way);
        Run(1);
        Input::LiftFinger(7);
        Run(1);
    }
};
}
