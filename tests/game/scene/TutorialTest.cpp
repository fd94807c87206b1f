// A child who does nothing but what it is shown completes the tutorial.
#include "audio/VoiceoverManager.h"
#include "core/touch/TouchManager.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/render/MeshRenderer.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/tray/BuilderDraggableItemContainer.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/DragHint.h"
#include "game/builder/tray/TrayState.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/VOController.h"
#include "game/collection/rewards/PayoffSkin.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/scene/tutorial/BaseTrackDragFtuxBehaviour.h"
#include "game/scene/tutorial/BuilderModeFtuxController.h"
#include "game/track/TrackPieceComponent.h"
#include "tests/support/PlayTest.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
// Runs the game with the tutorial still ahead. The constructor of the base comes first and marks
// it as completed, so the value saved here has to replace that one.
class TutorialTest : public PlayTest
{
protected:
    using eStep = eBuilderModeFTUXType;

    TutorialTest() { SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, false); }

    static std::string Text(Vector3 place) { return std::to_string(int(place.x)) + " " + std::to_string(int(place.y)); }
    static bool IsOver() { return SaveManager::Instance()->Load(GameConstants::FTUX_COMPLETED_KEY, false); }
    // NONE while there is no tutorial or it is between two steps, so this can be asked in any
    // frame, also while the scene loads. Tests compare steps by their order, so the order of the
    // enumeration has to be that of the tutorial.
    static eStep Step()
    {
        const Ref<BuilderModeFtuxController> tutorial = ToolProvider::GetBuilderModeFtuxController();
        const Ref<BaseBuilderModeFtuxBehaviour> step = tutorial ? tutorial->CurrentFtuxBehaviour() : nullptr;
        return step ? step->FtuxType() : eStep::NONE;
    }
};

TEST_F(TutorialTest, WhoKnowsTheGameAlreadyGetsThePrizeAllTheSame)
{
    SaveManager::Instance()->Save(GameConstants::GAME_WAS_RESET, true);
    // OpenScreen would begin in the game's scene, so the launch is done here by hand.
    FlowManager::SetFirstScreen("MAIN_MENU");
    m_World->Launch(m_World->ScenePath(0));
    Touch("wait for Left/Skip/Key");
    const auto height = [] { return Layout()->GetBuilderCamera()->GetCamera()->Owner()->Position().y; };
    // Taken before the tutorial is skipped. The height after it has to be lower by more than 1.
    const float whole = height();
    Touch("tap Left/Skip/Key");
    EXPECT_TRUE(RunUntil(IsOver));
    EXPECT_FALSE(VOController::IsPlaying()) << "nothing was done that could be praised";
    EXPECT_TRUE(GenericFunctions::IsTrainSkinUnlocked("ChuffoSpooky"));

    // From now on the camera goes nearer to what is there.
    WaitForView("MAIN_MENU");
    Touch("wait 4\ntap Controls/Play/Key\nwait for Return/Key\nwait 3");
    EXPECT_LT(height(), whole - 1);
}

TEST_F(TutorialTest, ItEndsWhenTheCloudTellsThatTheChildHasBeenThroughIt)
{
    // The menu leads on to an empty table.
    ReplaceResource("Configs/Configurations.json", R"({ "FTUXCompletionFlowOption": "B" })");
    OpenScreen();
    ASSERT_TRUE(FollowHints([] { return Step() == eStep::SECOND_PLACE_TRACKS; }));
    // Nothing else is done: in the middle of a step the saved value alone has to end the tutorial,
    // and the prize has to be given nevertheless.
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    WaitForView("MAIN_MENU");
    EXPECT_TRUE(GenericFunctions::IsTrainSkinUnlocked("ChuffoSpooky"));
    // Waits for the voice to begin and then for it to end. Without the first wait, the silence
    // before it would pass for the end.
    for (const bool isSpeaking : {true, false})
        EXPECT_TRUE(RunUntil([=] { return VOController::IsPlaying() == isSpeaking; }));
    EXPECT_FALSE(RunUntil(VOController::IsPlaying)) << "it has said where to build";
}

