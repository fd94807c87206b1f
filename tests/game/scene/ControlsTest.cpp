// What the keys, levers and panels of the game's screen do under a finger.
#include "audio/AudioManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/ParticleSystem.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/tray/BuilderTrayData.h"
#include "game/builder/tray/NewItemEffect.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/collection/rewards/Bag.h"
#include "game/scene/hud/GarbageBin.h"
#include "game/scene/hud/GearPanel.h"
#include "game/scene/hud/SpeedLever.h"
#include "game/scene/hud/TrainProjectionController.h"
#include "game/scene/hud/TrainProjectionSetup.h"
#include "game/scene/hud/Whistle.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/looks/TrainAnimationController.h"
#include "tests/support/Ear.h"
#include "tests/support/PlayTest.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
// Behind the first engine.
class DrivingControlsTest : public PlayTest
{
protected:
    // The wait covers the way from the board to the ride. The tests look for the lever and the
    // whistle only after it.
    void Drive()
    {
        Open("Showcase1");
        Touch("tap Engine1/Whole/Key\nwait 3.5");
    }
};

TEST_F(DrivingControlsTest, TheLeverIsTappedOrPulled)
{
    Drive();
    const Ref<SpeedLever> lever = FindAll<SpeedLever>().at(0);
    ASSERT_TRUE(lever->IsSpeedLeverUp());
    // Each case starts with the lever as the one before has left it, so their order counts: "it is
    // there already" only means something while the lever is up. Heights grow upwards, and the
    // lever's way runs from about 90 to about 210 beside x 1194.
    const struct
    {
        const char *m_Why, *m_Steps;
        bool m_IsUp;
    } cases[] = {
        {"a tap turns it over", "tap Speed/Lever", false},
        {"a pull takes it along, and its end is no tap", "drag 1194 90 to 1194 210 in 0.3", true},
        {"it is there already", "drag 1194 90 to 1194 210 in 0.3", true},
        {"down in a single frame", "down 1 1194 190\nwait 0.04\nmove 1 1194 110\nup 1", false},
        {"and up", "down 1 1194 110\nwait 0.04\nmove 1 1194 190\nup 1", true},
        {"down, also with a finger that springs back as it is lifted",
         "down 1 1194 210\nwait 0.1\nmove 1 1194 150\nwait 0.1\nmove 1 1194 90\nwait 0.1\nmove 1 1194 103\nwait 0.04\nup 1", false},
        {"a finger that trembles taps", "drag 1194 150 to 1194 155 in 0.2", true},
        {"one that slips upwards too", "drag 1194 150 to 1200 175 in 0.2", false},
        {"or downwards", "drag 1194 150 to 1188 125 in 0.2", true},
        {"one that has left it lets it be", "down 1 1194 200\nwait 0.1\nmove 1 900 100\nwait 0.1\nup 1", true},
        {"but may come back",
         "down 1 1194 200\nwait 0.1\nmove 1 900 200\nwait 0.1\nmove 1 1194 200\nwait 0.1\nmove 1 1194 190\nwait 0.1\nmove 1 1194 150\nwait "
         "0.1\nup 1",
         false},
        {"a thumb that rests on it leaves it to the other hand",
         "down 1 1240 150\nwait 0.1\ndown 2 1170 150\nwait 0.1\nmove 1 1241 149\nwait 0.1\nup 2\nwait 0.1\nmove 1 1240 150\nwait "
         "0.1\nup 1",
         true},
    };
    // The slip of 25 upwards shows the difference between tap and pull. It starts with the lever
    // up and leaves it down, so it has turned the lever over like a tap and not pushed it up. The
    // finger that springs back goes from 90 to 103, and these 13 don't undo the pull down.
    for (const auto& [why, steps, isUp] : cases)
    {
        Touch(std::string(steps) + "\nwait 0.3");
        EXPECT_EQ(lever->IsSpeedLeverUp(), isUp) << why;
        // The lever's look and the engines' speed are checked together, so that neither can change
        // without the other.
        EXPECT_EQ(Trains()->CurrentSpeed(), isUp ? TrainController::GO_SPEED : 0) << why;
    }
}

