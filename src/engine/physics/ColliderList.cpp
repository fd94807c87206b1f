/*
 * Holds an entry for each collider that is switched on, with its box, layer and carrying body, and
 * finds bodies by their object. Entries are brought up to date only when All is called, which also
 * raises the version for each one that it had to renew.
 */
#include "engine/physics/ColliderList.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

namespace engine
{
namespace
{
PerRun<ColliderList> s_List;
}

ColliderList& ColliderList::Current() { return *s_List; }

void ColliderList::Add(Collider& collider)
{
    if (collider.m_PlaceInList)
        return;
    m_Entries.push_back({&collider, &*collider.Owner()});
    collider.m_PlaceInList = m_Entries.size();
    ++m_Version;
    Physics::Awake();
}

void ColliderList::Remove(Collider& collider)
{
    const std::size_t place = std::exchange(collider.m_PlaceInList, 0);
    if (!place)
        return;
    // The last entry fills the gap, so its collider must learn its new place. Of three, removing
    // place 1 moves the third there; removing place 3 moves none.
    m_Entries[place - 1] = m_Entries.back();
    m_Entries.pop_back();
    if (place <= m_Entries.size())
        m_Entries[place - 1].m_Collider->m_PlaceInList = place;
    ++m_Version;
}

void ColliderList::AddBody(RigidBody& body)
{
    m_Bodies.emplace(&*body.Owner(), &body);
    BodiesChanged();
}

void ColliderList::RemoveBody(RigidBody& body)
{
    // Of two bodies on one object emplace keeps the first, so removing the second must not take
    // the first away.
    if (const auto found = m_Bodies.find(&*body.Owner()); found != m_Bodies.end() && found->second == &body)
        m_Bodies.erase(found);
    BodiesChanged();
}

void ColliderList::BodiesChanged()
{
    for (sEntry& entry : m_Entries)
        entry.m_IsKnown = false;
}

RigidBody* ColliderList::BodyOf(const SceneObject& object) const
{
    for (const SceneObject* above = &object; above; above = above->Parent() ? &*above->Parent() : nullptr)
        if (const auto found = m_Bodies.find(above); found != m_Bodies.end())
            return found->second;
    return nullptr;
}

const std::vector<ColliderList::sEntry>& ColliderList::All()
{
    for (sEntry& entry : m_Entries)
    {
        const unsigned layer = 1u << entry.m_Object->Layer();
        if (entry.m_IsKnown && entry.m_Placement == entry.m_Object->PlacementVersion() && entry.m_Layer == layer)
            continue;
        entry.m_Box = entry.m_Collider->WorldBounds();
        entry.m_Body = BodyOf(*entry.m_Object);
        entry.m_Layer = layer;
        entry.m_Placement = entry.m_Object->PlacementVersion();
        entry.m_IsKnown = true;
        ++m_Version;
    }
    return m_Entries;
}

std::uint64_t ColliderList::Version()
{
    // Moves are noticed only in All, so it has to run before the number is read.
    All();
    return m_Version;
}
}
