/*
 * Plays visits to the room in which the railway stands on a table and a chest hides in it. A visit
 * runs in a fixed order: OpenIn loads the layout, Invite and Enter lead into the room, LayDown
 * locks the railway to the table, and after the introduction Aim makes the chest open. The tests
 * then leave, pause or touch at awkward moments along this path and look at what remains. Gears,
 * saved keys, sounds and the surroundings are reached through global access, so a test sets those
 * it depends on before the step that reads them.
 */
#include "tests/game/scene/room/RoomTest.h"

#include "audio/AudioManager.h"
#include "audio/VoiceoverManager.h"
#include "core/touch/TouchManager.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/device/StayAwake.h"
#include "game/builder/ambience/AerialObjectsController.h"
#include "game/builder/tray/TrayController.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/grid/board/Grid.h"
#include "game/scene/gears/GearController.h"
#include "settings/gates/AgeGateInitializer.h"
#include "tests/support/Ear.h"

namespace game
{
// On both kinds of screens, which have layouts of their own.
class RoomStepsTest : public RoomTest, public testing::WithParamInterface<float>
{
protected:
    // All that the room changes while the child is there.
    static std::string Describe()
    {
        // One text holds the whole state, so a single comparison covers it and a failure shows
        // which part differs. Whatever else the room comes to change has to be added here, or
        // nobody notices when it is left behind.
        std::ostringstream text;
        // The room moves and scales the parent of the layout, not the layout itself, so place and
        // size are read there.
        const Vector3 anchor = Layout()->Owner()->Parent()->Position();
        const Ref<AudioManager> sounds = AudioManager::Instance();
        text << "mode " << NameOf(Hud()->GameMode()) << ", layout at " << anchor.x << " " << anchor.y << " " << anchor.z << " scaled "
             << Layout()->Owner()->Parent()->Scale().x << ", board " << Layout()->GetGrid()->GridVisual()->IsEnabled() << ", tray hidden "
             << Hud()->GetTrayController()->IsHidden() << ", muted " << sounds->IsMusicMuted() << sounds->IsSFXMuted() << ", ears "
             << NameOf(ToolProvider::CurrentAudioListenerType()) << ", touches " << TouchManager::IsHandlingTouches() << ", trains stand "
             << Trains()->Frozen() << " at speed " << Trains()->CurrentSpeed() << ", eye open " << Surroundings::IsOpen()
             << Eye()->IsActiveAndEnabled() << ", back key " << bool(FlowManager::Instance()->OnBackButtonPressed()) << ", AR key "
             << Room()->GetARUIController()->IsActivationPanelShown() << ", screen awake " << StayAwake::IsWanted()
             << ", looks into the room " << bool(PlayState::Now().m_RoomCamera) << ", cameras " << Camera::All().size() << ", balloons "
             << bool(Layout()->Owner()->GetBelow<AerialObjectsController>()) << ", light around the chest "
             << std::ranges::any_of(Hunt()->Treasures()[0]->Owner()->GetAllBelow<ParticleSystem>(),
                                    [](const Ref<ParticleSystem>& light) { return light->IsPlaying(); });
        return text.str();
    }
};
INSTANTIATE_TEST_SUITE_P(Shapes, RoomStepsTest, testing::Values(4.0f / 3, 16.0f / 9));

TEST_P(RoomStepsTest, TheRailwayStandsOnTheTableIsPhotographedAndHidesAChest)
{
    OpenIn(GetParam());
    // Around the middle of its board it grows and shrinks.
    EXPECT_EQ(Layout()->Owner()->Parent()->Position(), Layout()->GetGrid()->GridMiddlePoint() - Vector3(0, 0, 0.5f));
    Invite();
    // Taken between Invite and Enter, since the key that leads into the room is part of the text.
    // The number of gears isn't, because the chest raises it for good.
    const std::string before = Describe();
    Enter();
    EXPECT_TRUE(AudioManager::Instance()->IsMusicMuted());
    EXPECT_TRUE(StayAwake::IsWanted());
    EXPECT_EQ(VOController::CurrentVoiceOver(), "AR_FIND_SURFACE_ALT");
    EXPECT_TRUE(Search()->IsLockable());

    // Off the table there is nothing to stand on.
    Glide({0, 700});
    RunFor(0.5f);
    EXPECT_FALSE(Search()->IsLockable());
    Touch("tap " + Middle());
    EXPECT_EQ(VOController::CurrentVoiceOver(), "AR_SURFACE_NOT_VALID");
    EXPECT_FALSE(Search()->IsLocked());
    // Takes back the glide above by the same distance, so that the table is in view again for
    // LayDown.
    Glide({0, -700});
    RunFor(0.5f);

    LayDown();
    EXPECT_FALSE(FindOnScreen("Sizes/Large")) << "the chest comes first";
    SkipIntro();
    EXPECT_FALSE(AudioManager::Instance()->IsMusicMuted());
    EXPECT_FALSE(Trains()->Frozen());
    const Vector3 place = Search()->HitTransform()->Position();
    const Ref<SceneObject> sky = Layout()->Owner()->GetBelow<AerialObjectsController>()->Owner();
    EXPECT_LT(Vector3::Distance(sky->Position(), place), 0.6f) << "balloons fly over the layout";
    // From the eye in the room, and as it looks.
    const auto distance = [&] { return Vector3::Distance(Surroundings::Eye().m_Position, place); };
    // The depth of the place as the game's camera sees it, while distance is measured in the room.
    // A larger layout shrinks the first though the eye steps back: from a depth of 8 and a
    // distance of 2, the size passes below 6 and above 3.
    const auto smallness = [&] { return Eye()->WorldToViewport(place).z; };
    const float near = distance(), small = smallness();
    Touch("tap Sizes/Medium\nwait 1");
    EXPECT_LT(smallness(), 0.75f * small);
    EXPECT_GT(distance(), 1.5f * near) << "a step back, or it would be too large";

    // The second round shows that closing the frame leaves the key ready for another photo.
    for (int photo = 0; photo < 2; ++photo)
    {
        Touch("tap Photo/Key\nwait 2");
        EXPECT_EQ(FlowManager::Instance()->CurrentView()->Key(), "PHOTOFRAME") << photo;
        Touch("tap Frame/Close\nwait 1");
    }
    EXPECT_EQ(ToolProvider::CurrentAudioListenerType(), eAudioListenerType::AR_CAMERA);

    Aim();
    ASSERT_TRUE(RunUntil(IsOpeningChest, 200));
    Touch("key BACK\nwait 0.5");
    EXPECT_TRUE(IsOpeningChest()) << "nobody leaves now";
    // At other times a pause makes the game look for the table again. While the chest opens it
    // must neither stop the opening nor loosen the layout, as the checks below demand.
    m_World->SetPaused(true);
    m_World->SetPaused(false);
    ASSERT_TRUE(RunUntil([] { return !IsOpeningChest(); }, 1000));
    EXPECT_TRUE(Search()->IsLocked());
    EXPECT_EQ(GearCount::Collected(), 1);
    EXPECT_FALSE(Hunt()->CheckIfHuntPossible()) << "one chest for each bag";
    // The second tap on the return key falls 0.2 seconds after the first, while the way back has
    // only begun.
    Touch("wait 1\ntap Sizes/Small\nwait 0.5\ntap Left/Return/Key\nwait 0.2\ntap Return/Key\nwait 1");
    EXPECT_EQ(Describe(), before) << "a second tap leads no further";
}

TEST_P(RoomStepsTest, WhoeverLeavesInTheMiddleFindsTheBoardAsItWas)
{
    OpenIn(GetParam());
    Invite();
    Enter();
    EXPECT_FALSE(FindAll<SurfaceMark>().empty());
    Touch("key BACK\nwait 1");
    EXPECT_TRUE(FindAll<SurfaceMark>().empty()) << "the dots lie on the table only";
    // Taken after one visit has come and gone, so the rounds below are compared with a board that
    // has already been left once.
    const std::string before = Describe();
    EXPECT_FALSE(AudioManager::Instance()->IsMusicMuted());
    // Each step begins with the one before it.
    const std::pair<const char*, std::function<void()>> steps[] = {
        {"searching", [&] { Enter(); }},
        {"no table", [&] { Glide({0, 700}); }},
        {"the chest comes",
         [&]
         {
             // Undoes the glide of the step before. With the table out of view LayDown would find
             // nothing to stand on.
             Glide({0, -700});
             RunFor(0.3f);
             LayDown();
             RunFor(1);
         }},
        {"how to aim", [&] { RunFor(5); }},
        {"the hunt", [&] { SkipIntro(); }},
        {"aiming",
         [&]
         {
             Touch("tap Sizes/Large\nwait 0.2");
             Aim();
             Touch("tap Reminder/Panel/Key\nwait 0.5");
         }},
        {"a photo", [&] { Touch("tap Photo/Key\nwait 0.3"); }},
    };
    // Seven steps, each left once directly and once after a pause, make 14 rounds for each shape
    // of screen. A round plays all steps up to its last from the beginning, so each round has to
    // end outside the room for the next Enter to work.
    for (std::size_t last = 0; last < std::size(steps); ++last)
        for (const bool isSentAway : {false, true})
        {
            for (std::size_t i = 0; i <= last; ++i)
                steps[i].second();
            SCOPED_TRACE(std::string(steps[last].first) + (isSentAway ? ", sent to the background" : ""));
            if (isSentAway)
            {
                // Pausing and going on at once is what being sent to the background and fetched
                // back looks like to the game.
                m_World->SetPaused(true);
                m_World->SetPaused(false);
                RunFor(1);
                EXPECT_FALSE(Search()->IsLocked()) << "the table is looked for again";
            }
            // A photo has to be looked at first.
            for (int i = 0; i < 5 && Room()->IsActive(); ++i)
                Touch("key BACK\nwait 1.5");
            EXPECT_EQ(Describe(), before);
            // Nothing comes later.
            RunFor(7);
            EXPECT_EQ(Describe(), before);
            EXPECT_FALSE(FindOnScreen("Right/Lock/Key"));
            EXPECT_FALSE(FindOnScreen("Hunt/Ring"));
        }
}

TEST_P(RoomStepsTest, TheLastGearBringsTheBag)
{
    OpenIn(GetParam());
    GearCount::Set(GearCount::Needed() - 1);
    // The spoken lines go by a counter of their own. It is brought level with the gears that were
    // set by hand.
    VOController::SetGearCollectedVOCounter(GearCount::Collected());
    BeginHunt();
    Aim();
    ASSERT_TRUE(RunUntil(IsOpeningChest, 200));
    int timesSaid = 0;
    // Added while the chest is already opening, so only lines that start from now on are counted.
    VoiceoverManager::VoiceoverStarted().Add(Hud(), [&](const ManagedVoiceover& line)
                                             { timesSaid += line.Resource()->Name() == "PROGRESSION_COMPLETE"; });
    ASSERT_TRUE(RunUntil([] { return !IsOpeningChest(); }, 1000));
    EXPECT_EQ(timesSaid, 1) << "that it was the last one";
    EXPECT_EQ(Hud()->GameMode(), eGameMode::BUILD_MODE);
    // On the way out of the room touches rest for a moment in any case.
    RunFor(0.5f);
    EXPECT_FALSE(TouchManager::IsHandlingTouches()) << "nobody walks away from the bag";
    EXPECT_TRUE(RunUntil(
        []
        {
            // There may be no current view for a moment while one gives way to another, so it is
            // checked before its key is read.
            const Ref<View> view = FlowManager::Instance()->CurrentView();
            return view && view->Key() == "COLLECTION";
        },
        400));
}

TEST_F(RoomTest, OnlyAGrownUpSwitchesTheCameraOn)
{
    Surroundings::SetCamera(true);
    OpenIn(16.0f / 9);
    // Fixes the kind of gate, because pass can only answer one that asks for digits.
    AgeGateInitializer::Configuration()->LoadFromJsonString(R"({"DefaultAgeGateChallengeType": "ACCESS_CODE"})");
    // An ASSERT in a lambda leaves only the lambda. If the gate doesn't show, the failure is noted
    // and the test still goes on with its next line.
    const auto ask = [&]
    {
        Touch("tap Activation/Key\nwait 1");
        ASSERT_EQ(ShownView(), "AGE_GATE");
    };
    const auto pass = [&]
    {
        ask();
        // Each digit is added to the name of its key, so '6' taps Keys/Digit6.
        for (const char digit : std::string("61957"))
            Touch(std::string("tap Keys/Digit") + digit);
        ASSERT_TRUE(RunUntil([] { return FindOnScreen("Buttons/Answer0").has_value(); }));
    };
    ask();
    // A child taps until the card is gone.
    Touch("key BACK\nwait 1");
    EXPECT_EQ(ShownView(), "GAME_SCENE");

    pass();
    Touch("tap Buttons/Answer0\nwait 1");
    ASSERT_EQ(ShownView(), "DIALOG_PROMPT") << "what the camera would be for";
    Touch("key BACK\nwait 1");
    // Going back is no answer. Since nothing is decided, the second pass below meets the gate once
    // more.
    EXPECT_FALSE(Surroundings::IsCameraDecided()) << "not now: the next time there is a gate again";

    const std::filesystem::path mat = PicturesFolder() / "Railtots play mat.pdf";
    pass();
    Touch("tap Buttons/Answer2\nwait 1");
    EXPECT_TRUE(Surroundings::IsCameraAllowed());
    EXPECT_TRUE(FileExists(mat));
    Touch("key BACK\nwait 1");
    // With the camera refused, Enter must lead straight to the toy room, without a gate in
    // between.
    Surroundings::AllowCamera(false);
    Enter();
    EXPECT_TRUE(Search()->IsLockable()) << "the toy room needs no grown-up";
}

TEST_F(RoomTest, AChestHidesOnlyWhereItCanBeSeen)
{
    OpenIn(16.0f / 9);
    // Makes one visit just to learn where the chest hides, and leaves again. It returns the anchor
    // and not the chest, because the anchor is what two visits can be compared by.
    const auto hide = [&]
    {
        Invite();
        Enter();
        const Ref<SceneObject> place = Hunt()->RandomActivatedChest()->GetTreasureAnchor();
        Touch("key BACK\nwait 1");
        return place;
    };
    // What a toy of the child's is for whoever looks past it.
    const auto cover = [&](const SceneObject& place, Vector3 at, Vector3 size)
    {
        const Ref<BoxCollider> toy = Make<BoxCollider>("Toy", place.Parent());
        toy->Owner()->SetLayer(LayerNumber("ToyCollider"));
        toy->Owner()->SetPosition(place.Position() + at);
        toy->SetSize(size);
    };
    const Ref<SceneObject> open = hide();
    // Covers all anchors but the one the chest has just used. The next visit then has a single
    // place left, so hiding there again is no matter of luck.
    for (const Ref<GridObject>& piece : std::vector(Layout()->SnapGridObjects()))
        if (piece->CanContainsTreasure())
            for (const TreasureAnchor& place : piece->GetTreasureAnchorComponent()->TreasureAnchors())
                if (place.m_Anchor != open)
                    cover(*place.m_Anchor, {}, {0.1f, 0.3f, 0.1f});
    EXPECT_EQ(hide(), open);
    // The box hovers half a unit above the last free anchor and doesn't touch it. It only blocks
    // the view from above, and that alone has to rule the place out.
    cover(*open, {0, 0.5f, 0}, {1.5f, 0.2f, 1.5f});
    EXPECT_FALSE(Hunt()->CheckIfHuntPossible()) << "below a roof";
}

TEST_F(RoomTest, WhoeverHasWonEverythingIsCalledToNoChest)
{
    OpenIn(16.0f / 9);
    // Checked first, so that the refusal below can only come from the unlocking.
    ASSERT_TRUE(Hunt()->CheckIfHuntPossible());
    WinnableObjectManager::Instance()->UnlockAllWinnableItems();
    EXPECT_FALSE(Hunt()->CheckIfHuntPossible()) << "no other gear would ever come";
}

TEST_F(RoomTest, AChestGoesWithWhatItHidesIn)
{
    OpenIn(16.0f / 9);
    BeginHunt();
    const Ref<Treasure> chest = Hunt()->RandomActivatedChest();
    ASSERT_TRUE(chest);
    // The anchor belongs to this piece. A chest still fastened to it would be destroyed along with
    // it, so the hunt has to take the chest back before the piece is gone.
    chest->GetTreasureAnchor()->GetAbove<GridObject>()->StartDeletionProcess(true, false);
    Run(2);
    EXPECT_FALSE(Hunt()->RandomActivatedChest());
    EXPECT_TRUE(chest) << "the next hunt needs it";
}

TEST_F(RoomTest, AGearFromAChestIsThereAfterARestart)
{
    // The process number keeps runs at the same time out of each other's data. The folder is
    // emptied first, because a number can come round again.
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / ("room" + std::to_string(getpid()));
    std::filesystem::remove_all(folder);
    StartAnew();
    SetDataRoot(folder);
    // The folder is empty, so this has to be saved there before the layout is opened.
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    OpenIn(16.0f / 9);
    BeginHunt();
    Aim();
    ASSERT_TRUE(RunUntil(IsOpeningChest, 200));
    // Quits in the middle of the opening. The gear has to be saved by then, and not only once the
    // chest has finished.
    m_World->Quit();
    StartAnew();
    SetDataRoot(folder);
    OpenIn(16.0f / 9);
    EXPECT_EQ(GearCount::Collected(), 1);
    std::filesystem::remove_all(folder);
}

// Two fingers at once: the warning comes while the tray is on its way.
TEST_F(RoomTest, TheTrayComesBackBelowTheWarning)
{
    OpenIn(16.0f / 9);
    const Ref<TrayTabsController> tabs = Hud()->GetTrayTabsController();
    // The first finger goes down on the tab and the second on the key before either is lifted. The
    // tab is let go first, so the tray is already changing when the warning is called for.
    Press(OnScreen(tabs->ToggleButtonGroup()->ToggleOf(TrayTabsController::TRAY_ID_TO_BUTTON_ID.at(eTray::TOY))->Owner()));
    Press(*FindOnScreen("Activation/Key"), 1);
    Lift();
    Lift(1);
    RunFor(1);
    ASSERT_EQ(ShownView(), "DIALOG_PROMPT");
    Touch("key BACK\nwait 1");
    OpenTab(eTray::STUNT);
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::STUNT);
}

