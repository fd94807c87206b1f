#pragma once

#include "engine/Engine.h"

namespace game
{
// Base of the single objects that need no place in the world: `class PauseManager : public Singleton<PauseManager>`.
template <class T>
class Singleton : public Object
{
public:
    // Made on first use; none only while the app quits.
    static Ref<T> Instance()
    {
        PrewarmInstance();
        return *s_Instance;
    }
    // Never makes one.
    static bool IsInstanceNull() { return !*s_Instance; }
    static void PrewarmInstance()
    {
        if (!IsInstanceNull() || IsQuitting())
            return;
        // Known before it begins, so that what it calls finds it.
        *s_Instance = Ref<T>(new T);
        const Held<T> made = *s_Instance;
        made->Initialize();
    }

    // Once, right after it was made.
    virtual void Initialize() {}
    // Gives it up: the next use makes a new one. Overrides call the base, then let go of what is theirs; the object stays
    // until the end of the frame.
    virtual void Clear() { *s_Instance = Held<T>(); }

private:
    static inline PerRun<Held<T>> s_Instance;
};
}
