/*
 * Plays a film of one second through the flow of screens and checks how it starts, obeys its
 * controls and ends. The fixture replaces the flow and its scenes; a test then writes the settings
 * with Film and opens the film with Begin, in this order, since the scene refers to Videos/Test.
 * The player comes as the view VIDEO_PLAYER, and its end leads on to GARDEN, or back if no action
 * was given. Decoding takes real time while the game's clock moves in chosen steps, so whatever
 * depends on pictures is awaited with Wait. The tests of fitting and of bundles work on their
 * objects directly.
 */
#include "audio/AudioManager.h"
#include "core/singletons/CoreServices.h"
#include "engine/audio/ClipSamples.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/resources/ResourceFolders.h"
#include "localization/ILocalizationService.h"
#include "platform/video/AssetBundleVideoResource.h"
#include "platform/video/VideoPlayerView.h"
#include "platform/video/VideoView.h"
#include "tests/support/GameTest.h"
#include "ui/flow/FlowManager.h"
#include "ui/toolkit/GraphicFader.h"

#include <thread>

namespace game
{
namespace
{
// In this language, then in English.
class OneLanguage : public ILocalizationService
{
public:
    // The result of Parse is used without a check, so the id must be one that it can read.
    explicit OneLanguage(const char* id) : m_Locale(*Locale::Parse(id)) {}
    std::optional<Locale> GetLocale() const override { return m_Locale; }
    std::vector<Locale> GetFallbacks(const Locale& locale) const override { return {locale, *Locale::Parse("en")}; }
    // Gives back the text that the caller has brought along, so no translations have to be loaded.
    std::string GetText(const std::string&, const std::string& otherwise) const override { return otherwise; }

private:
    Locale m_Locale;
};

// Only FILM carries an action for its end, GO_ON. A player opened by PLAY_VIDEO itself has none,
// and closing it shows the view beneath again.
constexpr const char* FLOW = R"(<flow>
    <action key="CLOSE"/>
    <action key="GO_TO_FILM" view="FILM"/>
    <action key="GO_ON" view="GARDEN"/>
    <action key="GO_BACK" view="PLAYGROUND"/>
    <action key="PLAY_VIDEO" view="VIDEO_PLAYER" popup="true" overlay="false"/>
    <view key="PLAYGROUND" name="Playground"/><view key="GARDEN" name="Garden"/>
    <view key="FILM" name="Film"><parameter key="FLOW_ACTION_ON_CLOSED" type="string">GO_ON</parameter></view>
    <view key="VIDEO_PLAYER" name="VideoPlayer"/>
</flow>)";
}

// A film of a second, with a tone in English and another in French.
class VideoTest : public GameTest
{
protected:
    VideoTest()
    {
        // The flow and the scenes must be replaced before the launch below, which opens the first
        // of them.
        ReplaceResource("XML/Flow.xml", FLOW);
        for (const char* name : {"Playground", "Garden"})
            ReplaceResource("Scenes/" + std::string(name) + ".scene",
                            R"({ "children": [{ "name": ")" + std::string(name) + R"(", "components": [{ "type": "View" }] }] })");
        ReplaceResource("Scenes/Film.scene",
                        R"({ "children": [{ "name": "Film", "components": [{ "type": "VideoView", "m_Resource": "Videos/Test" }] }] })");
        FlowManager::Instance()->Launch("XML/Flow", "PLAYGROUND");
        Run(5);
    }
    // The settings are pasted in right behind m_Clip, so a text that isn't empty has to begin with
    // a comma.
    void Film(const std::string& settings)
    {
        ReplaceResource("Videos/Test.asset", R"({ "type": "VideoResource", "m_Clip": "Films/Steps")" + settings + " }");
    }
    std::string Screen() const
    {
        const Ref<View> view = FlowManager::Instance()->CurrentView();
        // A change of screens may leave no view for a while; the empty text lets Wait go on
        // asking.
        return view ? view->Key() : "";
    }
    // Null while another kind of view is current, so conditions that are asked repeatedly test it
    // before they go on to the owner.
    Ref<VideoPlayerView> Player() const { return Cast<VideoPlayerView>(FlowManager::Instance()->CurrentView()); }
    // Pictures are decoded in real time, whatever the clock of the test says.
    bool Wait(const std::function<bool()>& isSo, float seconds = 0.02f)
    {
        // Each round sleeps for two milliseconds, so 2000 rounds leave the decoder at least four
        // seconds. With the default step, up to 40 seconds pass for the game meanwhile.
        return RunUntil(
            [&]
            {
                std::this_thread::sleep_for(std::chrono::milliseconds(2));
                return isSo();
            },
            2000, seconds);
    }
    void Begin()
    {
        FlowManager::Instance()->TriggerAction("GO_TO_FILM");
        // The assertion needs a function that returns void. If it fails it leaves only Begin, and
        // the calling test goes on.
        ASSERT_TRUE(Wait([&] { return Player() && Player()->Owner()->Get<VideoPlayer>()->IsPlaying(); }));
    }
    Ref<VideoResource> Resource() const { return Load<VideoResource>("Videos/Test"); }
};