TEST_F(RoomTest, AGearThatIsFoundAsTheWarningClosesComesFirst)
{
    OpenIn(16.0f / 9);
    FindGearAsWarningCloses();
    ASSERT_TRUE(RunUntil([] { return Room()->IsActive(); }, 200));
    RunFor(6);
    EXPECT_EQ(GearCount::Collected(), 1);
    Touch("tap Left/Return/Key\nwait 2");
    EXPECT_EQ(Hud()->GameMode(), eGameMode::BUILD_MODE) << "its keys are those of the room";
}

TEST_F(RoomTest, TheLastGearLeadsToItsPrizeAlsoAsTheWarningCloses)
{
    OpenIn(16.0f / 9);
    // One short of the prize, so the gear that is found as the warning closes is the last one.
    GearCount::Set(GearCount::Needed() - 1);
    FindGearAsWarningCloses();
    // Waits for whichever comes first, so that opening the room instead of the bag fails the check
    // below and doesn't just run out of time.
    ASSERT_TRUE(RunUntil([] { return Room()->IsActive() || ShownView() == "COLLECTION"; }, 200));
    EXPECT_EQ(ShownView(), "COLLECTION") << "the room opens below the bag";
}

TEST_F(RoomTest, AGearThatFallsOnTheWayIntoTheRoomLandsOnItsTile)
{
    // With the warning marked as seen, the tap on the key leads into the room at once and catches
    // the gear still falling.
    SaveManager::Instance()->Save(GameConstants::HAS_SEEN_AR_SECURITY_WARNING, true);
    OpenIn(16.0f / 9);
    Layout()->GetGearSpawner()->SpawnGearAtTile(3);
    Touch("tap Activation/Key\nwait 3");
    ASSERT_TRUE(Room()->IsActive());
    Touch("tap Left/Return/Key\nwait 2");
    const Ref<Gear> gear = Layout()->GetGearSpawner()->GearsOnGrid().at(0);
    // The tile is asked for its place after the return. The gear has to rest at its usual offset
    // from there, wherever the layout stood while it fell.
    const Vector3 tile = Layout()->GetGrid()->GetTileFromIndex(3)->AttachedObjectsAnchor()->Position();
    EXPECT_NEAR(Vector3::Distance(gear->Owner()->Position(), tile + Gear::SPAWN_OFFSET), 0, 0.01f);
}

