/*
 * Checks how cameras are kept by name, how the shape of the screen becomes aspect, size and bars,
 * and how placed objects follow it. The tests work on the shared CameraManager and change the
 * screen through Screen::SetShape and SetSafeArea. TakeLogged empties the log as it reads it, so
 * each count covers the steps since the last call. Where Run stands between a change and its
 * check, the effect may take a frame; elsewhere it must be there at once.
 */
#include "ui/cameras/CameraManager.h"

#include "core/touch/TouchManager.h"
#include "engine/render/Screen.h"
#include "tests/support/GameTest.h"
#include "ui/cameras/RepositionToResizeCam.h"
#include "ui/cameras/ScreenSafeArea.h"

namespace game
{
class CameraManagerTest : public GameTest
{
};

TEST_F(CameraManagerTest, BothCamerasOutliveScenesAndCanBeTouchedThrough)
{
    // Taken before the scene is loaded: a Ref turns false once its object is destroyed, so the
    // ASSERT_TRUE below proves that the manager survived.
    const Ref<CameraManager> cameras = CameraManager::Instance();
    Run(1);
    LoadScene("Depot");
    ASSERT_TRUE(cameras);
    EXPECT_EQ(cameras->MainCamera(), (*cameras)["MainCamera"]);
    ASSERT_TRUE(cameras->GUICamera());
    EXPECT_TRUE(TouchManager::Instance()->HasCamera(cameras->GUICamera()));

    Make<CameraManager>("Second");
    EXPECT_EQ(CameraManager::Instance(), cameras);
    EXPECT_EQ(TakeLogged(), std::vector<std::string>{"CameraManager has already been initialized."});
}

TEST_F(CameraManagerTest, TheFirstCameraOfANameStays)
{
    const Ref<CameraManager> cameras = CameraManager::Instance();
    const Ref<Camera> first = Make<Camera>("First"), second = Make<Camera>("Second");
    cameras->RegisterCamera("Navigation", first, false);
    cameras->RegisterCamera("Navigation", second, false);
    EXPECT_EQ((*cameras)["Navigation"], first);
    EXPECT_EQ(TakeLogged().size(), 1u);

    // The list names the exceptions, so everything but GUICamera is switched off.
    cameras->SetAllCamerasEnabled(false, {"GUICamera"});
    EXPECT_FALSE(first->IsEnabled());
    EXPECT_TRUE(cameras->GUICamera()->IsEnabled());

    // Destroying a camera directly does not unregister it: the lookup comes back empty while the
    // entry stays until UnregisterCamera.
    DestroyNow(first);
    EXPECT_FALSE((*cameras)["Navigation"]);
    cameras->SetAllCamerasEnabled(true);
    EXPECT_EQ(TakeLogged().size(), 1u) << "it is gone, but its name is still taken";
    cameras->UnregisterCamera("Navigation");
    cameras->UnregisterCamera("Navigation");
    EXPECT_EQ(TakeLogged().size(), 1u);
}

// As when a screen is loaded while the one before it still stands.
TEST_F(CameraManagerTest, ACameraThatCameTooLateTakesNobodysNameAway)
{
    const Ref<Camera> first = Instantiate(Load<Camera>("Cameras/Signal")), second = Instantiate(Load<Camera>("Cameras/Signal"));
    EXPECT_EQ(TakeLogged().size(), 1u);
    // The second one never got the name, so its end must not remove the entry that belongs to the
    // first.
    DestroyNow(second->Owner());
    EXPECT_EQ((*CameraManager::Instance())["Signal"], first);
    DestroyNow(first->Owner());
    EXPECT_TRUE(Instantiate(Load<Camera>("Cameras/Signal"))) << "the name is free again";
}

TEST_F(CameraManagerTest, ScreensThatAreTooWideGetBarsAndOthersTheirSize)
{
    // Bars share out what the allowed aspect leaves over. Shape 2 held to 16/9 fills 1.7778 / 2 =
    // 0.8889 of the width, with 0.0556 on either side; shape 4/3 held to 16/9 fills 0.75 of the
    // height, with 0.125 above and below. The half heights 288, 256 and 216 times their aspects
    // all give 384, so the visible width stays the same there.
    const struct
    {
        const char* m_Limits;
        float m_Shape, m_Aspect, m_HalfHeight;
        Rect m_Viewport;
    } cases[] = {
        {"FromFourToThree", 2, 16 / 9.f, 5, {0.0556f, 0, 0.8889f, 1}},
        {"FromFourToThree", 4 / 3.f, 4 / 3.f, 288, {0, 0, 1, 1}},
        {"FromFourToThree", 1.5f, 1.5f, 256, {0, 0, 1, 1}},
        {"FromSixteenToNine", 4 / 3.f, 16 / 9.f, 216, {0, 0.125f, 1, 0.75f}},
        {"KeepingTheHeight", 2, 16 / 9.f, 5, {0.0556f, 0, 0.8889f, 1}},
        {"KeepingTheHeight", 1.5f, 1.5f, 5, {0, 0, 1, 1}},
        {"Square", 1.5f, 1, 5, {1 / 6.f, 0, 2 / 3.f, 1}},
    };
    for (const auto& [limits, shape, aspect, halfHeight, viewport] : cases)
    {
        SCOPED_TRACE(std::string(limits) + " " + std::to_string(shape));
        Screen::SetShape(shape);
        CameraSizeCalculator calculator(Load<CameraAspect>(std::string("Cameras/") + limits));
        const Ref<Camera> camera = Make<Camera>("Camera");
        calculator.CalculateAspect();
        calculator.ApplyAspect(camera);
        EXPECT_NEAR(camera->Aspect(), aspect, 0.002f);
        EXPECT_NEAR(camera->HalfHeight(), halfHeight, 0.5f);
        EXPECT_NEAR(camera->Viewport().x, viewport.x, 0.001f);
        EXPECT_NEAR(camera->Viewport().y, viewport.y, 0.001f);
        EXPECT_NEAR(camera->Viewport().width, viewport.width, 0.001f);
        EXPECT_NEAR(camera->Viewport().height, viewport.height, 0.001f);
    }
}

TEST_F(CameraManagerTest, ListedViewsComeCloserExceptOnTheShapeOfTheLayout)
{
    const Ref<CameraManager> cameras = CameraManager::Instance();
    const auto setup = Load<SceneCameraSetup>("Cameras/CloseMenu");
    int changes = 0;
    CameraManager::OnOrthographicCameraSizeChanged().Add(cameras, [&] { ++changes; });

    // A refresh changes two cameras but raises one event: 384 to 320 here, and back to 384 for
    // GAME.
    setup->RefreshCamerasForScene("MENU");
    EXPECT_EQ(cameras->GUICamera()->HalfHeight(), 320);
    EXPECT_EQ(cameras->MainCamera()->HalfHeight(), 320);
    setup->RefreshCamerasForScene("GAME");
    EXPECT_EQ(cameras->GUICamera()->HalfHeight(), 384);
    Screen::SetShape(4 / 3.f);
    // On 4:3 the listed scene keeps 384, so nothing changes and no third event comes.
    setup->RefreshCamerasForScene("MENU");
    EXPECT_EQ(cameras->GUICamera()->HalfHeight(), 384);
    EXPECT_EQ(changes, 2);
}

TEST_F(CameraManagerTest, ThingsStayAtTheEdgesOfTheScreen)
{
    // 1152 units from side to side, in place of the 1024 that they were laid out for.
    Screen::SetShape(1.5f);
    CameraManager::Instance()->RecalculateAspect();
    const Ref<SceneObject> things = Instantiate(Load<SceneObject>("Cameras/AtTheEdges"));
    // All were laid out at x = -400. SameDistance keeps its 112 units to the edge: 512 - 400
    // before, 576 - 464 now. SameShare scales with the width: -400 * 1152 / 1024 = -450.
    const Ref<SceneObject> sameDistance = things->Child("SameDistance"), sameShare = things->Child("SameShare"),
                           safe = things->Child("Safe"), upright = things->Child("Upright");
    EXPECT_EQ(sameDistance->LocalPosition(), Vector3(-464, 300, 0));
    EXPECT_EQ(sameShare->LocalPosition(), Vector3(-450, 300, 0));
    EXPECT_EQ(upright->LocalPosition(), Vector3(-400, 300, 0));

    // A notch of a tenth on one side counts on both.
    Screen::SetSafeArea({108, 0, 972, 720});
    // The screen is 1080 wide, so 108 lost on both sides leaves 0.8 of it: -450 * 0.8 = -360.
    Run(1);
    EXPECT_EQ(safe->LocalPosition(), Vector3(-360, 300, 0));
    EXPECT_EQ(sameShare->LocalPosition(), Vector3(-450, 300, 0));

    CameraManager::Instance()->ChangeOrthographicSize(192);
    EXPECT_EQ(sameShare->LocalPosition(), Vector3(-225, 150, 0)) << "within the call";
}

TEST_F(CameraManagerTest, SafeAreaIsMeasuredFromTheNearestEdges)
{
    EXPECT_EQ(ScreenSafeArea::NormalizedSymmetricSize(), Vector2(1, 1));
    // On 1280 by 720 this leaves 80 at the left, 19.5 at the right, 0 at one end of the height and
    // 20 at the other. The symmetric insets take the larger of each pair, 80 and 20, so the width
    // share is 1 - 160 / 1280 = 0.875. The half unit is dropped from the size.
    Screen::SetSafeArea({80, 0, 1180.5f, 700});
    EXPECT_EQ(ScreenSafeArea::Insets(), Vector2(80, 0));
    EXPECT_EQ(ScreenSafeArea::Size(), Vector2(1180, 700));
    EXPECT_EQ(ScreenSafeArea::SymmetricInsets(), Vector2(80, 20));
    EXPECT_EQ(ScreenSafeArea::NormalizedSymmetricSize(), Vector2(0.875f, 1 - 2 * 20 / 720.f));
}
}
