/*
 * Runs the world from its first scene to its end: the constructor makes the kept and the active
 * scene, Launch opens the first one, Step plays frames and the destructor takes everything apart.
 * Within Step the order is the contract: posted calls, waiting scenes, starts, physics, frame
 * hooks, late hooks, destruction, then layout and drawing. Components enter the hook lists through
 * RunStarts, after their OnStart. Posted calls have a lock of their own, so other threads can hand
 * work to the next frame. Holder counts and the clean-up at the end of a run also work when there
 * is no world.
 */
#include "engine/scene/World.h"

#include "engine/base/FrameEnd.h"
#include "engine/resources/Resources.h"
#include "engine/scene/LaunchHook.h"

#include <algorithm>
#include <cassert>

namespace engine
{
namespace
{
// A hitch of 2 s moves the game by only 0.1 s, and a frame of 0 s still counts as a millionth, so
// frame times can be divided by.
constexpr float LONGEST_FRAME = 0.1f;
constexpr float SHORTEST_FRAME = 1e-6f;
constexpr double PHYSICS_STEP = 0.02;

World* s_World = nullptr;

// There before anybody asks for it, and as long as a program may end its run.
constinit std::vector<std::pair<void (*)(void*), void*>> s_KeptForRun;

double InSeconds(Ticks ticks) { return std::chrono::duration<double>(ticks).count(); }
}

void AtEndOfRun(void (*clear)(void*), void* what) { s_KeptForRun.emplace_back(clear, what); }

void EndRun()
{
    // Last added, first cleared. Each entry is copied and removed before its call, because the
    // call may add new ones, which this loop then clears too.
    while (!s_KeptForRun.empty())
    {
        const auto [clear, what] = s_KeptForRun.back();
        s_KeptForRun.pop_back();
        clear(what);
    }
}

void AddHolder(std::uint64_t id, int change) noexcept
{
    // The low half of the id is the slot, the high half must match what is alive in it. An id of
    // 0x300000005 means slot 5 while its m_Alive is 3; once the slot has moved on, nothing is
    // counted.
    const sObjectSlot& slot = g_Objects[std::uint32_t(id)];
    if (slot.m_Alive != id >> 32 || (slot.m_Object->m_Holders += change) != 0)
        return;
    // Within a run the object is only queued, so somebody may hold it again before the frame
    // destroys it.
    if (s_World)
        s_World->LetGo(*slot.m_Object);
    else
        // Held beyond the end of the run. There is nobody left to hear of it.
        delete slot.m_Object;
}

// The run

World::World(std::unique_ptr<Clock> clock) : m_Clock(std::move(clock)), m_StartedAt(m_Clock->Steady())
{
    assert(!s_World && "one world at a time");
    s_World = this;
    // Must be the first scene made: Scenes() leaves out the first entry without looking at it.
    m_KeptScene = &*CreateScene("Kept");
    m_ActiveScene = &*CreateScene("");
}

World::~World()
{
    if (!m_IsQuitting)
        TellQuit();
    // Hooks may still make objects; those go in the next round.
    const auto hasObjects = [](const Scene* scene) { return !scene->m_Roots.empty(); };
    // Rounds 0 to 19 run with hooks. From round 20 on they are over, so that the loop comes to an
    // end.
    for (int round = 0; std::any_of(m_Scenes.begin(), m_Scenes.end(), hasObjects); ++round)
    {
        m_AreHooksOver = round >= MOST_ROUNDS;
        // The kept ones last. A hook may end whole scenes.
        for (const Ref<Scene>& scene : std::vector<Ref<Scene>>(m_Scenes.rbegin(), m_Scenes.rend()))
            for (const Ref<SceneObject>& root : scene->Roots())
                engine::DestroyNow(root);
    }
    m_AreHooksOver = false;
    // These never joined m_Scenes, so the rounds above have not reached them.
    for (const sComingScene& coming : m_ComingScenes)
        engine::DestroyNow(coming.m_Scene);
    CloseResources();
    // Remains may be the last to hold something, and what is kept for the run may be asked for once more on the way.
    do
    {
        EndRun();
        // Nobody hears these any more, but they may hold something.
        (void)std::exchange(m_Posted, {});
        DestroyDoomed();
        FreeRemains(0);
    } while (!m_Doomed.empty() || !m_LetGo.empty() || !s_KeptForRun.empty());
    for (Scene* scene : m_Scenes)
        delete scene;
    // Cleared last, because AddHolder and Current() need it during all of the above. From here on
    // an object is deleted as soon as its last holder goes.
    s_World = nullptr;
}

World& World::Current()
{
    assert(s_World && "no world yet");
    return *s_World;
}

double World::RealTime() const { return InSeconds(m_Clock->Steady() - m_StartedAt); }

void World::Launch(std::string_view firstScene)
{
    LaunchHook::RunAll(eLaunch::BEFORE_FIRST_SCENE);
    LoadScene(firstScene);
    // Not left to the first frame, so that the launch hooks after it find the scene open.
    OpenScenes();
    LaunchHook::RunAll(eLaunch::AFTER_FIRST_SCENE);
}

// The frame

void World::Step(double seconds)
{
    m_IsInFrame = true;
    ++m_FrameCount;
    // The clock moves before it is read, so m_RealNow is the beginning of this frame and not of
    // the last.
    m_Clock->Move(seconds);
    m_RealFrameTime = std::max(float(seconds), SHORTEST_FRAME);
    m_FrameTime = std::min(m_RealFrameTime, LONGEST_FRAME);
    m_RealNow = RealTime();
    m_Now += m_FrameTime;

    // Before OpenScenes, so that a scene loaded by a posted call opens in this same frame.
    RunPosted();
    OpenScenes();
    // Also here, so that nothing is touched or hit before it has started.
    RunStarts();
    // What is left over carries into the next frame: 0.05 s gives two steps and leaves 0.01 s. The
    // tolerance lets a sum just short of 0.02 count as a step, and the longest frame keeps it to
    // about five steps.
    for (m_PhysicsTime += m_FrameTime; m_PhysicsTime > PHYSICS_STEP - TIME_TOLERANCE; m_PhysicsTime -= PHYSICS_STEP)
    {
        m_Physics.Run("OnPhysicsStep", [](Component& component) { component.OnPhysicsStep(); });
        m_Routines.Run(eWait::PHYSICS_STEP);
        RunStarts();
        RunPhase(ePhase::PHYSICS);
    }
    RunPhase(ePhase::TOUCHES);
    RunStarts();
    m_Frame.Run("OnFrame", [](Component& component) { component.OnFrame(); });
    m_Routines.Run(eWait::NEXT_FRAME);
    RunPhase(ePhase::TWEENS);
    RunPhase(ePhase::ANIMATIONS);
    RunStarts();
    // The map is sorted, so lower orders run first.
    for (auto& [order, list] : m_Late)
        list.Run("OnLateFrame", [](Component& component) { component.OnLateFrame(); });
    // Before layout and drawing, so that what was destroyed in this frame is not drawn in it.
    DestroyDoomed();

    RunPhase(ePhase::LAYOUT);
    RunPhase(ePhase::DRAW);
    m_Routines.Run(eWait::END_OF_FRAME);
    // What these have destroyed must not see another frame.
    DestroyDoomed();
    FreeRemains(m_RemainsLimit);
    // Cleared before the calls below, so a Quit from one of them takes effect at once instead of
    // waiting for another frame.
    m_IsInFrame = false;
    TellFrameEnd();
    if (std::exchange(m_IsQuitAsked, false))
        TellQuit();
}

void World::RunPhase(ePhase phase)
{
    // By index: a service may begin its work in the middle of a phase.
    auto& calls = m_Phases[std::size_t(phase)];
    // The size is read anew each time, so a service added to this phase still gets its turn in it.
    // The call is copied, since such an addition may move the vector's storage.
    for (std::size_t i = 0; i < calls.size(); ++i)
        Guarded(nullptr, "engine service", [call = calls[i]] { call(); });
}

void World::Post(std::function<void()> call)
{
    const std::lock_guard lock(m_PostedMutex);
    m_Posted.push_back(std::move(call));
}

void World::Post(Ref<Object> owner, std::function<void()> call)
{
    Post(
        [owner, call = std::move(call)]
        {
            if (owner)
                Guarded(&*owner, "posted call", call);
        });
}

void World::RunPosted()
{
    std::vector<std::function<void()>> calls;
    {
        // The lock covers only the swap. A call may therefore post again without blocking itself,
        // and what it posts runs in the next frame.
        const std::lock_guard lock(m_PostedMutex);
        calls.swap(m_Posted);
    }
    for (const auto& call : calls)
        Guarded(nullptr, "posted call", call);
}

void World::JoinFrames(Component& component)
{
    const sFrameHooks& hooks = component.GetClass().m_Hooks;
    if (hooks.m_Frame)
        m_Frame.Add(component);
    if (hooks.m_Physics)
        m_Physics.Add(component);
    // The 2 is the place in m_HookPlaces that all late lists share, next to 0 for frames and 1 for
    // physics. A class has one late order, so a component is in one of them at most.
    if (hooks.m_Late)
        m_Late.try_emplace(hooks.m_LateOrder, 2).first->second.Add(component);
}

void World::LeaveFrames(Component& component)
{
    m_Frame.Remove(component);
    m_Physics.Remove(component);
    // Asked first, because at() throws when no list of this order was ever made.
    if (component.m_HookPlaces[2])
        m_Late.at(component.GetClass().m_Hooks.m_LateOrder).Remove(component);
}

void World::RunStarts()
{
    // Start hooks may switch on more components, which land in the emptied list and get another
    // pass. One that is listed twice starts once, and one that has stopped running is dropped.
    while (!m_Starting.empty())
        for (const Ref<Component>& component : std::exchange(m_Starting, {}))
            if (component && component->m_IsRunning && !std::exchange(component->m_IsStarted, true))
            {
                Guarded(&*component, "OnStart", [&] { component->OnStart(); });
                // Its own OnStart may have switched it off.
                if (component->m_IsRunning)
                    JoinFrames(*component);
            }
}

// The app

template <class Hook>
void World::TellActive(const char* name, Hook hook)
{
    // The list is made beforehand, so each component is checked again at its turn: an earlier hook
    // may have destroyed it or switched off its object.
    for (const Ref<Component>& component : FindAll<Component>())
        if (component && component->m_IsCreated && component->m_Owner->m_IsActive)
            Guarded(&*component, name, [&] { hook(*component); });
}

void World::SetPaused(bool isPaused)
{
    if (std::exchange(m_IsPaused, isPaused) == isPaused)
        return;
    TellActive("OnAppPause", [&](Component& component) { component.OnAppPause(isPaused); });
    // No frame ends while the app is paused, so this is told here, after the hooks.
    TellFrameEnd();
}

void World::SetFocused(bool isFocused)
{
    if (std::exchange(m_IsFocused, isFocused) != isFocused)
        TellActive("OnAppFocus", [&](Component& component) { component.OnAppFocus(isFocused); });
}

void World::Quit()
{
    if (m_IsInFrame)
        m_IsQuitAsked = true;
    else if (!m_IsQuitting)
        TellQuit();
}

void World::TellQuit()
{
    // Set first, so that the hooks see IsQuitting() and the destructor does not tell them a second
    // time.
    m_IsQuitting = true;
    TellActive("OnAppQuit", [](Component& component) { component.OnAppQuit(); });
}

// What the game calls

double AudioTime()
{
    const auto& clock = World::Current().m_AudioClock;
    return clock ? clock() : RealTime();
}

void SendMessage(std::string_view object, std::string_view function, const std::string& text)
{
    if (const Ref<SceneObject> found = World::Current().Find(object))
        found->Send(function, text);
}

void PostMessage(std::string object, std::string function, std::string text)
{
    // The texts are captured by value, as the caller's are gone by then. The object is looked up
    // only when the call runs.
    World::Current().Post([=] { SendMessage(object, function, text); });
}
}
