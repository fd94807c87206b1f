/*
 * Looks for an object named like the class and for the component on it, adds whichever is missing,
 * and makes even a found object outlive its scene.
 */
#include "core/singletons/SingletonComponent.h"

namespace game
{
Ref<Component> FindOrMakeSingleton(const Class& type)
{
    if (IsQuitting())
        return {};
    Ref<SceneObject> object = World::Current().Find(type.m_Name);
    if (!object)
        object = World::Current().Create(std::string(type.m_Name));
    const Ref<Component> found = object->Get(type);
    const Ref<Component> singleton = found ? found : object->AddComponent(type);
    object->KeepAcrossScenes();
    return singleton;
}
}
