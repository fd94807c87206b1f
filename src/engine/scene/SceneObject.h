#pragma once

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"

#include <string>
#include <vector>

namespace engine
{
class Component;
struct Matrix;
class Scene;

// The same object as another of its classes or interfaces; none when it is none of that kind, or gone.
template <class T, class U>
Ref<T> Cast(Ref<U> ref)
{
    T* part = nullptr;
    if (ref)
    {
        if constexpr (std::is_base_of_v<Object, U>)
            part = Cast<T>(static_cast<Object*>(&*ref));
        else
            part = dynamic_cast<T*>(&*ref);
    }
    return part ? Ref<T>(ref, part) : Ref<T>();
}

// A thing in a scene: a name, a place under its parent, and components that make it do something. A reference to its
// place is a reference to it. Once destroyed it can still be asked for what it holds itself; whatever would look at the
// world around it, or change it, throws MissingReference.
class SceneObject final : public Object
{
public:
    using ThisClass = SceneObject;
    static const Class& StaticClass();
    const Class& GetClass() const override { return StaticClass(); }
    std::string Describe() const override;

    const std::string& Name() const { return m_Name; }
    void SetName(std::string name) { m_Name = std::move(name); }
    // Marks objects that are looked for together.
    const std::string& Tag() const { return m_Tag; }
    void SetTag(std::string tag) { m_Tag = std::move(tag); }
    // One of 32, which cameras and rays choose by. Layers.h has their names. One that doesn't exist changes nothing.
    int Layer() const { return m_Layer; }
    void SetLayer(int layer) { m_Layer = layer >= 0 && layer < 32 ? layer : m_Layer; }
    void SetLayerOfAll(int layer);

    // Its own flag, against whether all its ancestors are active too.
    bool IsActiveSelf() const { return m_IsActiveSelf; }
    bool IsActive() const { return m_IsActive; }
    void SetActive(bool isActive);
    // With the flags of all descendants.
    void SetActiveOfAll(bool isActive);

    // That of its topmost parent.
    Ref<Scene> GetScene() const;
    // Together with what hangs below it. Only the topmost object can be kept; what hangs below one that is kept already is.
    void KeepAcrossScenes();

    Ref<SceneObject> Parent() const { return m_Parent; }
    Ref<SceneObject> Root() const;
    bool IsBelow(Ref<SceneObject> ancestor) const;
    std::size_t ChildCount() const { return m_Children.size(); }
    Ref<SceneObject> Child(std::size_t index) const;
    // By path, such as "Panel/Close". None when there is no such object.
    Ref<SceneObject> Child(std::string_view path) const;
    // As the last child; none for the root of the scene. Two functions, since mixing them up moves things.
    void AttachKeepingWorld(Ref<SceneObject> parent);
    void AttachKeepingLocal(Ref<SceneObject> parent);
    // Its place among the children of its parent, or among the roots of its scene. Beyond the end counts as last.
    std::size_t ChildIndex() const;
    void SetChildIndex(std::size_t index);

    // Creation and enable hooks run before it returns. None when there may be only one and there is.
    template <class T>
    Ref<T> AddComponent()
    {
        static_assert(std::is_same_v<typename T::ThisClass, T>, "ENGINE_CLASS is missing in this class");
        return static_cast<T*>(Add(T::StaticClass()));
    }
    Ref<Component> AddComponent(const Class& type);
    template <class T>
    Ref<T> GetOrAdd()
    {
        const Ref<T> found = Get<T>();
        return found ? found : AddComponent<T>();
    }

    // The first of a class, base class or interface; none without.
    template <class T>
    Ref<T> Get() const
    {
        void* part = nullptr;
        Object* const found = Find([](Object* object) -> void* { return Cast<T>(object); }, part);
        return found ? Ref<T>(*found, static_cast<T*>(part)) : Ref<T>();
    }
    Ref<Component> Get(const Class& type) const;
    template <class T>
    std::vector<Ref<T>> GetAll() const
    {
        std::vector<Ref<T>> all;
        VisitHere(&all, Gather<T>);
        return all;
    }
    // Calls with each that is here now. They may come and go meanwhile: one that is gone is left out.
    template <class T, class Call>
    void ForEach(const Call& call) const
    {
        WalkHere(&call,
                 [](Object& object, const void* call)
                 {
                     if (T* const part = Cast<T>(&object))
                         (*static_cast<const Call*>(call))(*part);
                 });
    }
    // On this object and below it, in the order of the tree: a parent before its children.
    template <class T>
    Ref<T> GetBelow(bool withInactive = false) const
    {
        Ref<T> found;
        Visit(withInactive, &found,
              [](Object& object, void* first)
              {
                  T* const part = Cast<T>(&object);
                  if (part)
                      *static_cast<Ref<T>*>(first) = Ref<T>(object, part);
                  return !part;
              });
        return found;
    }
    template <class T>
    std::vector<Ref<T>> GetAllBelow(bool withInactive = false) const
    {
        std::vector<Ref<T>> all;
        AddAllBelow(all, withInactive);
        return all;
    }
    // On this object or the nearest above it.
    template <class T>
    Ref<T> GetAbove() const
    {
        for (const SceneObject* object = this; object; object = object->m_Parent)
            if (const Ref<T> found = object->Get<T>())
                return found;
        return {};
    }

