#pragma once

#include "engine/physics/Volume.h"
#include "engine/scene/World.h"

namespace engine
{
class RigidBody;

// A space around an object that fingers, rays and other colliders meet. What it says of itself always holds at this moment,
// also right after its object was moved or its size set.
class Collider : public Component
{
    ENGINE_CLASS(Collider, Component)

public:
    // A trigger only reports who comes and goes; a solid one also stops what falls.
    bool IsTrigger() const { return m_IsTrigger; }
    void SetTrigger(bool isTrigger);

    // Along the world's axes. Empty while it is switched off or its object inactive.
    const Bounds& WorldBounds() const;
    const sVolume& Volume() const;
    // None when the ray begins inside.
    virtual std::optional<sRayEntry> Meet(const Ray& ray) const { return Volume().Meet(ray); }
    // The body that carries it: the nearest on its object or above. None when it stands in the world by itself.
    Ref<RigidBody> Body() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

    virtual sVolume FindVolume() const = 0;
    // That of a box in the space of the object.
    sVolume PlaceBox(Vector3 centre, Vector3 size) const;
    void FormChanged();

private:
    friend class ColliderList;
    void Refresh() const;
    void TellBody() const;

    bool m_IsTrigger = false;

    // Counted from 1; 0 while it is not in the list.
    std::size_t m_PlaceInList = 0;
    mutable bool m_IsKnown = false;
    mutable std::uint32_t m_KnownPlacement = 0;
    mutable sVolume m_Volume;
    mutable Bounds m_Bounds;
};

class BoxCollider : public Collider
{
    ENGINE_CLASS(BoxCollider, Collider)

public:
    // Both in the space of the object.
    Vector3 Size() const { return m_Size; }
    void SetSize(Vector3 size);
    Vector3 Centre() const { return m_Centre; }
    void SetCentre(Vector3 centre);

protected:
    sVolume FindVolume() const override { return PlaceBox(m_Centre, m_Size); }

private:
    Vector3 m_Centre, m_Size{1, 1, 1};
};
}