TEST_F(RoomTest, WhatWasMutedStaysSo)
{
    OpenIn(16.0f / 9);
    const Ref<AudioManager> sounds = AudioManager::Instance();
    // The room mutes sounds itself while it looks for the table. It has to give back only what it
    // took: the effects return with LayDown, but the music the child had switched off stays off to
    // the end.
    sounds->MuteMusic(true);
    Enter();
    EXPECT_TRUE(sounds->IsSFXMuted());
    LayDown();
    EXPECT_FALSE(sounds->IsSFXMuted());
    EXPECT_TRUE(sounds->IsMusicMuted());
    Touch("key BACK\nwait 1");
    EXPECT_FALSE(sounds->IsSFXMuted());
    EXPECT_TRUE(sounds->IsMusicMuted());
}

TEST_F(RoomTest, AFingerThatSlipsLaysTheRailwayDown)
{
    OpenIn(16.0f / 9);
    Enter();
    const float turn = Eye()->Owner()->Angles().y;
    // A slip of 30 pixels still counts as a tap. The angle is compared exactly, since the view
    // must not turn at all.
    Touch("drag 640 360 to 670 360 in 0.3\nwait 0.5");
    EXPECT_TRUE(Search()->IsLocked());
    EXPECT_EQ(Eye()->Owner()->Angles().y, turn);
}