TEST_F(TutorialTest, MissingTrackHopsInTheTrayAndNoOtherFitsInTheGap)
{
    OpenScreen();
    // The missing piece is a ghost on its tile, known by an id that ends with Turn. Without one
    // the result is empty, so this can also serve as a condition.
    const auto missingCurve = []
    {
        for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
            if (const Ref<GridObject> ghost = tile->GhostObject(); ghost && ghost->ObjectID().ends_with("Turn"))
                return ghost;
        return Ref<GridObject>();
    };
    const auto isTrayOpen = [] { return TrayState::Now().m_CanDragOutBuilderItem && !TrayState::Now().m_IsHidden; };
    // All three have to be true in the same frame, or the drag below would begin while the tray or
    // the touches are not ready.
    ASSERT_TRUE(FollowHints([&] { return missingCurve() && isTrayOpen() && TouchManager::IsHandlingTouches(); }));
    const Ref<GridObject> curve = missingCurve();
    Ref<BuilderDraggableItemContainer> right, wrong;
    // The slot with the id of the ghost is the right one. Any other is good enough as the wrong
    // one, so the last of them is kept.
    for (const Ref<SceneObject>& slot : ToolProvider::GetTrayItems()->ItemContainers())
        if (const auto item = slot->Get<BuilderDraggableItemContainer>())
            (item->m_ItemId == curve->ObjectID() ? right : wrong) = item;
    ASSERT_TRUE(right && wrong);
    const auto hops = [](const Ref<BuilderDraggableItemContainer>& slot) { return slot->Item()->LocalScale().x > 1.05f; };
    EXPECT_TRUE(RunUntil([&] { return hops(right); }, 90, FRAME));
    // The slots are seen by the camera of the interface and the board by that of the builder. Each
    // place has to be turned into a point on the screen by its own camera before one finger can go
    // from the one to the other.
    const Vector3 from = CameraManager::Instance()->GUICamera()->WorldToScreen(wrong->Owner()->Position());
    const Vector3 to = Layout()->GetBuilderCamera()->GetCamera()->WorldToScreen(curve->Owner()->Position());
    Touch("drag " + Text(from) + " to " + Text(to) + " in 0.3\nwait 2");
    // The next line uses the ghost, so the test must not go on without it.
    ASSERT_TRUE(curve) << "the gap is still there";
    EXPECT_FALSE(curve->AssociatedTile()->SnappedObject());
}

TEST_F(TutorialTest, TheMissingTrackCanLayItself)
{
    OpenScreen();
    ASSERT_TRUE(FollowHints([] { return Step() == eStep::FIRST_PLACE_TRACKS && TouchManager::IsHandlingTouches(); }));
    // Fetched while the first step with tracks is certain to be the current one. The cast depends
    // on that.
    const auto step = Cast<BaseTrackDragFtuxBehaviour>(ToolProvider::GetBuilderModeFtuxController()->CurrentFtuxBehaviour());
    StartStoppableRoutine(step, step->CompleteGhostPath());
    // Long enough for the routine to have begun. While it lays the track, the child's fingers must
    // not get in its way.
    RunFor(0.5f);
    EXPECT_FALSE(TouchManager::IsHandlingTouches());
    EXPECT_TRUE(RunUntil([] { return Step() == eStep::SECOND_PLACE_TRACKS; }, 1500)) << "the train fetches its gear";
}

TEST_F(TutorialTest, TheTrackStaysInSightWhileTheFirstEngineIsCarriedAround)
{
    for (const float shape : {4 / 3.0f, 16 / 9.0f})
    {
        StartAnew();
        // Both shapes are played in one test, so after StartAnew the game has to be told again
        // that the tutorial is still ahead.
        SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, false);
        Screen::SetShape(shape);
        Screen::SetNextShape(shape);
        OpenScreen();
        ASSERT_TRUE(RunUntil([] { return Step() == eStep::PLACE_ENGINE && TouchManager::IsHandlingTouches() && Slot("ChuffoClassic"); }));
        RunFor(2);
        EXPECT_TRUE(SaveManager::Instance()->Load("ChuffoClassicBuilderItemTried", false)) << "nothing in the first trays is marked as new";
        // The place of the slot is taken before the press, as the engine leaves the tray with the
        // finger.
        const Vector2 slot = OnScreen(Slot("ChuffoClassic")->Owner());
        Press(slot);
        // First up and out of the slot, then over the middle, and at last to 15 from the right
        // edge, where the finger rests for 2 seconds.
        for (const Vector2 place : {slot + Vector2{0, 60}, {float(Screen::Width()) / 2, 400}, {float(Screen::Width()) - 15, 600}})
            Move(place);
        ASSERT_EQ(Layout()->DraggedGridObjectsCount(), 1);
        RunFor(2);
        Lift();
        const auto isShown = [] { return std::ranges::any_of(FindAll<DragHint>(), &DragHint::IsPlaying); };
        // The engine was let go away from the track, so the step is not done, and the hand has to
        // show again how it goes.
        EXPECT_TRUE(RunUntil(isShown, 1000)) << "how it is done, at " << shape;
    }
}

