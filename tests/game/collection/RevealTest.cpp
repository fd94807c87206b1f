/*
 * Follows a prize from the bag through its showcase to its place on the shelf, and checks the
 * showcases, the reveal of a completed booklet and the ways out of the screen. A typical run
 * chooses the prize, opens the collection, taps the bag open, closes the showcase with the back
 * key and waits until the shelf item is unlocked. The prize, the shown view and the showcases are
 * held by shared managers, so the order of these calls matters. Animations take frames, which is
 * why the tests run some or wait for a condition, and a wait that runs out gives false.
 */
#include "audio/AudioManager.h"
#include "audio/VoiceoverManager.h"
#include "core/extensions/EnumExtensions.h"
#include "core/touch/TouchManager.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/hints/TapHint.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/collection/showcases/CollectionTrackAndStuntsShowcase.h"
#include "game/collection/showcases/CollectionTrainShowcase.h"
#include "game/menu/booklets/BookletPayoffView.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "tests/game/collection/CollectionTest.h"
#include "tests/support/Ear.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/sprites/PemboSprite.h"

#include <gmock/gmock.h>

namespace game
{
class RevealTest : public CollectionTest
{
protected:
    // What the next bag holds, as the game decides it.
    static std::string NextPrize()
    {
        const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
        // With true the choice stays in the manager, where the collection finds it. So this comes
        // before Open.
        EXPECT_TRUE(items->FindNextWinnableObject(true));
        return items->WinnableItem();
    }
    static Ref<UIButton> BackButton(const Ref<Collection>& collection) { return collection->Owner()->Child("Edge/Back")->Get<UIButton>(); }
    void CloseShowcase()
    {
        // The showcase begins only after the bag has burst, so it has to be waited for. It then
        // gets 25 frames to come in before the key closes it, and it must be over when Touch
        // returns.
        EXPECT_TRUE(RunUntil([] { return ShowcaseManager::Instance()->IsShowcasing(); }));
        Run(25);
        Touch("key BACK");
        EXPECT_FALSE(ShowcaseManager::Instance()->IsShowcasing());
    }
};

TEST_F(RevealTest, APrizeFliesToItsShelfAndTheChildGoesBackToTheGame)
{
    const std::string prize = NextPrize();
    const Ref<Collection> collection = Open(GameConstants::GAME_SCENE_KEY);
    const Ref<ShelfItem> place = collection->ShelfTrayController()->GetShelfItemWithRewardedObjectName(prize);
    // The prize is saved as soon as the collection opens, while the shelf shows it as locked until
    // it has landed.
    EXPECT_TRUE(place->IsItemLocked()) << "it is still in the bag";
    EXPECT_TRUE(GenericFunctions::IsItemRewarded(prize)) << "but nothing can take it away any more";
    EXPECT_FALSE(BackButton(collection)->Owner()->IsActive());
    const Ref<AudioManager> sounds = AudioManager::Instance();
    EXPECT_TRUE(sounds->IsMusicStaying("RT_Bag_Opening_Payoff"));

    std::set<std::string> said;
    // Listens before the bag is opened, or the line could be missed. The set keeps each name, so a
    // line that is already over still counts.
    VoiceoverManager::VoiceoverStarted().Add(collection, [&](const ManagedVoiceover& line) { said.insert(line.Resource()->Name()); });
    OpenBag(ActivePayoff(collection));
    EXPECT_TRUE(RunUntil([&] { return said.contains(VOController::GetGridObjectVOName(prize)); })) << "its name";
    CloseShowcase();
    EXPECT_TRUE(RunUntil([&] { return !place->IsItemLocked(); }));
    EXPECT_TRUE(RunUntil([&] { return BackButton(collection)->Owner()->IsActive(); }));
    // A value strictly between 0 and 1 shows that the change has begun and isn't finished. Exactly
    // 0 or 1 would mean a jump.
    const float shadow = place->IconSprite()->GetMeshRenderer()->OwnMaterial()->GetNumber("_Locked");
    EXPECT_TRUE(shadow > 0 && shadow < 1) << "it goes on coming out of the shadows: " << shadow;
    EXPECT_TRUE(sounds->IsMusicStaying("RT_Main_Menu"));
    // A bag that wasn't won yet would give the same prize again, so a different one shows that the
    // progress was made.
    EXPECT_NE(NextPrize(), prize);
    const Ref<ShelfScrollItemController> shelves = collection->ShelfTrayController();
    const Ref<ScrollDataItem> shelf = shelves->GetSelectedComponent();
    // The second of waiting lets the shelves come to rest before the selected one is compared.
    Touch("drag 640 500 to 640 200 in 0.2\nwait 1");
    EXPECT_NE(shelves->GetSelectedComponent(), shelf) << "the child may look at the others";
    // A ring closes in on the key, which rocks and stands still again until the next time.
    const Ref<SceneObject> ring = collection->Owner()->Child("Edge/Hint");
    EXPECT_TRUE(RunUntil([&] { return ring->IsActive(); }, 600));
    const auto width = [](const Ref<SceneObject>& thing) { return thing->GetBelow<Renderer>(true)->WorldBounds().Size().x; };
    // Measured in the moment the ring appears, while it is still wide.
    EXPECT_GT(width(ring), 2 * width(BackButton(collection)->Owner())) << "it comes from all around";
    RunFor(4);
    EXPECT_FALSE(Tweens::IsPlaying(BackButton(collection)->Owner()));
    place->Tap();
    // Here the wait has to run out: for 400 frames no ring may appear while the showcase covers
    // the key.
    EXPECT_FALSE(RunUntil([&] { return ring->IsActive(); }, 400)) << "the key is covered by another";
    CloseShowcase();
    EXPECT_TRUE(RunUntil([&] { return ring->IsActive(); }));
    Touch("key BACK");
    EXPECT_TRUE(RunUntil([] { return ShownView() == GameConstants::GAME_SCENE_KEY; }));
    EXPECT_FALSE(sounds->IsMusicStaying("RT_Main_Menu")) << "the trains are heard there";
}

// Which takes its place in the next moment.
TEST_F(RevealTest, APrizeLandsOnItsPicture)
{
    for (const char* const prize : {"ChuffoClassic", "BakeryVertical", "GrassMountain", "Cottage3", "FireHoopJump"})
    {
        // Each prize gets a new game, so what the constructor prepared has to be saved and loaded
        // again before the collection opens.
        StartAnew();
        SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
        WinnableObjectManager::Instance()->LoadWinnableItems();
        const Ref<Collection> collection = OpenWith(prize);
        const Ref<ShelfItem> place = collection->ShelfTrayController()->GetShelfItemWithRewardedObjectName(prize);
        const Ref<Payoff> payoff = ActivePayoff(collection);
        OpenBag(payoff);
        CloseShowcase();
        EXPECT_TRUE(RunUntil([&] { return !place->IsItemLocked(); }));
        // Built from the single vertices in the world, because a box around the turned box of a
        // part can be larger than the part itself. The small tolerances below need the real
        // outline.
        Bounds seen;
        for (const Ref<MeshRenderer>& part : payoff->ShowcasedObject()->GetAllBelow<MeshRenderer>())
            if (part->IsEnabled() && part->SharedMesh())
                for (const sVertex& vertex : part->SharedMesh()->Vertices())
                    seen.Add(part->Owner()->ToWorld(vertex.m_Position));
        // It is as wide as the picture, but for its clear edges, and stands at its foot.
        const Bounds picture = place->IconSprite()->GetMeshRenderer()->WorldBounds();
        EXPECT_NEAR(seen.Centre().x, picture.Centre().x, 2) << prize;
        // A picture 220 wide asks for a thing between 195 and 205 wide. In the same way a picture
        // whose foot is at -100 asks for a lowest point between -95 and -91.
        EXPECT_NEAR(seen.Size().x, picture.Size().x - 20, 5) << prize;
        EXPECT_NEAR(seen.m_Min.y, picture.m_Min.y + 7, 2) << prize;
        // The rays behind it have turned around their middle.
        EXPECT_NEAR(collection->Owner()->Child("GodLight/Burst")->Position().x, picture.Centre().x, 2) << prize;
    }
}

TEST_F(RevealTest, TheMusicGoesOnUntilTheBagOpens)
{
    NextPrize();
    const Ref<Payoff> payoff = ActivePayoff(Open(GameConstants::GAME_SCENE_KEY));
    for (int tap = 1; tap <= Bag::TOTAL_TAP; ++tap)
    {
        Run(12);
        // Asked before each tap, the last one included, so the music must hold until the tap that
        // opens the bag. After that it has 30 frames to fall silent.
        EXPECT_TRUE(AudioManager::Instance()->IsMusicStaying("RT_Bag_Opening_Payoff")) << tap;
        payoff->GetBag()->SimulateTap();
    }
    EXPECT_TRUE(RunUntil([] { return !AudioManager::Instance()->IsPlayingMusic(); }, 30));
}

TEST_F(RevealTest, OneHandHoldsTheTabletWhileTheOtherOpensTheBag)
{
    NextPrize();
    const Ref<Payoff> payoff = ActivePayoff(Open(GameConstants::GAME_SCENE_KEY));
    Run(12);
    // Finger 2 goes down near the left edge and is never lifted, so each tap after it is a second
    // touch. A bag that listened to a single finger would stay closed.
    Touch("down 2 20 300");
    for (int tap = 1; tap <= Bag::TOTAL_TAP; ++tap)
        Touch("tap 640 360\nwait 3");
    EXPECT_TRUE(payoff->GetBag()->IsOpened());
}

TEST_F(RevealTest, AHandShowsWhoeverWaitsHowToOpenTheBag)
{
    NextPrize();
    const Ref<Payoff> payoff = ActivePayoff(Open(GameConstants::GAME_SCENE_KEY));
    const auto isShown = [&]
    {
        // The hint may not exist at all, which counts as not shown.
        const Ref<TapHint> hint = payoff->Owner()->GetBelow<TapHint>();
        return hint && hint->IsStarted();
    };
    EXPECT_TRUE(RunUntil(isShown, 60));
    EXPECT_EQ(VOController::CurrentVoiceOver(), "HINT_SURPRISE_PACK_1");
    payoff->GetBag()->SimulateTap();
    // One frame after the tap both the hand and its spoken line must have stopped.
    Run(1);
    EXPECT_FALSE(isShown());
    EXPECT_FALSE(VOController::IsPlaying());
}

TEST_F(RevealTest, LeavingInTheMiddleOfTheFlightLosesNothing)
{
    const std::string prize = NextPrize();
    Ref<Collection> collection = Open(GameConstants::GAME_SCENE_KEY);
    OpenBag(ActivePayoff(collection));
    CloseShowcase();
    // It is still on its way.
    RunUntil([&] { return !ActivePayoff(collection); }, 25);
    // The wait before this ends when the bag has gone or after 25 frames. Its result isn't
    // checked, since any moment of the flight will do.
    Touch("key BACK");
    EXPECT_TRUE(RunUntil([] { return ShownView() == GameConstants::GAME_SCENE_KEY; }));
    // Gives whatever was left of the flight the time to end. A landing that still ran could change
    // the view that is shown now.
    Run(60);
    EXPECT_EQ(ShownView(), GameConstants::GAME_SCENE_KEY) << "the landing reached into the next screen";

    EXPECT_TRUE(GenericFunctions::IsItemRewarded(prize));
    EXPECT_NE(NextPrize(), prize);
    // NextPrize has just put another prize into the bag. Without emptying it this would be no
    // plain visit, and the collection would open with that bag.
    WinnableObjectManager::Instance()->SetWinnableItem({});
    collection = Open();
    EXPECT_FALSE(collection->ShelfTrayController()->GetShelfItemWithRewardedObjectName(prize)->IsItemLocked());
}

TEST_F(RevealTest, ThingsJumpOutUntilTheyFillThePictureAlsoWhenTheLastOneWasClosedAtOnce)
{
    const Ref<Collection> collection = Open();
    const Ref<CollectionTrackAndStuntsShowcase> tracks = ShowcaseManager::Instance()->TrackShowcase();
    const Ref<Camera> camera = collection->Owner()->Child("Showcases/Board/Camera")->Get<Camera>();
    const float angle = camera->FieldOfView();
    // 3 frames close the thing in the middle of its jump, and 20 let it end. The second round
    // follows the interrupted one, so a camera left halfway would show in the final angle.
    for (const int frames : {3, 20})
    {
        tracks->ShowcaseTrackOrStunt("WindmillVertical", false, false);
        // The wide angle makes the thing look small at first. It jumps out while the angle narrows
        // to the usual one.
        EXPECT_GT(camera->FieldOfView(), 2 * angle);
        Run(frames);
        tracks->StopShowcase();
    }
    EXPECT_FLOAT_EQ(camera->FieldOfView(), angle);

    const Ref<CollectionTrainShowcase> trains = ShowcaseManager::Instance()->TrainShowcase();
    trains->ShowcaseTrain("CHUFFO_CLASSIC", false, false);
    const Ref<SceneObject> engine = trains->Owner()->GetBelow<GridObjectVehicle>(true)->Owner();
    // An engine grows by its own scale, from below 100 to 800, and not by the angle of a camera.
    EXPECT_LT(engine->LocalScale().x, 100);
    Run(20);
    EXPECT_FLOAT_EQ(engine->LocalScale().x, 800);
    EXPECT_EQ(engine->LocalPosition(), Vector3());
}

TEST_F(RevealTest, StuntsAreShownWithAnEngineButNotPlainRampsWhichWouldThrowItOff)
{
    Open();
    const Ref<CollectionTrackAndStuntsShowcase> stage = ShowcaseManager::Instance()->TrackShowcase();
    stage->ShowcaseTrackOrStunt("FunHouse", false, false);
    EXPECT_TRUE(stage->IsShowcasing());
    stage->StopShowcase();
    stage->ShowcaseTrackOrStunt("StandardRampTop", false, false);
    EXPECT_FALSE(stage->IsShowcasing());
    // The refusal leaves one message, while FunHouse, which was shown before, leaves none.
    EXPECT_EQ(TakeLogged().size(), 1u);
}

// Its track ends at buffers, which hear of every rail that is taken away.
TEST_F(RevealTest, TheCollectionIsLeftWhileARampIsShown)
{
    Open();
    ShowcaseManager::Instance()->TrackShowcase()->ShowcaseTrackOrStunt("CliffJumpLeft", false, false);
    Run(30);
    // The showcase isn't stopped first, so its track is taken down together with the view.
    FlowManager::Instance()->TriggerAction(GameConstants::GO_TO_GAME_SCENE);
    EXPECT_TRUE(RunUntil([] { return ShownView() == GameConstants::GAME_SCENE_KEY; }));
}

TEST_F(RevealTest, WhatAFingerHasSpunSoonTurnsSlowlyAgain)
{
    Open();
    const Ref<CollectionTrainShowcase> showcase = ShowcaseManager::Instance()->TrainShowcase();
    showcase->ShowcaseTrain("CHUFFO_CLASSIC", false, false);
    Run(30);
    Touch("drag 400 300 to 850 300 in 0.2");
    // Enough frames for the swing of the drag to die down, so that only the slow turning should be
    // left.
    Run(80);
    const Ref<SceneObject> engine = showcase->Owner()->GetBelow<GridObjectVehicle>(true)->Owner();
    for (int i = 0; i < 5; ++i)
    {
        const Vector3 before = engine->Forward();
        Run(1);
        // For small turns the distance between two directions is about the angle in radians, so
        // the limits of 0.01 and 0.1 stand for roughly 0.6 and 5.7 degrees a frame.
        const float turn = Vector3::Distance(before, engine->Forward());
        EXPECT_GT(turn, 0.01f) << "it stands still as if it was held";
        EXPECT_LT(turn, 0.1f) << "it still whirls";
    }
}

TEST_F(RevealTest, WhatIsSpunTurnsAsFarOnASlowDevice)
{
    Open();
    const Ref<CollectionTrainShowcase> showcase = ShowcaseManager::Instance()->TrainShowcase();
    const auto spin = [&](int framesPerSecond)
    {
        showcase->ShowcaseTrain("CHUFFO_CLASSIC", false, false);
        // Lets the engine finish jumping out before the finger touches it.
        RunFor(1.5f);
        const Ref<SceneObject> engine = showcase->Owner()->GetBelow<GridObjectVehicle>(true)->Owner();
        float turn = 0;
        Input::PressFinger(0, {400, 300});
        // A fifth of a second under the finger, and one that it coasts.
        for (int frame = 0; frame < framesPerSecond * 6 / 5; ++frame)
        {
            // At 60 frames a second the finger moves for 12 frames and the engine coasts for 60,
            // at 20 it is 4 and 20. Both times the finger ends at 800: 400 + 2000 * 12 / 60 and
            // 400 + 2000 * 4 / 20.
            const Vector3 before = engine->Forward();
            Run(1, 1.0f / float(framesPerSecond));
            // Added up frame by frame, because the angle between two directions is never more than
            // 180 degrees and over 200 are expected in all.
            turn += Vector3::Angle(before, engine->Forward());
            if (frame < framesPerSecond / 5)
                Input::MoveFinger(0, {400 + 2000.0f * float(frame + 1) / float(framesPerSecond), 300});
            else
                Input::LiftFinger(0);
        }
        showcase->StopShowcase();
        return turn;
    };
    const float fast = spin(60);
    EXPECT_GT(fast, 200);
    // A tenth of difference is allowed: if the fast device turns it by 300 degrees, the slow one
    // may give 270 to 330.
    EXPECT_NEAR(spin(20), fast, 0.1f * fast);
}

// Closed under a finger, which is lifted later.
TEST_F(RevealTest, TheNextThingTurnsSlowlyHoweverTheLastOneWasTurned)
{
    // With a track it is the camera that goes around, so its direction is measured and not that of
    // the thing.
    const Ref<SceneObject> camera = Open()->Owner()->Child("Showcases/Board/Camera");
    const Ref<CollectionTrackAndStuntsShowcase> tracks = ShowcaseManager::Instance()->TrackShowcase();
    // Each round measures the slow turning before it touches anything, so it sees what the round
    // before has left behind. The third one is there to follow the showcase that was closed under
    // the finger.
    for (const bool isHeld : {false, true, false})
    {
        tracks->ShowcaseTrackOrStunt("WindmillVertical", false, false);
        Run(40);
        const Vector3 before = camera->Forward();
        Run(1);
        const float turn = Vector3::Distance(before, camera->Forward());
        EXPECT_TRUE(turn > 0.01f && turn < 0.1f) << turn;
        // The finger is still moving when the showcase closes, first by 60 and then by 80. When it
        // is held, it is lifted only after the back key.
        Touch("down 1 500 300\nwait 0.1\nmove 1 560 300\nwait 0.1\nmove 1 640 300" + std::string(isHeld ? "" : "\nup 1") +
              "\nkey BACK\nwait 0.1" + (isHeld ? "\nup 1" : ""));
        EXPECT_FALSE(tracks->IsShowcasing());
        Run(10);
    }
}

TEST_F(RevealTest, OnePressOfTheBackKeyOpensTheBag)
{
    NextPrize();
    const Ref<Collection> collection = Open(GameConstants::GAME_SCENE_KEY);
    const Ref<Payoff> payoff = ActivePayoff(collection);
    Touch("key BACK");
    EXPECT_FALSE(TouchManager::IsHandlingTouches());
    EXPECT_TRUE(RunUntil([&] { return payoff->GetBag()->IsOpened(); }, 60));
    // CloseShowcase presses the key once more, so touches have to be handled again by then.
    EXPECT_TRUE(RunUntil([&] { return TouchManager::IsHandlingTouches(); }, 40));
    CloseShowcase();
    // The key that closes the showcase must not leave the collection as well.
    EXPECT_EQ(ShownView(), GameConstants::COLLECTION_SCENE_KEY);
}

TEST_F(RevealTest, ThePieceThatCompletesABookletShowsItAndTheMenuDoesNotRevealItAgain)
{
    const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
    // All but the last that it needs.
    NextPrize();
    // The first prize had to be chosen before this, because a manager that has chosen nothing yet
    // may have no blueprint to name.
    const std::string id = items->NextBlueprintToUnlock();
    const auto needs = Global::Blueprints::BlueprintsRequirements(id);
    for (const char* const need : needs.first(needs.size() - 1))
        GenericFunctions::SaveUnlockedItem(EnumToAssetName(need));
    // The prize chosen first may be among those just saved, so the manager has to pass over what
    // is won and come to the one that is left.
    const std::string prize = NextPrize();
    EXPECT_EQ(prize, EnumToAssetName(needs.back()));

    const Ref<Collection> collection = Open(GameConstants::MAIN_MENU_SCENE_KEY);
    Ref<ShelfBookletItem> booklet;
    for (const Ref<ShelfItem>& item : AllItems(collection))
        if (const Ref<ShelfBookletItem> one = Cast<ShelfBookletItem>(item); one && one->BlueprintID() == id)
            booklet = one;
    // The prize is already saved, so all the needs are met, but the shelf must not give it away
    // before the reveal.
    EXPECT_TRUE(booklet->IsItemLocked()) << "the child doesn't know of it yet";
    OpenBag(ActivePayoff(collection));
    CloseShowcase();
    // It waits for a card that has come in between.
    FlowManager::Instance()->TriggerAction("GO_TO_CARD");
    // Five seconds in which the booklet could push itself over the card if it didn't wait.
    RunFor(5);
    EXPECT_EQ(ShownView(), "CARD");
    FlowManager::Instance()->TriggerAction("CLOSE");
    EXPECT_TRUE(RunUntil([] { return ShownView() == GameConstants::BOOKLET_PAYOFF_SCENE_KEY; }));
    // Nobody closes the booklet here. It goes by itself within 400 frames and has to give back the
    // key and the touches.
    EXPECT_TRUE(RunUntil([] { return ShownView() == GameConstants::COLLECTION_SCENE_KEY; }, 400));
    EXPECT_FALSE(booklet->IsItemLocked());
    EXPECT_TRUE(BackButton(collection)->Owner()->IsActive());
    EXPECT_TRUE(TouchManager::IsHandlingTouches());

    Touch("key BACK");
    EXPECT_TRUE(RunUntil([] { return ShownView() == GameConstants::MAIN_MENU_SCENE_KEY; }));
    // Leaving empties the bag, so the next visit doesn't begin with the same prize.
    EXPECT_EQ(items->WinnableItem(), "");
}

TEST_F(RevealTest, AnEarlyBackKeyClosesTheNewBookletOnce)
{
    Open();
    FlowManager::Instance()->TriggerAction(GameConstants::GO_TO_BOOKLET_PAYOFF);
    EXPECT_TRUE(RunUntil([] { return ShownView() == GameConstants::BOOKLET_PAYOFF_SCENE_KEY; }));
    Run(45);
    Touch("key BACK");
    // The first press closes the booklet. The second must not reach the collection below and close
    // that too.
    Touch("key BACK");
    EXPECT_TRUE(RunUntil([] { return ShownView() == GameConstants::COLLECTION_SCENE_KEY; }, 60));
    // Long enough for a closing of its own that the booklet may still have planned. If that came
    // as well, it would close the next view.
    Run(150);
    EXPECT_EQ(ShownView(), GameConstants::COLLECTION_SCENE_KEY);
    EXPECT_TRUE(TouchManager::IsHandlingTouches());
}

TEST_F(RevealTest, ANewBookletGoesAlsoWhenACardLiesAboveIt)
{
    Open();
    FlowManager::Instance()->TriggerAction(GameConstants::GO_TO_BOOKLET_PAYOFF);
    EXPECT_TRUE(RunUntil([] { return ShownView() == GameConstants::BOOKLET_PAYOFF_SCENE_KEY; }));
    FlowManager::Instance()->TriggerAction("GO_TO_CARD");
    EXPECT_TRUE(RunUntil([] { return ShownView() == "CARD"; }));
    // The time in which the booklet would have gone by itself runs out under the card, which must
    // not be closed in its place.
    RunFor(12);
    EXPECT_EQ(ShownView(), "CARD") << "it goes only when somebody closes it";
    FlowManager::Instance()->TriggerAction("CLOSE");
    // Once the card has gone, the booklet follows without a touch.
    EXPECT_TRUE(RunUntil([] { return ShownView() == GameConstants::COLLECTION_SCENE_KEY; }));
}

TEST_F(RevealTest, WhatNobodyKnowsHowToShowStillEnds)
{
    // Set by hand, because the manager itself would only choose from its lists.
    WinnableObjectManager::Instance()->SetWinnableItem("Mystery");
    WinnableObjectManager::Instance()->SetRewardType(eRewardType::TOY_TRACK);
    const Ref<Collection> collection = Open(GameConstants::GAME_SCENE_KEY);
    OpenBag(ActivePayoff(collection));
    // No showcase is closed here, since there is none. The way out has to appear all the same, or
    // the child would be stuck.
    EXPECT_TRUE(RunUntil([&] { return BackButton(collection)->Owner()->IsActive(); }));
    EXPECT_THAT(TakeLogged(), testing::Contains(testing::HasSubstr("Could not find object type (Stunt, Track, Toy) for item : Mystery")));
}

TEST_F(RevealTest, AnEngineRunsThroughEveryStuntThatIsShown)
{
    const Ref<Collection> collection = Open();
    for (const Ref<ShelfItem>& item : AllItems(collection))
    {
        if (!Cast<ShelfStuntsItem>(item))
            continue;
        ShowcaseManager::Instance()->StuntShowcase()->ShowcaseTrackOrStunt(item->ItemName(), false, false);
        const Ref<TrainController> trains = ToolProvider::GetCurrentBuilderMode()->GetTrainController();
        // Without a train this gives the same position each time. The distance is then 0, so an
        // engine that got lost fails the check below.
        const auto place = [&]
        { return trains->TrainsOnTrack().empty() ? Vector3() : trains->TrainsOnTrack().front()->Owner()->Position(); };
        Vector3 last;
        for (int i = 0; i < 8; ++i)
        {
            Run(12);
            // An engine that is held may stand still. Any other must move by more than 0.1 within
            // 12 frames, eight times in a row.
            const bool isHeld = !trains->TrainsOnTrack().empty() && trains->TrainsOnTrack().front()->IsHeld();
            EXPECT_TRUE(isHeld || Vector3::Distance(place(), last) > 0.1f) << item->ItemName();
            last = place();
        }
        ShowcaseManager::Instance()->StopShowcase();
        // One frame is allowed for the clearing. Trains left on the grid would otherwise be there
        // for the next stunt.
        Run(1);
        EXPECT_TRUE(trains->TrainsOnGrid().empty()) << item->ItemName();
    }
}

// As a child wins them who plays until nothing is left.
TEST_F(RevealTest, EverythingThatCanBeWonHasOnePlaceAndIsShownOnce)
{
    const Ref<Collection> collection = Open();
    const Ref<ShowcaseManager> showcases = ShowcaseManager::Instance();
    const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
    std::map<std::string, int> places;
    for (const Ref<ShelfItem>& item : AllItems(collection))
        if (!Cast<ShelfBookletItem>(item))
            ++places[item->ItemName()];

    std::set<std::string> shown;
    const auto show = [&](const std::string& prize)
    {
        // insert tells whether the name is new, so a prize that comes a second time fails here.
        EXPECT_TRUE(shown.insert(prize).second) << prize << " came twice";
        const Ref<ShelfItem> place = collection->ShelfTrayController()->GetShelfItemWithRewardedObjectName(prize);
        EXPECT_TRUE(place && places[place->ItemName()] == 1) << prize;
        // The expectation above only notes the failure, so the missing place has to be left here
        // before it is used.
        if (!place)
            return;
        GenericFunctions::SaveUnlockedItem(prize);
        items->AddUnlockedItem(prize);
        // Reads the state again, so the prize has to be saved before this or the place would stay
        // locked.
        place->SetLockedStatus();
        EXPECT_FALSE(place->IsItemLocked()) << prize;
        place->Tap();
        EXPECT_TRUE(showcases->IsShowcasing()) << prize;
        Run(2);
        showcases->StopShowcase();
        Run(1);
    };
    // Ends at the first failure, so a prize that comes again and again can't keep the loop going.
    while (items->FindNextWinnableObject(true) && !HasFailure())
    {
        show(items->WinnableItem());
        // Nobody has to be told of completed booklets here, as their prizes are shown after the
        // loop.
        items->ProgressToNextWinnableObjectIndex({});
    }
    // The prizes of the booklets.
    for (const std::string& id : Global::Blueprints::BlueprintIds())
        show(items->FindNextBlueprintReward(id));
    // Makes sure that the loop has done its work. With no prizes at all the checks inside it would
    // pass unseen.
    EXPECT_GT(shown.size(), 100u);
    EXPECT_TRUE(items->UpdateIsGameFinished());
    // Now the booklets are asked too. Whatever is still locked stands on a shelf but has no way of
    // being won.
    for (const Ref<ShelfItem>& item : AllItems(collection))
    {
        item->SetLockedStatus();
        EXPECT_FALSE(item->IsItemLocked()) << item->ItemName() << " can't be won";
    }
}

TEST_F(RevealTest, TheRideThroughAPrizeIsHeard)
{
    const Ref<Collection> collection = OpenWith("WhirlpoolTube");
    RunFor(3);
    OpenBag(ActivePayoff(collection));
    // Listens only from here on, after the bag was tapped open, so what it hears belongs to the
    // ride and not to the bag.
    Ear ear;
    RunFor(4);
    EXPECT_TRUE(ear.Take().contains("QVBX_Nav_UnderWater_LOOP"));
}
}
