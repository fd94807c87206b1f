#include "engine/physics/FallingBodies.h"

#include "engine/base/Angles.h"
#include "engine/physics/ColliderList.h"
#include "engine/physics/Physics.h"

#include <btBulletDynamicsCommon.h>

#include <algorithm>

namespace engine
{
namespace
{
constexpr float STEP = 0.02f;
constexpr float GRAVITY = 9.81f;
// A body that stays slower than this, in units and radians a second, falls asleep. Cars and toys are about one unit long.
constexpr float SLEEP_SPEED = 0.1f, SLEEP_SECONDS = 0.5f;
// Things so near to a body, beyond the way that it makes in a step, can get in its way.
constexpr float REACH = 0.5f;
// In units a second. What has no body and seems to be faster was put where it is by the game.
constexpr float FASTEST = 5;
// Things that reach deeper into each other than this have been put there.
constexpr float INSIDE = 0.05f;

btVector3 To(Vector3 v) { return {v.x, v.y, v.z}; }
Vector3 From(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
btQuaternion To(Quaternion q) { return {q.x, q.y, q.z, q.w}; }
Quaternion From(const btQuaternion& q) { return {q.x(), q.y(), q.z(), q.w()}; }

std::unique_ptr<btCollisionShape> MakeShape(const sVolume& volume)
{
    auto box = std::make_unique<btBoxShape>(To(Vector3::Max(volume.m_Reach, {0.005f, 0.005f, 0.005f})));
    // Its rounded edge may not be wider than the box.
    box->setMargin(std::min({0.02f, volume.m_Reach.x, volume.m_Reach.y, volume.m_Reach.z}));
    return box;
}

btVector3 FreeAxes(int frozen, int x, int y, int z)
{
    return {frozen & x ? 0.0f : 1.0f, frozen & y ? 0.0f : 1.0f, frozen & z ? 0.0f : 1.0f};
}
}

class FallingBodies::Simulation
{
public:
    Simulation()
    {
        gDeactivationTime = SLEEP_SECONDS;
        m_World.setGravity({0, 0, 0});
    }

    btDefaultCollisionConfiguration m_Configuration;
    btCollisionDispatcher m_Dispatcher{&m_Configuration};
    btDbvtBroadphase m_Boxes;
    btSequentialImpulseConstraintSolver m_Solver;
    btDiscreteDynamicsWorld m_World{&m_Dispatcher, &m_Boxes, &m_Solver, &m_Configuration};
};

// A part of the simulation's world, which leaves it at its end.
struct sSimulated
{
    sSimulated(btDiscreteDynamicsWorld& world, std::unique_ptr<btCollisionShape> shape, float mass, int layer, bool meetsOthers = true)
        : m_World(world), m_Shape(std::move(shape)), m_Body(Describe(*m_Shape, mass)), m_Layer(layer)
    {
        m_World.addRigidBody(&m_Body, 1 << layer, meetsOthers ? int(Physics::MeetingMask(layer)) : 0);
    }
    ~sSimulated() { m_World.removeRigidBody(&m_Body); }

    static btRigidBody::btRigidBodyConstructionInfo Describe(btCollisionShape& shape, float mass)
    {
        btVector3 inertia(0, 0, 0);
        if (mass > 0)
            shape.calculateLocalInertia(mass, inertia);
        return {mass, nullptr, &shape, inertia};
    }

    btDiscreteDynamicsWorld& m_World;
    std::unique_ptr<btCollisionShape> m_Shape;
    btRigidBody m_Body;
    int m_Layer;
};

struct FallingBodies::sBody
{
    explicit sBody(RigidBody& owner) : m_Owner(&owner) {}

    RigidBody* m_Owner;
    std::vector<Ref<Collider>> m_Colliders;
    // Others of its kind that it has stood in since one of them came, as toys in a heap do. They would throw each other far away, so they
    // don't meet before they have parted.
    std::vector<Ref<RigidBody>> m_Inside;
    bool m_IsNew = true;
    std::vector<std::unique_ptr<btCollisionShape>> m_Parts;
    std::unique_ptr<sSimulated> m_Simulated;
    // From the object's place to the middle of the body, in the object's turned but unscaled space.
    Vector3 m_Middle, m_Scale;
    // Where the last step has left the object.
    std::uint32_t m_Placement = 0;
};

struct FallingBodies::sObstacle
{
    explicit sObstacle(Ref<Collider> collider) : m_Collider(collider) {}