TEST_F(TutorialTest, AnEngineThatIsLostComesBack)
{
    // The tutorial goes on at the step whose name is saved here, which spares the test the steps
    // before it.
    SaveManager::Instance()->Save(GameConstants::LAST_SAVED_FTUX_BEHAVIOUR_TYPE, std::string(NameOf(eStep::TAP_STUNTS_TRAY)));
    OpenScreen();
    ASSERT_TRUE(RunUntil([] { return Step() == eStep::TAP_STUNTS_TRAY && !Trains()->EnginesOnTrackIds().empty(); }));
    Trains()->TrainsOnTrack().front()->CrashTrain();
    // No frame has been run since the crash, so the track is empty at this moment, and an engine
    // that is seen later must have come anew.
    ASSERT_TRUE(Trains()->EnginesOnTrackIds().empty());
    EXPECT_TRUE(RunUntil([] { return !Trains()->EnginesOnTrackIds().empty(); }, 400));
}

TEST_F(TutorialTest, AGearIsFetchedAlsoWhenTheEngineCrashesOnItsWay)
{
    SaveManager::Instance()->Save(GameConstants::LAST_SAVED_FTUX_BEHAVIOUR_TYPE, std::string(NameOf(eStep::FIRST_PLACE_TRACKS)));
    OpenScreen();
    for (const eStep step : {eStep::FIRST_PLACE_TRACKS, eStep::SECOND_PLACE_TRACKS, eStep::THIRD_PLACE_TRACKS})
    {
        // A speed above 0 means that the train is on its way to the gear. The crash has to fall
        // into that time, since the step cannot end until the gear is fetched.
        ASSERT_TRUE(FollowHints([&] { return Step() == step && Trains()->CurrentSpeed() > 0; }));
        Trains()->TrainsOnTrack().front()->CrashTrain();
        ASSERT_TRUE(FollowHints([&] { return Step() > step; })) << NameOf(step);
    }
}

TEST_F(TutorialTest, AGearIsFetchedAlsoWhenACardComesInTheMomentInWhichTheTrainStarts)
{
    SaveManager::Instance()->Save(GameConstants::LAST_SAVED_FTUX_BEHAVIOUR_TYPE, std::string(NameOf(eStep::FIRST_PLACE_TRACKS)));
    OpenScreen();
    ASSERT_TRUE(FollowHints([] { return Step() == eStep::THIRD_PLACE_TRACKS && TouchManager::IsHandlingTouches(); }));
    const auto step = Cast<BaseTrackDragFtuxBehaviour>(ToolProvider::GetBuilderModeFtuxController()->CurrentFtuxBehaviour());
    StartStoppableRoutine(step, step->CompleteGhostPath());
    // The train starts about when this line is spoken, so the card is opened in just that moment.
    ASSERT_TRUE(RunUntil([] { return VOController::CurrentVoiceOver() == "FTUX_GREENTAB_COMPLETE"; }));
    GenericFunctions::ShowMessageBox("A card", false, false);
    RunFor(5);
    // The train has to wait while the card lies there. Once the back key has put it away, the
    // tutorial must go on by itself to the next step.
    EXPECT_EQ(Trains()->CurrentSpeed(), 0);
    Touch("key BACK\nwait 1");
    EXPECT_TRUE(FollowHints([] { return Step() == eStep::TAP_STUNTS_TRAY; }));
}

