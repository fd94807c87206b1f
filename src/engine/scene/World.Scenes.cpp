// How scenes come into the world and leave it.

#include "engine/scene/World.h"

#include "engine/resources/Resources.h"

#include <algorithm>

namespace engine
{
// The scenes that can be loaded by number, as paths: the resource "Scenes" of the game. The first is where it starts.
class SceneList : public Asset
{
    ENGINE_CLASS(SceneList, Asset)

public:
    std::vector<std::string> m_Scenes;
};
ENGINE_FIELDS(SceneList, m_Scenes)

namespace
{
// Tries the name below "Scenes/" first, so "Menu" finds "Scenes/Menu", and then just as it was
// given, which serves full paths. Empty when neither loads.
Ref<SceneObject> FindTemplate(const std::string& name)
{
    const auto found = Load<SceneObject>("Scenes/" + name);
    return found ? found : Load<SceneObject>(name);
}

// Gives -1 when the list is absent or does not name the scene. That stops no load; the scene then
// merely has no place in the list.
int FindIndex(std::string_view name)
{
    const auto list = Load<SceneList>("Scenes");
    if (!list)
        return -1;
    // "Scenes/" has 7 characters, so the listed "Scenes/Menu" answers to "Menu" as well as to its
    // full path.
    const auto isIt = [&](std::string_view path) { return path == name || (path.starts_with("Scenes/") && path.substr(7) == name); };
    const auto found = std::find_if(list->m_Scenes.begin(), list->m_Scenes.end(), isIt);
    return found == list->m_Scenes.end() ? -1 : int(found - list->m_Scenes.begin());
}
}

const Class& Scene::StaticClass()
{
    static const Class s_Class("Scene", nullptr, nullptr, {});
    return s_Class;
}

// The scene counts as loaded at once but does not become the active one; callers see to that.
Ref<Scene> World::CreateScene(std::string name)
{
    auto* const scene = new Scene;
    scene->m_Name = std::move(name);
    scene->m_IsLoaded = true;
    m_Scenes.push_back(scene);
    return scene;
}

SceneLoad World::LoadSceneInBackground(std::string_view name, eSceneMode mode)
{
    auto* const scene = new Scene;
    // "Scenes/Menu" has its slash at 6 and becomes "Menu". Without a slash rfind gives npos, and
    // npos + 1 wraps to 0, which keeps the whole name.
    scene->m_Name = name.substr(name.rfind('/') + 1);
    scene->m_Index = FindIndex(name);
    SceneLoad load;
    load.m_Scene = scene;
    m_ComingScenes.push_back({.m_Scene = scene, .m_Mode = mode, .m_Path = std::string(name), .m_Operation = load, .m_Template = {}});
    return load;
}

// Reads the template before anything is queued, so a wrong name leaves the queue as it was.
Ref<Scene> World::LoadScene(std::string_view name, eSceneMode mode)
{
    const auto original = FindTemplate(std::string(name));
    if (!original)
    {
        LogError("there is no scene \"" + std::string(name) + "\"");
        return {};
    }
    const SceneLoad load = LoadSceneInBackground(name, mode);
    // The entry just queued is still the last. With its template set, OpenScenes opens it on its
    // first pass instead of its second.
    m_ComingScenes.back().m_Template = original;
    return load.m_Scene;
}

void World::OpenScenes()
{
    // The queue is emptied first, because the loop and the hooks it sets off may add to it. What
    // they add waits for the next call.
    for (sComingScene& coming : std::exchange(m_ComingScenes, {}))
    {
        // The scene was destroyed while it waited. Its operation finishes all the same, so that
        // nobody waits for ever.
        if (!coming.m_Scene)
            coming.m_Operation.Finish();
        else if (coming.m_Template)
            Open(coming);
        else if ((coming.m_Template = FindTemplate(coming.m_Path)))
        {
            coming.m_Operation.SetProgress(0.5f);
            m_ComingScenes.push_back(coming);
        }
        else
        {
            LogError("there is no scene \"" + coming.m_Path + "\"");
            coming.m_Operation.Finish();
            DestroyNow(*coming.m_Scene);
        }
    }
}

void World::Open(const sComingScene& coming)
{
    Scene& scene = *coming.m_Scene;
    const std::vector<Ref<Scene>> others = Scenes();
    // Joins the list before the others leave it. Otherwise Forget would find only the kept scene
    // left and make an empty one to be active.
    m_Scenes.push_back(&scene);
    if (coming.m_Mode == eSceneMode::SINGLE)
    {
        // The active one last: it takes what the hooks of the others make.
        for (const Ref<Scene>& other : others)
            if (other != ActiveScene())
                engine::DestroyNow(other);
        // Now the active one as well. The scenes that are already gone have become empty Refs,
        // which DestroyNow skips.
        for (const Ref<Scene>& other : others)
            engine::DestroyNow(other);
        m_ActiveScene = &scene;
    }

    // The file is one tree, whose root stands for the scene itself.
    SceneObject* const root = CopyTree(*coming.m_Template, true);
    if (!root->m_Components.empty())
        LogError(scene.Describe() + ": components belong to its objects, not to the scene");
    for (SceneObject* object : root->m_Children)
    {
        object->m_Parent = nullptr;
        object->m_Scene = &scene;
    }
    // Taken off the root, since destroying it further down would take its children along.
    const std::vector<SceneObject*> objects = std::exchange(root->m_Children, {});
    scene.m_Roots.insert(scene.m_Roots.end(), objects.begin(), objects.end());
    for (SceneObject* object : objects)
        object->TellPlaced(true);
    // Set before RefreshActivity, so that code run from there finds this scene through Scenes()
    // and FindScene.
    scene.m_IsLoaded = true;
    DestroyNow(*root);
    RefreshActivity(objects);
    Operation(coming.m_Operation).Finish();
}

Operation World::UnloadScene(Ref<Scene> scene)
{
    if (!scene)
    {
        Operation done;
        done.Finish();
        return done;
    }
    if (scene == KeptScene())
        throw std::invalid_argument("kept objects have no scene that can be unloaded");
    // This only queues the scene, so it can still be read below. Forget finishes the operation
    // later.
    Destroy(*scene);
    return scene->m_Unloading;
}

// After its objects are gone.
void World::Forget(Scene& scene)
{
    std::erase(m_Scenes, &scene);
    scene.m_IsLoaded = false;
    scene.m_Unloading.Finish();
    if (m_ActiveScene != &scene)
        return;
    // The newest remaining scene takes over. With only the kept one left, an unnamed empty scene
    // is made, so that objects without a parent never land among the kept ones by default.
    m_ActiveScene = m_Scenes.back();
    if (m_ActiveScene == m_KeptScene)
        m_ActiveScene = &*CreateScene("");
}

std::vector<Ref<Scene>> World::Scenes() const
{
    std::vector<Ref<Scene>> loaded(m_Scenes.begin() + 1, m_Scenes.end());
    // One may just be taking the place of the others.
    std::erase_if(loaded, [](const Ref<Scene>& scene) { return !scene->m_IsLoaded; });
    return loaded;
}

Ref<Scene> World::FindScene(std::string_view name) const
{
    // Names are compared without their folder: a scene loaded as "Scenes/Menu" is found as "Menu".
    for (const Ref<Scene>& scene : Scenes())
        if (scene->m_Name == name)
            return scene;
    return {};
}

std::string World::ScenePath(std::size_t index) const
{
    const auto list = Load<SceneList>("Scenes");
    return list && index < list->m_Scenes.size() ? list->m_Scenes[index] : "";
}

void World::SetActiveScene(Ref<Scene> scene)
{
    if (!scene->IsLoaded())
        throw std::invalid_argument(scene->Describe() + " is not loaded");
    m_ActiveScene = &*scene;
}
}