    Ref<Collider> m_Collider;
    std::unique_ptr<sSimulated> m_Simulated;
    sVolume m_Volume;
    bool m_HasMoved = false;
    bool m_IsNear = true;
};

namespace
{
PerRun<FallingBodies> s_Bodies;
}

FallingBodies& FallingBodies::Current() { return *s_Bodies; }
FallingBodies::FallingBodies() = default;
FallingBodies::~FallingBodies() = default;

void FallingBodies::Add(RigidBody& body)
{
    if (std::none_of(m_Bodies.begin(), m_Bodies.end(), [&](const auto& known) { return known->m_Owner == &body; }))
        m_Bodies.push_back(std::make_unique<sBody>(body));
}

void FallingBodies::Remove(RigidBody& body)
{
    std::erase_if(m_Bodies, [&](const auto& known) { return known->m_Owner == &body; });
}

void FallingBodies::Step()
{
    if (m_Bodies.empty())
    {
        m_Obstacles.clear();
        return;
    }
    if (!m_Simulation)
        m_Simulation = std::make_unique<Simulation>();
    for (const auto& body : m_Bodies)
        Prepare(*body);
    FindObstacles();
    // Obstacles move once in a frame, and push no harder because a long one is seen in a single step.
    const double moment = GameTime() - FrameTime();
    const float seconds = std::max(float(moment - m_LastMoment), STEP);
    m_LastMoment = moment;
    // As the ground, when the board has been put elsewhere. Whatever lies on it has come along, and pushes nobody by that.
    const bool hasBoardJumped = std::ranges::any_of(m_Obstacles, [&](const auto& obstacle) { return HasJumped(*obstacle, seconds); });
    for (const auto& obstacle : m_Obstacles)
        Place(*obstacle, hasBoardJumped ? 0 : STEP / seconds);
    for (const auto& body : m_Bodies)
        PassInside(*body);
    m_Simulation->m_World.stepSimulation(STEP, 0);
    for (const auto& body : m_Bodies)
        TakeAlong(*body);
}

// Out of the solid colliders that it carries. One without any falls, and meets nothing.
void FallingBodies::Build(sBody& body)
{
    const SceneObject& object = *body.m_Owner->Owner();
    const std::vector<Ref<Collider>>& colliders = body.m_Colliders = SolidPartsOf(*body.m_Owner);
    Bounds box;
    for (const Ref<Collider>& collider : colliders)
        box.Add(collider->WorldBounds());
    const Quaternion back = object.Rotation().Inverse();
    body.m_Middle = box.IsEmpty() ? Vector3() : back * (box.Centre() - object.Position());

    body.m_Simulated.reset();
    body.m_Parts.clear();
    auto shape = std::make_unique<btCompoundShape>();
    const auto add = [&](const sVolume& volume, const btTransform& place)
    { shape->addChildShape(place, body.m_Parts.emplace_back(MakeShape(volume)).get()); };
    for (const Ref<Collider>& collider : colliders)
    {
        const sVolume& volume = collider->Volume();
        const Vector3 place = back * (volume.m_Centre - object.Position()) - body.m_Middle;
        add(volume, btTransform(To(back * collider->Owner()->Rotation()), To(place)));
    }
    const bool isSolid = !colliders.empty();
    if (!isSolid)
        add({.m_Reach = {0.1f, 0.1f, 0.1f}}, btTransform::getIdentity());
    const int layer = isSolid ? colliders[0]->Owner()->Layer() : object.Layer();
    body.m_Simulated = std::make_unique<sSimulated>(m_Simulation->m_World, std::move(shape), body.m_Owner->m_Mass, layer, isSolid);
    SetAbilities(body, box.Extents());
}

std::vector<Ref<Collider>> FallingBodies::SolidPartsOf(RigidBody& body)
{
    std::vector<Ref<Collider>> colliders = body.Owner()->GetAllBelow<Collider>();
    const auto isOther = [&](Ref<Collider> c) { return c->IsTrigger() || !c->IsActiveAndEnabled() || c->Body() != Ref<RigidBody>(&body); };
    std::erase_if(colliders, isOther);
    return colliders;
}

void FallingBodies::SetAbilities(sBody& body, Vector3 reach)
{
    const int frozen = body.m_Owner->m_Frozen;
    btRigidBody& simulated = body.m_Simulated->m_Body;
    simulated.setSleepingThresholds(SLEEP_SPEED, SLEEP_SPEED);
    simulated.setLinearFactor(FreeAxes(frozen, FREEZE_POSITION_X, FREEZE_POSITION_Y, FREEZE_POSITION_Z));
    simulated.setAngularFactor(FreeAxes(frozen, FREEZE_ROTATION_X, FREEZE_ROTATION_Y, FREEZE_ROTATION_Z));
    if (body.m_Owner->m_Detection == eDetection::DISCRETE)
        return;
    // A ball inside it is led along the way of each step that is longer than itself.
    const float thinnest = std::min({reach.x, reach.y, reach.z});
    simulated.setCcdMotionThreshold(thinnest);
    simulated.setCcdSweptSphereRadius(thinnest * 0.8f);
}

// Gives it the place and the speed that the game has set.
void FallingBodies::Prepare(sBody& body)
{
    RigidBody& owner = *body.m_Owner;
    const SceneObject& object = *owner.Owner();
    const Vector3 scale = object.Scale();
    const bool isNew = std::exchange(owner.m_IsChanged, false) || !body.m_Simulated || !(std::exchange(body.m_Scale, scale) == scale);
    if (isNew)
        Build(body);

    btRigidBody& simulated = body.m_Simulated->m_Body;
    if (isNew || body.m_Placement != object.PlacementVersion())
    {
        const btTransform place(To(object.Rotation()), To(object.Position() + object.Rotation() * body.m_Middle));
        simulated.setWorldTransform(place);
        simulated.setInterpolationWorldTransform(place);
        owner.Wake();
    }
    if (owner.m_IsAsleep)
        return;
    // Waking it starts the time anew after which it may fall asleep.
    if (!simulated.isActive())
        simulated.activate();
    // The simulation cuts drag off at 1, where a crashed car asks for 15.
    const auto slow = [](float drag) { return std::max(1 - drag * STEP, 0.0f); };
    const Vector3 fall{0, owner.m_HasGravity ? -GRAVITY * STEP : 0, 0};
    const Vector3 velocity = owner.m_Velocity + fall + std::exchange(owner.m_Force, {}) * (STEP / owner.m_Mass);
    simulated.setLinearVelocity(To(velocity * slow(owner.m_Drag)) * simulated.getLinearFactor());
    simulated.setAngularVelocity(To(owner.m_AngularVelocity * ToRadians(slow(owner.m_AngularDrag))) * simulated.getAngularFactor());
}

// The solid things near the bodies that are not falling themselves.
void FallingBodies::FindObstacles()
{
    for (const auto& obstacle : m_Obstacles)
        obstacle->m_IsNear = false;
    const auto& entries = ColliderList::Current().All();
    for (const auto& body : m_Bodies)
    {
        btVector3 min, max;
        const btRigidBody& simulated = body->m_Simulated->m_Body;
        simulated.getCollisionShape()->getAabb(simulated.getWorldTransform(), min, max);
        const float reach = REACH + body->m_Owner->m_Velocity.Length() * STEP;
        const std::vector<Ref<RigidBody>> inside = std::exchange(body->m_Inside, {});
        const bool isNew = std::exchange(body->m_IsNew, false);
        const Vector3 more{reach, reach, reach};
        const Bounds around{From(min) - more, From(max) + more};
        for (const ColliderList::sEntry& entry : entries)
        {
            if (entry.m_Collider->IsTrigger() || !entry.m_Box.Meets(around))
                continue;
            const Ref<Collider> collider = entry.m_Collider;
            const Ref<RigidBody> carrier = collider->Body();
            if (carrier && carrier->m_IsHeld)
                continue;
            const auto isIt = [&](const auto& obstacle) { return obstacle->m_Collider == collider; };
            const auto known = std::find_if(m_Obstacles.begin(), m_Obstacles.end(), isIt);
            const bool isFixed = !carrier || carrier->IsKinematic();
            const bool areNew = isNew || (isFixed && (known == m_Obstacles.end() || !(*known)->m_Simulated));
            if (carrier && (areNew || std::ranges::find(inside, carrier) != inside.end()) && StandsIn(*body, *collider))
                body->m_Inside.push_back(carrier);
            if (!isFixed)
                continue;
            if (known != m_Obstacles.end())
                (*known)->m_IsNear = true;
            else
                m_Obstacles.push_back(std::make_unique<sObstacle>(collider));
        }
    }
    std::erase_if(m_Obstacles, [](const auto& obstacle) { return !obstacle->m_IsNear; });
}

bool FallingBodies::StandsIn(const sBody& body, const Collider& other)
{
    const auto reachesIn = [&](const Ref<Collider>& mine) { return mine && mine->Volume().Overlaps(other.Volume(), -INSIDE); };
    return other.Body() != Ref(body.m_Owner) && other.Owner()->Layer() == body.m_Simulated->m_Layer &&
           std::ranges::any_of(body.m_Colliders, reachesIn);
}

void FallingBodies::PassInside(sBody& body)
{
    btRigidBody& simulated = body.m_Simulated->m_Body;
    while (simulated.getNumObjectsWithoutCollision())
        simulated.setIgnoreCollisionCheck(simulated.getObjectWithoutCollision(0), false);
    if (body.m_Inside.empty())
        return;
    const auto isInside = [&](const Ref<RigidBody>& other) { return std::ranges::find(body.m_Inside, other) != body.m_Inside.end(); };
    for (const auto& other : m_Bodies)
        if (isInside(other->m_Owner))
            simulated.setIgnoreCollisionCheck(&other->m_Simulated->m_Body, true);
    for (const auto& obstacle : m_Obstacles)
        if (isInside(obstacle->m_Collider->Body()))
            simulated.setIgnoreCollisionCheck(&obstacle->m_Simulated->m_Body, true);
}

bool FallingBodies::HasJumped(const sObstacle& obstacle, float seconds)
{
    if (!obstacle.m_Simulated || obstacle.m_Collider->Body())
        return false;
    const Vector3 before = From(obstacle.m_Simulated->m_Body.getWorldTransform().getOrigin());
    return Vector3::Distance(before, obstacle.m_Collider->Volume().m_Centre) > FASTEST * seconds;
}

// Where it is now. One that moves pushes; on any other, bodies can fall asleep.
void FallingBodies::Place(sObstacle& obstacle, float share)
{
    const sVolume& volume = obstacle.m_Collider->Volume();
    const auto& [x, y, z] = volume.m_Axes;
    const btTransform place(btMatrix3x3(x.x, y.x, z.x, x.y, y.y, z.y, x.z, y.z, z.z), To(volume.m_Centre));
    const int layer = obstacle.m_Collider->Owner()->Layer();
    const sVolume& known = obstacle.m_Volume;
    if (!obstacle.m_Simulated || obstacle.m_Simulated->m_Layer != layer || !(volume.m_Reach == known.m_Reach))
    {
        obstacle.m_Simulated.reset();
        obstacle.m_Simulated = std::make_unique<sSimulated>(m_Simulation->m_World, MakeShape(volume), 0.0f, layer);
        btRigidBody& made = obstacle.m_Simulated->m_Body;
        made.setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
        made.setWorldTransform(place);
        made.setInterpolationWorldTransform(place);
    }
    btRigidBody& simulated = obstacle.m_Simulated->m_Body;
    const btTransform before = simulated.getWorldTransform();
    const bool hasMoved = !(before == place);
    simulated.setWorldTransform(place);
    if (hasMoved)
        simulated.setInterpolationWorldTransform(
            btTransform(place.getRotation().slerp(before.getRotation(), share), place.getOrigin().lerp(before.getOrigin(), share)));
    // One step longer than it moves, in which its speed becomes 0.
    simulated.forceActivationState(hasMoved || obstacle.m_HasMoved ? ACTIVE_TAG : ISLAND_SLEEPING);
    obstacle.m_HasMoved = hasMoved;
    obstacle.m_Volume = volume;
}

// What the step has done to a body, it does to the object.
void FallingBodies::TakeAlong(sBody& body)
{
    RigidBody& owner = *body.m_Owner;
    const btRigidBody& simulated = body.m_Simulated->m_Body;
    SceneObject& object = *owner.Owner();
    owner.m_IsAsleep = !simulated.isActive();
    owner.m_Velocity = owner.m_IsAsleep ? Vector3() : From(simulated.getLinearVelocity());
    owner.m_AngularVelocity = owner.m_IsAsleep ? Vector3() : From(simulated.getAngularVelocity()) * ToDegrees(1.0f);
    if (!owner.m_IsAsleep)
    {
        const btTransform& place = simulated.getWorldTransform();
        const Quaternion rotation = From(place.getRotation());
        object.SetRotation(rotation);
        object.SetPosition(From(place.getOrigin()) - rotation * body.m_Middle);
    }
    object.Placement();
    body.m_Placement = object.PlacementVersion();
}
}
