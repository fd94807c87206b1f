/*
 * Gives code outside of components a frame and a late-frame event. A single runner, found in the
 * world or made, raises them from its own hooks. The events are kept apart from it, so listeners
 * stay when another runner takes its place.
 */
#include "core/time/UpdateRunner.h"

#include "engine/scene/LaunchHook.h"

namespace game
{
ENGINE_FIELDS(UpdateRunner)

namespace
{
PerRun<Ref<UpdateRunner>> s_Instance;
PerRun<Event<>> s_Update, s_LateUpdate;

// Makes the runner at launch; the accessors below make one later if it is missing.
const LaunchHook s_Start(eLaunch::BEFORE_FIRST_SCENE, UpdateRunner::CreateInstance);
}

Ref<UpdateRunner> UpdateRunner::Instance()
{
    CreateInstance();
    return *s_Instance;
}

void UpdateRunner::CreateInstance()
{
    // No runner is made while quitting, so Instance can be none then, though the events can still
    // be reached.
    if (*s_Instance || IsQuitting())
        return;
    *s_Instance = FindFirst<UpdateRunner>();
    if (*s_Instance)
        return;
    const Ref<SceneObject> object = World::Current().Create(SCENEOBJECT_NAME);
    object->KeepAcrossScenes();
    *s_Instance = object->AddComponent<UpdateRunner>();
}

// Whoever listens needs a runner.
Event<>& UpdateRunner::UpdateCallback()
{
    CreateInstance();
    return *s_Update;
}

Event<>& UpdateRunner::LateUpdateCallback()
{
    CreateInstance();
    return *s_LateUpdate;
}

void UpdateRunner::OnFrame() { s_Update->RaiseGuarded("UpdateCallback"); }
void UpdateRunner::OnLateFrame() { s_LateUpdate->RaiseGuarded("LateUpdateCallback"); }
}
