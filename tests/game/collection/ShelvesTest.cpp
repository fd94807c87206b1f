/*
 * Checks the shelves of the collection: whether they fit the screen, how things are found by name,
 * what a tap does to won and locked items, and how the shelves scroll by themselves. Most tests go
 * through the tray controller of an opened collection to a ShelfItem, tap it, and then ask the
 * ShowcaseManager whether it is being shown. What is won, what is new and which voice speaks lies
 * in shared managers, so a test that changes these must have the shelves opened again or the item
 * refreshed.
 */
#include "audio/VoiceoverManager.h"
#include "core/extensions/EnumExtensions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/collection/shelves/CollectionGridObjectShelf.h"
#include "game/collection/shelves/Shelf.h"
#include "game/collection/showcases/CollectionToyShowcase.h"
#include "game/collection/showcases/CollectionTrainShowcase.h"
#include "tests/game/collection/CollectionTest.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/sprites/PemboSprite.h"
#include "window/Sight.h"

namespace game
{
// The collection is open before the body of a test begins. A test that needs other saved data has
// to save it and then open a collection anew, as the one about new items does.
class ShelvesTest : public CollectionTest
{
protected:
    ShelvesTest() { m_Collection = Open(); }
    // Empty when no shelf has a place for the name, so callers may use it as a question, too.
    Ref<ShelfItem> Item(const std::string& name) const
    {
        return m_Collection->ShelfTrayController()->GetShelfItemWithRewardedObjectName(name);
    }
    // May be polled while the shelves move, also when no shelf is selected.
    std::string ShelfInTheMiddle() const
    {
        const Ref<ScrollDataItem> shelf = m_Collection->ShelfTrayController()->GetSelectedComponent();
        return shelf ? shelf->ItemId() : "";
    }

