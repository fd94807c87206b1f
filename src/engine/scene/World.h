#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Held.h"
#include "engine/base/PerRun.h"
#include "engine/scene/HookList.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/Scene.h"

#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <unordered_map>

namespace engine
{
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

// A place in the world.
struct sPose
{
    Vector3 m_Position;
    Quaternion m_Rotation;
};

// Everything that lives, and the frame that moves it. There is one at a time; tests make one each.
class World
{
public:
    // Without a clock that runs by itself, only frames move the time.
    explicit World(std::unique_ptr<Clock> clock = std::make_unique<HandClock>());
    ~World();
    static World& Current();

    // The beginning of the app: the launch hooks, with the first scene between them.
    void Launch(std::string_view firstScene);
    // Runs one frame, so much after the last.
    void Step(double seconds);
    // The start hooks of all that has been switched on since they last ran. A service that reports something within the frame calls
    // it first, so that nobody hears anything before it has started.
    void RunStarts();
    // For the rest of this run, in the order in which they were added.
    void At(ePhase phase, std::function<void()> call) { m_Phases[std::size_t(phase)].push_back(std::move(call)); }

    // Runs at the beginning of the next frame, if its owner still exists then. From any thread.
    void Post(std::function<void()> call);
    void Post(Ref<Object> owner, std::function<void()> call);

    // Each tells the active objects of a change. A paused app has no frames.
    void SetPaused(bool isPaused);
    void SetFocused(bool isFocused);
    bool IsPaused() const { return m_IsPaused; }
    // Tells them that the app ends; asked for within a frame, at its end. The program destroys the world then.
    void Quit();
    // From then on singletons can still be reached, but nothing new should be made.
    bool IsQuitting() const { return m_IsQuitting; }

    // Above 0 and at most 0.1 s, so that nothing jumps after a hitch.
    float FrameTime() const { return m_FrameTime; }
    // As long as it really took.
    float RealFrameTime() const { return m_RealFrameTime; }
    // Sum of the frame times, and the real time at the beginning of this frame.
    double Now() const { return m_Now; }
    double RealNow() const { return m_RealNow; }
    double RealTime() const;
    std::uint64_t FrameCount() const { return m_FrameCount; }
    Clock& GetClock() { return *m_Clock; }
    // Sound keeps a time of its own once there is an output.
    std::function<double()> m_AudioClock;

    // In the active scene, or under a parent.
    Ref<SceneObject> Create(std::string name, Ref<SceneObject> parent = {});
    // Of a template or a live object. Without a pose it stands where the original does under its own parent.
    Ref<SceneObject> Copy(const SceneObject& original, Ref<SceneObject> parent, std::optional<sPose> pose = {});
    // Copies its object; gives the component's counterpart.
    Ref<Component> Copy(const Component& original, Ref<SceneObject> parent);
    void Destroy(Object& object) { m_Doomed.push_back(&object); }
    // Destroys it with the others of this frame, unless somebody holds it again by then.
    void LetGo(Object& object) { m_LetGo.push_back(&object); }
    void DestroyNow(Object& object);
    // Called before the first hook of anything that is destroyed, with all below it.
    void BeforeDestruction(std::function<void(Ref<Object>)> call) { m_BeforeDestruction.push_back(std::move(call)); }

    // An empty one.
    Ref<Scene> CreateScene(std::string name);
    // By name or path. Its objects come alive at the beginning of the next frame. None, and an error, when there is no such scene.
    Ref<Scene> LoadScene(std::string_view name, eSceneMode mode = eSceneMode::SINGLE);
    // The file is read in a later frame, and its objects come alive after that.
    SceneLoad LoadSceneInBackground(std::string_view name, eSceneMode mode = eSceneMode::SINGLE);
    // Its objects are destroyed with the others of this frame.
    Operation UnloadScene(Ref<Scene> scene);
    // Those that are loaded, in the order in which they were; the one of kept objects is not among them.
    std::vector<Ref<Scene>> Scenes() const;
    // The first of this name that is loaded.
    Ref<Scene> FindScene(std::string_view name) const;
    // The path of a scene by its place in the game's list.
    std::string ScenePath(std::size_t index) const;
    // Takes the objects that are made without a parent.
    Ref<Scene> ActiveScene() const { return m_ActiveScene; }
    void SetActiveScene(Ref<Scene> scene);
    // Holds what outlives the others.
    Ref<Scene> KeptScene() const { return m_KeptScene; }

    // The first active object of exactly this name.
    Ref<SceneObject> Find(std::string_view name) const;
    std::vector<Ref<SceneObject>> FindTagged(std::string_view tag) const;
    // Of a class, base class or interface in all loaded scenes.
    template <class T>
    Ref<T> FindFirst(bool withInactive = false) const
    {
        for (const Scene* scene : m_Scenes)
            for (const SceneObject* root : scene->m_Roots)
                if (const Ref<T> found = root->GetBelow<T>(withInactive))
                    return found;
        return {};
    }
    template <class T>
    std::vector<Ref<T>> FindAll(bool withInactive = false) const
    {
        std::vector<Ref<T>> all;
        for (const Scene* scene : m_Scenes)
            for (const SceneObject* root : scene->m_Roots)
                root->AddAllBelow(all, withInactive);
        return all;
    }

    // So many destroyed objects stay readable. Lists ask theirs for an id long after.
    std::size_t m_RemainsLimit = 50000;

    // Sums of frame times miss a round number by less than this.
    static constexpr double TIME_TOLERANCE = 1e-5;

private:
    friend class SceneObject;
    friend class Component;
    friend class TemplateLoader;