// Whoever is killed in between would be asked to place an engine that stands there already.
TEST_F(TutorialTest, TheNextStepIsKeptAsSoonAsTheLayout)
{
    OpenScreen();
    ASSERT_TRUE(FollowHints([] { return Step() > eStep::PLACE_ENGINE; }));
    ASSERT_TRUE(FileExists(DataFolder() / (Global::FTUXData::FtuxMapName() + std::string(".json"))));
    // A second store reads the file itself, because the running game would also give a value that
    // it has not written yet. What is in the file is what a killed app leaves behind.
    EXPECT_EQ(PreferenceStore(DataRoot() / "preferences.json").Get(GameConstants::LAST_SAVED_FTUX_BEHAVIOUR_TYPE, ""), NameOf(Step()));
}

// The layout is written a moment before the step that comes next.
TEST_F(TutorialTest, TrackAndStuntsThatAreThereAlreadyAreNotAskedForAgain)
{
    OpenScreen();
    for (const eStep step : {eStep::FIRST_PLACE_TRACKS, eStep::SECOND_PLACE_TRACKS, eStep::THIRD_PLACE_TRACKS, eStep::PLACE_STUNTS_TRAY})
    {
        ASSERT_TRUE(FollowHints([&] { return Step() > step; })) << NameOf(step);
        // Read before StartAnew and written back after it, so that the new game finds the finished
        // layout.
        const std::string layout = Global::FTUXData::FtuxMapName() + std::string(".json"), text = ReadText(DataFolder() / layout);
        StartAnew();
        WriteFile(DataFolder() / layout, text);
        // The older step is saved beside the newer layout, which is the state left by an app that
        // was killed between the two. The tutorial has to notice that the pieces are there and go
        // on.
        SaveManager::Instance()->Save(GameConstants::LAST_SAVED_FTUX_BEHAVIOUR_TYPE, std::string(NameOf(step)));
        OpenScreen();
    }
    EXPECT_TRUE(FollowHints([] { return Step() == eStep::TAP_DECORATION_TRAY; }));
}

TEST_F(TutorialTest, PraiseIsSaidToItsEndAndThenWhatComesNext)
{
    SaveManager::Instance()->Save(GameConstants::LAST_SAVED_FTUX_BEHAVIOUR_TYPE, std::string(NameOf(eStep::PLACE_DECORATIONS)));
    OpenScreen();
    const Ref<VoiceoverManager> speaker = VoiceoverManager::Instance();
    std::string begun, heard;
    const EventToken atStart =
        VoiceoverManager::VoiceoverStarted().Add(speaker, [&](const ManagedVoiceover& line) { begun = line.Resource()->Name(); });
    // A line is noted only if it was played for its full length, so one that was cut short is
    // missing in heard.
    const EventToken atEnd = VoiceoverManager::VoiceoverEnded().Add(speaker,
                                                                    [&](const ManagedVoiceover& line)
                                                                    {
                                                                        if (line.m_PlaybackTime >= line.Resource()->PlaybackDuration())
                                                                            heard += line.Resource()->Name() + " ";
                                                                    });
    ASSERT_TRUE(FollowHints([&] { return begun == "FTUX_ORANGETAB_COMPLETE"; }));
    // The child looks at something else for a while.
    speaker->Pause();
    // The voice is paused for 5 seconds in the middle of its line, and the step must not end
    // before the line does.
    RunFor(5);
    EXPECT_EQ(Step(), eStep::PLACE_DECORATIONS);
    speaker->Resume();
    RunFor(6);
    // All three have to follow one another directly and whole. Another line between them, or one
    // that was broken off, would make the search fail.
    EXPECT_NE(heard.find("GOOD_ACTION_CHEER_RANDOM FTUX_ORANGETAB_COMPLETE FTUX_REDTAB_APPEARS "), std::string::npos) << heard;
    // The handlers write to variables of this test, so they have to be gone before it ends.
    VoiceoverManager::VoiceoverStarted().Remove(atStart);
    VoiceoverManager::VoiceoverEnded().Remove(atEnd);
}

TEST_F(TutorialTest, TheBackKeyLeadsOutOfARideAlsoAfterThePrize)
{
    OpenScreen();
    // While the camera still flies it does not count as a ride, so the back key is pressed in a
    // ride that has settled.
    const auto isRiding = [] { return Hud() && Hud()->GameMode() == eGameMode::NAVIGATION_MODE && !PlayState::Now().m_IsCameraFlying; };
    // First the prize has to be there with no ride going on, and then a ride is awaited. Together
    // they make sure that it is a ride that began after the prize.
    ASSERT_TRUE(FollowHints([&] { return GenericFunctions::IsTrainSkinUnlocked("ChuffoSpooky") && !isRiding(); }));
    ASSERT_TRUE(FollowHints([&] { return isRiding() && FindOnScreen("Return/Key").has_value(); }));
    Touch("key BACK\nwait 3");
    EXPECT_FALSE(m_World->IsQuitting());
    EXPECT_FALSE(isRiding());
}

