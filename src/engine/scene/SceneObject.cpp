#include "engine/scene/SceneObject.h"

#include "engine/scene/Component.h"
#include "engine/scene/World.h"

namespace engine
{
const Class& SceneObject::StaticClass()
{
    static const Class s_Class("SceneObject", nullptr, nullptr, {});
    return s_Class;
}

// With its ancestors, as a path.
std::string SceneObject::Describe() const { return m_Parent ? m_Parent->Describe() + "/" + m_Name : m_Name; }

void SceneObject::SetActive(bool isActive)
{
    m_IsActiveSelf = isActive;
    if (m_IsInWorld)
        World::Current().RefreshActivity(*this);
}

Ref<SceneObject> SceneObject::Child(std::string_view path) const
{
    const auto slash = path.find('/');
    for (SceneObject* child : m_Children)
        if (child->m_Name == path.substr(0, slash))
            return slash == path.npos ? child : child->Child(path.substr(slash + 1));
    return {};
}

void SceneObject::Attach(SceneObject* parent)
{
    for (const SceneObject* above = parent; above; above = above->m_Parent)
        if (above == this)
            throw std::invalid_argument(Describe() + " cannot hang below itself");
    auto& world = World::Current();
    std::erase(m_Parent ? m_Parent->m_Children : world.m_Roots, this);
    m_Parent = parent;
    (m_Parent ? m_Parent->m_Children : world.m_Roots).push_back(this);
    Moved();
    world.RefreshActivity(*this);
}

void SceneObject::AttachKeepingLocal(Ref<SceneObject> parent) { Attach(parent ? &*parent : nullptr); }

void SceneObject::AttachKeepingWorld(Ref<SceneObject> parent)
{
    const sPlacement before = Placement();
    const Vector3 angles = Angles();
    const Vector3 size{before.m_X.Length(), before.m_Y.Length(), before.m_Z.Length()};
    Attach(parent ? &*parent : nullptr);
    SetPosition(before.m_Origin);
    if (m_Parent)
    {
        SetRotation(before.m_Rotation);
        m_Scale = {1, 1, 1};
        Moved();
        const sPlacement& now = Placement();
        SetLocalScale(size / Vector3{now.m_X.Length(), now.m_Y.Length(), now.m_Z.Length()});
    }
    else
    {
        SetLocalAngles(angles);
        SetLocalScale(size);
    }
}

Object* SceneObject::AddComponent(const Class& type)
{
    auto* const component = static_cast<Component*>(type.m_Make());
    component->m_Owner = this;
    m_Components.push_back(component);
    World::Current().Wake({component});
    return component;
}

Object* SceneObject::Find(void* (*cast)(Object*), void*& part) const
{
    for (Component* component : m_Components)
        if ((part = cast(component)))
            return component;
    return nullptr;
}

void SceneObject::Visit(bool withInactive, void* context, void (*visit)(Object&, void*)) const
{
    if (!withInactive && !m_IsActive)
        return;
    for (Component* component : m_Components)
        visit(*component, context);
    for (const SceneObject* child : m_Children)
        child->Visit(withInactive, context, visit);
}

void SceneObject::SetLocalAngles(Vector3 degrees)
{
    m_Angles = WrapAngles(degrees);
    m_Rotation = Quaternion::FromAngles(degrees);
    Moved();
}

void SceneObject::SetLocalRotation(Quaternion rotation)
{
    m_Angles = rotation.ToAngles();
    // From the angles again, so that quarter turns do not gather errors.
    m_Rotation = Quaternion::FromAngles(m_Angles);
    Moved();
}

void SceneObject::SetPosition(Vector3 position) { SetLocalPosition(m_Parent ? m_Parent->ToLocal(position) : position); }

void SceneObject::SetRotation(Quaternion rotation)
{
    SetLocalRotation(m_Parent ? m_Parent->Rotation().Inverse() * rotation : rotation);
}

Vector3 SceneObject::Angles() const { return m_Parent ? Rotation().ToAngles() : m_Angles; }

void SceneObject::SetAngles(Vector3 degrees)
{
    if (m_Parent)
        SetRotation(Quaternion::FromAngles(degrees));
    else
        SetLocalAngles(degrees);
}

Vector3 SceneObject::ToWorld(Vector3 local) const
{
    const sPlacement& p = Placement();
    return p.m_Origin + p.m_X * local.x + p.m_Y * local.y + p.m_Z * local.z;
}

Vector3 SceneObject::ToLocal(Vector3 world) const
{
    const sPlacement& p = Placement();
    const Vector3 d = world - p.m_Origin;
    const Vector3 yz = Vector3::Cross(p.m_Y, p.m_Z), zx = Vector3::Cross(p.m_Z, p.m_X), xy = Vector3::Cross(p.m_X, p.m_Y);
    const float volume = Vector3::Dot(p.m_X, yz);
    return Vector3{Vector3::Dot(d, yz), Vector3::Dot(d, zx), Vector3::Dot(d, xy)} * (1 / volume);
}

const SceneObject::sPlacement& SceneObject::Placement() const
{
    if (m_IsPlacementKnown)
        return m_Placement;
    sPlacement& p = m_Placement;
    p = {m_Rotation * Vector3{m_Scale.x, 0, 0}, m_Rotation * Vector3{0, m_Scale.y, 0}, m_Rotation * Vector3{0, 0, m_Scale.z}, m_Position, m_Rotation};
    if (m_Parent)
    {
        const sPlacement& above = m_Parent->Placement();
        const auto turn = [&](Vector3 v) { return above.m_X * v.x + above.m_Y * v.y + above.m_Z * v.z; };
        p = {turn(p.m_X), turn(p.m_Y), turn(p.m_Z), above.m_Origin + turn(p.m_Origin), above.m_Rotation * m_Rotation};
    }
    m_IsPlacementKnown = true;
    return p;
}

// The one place where a change of placement reaches everything below.
void SceneObject::Moved()
{
    if (!m_IsPlacementKnown)
        return;
    m_IsPlacementKnown = false;
    for (SceneObject* child : m_Children)
        child->Moved();
}
}
