/*
 * Keeps the tree of objects and works out where each one stands in the world. Setters write local
 * values only. A change marks the object and all below it as unknown, and the world placement is
 * worked out again, through the parents, when it is next asked for. A move takes the object out of
 * its old list before m_Parent or m_Scene changes, since these two decide which list that is.
 * Waking and resting are left to World.
 */
#include "engine/scene/SceneObject.h"

#include "engine/base/Matrix.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace engine
{
const Class& SceneObject::StaticClass()
{
    static const Class s_Class("SceneObject", nullptr, nullptr, {});
    return s_Class;
}

// With its ancestors, as a path.
std::string SceneObject::Describe() const { return m_Parent ? m_Parent->Describe() + "/" + m_Name : m_Name; }

// A number outside 0 to 31 leaves the whole tree as it is, since SetLayer() ignores it for each
// object.
void SceneObject::SetLayerOfAll(int layer)
{
    SetLayer(layer);
    for (SceneObject* child : m_Children)
        child->SetLayerOfAll(layer);
}

void SceneObject::SetActive(bool isActive)
{
    MustExist();
    // Below an inactive parent the flag changes, but RefreshActivity() finds the object as
    // inactive as before and runs no hooks.
    if (std::exchange(m_IsActiveSelf, isActive) != isActive && m_IsInWorld)
        World::Current().RefreshActivity(*this);
}

void SceneObject::SetActiveOfAll(bool isActive)
{
    MustExist();
    std::vector<SceneObject*> all;
    const auto mark = [&](auto& self, SceneObject& object) -> void
    {
        object.m_IsActiveSelf = isActive;
        all.push_back(&object);
        for (SceneObject* child : object.m_Children)
            self(self, *child);
    };
    mark(mark, *this);
    // World gets the whole list, parents first, once all flags are set. With this object alone,
    // the refresh would stop here if it was active already, and a child switched on below it would
    // stay off.
    if (m_IsInWorld)
        World::Current().RefreshActivity(all);
}

// Its place in the tree

Ref<Scene> SceneObject::GetScene() const { return Root()->m_Scene; }

Ref<SceneObject> SceneObject::Root() const
{
    MustExist();
    const SceneObject* top = this;
    while (top->m_Parent)
        top = top->m_Parent;
    return const_cast<SceneObject*>(top);
}

void SceneObject::KeepAcrossScenes()
{
    Scene* const kept = &*World::Current().KeptScene();
    if (GetScene() == kept)
        return;
    // What hangs below a kept object has returned above, so this concerns only those whose topmost
    // parent is in another scene.
    if (m_Parent)
        return LogWarning(Describe() + " hangs below something that is not kept across scenes, and goes with it");
    // Siblings() finds the list of roots through m_Scene, so the object leaves before m_Scene
    // changes and joins after.
    LeaveParent();
    m_Scene = kept;
    JoinParent(nullptr);
}

bool SceneObject::IsBelow(Ref<SceneObject> ancestor) const
{
    // Starts at the parent, so an object is not below itself.
    for (SceneObject* above = m_Parent; above; above = above->m_Parent)
        if (Ref<SceneObject>(above) == ancestor)
            return true;
    return false;
}

Ref<SceneObject> SceneObject::Child(std::size_t index) const
{
    MustExist();
    // Throws std::out_of_range from ChildCount() on.
    return m_Children.at(index);
}

Ref<SceneObject> SceneObject::Child(std::string_view path) const
{
    MustExist();
    // "Panel/Close" looks for a child "Panel" and asks it for "Close". Without a slash the whole
    // path is one name. The first child of a fitting name decides: a second "Panel" is not
    // searched when the first has no "Close".
    const auto slash = path.find('/');
    for (SceneObject* child : m_Children)
        if (child->m_Name == path.substr(0, slash))
            return slash == path.npos ? child : child->Child(path.substr(slash + 1));
    return {};
}

// The list that holds this object, by m_Parent and m_Scene as they stand now. Both must still name
// the old place when it leaves, and already name the new one when it joins.
std::vector<SceneObject*>& SceneObject::Siblings() const
{
    // The root of a template has no scene.
    return m_Parent ? m_Parent->m_Children : Ref<Scene>(m_Scene)->m_Roots;
}

std::size_t SceneObject::ChildIndex() const
{
    MustExist();
    const auto& siblings = Siblings();
    return std::size_t(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetChildIndex(std::size_t index)
{
    MustExist();
    // It leaves first, so the index counts among the others: of A, B, C, moving A to 1 gives B, A,
    // C, and moving it to 5 gives B, C, A.
    LeaveParent();
    auto& siblings = Siblings();
    siblings.insert(siblings.begin() + std::ptrdiff_t(std::min(index, siblings.size())), this);
    TellPlaced(false);
}

void SceneObject::TellPlaced(bool withChildren)
{
    if (!m_IsInWorld)
        return;
    // By index and with the size read anew each time, since a hook may add or remove components,
    // which would break an iterator.
    for (std::size_t i = 0; i < m_Components.size(); ++i)
        Guarded(m_Components[i], "OnPlaced", [&] { m_Components[i]->OnPlaced(); });
    for (std::size_t i = 0; withChildren && i < m_Children.size(); ++i)
        m_Children[i]->TellPlaced(true);
}

void SceneObject::LeaveParent()
{
    // From the end: what leaves is mostly what came last.
    auto& siblings = Siblings();
    const auto found = std::find(siblings.rbegin(), siblings.rend(), this);
    // The base() of a reverse iterator points one behind its element, hence the step on: for the
    // last of A, B, C, found.base() is the end, and next(found).base() is C. The object must be in
    // the list.
    siblings.erase(std::next(found).base());
}

void SceneObject::JoinParent(SceneObject* parent)
{
    // The parent is set first, since Siblings() goes by it. Without a parent, m_Scene must have
    // been set by the caller. Moved() follows because the same local values now mean another
    // place.
    m_Parent = parent;
    Siblings().push_back(this);
    Moved();
}

void SceneObject::Attach(SceneObject* parent, bool isKeepingWorld)
{
    MustExist();
    // The order stays too: attaching to the present parent does not make it the last child.
    if (parent == m_Parent)
        return;
    // Begins with the new parent itself, so attaching an object to itself throws as well. Nothing
    // has changed by then.
    for (const SceneObject* above = parent; above; above = above->m_Parent)
        if (above == this)
            throw std::invalid_argument(Describe() + " cannot hang below itself");

    const Vector3 angles = Angles(), scale = Scale();
    // A copy, since m_Placement is overwritten when it is worked out below the new parent.
    const sPlacement before = Placement();
    // Moved to the top, it stays in the scene where it was.
    Scene* const scene = &*GetScene();
    LeaveParent();
    m_Scene = scene;
    JoinParent(parent);
    TellPlaced(false);
    if (isKeepingWorld)
    {
        SetPosition(before.m_Origin);
        // Without a parent the angles need no way through a rotation.
        if (parent)
            SetRotation(before.m_Rotation);
        else
            SetLocalAngles(angles);
        // Last, since SetScale() measures along the axes that the rotation has just set.
        SetScale(scale);
    }
    // The new parent may be inactive where the old one was active, or the other way round.
    World::Current().RefreshActivity(*this);
}

void SceneObject::AttachKeepingLocal(Ref<SceneObject> parent) { Attach(parent ? &*parent : nullptr, false); }
void SceneObject::AttachKeepingWorld(Ref<SceneObject> parent) { Attach(parent ? &*parent : nullptr, true); }

// Components

Component* SceneObject::Add(const Class& type)
{
    MustExist();
    // Get() goes by Is(), so one of a derived class counts too.
    if (type.m_Hooks.m_IsSingle && Get(type))
    {
        LogWarning(Describe() + ": there can be only one " + std::string(type.m_Name));
        return nullptr;
    }
    auto* const component = static_cast<Component*>(type.m_Make());
    component->m_Owner = this;
    m_Components.push_back(component);
    // It hears of its place before its creation hook. Wake() runs that hook only when the object
    // is active; otherwise it waits until the object becomes so.
    if (m_IsInWorld)
        Guarded(component, "OnPlaced", [&] { component->OnPlaced(); });
    World::Current().Wake({component});
    return component;
}

Ref<Component> SceneObject::AddComponent(const Class& type)
{
    // A class that does not fit throws, while an empty result means that a single one was there
    // already.
    if (!type.m_Make || !type.Is(Component::StaticClass()))
        throw std::invalid_argument("a " + std::string(type.m_Name) + " cannot be added to an object");
    return Add(type);
}

// Gives two pointers: the component, which a Ref is tied to, and in `part` the same thing as the
// wanted class or interface, whose address may differ.
Object* SceneObject::Find(void* (*cast)(Object*), void*& part) const
{
    MustExist();
    for (Component* component : m_Components)
        if ((part = cast(component)))
            return component;
    return nullptr;
}

Ref<Component> SceneObject::Get(const Class& type) const
{
    MustExist();
    for (Component* component : m_Components)
        if (component->GetClass().Is(type))
            return component;
    return {};
}

void SceneObject::WalkHere(const void* context, void (*visit)(Object&, const void*)) const
{
    MustExist();
    // Each walk has its part at the end of one list, since this happens many times in a frame, and within one another.
    static std::vector<Ref<Component>> s_Walked;
    struct sPart
    {
        // Runs after an exception too, so the walk around this one finds its part as it was. With
        // three components that one holds 0 to 2, a walk within it takes 3 and 4, and then the
        // size is 3 again.
        ~sPart() { s_Walked.resize(m_First); }
        std::size_t m_First = s_Walked.size();
    };
    const sPart part;
    s_Walked.insert(s_Walked.end(), m_Components.begin(), m_Components.end());
    // By index and with a copy of the Ref, since a walk within `visit` may make the list grow and
    // move. The list is shared by all objects, so walks must stay on one thread.
    for (std::size_t i = part.m_First, end = s_Walked.size(); i < end; ++i)
        if (const Ref<Component> component = s_Walked[i])
            visit(*component, context);
}

bool SceneObject::VisitHere(void* context, bool (*visit)(Object&, void*)) const
{
    MustExist();
    // Goes through the list itself, so `visit` must not add or remove components. WalkHere() is
    // for calls that may.
    for (Component* component : m_Components)
        if (!visit(*component, context))
            return false;
    return true;
}

// False means that `visit` wants no more, and ends the walk at every level. An inactive object
// answers true, so that its siblings still have their turn.
bool SceneObject::Visit(bool withInactive, void* context, bool (*visit)(Object&, void*)) const
{
    MustExist();
    // Nothing in a template is active; there the own flags count.
    if (!withInactive && !(m_IsInWorld ? m_IsActive : m_IsActiveSelf))
        return true;
    if (!VisitHere(context, visit))
        return false;
    for (const SceneObject* child : m_Children)
        if (!child->Visit(withInactive, context, visit))
            return false;
    return true;
}

void SceneObject::Send(std::string_view function, const std::string& text)
{
    ForEach<Component>(
        [&](Component& component)
        {
            // Fields of the same name are passed over for want of m_Call. The first function that
            // fits ends the search in this component, and the others are still asked.
            for (const sClassMember& member : component.GetClass().Members(component))
                if (member.m_Call && member.m_Name == function)
                {
                    member.Call(&component, sArgument(text));
                    break;
                }
        });
}

// Its placement

void SceneObject::SetLocalAngles(Vector3 degrees)
{
    // Whether something changed is decided by the wrapped angles: 370 over a stored 10 is the same
    // turn, so nothing below is marked.
    m_Rotation = Quaternion::FromAngles(degrees);
    Change(m_Angles, WrapAngles(degrees));
}

void SceneObject::SetLocalRotation(Quaternion rotation)
{
    // By its angles, so that quarter turns do not gather errors.
    SetLocalAngles(rotation.ToAngles());
}

void SceneObject::SetPosition(Vector3 position) { SetLocalPosition(m_Parent ? m_Parent->ToLocal(position) : position); }

// The world rotation is the parent's times the local one, so the parent's inverse goes on the
// left.
void SceneObject::SetRotation(Quaternion rotation) { SetLocalRotation(m_Parent ? m_Parent->Rotation().Inverse() * rotation : rotation); }

// With a parent the angles are worked out from the rotation, and may be other numbers for the same
// turn than those that were set.
Vector3 SceneObject::Angles() const { return m_Parent ? Rotation().ToAngles() : m_Angles; }

void SceneObject::SetAngles(Vector3 degrees)
{
    if (m_Parent)
        SetRotation(Quaternion::FromAngles(degrees));
    else
        SetLocalAngles(degrees);
}

Vector3 SceneObject::Scale() const
{
    if (!m_Parent)
        return m_Scale;
    const sPlacement& p = Placement();
    // Each axis is measured along the direction that the rotation alone gives it. With scale 2
    // below a parent of scale 3, X is 6 long and the result is 6; a mirrored axis points the other
    // way and gives -6.
    return {Vector3::Dot(Right(), p.m_X), Vector3::Dot(Up(), p.m_Y), Vector3::Dot(Forward(), p.m_Z)};
}

void SceneObject::SetScale(Vector3 scale)
{
    if (!m_Parent)
        return SetLocalScale(scale);
    // With a local scale of 1, Scale() reads what the parents contribute. Wanted 6 below a parent
    // of 2: `above` is 2, and the local scale becomes 3.
    SetLocalScale({1, 1, 1});
    const Vector3 above = Scale();
    // Below something flat there is no scale that would do.
    const auto divide = [](float wanted, float by) { return by == 0 ? 0 : wanted / by; };
    SetLocalScale({divide(scale.x, above.x), divide(scale.y, above.y), divide(scale.z, above.z)});
}

void SceneObject::TurnAround(Vector3 point, Vector3 axis, float degrees)
{
    // A turn in the world goes on the left of the rotation; on the right, as in Turn(), it would
    // be about the object's own axes. Half a turn about Y through the origin takes (2, 0, 0) to
    // (-2, 0, 0).
    const Quaternion turn = Quaternion::Around(axis, degrees);
    SetPosition(point + turn * (Position() - point));
    SetRotation(turn * Rotation());
}

Vector3 SceneObject::ToWorld(Vector3 local) const
{
    const sPlacement& p = Placement();
    return p.m_Origin + p.m_X * local.x + p.m_Y * local.y + p.m_Z * local.z;
}

Matrix SceneObject::ToWorldMatrix() const
{
    // Three groups for the axes and one for the origin: weighting them by x, y, z and 1 gives what
    // ToWorld() gives.
    const sPlacement& p = Placement();
    return {{p.m_X.x, p.m_X.y, p.m_X.z, 0},
            {p.m_Y.x, p.m_Y.y, p.m_Y.z, 0},
            {p.m_Z.x, p.m_Z.y, p.m_Z.z, 0},
            {p.m_Origin.x, p.m_Origin.y, p.m_Origin.z, 1}};
}

Vector3 SceneObject::ToLocal(Vector3 world) const
{
    // Solves for the three weights by cross products, which also holds for axes that are no longer
    // at right angles, as below an unevenly scaled parent. With X = (2, 0, 0), unit Y and Z, and d
    // = (4, 0, 0), yz is (1, 0, 0), the volume 2, and x becomes 4 / 2 = 2.
    const sPlacement& p = Placement();
    const Vector3 d = world - p.m_Origin;
    const Vector3 yz = Vector3::Cross(p.m_Y, p.m_Z), zx = Vector3::Cross(p.m_Z, p.m_X), xy = Vector3::Cross(p.m_X, p.m_Y);
    const float volume = Vector3::Dot(p.m_X, yz);
    // Something flat has no inside to point into.
    return volume == 0 ? Vector3() : Vector3{Vector3::Dot(d, yz), Vector3::Dot(d, zx), Vector3::Dot(d, xy)} * (1 / volume);
}

void SceneObject::FindPlacement() const
{
    if (m_Knowledge == eKnowledge::DESTROYED)
        MustExist();
    sPlacement& p = m_Placement;
    p = {m_Rotation * Vector3{m_Scale.x, 0, 0}, m_Rotation * Vector3{0, m_Scale.y, 0}, m_Rotation * Vector3{0, 0, m_Scale.z}, m_Position,
         m_Rotation};
    if (m_Parent)
    {
        // This works out the parents first where needed, so a known object has only known ones
        // above it. Moved() relies on that.
        const sPlacement& above = m_Parent->Placement();
        const auto turn = [&](Vector3 v) { return above.m_X * v.x + above.m_Y * v.y + above.m_Z * v.z; };
        // The rotation is carried by itself, since axes that are scaled, mirrored or skewed no
        // longer tell it.
        p = {turn(p.m_X), turn(p.m_Y), turn(p.m_Z), above.m_Origin + turn(p.m_Origin), above.m_Rotation * m_Rotation};
    }
    m_Knowledge = eKnowledge::KNOWN;
}

// Many are put where they are already in every frame, and much may hang below them.
void SceneObject::Change(Vector3& part, Vector3 value)
{
    if (part.x == value.x && part.y == value.y && part.z == value.z)
        return;
    part = value;
    Moved();
}

// The one place where a change of placement reaches everything below.
void SceneObject::Moved()
{
    // If this one is unknown, so is everything below it, and the walk can end. Many changes
    // between two questions thus cost one walk and raise the version once.
    if (m_Knowledge == eKnowledge::UNKNOWN)
        return;
    // A destroyed object throws here, and so does not turn from DESTROYED back to UNKNOWN.
    MustExist();
    m_Knowledge = eKnowledge::UNKNOWN;
    ++m_PlacementVersion;
    for (SceneObject* child : m_Children)
        child->Moved();
}
}
