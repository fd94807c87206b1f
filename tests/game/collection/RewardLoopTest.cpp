/*
 * Plays the way from collected gears through the collection and back to the board, with touches,
 * keys and direct calls, and checks what is left of the prize, the sounds, the telemetry and the
 * tray. Every test opens the same showcase, brings about one awkward moment, then lets frames pass
 * before it looks. The prize is known both to the save and to the running WinnableObjectManager,
 * so tests that need a won item set this up before they open the showcase.
 */
#include "engine/ar/Surroundings.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "game/builder/tray/NewItemEffect.h"
#include "game/catalogue/GearCount.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/collection/Collection.h"
#include "game/collection/rewards/Bag.h"
#include "game/collection/rewards/Payoff.h"
#include "game/collection/showcases/ShowcaseManager.h"
#include "game/reports/InGameTelemetry.h"
#include "tests/support/PlayTest.h"
#include "tests/support/RecordedTelemetry.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
using RewardLoopTest = PlayTest;

// Three gears, four taps, and home before the prize has landed.
TEST_F(RewardLoopTest, WhatTheBagHeldIsTheChildsWhateverItDoes)
{
    Open("Showcase1");
    for (int gear = 0; gear < 3; ++gear)
        CollectGear();
    WaitForView(GameConstants::COLLECTION_SCENE_KEY);
    // Kept as a copy, because FindNextWinnableObject below changes what WinnableItem answers, and
    // the last check compares the two.
    const std::string prize = WinnableObjectManager::Instance()->WinnableItem();

    // This press must not lead out of the collection: the wait after it still expects the showcase
    // to begin. The two later presses bring the child home.
    Touch("key BACK");
    ASSERT_TRUE(RunUntil([] { return ShowcaseManager::Instance()->IsShowcasing(); }));
    Run(30);
    Touch("key BACK");
    Run(12);
    Touch("key BACK");
    WaitForView(GameConstants::GAME_SCENE_KEY);
    EXPECT_TRUE(GenericFunctions::IsItemRewarded(prize));
    // Polled from the moment the board is back, so every link is checked first: the tray's items,
    // the prize's slot and its effect may each not be there yet.
    const auto isShiningInTray = [&]
    {
        const Ref<BuilderScrollDataItem> item = Items() ? Item(prize) : nullptr;
        return item && item->GetNewItemEffect() && item->GetNewItemEffect()->NewItemEffectContainer()->IsActive();
    };
    EXPECT_TRUE(RunUntil(isShiningInTray)) << prize;
    EXPECT_NE(SaveManager::Instance()->Load(GameConstants::NEW_ITEMS_IN_COLLECTION_KEY, ""), "") << "the collection opens at its shelf";

    // As after a new start: only what has been saved counts.
    WinnableObjectManager::Instance()->LoadWinnableItems();
    EXPECT_TRUE(GenericFunctions::IsItemRewarded(prize));
    // Chosen from what was just read back. Had the prize not been saved as won, it could be
    // offered a second time.
    WinnableObjectManager::Instance()->FindNextWinnableObject(true);
    EXPECT_NE(WinnableObjectManager::Instance()->WinnableItem(), prize);
}

TEST_F(RewardLoopTest, TheRailwayFallsSilentAlsoBelowACardThatComesUpOnTheWayToThePrize)
{
    Open("Showcase1");
    Go();
    // Used before and after the way to the collection. The first wait proves that the sound did
    // start, so the silence at the end is not that of a railway that never ran.
    const auto isHeard = []
    {
        return std::ranges::any_of(FindAll<AudioSource>(), [](const Ref<AudioSource>& sound)
                                   { return sound->IsPlaying() && sound->Clip()->Name().starts_with("QVBX_Nav"); });
    };
    ASSERT_TRUE(RunUntil(isHeard));
    FlowManager::Instance()->TriggerAction("GO_TO_DIALOG_PROMPT");
    WaitForView("DIALOG_PROMPT");
    Hud()->GoToCollection();
    WaitForView(GameConstants::COLLECTION_SCENE_KEY);
    RunFor(2);
    EXPECT_FALSE(isHeard());
}

// What happens in the collection is none of the visit's play; only what comes after gears counts as a reward.
TEST_F(RewardLoopTest, TheBagOfABookletEndsTheReportOfTheVisit)
{
    // Created before the showcase opens, so that the events of the whole visit reach it.
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    Open("Showcase1");
    AddEngine("CHUFFO_CLASSIC");
    Hud()->ActivateBag();
    WaitForView(GameConstants::COLLECTION_SCENE_KEY);
    RunFor(20);
    // The two scene calls are made by hand, and the report is read as the last event recorded.
    // Anything sent after the exit would be taken for it.
    InGameTelemetry::OnEnteredGameScene(GameConstants::COLLECTION_SCENE_KEY);
    InGameTelemetry::OnExitGameScene(GameConstants::GO_TO_MAIN_MENU);
    TelemetryParameters visit = telemetry->m_Events.back().GetParameters();
    EXPECT_EQ(visit["reward_duration"], "0");
    // With the 20 seconds spent in the collection counted in, the figure would pass 15.
    EXPECT_LT(std::stoi(visit["duration_train_play"]), 15);
}

