#include "engine/scene/World.h"

#include <algorithm>
#include <cassert>

namespace engine
{
namespace
{
constexpr float LONGEST_FRAME = 1.0f / 3;
constexpr float SHORTEST_FRAME = 1e-6f;
constexpr double PHYSICS_STEP = 0.02;
// Sums of frame times miss a round number by less than this.
constexpr double TIME_TOLERANCE = 1e-5;

World* s_World = nullptr;

std::vector<std::pair<void (*)(void*), void*>>& KeptForRun()
{
    static std::vector<std::pair<void (*)(void*), void*>> s_Kept;
    return s_Kept;
}
}

void AtEndOfRun(void (*clear)(void*), void* what) { KeptForRun().emplace_back(clear, what); }

void EndRun()
{
    auto& kept = KeptForRun();
    while (!kept.empty())
    {
        const auto [clear, what] = kept.back();
        kept.pop_back();
        clear(what);
    }
}

// The per-frame hooks

void HookList::Add(Component& component)
{
    if (component.m_HookPlaces[m_Kind])
        return;
    m_Components.push_back(&component);
    component.m_HookPlaces[m_Kind] = std::uint32_t(m_Components.size());
}

void HookList::Remove(Component& component)
{
    if (const auto place = std::exchange(component.m_HookPlaces[m_Kind], 0))
    {
        m_Components[place - 1] = nullptr;
        m_HasGaps = true;
    }
}

template <class Hook>
void HookList::Run(const char* name, Hook hook)
{
    if (std::exchange(m_HasGaps, false))
    {
        std::erase(m_Components, nullptr);
        for (std::uint32_t i = 0; i < m_Components.size(); ++i)
            m_Components[i]->m_HookPlaces[m_Kind] = i + 1;
    }
    for (std::size_t i = 0, count = m_Components.size(); i < count; ++i)
        if (Component* const component = m_Components[i])
            try
            {
                hook(*component);
            }
            catch (...)
            {
                LogCurrentException(component, name);
            }
}

void World::JoinFrames(Component& component)
{
    const sFrameHooks& hooks = component.GetClass().m_Hooks;
    if (hooks.m_Frame)
        m_Frame.Add(component);
    if (hooks.m_Physics)
        m_Physics.Add(component);
    if (hooks.m_Late)
        m_Late.try_emplace(hooks.m_LateOrder, 2).first->second.Add(component);
}

void World::LeaveFrames(Component& component)
{
    m_Frame.Remove(component);
    m_Physics.Remove(component);
    if (component.m_HookPlaces[2])
        m_Late.at(component.GetClass().m_Hooks.m_LateOrder).Remove(component);
}

void AddHolder(std::uint64_t id, int change) noexcept
{
    const sObjectSlot& slot = g_Objects[std::uint32_t(id)];
    if (slot.m_Alive == id >> 32 && (slot.m_Object->m_Holders += change) == 0)
        World::Current().Destroy(*slot.m_Object);
}

// The run and the frame

World::World()
{
    assert(!s_World && "one world at a time");
    s_World = this;
}

World::~World()
{
    // Hooks may still make objects; those go in the next round.
    while (!m_Roots.empty())
        DestroyNow(*m_Roots.back());
    for (const auto& [path, resource] : std::exchange(m_Resources, {}))
        if (resource)
            DestroyNow(*resource);
    EndRun();
    // Remains may be the last to hold something.
    do
    {
        DestroyDoomed();
        FreeRemains(0);
    } while (!m_Doomed.empty());
    s_World = nullptr;
}

World& World::Current()
{
    assert(s_World && "no world yet");
    return *s_World;
}

void World::Step(float seconds)
{
    ++m_FrameCount;
    m_RealFrameTime = std::max(seconds, SHORTEST_FRAME);
    m_FrameTime = std::max(std::min(m_RealFrameTime, LONGEST_FRAME) * m_TimeScale, SHORTEST_FRAME);
    m_RealNow += m_RealFrameTime;
    m_Now += m_FrameTime;

    for (const auto& call : std::exchange(m_Posted, {}))
        Guarded(nullptr, "posted call", call);

    // Also here, so that nothing is touched or hit before it has started.
    RunStarts();
    for (m_PhysicsTime += m_FrameTime; m_PhysicsTime > PHYSICS_STEP - TIME_TOLERANCE; m_PhysicsTime -= PHYSICS_STEP)
    {
        m_Physics.Run("OnPhysicsStep", [](Component& component) { component.OnPhysicsStep(); });
        RunRoutines(eWait::PHYSICS_STEP);
        RunPhase(ePhase::PHYSICS);
    }
    RunPhase(ePhase::TOUCHES);
    RunStarts();
    m_Frame.Run("OnFrame", [](Component& component) { component.OnFrame(); });
    RunRoutines(eWait::NEXT_FRAME);
    RunPhase(ePhase::TWEENS);
    RunPhase(ePhase::ANIMATIONS);
    RunStarts();
    for (auto& [order, list] : m_Late)
        list.Run("OnLateFrame", [](Component& component) { component.OnLateFrame(); });
    DestroyDoomed();

    RunPhase(ePhase::LAYOUT);
    RunPhase(ePhase::DRAW);
    RunRoutines(eWait::END_OF_FRAME);
    // What these have destroyed must not see another frame.
    DestroyDoomed();
    FreeRemains(m_RemainsLimit);
}

void World::RunPhase(ePhase phase)
{
    // By index: a service may begin its work in the middle of a phase.
    auto& calls = m_Phases[std::size_t(phase)];
    for (std::size_t i = 0; i < calls.size(); ++i)
        Guarded(nullptr, "engine service", [call = calls[i]] { call(); });
}

void World::RunStarts()
{
    while (!m_Starting.empty())
        for (Component* component : std::exchange(m_Starting, {}))
            if (component->m_IsRunning && !std::exchange(component->m_IsStarted, true))
            {
                Guarded(component, "OnStart", [&] { component->OnStart(); });
                if (component->m_IsRunning)
                    JoinFrames(*component);
            }
}

void World::Quit()
{
    for (SceneObject* root : std::vector(m_Roots))
        for (Ref<Component> component : root->GetAllBelow<Component>())
            Guarded(&*component, "OnAppQuit", [&] { component->OnAppQuit(); });
}

// Activity

void World::RefreshActivity(SceneObject& object)
{
    const bool isActive = object.m_IsInWorld && object.m_IsActiveSelf && (!object.m_Parent || object.m_Parent->m_IsActive);
    std::vector<Component*> changed;
    const auto mark = [&](auto& self, SceneObject& at, bool now) -> void
    {
        if (at.m_IsActive == now)
            return;
        at.m_IsActive = now;
        changed.insert(changed.end(), at.m_Components.begin(), at.m_Components.end());
        for (SceneObject* child : at.m_Children)
            self(self, *child, now && child->m_IsActiveSelf);
    };
    mark(mark, object, isActive);

    if (isActive)
        return Wake(changed);
    for (Component* component : changed)
    {
        Rest(*component);
        component->StopRoutines();
    }
}

// All are created before the first is enabled. Each hook may switch off or destroy what comes after it.
void World::Wake(const std::vector<Component*>& components)
{
    for (Component* component : components)
        if (component->m_Owner->m_IsActive && !component->m_IsDying && !std::exchange(component->m_IsCreated, true))
            Guarded(component, "OnCreate", [&] { component->OnCreate(); });

    for (Component* component : components)
    {
        if (!component->IsActiveAndEnabled() || component->m_IsDying || std::exchange(component->m_IsRunning, true))
            continue;
        Guarded(component, "OnEnable", [&] { component->OnEnable(); });
        if (!component->m_IsStarted)
            m_Starting.push_back(component);
        else if (component->m_IsRunning)
            JoinFrames(*component);
    }
}

void World::Rest(Component& component)
{
    if (!std::exchange(component.m_IsRunning, false))
        return;
    LeaveFrames(component);
    Guarded(&component, "OnDisable", [&] { component.OnDisable(); });
}

// Making and copying

Ref<SceneObject> World::Create(std::string name, Ref<SceneObject> parent)
{
    auto* const object = new SceneObject;
    object->m_Name = std::move(name);
    object->m_IsInWorld = true;
    m_Roots.push_back(object);
    object->Attach(parent ? &*parent : nullptr);
    return object;
}

Ref<SceneObject> World::Copy(SceneObject& original, Ref<SceneObject> parent)
{
    SceneObject* const copy = CopyTree(original, true);
    copy->m_Name += "(Clone)";
    m_Roots.push_back(copy);
    copy->Attach(parent ? &*parent : nullptr);
    return copy;
}

SceneObject* World::CopyTree(const SceneObject& original, bool isInWorld)
{
    const Copying copying;
    std::vector<Component*> made;
    const auto copyOne = [&](auto& self, const SceneObject& from, SceneObject* parent) -> SceneObject*
    {
        auto* const to = new SceneObject;
        copying.Pair(from, *to);
        to->m_Name = from.m_Name;
        to->m_Layer = from.m_Layer;
        to->m_IsActiveSelf = from.m_IsActiveSelf;
        to->m_IsInWorld = isInWorld;
        to->m_Parent = parent;
        to->m_Position = from.m_Position;
        to->m_Angles = from.m_Angles;
        to->m_Rotation = from.m_Rotation;
        to->m_Scale = from.m_Scale;

        to->m_Components.reserve(from.m_Components.size());
        for (Component* component : from.m_Components)
        {
            const Class& type = component->GetClass();
            auto* const copy = static_cast<Component*>(type.m_Make());
            copying.Pair(*component, *copy);
            copy->m_Owner = to;
            copy->m_IsEnabled = component->m_IsEnabled;
            for (const sClassMember& member : type.Members(*component))
                if (member.m_Type)
                    member.m_Type->m_Copy(reinterpret_cast<char*>(copy) + member.m_Offset, reinterpret_cast<char*>(component) + member.m_Offset);
            to->m_Components.push_back(copy);
            made.push_back(copy);
        }
        to->m_Children.reserve(from.m_Children.size());
        for (const SceneObject* child : from.m_Children)
            to->m_Children.push_back(self(self, *child, to));
        return to;
    };
    SceneObject* const copy = copyOne(copyOne, original, nullptr);

    for (Component* component : made)
        for (const sClassMember& member : component->GetClass().Members(*component))
            if (member.m_Type && member.m_Type->m_Lead)
                member.m_Type->m_Lead(copying, reinterpret_cast<char*>(component) + member.m_Offset);
    return copy;
}

Ref<SceneObject> World::Find(std::string_view name) const
{
    const auto search = [&](auto& self, const std::vector<SceneObject*>& objects) -> SceneObject*
    {
        for (SceneObject* object : objects)
            if (object->m_IsActive)
            {
                if (object->m_Name == name)
                    return object;
                if (SceneObject* const below = self(self, object->m_Children))
                    return below;
            }
        return nullptr;
    };
    return search(search, m_Roots);
}

// Destroying

void World::DestroyDoomed()
{
    for (std::size_t i = 0; i < m_Doomed.size(); ++i)
        DestroyNow(*m_Doomed[i]);
    m_Doomed.clear();
}

void World::DestroyNow(Object& object)
{
    if (object.m_IsDying)
        return;
    std::vector<Object*> dying;
    if (auto* const sceneObject = Cast<SceneObject>(&object))
        Farewell(*sceneObject, dying);
    else if (auto* const component = Cast<Component>(&object))
        Farewell(*component, dying);
    else
        dying.push_back(&object);

    // Every hook has run. They go now, and stay readable for a while.
    for (Object* gone : dying)
    {
        g_Objects[gone->m_Slot].m_Alive = 0;
        m_Remains.push_back(gone);
        if (auto* const part = Cast<Component>(gone); part && !part->m_Owner->m_IsDying)
            std::erase(part->m_Owner->m_Components, part);
        auto* const thing = Cast<SceneObject>(gone);
        if (thing && !(thing->m_Parent && thing->m_Parent->m_IsDying))
            std::erase(thing->m_Parent ? thing->m_Parent->m_Children : m_Roots, thing);
    }
}

// Parents first: a child that is moved away before its turn survives.
void World::Farewell(SceneObject& object, std::vector<Object*>& dying)
{
    object.m_IsDying = true;
    dying.push_back(&object);
    const auto sayAll = [&](auto& list)
    {
        const auto isLeft = [](const Object* part) { return !part->m_IsDying; };
        for (auto next = list.begin(); (next = std::find_if(list.begin(), list.end(), isLeft)) != list.end();)
            Farewell(**next, dying);
    };
    sayAll(object.m_Components);
    sayAll(object.m_Children);
}

void World::Farewell(Component& component, std::vector<Object*>& dying)
{
    component.m_IsDying = true;
    dying.push_back(&component);
    Rest(component);
    component.StopRoutines();
    if (component.m_IsCreated)
        Guarded(&component, "OnDestroy", [&] { component.OnDestroy(); });
}

void World::FreeRemains(std::size_t limit)
{
    for (; m_Remains.size() > limit; m_Remains.pop_front())
        delete m_Remains.front();
}

// Routines

StartedRoutine World::StartRoutine(Component& owner, Routine routine)
{
    if (routine.IsOver())
        return StartedRoutine(routine);
    if (!owner.m_Owner->m_IsActive || owner.m_IsDying)
    {
        LogError(owner.Describe() + ": a routine needs an active object");
        routine.Stop();
        return StartedRoutine(routine);
    }
    routine.m_State->m_Owner = &owner;
    m_Routines.push_back(routine.m_State);
    owner.m_Routines.push_back(routine);
    Advance(*routine.m_State);
    return StartedRoutine(routine);
}

// Runs a routine, and those it waits for, until there is something to wait for.
void World::Advance(sRoutineState& root)
{
    while (true)
    {
        Routine current = root.m_Inner.empty() ? Routine(root.shared_from_this()) : root.m_Inner.back();
        // Also while an inner one runs: what is stopped from inside goes when the step is over.
        root.m_IsRunning = true;
        Guarded(root.m_Owner, "routine", [&] { current.Step(); });
        root.m_IsRunning = false;
        if (root.m_IsStopped)
            return root.Release();
        if (current.IsOver())
        {
            if (root.m_Inner.empty())
                return;
            root.m_Inner.pop_back();
            continue;
        }
        const Wait& wait = current.CurrentWait();
        if (wait.m_Routine && !wait.m_Routine->m_Owner && !wait.m_Routine->IsOver())
        {
            wait.m_Routine->m_Owner = root.m_Owner;
            root.m_Inner.push_back(Routine(wait.m_Routine));
            continue;
        }
        root.m_Pending = wait;
        root.m_Until = wait.m_Seconds + (wait.m_Kind == eWait::REAL_SECONDS ? m_RealNow : m_Now);
        root.m_SincePhase = m_Phase;
        root.m_SinceFrame = m_FrameCount;
        return;
    }
}

bool World::IsDue(sRoutineState& root, eWait phase) const
{
    const Wait& wait = root.m_Pending;
    const bool isOnce = wait.m_Kind == eWait::END_OF_FRAME || wait.m_Kind == eWait::PHYSICS_STEP;
    if (isOnce ? wait.m_Kind != phase || root.m_SincePhase == m_Phase : phase != eWait::NEXT_FRAME || root.m_SinceFrame == m_FrameCount)
        return false;
    if (wait.m_Kind == eWait::SECONDS)
        return m_Now > root.m_Until - TIME_TOLERANCE;
    if (wait.m_Kind == eWait::REAL_SECONDS)
        return m_RealNow > root.m_Until - TIME_TOLERANCE;
    if (wait.m_Routine)
        return wait.m_Routine->IsOver();
    bool isOver = true;
    if (wait.m_IsOver)
        Guarded(root.m_Owner, "condition of a wait", [&] { isOver = (*wait.m_IsOver)(); });
    return isOver;
}

void World::RunRoutines(eWait phase)
{
    ++m_Phase;
    bool isAnyOver = false;
    for (std::size_t i = 0, count = m_Routines.size(); i < count; ++i)
    {
        sRoutineState& routine = *m_Routines[i];
        if (!routine.IsOver() && IsDue(routine, phase))
            Advance(routine);
        isAnyOver |= routine.IsOver();
    }
    if (!isAnyOver)
        return;
    std::erase_if(m_Routines, [](const std::shared_ptr<sRoutineState>& routine)
    {
        if (routine->IsOver())
            std::erase_if(routine->m_Owner->m_Routines, [](const Routine& mine) { return mine.IsOver(); });
        return routine->IsOver();
    });
}
}