TEST_F(VideoTest, AFilmIsAScreenThatLeadsOn)
{
    Film("");
    Begin();
    EXPECT_EQ(Screen(), "VIDEO_PLAYER");
    EXPECT_TRUE(StayAwake::IsWanted());
    // Nobody skips what he hasn't seen once, but with the back key.
    Touch("tap 640 360\nwait 0.1\ntap 640 360", 0.01f);
    EXPECT_EQ(Screen(), "VIDEO_PLAYER");
    EXPECT_TRUE(Wait([&] { return Screen() == "GARDEN"; }));
    EXPECT_FALSE(StayAwake::IsWanted());
    // Played to its end, the film has been seen once, which is enough for the default settings to
    // let it be skipped.
    EXPECT_EQ(Resource()->ViewCount(), 1);
    EXPECT_TRUE(Resource()->IsSkippable());

    Begin();
    // The second press comes while the film may already be closing, and must not lead past the
    // garden. A film broken off isn't counted, so ViewCount stays at 1.
    Touch("key BACK\nkey BACK");
    EXPECT_TRUE(Wait([&] { return Screen() == "GARDEN"; }));
    EXPECT_EQ(Resource()->ViewCount(), 1);
    EXPECT_FALSE(AudioManager::Instance()->VideoAudioSource()->IsPlaying());
}

// The start of the game doesn't wait for one either.
TEST_F(VideoTest, AFilmThatCannotBePlayedIsSkipped)
{
    // One film has an address that leads nowhere, the other is to play a clip but names none. Both
    // must log something and still lead on to the garden.
    for (const char* film : {R"("m_Source": "URL", "m_Url": "/nowhere.mp4")", R"("m_Source": "CLIP")"})
    {
        ReplaceResource("Videos/Test.asset", R"({ "type": "VideoResource", )" + std::string(film) + " }");
        FlowManager::Instance()->TriggerAction("GO_TO_FILM");
        EXPECT_TRUE(Wait([&] { return Screen() == "GARDEN"; })) << film;
        EXPECT_FALSE(TakeLogged().empty());
        FlowManager::Instance()->TriggerAction("GO_BACK");
        Run(5);
    }
    // Without any resource the player's view opens first and then closes by itself, back to the
    // playground that the loop has returned to.
    FlowManager::Instance()->TriggerAction("PLAY_VIDEO", Parameters().Add("RESOURCE", Ref<VideoResource>()));
    EXPECT_TRUE(Wait([&] { return Screen() == "VIDEO_PLAYER"; }));
    EXPECT_TRUE(Wait([&] { return Screen() == "PLAYGROUND"; }));
    TakeLogged();
}

// As the settings show one.
TEST_F(VideoTest, AFilmThatNobodyWaitsForLeadsBack)
{
    Film("");
    // Whether the film ends or is left by the back key, the way leads to the view that was there
    // before.
    for (const bool isSkipped : {false, true})
    {
        FlowManager::Instance()->TriggerAction("PLAY_VIDEO", Parameters().Add("RESOURCE", Resource()));
        ASSERT_TRUE(Wait([&] { return Player() && Player()->Owner()->Get<VideoPlayer>()->IsPlaying(); }));
        if (isSkipped)
            Touch("key BACK");
        EXPECT_TRUE(Wait([&] { return Screen() == "PLAYGROUND"; })) << isSkipped;
    }
}