TEST_F(RoomTest, WhoHasLostTheTableInTheToyRoomFindsItByTheKeys)
{
    OpenIn(16.0f / 9);
    Enter();
    LayDown();
    // Ahead means drawn less than 50 pixels from height 360: at 330 the table is ahead, at 420 it
    // isn't.
    const auto isAhead = [] { return std::abs(Eye()->WorldToScreen(Search()->HitTransform()->Position()).y - 360) < 50; };
    Glide({0, 700});
    ASSERT_FALSE(isAhead());
    Touch("tap Sizes/Medium\nwait 1");
    EXPECT_TRUE(isAhead());
    Touch("tap Sizes/Small\nwait 1");
    Glide({0, 700});
    // On a locked layout this key lifts it. The eye has to turn back to the table as well, since
    // after the glide there would be nothing to put the railway on.
    Touch("tap Right/Lock/Key\nwait 1.5");
    EXPECT_TRUE(Search()->IsLockable()) << "the railway can be put down again at once";
}

TEST_F(RoomTest, WhoPullsACornerOfTheRailwayIntoTheMiddleHasItThere)
{
    OpenIn(16.0f / 9);
    Enter();
    LayDown();
    const Vector3 corner = TileAt(0, 0)->Owner()->Position();
    // How many pixels the corner lies left of the middle, negative when it lies to the right. It
    // is measured anew for each pull, because the view has turned since.
    const auto miss = [&] { return float(Screen::Width()) / 2 - Eye()->WorldToScreen(corner).x; };
    // Each pull covers three quarters of what is left. If the picture follows the finger, a miss
    // of 400 shrinks to 100 and then to 25, so eight pulls leave room for a view that follows less
    // closely.
    for (int pull = 0; pull < 8; ++pull)
        Glide({miss() * 0.75f, 0});
    EXPECT_NEAR(miss(), 0, 50);
}

