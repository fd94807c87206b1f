/*
 * Starts views of the game by name and checks the opening show, the cards with their keys, and the
 * frame in which a picture is kept or thrown away. The tests act on whatever view the flow manager
 * currently shows, so they wait for its key and often until it is no longer busy before they press
 * something. Device calls are replaced by answers of the tests, which stand for a full device or a
 * gallery that cannot be had. What carries over from one start to the next, such as the world to
 * show, goes through the save manager.
 */
#include "core/singletons/CoreServices.h"
#include "engine/device/DeviceCalls.h"
#include "engine/render/Renderer.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/grid/pieces/GridObject.h"
#include "game/menu/launch/IntroBuilderShowCaseView.h"
#include "game/menu/launch/IntroTheme.h"
#include "game/menu/photo/PhotoframeView.h"
#include "game/trains/camera/NavigationCamera.h"
#include "localization/LocalizationService.h"
#include "tests/game/menu/MenuTest.h"
#include "tests/support/Ear.h"
#include "ui/toolkit/PUIButton.h"
#include "ui/toolkit/PUIText.h"

#include <gmock/gmock.h>

namespace game
{
// Only tests written with TEST_P have a parameter. Those with TEST_F share this fixture, also
// through PhotoTest, but must not call GetParam.
class LaunchTest : public MenuTest, public testing::WithParamInterface<int>
{
protected:
    // Cards speak the player's language.
    LaunchTest() { CoreServices::Set<ILocalizationService>(std::make_shared<LocalizationService>()); }
    // The service is global and would otherwise outlast the test that has set it.
    ~LaunchTest() override { CoreServices::Set<ILocalizationService>(nullptr); }