TEST_F(VideoTest, ControlsPauseFindAPlaceAndSkip)
{
    // Looping keeps the film from ending during the test, and with 0 views required it can be
    // skipped the first time. With a hide delay of 0 the controls stay once they have been
    // fetched, so later steps needn't tap for them again.
    Film(R"(, "m_UIControlsMask": 15, "m_ViewsBeforeSkipEnabled": 0, "m_UIControlsHideDelay": 0, "m_IsLooping": true)");
    Begin();
    const Ref<VideoPlayer> player = Player()->Owner()->Get<VideoPlayer>();
    // They are there after a tap.
    Touch("tap 640 360\nwait 0.5", 0.01f);
    Touch("tap Corners/Pause\nwait 0.1", 0.01f);
    EXPECT_TRUE(player->IsPaused());
    // A paused film stays so while its place is changed.
    Touch("drag Place/Way/Handle to 1000 84 in 0.2\nwait 0.1", 0.01f);
    // The handle is let go well to the right of the middle, so the time must come to lie past half
    // of the one second. It is awaited because the new place has to be decoded first.
    EXPECT_TRUE(Wait([&] { return player->Time() > 0.5; }, 0.001f)) << player->Time();
    EXPECT_TRUE(player->IsPaused());
    Touch("tap Corners/Pause\nwait 0.1", 0.01f);
    EXPECT_TRUE(player->IsPlaying());
    // Another window comes before the game, and goes again.
    m_World->SetFocused(false);
    EXPECT_TRUE(player->IsPaused());
    m_World->SetFocused(true);
    EXPECT_TRUE(player->IsPlaying());
    Touch("tap Corners/Skip\nwait 0.1", 0.01f);
    EXPECT_TRUE(Wait([&] { return Screen() == "GARDEN"; }));
}

// Whoever has fetched them before they came by themselves has seen them.
TEST_F(VideoTest, ControlsComeOnce)
{
    Film(R"(, "m_UIControlsMask": 12, "m_UIControlsHideDelay": 0.5, "m_IsUIVisibleOnPlaybackStart": true, "m_UIControlsShowDelay": 9,
            "m_IsLooping": true)");
    Begin();
    const Ref<GraphicFader> slider = m_World->Find("Place")->Get<GraphicFader>();
    EXPECT_EQ(slider->GetAlpha(), 0);
    Touch("tap 640 360");
    EXPECT_TRUE(RunUntil([&] { return slider->GetAlpha() == 1; }));
    EXPECT_TRUE(RunUntil([&] { return slider->GetAlpha() == 0; }));
    // The tap has already fetched the controls, so the showing planned for the start of the film
    // must not follow: alpha has to stay at 0 for the whole wait.
    EXPECT_FALSE(RunUntil([&] { return slider->GetAlpha() > 0; }));
}

// And the controls stay as long as a finger is on them, and go a while later.
TEST_F(VideoTest, AFilmStandsStillWhileItsSliderIsHeld)
{
    Film(R"(, "m_UIControlsMask": 15, "m_ViewsBeforeSkipEnabled": 0, "m_UIControlsHideDelay": 1, "m_IsLooping": true)");
    Begin();
    const Ref<VideoPlayer> player = Player()->Owner()->Get<VideoPlayer>();
    Touch("tap 640 360\nwait 0.5", 0.01f);
    const Ref<GraphicFader> slider = m_World->Find("Place")->Get<GraphicFader>();
    // The finger is moved through Input and not by Touch, so that it stays down over several runs.
    Input::PressFinger(0, {640, 84});
    Run(1, 0.01f);
    Input::MoveFinger(0, {700, 84});
    // Twenty steps of 0.1 make two seconds, twice the hide delay, and the controls must still be
    // fully visible.
    Run(20, 0.1f);
    EXPECT_TRUE(player->IsPaused());
    EXPECT_EQ(slider->GetAlpha(), 1);
    Input::LiftFinger(0);
    Run(1, 0.01f);
    EXPECT_TRUE(player->IsPlaying());
    EXPECT_TRUE(RunUntil([&] { return slider->GetAlpha() == 0; }));
}

