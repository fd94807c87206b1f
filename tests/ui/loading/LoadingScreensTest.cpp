/*
 * Checks that loading screens call back at the right frame when they have covered the view and
 * when they have left it. Callbacks write their name and frame number into a log, which each look
 * empties. The screens differ in what they wait for: clips that must run out, nothing at all, or a
 * picture of the last frame that has to be taken first. The tests also look at what is left
 * behind, such as cameras, tweens and children.
 */
#include "core/time/PauseManager.h"
#include "engine/animation/ClipPlayer.h"
#include "game/start/RailtotsLoadingScreen.h"
#include "tests/engine/render/DrawingTest.h"
#include "ui/loading/AnimatedLoadingScreen.h"
#include "ui/loading/RTLoadingScreen.h"
#include "ui/loading/ScreenBufferLoadingScreen.h"

namespace game
{
class LoadingScreensTest : public DrawingTest
{
protected:
    // What has happened, with the frame of each.
    LoadingScreen::Callback Note(const char* what)
    {
        // The frame is read when the callback runs, not when it is made, so the log shows when a
        // screen really answered.
        return [this, what] { m_Log += std::string(what) + "@" + std::to_string(m_World->FrameCount()) + " "; };
    }
    std::string Log() { return std::exchange(m_Log, ""); }

    std::string m_Log;
};

TEST_F(LoadingScreensTest, ClipsCoverLoopAndUncover)
{
    const Ref<AnimatedLoadingScreen> screen = Instantiate(Load<AnimatedLoadingScreen>("Loading/Curtain"));
    screen->Show(Note("shown"), {});
    EXPECT_EQ(Log(), "");
    // Frames of 0.09 s: five make 0.45 s and are too few for half a second, the sixth makes 0.54
    // s.
    Run(6, 0.09f);
    EXPECT_EQ(Log(), "shown@6 ") << "half a second of curtain";
    EXPECT_FALSE(screen->IsBusy());
    screen->Hide(Note("hidden"));
    // Hiding waits for the end of the running loop. From frame 6 that takes 12 frames (1.08 s) and
    // the hiding clip another 3 (0.27 s): 6 + 12 + 3 = 21.
    Run(20, 0.09f);
    EXPECT_EQ(Log(), "hidden@21 ") << "a loop of a second and 0.2 s of hiding";
    EXPECT_FALSE(screen->Owner()->IsActive());
}

TEST_F(LoadingScreensTest, MissingClipsHoldNobodyUp)
{
    const Ref<AnimatedLoadingScreen> screen = Make<AnimatedLoadingScreen>("Curtain");
    screen->Show(Note("shown"), {});
    // Without clips both callbacks run within the call itself, still in frame 0. A caller that
    // waits for them would otherwise be stuck.
    screen->Hide(Note("hidden"));
    EXPECT_EQ(Log(), "shown@0 hidden@0 ");
    EXPECT_EQ(TakeLogged().size(), 4u);
}

TEST_F(LoadingScreensTest, TheTrainPuffsAroundItsPlanet)
{
    // A picture only once in about a million frames, since this test looks at objects and not at
    // pixels.
    Screen::SetFramesPerPicture(1 << 20);
    const Ref<RailtotsLoadingScreen> screen = Instantiate(Load<RailtotsLoadingScreen>("Templates/LoadingScreen/RailtotsLoadingScreen"));
    screen->Show(Note("shown"), {});
    EXPECT_EQ(Log(), "shown@0 ");
    std::string puffs;
    for (int i = 0; i < 13; ++i)
    {
        Run(1, 0.1f);
        // A puff is noted only if it isn't the last one noted, so one that stays visible over
        // several frames counts once and the text gives the order.
        for (const char puff : {'1', '2', '3'})
            if (!puffs.ends_with(puff) && screen->Owner()->Child(std::string("Puff") + puff)->IsActive())
                puffs += puff;
    }
    EXPECT_EQ(puffs, "123");

    screen->Hide(Note("hidden"));
    EXPECT_EQ(Log(), "hidden@13 ");
    // The train's movement has to end with the screen and not run on behind it.
    EXPECT_FALSE(Tweens::IsPlaying(screen->Owner()->Child("Planet/Space/Tilt/Train")));
}

TEST_F(LoadingScreensTest, TheLastPictureIsHeld)
{
    const Ref<Camera> camera = m_World->Create("camera")->AddComponent<Camera>();
    const Ref<Camera> resting = m_World->Create("resting")->AddComponent<Camera>();
    // A camera that was off beforehand. The screen must not switch it on when it gives the others
    // back.
    resting->SetEnabled(false);
    // The red of the first pixel is enough to tell white (255) from black (0).
    const auto shown = [] { return Screen::Picture()->Pixels().front().r; };
    for (const char* const path : {"Loading/Frozen", "Loading/Copied"})
    {
        SCOPED_TRACE(path);
        camera->SetBackground(WHITE);
        Run(1);
        const Ref<ScreenBufferLoadingScreen> screen = Instantiate(Load<ScreenBufferLoadingScreen>(path));
        screen->Show(Note("shown"), {});
        EXPECT_EQ(Log(), "");
        // A copy is there before the screen begins to go, in the same frame.
        if (path == std::string_view("Loading/Copied"))
            camera->SetBackground(BLACK);
        Run(2);
        EXPECT_NE(Log(), "");
        // The camera would now draw black, so white pixels can only come from the held picture.
        camera->SetBackground(BLACK);
        Run(2);
        EXPECT_EQ(shown(), 255);
        screen->Hide(Note("hidden"));
        EXPECT_NE(Log(), "");
        Run(1);
        if (path == std::string_view("Loading/Copied"))
        {
            EXPECT_EQ(shown(), 255) << "the next screen opens in the frame after this";
            // The copy goes gradually: still whole after one frame, not yet gone after four, and
            // gone after nine.
            Run(3);
            EXPECT_GT(shown(), 0) << "it fades in";
            Run(5);
        }
        EXPECT_EQ(shown(), 0);
        // The camera has to get its own way of clearing back, or it would go on keeping old
        // pictures.
        EXPECT_EQ(camera->Clear(), eClear::COLOUR);
        EXPECT_FALSE(resting->IsEnabled());
        DestroyNow(screen->Owner());
    }
}

TEST_F(LoadingScreensTest, TheGamesOwnStaysUntilItsLayoutStands)
{
    const Ref<RTLoadingScreen> screen = RTLoadingScreen::Instance();
    // Hiding a screen that isn't shown still calls back at once, so nobody waits in vain.
    screen->Hide(Note("hidden"));
    screen->Show(Note("shown"));
    EXPECT_EQ(Log(), "hidden@0 shown@0 ");
    EXPECT_EQ(screen->Owner()->ChildCount(), 1u);
    // An empty callback is accepted. The child is gone a frame later.
    screen->Hide({});
    Run(1);
    EXPECT_EQ(screen->Owner()->ChildCount(), 0u);
}
}
