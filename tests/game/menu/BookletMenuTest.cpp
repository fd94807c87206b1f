/*
 * Follows a player from a booklet in the menu into its layout and back, and checks that the change
 * can't be seen as a jump, a flicker or a moving floor. Each test loads the winnable items, opens
 * the menu, scrolls to one booklet and plays it, then taps the return key. The checks are made at
 * the moment of the change and, in two of the tests, again when the menu's own camera has taken
 * over. RunUntil stops as soon as its condition holds, which is what catches these short moments.
 */
#include "engine/physics/Collider.h"
#include "engine/render/Screen.h"
#include "engine/text/TextMesh.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/set/RoomEnvironmentHandler.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/menu/booklets/Booklet.h"
#include "game/scene/BuilderView.h"
#include "tests/game/menu/MenuTest.h"
#include "ui/flow/SoftChange.h"

namespace game
{
using BookletMenuTest = MenuTest;

TEST_F(BookletMenuTest, PlayingABookletLeadsIntoItsLayoutAndBack)
{
    WinnableObjectManager::Instance()->LoadWinnableItems();
    Open();
    Tables()->StartAutoScrollingSequence("COUNTRYSIDE_Blueprint1", false);
    // The scrolling needs this time to end at the booklet; before that, none may be selected.
    Run(115);
    const Ref<Booklet> booklet = Tables()->SelectedBooklet();
    ASSERT_TRUE(booklet);
    booklet->OnPlayButtonFire();
    EXPECT_TRUE(RunUntil([] { return BuilderView::IsOpen(); }));
    EXPECT_NE(ToolProvider::SelectedBuilderModeId().find("COUNTRYSIDE_Blueprint1"), std::string::npos);

    // The way back begins with the same view.
    Run(150);
    const Ref<BuilderMode> layout = ToolProvider::GetCurrentBuilderMode();
    // Tells where a fixed point of the layout appears on the screen, through the layout's own
    // camera. It is measured before leaving and again when the menu is back, and may differ by
    // less than a jump would.
    const auto seenAt = [&] { return layout->GetBuilderCamera()->GetCamera()->WorldToScreen(layout->Owner()->ToWorld({4, 0, 2})); };
    const Vector3 before = seenAt();
    Touch("tap Return/Key");
    EXPECT_TRUE(RunUntil([] { return Menu() && Tables()->SelectedBooklet(); }));
    Run(3);
    // The layout must outlive the change to the menu, because seenAt still uses it and its camera.
    ASSERT_TRUE(layout);
    EXPECT_NEAR(seenAt().x, before.x, 40);
    EXPECT_NEAR(seenAt().y, before.y, 40);
    EXPECT_TRUE(RunUntil([] { return Menu()->State() == View::eStateId::OPENED; }));
    ASSERT_TRUE(RunUntil([] { return Menu()->MainMenuCamera()->IsActiveAndEnabled(); }));
    Run(3);
    const Ref<SceneObject> title = Tables()->SelectedBooklet()->Owner()->Child("BackHinge/Back/SignPivot/Sign/TitleInside");
    ASSERT_TRUE(title->IsActive());
    // The collider gives the width of the sign, and the text may exceed it by one percent at most.
    EXPECT_LE(title->Get<TextMesh>()->LocalBounds().Size().x, title->Get<BoxCollider>()->Size().x * 1.01f) << "it is wider than its sign";
    EXPECT_EQ(FindAll<RoomEnvironmentHandler>(true).size(), 1u);
}

// They are in one place, and would flicker through each other.
TEST_F(BookletMenuTest, ABookletsPagesFadeIntoTheBoardOfItsGameAndBack)
{
    WinnableObjectManager::Instance()->LoadWinnableItems();
    Open();
    Tables()->StartAutoScrollingSequence("COUNTRYSIDE_Blueprint1", false);
    Run(115);
    const Ref<Booklet> booklet = Tables()->SelectedBooklet();
    const Ref<SceneObject> rim = booklet->Owner()->GetBelow<BuilderMode>()->Owner()->Child("Middle/Tray");
    // Pages are hidden by a scale of 0 while the rim is switched off as an object, so the two need
    // different questions.
    const auto areSeen = [](Ref<Booklet> pages) { return pages->Owner()->Child("FrontHinge/Front")->Scale().x > 0; };
    ASSERT_TRUE(areSeen(booklet) && !rim->IsActive());
    booklet->OnPlayButtonFire();
    // This stops when the rim first appears. The pages must be gone by then, and a single
    // SoftChange must be covering the swap.
    ASSERT_TRUE(RunUntil([&] { return rim->IsActive(); }));
    EXPECT_FALSE(areSeen(booklet));
    EXPECT_EQ(FindAll<SoftChange>().size(), 1u);

    ASSERT_TRUE(RunUntil(IsInGame, 400));
    Run(60);
    Touch("tap Return/Key");
    ASSERT_TRUE(RunUntil([&] { return !rim->IsActive(); }, 600));
    // The selected booklet is asked for again, since the menu was left in between.
    EXPECT_TRUE(areSeen(Tables()->SelectedBooklet()));
    EXPECT_EQ(FindAll<SoftChange>().size(), 1u);
}

TEST_F(BookletMenuTest, TheFloorStaysBelowTheCarpetsAfterAVisitToTheCollectionToo)
{
    Screen::SetShape(4.0f / 3);
    WinnableObjectManager::Instance()->LoadWinnableItems();
    Open();
    Tables()->StartAutoScrollingSequence("COUNTRYSIDE_Blueprint1", false);
    Run(115);
    Tables()->SelectedBooklet()->OnPlayButtonFire();
    ASSERT_TRUE(RunUntil(IsInGame, 400));
    FlowManager::Instance()->TriggerAction("GO_TO_COLLECTION");
    WaitForView("COLLECTION");
    Run(100);
    // This leads from the collection back to the game; the tap on the return key later leads on to
    // the menu.
    Touch("key BACK");
    ASSERT_TRUE(RunUntil(IsInGame, 400));
    Run(100);
    Touch("tap Return/Key");
    ASSERT_TRUE(RunUntil([] { return Menu() && Tables()->SelectedBooklet(); }));
    Run(3);
    const auto heightOfFloor = [] { return FindAll<RoomEnvironmentHandler>(true).at(0)->Owner()->ToWorld({0, -1.78f, 0}).y; };
    // The first height is taken while the menu is just coming back, the second when its camera is
    // active. If the room were moved in between, the floor would shift before the player's eyes.
    const float first = heightOfFloor();
    ASSERT_TRUE(RunUntil([] { return IsInMenu() && Menu()->MainMenuCamera()->IsActiveAndEnabled(); }, 400));
    Run(3);
    EXPECT_NEAR(first, heightOfFloor(), 0.001f);
}
}
