#pragma once

#include "engine/base/Operation.h"
#include "engine/scene/SceneObject.h"

namespace engine
{
enum class eSceneMode
{
    // All other scenes go, with what is not kept.
    SINGLE,
    ADDITIVE,
};

// Objects that come and go together. Several scenes can be loaded at once, even one file twice. A Ref to one tests false
// once it is unloaded.
class Scene final : public Object
{
public:
    using ThisClass = Scene;
    static const Class& StaticClass();
    const Class& GetClass() const override { return StaticClass(); }
    std::string Describe() const override { return "scene " + m_Name; }

    const std::string& Name() const { return m_Name; }
    // Its place in the game's list of scenes; -1 when it is not in it.
    int Index() const { return m_Index; }
    // False until its objects have come alive.
    bool IsLoaded() const { return m_IsLoaded; }
    std::vector<Ref<SceneObject>> Roots() const { return {m_Roots.begin(), m_Roots.end()}; }

    template <class T>
    std::vector<Ref<T>> GetAll(bool withInactive = false) const
    {
        std::vector<Ref<T>> all;
        for (const SceneObject* root : m_Roots)
            root->AddAllBelow(all, withInactive);
        return all;
    }

private:
    friend class World;
    friend class SceneObject;

    std::string m_Name;
    int m_Index = -1;
    Operation m_Unloading;
    bool m_IsLoaded = false;
    std::vector<SceneObject*> m_Roots;
};

// A scene on its way: `co_yield load;` goes on after its start hooks.
struct SceneLoad : Operation
{
    Ref<Scene> m_Scene;
};
}
