/*
 * Stress test: rascals do random things to the object tree from inside their own hooks, while each
 * checks that its hooks come in a legal order. Meddle picks one action, whose hooks may call
 * Meddle again at once, so calls nest. It is also run from routines, posted calls, tween callbacks
 * and wait conditions. The random numbers come from one seeded generator, so a failing seed can be
 * played again. Between frames, the test compares what each rascal believes with its actual state.
 */
#include "engine/base/Random.h"
#include "engine/tween/Motions.h"
#include "tests/support/GameTest.h"

namespace game
{
using StormTest = GameTest;

// Does something unforeseen in its hooks, and watches that they come as promised.
class Rascal : public Component
{
    ENGINE_CLASS(Rascal, Component)

public:
    static void Meddle();
    // Between frames.
    void MustRunOrRest() { Expect(m_IsRunning == IsActiveAndEnabled(), m_IsRunning ? "runs" : "rests"); }
    // The objects that Meddle picks from. Destroyed ones stay in the list until the next Meddle
    // removes them.
    static PerRun<std::vector<Ref<SceneObject>>> s_All;

protected:
    void OnCreate() override
    {
        Expect(!m_IsCreated && Owner()->IsActive(), "create");
        // In each hook the flag is set before Meddle, because Meddle may bring on the next hook of
        // this same object, which checks the flag.
        m_IsCreated = true;
        Meddle();
    }
    void OnEnable() override
    {
        Expect(m_IsCreated && !m_IsRunning && !m_IsGone && IsActiveAndEnabled(), "enable");
        m_IsRunning = true;
        Meddle();
    }
    void OnStart() override
    {
        // m_IsStarted is never reset, so a second start after switching off and on would fail
        // here.
        Expect(m_IsRunning && !m_IsStarted, "start");
        m_IsStarted = true;
        Meddle();
    }
    void OnFrame() override
    {
        Expect(m_IsRunning && m_IsStarted && IsActiveAndEnabled(), "frame");
        Meddle();
    }
    void OnDisable() override
    {
        Expect(m_IsRunning, "disable");
        m_IsRunning = false;
        Meddle();
    }
    void OnDestroy() override
    {
        // Destroy needs an earlier create and, if the component was running, a disable before it.
        Expect(m_IsCreated && !m_IsRunning && !m_IsGone, "destroy");
        m_IsGone = true;
        Meddle();
    }

private:
    static void MeddleWithScenes();
    Routine Plot();
    void Expect(bool isSo, const char* what) { EXPECT_TRUE(isSo) << Describe() << " " << what; }