TEST_F(DrivingControlsTest, WhatIsStoppedStandsWhenAWreckVanishes)
{
    Drive();
    const std::vector<Ref<BasicTrain>> cars = Trains()->TrainsOnTrack();
    // Any car but the one the camera rides with, so that the ride and its lever outlast the wreck.
    const Ref<BasicTrain> other = *std::ranges::find_if(cars, [](const auto& car) { return car != DrivingCamera()->SelectedTrain(); });
    other->CrashTrain();
    Touch("wait 1\ntap Speed/Lever");
    // The lever goes down while the wreck is still there. The reference turns false once it is
    // gone, and only then is the speed worth checking.
    ASSERT_TRUE(RunUntil([&] { return !other; }));
    EXPECT_FALSE(FindAll<SpeedLever>().at(0)->IsSpeedLeverUp());
    EXPECT_EQ(Trains()->CurrentSpeed(), 0);
}

TEST_F(DrivingControlsTest, TheWhistleBlowsOncePerPullAndNeedsBreath)
{
    Drive();
    const Ref<Whistle> whistle = FindAll<Whistle>().at(0);
    // Taken before the first pull, for the comparison at the end.
    const float rest = whistle->Owner()->LocalPosition().y;
    int blows = 0;
    whistle->m_OnTargetReached = [&blows] { ++blows; };
    // m_Blows is the total since the start and not the number for one case. Pulling by 38, from
    // 513 to 475, is not enough, while 68, down to 445, blows. In the last case the cord is
    // pulled, let up to 500 after 2.1 seconds and pulled again, which takes the total from 3 to 5.
    const struct
    {
        const char *m_Why, *m_Steps;
        int m_Blows;
    } cases[] = {
        {"a tap is no pull", "tap 1194 513", 0},
        {"not far enough", "drag 1194 513 to 1194 475 in 0.2", 0},
        {"a short pull", "drag 1194 513 to 1194 445 in 0.2", 1},
        {"out of breath", "drag 1194 513 to 1194 445 in 0.2\nwait 2", 1},
        {"held there, it doesn't blow again",
         "down 1 1194 513\nmove 1 1194 440\nwait 2.1\nmove 1 1194 450\nwait 0.1\nmove 1 1194 440\nup 1\nwait 2", 2},
        {"a thumb that rests on it doesn't let it up",
         "down 1 1240 513\ndown 2 1170 513\nmove 2 1170 440\nwait 2.1\nmove 1 1241 513\nwait 0.1\nmove 2 1170 441\nup 2\nup 1", 3},
        {"but when it was let up", "down 1 1194 513\nmove 1 1194 440\nwait 2.1\nmove 1 1194 500\nwait 0.1\nmove 1 1194 440\nup 1", 5},
    };
    for (const auto& [why, steps, expected] : cases)
    {
        // Half a second is too short to get the breath back. That is why the second pull stays
        // silent, and why the cases before another blow bring a wait of 2 seconds with them.
        Touch(std::string(steps) + "\nwait 0.5");
        EXPECT_EQ(blows, expected) << why;
    }
    EXPECT_NEAR(whistle->Owner()->LocalPosition().y, rest, 0.01f) << "it springs back";
    EXPECT_EQ(whistle->Owner()->Get<PemboSprite>()->CurrentSprite(), "WhistleCord_Disable") << "pale until it has breath again";
}

