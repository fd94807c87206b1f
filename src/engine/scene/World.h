#pragma once

#include "engine/scene/Component.h"
#include "engine/base/PerRun.h"

#include <deque>
#include <map>
#include <memory>
#include <unordered_map>

namespace engine
{
// The components that have overridden one per-frame hook, and run now.
class HookList
{
public:
    explicit HookList(std::size_t kind) : m_Kind(kind) {}
    void Add(Component& component);
    void Remove(Component& component);

    // Those that join meanwhile wait for the next time.
    template <class Hook>
    void Run(const char* name, Hook hook);

private:
    std::size_t m_Kind;
    bool m_HasGaps = false;
    std::vector<Component*> m_Components;
};

// Where the services under the game take their turn in a frame.
enum class ePhase
{
    // Once for every physics step of 0.02 s, after the components' own.
    PHYSICS,
    TOUCHES,
    TWEENS,
    ANIMATIONS,
    LAYOUT,
    DRAW,
    COUNT,
};

// Everything that lives, and the frame that moves it. There is one at a time; tests make one each.
class World
{
public:
    World();
    ~World();
    static World& Current();

    // Runs one frame.
    void Step(float seconds);

    // Never 0 in hooks. The scaled one stops at a third of a second.
    float FrameTime() const { return m_FrameTime; }
    float RealFrameTime() const { return m_RealFrameTime; }
    double Now() const { return m_Now; }
    void SetTimeScale(float scale) { m_TimeScale = scale; }

    Ref<SceneObject> Create(std::string name, Ref<SceneObject> parent = {});
    Ref<SceneObject> Copy(SceneObject& original, Ref<SceneObject> parent);
    void Destroy(Object& object) { m_Doomed.push_back(&object); }
    void DestroyNow(Object& object);
    // The first active one of exactly this name.
    Ref<SceneObject> Find(std::string_view name) const;

    // For the rest of this run, in the order in which they were added.
    void At(ePhase phase, std::function<void()> call) { m_Phases[std::size_t(phase)].push_back(std::move(call)); }

    // Runs between frames; may be given from inside one.
    void Post(std::function<void()> call) { m_Posted.push_back(std::move(call)); }
    void Quit();

    // So many destroyed objects stay readable. Lists ask theirs for an id long after.
    std::size_t m_RemainsLimit = 50000;

private:
    friend class SceneObject;
    friend class Component;
    friend class TemplateLoader;
    template <class T>
    friend Ref<T> Load(std::string_view path);

    SceneObject* CopyTree(const SceneObject& original, bool isInWorld);

    void RefreshActivity(SceneObject& object);
    void Wake(const std::vector<Component*>& components);
    void Rest(Component& component);
    void JoinFrames(Component& component);
    void LeaveFrames(Component& component);
    void RunStarts();

    void Farewell(SceneObject& object, std::vector<Object*>& dying);
    void Farewell(Component& component, std::vector<Object*>& dying);
    void DestroyDoomed();
    void FreeRemains(std::size_t limit);

    StartedRoutine StartRoutine(Component& owner, Routine routine);
    void Advance(sRoutineState& root);
    bool IsDue(sRoutineState& root, eWait phase) const;
    void RunRoutines(eWait phase);
    void RunPhase(ePhase phase);

    Object* LoadResource(const std::string& path);

    std::vector<SceneObject*> m_Roots;
    std::unordered_map<std::string, Object*> m_Resources;

    HookList m_Frame{0}, m_Physics{1};
    std::map<int, HookList> m_Late;
    std::vector<Component*> m_Starting;
    std::vector<std::shared_ptr<sRoutineState>> m_Routines;
    std::vector<Object*> m_Doomed;
    std::vector<std::function<void()>> m_Posted;
    std::array<std::vector<std::function<void()>>, std::size_t(ePhase::COUNT)> m_Phases;

    std::deque<Object*> m_Remains;

    float m_FrameTime = 0.02f, m_RealFrameTime = 0.02f, m_TimeScale = 1;
    double m_Now = 0, m_RealNow = 0, m_PhysicsTime = 0;
    std::uint64_t m_FrameCount = 0;
    // Counts phases in which routines run, so that a wait made in one is not over in the same.
    std::uint64_t m_Phase = 0;
};

// What the game calls.
inline float FrameTime() { return World::Current().FrameTime(); }

inline void Destroy(Ref<Object> object)
{
    if (object)
        World::Current().Destroy(*object);
}
inline void DestroyNow(Ref<Object> object)
{
    if (object)
        World::Current().DestroyNow(*object);
}

// Copies a template or a live object. Creation and enable hooks run before it returns.
inline Ref<SceneObject> Instantiate(Ref<SceneObject> original, Ref<SceneObject> parent = {}) { return World::Current().Copy(*original, parent); }
template <class T>
Ref<T> Instantiate(Ref<T> original, Ref<SceneObject> parent = {})
{
    return World::Current().Copy(*original->Owner(), parent)->template Get<T>();
}

// A packaged resource by its path without extension: a template, a component on a template's root, or an asset.
// None when there is none, or one of another kind.
template <class T>
Ref<T> Load(std::string_view path)
{
    Object* const found = World::Current().LoadResource(std::string(path));
    if constexpr (std::is_base_of_v<Component, T>)
        return found && Cast<SceneObject>(found) ? static_cast<SceneObject*>(found)->Get<T>() : Ref<T>();
    else
        return Cast<T>(found);
}
}