    // Calls the function of this name on all its components that list it, active or not. An unknown one is no mistake.
    void Send(std::string_view function, const std::string& text = {});

    Vector3 LocalPosition() const { return m_Position; }
    void SetLocalPosition(Vector3 position) { Change(m_Position, position); }
    // Degrees, each from 0 to below 360, read back exactly as they were set.
    Vector3 LocalAngles() const { return m_Angles; }
    void SetLocalAngles(Vector3 degrees);
    Quaternion LocalRotation() const { return m_Rotation; }
    void SetLocalRotation(Quaternion rotation);
    Vector3 LocalScale() const { return m_Scale; }
    void SetLocalScale(Vector3 scale) { Change(m_Scale, scale); }

    Vector3 Position() const { return Placement().m_Origin; }
    void SetPosition(Vector3 position);
    Quaternion Rotation() const { return Placement().m_Rotation; }
    void SetRotation(Quaternion rotation);
    Vector3 Angles() const;
    void SetAngles(Vector3 degrees);
    // Along its own axes; negative where it is mirrored.
    Vector3 Scale() const;
    void SetScale(Vector3 scale);

    Vector3 Right() const { return Rotation() * Vector3{1, 0, 0}; }
    Vector3 Up() const { return Rotation() * Vector3{0, 1, 0}; }
    Vector3 Forward() const { return Rotation() * Vector3{0, 0, 1}; }

    void SetForward(Vector3 direction) { SetRotation(Quaternion::Look(direction)); }
    void SetUp(Vector3 direction) { SetRotation(Quaternion::FromTo({0, 1, 0}, direction)); }
    void LookAt(Vector3 point, Vector3 up = {0, 1, 0}) { SetRotation(Quaternion::Look(point - Position(), up)); }
    // Along and about its own axes.
    void Move(Vector3 distance) { SetPosition(Position() + Rotation() * distance); }
    void Turn(Vector3 degrees) { SetLocalRotation(m_Rotation * Quaternion::FromAngles(degrees)); }
    // About an axis of the world that goes through a point.
    void TurnAround(Vector3 point, Vector3 axis, float degrees);

    Vector3 ToWorld(Vector3 local) const;
    Vector3 ToLocal(Vector3 world) const;
    // ToWorld() for many points, or for shaders.
    Matrix ToWorldMatrix() const;
    // Directions are turned only, not scaled.
    Vector3 DirectionToWorld(Vector3 local) const { return Rotation() * local; }
    Vector3 DirectionToLocal(Vector3 world) const { return Rotation().Inverse() * world; }

    // The world placement: three axes with scale, an origin, and the rotation by itself.
    struct sPlacement
    {
        Vector3 m_X{1, 0, 0}, m_Y{0, 1, 0}, m_Z{0, 0, 1}, m_Origin;
        Quaternion m_Rotation;
    };
    const sPlacement& Placement() const
    {
        if (m_Knowledge != eKnowledge::KNOWN)
            FindPlacement();
        return m_Placement;
    }
    // Another number whenever the placement may have changed since it was last asked for.
    std::uint32_t PlacementVersion() const { return m_PlacementVersion; }

private:
    friend class World;
    friend class Scene;
    friend class Component;
    friend class TemplateLoader;

    // Whether m_Placement holds. That of a destroyed object never does, so it needs no test of its own.
    enum class eKnowledge : unsigned char
    {
        UNKNOWN,
        KNOWN,
        DESTROYED,
    };
    void FindPlacement() const;
    void Change(Vector3& part, Vector3 value);
    void Moved();

    std::vector<SceneObject*>& Siblings() const;
    void LeaveParent();
    void JoinParent(SceneObject* parent);
    void Attach(SceneObject* parent, bool isKeepingWorld);
    void TellPlaced(bool withChildren);
    Component* Add(const Class& type);

    void WalkHere(const void* context, void (*visit)(Object&, const void*)) const;
    // Go on while `visit` answers true.
    bool VisitHere(void* context, bool (*visit)(Object&, void*)) const;
    bool Visit(bool withInactive, void* context, bool (*visit)(Object&, void*)) const;
    Object* Find(void* (*cast)(Object*), void*& part) const;
    template <class T>
    static bool Gather(Object& object, void* list)
    {
        if (T* const part = Cast<T>(&object))
            static_cast<std::vector<Ref<T>>*>(list)->push_back(Ref<T>(object, part));
        return true;
    }
    template <class T>
    void AddAllBelow(std::vector<Ref<T>>& all, bool withInactive) const
    {
        Visit(withInactive, &all, Gather<T>);
    }

    std::string m_Name, m_Tag;
    int m_Layer = 0;
    bool m_IsActiveSelf = true;
    bool m_IsActive = false;
    // Templates are outside the world: nothing in them runs.
    bool m_IsInWorld = false;
    mutable eKnowledge m_Knowledge = eKnowledge::UNKNOWN;
    std::uint32_t m_PlacementVersion = 0;

    SceneObject* m_Parent = nullptr;
    // Counts for the topmost only.
    Scene* m_Scene = nullptr;
    std::vector<SceneObject*> m_Children;
    std::vector<Component*> m_Components;

    Vector3 m_Position, m_Angles, m_Scale{1, 1, 1};
    Quaternion m_Rotation;
    mutable sPlacement m_Placement;
};
}