    Ref<Collection> m_Collection;
};

// Built on the plain fixture, since ShelvesTest would have opened the collection before the shape
// of the screen is set.
TEST_F(CollectionTest, NothingOnTheShelvesIsCutOffAtTheEdgeOfATablet)
{
    for (const float shape : {4 / 3.0f, 3 / 2.0f})
    {
        // A fresh start for each shape, and the shape before Open, so that the shelves are laid
        // out for the screen they are measured on.
        StartAnew();
        Screen::SetShape(shape);
        for (const Ref<ShelfItem>& item : AllItems(Open()))
        {
            const Bounds bounds = item->Owner()->GetBelow<Renderer>(true)->WorldBounds();
            const Ref<Camera> camera = CameraManager::Instance()->GUICamera();
            EXPECT_GT(camera->WorldToScreen(bounds.m_Min).x, 0) << item->ItemName();
            EXPECT_LT(camera->WorldToScreen(bounds.m_Max).x, Screen::Width()) << item->ItemName();
        }
    }
    // The shape outlives the test and would change the ones after it. The checks above are
    // EXPECTs, so an item that is cut off doesn't skip this line.
    Screen::SetShape(1280.0f / 720);
}

TEST_F(ShelvesTest, ANameInAnyFormFindsThePlaceOfTheWhole)
{
    // The name of a part leads to the whole, and an id in capitals to the same item as its asset
    // name.
    EXPECT_EQ(Item("SeaSerpentTail")->ItemName(), "SeaSerpent");
    EXPECT_EQ(Item("CHUFFO_HERO")->ItemName(), "ChuffoHero");
    EXPECT_FALSE(Item("Mystery"));
    EXPECT_EQ(m_Collection->ShelfTrayController()->GetScrollDataIdFromRewardedObjectName("Lighthouse"), "Ferrow");
}

// A sea monster's head turned into its tail there.
TEST_F(ShelvesTest, WhatComesOutOfTheBagKeepsItsLooksOnTheShelf)
{
    for (const std::string& booklet : Global::Blueprints::BlueprintIds())
        for (const char* const id : Global::Blueprints::BlueprintsRequirements(booklet))
        {
            // The blueprints list ids, while shelves and sprites go by asset names, so the id is
            // converted before both the search and the comparison.
            const std::string prize = EnumToAssetName(id);
            // What is there from the start needs no place.
            if (const Ref<ShelfItem> item = Item(prize))
                EXPECT_EQ(item->IconSprite()->CurrentSprite(), prize);
        }
}

TEST_F(ShelvesTest, ToolsFindThePlacesOfAShelfTheyLayOut)
{
    const auto places = Item("ChuffoHero")->Owner()->GetAbove<Shelf>()->Owner()->AddComponent<CollectionGridObjectShelf>();
    // The component knows no item until it has gathered those below it. Afterwards both forms of a
    // name find the same item, and one that isn't below this shelf stays unknown.
    EXPECT_FALSE(places->GetShelfItemById("ChuffoHero"));
    places->GetAllShelfItemsInChildren();
    EXPECT_EQ(places->GetShelfItemById("ChuffoHero"), Item("ChuffoHero"));
    EXPECT_EQ(places->GetShelfItemById("CHUFFO_HERO"), Item("ChuffoHero"));
    EXPECT_FALSE(places->GetShelfItemById("FerrowSpace"));

    // A new one.
    const Ref<SceneObject> object = m_World->Create("Shelf");
    const Ref<Shelf> shelf = object->AddComponent<Shelf>();
    const Ref<ShelfItem> hidden = m_World->Create("Carousel", object)->AddComponent<ShelfItem>();
    // Switched off before the gathering, which must find it all the same.
    hidden->Owner()->SetActive(false);
    const Ref<SceneObject> board = m_World->Create("Sprite", object), golden = m_World->Create("GoldSprite", object);
    const Ref<SceneObject> wall = m_World->Create("Wall", object);
    // All three carry the same component and differ only in name and order. Gold hides the plain
    // board, the default colour hides the golden one, and the wall stays in both.
    for (const Ref<SceneObject>& one : {board, golden, wall})
        one->AddComponent<PemboSprite>();
    shelf->GetAllShelfItems();
    shelf->GetAllShelfPemboSprites();
    EXPECT_EQ(shelf->ShelfItems(), std::vector{hidden});
    shelf->SetShelfToGold();
    EXPECT_FALSE(board->IsActive());
    EXPECT_TRUE(golden->IsActive() && wall->IsActive());
    shelf->SetShelfToDefaultColor();
    EXPECT_TRUE(board->IsActive() && wall->IsActive());
    EXPECT_FALSE(golden->IsActive());
}

TEST_F(ShelvesTest, TestersHearAllNamesAndGoStraightToAShelf)
{
    // Items without a voice line are reported in the log, so an empty log means that every name
    // was found.
    m_Collection->DebugVerifyAllItemVos();
    EXPECT_TRUE(TakeLogged().empty()) << "some have no name";
    Run(10);
    // Otherwise the shelves could set off by themselves and the wrong one would stand in the
    // middle.
    m_Collection->ShelfTrayController()->SetAutoScrollTimer(false);
    // The first entry spells out std::pair because the list takes its type from it; the bare
    // braces after it couldn't tell.
    for (const auto& [shelf, scroll] : {std::pair{"Obrak", &ShelfScrollItemController::TestScrollToItem0},
                                        {"Nobbel", &ShelfScrollItemController::TestScrollToItem2},
                                        {"Chuffo", &ShelfScrollItemController::TestScrollToItem5}})
    {
        ((*m_Collection->ShelfTrayController()).*scroll)();
        EXPECT_TRUE(RunUntil([&] { return !m_Collection->ShelfTrayController()->IsScrolling(); }));
        EXPECT_EQ(ShelfInTheMiddle(), shelf);
    }
}

TEST_F(ShelvesTest, WhatIsNewComesIntoThePicture)
{
    // The fixture has already opened a collection without this entry, so it is saved first and a
    // second one is opened.
    SaveManager::Instance()->Save(GameConstants::NEW_ITEMS_IN_COLLECTION_KEY, "SPOOKY_FOREST");
    m_Collection = Open();
    // The shelf must be in the middle and at rest, as one that merely passes by would satisfy the
    // first half alone.
    EXPECT_TRUE(RunUntil([&] { return ShelfInTheMiddle() == "Wendle" && !m_Collection->ShelfTrayController()->IsScrolling(); }));
    EXPECT_EQ(SaveManager::Instance()->Load(GameConstants::NEW_ITEMS_IN_COLLECTION_KEY, "?"), "");
}

TEST_F(ShelvesTest, OnlyWhatWasWonIsShownAndSparklesUntilThen)
{
    const Ref<ShelfItem> classic = Item("ChuffoClassic"), hero = Item("ChuffoHero");
    // A locked item isn't shown and doesn't count as tried. It answers with a swing, seen two
    // steps later as an angle other than 0.
    hero->Tap();
    EXPECT_FALSE(ShowcaseManager::Instance()->IsShowcasing());
    EXPECT_FALSE(hero->HasBeenTried());
    Run(2);
    EXPECT_NE(hero->IconSprite()->Owner()->LocalAngles().z, 0) << "it only swings";
    EXPECT_FALSE(classic->IsItemLocked());
    // Looked for before and after the tap: the sparkle belongs to a won item that hasn't been
    // tried yet.
    EXPECT_TRUE(classic->Owner()->GetBelow<ParticleSystem>(true));
    classic->Tap();
    EXPECT_TRUE(ShowcaseManager::Instance()->TrainShowcase()->IsShowcasing());
    Run(2);
    EXPECT_FALSE(classic->Owner()->GetBelow<ParticleSystem>(true));
    EXPECT_TRUE(classic->HasBeenTried());
}

TEST_F(ShelvesTest, TheNarratorNamesWhatIsShown)
{
    GenericFunctions::SaveUnlockedItem("Carousel");
    WinnableObjectManager::Instance()->AddUnlockedItem("Carousel");
    // The shelves were laid out before the carousel was won, so its item has to read its status
    // again, or the tap would find it locked.
    Item("Carousel")->SetLockedStatus();
    // Silences whatever was speaking, so that the voice found after the tap comes from the tap.
    VOController::StopAllVoiceOvers();
    Item("Carousel")->Tap();
    Run(2);
    EXPECT_EQ(VOController::CurrentVoiceOver(), VOController::GetGridObjectVOName("Carousel"));
}

TEST_F(ShelvesTest, AFingerTurnsWhatIsShownAndTheCloseKeyLetsItGo)
{
    // The child's own track: two taps on the screen would scroll the shelves.
    Run(60);
    Item("ChuffoClassic")->Tap();
    const Ref<CollectionTrainShowcase> showcase = ShowcaseManager::Instance()->TrainShowcase();
    // Who only looks is shown how.
    const auto isSpunByHand = [] { return FindOnScreen("Swipe/Hand").has_value(); };
    EXPECT_TRUE(RunUntil(isSpunByHand, 300));
    // Held beyond the showcase on purpose. The Ref turns empty once the engine is destroyed, which
    // is checked after closing.
    const Ref<SceneObject> engine = showcase->Owner()->Child(0);
    const float before = engine->Angles().y;
    // One drag proves two things: the engine turns by more than 20, and the hand that showed how
    // disappears.
    Touch("drag 500 300 to 800 300 in 0.3");
    EXPECT_GT(std::abs(engine->Angles().y - before), 20);
    EXPECT_FALSE(isSpunByHand());
    EXPECT_TRUE(showcase->IsShowcasing());
    // The same spot closes the showcase while something is shown, and leads out of the collection
    // when nothing is.
    Touch("tap 68 652");
    EXPECT_FALSE(showcase->IsShowcasing());
    Run(2);
    EXPECT_FALSE(engine);
    Touch("tap 68 652\nwait 1");
    EXPECT_EQ(ShownView(), GameConstants::COLLECTION_SCENE_KEY) << "whoever taps twice stays, too";
    // A quarter of a second apart these count as a pair and leave, whereas the single tap before,
    // followed by a second's wait, did not.
    Touch("tap 68 652\nwait 0.25\ntap 68 652\nwait 1");
    EXPECT_EQ(ShownView(), GameConstants::MAIN_MENU_SCENE_KEY) << "and without a grown-ups' question";
}

TEST_F(ShelvesTest, ATapThatSlipsIsATap)
{
    // The finger goes to where the item is found on the screen, which would be out of date if the
    // shelves were still moving.
    ASSERT_TRUE(RunUntil([&] { return !m_Collection->ShelfTrayController()->IsScrolling(); }));
    for (const Vector2 slip : {Vector2{30, 0}, {0, 30}})
    {
        const Vector2 finger = *FindOnScreen("Shelf/ChuffoClassic");
        Input::PressFinger(1, finger);
        // The slip grows over three steps, for 30 pixels to 9, 24 and 30, as a real finger slides
        // and doesn't jump.
        for (const float share : {0.3f, 0.8f, 1.0f})
        {
            Run(1);
            Input::MoveFinger(1, finger + slip * share);
        }
        Run(1);
        Input::LiftFinger(1);
        Run(2);
        EXPECT_TRUE(ShowcaseManager::Instance()->IsShowcasing());
        // Ended before the next direction is tried, or its check would be met by the showcase of
        // this one.
        ShowcaseManager::Instance()->StopShowcase();
        Run(2);
    }
}

TEST_F(ShelvesTest, AShelfTurnsGoldenWhenNothingIsMissing)
{
    const Ref<ScrollDataItem> first = m_Collection->ShelfTrayController()->GetScrollData()->ComponentList().back();
    const Ref<Shelf> shelf = Cast<ShelfScrollerDataItem>(first)->GetShelf();
    // Something must still be missing, so that the gold seen below comes from unlocking and wasn't
    // there before.
    EXPECT_TRUE(shelf->ItemAvailableForUnlock());
    Cast<ShelfScrollerDataItem>(first)->UnlockAllItems();
    EXPECT_TRUE(shelf->AreAllItemsUnlocked());
    m_Collection->ShelfTrayController()->SnapToItem(first->ItemId());
    EXPECT_TRUE(shelf->Owner()->Child("Row1/GoldBoard")->IsActive());
    EXPECT_FALSE(shelf->Owner()->Child("Row1/Board")->IsActive());
}

TEST_F(ShelvesTest, LeftAloneTheyWander)
{
    // The scrolling after opening has to end first, or the next wait would take it for the
    // wandering.
    EXPECT_TRUE(RunUntil([&] { return !m_Collection->ShelfTrayController()->IsScrolling(); }));
    EXPECT_TRUE(RunUntil([&] { return m_Collection->ShelfTrayController()->IsScrolling(); }, 110));
    Touch("tap 1200 60");
    EXPECT_FALSE(m_Collection->ShelfTrayController()->IsScrolling());
}

TEST(ToyShowcaseTest, FindsTheMedianSide)
{
    // The answer is the side between the other two in size, wherever it stands. With two equal
    // sides, as in 2, 2 and 7, none lies strictly between and the result is 0, which callers must
    // reckon with.
    EXPECT_EQ(GetMedianDimension({3, 5, 4}), 4);
    EXPECT_EQ(GetMedianDimension({900, 100, 1200}), 900);
    EXPECT_EQ(GetMedianDimension({2, 2, 7}), 0);
}

TEST_F(ShelvesTest, WhoOnlyLooksIsToldOnceThatThingsCanBeTapped)
{
    int told = 0;
    VoiceoverManager::VoiceoverStarted().Add(m_Collection, [&](const ManagedVoiceover& line)
                                             { told += line.Resource()->Name().find("COLLECTION_HINT") != std::string::npos; });
    // 1200 steps of 0.1 are two minutes, long enough for a hint that repeats itself to be counted
    // twice.
    Run(1200, 0.1f);
    EXPECT_EQ(told, 1);
}
}