// Where the device has no room to show, nothing else leads back to the board.
TEST_F(RewardLoopTest, TheEngineThatTheChildDroveTakesItAlongAgain)
{
    Surroundings::SetSupport(Surroundings::eSupport::NOT_CAPABLE);
    Open("Showcase1");
    // The drive before the reward. The same tap is repeated after the return and must lead into
    // navigation again.
    Touch("tap Engine1/Whole/Key\nwait 4");
    // Two gears are set and one is collected, which makes the three that the first test gathers
    // one by one.
    GearCount::Set(2);
    CollectGear();
    WaitForView(GameConstants::COLLECTION_SCENE_KEY);
    Touch("key BACK\nwait 10\nkey BACK\nwait 5\nkey BACK");
    WaitForView(GameConstants::GAME_SCENE_KEY);
    Touch("wait 5\ntap Engine1/Whole/Key\nwait 4");
    EXPECT_EQ(Hud()->GameMode(), eGameMode::NAVIGATION_MODE);
}

TEST_F(RewardLoopTest, APrizeComesIntoItsTrayWhileTheChildLooksIntoAnother)
{
    GenericFunctions::SaveUnlockedItem("Cottage3");
    WinnableObjectManager::Instance()->AddUnlockedItem("Cottage3");
    Open("Showcase1");
    Hud()->PopPayoffItem("Cottage3", {});
    // The tray is changed half a second after the prize pops up. A fade that was cut short there
    // and never finished would leave the picture below an alpha of 1.
    RunFor(0.5f);
    OpenTab(eTray::TRACK);
    RunFor(3);
    OpenTab(eTray::TOY);
    EXPECT_EQ(Item("Cottage3")->IconSprite()->Alpha(), 1);
}

// It grows out of nothing, and so would its slot, which is measured as it comes into sight.
TEST_F(RewardLoopTest, APrizeCanBePulledOutAlsoWhenTheRowIsPushedJustAsItAppears)
{
    // In a long row.
    WinnableObjectManager::Instance()->UnlockAllWinnableItems();
    WinnableObjectManager::Instance()->LoadWinnableItems();
    Open("Showcase1");
    Hud()->PopPayoffItem("Cottage3", {});
    RunFor(1.5f);
    // Out of sight, and back.
    Vector2 finger{1100, 60};
    Press(finger);
    // Each push takes a thousandth of a second, so the row travels while the prize hardly grows.
    // From 1100 down to 50 in steps of 25 are at most 42 pushes, or 0.042 seconds.
    const auto push = [&](float way)
    {
        Input::MoveFinger(0, finger += Vector2{way, 0});
        Run(1, 0.001f);
    };
    while (Slot("Cottage3") && finger.x > 50)
        push(-25);
    ASSERT_FALSE(Slot("Cottage3"));
    // Brought back only while the picture is nearly nothing, as a slot measured now by the
    // picture's size would stay too small to be hit.
    ASSERT_TRUE(RunUntil([] { return Item("Cottage3")->IconSprite()->Owner()->LocalScale().x < 0.1f; }, 1000, 0.01f));
    while (!Slot("Cottage3") && finger.x < 1100)
        push(25);
    Lift();
    RunFor(3);
    // Beside its middle.
    const Vector2 prize = Find("Cottage3") + Vector2{25, 0};
    Press(prize);
    // Five moves of 50 take the finger 250 upwards, out of the row.
    for (int i = 1; i <= 5; ++i)
        Move(prize + Vector2{0, 50.0f * float(i)});
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 1);
}

// What is pulled out leaves a copy behind, and a new prize still swings.
TEST_F(RewardLoopTest, APrizeThatIsPulledOutAsItAppearsLeavesItsPictureAsLargeAsTheOthers)
{
    GenericFunctions::SaveUnlockedItem("Cottage3");
    WinnableObjectManager::Instance()->AddUnlockedItem("Cottage3");
    Open("Showcase1");
    Hud()->PopPayoffItem("Cottage3", {});
    const auto size = [] { return Item("Cottage3")->IconSprite()->Owner()->LocalScale().x; };
    const float rest = Item("Cottage3")->RestScale().x;
    // Caught while the swing is more than a fifth above its resting size. A copy made at that
    // size, and left so, would fail the comparison at the end.
    ASSERT_TRUE(RunUntil([&] { return size() > rest * 1.2f; }, 1000, 0.01f));
    Vector2 finger = Find("Cottage3");
    Press(finger);
    // The limit of 400 ends the loop even if nothing comes loose, and the tiny time steps keep the
    // picture near the size it was caught at.
    while (Layout()->DraggedGridObjectsCount() == 0 && finger.y < 400)
    {
        Input::MoveFinger(0, finger += Vector2{0, 40});
        Run(1, 0.001f);
    }
    Lift();
    RunFor(3);
    EXPECT_EQ(size(), rest);
}

TEST_F(RewardLoopTest, NoGearIsCollectedBehindACard)
{
    Open("Showcase1");
    RunFor(2);
    const Vector3 engine = Trains()->TrainsOnTrack().front()->Owner()->Position();
    // The gear is put on the tile where the first train stands, so only the card can keep it from
    // being collected.
    Layout()->GetGearSpawner()->SpawnGearAtTile(Layout()->GetGridHandler()->GetTileFromWorldPosition(engine)->TileIndex());
    GenericFunctions::ShowMessageBox("", "", false, false);
    RunFor(9);
    EXPECT_EQ(GearCount::Collected(), 0);
    // Closes the card. The gear must have waited below it, and is counted within the next 600
    // steps.
    Touch("key BACK");
    EXPECT_TRUE(RunUntil([] { return GearCount::Collected() == 1; }, 600)) << "but later";
    EXPECT_TRUE(RunUntil([] { return !Tray()->IsHidden(); }));
}
}