TEST_F(TutorialTest, TheBackKeyDoesNotLeaveTheGameWhenItGoesOnAfterThePrize)
{
    SaveManager::Instance()->Save(GameConstants::LAST_SAVED_FTUX_BEHAVIOUR_TYPE, std::string(NameOf(eStep::THIRD_PLACE_TRACKS)));
    OpenScreen();
    ASSERT_TRUE(FollowHints([] { return Step() == eStep::PLACE_STUNTS_TRAY; }));
    Touch("key BACK\nwait 1");
    ASSERT_FALSE(m_World->IsQuitting());
    EXPECT_TRUE(FollowHints([] { return Step() == eStep::PLACE_DECORATIONS; }));
}

TEST_F(TutorialTest, HandsThatKnowNoReasonAreNeverHeldUp)
{
    OpenScreen();
    FlowManager::Instance()->SetAndroidBackButtonEnabled(false);
    // The seed grows by one each time, so the touches differ from turn to turn and are still the
    // same whenever the test is run.
    for (int seed = 1; !IsOver(); ++seed)
    {
        Touch("wild 10 for 6 seed " + std::to_string(seed));
        // Asked after the wild touches, as those may have moved the tutorial on themselves.
        // Progress is measured from where they have left it.
        const eStep step = Step();
        ASSERT_TRUE(FollowHints([&] { return IsOver() || Step() != step; })) << NameOf(step);
    }
}

// Runs the tutorial at the shape of screen given by the parameter, which a test has to set before
// it opens the screen.
class TutorialScreensTest : public TutorialTest, public testing::WithParamInterface<float>
{
};

// From the slot to the track, whole and on the screen.
TEST_P(TutorialScreensTest, TheFirstHandIsSeenFromItsSleeveToItsFinger)
{
    Screen::SetShape(GetParam());
    OpenScreen();
    // The first hand that is playing, or none. It is searched for anew in every frame, so no hint
    // is used that has gone in the meantime.
    const auto hand = []() -> Ref<DragHint>
    {
        const auto hands = FindAll<DragHint>();
        const auto playing = std::ranges::find_if(hands, [](const Ref<DragHint>& hint) { return hint->IsPlaying(); });
        return playing == hands.end() ? nullptr : *playing;
    };
    ASSERT_TRUE(RunUntil([&] { return bool(hand()); }, 600));
    Bounds seen;
    // Every frame in which the hand plays adds to the same bounds, so a single moment outside the
    // screen is enough to fail.
    for (; hand(); Run(1))
    {
        const Ref<MeshRenderer> picture = hand()->Owner()->GetBelow<MeshRenderer>(true);
        // The corners of the mesh are placed in the world and then seen through the camera that
        // FollowHints also uses for this hand.
        for (const sVertex& corner : picture->SharedMesh()->Vertices())
            seen.Add(Layout()->GetBuilderCamera()->HighlightCamera()->WorldToScreen(picture->Owner()->ToWorld(corner.m_Position)));
    }
    EXPECT_GE(seen.m_Min.y, 0);
    EXPECT_GE(seen.m_Min.x, 0);
    EXPECT_LE(seen.m_Max.x, float(Screen::Width()));
    EXPECT_GT(seen.m_Max.y, 300) << "it has come to the track";
}