    // Presses the one button of a card.
    void Confirm()
    {
        // A card that is still on its way in already is the current view, so the key waits until
        // the change of views is over.
        ASSERT_TRUE(RunUntil([] { return Shown() == "DIALOG_PROMPT" && !FlowManager::Instance()->IsBusy(); }));
        FlowManager::Instance()->CurrentView()->Owner()->Child("Canvas/Card/Rows/Buttons/Confirm")->Get<PUIButton>()->OnSubmit();
    }
    // Gives an empty text while there is no current view. Conditions that wait for another view
    // therefore have to rule out the empty text as well.
    static std::string Shown() { return FlowManager::Instance()->CurrentView() ? FlowManager::Instance()->CurrentView()->Key() : ""; }
};

TEST_P(LaunchTest, EachWorldOpensTheGameAndLeadsOn)
{
    SaveManager::Instance()->Save("IntroTheme", GetParam());
    SaveManager::Instance()->Save(GameConstants::LAST_SAVED_BUILDER_ID, "4711");
    FlowManager::Instance()->Launch("XML/Flow", "INTRO_BUILDER_SHOW_CASE");
    // Listens from the start of the show, so that the sounds of the falling pieces are counted by
    // name.
    Ear ear;
    EXPECT_TRUE(RunUntil([] { return !Shown().empty() && Shown() != "INTRO_BUILDER_SHOW_CASE"; }, 1200));
    // Its pieces fall in a row, not all at once.
    for (const auto& [sound, count] : ear.Take())
        EXPECT_LE(count, 3) << sound;
    // The show stores the number of the world that comes next. After 3 that is 4, and after 7 it
    // is 8 % 8 = 0, the first again.
    EXPECT_EQ(SaveManager::Instance()->Load("IntroTheme", -1), (GetParam() + 1) % 8);
    // The show has a layout of its own, which must not take the place of the player's last one.
    EXPECT_EQ(SaveManager::Instance()->Load(GameConstants::LAST_SAVED_BUILDER_ID, ""), "4711") << "the menu opens at what was played last";
}

// The range leaves out its end, so the worlds run from 0 to 7 and match the 8 in the remainder
// above.
INSTANTIATE_TEST_SUITE_P(Worlds, LaunchTest, testing::Range(0, 8));

TEST_F(LaunchTest, NoTapCutsTheFirstOpeningShort)
{
    FlowManager::Instance()->Launch("XML/Flow", "INTRO_BUILDER_SHOW_CASE");
    Run(40);
    // Nothing has been saved that allows skipping, so taps do nothing and the key for it isn't
    // offered.
    Touch("tap 640 360\nwait 1\ntap 640 360\nwait 3");
    EXPECT_EQ(Shown(), "INTRO_BUILDER_SHOW_CASE");
    EXPECT_FALSE(FindOnScreen("Edge/Skip/Key"));
}

// Else those that wait above would darken the world.
TEST_F(LaunchTest, PiecesOfTheOpeningThrowShadowsOnceTheyFall)
{
    // A piece above this height counts as one that has not fallen yet.
    constexpr float WAITING = 10.9f;
    FlowManager::Instance()->Launch("XML/Flow", "INTRO_BUILDER_SHOW_CASE");
    ASSERT_TRUE(RunUntil([] { return ToolProvider::GetCurrentBuilderMode() && ToolProvider::GetCurrentBuilderMode()->IsVisualLoaded(); }));
    RunFor(2);
    // Collects both answers to the question whether a piece is waiting. Without it the test could
    // pass with pieces that had never waited or had never fallen.
    std::set<bool> seen;
    for (int second = 0; second < 12; ++second)
    {
        RunFor(1);
        for (const Ref<GridObject>& piece : ToolProvider::GetCurrentBuilderMode()->SnapGridObjects())
        {
            const bool isWaiting = piece->Owner()->Position().y > WAITING;
            const bool hasShadow = std::ranges::any_of(piece->Owner()->GetAllBelow<Renderer>(), &Renderer::CastsShadow);
            // Exactly one of the two must hold: a waiting piece has no shadow, and a fallen one
            // has at least one renderer that throws it.
            EXPECT_NE(isWaiting, hasShadow) << piece->ObjectID() << " after " << second;
            seen.insert(isWaiting);
        }
    }
    EXPECT_EQ(seen.size(), 2u);
}

TEST_F(LaunchTest, ACameraThatIsToldToSkipTheRideStaysWhereItIs)
{
    FlowManager::Instance()->Launch("XML/Flow", "INTRO_BUILDER_SHOW_CASE");
    Run(40);
    const Ref<NavigationCamera> ride = FindFirst<NavigationCamera>();
    const Ref<SceneObject> camera = ride->Owner()->GetBelow<Camera>()->Owner();
    const Vector3 start = camera->Position();
    // The ride must have begun, or a camera that never moves would pass as one that has stopped.
    ASSERT_TRUE(RunUntil([&] { return Vector3::Distance(camera->Position(), start) > 0.2f; }, 300));
    ride->OnIntroSkip();
    const Vector3 place = camera->Position();
    Run(5);
    // Compared exactly, since even a slow drift over these five frames would mean that the ride
    // goes on.
    EXPECT_EQ(camera->Position(), place);
}

TEST_F(LaunchTest, ToolsAskWithTwoKeys)
{
    FlowManager::Instance()->Launch("XML/Flow", "MAIN_MENU");
    // Answers the card with the given key and waits until the menu is back, so that the next
    // question finds the same state.
    const auto press = [this](const char* key)
    {
        EXPECT_TRUE(RunUntil([] { return Shown() == "DIALOG_PROMPT" && !FlowManager::Instance()->IsBusy(); }));
        FlowManager::Instance()
            ->CurrentView()
            ->Owner()
            ->Child("Canvas/Card/Rows/Buttons/" + std::string(key))
            ->Get<PUIButton>()
            ->OnSubmit();
        EXPECT_TRUE(RunUntil([] { return Shown() == "MAIN_MENU" && !FlowManager::Instance()->IsBusy(); }));
    };
    ASSERT_TRUE(RunUntil([] { return Shown() == "MAIN_MENU" && !FlowManager::Instance()->IsBusy(); }));
    int answers = 0;
    for (const char* const key : {"Cancel", "Confirm"})
    {
        GenericFunctions::ShowYesNoMessageDialogueBuilder("MEMORY_WARNING_TITLE", "MEMORY_WARNING_MESSAGE", [&] { ++answers; });
        press(key);
    }
    // Both keys were pressed once, but only Confirm runs the action.
    EXPECT_EQ(answers, 1);
    for (const char* const key : {"Cancel", "Confirm"})
    {
        // Checked before each box, so the second round also shows that Cancel has not ended the
        // game.
        EXPECT_FALSE(m_World->IsQuitting());
        GenericFunctions::DisplayCustomMessageBox("Enough?");
        press(key);
    }
    // Confirming such a box asks the game to quit.
    EXPECT_TRUE(m_World->IsQuitting());
}

TEST_F(LaunchTest, OneWhoKnowsTheOpeningCanLeaveIt)
{
    SaveManager::Instance()->Save(IntroBuilderShowCaseView::SKIP_SAVE_KEY, true);
    // Anywhere, or by the key.
    for (const char* const hands : {"tap 640 360\ntap 640 360", "tap Edge/Skip/Key\ntap 640 360"})
    {
        // Each round starts the opening anew, because the round before has left it.
        FlowManager::Instance()->Launch("XML/Flow", "INTRO_BUILDER_SHOW_CASE");
        Run(40);
        Touch(hands);
        Run(40);
        EXPECT_NE(Shown(), "INTRO_BUILDER_SHOW_CASE") << hands;
    }
}

TEST_F(LaunchTest, AFullDeviceIsToldSoAndTheGameGoesOn)
{
    // 25 << 20 is 26,214,400. The number is made 64 bits wide before the shift, as the device call
    // answers in that width.
    DeviceCalls::Set("com.NativeUtilities.Utils.Utils", "GetDeviceFreeSpace",
                     [](const DeviceArguments&) { return Value(std::int64_t(25) << 20); });
    FlowManager::Instance()->Launch("XML/Flow", "FIRST_INSTALL");
    ASSERT_TRUE(RunUntil([] { return Shown() == "DIALOG_PROMPT"; }));
    std::vector<std::string> texts;
    for (const Ref<PUIText>& text : FlowManager::Instance()->CurrentView()->Owner()->GetAllBelow<PUIText>())
        texts.push_back(text->GetText());
    // The card has further texts, such as the one on its key, so these two only need to be among
    // them.
    EXPECT_THAT(texts,
                testing::IsSupersetOf({"Hardly any room left", "Please make room on this device, so that new railways can be kept."}));
    Confirm();
    EXPECT_TRUE(RunUntil([] { return Shown() == "MAIN_MENU"; }, 400));
}

TEST_F(LaunchTest, AWorldThatIsNoneIsTheFirst)
{
    SaveManager::Instance()->Save("IntroTheme", 99);
    // 99 falls back to the first world and isn't wrapped round, which would give 99 % 8 = 3. The
    // second call shows that counting goes on from the first.
    EXPECT_EQ(IntroTheme::TakeNext().m_Theme, eTheme::COUNTRY_SIDE);
    EXPECT_EQ(IntroTheme::TakeNext().m_Theme, eTheme::JURASSIC);
}

class PhotoTest : public LaunchTest
{
protected:
    // Shows the frame over the game and keeps the picture or not. Returns what it answers until it has closed.
    std::vector<bool> Photo(bool isKept, const std::string& next = "")
    {
        FlowManager::Instance()->Launch("XML/Flow", "GAME_SCENE");
        EXPECT_TRUE(RunUntil([] { return Shown() == "GAME_SCENE" && !FlowManager::Instance()->IsBusy(); }));
        std::vector<bool> answers;
        // The test owns the picture just until it is handed over, and the plain reference beside
        // it only watches. That is how the end of this method can tell whether the picture has
        // been freed.
        Held<Texture> photo = Texture::Make(4, 3);
        const Ref<Texture> seen = photo;
        FlowManager::Instance()->TriggerAction(
            "GO_TO_PHOTOFRAME",
            Parameters()
                .Add(PhotoframeView::PHOTO_FRAME_TEXTURE_KEY, std::exchange(photo, {}))
                .Add(PhotoframeView::PHOTOFRAME_CALLBACK_KEY, PhotoframeView::Callback([&](bool isSaved) { answers.push_back(isSaved); })));
        EXPECT_TRUE(RunUntil([] { return Shown() == "PHOTOFRAME" && !FlowManager::Instance()->IsBusy(); }));
        Run(30);
        // The extra script is appended directly, so it has to begin with a line break of its own.
        // It then follows the tap without a wait.
        Touch((isKept ? "tap Frame/Accept" : "tap Frame/Close") + next);
        // Only a picture that is to be kept is followed by a card, which says how it went and has
        // to be confirmed.
        if (isKept)
        {
            EXPECT_TRUE(RunUntil([] { return Shown() == "DIALOG_PROMPT"; }, 200));
            // The text may sit on the object named Message or one level below it, so both are
            // looked at.
            for (const Ref<PUIText>& text : FlowManager::Instance()->CurrentView()->Owner()->GetAllBelow<PUIText>())
                if (text->Owner()->Name() == "Message" || text->Owner()->Parent()->Name() == "Message")
                    m_Said = text->GetText();
            Confirm();
        }
        EXPECT_TRUE(RunUntil([] { return Shown() == "GAME_SCENE"; }, 60));
        Run(5);
        EXPECT_FALSE(seen) << "its memory is given back";
        return answers;
    }
    std::string m_Said;
    // Takes the place of the answer set before. The function is copied into the device call, which
    // is used long after this method has returned.
    static void SetGallery(std::function<Value()> answer)
    {
        DeviceCalls::Set("com.NativeImages.NativeImageManager", "GetPhotoGalleryPath", [=](const DeviceArguments&) { return answer(); });
    }
};

TEST_F(PhotoTest, ItsFrameFitsAWidePictureToo)
{
    FlowManager::Instance()->Launch("XML/Flow", "GAME_SCENE");
    EXPECT_TRUE(RunUntil([] { return Shown() == "GAME_SCENE" && !FlowManager::Instance()->IsBusy(); }));
    Held<Texture> photo = Texture::Make(16, 9);
    // No callback is given here, which the frame has to accept.
    FlowManager::Instance()->TriggerAction("GO_TO_PHOTOFRAME", Parameters().Add(PhotoframeView::PHOTO_FRAME_TEXTURE_KEY, std::move(photo)));
    ASSERT_TRUE(RunUntil([] { return Shown() == "PHOTOFRAME" && !FlowManager::Instance()->IsBusy(); }));
    const Ref<SceneObject> frame = FlowManager::Instance()->CurrentView()->Owner()->Child("Frame/Size");
    // What the border is larger than the photo by is the visible rim. It must be equally wide both
    // ways, even for a picture of 16 by 9.
    const Vector3 border = frame->Child("Border")->LocalScale() - frame->Child("Photo")->LocalScale();
    EXPECT_GT(border.x, 0);
    EXPECT_FLOAT_EQ(border.x, border.y);
}

// A vector with a single false fails on a second answer as well as on none.
TEST_F(PhotoTest, IsAnsweredOnceHoweverOftenItIsClosed) { EXPECT_EQ(Photo(false), std::vector{false}); }

TEST_F(PhotoTest, IsKeptInTheGallery)
{
    const std::filesystem::path gallery = DataFolder() / "Gallery";
    SetGallery([=] { return Value(gallery.string()); });
    EXPECT_EQ(Photo(true), std::vector{true});
    EXPECT_EQ(m_Said, "Your picture is saved!");
    const std::filesystem::directory_iterator photos(gallery / "Sharing");
    // The pattern has to match the whole name, with the size of the picture and then digits,
    // dashes and underscores.
    EXPECT_THAT(photos->path().filename().string(), testing::MatchesRegex("screen_[0-9]+x[0-9]+_[-_0-9]+\\.png"));
}

TEST_F(PhotoTest, IsKeptHoweverSoonTheBackKeyComes)
{
    const std::filesystem::path gallery = DataFolder() / "Gallery";
    SetGallery([=] { return Value(gallery.string()); });
    // The back key comes in the same script as the tap, while the picture may still be on its way
    // to the disk.
    EXPECT_EQ(Photo(true, "\nkey BACK"), std::vector{true});
    EXPECT_FALSE(std::filesystem::is_empty(gallery / "Sharing"));
}

TEST_F(PhotoTest, AnswersAlsoWithoutAGallery)
{
    SetGallery([] { return Value(std::string()); });
    EXPECT_EQ(Photo(true), std::vector{false});
    // An error thrown by the device call must end like a refusal, with one answer of false and a
    // frame that closes.
    SetGallery([]() -> Value { throw DeviceError("it may not be asked"); });
    EXPECT_EQ(Photo(true), std::vector{false});
    // Each of the two failures leaves one message in the log.
    EXPECT_EQ(TakeLogged().size(), 2u);
}
}