TEST_F(DrivingControlsTest, EachOfThreeEnginesKeepsItsPortraitWhileOthersComeAndGo)
{
    Open("Showcase1");
    using enum eEngineId;
    const Ref<TrainProjectionController> booths = FindAll<TrainProjectionController>().at(0);
    const auto portrait = [&](eEngineId engine) { return booths->GetRenderTexture(engine); };
    // Four engines for three booths: the first three of the list are served and the fourth goes
    // without.
    booths->UpdateTrainList({CHUFFO_CLASSIC, WENDLE_CLASSIC, VELMORE_CLASSIC, OBRAK_CLASSIC});
    RunFor(1);
    const Ref<Texture> first = portrait(CHUFFO_CLASSIC), second = portrait(WENDLE_CLASSIC), third = portrait(VELMORE_CLASSIC);
    EXPECT_TRUE(first && second && third);
    EXPECT_FALSE(portrait(OBRAK_CLASSIC)) << "there are three booths";

    // One engine has left, one is new, and the order has changed as well. A booth belongs to its
    // engine and not to a place in the list, or the two that stay would swap pictures here.
    booths->UpdateTrainList({OBRAK_CLASSIC, VELMORE_CLASSIC, CHUFFO_CLASSIC});
    RunFor(1);
    EXPECT_EQ(portrait(OBRAK_CLASSIC), second) << "in the place of the one that has left";
    EXPECT_EQ(portrait(CHUFFO_CLASSIC), first);
    EXPECT_EQ(portrait(VELMORE_CLASSIC), third);
    EXPECT_FALSE(portrait(WENDLE_CLASSIC));

    // Whoever wants more than a picture can have the engine itself.
    const Ref<TrainProjectionSetup> booth = FindAll<TrainProjectionSetup>().at(0);
    booth->LoadTrainObject();
    // The second call is on purpose: it must not put another engine into the booth.
    booth->LoadTrainObject();
    RunFor(0.5f);
    const auto engines = booth->Owner()->GetAllBelow<Engine>();
    ASSERT_EQ(engines.size(), 1u);
    EXPECT_EQ(engines[0]->EngineId(), booth->TrainId());
    EXPECT_EQ(engines[0]->Owner()->LocalPosition(), Vector3());
    EXPECT_FALSE(engines[0]->GetTrainAnimationController()->Owner()->IsActive()) << "it sits still";

    // One that comes while another screen lies above this one is photographed afterwards.
    const auto isReady = std::make_shared<bool>();
    // The handler may still be registered when this function has ended, so it keeps its share of
    // the flag.
    booths->m_OnPortraitsReady.Add(booths, [isReady] { *isReady = true; });
    booths->Owner()->SetActive(false);
    // Wendle takes the place of Obrak, so there is one new portrait to make. It has to wait until
    // the booths are active again, and only then may they say that they are ready.
    booths->UpdateTrainList({WENDLE_CLASSIC, VELMORE_CLASSIC, CHUFFO_CLASSIC});
    RunFor(1);
    EXPECT_FALSE(*isReady);
    booths->Owner()->SetActive(true);
    RunFor(1);
    EXPECT_TRUE(*isReady);
}

TEST_F(DrivingControlsTest, KeysAreHeardUnderAFinger)
{
    Open("Showcase1");
    // A source may have no clip, so that is asked before the name.
    const auto isTap = [](const Ref<AudioSource>& source) { return source->Clip() && source->Clip()->Name() == "Tap"; };
    for (const std::string key : {"Return/Key", "ShowPlace/Panel/Key", "Engine1/Whole/Key"})
    {
        // Cuts off what still sounds from the key before, which would otherwise pass for the sound
        // of this one.
        AudioManager::Instance()->StopUISFX();
        ASSERT_TRUE(std::ranges::none_of(FindAll<AudioSource>(), isTap));
        // The finger slides away before it is lifted, so the key doesn't act and the next one is
        // still on the screen. The sound must therefore come from the touch and not from the
        // release.
        Touch("down 1 " + key + "\nwait 0.1\nmove 1 640 700\nwait 0.1\nup 1\nwait 0.1");
        EXPECT_TRUE(std::ranges::any_of(FindAll<AudioSource>(), isTap)) << key;
    }
}

class BuildingControlsTest : public PlayTest
{
};

TEST_F(BuildingControlsTest, TheBinComesForWhatIsCarriedAwayFromTheBoard)
{
    Open();
    Build("StraightHorizontal", 3, 2);
    const Ref<PemboSprite> bin = FindAll<BuilderTrayData>().at(0)->TrashBinSprite();
    const Vector2 from = OnScreen(TileAt(3, 2)->Owner()->Position()), inBin{100, 80};
    Press(from);
    // The bin must still be away 5 under the threshold, on it and 5 past it. Only the move to 60
    // is expected to bring it.
    for (const float step : {-5.0f, 0.0f, 5.0f})
    {
        Move(from + Vector2{0, GarbageBin::GARBAGE_BIN_DRAG_DISTANCE_THRESHOLD + step});
        EXPECT_FALSE(Hud()->IsGarbageActive()) << "a small step";
    }
    Move(from + Vector2{0, 60});
    EXPECT_TRUE(Hud()->IsGarbageActive());
    EXPECT_TRUE(Tray()->IsHidden()) << "they share one place";
    EXPECT_EQ(bin->CurrentSprite(), GarbageBin::CLOSED_SPRITE_NAME);
    // The finger is still down here: the lid opens as soon as the piece is over the bin, before
    // anything is thrown away.
    Move(inBin);
    EXPECT_EQ(bin->CurrentSprite(), GarbageBin::OPEN_SPRITE_NAME);
    Lift();
    EXPECT_FALSE(Hud()->IsGarbageActive());
    EXPECT_FALSE(Tray()->IsHidden());
    OpenTab(eTray::TOY);
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::TOY) << "its tabs are back, too";
    // The tile is empty and so is the list of laid pieces, so the piece is gone and not merely
    // moved elsewhere.
    EXPECT_EQ(IdAt(3, 2), "None");
    EXPECT_TRUE(Layout()->SnapGridObjects().empty());
}