TEST_P(TutorialScreensTest, AChildThatOnlyFollowsTheHintsCompletesIt)
{
    Screen::SetShape(GetParam());
    OpenScreen();
    // True for 16:9, which is 1.78, and for 19.5:9, which is 2.17, but not for 4:3, which is 1.33.
    // The points touched below are meant for a wide screen.
    if (GetParam() > 1.5f)
    {
        const auto isPrizeShown = [] { return FindOnScreen("TrainPayoffFtux(Clone)/ShowcaseStage/Edge/Close").has_value(); };
        ASSERT_TRUE(FollowHints(isPrizeShown));
        // Taps and a swipe beside the key must leave the prize where it is. FollowHints then puts
        // it away by the key.
        Touch("wait 0.8\ntap 640 360\ndrag 150 360 to 500 360 in 0.4\nwait 0.5\ntap 150 360\nwait 0.1");
        EXPECT_TRUE(isPrizeShown()) << "only its key puts it away";
    }
    ASSERT_TRUE(FollowHints([] { return Step() == eStep::TAP_DECORATION_TRAY; }));
    // The ring is still one.
    for (const Ref<GridObject>& piece : Layout()->SnapGridObjects())
        if (const auto track = piece->GetGridComponent<TrackPieceComponent>())
            EXPECT_TRUE(track->Bumpers().empty()) << piece->ObjectID();
    ASSERT_TRUE(FollowHints([] { return Step() == eStep::TAP_TERRAIN_TRAY; }));
    std::set<std::string> toys;
    // Every toy has to stand on a tile with grass. The set keeps each kind once, so several trees
    // of one kind still count as one.
    for (const Ref<GridObject>& toy : Layout()->FreeGridObjects())
    {
        toys.insert(toy->ObjectID());
        EXPECT_EQ(Layout()->GetGridHandler()->GetTileFromWorldPosition(toy->Owner()->Position())->SnappedObject()->ObjectID(),
                  "ShortGreenGrass");
    }
    EXPECT_EQ(toys.size(), 3u) << "a house and two kinds of trees";
    EXPECT_TRUE(FollowHints(IsOver));
    EXPECT_TRUE(FindAll<PayoffSkin>().empty());
    // The praise needs a moment to begin after the tutorial has been saved as completed.
    RunFor(0.5f);
    EXPECT_TRUE(VOController::IsPlaying()) << "the child is praised";
    EXPECT_EQ(VOController::CurrentVoiceOver(), "FTUX_COMPLETE_A");
}

INSTANTIATE_TEST_SUITE_P(Shapes, TutorialScreensTest, testing::Values(4.0f / 3, 16.0f / 9, 19.5f / 9));

// Leaves the app and starts it again at each step. The parameter is a shape of the screen, or 0
// for a shape that changes from start to start.
class TutorialRestartTest : public TutorialScreensTest
{
protected:
    static constexpr float ANOTHER_EACH_TIME = 0;
};

TEST_P(TutorialRestartTest, ItGoesOnWhereItWasLeftInEachOfItsSteps)
{
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / ("tutorial" + std::to_string(getpid()));
    // What an earlier process had saved here would let the first start begin in the middle of the
    // tutorial.
    std::filesystem::remove_all(folder);
    std::vector<eStep> begun;
    do
    {
        // The app is started again.
        StartAnew();
        // Set again at every start to the same folder. This is how the progress outlives
        // StartAnew.
        SetDataRoot(folder);
        // With 0 the number of starts so far decides: 16:9 for the first, 4:3 for the second, 16:9
        // again for the third. So each step is continued on another screen than the one it was
        // reached on.
        Screen::SetShape(GetParam() == ANOTHER_EACH_TIME ? begun.size() % 2 ? 4.0f / 3 : 16.0f / 9 : GetParam());
        OpenScreen();
        ASSERT_TRUE(RunUntil([] { return Step() != eStep::NONE; }));
        begun.push_back(Step());
        // Ends the test if the tutorial should go around in circles instead of coming to its end.
        ASSERT_LT(begun.size(), 20u);
        // Between two steps there may be none for a while. NONE is left out, so the app is
        // restarted when the next step has really begun, or the tutorial is over.
        ASSERT_TRUE(FollowHints([&] { return IsOver() || (Step() != eStep::NONE && Step() != begun.back()); })) << int(begun.back());
    } while (!IsOver());
    // Each start notes the step it begins with, so a step that is skipped makes the count too
    // small and one that is played twice makes it too large.
    EXPECT_EQ(begun.size(), engine::EnumOf<eStep>().Names().size() - 1) << "all but NONE";
    // The last game may still be saving.
    StartAnew();
    std::filesystem::remove_all(folder);
}

INSTANTIATE_TEST_SUITE_P(Shapes, TutorialRestartTest, testing::Values(4.0f / 3, 16.0f / 9, 0.0f));
}
