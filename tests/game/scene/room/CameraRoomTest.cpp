// The same on the child's own table, which a video device shows.
#include "engine/ar/MatView.h"
#include "game/scene/gears/GearController.h"
#include "tests/engine/ar/MatPhoto.h"
#include "tests/game/scene/room/RoomTest.h"

#include <thread>

namespace game
{
// Each test here steps the game by hand while pictures arrive in real time from a device on
// another thread. So a test changes the device through Change and then waits for what follows,
// instead of counting frames.
class CameraRoomTest : public RoomTest, public testing::WithParamInterface<float>
{
protected:
    // The device is looked through on another thread.
    struct sDevice
    {
        // The photo is kept until Change drops it, so an unchanged scene is rendered once however
        // often it is looked at. m_Taken counts the looks, not the renderings.
        Picture Take()
        {
            const std::lock_guard lock(m_Mutex);
            ++m_Taken;
            if (!m_Photo)
                m_Photo = m_Camera.Take(m_Eye);
            return *m_Photo;
        }

        MatPhoto m_Camera;
        sPose m_Eye = MatPhoto::Eye(0.6f, 45, 10);
        // Guards the camera, the eye and the kept photo. The counter is atomic because Change
        // reads it without the lock.
        std::mutex m_Mutex;
        std::atomic<int> m_Taken = 0;
        std::optional<Picture> m_Photo;
    };

    CameraRoomTest()
    {
        OpenIn(GetParam());
        PlugIn();
    }
    void PlugIn()
    {
        // The function holds its own share of the device, so the device stays alive as long as the
        // view may still ask it for a picture.
        Surroundings::Show(
            std::make_unique<MatView>([device = m_Device](const std::stop_token&) { return std::optional(device->Take()); }));
    }

