#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
// That component of the active object named like its class; both are made where they are missing, and outlive scenes.
// None while the app quits.
Ref<Component> FindOrMakeSingleton(const Class& type);

// Base of the managers that live in the world: `class TouchManager : public SingletonComponent<TouchManager>`, with
// `ENGINE_CLASS(TouchManager, SingletonComponent<TouchManager>)`. One that stands in a scene counts from its creation on
// and goes with its scene; the one created last is the instance.
template <class T>
class SingletonComponent : public SubjectObserver
{
public:
    // Found or made when there is none; none only while the app quits.
    static Ref<T> Instance()
    {
        PrewarmInstance();
        return *s_Instance;
    }
    // Never makes one.
    static bool IsInstanceNull() { return !*s_Instance; }
    static void PrewarmInstance()
    {
        if (IsInstanceNull())
            if (const Ref<Component> made = FindOrMakeSingleton(T::StaticClass()))
                *s_Instance = Cast<T>(made);
    }

protected:
    // Once, at the creation. Overrides call the base.
    virtual void Initialize() { *s_Instance = static_cast<T*>(this); }
    // Once, at the destruction. Overrides call the base.
    virtual void Clear()
    {
        if (*s_Instance == static_cast<T*>(this))
            *s_Instance = nullptr;
    }

    void OnCreate() override { Initialize(); }
    void OnDestroy() override
    {
        SubjectObserver::OnDestroy();
        Clear();
    }

private:
    static inline PerRun<Ref<T>> s_Instance;
};
}
