/*
 * Plays films through the flow of views, partly with real pictures and partly against a device
 * that only writes down its calls. The drawing tests swap in their resources, launch the flow and
 * poll pixels until the film shows. The device tests install their handlers and launch in the
 * fixture's constructor, then trigger a film and compare the text in m_Calls with the view the
 * flow has reached. Resources must be replaced before whatever loads them: the flow before Launch,
 * a film's scene before the action that opens it.
 */
#include "core/extensions/StringExtensions.h"
#include "core/touch/TouchManager.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceCalls.h"
#include "engine/resources/ResourceFolders.h"
#include "tests/engine/render/DrawingTest.h"
#include "ui/cameras/CameraManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/movies/NativeMoviePlayer.h"
#include "ui/widgets/movies/NativeMoviePlayerComponent.h"
#include "ui/widgets/movies/NativeMoviePlayerView.h"

namespace game
{
namespace
{
constexpr const char* FLOW = R"(<flow>
    <action key="PLAY_MOVIE" view="NATIVE_MOVIE_PLAYER"/><action key="GO_TO_LANDING_PAGE" view="GARDEN"/>
    <action key="GO_TO_FILM" view="FILM"/><action key="PLAY_VIDEO" view="VIDEO_PLAYER" popup="true" overlay="false"/><action key="CLOSE"/>
    <view key="VIDEO_PLAYER" name="VideoPlayer"/>
    <view key="GARDEN" name="Garden"/><view key="FILM" name="IntroMovie"/><view key="NATIVE_MOVIE_PLAYER" name="NativeMoviePlayer"/>
</flow>)";
}

// Both managers are brought up before the flow, which then opens GARDEN as its first view. The
// path has no ending here, while the replaced resource is named with its .xml.
void Launch()
{
    CameraManager::Instance();
    TouchManager::PrewarmInstance();
    FlowManager::Instance()->Launch("XML/Flow", "GARDEN");
}

class MovieScreenTest : public DrawingTest
{
};

TEST_F(MovieScreenTest, FilmsAreSeenOverAllElse)
{
    ReplaceResource("XML/Flow.xml", FLOW);
    // A white screen, which draws after the controls, as those of grown-ups do.
    ReplaceResource("Scenes/Garden.scene", R"({ "children": [{ "name": "Garden", "components": [
        { "type": "View" }, { "type": "Camera", "m_Depth": 34, "m_Background": "FFFFFF", "m_Mask": 0 }] }] })");
    Launch();
    for (const char* action : {"PLAY_VIDEO", "GO_TO_FILM"})
    {
        // A few frames let the garden settle, in the second round also after the BACK key that
        // left the first film.
        Run(5);
        FlowManager::Instance()->TriggerAction(action);
        // They begin above a meadow, in the lower half of the picture.
        const auto isMeadowSeen = []
        {
            const Colour32 grass = Screen::Picture()->Pixel(Screen::Picture()->Width() / 2, Screen::Picture()->Height() / 4);
            // Green must lead red by more than 30 and blue by more than 50. The white garden can't
            // pass for grass: with all three at 255, 255 > 285 is false.
            return grass.g > grass.r + 30 && grass.g > grass.b + 50;
        };
        EXPECT_TRUE(RunUntil(isMeadowSeen)) << action;
        Touch("key BACK");
    }
}

TEST_F(MovieScreenTest, ASmallFilmHasItsColourAround)
{
    ReplaceResource("XML/Flow.xml", FLOW);
    ReplaceResource("Scenes/Garden.scene", R"({ "children": [{ "name": "Garden", "components": [{ "type": "View" }] }] })");
    ReplaceResource("Videos/IntroFilm.asset",
                    R"({ "type": "VideoResource", "m_Clip": "Films/Steps", "m_AspectRatio": "NONE", "m_BackgroundColor": "FF0000" })");
    Launch();
    Run(5);
    FlowManager::Instance()->TriggerAction("PLAY_VIDEO");
    // Nine pixels in from the corner lies outside the small film. The colour must equal the stored
    // FF0000 exactly and be opaque, so a half faded screen doesn't count.
    EXPECT_TRUE(RunUntil([] { return Screen::Picture()->Pixel(9, 9) == Colour32{255, 0, 0, 255}; }));
}

