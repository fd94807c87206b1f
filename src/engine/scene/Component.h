#pragma once

#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"

namespace engine
{
class Collider;

// A part of a scene object that makes it do something. All work at its beginning and end belongs in the hooks: the
// constructor also runs for templates, the destructor long after the object is gone.
class Component : public Object
{
public:
    using ThisClass = Component;
    static const Class& StaticClass();
    std::string Describe() const override;

    // Where a class stands among the late hooks: smaller first.
    static constexpr int LATE_ORDER = 0;
    // A class of which an object has at most one says so.
    static constexpr bool ONE_PER_OBJECT = false;

    Ref<SceneObject> Owner() const { return m_Owner; }
    bool IsEnabled() const { return m_IsEnabled; }
    // Stops and resumes the hooks of every frame. Routines go on.
    void SetEnabled(bool isEnabled);
    bool IsActiveAndEnabled() const { return m_IsEnabled && m_Owner->m_IsActive; }

    template <class T>
    Ref<T> Get() const
    {
        MustExist();
        return m_Owner->Get<T>();
    }

    // Runs up to the first wait before it returns. Ends with the component, or when its object is deactivated.
    StartedRoutine Start(Routine routine);
    // Those that this component has started. One that is in the middle of a step finishes it.
    void StopRoutines();

protected:
    // Once, when its object is active for the first time; for all of a tree before the first is enabled. It happens inside
    // the call that adds, instantiates or activates.
    virtual void OnCreate() {}
    // Its object has come under another parent or to another place among its siblings, or both are new. Also while inactive.
    virtual void OnPlaced() {}
    // Whenever it is enabled and its object active, and no longer.
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    // Once, before its first frame.
    virtual void OnStart() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    // Every 0.02 s of game time, before bodies move.
    virtual void OnPhysicsStep() {}
    // Where OnCreate ran, before anything of the tree is gone.
    void OnDestroy() override {}

    // The app, for active objects only: sent to the background and back, lost and got the focus, about to end.
    virtual void OnAppPause(bool) {}
    virtual void OnAppFocus(bool) {}
    virtual void OnAppQuit() {}

    // From physics, after the step: another object's volume has met or left one of this object.
    virtual void OnTriggerEnter(Ref<Collider>) {}
    virtual void OnTriggerExit(Ref<Collider>) {}
    virtual void OnCollisionEnter(Ref<Collider>) {}
    // From the canvas: the rectangle of this object has another size.
    virtual void OnRectChanged() {}

private:
    friend class SceneObject;
    friend class World;
    friend class HookList;
    friend class RoutineRunner;
    friend class TemplateLoader;
    friend class Physics;
    friend class CanvasLayout;

    SceneObject* m_Owner = nullptr;
    std::vector<Routine> m_Routines;
    std::array<std::uint32_t, 3> m_HookPlaces{};
    bool m_IsEnabled = true;
    bool m_IsCreated = false;
    bool m_IsRunning = false;
    bool m_IsStarted = false;
};
}
