#pragma once

#include "engine/physics/Collider.h"
#include "engine/physics/Collider2D.h"

namespace engine
{
inline constexpr unsigned ALL_LAYERS = ~0u;

struct sRayHit
{
    Ref<Collider> m_Collider;
    float m_Distance = 0;
    Vector3 m_Point, m_Normal;
};

// What lies where, and what meets what. All questions are answered for this moment: what was made, moved, resized or switched
// on earlier in the same call counts. Triggers are found too. Layers come as a mask, see Layers.h.
//
// Reports of colliders that meet and part go to the components of their objects, through the hooks OnTriggerEnter,
// OnTriggerExit and OnCollisionEnter, after each physics step. One of the two has to be carried by a body.
class Physics
{
public:
    // The nearest, or all from near to far. What the ray begins in is not hit.
    static std::optional<sRayHit> RayCast(const Ray& ray, float length = INFINITY, unsigned layers = ALL_LAYERS);
    static std::vector<sRayHit> RayCastAll(const Ray& ray, float length = INFINITY, unsigned layers = ALL_LAYERS);
    // Of a ball that flies along the ray. What it touches at the beginning is hit at distance 0. The point is where its middle is.
    static std::optional<sRayHit> SphereCast(const Ray& ray, float radius, float length = INFINITY, unsigned layers = ALL_LAYERS);
    static std::vector<sRayHit> SphereCastAll(const Ray& ray, float radius, float length = INFINITY, unsigned layers = ALL_LAYERS);

    // What reaches into a ball.
    static std::vector<Ref<Collider>> Around(Vector3 centre, float radius, unsigned layers = ALL_LAYERS);
    static std::vector<Ref<Collider2D>> FlatAt(Vector2 point, unsigned layers = ALL_LAYERS);

    // The layers that one meets, as a mask.
    static unsigned MeetingMask(int layer);

private:
    friend class ColliderList;
    friend class Overlaps;
    enum class eReport
    {
        TRIGGER_ENTER,
        TRIGGER_EXIT,
        COLLISION_ENTER,
    };
    // Takes its turn in each physics step from now on.
    static void Awake();
    static void Step();
    static void Tell(const Collider& collider, eReport report, Ref<Collider> other);
};
}
