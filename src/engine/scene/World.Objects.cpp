// How objects begin, wake, rest and end.

#include "engine/scene/World.h"

#include "engine/resources/Asset.h"

#include <algorithm>

namespace engine
{
// Activity

// All wake, or rest, together.
void World::RefreshActivity(const std::vector<SceneObject*>& objects)
{
    // The components are gathered first and the hooks run afterwards, since hooks may change the
    // tree that is being walked.
    std::vector<Component*> waking, resting;
    const auto mark = [&](auto& self, SceneObject& at) -> void
    {
        const bool isActive = at.m_IsInWorld && at.m_IsActiveSelf && (!at.m_Parent || at.m_Parent->m_IsActive);
        // Where the state stays the same, nothing below can change through it, and the walk ends.
        // A descendant whose own flag was changed must therefore be in `objects` itself, after its
        // parents, whose m_IsActive it reads.
        if (std::exchange(at.m_IsActive, isActive) == isActive)
            return;
        auto& changed = isActive ? waking : resting;
        changed.insert(changed.end(), at.m_Components.begin(), at.m_Components.end());
        for (SceneObject* child : at.m_Children)
            self(self, *child);
    };
    for (SceneObject* object : objects)
        mark(mark, *object);

    // All flags are settled by now, so the first hook already sees the whole tree in its new
    // state.
    Wake(waking);
    // Hooks may have made some active again.
    const auto isResting = [](const Component* component) { return !component->m_Owner->m_IsActive; };
    for (Component* component : resting)
    {
        if (isResting(component))
            Rest(*component);
        // Asked again, since OnDisable may have switched the object back on, and then its routines
        // go on. This also stops the routines of components that were not running, which Rest()
        // passes over.
        if (isResting(component))
            component->StopRoutines();
    }
}

// All are created before the first is enabled. Each hook may switch off or destroy what comes after it.
void World::Wake(const std::vector<Component*>& components)
{
    if (m_AreHooksOver)
        return;
    // A disabled component is created too, as long as its object is active. m_IsCreated is set
    // before the hook runs, so a hook that leads back here does not create it twice.
    for (Component* component : components)
        if (component->m_Owner->m_IsActive && !component->m_IsDying && !std::exchange(component->m_IsCreated, true))
            Guarded(component, "OnCreate", [&] { component->OnCreate(); });

    for (Component* component : components)
    {
        // Asked anew for each one, since the hooks before it may have changed the answer.
        // m_IsRunning is set before OnEnable for the same reason as m_IsCreated above.
        if (!component->IsActiveAndEnabled() || component->m_IsDying || std::exchange(component->m_IsRunning, true))
            continue;
        Guarded(component, "OnEnable", [&] { component->OnEnable(); });
        // One that has not started yet waits in m_Starting. One that has joins the frames at once,
        // unless its own OnEnable has put it to rest again.
        if (!component->m_IsStarted)
            m_Starting.push_back(component);
        else if (component->m_IsRunning)
            JoinFrames(*component);
    }
}

void World::Rest(Component& component)
{
    // The flag falls first, so that a second call from within the hook does nothing. The frames
    // are left before the hook too: if OnDisable switches the component on again, its new place in
    // them is not taken away.
    if (!std::exchange(component.m_IsRunning, false))
        return;
    LeaveFrames(component);
    Guarded(&component, "OnDisable", [&] { component.OnDisable(); });
}

// Making and copying

Ref<SceneObject> World::Create(std::string name, Ref<SceneObject> parent)
{
    auto* const object = new SceneObject;
    object->m_Name = std::move(name);
    object->m_IsInWorld = true;
    // Needed before JoinParent(), which without a parent puts the object among the roots of this
    // scene. With a parent, the scene of the topmost object counts instead.
    object->m_Scene = m_ActiveScene;
    object->JoinParent(parent ? &*parent : nullptr);
    RefreshActivity(*object);
    return object;
}

Ref<SceneObject> World::Copy(const SceneObject& original, Ref<SceneObject> parent, std::optional<sPose> pose)
{
    original.MustExist();
    // The copy belongs to the world even if the original is a template. It stays inactive until
    // PlaceCopy() has put it in its place.
    SceneObject* const copy = CopyTree(original, true);
    PlaceCopy(*copy, parent, pose);
    return copy;
}

Ref<Component> World::Copy(const Component& original, Ref<SceneObject> parent)
{
    original.MustExist();
    SceneObject* const copy = CopyTree(*original.m_Owner, true);
    // The whole owner is copied with all that hangs below it. The counterpart is fetched before
    // PlaceCopy(), whose hooks may copy the same original again.
    auto* const counterpart = static_cast<Component*>(original.m_Copy);
    PlaceCopy(*copy, parent, {});
    return counterpart;
}

void World::PlaceCopy(SceneObject& copy, Ref<SceneObject> parent, std::optional<sPose> pose)
{
    copy.m_Name += "(Clone)";
    copy.m_Scene = m_ActiveScene;
    copy.JoinParent(parent ? &*parent : nullptr);
    copy.TellPlaced(true);
    // The pose is meant in the world, so it is set after joining, when the parent is known.
    // Without one, the local values of the original count below the new parent.
    if (pose)
    {
        copy.SetPosition(pose->m_Position);
        copy.SetRotation(pose->m_Rotation);
    }
    // Last, so that OnCreate and OnEnable find the copy at its final place.
    RefreshActivity(copy);
}

SceneObject* World::CopyTree(const SceneObject& original, bool isInWorld)
{
    // Works in three passes: make all objects and components with their fields, lead the
    // references among them to the copies, then run OnFieldsSet. `copying` holds the pairs of
    // original and copy that the second pass needs.
    const Copying copying;
    std::vector<Component*> made;
    const auto copyOne = [&](auto& self, const SceneObject& from, SceneObject* parent) -> SceneObject*
    {
        auto* const to = new SceneObject;
        copying.Pair(from, *to);
        to->m_Name = from.m_Name;
        to->m_Tag = from.m_Tag;
        to->m_Layer = from.m_Layer;
        to->m_IsActiveSelf = from.m_IsActiveSelf;
        to->m_IsInWorld = isInWorld;
        // Set directly and not by JoinParent(), since the caller's loop adds the copy to
        // m_Children. The topmost copy has neither parent nor scene until PlaceCopy().
        to->m_Parent = parent;
        to->m_Position = from.m_Position;
        to->m_Angles = from.m_Angles;
        to->m_Rotation = from.m_Rotation;
        to->m_Scale = from.m_Scale;

        to->m_Components.reserve(from.m_Components.size());
        for (Component* component : from.m_Components)
        {
            const Class& type = component->GetClass();
            auto* const copy = static_cast<Component*>(type.m_Make());
            copying.Pair(*component, *copy);
            copy->m_Owner = to;
            copy->m_IsEnabled = component->m_IsEnabled;
            // Each field is found at the same offset in both components. Members without m_Type
            // have no value to copy.
            for (const sClassMember& member : type.Members(*component))
                if (member.m_Type)
                    member.m_Type->m_Copy(reinterpret_cast<char*>(copy) + member.m_Offset,
                                          reinterpret_cast<char*>(component) + member.m_Offset);
            to->m_Components.push_back(copy);
            made.push_back(copy);
        }
        to->m_Children.reserve(from.m_Children.size());
        for (const SceneObject* child : from.m_Children)
            to->m_Children.push_back(self(self, *child, to));
        return to;
    };
    SceneObject* const copy = copyOne(copyOne, original, nullptr);

    // Only now does every original have its counterpart. During the first pass, a field that
    // points to something further on in the tree would find none.
    for (Component* component : made)
        for (const sClassMember& member : component->GetClass().Members(*component))
            if (member.m_Type && member.m_Type->m_Lead)
                member.m_Type->m_Lead(copying, reinterpret_cast<char*>(component) + member.m_Offset);
    // Every field of the whole copy is settled before the first of these hooks. Nothing in it is
    // active yet, and the topmost object has no parent.
    for (Component* component : made)
        Guarded(component, "OnFieldsSet", [&] { component->OnFieldsSet(); });
    return copy;
}

// The active objects in the order of the tree, until one is accepted.
template <class Accept>
SceneObject* World::Search(const std::vector<SceneObject*>& objects, const Accept& accept) const
{
    // An inactive object is passed over with everything below it, which can't be active either.
    for (SceneObject* object : objects)
        if (object->m_IsActive)
        {
            if (accept(*object))
                return object;
            if (SceneObject* const below = Search(object->m_Children, accept))
                return below;
        }
    return nullptr;
}

Ref<SceneObject> World::Find(std::string_view name) const
{
    // The scenes are searched in their order in m_Scenes, and the first object that fits wins.
    for (const Scene* scene : m_Scenes)
        if (SceneObject* const found = Search(scene->m_Roots, [&](const SceneObject& object) { return object.m_Name == name; }))
            return found;
    return {};
}

std::vector<Ref<SceneObject>> World::FindTagged(std::string_view tag) const
{
    std::vector<Ref<SceneObject>> all;
    const auto gather = [&](SceneObject& object)
    {
        if (object.m_Tag == tag)
            all.push_back(&object);
        // Accepting none keeps Search() going, so that it passes every active object.
        return false;
    };
    for (const Scene* scene : m_Scenes)
        Search(scene->m_Roots, gather);
    return all;
}

// Destroying

void World::DestroyDoomed()
{
    // By index, since hooks may add to the list while it is being worked through. What they add
    // goes in the same call, and an object that is listed twice is passed over the second time.
    for (std::size_t i = 0; i < m_Doomed.size(); ++i)
        DestroyNow(*m_Doomed[i]);
    m_Doomed.clear();
    // The holders are counted only now, since what was let go may have been taken up again in the
    // meantime.
    for (std::size_t i = 0; i < m_LetGo.size(); ++i)
        if (m_LetGo[i]->m_Holders == 0)
            DestroyNow(*m_LetGo[i]);
    m_LetGo.clear();
}

void World::DestroyNow(Object& object)
{
    if (object.m_IsDying)
        return;
    // A copy, since a service may only now begin its work and join the list.
    for (std::size_t i = 0; i < m_BeforeDestruction.size(); ++i)
        Guarded(nullptr, "engine service", [&, call = m_BeforeDestruction[i]] { call(&object); });
    // Asked again, since one of the services may have led to its destruction already.
    if (object.m_IsDying)
        return;

    std::vector<Object*> dying;
    Farewell(object, dying);
    // Hooks may have hung something below an object that had had its turn.
    const bool wereHooksOver = m_AreHooksOver;
    int round = 0;
    // Goes over all the dying until a round finds nothing new. After MOST_ROUNDS rounds the hooks
    // are over: no component wakes and no OnDestroy runs, so hooks that keep making new objects
    // can't hold the loop forever.
    for (bool isAny = true; std::exchange(isAny, false); m_AreHooksOver |= ++round == MOST_ROUNDS)
        for (std::size_t i = 0; i < dying.size(); ++i)
            isAny |= FarewellParts(*dying[i], dying);
    // Back to what it was, not to false: this call may itself come from a hook of another
    // destruction that has reached its limit.
    m_AreHooksOver = wereHooksOver;

    // Every hook has run. They go now, all at once, and stay readable for a while.
    for (const Object* gone : dying)
        g_Objects[gone->m_Slot].m_Alive = 0;
    // All of them count as destroyed by now, so Remove() can tell a parent that lives on from one
    // that goes too, and edits only the lists of the living.
    for (Object* gone : dying)
        Remove(*gone);
    for (Object* gone : dying)
        if (auto* const object = Cast<SceneObject>(gone))
            Empty(*object);
    m_Remains.back().insert(m_Remains.back().end(), dying.begin(), dying.end());
}

// Parents first: a child that is moved away before its turn survives.
void World::Farewell(Object& object, std::vector<Object*>& dying)
{
    // Set before any hook, so that destroying it again from within one does nothing and Wake()
    // leaves it alone.
    object.m_IsDying = true;
    dying.push_back(&object);
    auto* const component = Cast<Component>(&object);
    if (component)
    {
        Rest(*component);
        component->StopRoutines();
    }
    else if (auto* const asset = Cast<Asset>(&object))
        Guarded(asset, "OnDisable", [&] { asset->OnDisable(); });
    // A component that was never created hears no OnDestroy either. One that was has had its
    // OnDisable before, through Rest().
    if (!m_AreHooksOver && (!component || component->m_IsCreated))
        Guarded(&object, "OnDestroy", [&] { object.OnDestroy(); });
    FarewellParts(object, dying);
}

bool World::FarewellParts(Object& object, std::vector<Object*>& dying)
{
    // Tells whether something was found that had not had its turn, which is what makes
    // DestroyNow() go another round.
    bool isAny = false;
    const auto sayAll = [&](auto& parts)
    {
        // The hooks may change the list. What is skipped thereby has its turn in the next round.
        for (std::size_t i = 0, count = parts.size(); i < std::min(count, parts.size()); ++i)
            if (!parts[i]->m_IsDying)
            {
                Farewell(*parts[i], dying);
                isAny = true;
            }
    };
    if (auto* const sceneObject = Cast<SceneObject>(&object))
    {
        // Components go before children, so an object's own parts hear of the end before anything
        // below it.
        sayAll(sceneObject->m_Components);
        sayAll(sceneObject->m_Children);
    }
    else if (auto* const scene = Cast<Scene>(&object))
        sayAll(scene->m_Roots);
    return isAny;
}

// Takes it off whatever goes on living.
void World::Remove(Object& gone)
{
    if (auto* const component = Cast<Component>(&gone))
    {
        // Whoever still asks it hears that it is off.
        component->m_IsEnabled = false;
        // If the owner goes as well, Empty() drops its whole list at once.
        if (!component->m_Owner->IsDestroyed())
            std::erase(component->m_Owner->m_Components, component);
    }
    else if (auto* const object = Cast<SceneObject>(&gone))
    {
        // A topmost object hangs in its scene. The root of a template has neither parent nor
        // scene, hence the test for null.
        const Object* const above = object->m_Parent ? static_cast<Object*>(object->m_Parent) : object->m_Scene;
        if (above && !above->IsDestroyed())
            object->LeaveParent();
    }
    else if (auto* const scene = Cast<Scene>(&gone))
        Forget(*scene);
}

void World::Empty(SceneObject& gone)
{
    // A child whose own destruction is still going on, and whose hook has led here, ends at the top.
    for (SceneObject* child : gone.m_Children)
        if (!child->IsDestroyed())
        {
            // Set before JoinParent(), which looks for the list of roots through it.
            child->m_Scene = m_ActiveScene;
            child->JoinParent(nullptr);
        }
    gone.m_Children = {};
    gone.m_Components = {};
    gone.m_IsActive = false;
    // From now on Placement() always goes to FindPlacement(), which throws for this state.
    gone.m_Knowledge = SceneObject::eKnowledge::DESTROYED;
}

// At the end of a frame.
void World::FreeRemains(std::size_t limit)
{
    // Closes the list of this frame and opens an empty one for the next, so there is always a last
    // list for DestroyNow() to add to. Only closed lists are counted in m_RemainsCount.
    if (!m_Remains.back().empty())
    {
        m_RemainsCount += m_Remains.back().size();
        m_Remains.emplace_back();
    }
    // Whole lists go, the oldest first. With a limit of 100 and lists of 60, 30 and 40, the count
    // is 130; the 60 go, and 70 remain.
    while (m_RemainsCount > limit)
    {
        // Taken out and counted off before anything is deleted, so the list and its count agree
        // while the destructors run.
        const std::vector<Object*> oldest = std::move(m_Remains.front());
        m_Remains.pop_front();
        m_RemainsCount -= oldest.size();
        for (Object* gone : oldest)
            delete gone;
    }
}
}