TEST_F(VideoTest, ArrowKeysReachWhatCanBeSeen)
{
    Film(R"(, "m_UIControlsMask": 15, "m_ViewsBeforeSkipEnabled": 0, "m_UIControlsHideDelay": 0, "m_IsLooping": true)");
    Begin();
    const Ref<VideoPlayer> player = Player()->Owner()->Get<VideoPlayer>();
    const auto press = [this](const char* keys) { Touch(std::string(keys) + "\nwait 0.4", 0.01f); };
    // The controls are hidden, so Return brings them first.
    press("key DOWN\nkey DOWN\nkey CONFIRM");
    EXPECT_TRUE(player->IsPlaying());
    // Now that the controls can be seen, the same key presses the chosen button, which is Pause.
    press("key DOWN\nkey CONFIRM");
    EXPECT_TRUE(player->IsPaused());
    const double place = player->Time();
    press("key RIGHT\nkey RIGHT");
    // The two presses move the film on by 0.1 seconds in all. The sum is taken around the length
    // of one second, so from 0.95 the goal is 0.05. A stop at the very end of the clip is accepted
    // too.
    EXPECT_TRUE(Wait(
        [&] { return std::abs(player->Time() - std::fmod(place + 0.1, 1)) < 0.02 || player->Time() == player->m_Clip->Length(); }, 0.001f))
        << place << " to " << player->Time();
    EXPECT_TRUE(player->IsPaused());
    press("key UP\nkey CONFIRM");
    EXPECT_TRUE(Wait([&] { return Screen() == "GARDEN"; }));
}

// The first tap is for the controls, wherever it is.
TEST_F(VideoTest, HiddenControlsCantBeTouched)
{
    Film(R"(, "m_UIControlsMask": 15, "m_ViewsBeforeSkipEnabled": 0, "m_UIControlsHideDelay": 0, "m_StartTime": 0.1)");
    for (const char* hidden : {"Corners/Pause", "Corners/Place", "Corners/Skip"})
    {
        Begin();
        const Ref<VideoPlayer> player = Player()->Owner()->Get<VideoPlayer>();
        // A tap that got through to the hidden slider would move the film away from here. The 0.2
        // seconds allowed below are for ordinary playing.
        const double place = player->Time();
        Touch("tap " + std::string(hidden), 0.001f);
        EXPECT_TRUE(player->IsPlaying()) << hidden;
        EXPECT_LT(player->Time(), place + 0.2) << hidden;
        Touch("key BACK");
        // The film has to be gone before the next round begins it again.
        Wait([&] { return Screen() == "GARDEN"; });
    }
}

TEST_F(VideoTest, TheSoundIsInThePlayersLanguage)
{
    Film(R"(, "m_IsLooping": true)");
    // There is no track for Canada, so fr-CA takes the French one, track 1. Nothing matches ja,
    // and the second entry of GetFallbacks leads it to English, track 0.
    const struct
    {
        const char* m_Language;
        int m_Track;
    } LANGUAGES[] = {{"fr-CA", 1}, {"en", 0}, {"ja", 0}};
    for (const auto& [language, track] : LANGUAGES)
    {
        CoreServices::Set<ILocalizationService>(std::make_shared<OneLanguage>(language));
        Begin();
        // 440 or 880 times a second.
        const Ref<AudioClip> clip = AudioManager::Instance()->VideoAudioSource()->Clip();
        int crossings = 0;
        // The part examined below ends 0.35 seconds into the sound, so by this time playback is
        // well past it.
        EXPECT_TRUE(Wait([&] { return Player()->Owner()->Get<VideoPlayer>()->Time() > 0.5; }));
        // A quarter of a second holds 440 / 4 = 110 waves of the English tone and 880 / 4 = 220 of
        // the French. The buffer has room for all channels, while Copy is given its start and
        // length in samples of one channel.
        std::vector<float> samples(std::size_t(clip->SampleRate() / 4 * clip->Channels()));
        clip->Samples()->Copy(clip->SampleRate() / 10, clip->SampleRate() / 4, samples.data());
        // Stepping by the number of channels compares the first channel only with itself. Just the
        // rise from below zero is counted, so each wave counts once.
        for (std::size_t i = std::size_t(clip->Channels()); i < samples.size(); i += std::size_t(clip->Channels()))
            crossings += samples[i] >= 0 && samples[i - std::size_t(clip->Channels())] < 0;
        EXPECT_NEAR(crossings, track ? 220 : 110, 8) << language;
        Touch("key BACK");
        Wait([&] { return Screen() == "GARDEN"; });
    }
}