    bool m_IsCreated = false, m_IsRunning = false, m_IsStarted = false, m_IsGone = false;
};
ENGINE_FIELDS(Rascal)
PerRun<std::vector<Ref<SceneObject>>> Rascal::s_All;

// One call in four does nothing, which lets the nesting of calls die down. During quitting nothing
// is done at all.
void Rascal::Meddle()
{
    Random& random = GlobalRandom();
    auto& all = *s_All;
    // References to what has been destroyed compare equal to null. After this, what is picked
    // below is alive, and null only if the list is empty.
    std::erase(all, nullptr);
    if (IsQuitting() || random.Int(0, 3) == 0)
        return;
    // The upper bound of Int is excluded, so the index stays inside the list.
    const auto any = [&] { return all.empty() ? Ref<SceneObject>() : all[std::size_t(random.Int(0, int(all.size())))]; };
    const Ref<SceneObject> one = any(), other = any();
    // An empty list must get an object. Otherwise one call in four adds one while there are fewer
    // than 60, which bounds the growth.
    if (!one || (all.size() < 60 && random.Int(0, 3) == 0))
    {
        const auto made = World::Current().Create("r" + std::to_string(random.Int(0, 1000)), other);
        // Listed before the component is added, since adding it runs hooks that may already meddle
        // with this object.
        all.push_back(made);
        made->AddComponent<Rascal>();
        return;
    }
    switch (random.Int(0, 16))
    {
    case 0:
        return one->SetActive(!one->IsActiveSelf());
    case 1:
        if (const auto rascal = one->Get<Rascal>())
            rascal->SetEnabled(!rascal->IsEnabled());
        return;
    case 2:
        return Destroy(one);
    case 3:
        // Two times in three the whole object goes, otherwise only its rascal, which may be
        // missing.
        return DestroyNow(random.Int(0, 3) ? Ref<Object>(one) : Ref<Object>(one->Get<Rascal>()));
    case 4:
        if (all.size() < 60)
            all.push_back(Instantiate(one, other));
        return;
    case 5:
        return one->SetActiveOfAll(random.Int(0, 2));
    case 6:
        // Starting a routine on an inactive object logs an error, and the test demands an empty
        // log.
        if (const auto rascal = one->Get<Rascal>(); rascal && rascal->m_IsRunning && one->IsActive())
            (void)rascal->Start(rascal->Plot());
        return;
    case 7:
        if (const auto rascal = one->Get<Rascal>())
            rascal->StopRoutines();
        return;
    case 8:
        return MeddleWithScenes();
    case 9:
        return one->SetChildIndex(std::size_t(random.Int(0, 3)));
    case 10:
        if (!one->Parent())
            one->KeepAcrossScenes();
        return;
    case 11:
        return World::Current().Post(Meddle);
    case 12:
        MoveTo(one, {1, 2, 3}, 0.1f).OnStart(Meddle).OnStep(Meddle).OnKill(Meddle).OnComplete(Meddle);
        return;
    case 13:
        return Tweens::Kill(one);
    default:
        // Hanging an object below itself or its own descendants would close a circle. Both are
        // alive here, because they come from the same list, which was not empty.
        if (one != other && !other->IsBelow(one))
            one->AttachKeepingLocal(other);
    }
}

void Rascal::MeddleWithScenes()
{
    World& world = World::Current();
    const auto scenes = world.Scenes();
    const Ref<Scene> scene = scenes[std::size_t(GlobalRandom().Int(0, int(scenes.size())))];
    // Below three scenes one is added. Otherwise one call in six loads Depot, and the rest are
    // split evenly between activating and unloading a random scene.
    if (scenes.size() < 3)
        world.SetActiveScene(world.CreateScene("another"));
    else if (GlobalRandom().Int(0, 6) == 0)
        (void)world.LoadScene("Depot");
    else if (GlobalRandom().Int(0, 2))
        world.SetActiveScene(scene);
    else
        (void)world.UnloadScene(scene);
}

Routine Rascal::Plot()
{
    // As a condition it meddles each time it is asked, and comes true half of the time.
    const auto meddle = []
    {
        Meddle();
        return GlobalRandom().Int(0, 2) == 0;
    };
    for (int i = 0; i < 5; ++i)
    {
        // A nested plot is made in every round but mostly not waited for. Its body must not run
        // before it is stepped, or each plot would make another without end.
        const Wait waits[] = {NextFrame(), EndOfFrame(), PhysicsStep(), Seconds(0.1f), Until(meddle), Plot()};
        co_yield waits[GlobalRandom().Int(0, 6)];
        // Whatever happened during the wait, a routine may only go on while its object is active.
        Expect(Owner()->IsActive() && !m_IsGone, "routine");
        Meddle();
    }
}

// Whatever hooks do to objects, themselves and their parents included, the hooks of each come in order.
TEST_F(StormTest, HooksComeAsPromisedWhateverTheyDo)
{
    // Stops at the first seed that fails, and the trace names it.
    for (std::uint32_t seed = 1; seed <= 100 && !HasFailure(); ++seed)
    {
        SCOPED_TRACE(seed);
        // The old world ends before the new one begins, with hooks that may still meddle until
        // quitting is noticed.
        m_World.reset();
        StartAnew();
        // Freed at once, so that a use after that is seen.
        m_World->m_RemainsLimit = 0;
        // Set after the new start, so that the 60 frames depend on this seed alone.
        GlobalRandom() = Random(seed);
        for (int frame = 0; frame < 60; ++frame)
        {
            Rascal::Meddle();
            Run(1);
            // Inactive rascals are included, as they must be found resting.
            for (const Ref<Rascal> rascal : FindAll<Rascal>(true))
                rascal->MustRunOrRest();
        }
        EXPECT_EQ(m_Logged, std::vector<std::string>());
    }
}
}
