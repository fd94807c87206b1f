/*
 * Tests how the touch manager gives fingers to objects and takes them away again. Under a finger,
 * handlers are asked by priority and then by distance; one that accepts claims the finger and
 * hears of it until it ends, and unless it swallows touches those behind are asked as well. Toys
 * write into one common log, each mark after the toy's name: + accepted, ? refused, ~ moved, -
 * lifted, x cancelled. Input calls only set up finger changes, while Press, Move and Lift also run
 * what is needed to hear the result.
 */
#include "core/touch/TouchManager.h"

#include "core/touch/TouchBlocker.h"
#include "core/touch/TouchableComponent.h"
#include "tests/support/TouchTest.h"

namespace game
{
// Writes down what the fingers do to it.
class Toy : public Component, public ITouchable
{
    ENGINE_CLASS(Toy, Component)

public:
    // Shared by all toys, so that it also shows the order among them.
    static inline PerRun<std::string> s_Log;
    bool m_IsWilling = true;
    // Run after the mark is written, so the log shows the call even when the hook throws or
    // destroys the toy.
    std::function<void()> m_OnBegin, m_OnMove, m_OnEnd;
    TouchableComponent m_Touch{this, true};

    bool OnTouchBegan(const TouchEvent&) override
    {
        Note(m_IsWilling ? "+" : "?");
        if (m_OnBegin)
            m_OnBegin();
        return m_IsWilling;
    }
    void OnTouchMoved(const TouchEvent&) override
    {
        Note("~");
        if (m_OnMove)
            m_OnMove();
    }
    void OnTouchEnded(const TouchEvent& event) override
    {
        Note(event.m_Phase == eTouchPhase::CANCELED ? "x" : "-");
        m_End = event.m_Position;
        if (m_OnEnd)
            m_OnEnd();
    }
    Vector2 m_End;