TEST_F(BuildingControlsTest, WhatIsBroughtBackIntoTheTrayReplacesNothingBehindIt)
{
    Open("Showcase1");
    OpenTab(eTray::TRACK);
    Ear ear;
    // Takes a track out of the tray, lifts it by 90 and lets go in the given column, just 10 above
    // the height of its slot and so still over the tray. The fall must be heard and nothing may
    // stay in the hand.
    const auto bringBack = [&](float column)
    {
        const Vector2 slot = Find("StraightVertical");
        ear.Take();
        Press(slot);
        Move(slot + Vector2{0, 90});
        Move({column, slot.y + 10});
        Lift();
        RunFor(2);
        EXPECT_TRUE(ear.Hears("TileFall"));
        EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 0);
    };
    bringBack(640);
    // Two fingers bring the board nearer, until its first row is behind the tray.
    Press({560, 690}, 1);
    Press({720, 690}, 2);
    // Twenty steps of 20 for each finger, from 160 apart to 960 apart.
    for (float way = 20; way <= 400; way += 20)
    {
        Input::MoveFinger(1, {560 - way, 690});
        Move({720 + way, 690}, 2);
    }
    Lift(1);
    Lift(2);
    const Ref<Tile> behind = TileAt(5, 0);
    // Makes sure that the tile really lies behind the tray. Otherwise the second drop would not
    // test what could go wrong.
    ASSERT_LT(OnScreen(behind->Owner()->Position()).y, 136);
    const Ref<GridObject> track = behind->SnappedObject();
    bringBack(OnScreen(behind->Owner()->Position()).x);
    EXPECT_EQ(behind->SnappedObject(), track);
    // Two empty references would be equal as well, so there must have been a track to begin with.
    EXPECT_TRUE(track);
}

TEST_F(BuildingControlsTest, ACardThatTakesAPieceOutOfTheHandLeavesTheShow)
{
    Open("Showcase1");
    const auto pieces = Layout()->SnapGridObjects();
    const auto track = std::ranges::find(pieces, "StraightHorizontal", &GridObject::ObjectID);
    const Vector2 place = OnScreen((*track)->Owner()->Position());
    Press(place);
    // Carried up to 60 in four steps, far enough for the piece to count as dragged.
    for (int i = 1; i <= 4; ++i)
        Move(place + Vector2{0, 15.0f * float(i)});
    ASSERT_TRUE((*track)->IsDragged());
    // The card comes while the finger is still down. It ends the drag, and the lift that follows
    // finds nothing in the hand.
    GenericFunctions::ShowMessageBox("A card", false, false);
    RunFor(1);
    Lift();
    Touch("key BACK\nwait 1");
    EXPECT_TRUE(FindOnScreen("ShowPlace/Panel/Key"));
}

// Tabs and engines are at the edges, where hands hold the tablet.
TEST_F(BuildingControlsTest, AThumbOnAKeyLeavesItToTheOtherHand)
{
    Open("Showcase1");
    // Finger 1 rests at the very edge while another one taps the same tab further in. The same is
    // done on the left with the engine's key, at 6 and at 45, after the first thumb has been
    // lifted.
    Touch("down 1 1274 338\nwait 0.3\ntap 1236 338\nwait 1.5");
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::TOY);
    Touch("up 1\ndown 1 6 442\nwait 0.3\ntap 45 442\nwait 3.5");
    EXPECT_EQ(Hud()->GameMode(), eGameMode::NAVIGATION_MODE);
    Touch("up 1");
}

