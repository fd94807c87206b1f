/*
 * Puts fingers on the things that answer to them: toys that are moved, turned and scaled, markers
 * that follow fingers, an area that tells swipes, items shaped after a template, and a page that
 * scrolls within a window. Simple objects are made in code, while those with several components
 * are written as templates with ReplaceResource, which has to come before Load. Fingers are told
 * apart by the number given last to Press, Move and Lift, and Run lets frames pass so that the
 * components can act on them. Most expected values follow from the distances the fingers travel.
 */
#include "engine/physics/Collider2D.h"
#include "tests/ui/widgets/WidgetTest.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/fingers/DroppedItem.h"
#include "ui/widgets/fingers/FingerComponent.h"
#include "ui/widgets/fingers/FingerController.h"
#include "ui/widgets/fingers/SwipeComponent.h"
#include "ui/widgets/fingers/TransformableController.h"
#include "ui/widgets/lists/ScrollItemAssetManager.h"
#include "ui/widgets/lists/ScrollableView.h"

namespace game
{
// Hears the swipes of a template.
class SwipeListener : public Component
{
    ENGINE_CLASS(SwipeListener, Component)

public:
    // Keeps every swipe in the order told, so that both their number and their direction can be
    // looked at.
    void OnSwipe(Vector2 way) { m_Swipes.push_back(way); }
    std::vector<Vector2> m_Swipes;
};
// The method is listed here because the template of the swipe test binds to it by name, as
// ".:SwipeListener.OnSwipe".
ENGINE_FIELDS(SwipeListener, &SwipeListener::OnSwipe)

class FingerTest : public WidgetTest
{
protected:
    // Seen by the main camera, which sees as much as that of the controls.
    Ref<TransformableController> MakeToy(Vector3 place)
    {
        const Ref<SceneObject> toy = MakeTouchable("Toy", {100, 100, 1});
        toy->SetPosition(place);
        const auto controller = toy->AddComponent<TransformableController>();
        Run(1);
        return controller;
    }
};

TEST_F(FingerTest, OneFingerMovesAToyAndTwoTurnAndScaleIt)
{
    const Ref<TransformableController> toy = MakeToy({0, 0, 5});
    // Pressed 10 to the right of the toy's middle and moved by (50, 30): the toy moves by the same
    // amount instead of jumping under the finger, and keeps its depth of 5.
    Press(10);
    Move(60, 30);
    EXPECT_LT(Vector3::Distance(toy->Owner()->Position(), {50, 30, 5}), 0.1f);
    Press(160, 30, 1);
    Run(1);
    ASSERT_TRUE(toy->IsUsingTwoFingers());
    // Finger 0 rests at (60, 30). Finger 1 goes from 100 to the right of it to 300 above it, so
    // the distance grows threefold and the line between them turns by 90 degrees. The unclamped
    // ratio is 3, while the one applied stops at 2.
    Move(60, 330, 1);
    Run(1);
    EXPECT_EQ(toy->CurrentScaleRatio(), 2);
    EXPECT_NEAR(toy->UnclampedScaleRatio(), 3, 0.01f);
    EXPECT_NEAR(toy->Owner()->LocalAngles().z, 90, 0.1f);
    EXPECT_EQ(toy->Owner()->LocalScale(), (Vector3{2, 2, 2}));
    Lift(1);
    EXPECT_FALSE(toy->IsUsingTwoFingers());
    Lift(0);
}

TEST_F(FingerTest, OnlyOneToyIsHeldAndADestroyedOneLetsGo)
{
    const Ref<TransformableController> first = MakeToy({-200, 0, 0}), second = MakeToy({200, 0, 0});
    Press(-200, 0, 0);
    Press(200, 0, 1);
    // The second toy does not move, since the first is still held by finger 0.
    Move(250, 0, 1);
    EXPECT_EQ(second->Owner()->Position().x, 200);
    Lift(1);
    // The toy is destroyed while finger 0 is on it. If the hold outlived it, the second toy could
    // not be picked up below.
    DestroyNow(first->Owner());
    Lift(0);
    Press(200);
    Move(260);
    EXPECT_NEAR(second->Owner()->Position().x, 260, 0.1f);
}

TEST_F(FingerTest, FiveFingersHaveMarkers)
{
    const Ref<FingerController> fingers = Make<FingerController>("Fingers");
    // Six fingers for five markers, so one of them gets none.
    for (int i = 0; i < 6; ++i)
        Press(float(i) * 50, 0, i);
    int count = 0;
    // Ends only because each call of GetAvailableFinger takes a marker out of those available.
    while (fingers->FingerIsAvailable())
        count += bool(fingers->GetAvailableFinger());
    EXPECT_EQ(count, 5);
    Lift(0);
    Lift(5);
    // The number 7 is higher than the count of markers: a marker is freed by a lift and given to
    // whichever finger comes next. The four other markers are still taken, so the one available
    // has to be this one.
    Press(0, 0, 7);
    const Ref<FingerComponent> finger = fingers->GetAvailableFinger();
    ASSERT_TRUE(finger);
    EXPECT_FALSE(fingers->GetFinger(finger->FingerId())) << "somebody has it";
    bool hasEnded = false;
    // The callback writes to a local of the test, so the finger has to end before the test does,
    // as it does with the next lift.
    finger->SetOnFingerEnded([&] { hasEnded = true; });
    Lift(7);
    EXPECT_TRUE(hasEnded);
    EXPECT_FALSE(finger->IsActive());
}

TEST_F(FingerTest, SwipesAreToldOnTheWayAndAtTheEnd)
{
    ReplaceResource("Widgets/Swipes.template",
                    R"({ "layer": "GUI", "components": [{ "type": "BoxCollider", "m_Size": [900, 900, 1] }, { "type": "SwipeListener" },
        { "type": "SwipeComponent", "m_OnSwipeEvent": [".:SwipeListener.OnSwipe"] }] })");
    const Ref<SwipeListener> listener = Instantiate(Load<SwipeListener>("Widgets/Swipes"));
    Run(1);
    Tap(0);
    EXPECT_TRUE(listener->m_Swipes.empty());
    // 200 to the right in 20 moves of 10, so the swipes are told while the finger is still on its
    // way, and each has to point to the right.
    Drag({-200, 0}, {0, 0}, 20);
    Lift();
    ASSERT_EQ(listener->m_Swipes.size(), 3u);
    for (const Vector2 swipe : listener->m_Swipes)
        EXPECT_GT(swipe.x, 0);

    // The last move completes a swipe: nothing is left of the way, but the finger is gone.
    listener->m_Swipes.clear();
    Press(0);
    Move(200, 0);
    Lift();
    EXPECT_EQ(listener->m_Swipes.size(), 2u);
}

