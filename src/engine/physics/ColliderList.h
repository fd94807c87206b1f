#pragma once

#include "engine/physics/Collider.h"

namespace engine
{
// All colliders that are switched on, with the boxes around them. Rays and overlaps look at the boxes first.
class ColliderList
{
public:
    static ColliderList& Current();

    void Add(Collider& collider);
    void Remove(Collider& collider);
    void AddBody(RigidBody& body);
    void RemoveBody(RigidBody& body);
    // The nearest on the object or above. None when there is none.
    RigidBody* BodyOf(const SceneObject& object) const;

    void FormChanged(const Collider& collider) { m_Entries[collider.m_PlaceInList - 1].m_IsKnown = false; }

    struct sEntry
    {
        Collider* m_Collider;
        const SceneObject* m_Object;
        // A bit.
        unsigned m_Layer = 0;
        std::uint32_t m_Placement = 0;
        bool m_IsKnown = false;
        const RigidBody* m_Body = nullptr;
        Bounds m_Box;
    };
    // As they are at this moment.
    const std::vector<sEntry>& All();
    // Another number when something has come, gone, moved or changed since it was last asked for.
    std::uint64_t Version();

private:
    void BodiesChanged();

    std::vector<sEntry> m_Entries;
    std::unordered_map<const SceneObject*, RigidBody*> m_Bodies;
    std::uint64_t m_Version = 0;
};
}