TEST_F(BuildingControlsTest, ATabThatTakesTheBrushAwayLeavesTheRoom)
{
    Open("Showcase1");
    OpenTab(eTray::TERRAIN);
    // The first tap picks something from the tray, and the finger that follows paints with it. It
    // isn't lifted, so the brush is still at work when the other tab is tapped.
    Touch("tap 460 64\nwait 1\ndown 1 640 500\nwait 0.1\nmove 1 660 500\nwait 0.1");
    const auto isHeard = [] { return AudioManager::Instance()->IsLoopingSFXPlaying(GridPainter::PAINTER_SFX_LOOP_TAG); };
    EXPECT_TRUE(isHeard());
    Touch("tap Tracks/Panel/Tab\nwait 1");
    EXPECT_FALSE(isHeard()) << "the finger still rests there";
    // The late lift of the painting finger must neither bring the old tray back nor take the
    // room's key away.
    Touch("up 1\nwait 1");
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::TRACK);
    EXPECT_TRUE(FindOnScreen("Activation/Key"));
}

TEST_F(BuildingControlsTest, TheRoomAndTheWayHomeAreOpenWhileTheHandShowsHowToPaint)
{
    Open("Showcase1");
    // Marked as seen, so that no warning comes between the key and the room.
    SaveManager::Instance()->Save(GameConstants::HAS_SEEN_AR_SECURITY_WARNING, true);
    OpenTab(eTray::TERRAIN);
    // No finger is on the screen whenever this is asked, so any painting is the hand's own.
    const auto isShown = [] { return ToolProvider::GetGridPainter()->IsPainting(); };
    // A gear that comes just then hides the key for a while.
    ASSERT_TRUE(RunUntil(isShown, 1000));
    // Both events are raised without a real gear, first for its coming and then for its arrival.
    // The second must undo what the first has hidden, and the showing must go on through both.
    Layout()->GetGearSpawner()->m_OnGearSpawn.Raise();
    Layout()->GetGearSpawner()->m_OnGearSpawned.Raise();
    Run(10);
    ASSERT_TRUE(isShown());
    Touch("tap Activation/Key\nwait 2");
    EXPECT_EQ(Hud()->GameMode(), eGameMode::AR_MODE);
    Touch("key BACK\nwait 2");
    // Back from the room, the hand has to show again before the way home is tried, or that tap
    // would test an ordinary board.
    ASSERT_TRUE(RunUntil(isShown, 1000));
    Touch("tap Return/Key");
    WaitForView("MAIN_MENU");
}

TEST_F(BuildingControlsTest, AGearThatIsFoundDuringTheShowLeavesNoKeys)
{
    Open("Showcase1");
    Go();
    Touch("tap ShowPlace/Panel/Key\nwait 3");
    ASSERT_EQ(Hud()->GameMode(), eGameMode::SHOW_CASE_MODE);
    CollectGear();
    RunFor(2);
    EXPECT_EQ(Hud()->GameMode(), eGameMode::SHOW_CASE_MODE);
    // These keys belong to building, and the end of the collecting must not bring them back into
    // the show.
    for (const char* const key : {"Return/Key", "Activation/Key", "Engine1/Whole/Key"})
        EXPECT_FALSE(FindOnScreen(key)) << key;
    // The show's own key is there, so the others are missing by themselves and not because
    // everything is hidden.
    EXPECT_TRUE(FindOnScreen("Photo/Key"));
}

TEST_F(BuildingControlsTest, StarsBurstOutOfAFoundGearAndOutOfItsCup)
{
    Open("Showcase1");
    Go();
    const Vector3 engine = Trains()->TrainsOnTrack().front()->Owner()->Position();
    Layout()->GetGearSpawner()->SpawnGearAtTile(Layout()->GetGridHandler()->GetTileFromWorldPosition(engine)->TileIndex());
    // Measured by the gear, which is about a unit wide.
    const auto reachOutOf = [](Ref<SceneObject> gear)
    { return [stars = gear->Child("Shine")->Get<ParticleSystem>()] { return stars->LocalBounds().Size().x > 1.5f; }; };
    // The stars are looked up once, and the returned check then measures them in each step. The
    // gear's own burst comes first and the one from the cup follows it, so they are awaited in
    // that order.
    EXPECT_TRUE(RunUntil(reachOutOf(Layout()->GetGearSpawner()->GearForAnim()), 400));
    EXPECT_TRUE(RunUntil(reachOutOf(Hud()->GetGearPanel()->Owner())));
}