TEST_F(MovieScreenTest, AKeyThatSkipsGoesBackToItsPlace)
{
    ReplaceResource("Widgets/Skip.template",
                    R"({ "components": [{ "type": "NativeMoviePlayerSkipComponent", "m_Button": "./Key", "m_IsButtonAlwaysVisible": true }],
        "children": [{ "name": "Key", "position": [3, 2, 1], "components": [{ "type": "NativeMoviePlayerSkipButton" }] }] })");
    CameraManager::Instance();
    TouchManager::PrewarmInstance();
    const auto control = Instantiate(Load<NativeMoviePlayerSkipComponent>("Widgets/Skip"));
    const Ref<SceneObject> key = control->Owner()->Child("Key");
    // Only the instance is moved and hidden. InitSkipButton has to bring back the place stored in
    // the template, (3, 2, 1), and switch the key on again, since m_IsButtonAlwaysVisible is set.
    key->SetLocalPosition({9, 9, 9});
    key->SetActive(false);
    control->InitSkipButton();
    EXPECT_EQ(key->LocalPosition(), Vector3(3, 2, 1));
    EXPECT_TRUE(key->IsActive());
}

// The device notes what it is told, and plays nothing.
class MoviesTest : public GameTest
{
protected:
    MoviesTest()
    {
        ReplaceResource("XML/Flow.xml", FLOW);
        ReplaceResource("Scenes/Garden.scene", R"({ "children": [{ "name": "Garden", "components": [{ "type": "View" }] }] })");
        // Installs a handler that adds one line to m_Calls, the function's name and what write
        // makes of its arguments, and answers with an empty Value. SetBooleanVariable with 10 and
        // true becomes "SetBooleanVariable 10 on".
        const auto note = [this](const char* function, auto write)
        {
            DeviceCalls::Set("com.NativeMoviePlayer.MoviePlayerController", function,
                             [this, function, write](const DeviceArguments& in)
                             {
                                 m_Calls += std::string(function) + write(in) + "\n";
                                 return Value();
                             });
        };
        note("SetBooleanVariable",
             [](const DeviceArguments& in) { return " " + std::to_string(in.Get<int>(0)) + (in.Get<bool>(1) ? " on" : " off"); });
        note("SetDelayValue", [](const DeviceArguments& in) { return " " + std::to_string(in.Get<int>(0)); });
        // The arguments are left out, so the tests check when the volume is set but not how loud.
        note("SetVolume", [](const DeviceArguments&) { return ""; });
        note("SetEngineObjectName", [](const DeviceArguments& in) { return " " + in.Text(0); });
        note("SetScale", [](const DeviceArguments& in) { return " " + std::to_string(in.Get<int>(0)); });
        note("PlayFromAsset", [](const DeviceArguments& in) { return " " + in.Text(0) + " with " + in.Text(1); });
        // Answers from m_Sounds and writes nothing down, so these questions don't show up in the
        // expected text. The set starts empty: a test that wants a sound found must fill it before
        // the film starts.
        DeviceCalls::Set("com.NativeMoviePlayer.MoviePlayerController", "AssetExists",
                         [this](const DeviceArguments& in) { return Value(m_Sounds.contains(in.Text(0))); });
        // Comes after all handlers, so that the calls of the first frames are noted too. The first
        // test doesn't clear m_Calls before its film, so it also proves that the garden alone
        // makes none of them.
        Launch();
        Run(5);
    }
    // Within the fixture and its tests this name hides the Screen class, whose pictures the
    // drawing tests read.
    std::string Screen() const { return FlowManager::Instance()->CurrentView()->Key(); }

    std::string m_Calls;
    std::set<std::string> m_Sounds;
};

