/*
 * Keeps colliders in the current list while they are enabled, and works out their volume and
 * bounds in the world only when asked. A change of form just marks the stored values as outdated;
 * Refresh finds them anew then, or when the owner's placement version differs. Enabling, disabling
 * and a change of form while listed are also passed on to the rigid body that the list finds for
 * the owner.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/ColliderList.h"
#include "engine/physics/Overlaps.h"
#include "engine/physics/RigidBody.h"

namespace engine
{
ENGINE_FIELDS(Collider, m_IsTrigger)
ENGINE_FIELDS(BoxCollider, m_Centre, m_Size)

void Collider::OnEnable()
{
    ColliderList::Current().Add(*this);
    TellBody();
}

void Collider::OnDisable()
{
    // Taken out first, so the list no longer holds this collider when the body is told.
    ColliderList::Current().Remove(*this);
    Overlaps::Current().SwitchedOff(*this);
    TellBody();
}

void Collider::TellBody() const
{
    if (const Ref<RigidBody> body = Body())
        body->CollidersChanged();
}

void Collider::SetTrigger(bool isTrigger)
{
    m_IsTrigger = isTrigger;
    FormChanged();
}

void Collider::FormChanged()
{
    // Done even outside the list, because Volume also answers for a collider that is switched off.
    m_IsKnown = false;
    if (!m_PlaceInList)
        return;
    ColliderList::Current().FormChanged(*this);
    TellBody();
}

const Bounds& Collider::WorldBounds() const
{
    static const Bounds s_Nowhere;
    if (!IsActiveAndEnabled())
        return s_Nowhere;
    Refresh();
    return m_Bounds;
}

const sVolume& Collider::Volume() const
{
    Refresh();
    return m_Volume;
}

void Collider::Refresh() const
{
    const SceneObject& object = *Owner();
    if (m_IsKnown && m_KnownPlacement == object.PlacementVersion())
        return;
    m_Volume = FindVolume();
    m_Bounds = m_Volume.Box();
    m_IsKnown = true;
    // Finding the volume has asked for the placement, so the next move gives another number.
    m_KnownPlacement = object.PlacementVersion();
}

sVolume Collider::PlaceBox(Vector3 centre, Vector3 size) const
{
    const SceneObject& object = *Owner();
    const Vector3 scale = object.Scale(), reach = size * scale * 0.5f;
    // A mirrored object has a negative scale: size 2 and scale -3 give -3, of which the reach
    // keeps 3.
    return {.m_Centre = object.ToWorld(centre),
            .m_Axes = {object.Right(), object.Up(), object.Forward()},
            .m_Reach = {std::abs(reach.x), std::abs(reach.y), std::abs(reach.z)}};
}

Ref<RigidBody> Collider::Body() const { return ColliderList::Current().BodyOf(*Owner()); }

void BoxCollider::SetSize(Vector3 size)
{
    m_Size = size;
    FormChanged();
}

void BoxCollider::SetCentre(Vector3 centre)
{
    m_Centre = centre;
    FormChanged();
}
}