TEST_F(BuildingControlsTest, WhatWasWonPopsUpInItsTrayAndShinesUntilItIsTried)
{
    // Saved as unlocked before the board opens, so that the tray is filled with it.
    GenericFunctions::SaveUnlockedItem("FoundryVertical");
    Open();
    const Ref<SceneObject> prize = m_World->Create("Prize");
    Hud()->PopPayoffItem("FoundryVertical", prize);
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::STUNT);
    // The tutorial's next step may fill the tray anew.
    Tray()->ChangeTrayForSkin(eTray::STUNT);
    Run(2);
    // Looked up only after the tray has been filled anew, because the item from before may be
    // gone.
    const Ref<SceneObject> lights = Item("FoundryVertical")->GetNewItemEffect()->NewItemEffectContainer();
    EXPECT_FALSE(lights->IsActive());
    EXPECT_EQ(Item("FoundryVertical")->IconSprite()->Alpha(), 0) << "nothing is there yet";
    EXPECT_TRUE(RunUntil([&] { return !prize; })) << "it flies there";
    // The prize has arrived, and these steps leave time for the icon to pop up and the lights to
    // go on.
    Run(40);
    const Ref<PemboSprite> icon = Item("FoundryVertical")->IconSprite();
    EXPECT_EQ(icon->Alpha(), 1);
    EXPECT_GE(icon->Owner()->LocalScale().x, 1);
    EXPECT_TRUE(lights->IsActive());
    // Kept for the toys below, whose lights must stand at the same height.
    const float height = lights->Position().y;

    // It has no place in the tray.
    const Ref<SceneObject> other = m_World->Create("Prize");
    Hud()->PopPayoffItem("PineTree", other);
    Run(2);
    // Without a slot to fly to, the prize has to vanish within two steps instead of hanging there.
    EXPECT_FALSE(other);

    // Toys are lifted on phones. As high up, their lights would be seen during rides.
    Tray()->ChangeTrayForSkin(eTray::TOY);
    Run(2);
    for (const Ref<ScrollDataItem>& toy : Items()->GetScrollData()->ComponentList())
        EXPECT_EQ(Cast<BuilderScrollDataItem>(toy)->GetNewItemEffect()->NewItemEffectContainer()->Position().y, height) << toy->ItemId();
}

TEST_F(BuildingControlsTest, TheBagBesideTheGearsIsSeenWhole)
{
    Open("Showcase1");
    Hud()->GetGearPanel()->SlideIn();
    RunFor(1);
    const Ref<Camera> eye = CameraManager::Instance()->GUICamera();
    int parts = 0;
    // The counter goes up inside the condition, so it counts just the parts that are measured. The
    // glow is left out, and the upper edge of the screen is 1 in the viewport.
    for (const Ref<MeshRenderer>& part : Hud()->GetGearPanel()->GetBag()->Owner()->GetAllBelow<MeshRenderer>())
        if (part->SharedMesh() && part->Owner()->Name() != "Glow" && ++parts)
            EXPECT_LT(eye->WorldToViewport(part->WorldBounds().m_Max).y, 1) << part->Owner()->Name();
    // With no part found, the loop would pass without having looked at anything.
    EXPECT_GT(parts, 0);
}

TEST_F(BuildingControlsTest, TheBoardIsDimmedAndLitAgain)
{
    Open();
    const Ref<Renderer> shade = Hud()->Owner()->Child("Shade")->Get<Renderer>();
    EXPECT_FALSE(shade->IsEnabled());
    Hud()->FadeIn();
    RunFor(1.6f);
    // Half dark is the goal of the fade, reached within 1.6 seconds.
    EXPECT_NEAR(shade->OwnMaterial()->GetColour().a, 0.5f, 0.01f);
    Hud()->FadeOut();
    RunFor(1);
    // One second into the way back the shade is still fading, so it has to be drawn. After 2.1
    // seconds it is switched off altogether and not just left clear.
    EXPECT_TRUE(shade->IsEnabled());
    RunFor(1.1f);
    EXPECT_FALSE(shade->IsEnabled());
}
}