    // A scene that has been asked for and has not come alive.
    struct sComingScene
    {
        Ref<Scene> m_Scene;
        eSceneMode m_Mode;
        std::string m_Path;
        Operation m_Operation;
        Ref<SceneObject> m_Template;
    };

    template <class Accept>
    SceneObject* Search(const std::vector<SceneObject*>& objects, const Accept& accept) const;
    SceneObject* CopyTree(const SceneObject& original, bool isInWorld);
    void PlaceCopy(SceneObject& copy, Ref<SceneObject> parent, std::optional<sPose> pose);

    void RefreshActivity(SceneObject& object) { RefreshActivity(std::vector{&object}); }
    void RefreshActivity(const std::vector<SceneObject*>& objects);
    void Wake(const std::vector<Component*>& components);
    void Rest(Component& component);
    void JoinFrames(Component& component);
    void LeaveFrames(Component& component);
    void RunPosted();
    void RunPhase(ePhase phase);
    template <class Hook>
    void TellActive(const char* name, Hook hook);
    void TellQuit();

    void OpenScenes();
    void Open(const sComingScene& coming);
    void Forget(Scene& scene);

    void Farewell(Object& object, std::vector<Object*>& dying);
    bool FarewellParts(Object& object, std::vector<Object*>& dying);
    void Remove(Object& gone);
    void Empty(SceneObject& gone);
    void DestroyDoomed();
    void FreeRemains(std::size_t limit);

    // The kept one is the first.
    std::vector<Scene*> m_Scenes;
    Scene* m_KeptScene = nullptr;
    Scene* m_ActiveScene = nullptr;
    std::vector<sComingScene> m_ComingScenes;

    HookList m_Frame{0}, m_Physics{1};
    std::map<int, HookList> m_Late;
    std::vector<Ref<Component>> m_Starting;
    RoutineRunner m_Routines{*this};
    std::array<std::vector<std::function<void()>>, std::size_t(ePhase::COUNT)> m_Phases;

    std::mutex m_PostedMutex;
    std::vector<std::function<void()>> m_Posted;

    std::vector<Object*> m_Doomed, m_LetGo;
    std::vector<std::function<void(Ref<Object>)>> m_BeforeDestruction;
    // What was destroyed in one frame is freed together, since its parts know each other.
    std::deque<std::vector<Object*>> m_Remains{1};
    std::size_t m_RemainsCount = 0;

    std::unique_ptr<Clock> m_Clock;
    Ticks m_StartedAt;
    float m_FrameTime = 0.02f, m_RealFrameTime = 0.02f;
    double m_Now = 0, m_RealNow = 0, m_PhysicsTime = 0;
    std::uint64_t m_FrameCount = 0;

    bool m_IsInFrame = false;
    bool m_IsPaused = false;
    bool m_IsFocused = true;
    bool m_IsQuitAsked = false;
    bool m_IsQuitting = false;
    // Classes that make each other anew whenever they are destroyed would go on for ever. After so many rounds nobody is
    // asked any more.
    static constexpr int MOST_ROUNDS = 20;
    bool m_AreHooksOver = false;
};

// What the game calls.

inline float FrameTime() { return World::Current().FrameTime(); }
inline float RealFrameTime() { return World::Current().RealFrameTime(); }
// Seconds since the start, the same during a frame.
inline double GameTime() { return World::Current().Now(); }
// Seconds since the start at this moment, the time included in which the device slept.
inline double RealTime() { return World::Current().RealTime(); }
double AudioTime();
// For measuring within a frame.
inline Ticks Stopwatch() { return World::Current().GetClock().Stopwatch(); }
inline UtcTime UtcNow() { return World::Current().GetClock().Utc(); }

inline bool IsQuitting() { return World::Current().IsQuitting(); }

// After the late hooks of this frame; until then the object works and counts as present. Twice does no harm.
inline void Destroy(Ref<Object> object)
{
    if (object)
        World::Current().Destroy(*object);
}
// Gives up the caller's share of something that was made at run time.
template <class T>
void Destroy(Held<T>& held)
{
    held = {};
}
inline void DestroyNow(Ref<Object> object)
{
    if (object)
        World::Current().DestroyNow(*object);
}

// Copies a template or a live object, at its own placement under the parent. Creation and enable hooks run before it returns.
inline Ref<SceneObject> Instantiate(Ref<SceneObject> original, Ref<SceneObject> parent = {})
{
    return World::Current().Copy(*original, parent);
}
template <class T>
Ref<T> Instantiate(Ref<T> original, Ref<SceneObject> parent = {})
{
    const Ref<Component> copy = World::Current().Copy(*original, parent);
    return Ref<T>(*copy, static_cast<T*>(&*copy));
}
// The same at a place in the world, where it stands before its hooks run.
inline Ref<SceneObject> InstantiateAt(Ref<SceneObject> original, Vector3 position, Quaternion rotation = {}, Ref<SceneObject> parent = {})
{
    return World::Current().Copy(*original, parent, sPose{position, rotation});
}

template <class T>
Ref<T> FindFirst(bool withInactive = false)
{
    return World::Current().FindFirst<T>(withInactive);
}
template <class T>
std::vector<Ref<T>> FindAll(bool withInactive = false)
{
    return World::Current().FindAll<T>(withInactive);
}

// Calls a listed function by its name on the active object of this name, now or between frames from any thread. What is
// unknown is dropped.
void SendMessage(std::string_view object, std::string_view function, const std::string& text = {});
void PostMessage(std::string object, std::string function, std::string text = {});
}
