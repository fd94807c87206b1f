/*
 * Tests when the hooks of components run and what they may do meanwhile. Probes write their hooks
 * into one shared log as name and hook, and an action put into m_Do under a hook's name lets a
 * test interfere from inside that hook. A test builds a few objects, drives frames with Run and
 * compares the log with the expected order. TakeLog empties the log, so each comparison covers
 * only what came since the last one. Errors thrown inside hooks come out through TakeLogged.
 */
#include "engine/input/Input.h"
#include "engine/resources/TextAsset.h"
#include "tests/engine/scene/Witness.h"

#include <thread>

namespace game
{
using HooksTest = ProbeTest;

// Activation goes over the tree twice, first with create for those that have not had it and then
// with enable. That is why b.create stands before a.enable.
TEST_F(HooksTest, HooksRunInOrderAndOneFailureEndsOneCall)
{
    const auto parent = MakeProbe("a");
    parent->Owner()->SetActive(false);
    const auto child = MakeProbe("b", parent->Owner());
    EXPECT_EQ(TakeLog(), "a.create a.enable a.disable ");
    // The exception ends this one start hook: b.frame and b.late still follow in the same frame.
    child->m_Do["start"] = [] { throw std::runtime_error("no rails"); };
    // c is made amid the frame hooks. It is created and enabled at once and gets start and late in
    // this frame, but its first frame hook only in the next one.
    parent->m_Do["frame"] = [&]
    {
        MakeProbe("c");
        // Empties the map that holds this very action, which works because Note runs a copy of it.
        parent->m_Do.clear();
    };
    parent->Owner()->SetActive(true);
    Run(1);
    EXPECT_EQ(TakeLog(), "b.create a.enable b.enable a.start b.start a.frame c.create c.enable b.frame c.start a.late b.late c.late ");
    Run(1);
    EXPECT_EQ(TakeLog(), "a.frame b.frame c.frame a.late b.late c.late ");
    EXPECT_EQ(TakeLogged(), std::vector<std::string>{"a/b:Witness: OnStart: no rails"});
}

// Destroy is deferred: the tree still gets its frame and late hooks, and dies at the end of the
// frame, parent before child.
TEST_F(HooksTest, ATreeIsDestroyedAfterAllItsHooks)
{
    const auto parent = MakeProbe("a"), child = MakeProbe("b", parent->Owner()), saved = MakeProbe("c", parent->Owner());
    Run(1);
    TakeLog();
    // c leaves the dying tree before its own turn comes, so it gets no disable or destroy and
    // survives.
    parent->m_Do["destroy"] = [&] { saved->Owner()->AttachKeepingWorld({}); };
    child->m_Do["destroy"] = [&]
    {
        EXPECT_TRUE(parent);
        // Destroying again what is already dying brings no second round of hooks. d, hung below it
        // at this late moment, is created, enabled and then destroyed with the rest.
        Destroy(parent->Owner());
        MakeProbe("d", parent->Owner());
    };
    Destroy(parent->Owner());
    EXPECT_TRUE(parent);
    Run(1);
    EXPECT_EQ(
        TakeLog(),
        "a.frame b.frame c.frame a.late b.late c.late a.disable a.destroy b.disable b.destroy d.create d.enable d.disable d.destroy ");
    EXPECT_TRUE(!parent && !child && saved);
    EXPECT_EQ(child->Owner()->Name(), "b");
    // Up to here the destroyed tested as false but could still be read. With a limit of 0 the
    // remains are gone after the next frame, and access throws.
    m_World->m_RemainsLimit = 0;
    Run(1);
    try
    {
        child->Owner();
        FAIL();
    }
    catch (const MissingReference& missing)
    {
        // The 53 characters reach up to the word "use"; what follows in the message is left open.
        EXPECT_EQ(std::string(missing.what()).substr(0, 53), "Ref<game::Witness> refers to something destroyed, use");
    }
}

// Create waits for an active object but not for an enabled component, hence a.create alone while
// the probe is switched off. What is destroyed before it was ever active gets no hook at all, not
// even destroy.
TEST_F(HooksTest, WhatIsInactiveFromBirthWaitsForItsFirstMoment)
{
    const auto parent = m_World->Create("p");
    parent->SetActive(false);
    const auto never = MakeProbe("n", parent), probe = MakeProbe("a", parent);
    probe->SetEnabled(false);
    Run(1);
    DestroyNow(never->Owner());
    EXPECT_EQ(TakeLog(), "");
    parent->SetActive(true);
    EXPECT_EQ(TakeLog(), "a.create ");
    probe->SetEnabled(true);
    // Off again before its first frame: it has not started.
    parent->SetActive(false);
    Run(1);
    EXPECT_EQ(TakeLog(), "a.enable a.disable ");
    // Enable comes a second time but create does not, and start runs now because the earlier
    // enabling never reached a frame.
    parent->SetActive(true);
    Run(1);
    EXPECT_EQ(TakeLog(), "a.enable a.start a.frame a.late ");
}

TEST_F(HooksTest, AHookMaySwitchOffItsComponentOrItsObject)
{
    const auto hooksAfter = [&](std::function<void(Ref<Witness>)> onCreate)
    {
        const auto object = m_World->Create("b");
        // Switched off so that the action is in place before create runs; on an active object,
        // create would run as soon as the component is added.
        object->SetActive(false);
        const auto probe = object->AddComponent<Witness>();
        probe->m_Do["create"] = [=] { onCreate(probe); };
        object->SetActive(true);
        Run(1);
        const std::string log = TakeLog();
        DestroyNow(object);
        // Drops the hooks of the clean-up, so that the next call starts with an empty log.
        TakeLog();
        return log;
    };
    EXPECT_EQ(hooksAfter([](Ref<Witness> probe) { probe->SetEnabled(false); }), "b.create ");
    EXPECT_EQ(hooksAfter([](Ref<Witness> probe) { probe->Owner()->SetActive(false); }), "b.create ");
    // It dies before it was enabled, so destroy comes without a disable.
    EXPECT_EQ(hooksAfter([](Ref<Witness> probe) { DestroyNow(probe->Owner()); }), "b.create b.destroy ");
}

// After destruction, reading the name, the local place and the flags still works, while changing,
// searching or copying throws MissingReference. Even the world position counts as a use.
TEST_F(HooksTest, TheDestroyedCanBeReadButNotUsed)
{
    const auto parent = MakeProbe("a"), child = MakeProbe("b", parent->Owner());
    const Ref<SceneObject> object = child->Owner();
    const auto alone = object->AddComponent<Witness>();
    DestroyNow(alone);
    EXPECT_FALSE(alone->IsActiveAndEnabled());
    DestroyNow(parent->Owner());
    // Destroying twice does nothing the second time.
    DestroyNow(parent->Owner());
    EXPECT_EQ(object->Describe(), "a/b");
    EXPECT_EQ(object->LocalPosition(), Vector3());
    EXPECT_FALSE(object->IsActive());

    const std::pair<const char*, std::function<void()>> uses[] = {
        {"set position", [&] { object->SetLocalPosition({1, 0, 0}); }},
        {"position", [&] { object->Position(); }},
        {"attach", [&] { object->AttachKeepingLocal({}); }},
        {"activity", [&] { object->SetActive(false); }},
        {"add", [&] { object->AddComponent<Witness>(); }},
        {"get", [&] { object->Get<Witness>(); }},
        {"get below", [&] { object->GetAllBelow<Witness>(); }},
        {"get from component", [&] { child->Get<Witness>(); }},
        {"enable", [&] { child->SetEnabled(false); }},
        {"copy", [&] { Instantiate(object); }},
    };
    for (const auto& [name, use] : uses)
        EXPECT_THROW(use(), MissingReference) << name;
}

// Copying a component copies its whole object. The result is the component at the same place in
// the copy, here index 1, and not the first one of its type.
TEST_F(HooksTest, ACopiedComponentIsTheCounterpartOfItsOriginal)
{
    const auto first = MakeProbe("a"), second = first->Owner()->AddComponent<Witness>();
    const auto copy = Instantiate(second);
    EXPECT_FALSE(copy == second);
    EXPECT_EQ(copy->Owner()->GetAll<Witness>().at(1), copy);
}

// Notes where it stood when it was created.
class Surveyor : public Component
{
    ENGINE_CLASS(Surveyor, Component)

public:
    Vector3 m_BornAt;

protected:
    void OnCreate() override { m_BornAt = Owner()->Position(); }
};
ENGINE_FIELDS(Surveyor)

TEST_F(HooksTest, ACopyStandsInItsPlaceBeforeItsHooksRun)
{
    const auto original = Make<Surveyor>("a"), parent = Make<Surveyor>("p");
    parent->Owner()->SetLocalPosition({5, 0, 0});
    const auto copy = InstantiateAt(original->Owner(), {1, 2, 3}, Quaternion::FromAngles({0, 90, 0}), parent->Owner());
    EXPECT_EQ(copy->Get<Surveyor>()->m_BornAt, (Vector3{1, 2, 3}));
    // The place was given in world terms; with the parent at x = 5, the local x is 1 - 5 = -4.
    EXPECT_EQ(copy->LocalPosition(), (Vector3{-4, 2, 3}));
    EXPECT_EQ(copy->LocalAngles().y, 90);
}

TEST_F(HooksTest, FingersAreThereBeforeTheHooksOfTheFrame)
{
    const auto probe = MakeProbe("a");
    std::vector<eTouchPhase> phases;
    probe->m_Do["frame"] = [&]
    {
        for (const sTouch& touch : Input::Touches())
            phases.push_back(touch.m_Phase);
    };
    // Frames pass inside this call, so the action has to be set before it. A tap must show up in
    // at least two of them, one where it begins and one where it ends.
    Touch("tap 640 360");
    ASSERT_GE(phases.size(), 2u);
    EXPECT_EQ(phases.front(), eTouchPhase::BEGAN);
    EXPECT_EQ(phases.back(), eTouchPhase::ENDED);
}

TEST_F(HooksTest, WhatHooksHangBelowTheDyingGoesToo)
{
    const auto parent = MakeProbe("a"), first = MakeProbe("b", parent->Owner()), second = MakeProbe("c", parent->Owner());
    // By now b has had its destroy hook, yet what is hung below it still has to be found and
    // destroyed, or it would outlive its parent.
    second->m_Do["destroy"] = [&] { MakeProbe("late", first->Owner()); };
    TakeLog();
    DestroyNow(parent->Owner());
    EXPECT_EQ(TakeLog(), "a.disable a.destroy b.disable b.destroy c.disable c.destroy late.create late.enable late.disable late.destroy ");
    EXPECT_FALSE(m_World->Find("late"));
}

TEST_F(HooksTest, ServicesHearOfADestructionBeforeItsHooks)
{
    const auto probe = MakeProbe("a");
    m_World->BeforeDestruction(
        [this, text = std::string("a text that lives in the service")](Ref<Object>)
        {
            // Registering more callbacks while this one runs may make their list grow. The
            // captured text must stay readable all the same, so the running callback must not be
            // moved or freed by it.
            for (int i = 0; i < 9; ++i)
                m_World->BeforeDestruction([](Ref<Object>) {});
            EXPECT_EQ(text.back(), 'e');
        });
    m_World->BeforeDestruction([](Ref<Object> object) { *Witness::s_Log += "before " + object->Describe() + " "; });
    TakeLog();
    DestroyNow(probe->Owner());
    EXPECT_EQ(TakeLog(), "before a a.disable a.destroy ");
}

TEST_F(HooksTest, TheAppTellsActiveObjectsOnce)
{
    const auto shown = MakeProbe("a"), hidden = MakeProbe("b");
    hidden->Owner()->SetActive(false);
    TakeLog();
    // The world is not paused yet, so this changes nothing and tells nobody; the same goes for the
    // second SetPaused(true) below.
    m_World->SetPaused(false);
    m_World->SetPaused(true);
    m_World->SetPaused(true);
    m_World->SetPaused(false);
    m_World->SetFocused(false);
    m_World->SetFocused(true);
    EXPECT_EQ(TakeLog(), "a.pause a.resume a.blur a.focus ");

    // Asked for within a frame, it comes after it.
    shown->m_Do["frame"] = [&] { m_World->Quit(); };
    shown->m_Do["quit"] = [] { EXPECT_TRUE(IsQuitting()); };
    Run(1);
    EXPECT_EQ(TakeLog(), "a.start a.frame a.late a.quit ");
}

TEST_F(HooksTest, TheAppEndsAlthoughAnObjectIsMadeAnewWheneverItIsDestroyed)
{
    int made = 0;
    std::function<void()> revive;
    // Each new probe makes its successor when it is destroyed, so destroying until nothing is left
    // would never end. The locals are captured by reference and have to outlive the world, which
    // is reset before they go.
    revive = [&]
    {
        ++made;
        MakeProbe("a")->m_Do["destroy"] = revive;
    };
    revive();
    m_World.reset();
    EXPECT_GT(made, 2);
}

TEST_F(HooksTest, CallsComeFromOtherThreadsWhileTheirOwnerLives)
{
    const auto probe = MakeProbe("a"), gone = MakeProbe("b");
    int calls = 0;
    std::vector<std::jthread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back(
            [&]
            {
                for (int j = 0; j < 100; ++j)
                {
                    m_World->Post(probe, [&] { ++calls; });
                    // Adds 1000 so that a single call made for the destroyed owner would spoil the
                    // expected 4 * 100 = 400.
                    m_World->Post(gone, [&] { calls += 1000; });
                }
            });
    // Destroying a jthread joins it, so everything is posted before the test goes on. The counter
    // needs no lock, because the calls themselves wait for Run.
    threads.clear();
    m_World->Post([] { throw std::runtime_error("no answer"); });
    PostMessage("a", "Hear", "text");
    PostMessage("a", "HearNothing", "text");
    // An unknown method and an unknown object are passed over without a logged error.
    PostMessage("a", "Unknown");
    PostMessage("nobody", "Hear");
    // Destroyed after its calls were posted: what counts is whether the owner lives when a call is
    // due.
    DestroyNow(gone);
    EXPECT_EQ(calls, 0);
    Run(1);
    EXPECT_EQ(calls, 400);
    EXPECT_EQ(probe->m_Heard, "text;!;");
    EXPECT_EQ(TakeLogged(), std::vector<std::string>{"posted call: no answer"});
}

TEST_F(HooksTest, WhatIsHeldBeyondTheRunGoesWithItsLastHolder)
{
    Held<TextAsset> held = MakeAsset<TextAsset>();
    const Ref<TextAsset> posted = MakeAsset<TextAsset>(), kept = held;
    // Only this call, which never gets to run, holds the asset. Resetting the world must drop the
    // call and the asset with it, while the other asset stays as long as held does.
    m_World->Post([held = Held<TextAsset>(posted)] {});
    m_World.reset();
    EXPECT_TRUE(!posted && kept);
    held = {};
    EXPECT_FALSE(kept);
}
}