// One that knows more than its id.
class NamedItem : public DroppedItem
{
    ENGINE_CLASS(NamedItem, DroppedItem)

public:
    // at() throws if there is no "name", so these parameters have to be given whenever a load gets
    // as far as this.
    void LoadParameters(const std::map<std::string, std::string>& parameters) override { m_Name = parameters.at("name"); }
    std::string m_Name;
};
ENGINE_FIELDS(NamedItem)

TEST_F(FingerTest, ADroppedItemIsShapedLikeWhatItShows)
{
    const Ref<DroppedItem> item = Make<DroppedItem>("Item");
    // No ScrollItemAssetManager is in the world yet, so the load fails and logs one line.
    // TakeLogged takes that line out. The item survives and is used again below.
    EXPECT_FALSE(item->LoadDropItem("Duck"));
    EXPECT_EQ(TakeLogged().size(), 1u);
    ReplaceResource(
        "Widgets/Drops/Duck.template",
        R"({ "scale": [3, 3, 1], "children": [{ "components": [{ "type": "BoxCollider2D", "m_Size": [2, 1], "m_Centre": [1, 0] }] }] })");
    ReplaceResource("Widgets/Assets.template",
                    R"({ "components": [{ "type": "ScrollItemAssetManager", "m_TemplatePath": "Widgets/Drops" }] })");
    Instantiate(Load<SceneObject>("Widgets/Assets"));
    const Ref<NamedItem> named = Make<NamedItem>("Named");
    EXPECT_TRUE(named->LoadDropItem("Duck", {{"name", "Quack"}}));
    EXPECT_EQ(named->m_Name, "Quack");
    EXPECT_TRUE(item->LoadDropItem("Duck"));
    // The item takes the collider of the child with the scale of the template worked in: (2, 1)
    // times 3 is (6, 3).
    EXPECT_EQ(item->Get<BoxCollider2D>()->Size(), (Vector2{6, 3}));
    EXPECT_TRUE(item->Get<TransformableController>());
    // With a manager present, a name that has no template costs the item its life: it is gone a
    // frame later.
    EXPECT_FALSE(item->LoadDropItem("Nothing"));
    Run(1);
    EXPECT_FALSE(item);

    // One that has its own way to find them knows nothing of the folder.
    ReplaceResource("Widgets/Other.template", R"({ "components":
        [{ "type": "ScrollItemAssetManager", "m_TemplatePath": "Widgets/Drops", "m_UseDefaultLoadDropItem": false }] })");
    Instantiate(Load<SceneObject>("Widgets/Other"));
    // The first manager is still in the world, so it is the newer one that decides. No parameters
    // are given here, and NamedItem would throw if it were asked to read them, so the refusal has
    // to come first.
    EXPECT_FALSE(named->LoadDropItem("Duck"));
}