TEST_F(MoviesTest, TheDeviceIsToldAllInItsOrderAndLeadsBack)
{
    // Both sounds exist, and the last expected call names the .wav, so that one is preferred to
    // the .mp3.
    m_Sounds = {"NativeMoviePlayer/Intro.mp3", "NativeMoviePlayer/Intro.wav"};
    FlowManager::Instance()->TriggerAction("GO_TO_FILM");
    Run(10);
    EXPECT_EQ(Screen(), "NATIVE_MOVIE_PLAYER");
    EXPECT_TRUE(NativeMoviePlayer::IsPlaying());
    // The whole text is compared, so a call that is added, lost or moved fails the test. All
    // settings have to arrive before PlayFromAsset.
    EXPECT_EQ(m_Calls, "SetVolume\n"
                       "SetBooleanVariable 10 on\nSetBooleanVariable 7 off\nSetBooleanVariable 1 on\nSetBooleanVariable 11 off\n"
                       "SetBooleanVariable 6 off\nSetBooleanVariable 9 on\nSetBooleanVariable 2 on\nSetBooleanVariable 5 off\n"
                       "SetBooleanVariable 4 off\nSetBooleanVariable 8 off\nSetBooleanVariable 12 off\nSetBooleanVariable 13 on\n"
                       "SetBooleanVariable 0 on\nSetDelayValue 0\n"
                       "SetEngineObjectName NativeMoviePlayer\nSetScale 1\nSetVolume\n"
                       "PlayFromAsset NativeMoviePlayer/Intro.mp4 with NativeMoviePlayer/Intro.wav\n");
    // Back in the game after a while, the film begins anew.
    m_Calls.clear();
    // The pause ends at once, yet the film isn't looked for until 25 frames later, which leaves
    // time for a delayed start. Only PlayFromAsset is asked for here, not the settings around it.
    m_World->SetPaused(true);
    m_World->SetPaused(false);
    Run(25);
    EXPECT_NE(m_Calls.find("PlayFromAsset"), m_Calls.npos);

    // The message goes to the object whose name the device was given by SetEngineObjectName. A
    // film that ends this way counts as one view and not as skipped.
    SendMessage("NativeMoviePlayer", "OnMovieCompleted");
    Run(10);
    EXPECT_EQ(Screen(), "GARDEN");
    EXPECT_EQ(Load<MovieResource>("NativeMoviePlayer/IntroMovie")->ViewCount(), 1);
    EXPECT_FALSE(NativeMoviePlayer::LastMovieSkipped());
}

TEST_F(MoviesTest, AKeyAndTheBackKeySkip)
{
    for (const char* way : {"tap Corner/Key", "key BACK"})
    {
        FlowManager::Instance()->TriggerAction("GO_TO_FILM");
        Run(10);
        // Half a second passes before the skip, so that the film is up, and another after it for
        // the way back to the garden.
        Touch("wait 0.5\n" + std::string(way) + "\nwait 0.5");
        EXPECT_EQ(Screen(), "GARDEN") << way;
        EXPECT_TRUE(NativeMoviePlayer::LastMovieSkipped());
    }
    // Two skipped films leave the count at 0, while one that was played to its end counts 1.
    EXPECT_EQ(Load<MovieResource>("NativeMoviePlayer/IntroMovie")->ViewCount(), 0);
}

TEST_F(MoviesTest, WhereTheWholeScreenSkipsTheFirstTapBringsTheKey)
{
    constexpr const char* SCENE = "Scenes/NativeMoviePlayer.scene";
    // The scene is changed as text. The inner replacement takes the comma along with the field, so
    // the JSON stays valid, and the outer one puts the transparent button in the place of the key
    // shown at the start.
    ReplaceResource(SCENE, ReplaceAll(ReplaceAll(ReadFile(PackagedFile(SCENE)), "\"m_IsButtonAlwaysVisible\": true,", ""),
                                      "\"m_ShowButtonAtStart\": true", "\"m_UseFullScreenTransparentButton\": true"));
    FlowManager::Instance()->TriggerAction("GO_TO_FILM");
    Run(10);
    Touch("tap 300 300\nwait 0.5");
    EXPECT_EQ(Screen(), "NATIVE_MOVIE_PLAYER");
    Touch("tap 300 300\nwait 0.5");
    EXPECT_EQ(Screen(), "GARDEN");
}

TEST_F(MoviesTest, TheShapeOfTheScreenChoosesHowItFits)
{
    const Held<MovieResource> film = MakeAsset<MovieResource>();
    // As numbers the shapes are 1.78, 1.33 and 1.6. The widest one that isn't wider than the
    // screen is chosen, not the nearest: 1.7 takes 16:10 although 16:9 is closer, 2 takes 16:9,
    // and 1.2 lies below all three and falls back to FIT_BEST. Without m_IsUsingAdjustableScaling
    // the table isn't used at all.
    film->m_AspectRatioScales = {{{16, 9}, eMovieScale::FIT_WIDTH}, {{4, 3}, eMovieScale::FIT_HEIGHT}, {{16, 10}, eMovieScale::FULLSCREEN}};
    EXPECT_EQ(film->ScaleFor(1.7f), eMovieScale::FIT_BEST);
    film->m_IsUsingAdjustableScaling = true;
    EXPECT_EQ(film->ScaleFor(1.7f), eMovieScale::FULLSCREEN);
    EXPECT_EQ(film->ScaleFor(1.2f), eMovieScale::FIT_BEST);
    EXPECT_EQ(film->ScaleFor(2), eMovieScale::FIT_WIDTH);
}
}