TEST_F(RoomTest, WhoTapsTwicePutsTheLayoutDownAndDoesntLiftItAgain)
{
    OpenIn(16.0f / 9);
    Enter();
    // The same key lays the layout down and lifts it, so the second tap, 0.1 seconds later, has to
    // be ignored.
    Touch("tap Right/Lock/Key\nwait 0.1\ntap Right/Lock/Key\nwait 1");
    EXPECT_TRUE(Search()->IsLocked());
}

TEST_F(RoomTest, AThumbOnTheGlassTakesNoTapFromTheOtherHand)
{
    OpenIn(16.0f / 9);
    Enter();
    // The resting finger moves by a pixel between the other's touch and its release, which must
    // not turn the tap into a gesture of two fingers.
    Touch("down 1 10 300\nwait 0.2\ndown 2 " + Middle() + "\nwait 0.1\nmove 1 11 300\nwait 0.1\nup 2\nwait 0.5");
    EXPECT_TRUE(Search()->IsLocked());
    Touch("up 1");
}

TEST_F(RoomTest, ControlsLeaveTheLayoutToItselfUntilTheScreenIsTouched)
{
    OpenIn(16.0f / 9);
    Enter();
    // Remembered before the layout is laid down. The large size moves the eye more than 0.5 away
    // from here, and lifting the layout has to bring it back.
    const Vector3 eye = Surroundings::Eye().m_Position;
    LayDown();
    RunFor(5.5f);
    // Made only now, so that the call to find the table from before LayDown isn't among what it
    // hears.
    Ear ear;
    RunFor(25);
    EXPECT_FALSE(ear.Take().contains("AR_FIND_SURFACE_ALT")) << "the table has been found";
    for (const char* const key : {"Left/Return/Key", "Right/Lock/Key", "Sizes/Small", "Right/Photo/Key"})
        EXPECT_FALSE(FindOnScreen(key)) << key;
    // The first touch only brings the keys back. It lands on the layout, which must stay locked.
    Touch("tap " + Middle() + "\nwait 0.5");
    EXPECT_TRUE(Search()->IsLocked());
    for (const char* const key : {"Left/Return/Key", "Right/Lock/Key", "Sizes/Small", "Right/Photo/Key"})
        EXPECT_TRUE(FindOnScreen(key)) << key;
    Touch("tap Sizes/Large\nwait 1");
    EXPECT_GT(Vector3::Distance(Surroundings::Eye().m_Position, eye), 0.5f);
    Touch("tap Right/Lock/Key\nwait 1.5");
    EXPECT_FALSE(Search()->IsLocked());
    EXPECT_LT(Vector3::Distance(Surroundings::Eye().m_Position, eye), 0.01f) << "where a table fills the picture";
}