    // Until the device has looked.
    void Change(const std::function<void(sDevice&)>& change)
    {
        {
            // The braces let the lock go before the wait below. If it were still held, Take could
            // never get in and the count would stand still.
            const std::lock_guard lock(m_Device->m_Mutex);
            change(*m_Device);
            m_Device->m_Photo.reset();
        }
        // Looks counted from here on already show the change. With 7 looks so far the wait ends at
        // 10. The tiny frame keeps game time almost still meanwhile.
        ASSERT_TRUE(Wait([this, before = m_Device->m_Taken.load()] { return m_Device->m_Taken > before + 2; }, 0.001f));
    }
    bool Wait(const std::function<bool()>& isSo, float frame = FRAME)
    {
        // Gives up after 2000 rounds, at least ten real seconds because of the sleep. Game time
        // depends on the frame: at 0.001 it is two seconds at most.
        for (int i = 0; i < 2000 && !isSo(); ++i)
        {
            Run(1, frame);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        return isSo();
    }
    // At once, and again if need be: a busy machine may have no new picture for a while.
    void LayDown()
    {
        for (int i = 0; i < 20 && !Search()->IsLocked(); ++i)
        {
            ASSERT_TRUE(Wait([] { return Search()->IsLockable(); }));
            Touch("tap " + Middle(), 0.001f);
            RunFor(0.5f);
        }
        ASSERT_TRUE(Search()->IsLocked());
    }
    void AimWithDevice()
    {
        const Vector3 chest = Hunt()->RandomActivatedChest()->Owner()->Position(), origin = Search()->HitTransform()->Position();
        // The layout is scaled against the room, so the chest's offset from the place on the mat
        // is scaled too. At a world scale of 0.1, a chest 2 units away is aimed at 0.2 units away.
        const Vector3 seen = origin + (chest - origin) * Room()->GetARToolsController()->GetARCameraWorldScale()->WorldScale();
        Change([&](sDevice& device) { device.m_Eye = MatPhoto::Eye(0.5f, 50, 0, {seen.x, seen.z}); });
    }

    const std::shared_ptr<sDevice> m_Device = std::make_shared<sDevice>();
};

INSTANTIATE_TEST_SUITE_P(Shapes, CameraRoomTest, testing::Values(4.0f / 3, 16.0f / 9));

TEST_P(CameraRoomTest, TheRailwayStandsOnTheMatThoughAHandLiesOnIt)
{
    Change(
        [](sDevice& device)
        {
            // Only one corner is covered: a place at (0.05, 0) gets the colour of the hand, one at
            // (0.05, 0.03) keeps its print.
            device.m_Camera.m_Change = [](Vector2 place, Colour printed)
            { return place.x > 0.04f && place.y < 0.02f ? Colour{0.85f, 0.62f, 0.5f} : printed; };
        });
    Invite();
    Enter();
    ASSERT_TRUE(Wait([] { return Search()->IsLockable(); }));
    LayDown();
    EXPECT_LT(Search()->HitTransform()->Position().Length(), 0.05f) << "where the child looks, in the middle of the mat";
    SkipIntro();
    Touch("tap Photo/Key\nwait 2");
    EXPECT_EQ(FlowManager::Instance()->CurrentView()->Key(), "PHOTOFRAME");
    Touch("tap Frame/Close\nwait 1");
    AimWithDevice();
    // The opening has to be seen to begin first, or the next wait would be over before the chest
    // was ever found.
    ASSERT_TRUE(Wait(IsOpeningChest));
    ASSERT_TRUE(Wait([] { return !IsOpeningChest(); }));
    EXPECT_EQ(GearCount::Collected(), 1);
    Touch("wait 1\ntap Left/Return/Key\nwait 1");
    EXPECT_EQ(Hud()->GameMode(), eGameMode::BUILD_MODE);
    EXPECT_FALSE(Surroundings::IsOpen()) << "the camera is let go";
}

TEST_P(CameraRoomTest, WhoeverLeavesLetsTheCameraGo)
{
    // Each step builds on the one before, so a round runs them from the first up to its last. The
    // empty one stands for leaving right after Enter.
    const std::function<void()> steps[] = {[] {}, [&] { ASSERT_TRUE(Wait([] { return Search()->IsLockable(); })); }, [&] { LayDown(); },
                                           [&] { SkipIntro(); }};
    for (std::size_t last = 0; last < std::size(steps); ++last)
    {
        SCOPED_TRACE(last);
        PlugIn();
        Invite();
        Enter();
        for (std::size_t i = 0; i <= last; ++i)
            steps[i]();
        Touch("key BACK\nwait 1");
        EXPECT_EQ(Hud()->GameMode(), eGameMode::BUILD_MODE);
        EXPECT_FALSE(Surroundings::IsOpen());
    }
}

TEST_P(CameraRoomTest, InTheDarkNothingCanBeLaidDownAndWithoutAMatTheToyRoomComes)
{
    Change([](sDevice& device) { device.m_Camera.m_Light = 0.25f; });
    Enter();
    ASSERT_TRUE(Wait([] { return Surroundings::IsPlaced(); }));
    RunFor(0.5f);
    EXPECT_FALSE(Search()->IsLockable());
    // 16:9 is about 1.78 and gets the phone's hint, 4:3 is about 1.33 and gets the tablet's.
    EXPECT_TRUE(FindOnScreen(GetParam() > 1.5f ? "LockImpossible/Phone" : "LockImpossible/Tablet"));

    Change([](sDevice& device) { device.m_Camera.m_Light = 0.8f; });
    ASSERT_TRUE(Wait([] { return Search()->IsLockable(); }));
    LayDown();
    // Whoever takes the mat away still sees the layout; the table isn't looked for in a picture without one.
    Change([](sDevice& device) { device.m_Camera.m_Change = [](Vector2, Colour) { return Colour{0.5f, 0.4f, 0.3f}; }; });
    ASSERT_TRUE(Wait([] { return !Surroundings::IsPlaced(); }));
    EXPECT_TRUE(Search()->IsLocked());
    Touch("wait 0.5\ntap Right/Lock/Key\nwait 0.5");
    EXPECT_FALSE(Search()->IsLockable());
    // Longer frames let up to 200 game seconds pass within the same number of rounds.
    ASSERT_TRUE(Wait([] { return Search()->IsLockable(); }, 0.1f)) << "after a while";
    EXPECT_EQ(Surroundings::Surfaces()[0].m_Number, 2);
    LayDown();
}
}