    // Leaves the handler registered when the component is destroyed, as a careless component
    // would.
    bool m_IsForgetful = false;

protected:
    void OnDestroy() override
    {
        if (!m_IsForgetful)
            m_Touch.UnregisterTouchComponent();
    }

private:
    void Note(const char* what) { *s_Log += Owner()->Name() + what; }
};
ENGINE_FIELDS(Toy)

class TouchManagerTest : public TouchTest
{
protected:
    // The distance is the depth at which the toy lies, smaller being nearer to the camera. Its box
    // reaches 50 to each side of x.
    Ref<Toy> Make(const char* name, float distance, eTouchPriority priority = eTouchPriority::LOWEST, float x = 0)
    {
        const auto object = m_World->Create(name);
        object->SetPosition({x, 0, distance});
        object->AddComponent<BoxCollider>()->SetSize({100, 100, 1});
        const auto toy = object->AddComponent<Toy>();
        toy->m_Touch.RegisterTouchComponent(priority);
        return toy;
    }
    std::string Heard() override { return std::exchange(*Toy::s_Log, ""); }
};

TEST_F(TouchManagerTest, PriorityComesBeforeDistance)
{
    // The button lies farthest away and still comes first, by its priority.
    const auto near = Make("near", 1), button = Make("button", 50, eTouchPriority::INTERFACE2);
    Make("far", 9);
    EXPECT_EQ(Press(0), "button+");
    // It keeps the finger wherever that goes.
    EXPECT_EQ(Move(300), "button~");
    EXPECT_EQ(Lift(), "button-");

    button->m_IsWilling = near->m_IsWilling = false;
    // Each refusal passes the finger on to the next: first by priority, then near at 1 before far
    // at 9.
    EXPECT_EQ(Press(0), "button?near?far+");
    EXPECT_EQ(Lift(), "far-");

    near->m_IsWilling = true;
    // It takes the finger but lets it through, so two toys hold it at once.
    near->m_Touch.GetTouchHandler().m_swallowsTouches = false;
    EXPECT_EQ(Press(0), "button?near+far+");
    // Moves and lifts reach the holders in the opposite order to their claims.
    EXPECT_EQ(Move(1), "far~near~");
    EXPECT_EQ(Lift(), "far-near-");
}

TEST_F(TouchManagerTest, OnlyItsOwnColliderAndWhatCamerasSee)
{
    const auto toy = Make("toy", 1);
    EXPECT_EQ(Press(80), "");
    Lift();
    const auto part = m_World->Create("part", toy->Owner());
    part->SetPosition({80, 0, 0});
    part->AddComponent<BoxCollider>()->SetSize({100, 100, 1});
    // The child's box covers 30 to 130, but a hit on it does not count for the toy above it.
    EXPECT_EQ(Press(80), "");
    Lift();

    toy->Owner()->SetLayer(5);
    // All layers but the toy's: what the camera does not draw cannot be touched.
    m_Camera->SetMask(~(1u << 5));
    EXPECT_EQ(Press(0), "");
    Lift();
    m_Camera->SetMask(~0u);

    // Outside the part of the screen that the camera fills, no finger even begins.
    int began = 0, ended = 0;
    TouchManager::Instance()->OnTouchBegan.Add(toy, [&](const TouchEvent&) { ++began; });
    TouchManager::Instance()->OnTouchEnded.Add(toy, [&](const TouchEvent&) { ++ended; });
    m_Camera->SetViewport({0, 0, 0.4f, 1});
    EXPECT_EQ(Press(0), "");
    Lift();
    EXPECT_EQ(began, 0);
    // The lift is announced even though the beginning was not, so listeners cannot count on pairs.
    EXPECT_EQ(ended, 1);
}

TEST_F(TouchManagerTest, FlatCollidersCountByTheirDepth)
{
    Make("solid", 20);
    const auto flat = m_World->Create("flat");
    flat->SetPosition({0, 0, 10});
    // A flat box has no depth, so the object's own is used: 10 lies before the solid toy at 20, 30
    // lies behind it.
    flat->AddComponent<BoxCollider2D>()->SetSize({100, 100});
    flat->AddComponent<Toy>()->m_Touch.RegisterTouchComponent();
    EXPECT_EQ(Press(0), "flat+");
    Lift();
    flat->SetPosition({0, 0, 30});
    EXPECT_EQ(Press(0), "solid+");
}

TEST_F(TouchManagerTest, ASecondFingerNeedsAHandlerForSeveral)
{
    const auto left = Make("left", 1, eTouchPriority::LOWEST, -200), right = Make("right", 1, eTouchPriority::LOWEST, 200);
    EXPECT_EQ(Press(-200, 0, 0), "left+");
    // The first finger is held by another toy, yet it is enough to have this one turned away.
    EXPECT_EQ(Press(200, 0, 1), "");
    Lift(1);
    right->m_Touch.GetTouchHandler().m_HandleMultipleTouch = true;
    EXPECT_EQ(Press(200, 0, 1), "right+");
    right->m_Touch.GetTouchHandler().m_CancelPreviousTouches = true;
    // The older finger is cancelled before the new one is accepted, so the toy holds one at a
    // time. The later lift of finger 1 therefore means nothing to it.
    EXPECT_EQ(Press(210, 0, 2), "rightxright+");
    Lift(1);
    EXPECT_EQ(Lift(2), "right-");
    // One that takes the place of the only other finger counts as alone.
    right->m_Touch.GetTouchHandler().m_HandleMultipleTouch = false;
    // This runs no frame by itself, so the lift and the next press fall into the same one, and the
    // lift is dealt with first.
    Input::LiftFinger(0);
    EXPECT_EQ(Press(200, 0, 1), "left-right+");
    EXPECT_TRUE(left->m_Touch.GetTouchHandler().m_claimedTouches.empty());
}

TEST_F(TouchManagerTest, SwitchedOffItCancelsAndIsSilent)
{
    const auto toy = Make("toy", 1);
    Press(10);
    Move(20);
    TouchManager::SetHandlingTouches(false);
    EXPECT_FALSE(TouchManager::IsHandlingTouches());
    EXPECT_EQ(Heard(), "toyx");
    // The cancel reports where the finger came, 10, and not where it had moved, 20.
    EXPECT_EQ(toy->m_End, OnScreen(10));
    EXPECT_EQ(Move(30), "");
    TouchManager::SetHandlingTouches(true);
    // The finger that is still down is nobody's.
    EXPECT_EQ(Move(40), "");
    EXPECT_EQ(Lift(), "");
    EXPECT_EQ(Press(0), "toy+");
    // Unlike the switch above, this cancels nothing at once. The lift goes unnoticed, and the old
    // finger is cancelled only when the next press arrives.
    TouchManager::Instance()->SetEnabled(false);
    EXPECT_EQ(Lift(), "");
    TouchManager::Instance()->SetEnabled(true);
    EXPECT_EQ(Press(0), "toyxtoy+");
    EXPECT_EQ(Lift(), "toy-");
}

TEST_F(TouchManagerTest, RestsUntilTheLastHolderLetsGoOrIsGone)
{
    const auto toy = Make("toy", 1), gear = Make("gear", 2);
    TouchManager::Hold("bag", toy);
    TouchManager::Hold("gear", gear);
    // Holding twice under one name counts once: the name is listed a single time.
    TouchManager::Hold("gear", gear);
    {
        // Holds for as long as the object lives, so the block ends it.
        const TouchHold hold("tray");
        EXPECT_EQ(TouchManager::Holders(), "bag, gear, tray");
    }
    TouchManager::Release("bag");
    EXPECT_EQ(TouchManager::Holders(), "gear");
    EXPECT_EQ(Press(0), "");
    Lift();
    // Nobody releases "gear". The hold ends because the object given with it is gone.
    DestroyNow(gear->Owner());
    EXPECT_EQ(Press(0), "toy+");
}

TEST_F(TouchManagerTest, APressThatSwitchesTouchesOffKeepsNoFinger)
{
    const auto door = Make("door", 1);
    Make("toy", 1, eTouchPriority::LOWEST, 200);
    door->m_OnBegin = [] { TouchManager::SetHandlingTouches(false); };
    // Both fingers come in the same frame.
    door->m_Touch.GetTouchHandler().m_HandleMultipleTouch = true;
    Input::PressFinger(0, OnScreen(0));
    // The door still answers true after switching touches off, so it claims its finger and is
    // cancelled at once. The toy under the second finger hears nothing.
    EXPECT_EQ(Press(200, 0, 1), "door+doorx");
    Lift(1);
    EXPECT_EQ(Lift(), "");
    door->m_OnBegin = {};
    TouchManager::SetHandlingTouches(true);
    // No trace of the cancelled finger may remain, or this press would count as a second one.
    EXPECT_EQ(Press(0), "door+");
    EXPECT_EQ(Lift(), "door-");
}

TEST_F(TouchManagerTest, OneThatComesBackKeepsItsNextFinger)
{
    const auto toy = Make("toy", 1);
    Press(0);
    // The toy leaves while touches are off and the finger is still down. Nothing remembered from
    // that finger may cost it the next one after it registers again.
    TouchManager::SetHandlingTouches(false);
    toy->m_Touch.UnregisterTouchComponent();
    Heard();
    Lift();
    toy->m_Touch.RegisterTouchComponent();
    TouchManager::SetHandlingTouches(true);
    EXPECT_EQ(Press(0), "toy+");
    EXPECT_EQ(Lift(), "toy-");
}

TEST_F(TouchManagerTest, OneThatIsRemovedLosesItsFingersAndCanComeBack)
{
    const auto toy = Make("toy", 1);
    Press(0);
    // Unregisters from within the very call that the manager is making.
    toy->m_OnMove = [&] { toy->m_Touch.UnregisterTouchComponent(); };
    EXPECT_EQ(Move(1), "toy~");
    toy->m_OnMove = {};
    // Whoever unregisters gets no cancel; the finger simply goes silent.
    EXPECT_EQ(Move(2), "");
    EXPECT_EQ(Lift(), "");
    toy->m_Touch.RegisterTouchComponent();
    EXPECT_EQ(Press(0), "toy+");

    // Its object may go in the middle of a touch.
    toy->m_OnMove = [&] { DestroyNow(toy->Owner()); };
    // The mark was written before the hook destroyed the toy. Afterwards the manager must not
    // touch the handler it was just calling.
    EXPECT_EQ(Move(3), "toy~");
    EXPECT_EQ(Lift(), "");
}

TEST_F(TouchManagerTest, OneThatIsDestroyedUnderAFingerHearsNoMore)
{
    const Ref<Toy> toy = Make("toy", 1);
    EXPECT_EQ(Press(0), "toy+");
    DestroyNow(toy->Owner());
    EXPECT_EQ(Move(5), "");
    EXPECT_EQ(Lift(), "");
}

TEST_F(TouchManagerTest, ASecondHandlerOfAnObjectIsRefused)
{
    const auto first = Make("toy", 1);
    const auto second = first->Owner()->AddComponent<Toy>();
    second->m_Touch.RegisterTouchComponent();
    // The refusal is logged once, and the first handler stays in its place.
    EXPECT_EQ(TakeLogged().size(), 1u);
    // Unregistering the refused handler must not remove the first one, although both belong to the
    // same object.
    second->m_Touch.UnregisterTouchComponent();
    EXPECT_EQ(Press(0), "toy+");
    EXPECT_FALSE(first->m_Touch.GetTouchHandler().m_claimedTouches.empty());
}

TEST_F(TouchManagerTest, AFailingHandlerLosesNobodysFinger)
{
    const auto near = Make("near", 1), far = Make("far", 2);
    near->m_Touch.GetTouchHandler().m_swallowsTouches = false;
    Press(0);
    far->m_OnMove = [] { throw std::runtime_error("broken"); };
    // far is called first and throws. The error is logged, near still hears its move, and both
    // keep the finger until the lift.
    EXPECT_EQ(Move(1), "far~near~");
    EXPECT_EQ(TakeLogged().size(), 1u);
    EXPECT_EQ(Lift(), "far-near-");
}

TEST_F(TouchManagerTest, AFailingHandlerKeepsNobodyFromBeingCancelled)
{
    const auto near = Make("near", 1), far = Make("far", 2);
    near->m_Touch.GetTouchHandler().m_swallowsTouches = false;
    near->m_OnEnd = far->m_OnEnd = [] { throw std::runtime_error("broken"); };
    Press(0);
    TouchManager::SetHandlingTouches(false);
    // Cancels go out in the order of the claims. Both calls throw, yet each toy is told once and
    // each error is logged.
    EXPECT_EQ(Heard(), "nearxfarx");
    EXPECT_EQ(TakeLogged().size(), 2u);
    TouchManager::SetHandlingTouches(true);
    EXPECT_EQ(Lift(), "");
}

TEST_F(TouchManagerTest, AFingerIsCancelledOnceWhateverItsHolderDoesThen)
{
    const auto toy = Make("toy", 1);
    // The toy cancels everything from within its own end call, so the manager is entered again
    // while it is still ending this finger.
    toy->m_OnEnd = TouchManager::CancelAllTouches;
    Press(0);
    TouchManager::CancelAllTouches();
    EXPECT_EQ(Heard(), "toyx");
    Lift();
    Press(0);
    // The same holds for a lift: it is not followed by a cancel.
    EXPECT_EQ(Lift(), "toy-");
}

TEST_F(TouchManagerTest, OneThatRegistersAgainHearsTheEndOfItsNewFinger)
{
    const auto toy = Make("toy", 1);
    toy->m_Touch.GetTouchHandler().m_HandleMultipleTouch = true;
    const auto registerAgain = [&]
    {
        toy->m_Touch.UnregisterTouchComponent();
        toy->m_Touch.RegisterTouchComponent();
    };
    Press(0, 0, 0);
    toy->m_OnMove = registerAgain;
    Input::MoveFinger(0, OnScreen(1));
    // In one frame the toy hears the move, drops its old finger by registering again, and accepts
    // the second finger, which must not be lost with the first.
    EXPECT_EQ(Press(0, 0, 1), "toy~toy+");
    EXPECT_EQ(Lift(1), "toy-");
    toy->m_OnMove = {};
    Lift(0);

    // Between two frames, and with the same finger.
    Press(0);
    registerAgain();
    Input::LiftFinger(0);
    // The end of the old finger is still heard. The new one has the same number and must not be
    // mistaken for it.
    EXPECT_EQ(Press(0), "toy-toy+");
    EXPECT_EQ(Lift(), "toy-");
}

TEST_F(TouchManagerTest, ADestroyedComponentThatForgotToUnregisterIsLeftAlone)
{
    const auto toy = Make("toy", 1);
    toy->m_IsForgetful = true;
    const auto object = toy->Owner();
    Press(0);
    // Only the component goes. The object and its box stay, so a finger still hits something whose
    // handler no longer exists.
    DestroyNow(toy);
    EXPECT_EQ(Move(1), "");
    EXPECT_EQ(Lift(), "");
    EXPECT_EQ(Press(0), "");
    Lift();
    // Its object can be touched again by another.
    object->AddComponent<Toy>()->m_Touch.RegisterTouchComponent();
    EXPECT_EQ(Press(0), "toy+");
    EXPECT_EQ(Lift(), "toy-");
}

TEST_F(TouchManagerTest, ATutorialCanAllowOneOnly)
{
    Make("near", 1);
    const auto far = Make("far", 2);
    // As long as something is on this list, others are not asked, so the nearer toy is passed
    // over.
    TouchManager::Instance()->AddToAllowableTouches(&far->m_Touch.GetTouchHandler());
    EXPECT_EQ(Press(0), "far+");
    Lift();
    TouchManager::Instance()->ClearAllowableTouches();
    EXPECT_EQ(Press(0), "near+");
    Lift();

    // What it allowed may be gone before the tutorial ends.
    std::optional<BlockingComponent> sign(far);
    TouchManager::Instance()->AddToAllowableTouches(&sign->GetTouchHandler());
    // The sign is allowed but not registered, so nobody can take the finger.
    EXPECT_EQ(Press(0), "");
    Lift();
    // The destroyed handler leaves the list by itself. An empty list limits nothing, so near can
    // be touched again.
    sign.reset();
    EXPECT_EQ(Press(0), "near+");
}

TEST_F(TouchManagerTest, ABlockerKeepsFingersFromWhatLiesBehind)
{
    Make("toy", 9);
    const auto shield = m_World->Create("shield");
    shield->AddComponent<BoxCollider>()->SetSize({100, 100, 1});
    // It lies at depth 0, before the toy at 9, and lets no finger through.
    shield->AddComponent<TouchBlocker>();
    Run(1);
    EXPECT_EQ(Press(0), "");
    Lift();
    Destroy(shield);
    Run(1);
    EXPECT_EQ(Press(0), "toy+");
}

TEST_F(TouchManagerTest, ATextureThatFillsTheScreenIsTouchedLikeTheScreen)
{
    Make("toy", 1, eTouchPriority::LOWEST, 150);
    m_Camera->SetTarget(Texture::MakeTarget(64, 32));
    // The finger must lie in the part of the screen that some camera fills.
    TouchManager::Instance()->AddCamera(m_World->Create("Screen")->AddComponent<Camera>());
    EXPECT_EQ(Press(0), "");
    Lift();
    // The toy is found by its place on the screen, not by the 64 by 32 pixels of the texture.
    EXPECT_EQ(Press(150), "toy+");
}
}