TEST_F(RoomTest, WhileTheBagOfAChestComesAnotherGearWaits)
{
    OpenIn(16.0f / 9);
    Layout()->GetGearSpawner()->SpawnGearAtTile(3);
    RunFor(4);
    // The chest makes it 3. If the gear on the track were taken as well, the count below would be
    // 4.
    GearCount::Set(2);
    BeginHunt();
    Aim();
    ASSERT_TRUE(RunUntil(IsOpeningChest, 200));
    // Stops as soon as the room is left, which is before the bag has come. This is the gap in
    // which another gear must not be taken.
    ASSERT_TRUE(RunUntil([] { return Hud()->GameMode() == eGameMode::BUILD_MODE; }, 800));
    const Ref<Gear> gear = Layout()->GetGearSpawner()->GearsOnGrid().at(0);
    // Called directly, so the test needn't wait for a train to reach the gear just in this gap.
    Layout()->GetGearController()->OnGearMet(gear, Trains()->TrainsOnTrack().front());
    EXPECT_EQ(GearCount::Collected(), 3);
    EXPECT_TRUE(gear->IsSpawned());
    WaitForView(GameConstants::COLLECTION_SCENE_KEY);
}

TEST_F(RoomTest, TheMagnifierComesBackWithTheOtherKeys)
{
    OpenIn(16.0f / 9);
    BeginHunt();
    RunFor(7);
    EXPECT_FALSE(FindOnScreen("Reminder/Panel/Key")) << "all of them leave the picture to the layout";
    // The pause loosens the layout while the keys are hidden. After it is laid down again, the
    // magnifier has to return together with the photo key.
    m_World->SetPaused(true);
    m_World->SetPaused(false);
    RunFor(1);
    LayDown();
    RunFor(1.5f);
    for (const char* const key : {"Right/Photo/Key", "Reminder/Panel/Key"})
        EXPECT_TRUE(FindOnScreen(key)) << key;
}

