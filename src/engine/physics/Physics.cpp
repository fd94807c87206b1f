/*
 * Answers where things are by walking the list of colliders, and carries the physics step and its
 * reports. Both kinds of cast go through Gather, which sifts by layer and grown box, leaves the
 * exact test to the function it is given and sorts what is left; the single casts take the front
 * of that. Step lets the bodies move before Overlaps looks, and Tell brings a report to the
 * components of one collider's object.
 */
#include "engine/physics/Physics.h"

#include "engine/physics/ColliderList.h"
#include "engine/physics/FallingBodies.h"
#include "engine/physics/LayerPairs.h"
#include "engine/physics/Overlaps.h"

#include <algorithm>

namespace engine
{
namespace
{
struct sPhysics
{
    sPhysics();

    // One mask for each layer. MeetingMask reads it with a checked index, so a layer outside 0 to
    // 31 throws, also -1, which turns into a huge index.
    std::array<unsigned, 32> m_Meeting;
};
PerRun<sPhysics> s_Physics;

sPhysics::sPhysics()
{
    const auto pairs = Load<LayerPairs>("LayerPairs");
    m_Meeting = pairs ? pairs->Masks() : LayerPairs().Masks();
}

// The distance at which a ball that flies along the ray touches the volume. It may always fly as far as the distance that is
// left, and comes near in a few such steps, or begins to move away.
std::optional<float> FlyTo(const sVolume& volume, const Ray& ray, float radius, float length)
{
    constexpr float NEAR = 1e-3f;
    float travelled = 0;
    for (int i = 0; i < 100 && travelled <= length; ++i)
    {
        // Below 0 when the ball begins in the volume, which gives a hit at 0. Straight at a wall
        // 10 away with radius 1, the first step is 9, and the second round finds nothing left and
        // returns 9.
        const float left = volume.DistanceTo(ray.At(travelled)) - radius;
        if (left < NEAR)
            return travelled;
        travelled += left;
    }
    return {};
}

// Calls `meet` with each collider of these layers whose box, so much larger, lies on the ray; it gives the hit or none.
template <class Meet>
std::vector<sRayHit> Gather(const Ray& ray, float margin, float length, unsigned layers, Meet meet)
{
    // A ball can touch only while its middle is in the box grown by its radius.
    const Vector3 more{margin, margin, margin};
    const BoxRay boxRay(ray);
    std::vector<sRayHit> hits;
    for (const ColliderList::sEntry& entry : ColliderList::Current().All())
    {
        if (!(entry.m_Layer & layers))
            continue;
        const auto crossing = boxRay.Cross({entry.m_Box.m_Min - more, entry.m_Box.m_Max + more});
        if (!crossing || (*crossing)[0] > length)
            continue;
        // The box may be entered within the length but the volume only beyond it: with a length of
        // 5, a box at 4 and a volume at 6 there is no hit. So the distance is tested again.
        if (const std::optional<sRayEntry> found = meet(*entry.m_Collider, (*crossing)[1]); found && found->m_Distance <= length)
            hits.push_back({entry.m_Collider, found->m_Distance, ray.At(found->m_Distance), found->m_Normal});
    }
    std::sort(hits.begin(), hits.end(), [](const sRayHit& a, const sRayHit& b) { return a.m_Distance < b.m_Distance; });
    return hits;
}

std::optional<sRayHit> First(const std::vector<sRayHit>& hits) { return hits.empty() ? std::nullopt : std::optional(hits.front()); }
}

// Questions

std::vector<sRayHit> Physics::RayCastAll(const Ray& ray, float length, unsigned layers)
{
    return Gather(ray, 0, length, layers, [&](const Collider& collider, float) { return collider.Meet(ray); });
}

std::vector<sRayHit> Physics::SphereCastAll(const Ray& ray, float radius, float length, unsigned layers)
{
    const auto meet = [&](const Collider& collider, float end) -> std::optional<sRayEntry>
    {
        const sVolume& volume = collider.Volume();
        // IsNothing has to be asked here, since DistanceTo measures to an empty volume too. The
        // flight ends where the ray leaves the grown box.
        const auto distance = volume.IsNothing() ? std::nullopt : FlyTo(volume, ray, radius, end);
        return distance ? std::optional(sRayEntry{*distance, (ray.At(*distance) - volume.m_Centre).Normalized()}) : std::nullopt;
    };
    return Gather(ray, radius, length, layers, meet);
}

std::optional<sRayHit> Physics::RayCast(const Ray& ray, float length, unsigned layers) { return First(RayCastAll(ray, length, layers)); }

std::optional<sRayHit> Physics::SphereCast(const Ray& ray, float radius, float length, unsigned layers)
{
    return First(SphereCastAll(ray, radius, length, layers));
}

std::vector<Ref<Collider>> Physics::Around(Vector3 centre, float radius, unsigned layers)
{
    const Vector3 reach{radius, radius, radius};
    // The cube around the ball sifts cheaply before the exact distance is worked out; its corners
    // reach further than the ball.
    const Bounds box{centre - reach, centre + reach};
    std::vector<Ref<Collider>> found;
    for (const ColliderList::sEntry& entry : ColliderList::Current().All())
        if (entry.m_Layer & layers && entry.m_Box.Meets(box) && entry.m_Collider->Volume().DistanceTo(centre) <= radius)
            found.push_back(entry.m_Collider);
    return found;
}

std::vector<Ref<Collider2D>> Physics::FlatAt(Vector2 point, unsigned layers)
{
    std::vector<Ref<Collider2D>> found;
    // Here the layer is a number, not a bit as in the list's entries, so the mask is shifted:
    // layer 2 in mask 4 gives 1.
    for (const Ref<Collider2D>& collider : Collider2D::All())
        if (layers >> collider->Owner()->Layer() & 1 && collider->Covers(point))
            found.push_back(collider);
    return found;
}

// Layers

unsigned Physics::MeetingMask(int layer) { return s_Physics->m_Meeting.at(std::size_t(layer)); }

// The step

void Physics::Awake() { Overlaps::Current(); }

void Physics::Step()
{
    FallingBodies::Current().Step();
    Overlaps::Current().Update();
}

void Physics::Tell(const Collider& collider, eReport report, Ref<Collider> other)
{
    const auto tell = [&](Component& component)
    {
        // Each may switch on, switch off or destroy the next.
        if (report != eReport::TRIGGER_EXIT)
            World::Current().RunStarts();
        // Asked after the starts have run, and again for each component, since any of those calls
        // may have ended this component or the other collider.
        if (component.m_IsDying || !component.Owner()->IsActive() || !other)
            return;
        if (report == eReport::TRIGGER_ENTER)
            component.OnTriggerEnter(other);
        else if (report == eReport::TRIGGER_EXIT)
            component.OnTriggerExit(other);
        else
            component.OnCollisionEnter(other);
    };
    collider.Owner()->ForEach<Component>([&](Component& component) { Guarded(&component, "physics report", [&] { tell(component); }); });
}
}