TEST_F(VideoTest, PicturesFitTheirPlaceAgainAndAgain)
{
    const Ref<MeshRendererVideoTarget> target = Instantiate(Load<MeshRendererVideoTarget>("Videos/Wall"));
    const Ref<SceneObject> wall = target->Owner();
    // The sizes belong to a picture of 2000 by 1000 on a square of 1000. Fitted inside or by its
    // width it shrinks to 1000 by 500, outside or by its height it keeps its size, and only
    // STRETCH gives up its proportions.
    const struct
    {
        eVideoFit m_Fit;
        Vector2 m_Size;
    } FITS[] = {{eVideoFit::INSIDE, {1000, 500}},   {eVideoFit::OUTSIDE, {2000, 1000}},   {eVideoFit::VERTICAL, {2000, 1000}},
                {eVideoFit::STRETCH, {1000, 1000}}, {eVideoFit::HORIZONTAL, {1000, 500}}, {eVideoFit::NONE, {2000, 1000}}};
    // The second round would fail if Resize measured the place by the scale that the last fit has
    // left.
    for (int round = 0; round < 2; ++round)
        for (const auto& [fit, size] : FITS)
        {
            target->Resize({2000, 1000}, fit);
            EXPECT_EQ(wall->LocalScale(), (Vector3{size.x, size.y, 1})) << NameOf(fit);
        }
}

TEST_F(VideoTest, ABundleIsOpenedWhenItsFilmIsNeeded)
{
    // The placeholder in the asset's path has to be filled in with Android for this folder to be
    // found.
    const std::filesystem::path folder = DataFolder() / "Videos/Android/Extra";
    WriteFile(folder / "Steps.webm", ReadFile(PackagedFile("Films/Steps.webm")));
    ReplaceResource("Videos/Far.asset", R"({ "type": "AssetBundleVideoResource", "m_AssetKey": "Steps",
                                            "m_AssetBundlePath": "Videos/${Application.platform}/Extra" })");
    const Ref<AssetBundleVideoResource> film = Load<AssetBundleVideoResource>("Videos/Far");
    ASSERT_TRUE(film->GetVideoClip());
    // Asking again gives the same clip, and one bundle is open however often it is asked for.
    // Dispose closes it, and the next request opens it anew.
    EXPECT_EQ(film->GetVideoClip(), film->GetVideoClip());
    EXPECT_EQ(Bundle::All().size(), 1u);
    film->Dispose();
    EXPECT_TRUE(Bundle::All().empty());
    EXPECT_TRUE(film->GetVideoClip());
}

TEST_F(VideoTest, AFilmTakesNothingThatItDoesNotGiveBack)
{
    Film(R"(, "m_UIControlsMask": 15, "m_ViewsBeforeSkipEnabled": 0, "m_UIControlsHideDelay": 0, "m_IsLooping": true)");
    int presses = 0;
    // This handler must be in force again after the film. The press that closes the film goes to
    // the player, so only the one after it is counted.
    FlowManager::Instance()->SetOnBackButtonPressed([&] { ++presses; });
    Begin();
    const Ref<VideoPlayer> player = Player()->Owner()->Get<VideoPlayer>();
    const auto leaveAndReturn = [&] { m_World->SetFocused(false), m_World->SetFocused(true); };
    leaveAndReturn();
    EXPECT_TRUE(player->IsPlaying());
    Touch("tap 640 360\nwait 0.5\ntap Corners/Pause\nwait 0.1", 0.01f);
    ASSERT_TRUE(player->IsPaused());
    // The film was paused by hand before the focus went, so the return must not start it. In the
    // first round it was playing, and plays on.
    leaveAndReturn();
    EXPECT_TRUE(player->IsPaused()) << "somebody wants it so";

    Touch("key BACK");
    EXPECT_TRUE(Wait([&] { return Screen() == "GARDEN"; }));
    Run(5);
    Touch("key BACK");
    EXPECT_EQ(presses, 1);
}
}