TEST_F(RoomTest, NoPhotoShowsTheRoomWithoutTheLayout)
{
    OpenIn(16.0f / 9);
    Enter();
    LayDown();
    // After 0.2 seconds the photo is still on its way. The pause then takes the layout off the
    // table, so the photo has to be dropped.
    Touch("tap Photo/Key\nwait 0.2");
    m_World->SetPaused(true);
    m_World->SetPaused(false);
    RunFor(2);
    EXPECT_EQ(ShownView(), GameConstants::GAME_SCENE_KEY);
    LayDown();
    Touch("tap Photo/Key\nwait 2");
    EXPECT_EQ(ShownView(), "PHOTOFRAME") << "the next one is taken";
}

TEST_F(RoomTest, TheCallToTheTreasureWaitsUntilItsKeyIsSeen)
{
    OpenIn(16.0f / 9);
    Invite();
    // Silences whatever is being said first, so only a call that starts afterwards counts. When
    // none comes within the limit the answer is false, which is what the hidden key and the card
    // are tested by.
    const auto isHeardSoon = [this]
    {
        VOController::StopAllVoiceOvers();
        return RunUntil([] { return VOController::IsPlaying() && VOController::CurrentVoiceOver().starts_with("AR_CALL_TO_"); }, 1200);
    };
    Room()->GetARUIController()->HideUIActivationPanel();
    EXPECT_FALSE(isHeardSoon()) << "while it is hidden";
    Room()->GetARUIController()->ShowARActivationPanel();
    EXPECT_TRUE(isHeardSoon());
    GenericFunctions::ShowMessageBox("A card", false, false);
    EXPECT_FALSE(isHeardSoon()) << "while a card lies above it";
    FlowManager::Instance()->TriggerAction(GameConstants::CLOSE_FLOW_ACTION_KEY);
    EXPECT_TRUE(isHeardSoon());
}

