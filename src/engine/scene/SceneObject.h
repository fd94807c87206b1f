#pragma once

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"

#include <string>
#include <vector>

namespace engine
{
class Component;

template <class T>
T* Cast(Object* object)
{
    if constexpr (std::is_same_v<T, Object>)
        return object;
    else if constexpr (requires { requires std::is_same_v<typename T::ThisClass, T>; })
        return object && object->GetClass().Is(T::StaticClass()) ? static_cast<T*>(object) : nullptr;
    else
        return dynamic_cast<T*>(object);
}

// A thing in a scene: a name, a place under its parent, and components that make it do something. A reference to its
// place is a reference to it.
class SceneObject final : public Object
{
public:
    using ThisClass = SceneObject;
    static const Class& StaticClass();
    const Class& GetClass() const override { return StaticClass(); }
    std::string Describe() const override;

    const std::string& Name() const { return m_Name; }
    void SetName(std::string name) { m_Name = std::move(name); }
    int Layer() const { return m_Layer; }
    void SetLayer(int layer) { m_Layer = layer; }

    // Its own flag, against whether all its ancestors are active too.
    bool IsActiveSelf() const { return m_IsActiveSelf; }
    bool IsActive() const { return m_IsActive; }
    void SetActive(bool isActive);

    Ref<SceneObject> Parent() const { return m_Parent; }
    std::size_t ChildCount() const { return m_Children.size(); }
    Ref<SceneObject> Child(std::size_t index) const { return m_Children.at(index); }
    // By path, such as "Panel/Close". None when there is no such object.
    Ref<SceneObject> Child(std::string_view path) const;
    // As the last child; none for the root of the scene. Two functions, since mixing them up moves things.
    void AttachKeepingWorld(Ref<SceneObject> parent);
    void AttachKeepingLocal(Ref<SceneObject> parent);

    // Creation and enable hooks run before it returns.
    template <class T>
    Ref<T> AddComponent()
    {
        static_assert(std::is_same_v<typename T::ThisClass, T>, "ENGINE_CLASS is missing in this class");
        return static_cast<T*>(AddComponent(T::StaticClass()));
    }

    // The first of a class, base class or interface; none without.
    template <class T>
    Ref<T> Get() const
    {
        void* part = nullptr;
        Object* const found = Find([](Object* object) -> void* { return Cast<T>(object); }, part);
        return found ? Ref<T>(*found, static_cast<T*>(part)) : Ref<T>();
    }
    // On this object and below it, in the order of the tree.
    template <class T>
    std::vector<Ref<T>> GetAllBelow(bool withInactive = false) const
    {
        std::vector<Ref<T>> all;
        Visit(withInactive, &all, [](Object& object, void* list)
        {
            if (T* const part = Cast<T>(&object))
                static_cast<std::vector<Ref<T>>*>(list)->push_back(Ref<T>(object, part));
        });
        return all;
    }
    template <class T>
    Ref<T> GetAbove() const
    {
        for (const SceneObject* object = this; object; object = object->m_Parent)
            if (const Ref<T> found = object->Get<T>())
                return found;
        return {};
    }

    Vector3 LocalPosition() const { return m_Position; }
    void SetLocalPosition(Vector3 position) { m_Position = position, Moved(); }
    // Degrees, each from 0 to below 360, read back exactly as they were set.
    Vector3 LocalAngles() const { return m_Angles; }
    void SetLocalAngles(Vector3 degrees);
    Quaternion LocalRotation() const { return m_Rotation; }
    void SetLocalRotation(Quaternion rotation);
    Vector3 LocalScale() const { return m_Scale; }
    void SetLocalScale(Vector3 scale) { m_Scale = scale, Moved(); }

    Vector3 Position() const { return Placement().m_Origin; }
    void SetPosition(Vector3 position);
    Quaternion Rotation() const { return Placement().m_Rotation; }
    void SetRotation(Quaternion rotation);
    Vector3 Angles() const;
    void SetAngles(Vector3 degrees);
    Vector3 Forward() const { return Rotation() * Vector3{0, 0, 1}; }

    Vector3 ToWorld(Vector3 local) const;
    Vector3 ToLocal(Vector3 world) const;

private:
    friend class World;
    friend class Component;
    friend class TemplateLoader;

    // The world placement: three axes with scale, an origin, and the rotation by itself.
    struct sPlacement
    {
        Vector3 m_X{1, 0, 0}, m_Y{0, 1, 0}, m_Z{0, 0, 1}, m_Origin;
        Quaternion m_Rotation;
    };
    const sPlacement& Placement() const;
    void Moved();
    void Attach(SceneObject* parent);
    Object* AddComponent(const Class& type);

    Object* Find(void* (*cast)(Object*), void*& part) const;
    void Visit(bool withInactive, void* context, void (*visit)(Object&, void*)) const;

    std::string m_Name;
    int m_Layer = 0;
    bool m_IsActiveSelf = true;
    bool m_IsActive = false;
    // Templates are outside the world: nothing in them runs.
    bool m_IsInWorld = false;
    mutable bool m_IsPlacementKnown = false;

    SceneObject* m_Parent = nullptr;
    std::vector<SceneObject*> m_Children;
    std::vector<Component*> m_Components;

    Vector3 m_Position, m_Angles, m_Scale{1, 1, 1};
    Quaternion m_Rotation;
    mutable sPlacement m_Placement;
};
}