TEST_F(FingerTest, APageFollowsTheFingerWithinItsWindow)
{
    ReplaceResource("Widgets/Page.template", R"({ "layer": "GUI", "components": [{ "type": "BoxCollider", "m_Size": [200, 200, 1] },
        { "type": "ScrollableView", "m_ScrollingObject": "./Page", "m_ButtonsToCancelOnMove": ["./Page/Key"] }],
        "children": [{ "name": "Page", "layer": "GUI", "position": [0, 0, 5], "components": [{ "type": "BoxCollider", "m_Size": [200, 1000, 1] }],
          "children": [{ "name": "Key", "layer": "GUI", "position": [0, 480, 5], "components": [{ "type": "BoxCollider", "m_Size": [80, 80, 1] }, { "type": "UIButton" }] }] }] })");
    const Ref<SceneObject> view = Instantiate(Load<SceneObject>("Widgets/Page")), page = view->Child("Page");
    Run(1);
    // The page is 1000 high and its window 200. The upper edges meet at 100 - 500 = -400 and the
    // lower ones at -100 + 500 = 400, which are the two ends reached at the bottom of this test.
    EXPECT_EQ(page->Position().y, -400) << "its upper edges meet";
    const Ref<UIButton> key = page->Child("Key")->Get<UIButton>();
    std::string heard;
    key->ButtonDownResponse.Add(key, [&] { heard += "down "; });
    key->ButtonCancelResponse.Add(key, [&] { heard += "cancel "; });
    key->ButtonFiredResponse.Add(key, [&] { heard += "fire "; });
    // The key is 480 above the middle of the page, which is at -400, so it is under the finger at
    // 80.
    Press(0, 80);
    Move(0, 92);
    Move(0, 98);
    // The move from 80 to 92 only starts the scroll; the page follows from there, so 98 - 92 = 6
    // brings it from -400 to -394. The start of the scroll also cancels the key, which therefore
    // never fires.
    EXPECT_NEAR(page->Position().y, -394, 0.01f);
    EXPECT_EQ(heard, "down down cancel ");
    // Flung, it coasts and stops.
    Move(0, 130);
    Lift();
    const float released = page->Position().y;
    // One second in steps of 0.01. The page has to travel more than 50 on its own in that time and
    // be at rest by its end, as the ten frames after it show.
    Run(100, 0.01f);
    const float rested = page->Position().y;
    EXPECT_GT(rested, released + 50);
    Run(10, 0.01f);
    EXPECT_EQ(page->Position().y, rested);
    Drag({0, 0}, {0, 3000}, 5);
    EXPECT_EQ(page->Position().y, 400);
    Drag({50, 0}, {50, -3000}, 5, 1);
    EXPECT_EQ(page->Position().y, -400);
}
}