TEST_F(RoomTest, NoPhotoIsTakenOnTheWayBack)
{
    OpenIn(16.0f / 9);
    Enter();
    LayDown();
    // Both keys are held down before either is let go. Return is released first, so the photo key
    // is released when the way back has already begun.
    Touch("wait 1\ndown 1 Return/Key\ndown 2 Right/Photo/Key\nup 1\nup 2\nwait 3");
    EXPECT_EQ(ShownView(), GameConstants::GAME_SCENE_KEY);
}

// There the board is elsewhere, and what is let go would fall beside it.
TEST_F(RoomTest, AFingerThatRestsOnAPieceDoesNotTakeItAlong)
{
    SaveManager::Instance()->Save(GameConstants::HAS_SEEN_AR_SECURITY_WARNING, true);
    OpenIn(16 / 9.0f);
    const std::size_t pieces = Layout()->SnapGridObjects().size();
    const auto isTrack = [](const Ref<GridObject>& piece) { return piece->ObjectID() == "StraightHorizontal"; };
    // The opened layout has to contain a StraightHorizontal, because the result of the search is
    // used as it comes.
    const Vector2 place = OnScreen((*std::ranges::find_if(Layout()->SnapGridObjects(), isTrack))->Owner()->Position());
    Press(place, 1);
    ASSERT_EQ(Layout()->TouchedGridObject().size(), 1u);
    Tap(FindOnScreen("Activation/Key").value());
    ASSERT_TRUE(Room()->IsActive());
    // On the board such a pull would carry the piece along. In the room it must do nothing, so the
    // number of pieces is still the same after the finger is lifted.
    for (const float way : {40, 80})
        Move(place + Vector2{0, way}, 1);
    Lift(1);
    RunFor(3);
    EXPECT_EQ(Layout()->SnapGridObjects().size(), pieces);
}
}
