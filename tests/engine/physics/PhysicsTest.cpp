#include "engine/physics/Physics.h"

#include "engine/physics/MeshCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>

namespace game
{
using testing::ElementsAre;

// Writes down what physics tells it.
class Listener : public Component
{
    ENGINE_CLASS(Listener, Component)

public:
    static inline std::vector<std::string> s_Heard;
    std::function<void(Ref<Collider>)> m_OnEnter;

protected:
    void OnStart() override { m_HasStarted = true; }
    void OnDestroy() override { m_HasStarted = false; }
    void OnTriggerEnter(Ref<Collider> other) override
    {
        Note(" meets ", other);
        if (m_OnEnter)
            m_OnEnter(other);
    }
    void OnTriggerExit(Ref<Collider> other) override { Note(" leaves ", other); }
    void OnCollisionEnter(Ref<Collider> other) override { Note(" bumps into ", other); }

private:
    void Note(const char* what, Ref<Collider> other)
    {
        EXPECT_TRUE(m_HasStarted) << "nobody hears anything before its start, nor after its end";
        s_Heard.push_back(Owner()->Name() + what + other->Owner()->Name());
    }
    bool m_HasStarted = false;
};
ENGINE_FIELDS(Listener)

class PhysicsTest : public GameTest
{
protected:
    PhysicsTest() { Listener::s_Heard.clear(); }

    Ref<BoxCollider> Box(const char* name, Vector3 place, Vector3 size = {1, 1, 1}, Ref<SceneObject> parent = {})
    {
        const auto box = Make<BoxCollider>(name, parent);
        box->Owner()->SetPosition(place);
        box->SetSize(size);
        return box;
    }
    Ref<BoxCollider> Zone(const char* name, Vector3 place, bool isCar = false)
    {
        const auto box = Box(name, place);
        box->SetTrigger(true);
        box->Owner()->AddComponent<Listener>();
        if (isCar)
            box->Owner()->AddComponent<RigidBody>()->SetKinematic(true);
        return box;
    }
    // What was heard since, in order.
    std::vector<std::string> Heard()
    {
        Run(1, 0.02f);
        return std::exchange(Listener::s_Heard, {});
    }
    static std::vector<std::string> Names(const std::vector<sRayHit>& hits)
    {
        std::vector<std::string> names;
        for (const sRayHit& hit : hits)
            names.push_back(hit.m_Collider->Owner()->Name());
        return names;
    }
    static constexpr Ray DOWN{{0, 10, 0}, {0, -1, 0}};
};

TEST_F(PhysicsTest, BoundsFollowWithinTheSameCall)
{
    const auto parent = m_World->Create("Parent");
    const auto box = Box("Box", {1, 0, 0}, {2, 1, 4}, parent);
    EXPECT_EQ(box->WorldBounds().Size(), (Vector3{2, 1, 4}));
    box->Owner()->SetLocalAngles({0, 90, 0});
    EXPECT_EQ(box->WorldBounds().Size(), (Vector3{4, 1, 2}));
    parent->SetLocalScale({2, 2, 2});
    parent->SetPosition({0, 5, 0});
    EXPECT_EQ(box->WorldBounds().Centre(), (Vector3{2, 5, 0}));
    EXPECT_EQ(box->WorldBounds().Size(), (Vector3{8, 2, 4}));
    box->SetSize({1, 1, 1});
    EXPECT_EQ(box->WorldBounds().Size(), (Vector3{2, 2, 2}));
    EXPECT_TRUE(box->WorldBounds().Contains({3, 5, 0}));
    parent->SetActive(false);
    EXPECT_TRUE(box->WorldBounds().IsEmpty());
    EXPECT_EQ(box->WorldBounds().Size(), Vector3());
}

TEST_F(PhysicsTest, ARayFindsWhatWasPutThereAMomentAgo)
{
    Box("Low", {0, 0, 0});
    const auto high = Box("High", {0, 4, 0});
    Box("Beside", {3, 0, 0});
    EXPECT_THAT(Names(Physics::RayCastAll(DOWN)), ElementsAre("High", "Low"));
    const auto hit = Physics::RayCast(DOWN);
    EXPECT_FLOAT_EQ(hit->m_Distance, 5.5f);
    EXPECT_EQ(hit->m_Point, (Vector3{0, 4.5f, 0}));
    EXPECT_EQ(hit->m_Normal, (Vector3{0, 1, 0}));
    EXPECT_THAT(Names(Physics::RayCastAll(DOWN, 6)), ElementsAre("High"));

    high->Owner()->SetLayer(10);
    EXPECT_THAT(Names(Physics::RayCastAll(DOWN, INFINITY, 1u << 10)), ElementsAre("High"));
    EXPECT_THAT(Names(Physics::RayCastAll(DOWN, INFINITY, ~(1u << 10))), ElementsAre("Low"));
    high->SetEnabled(false);
    EXPECT_THAT(Names(Physics::RayCastAll(DOWN)), ElementsAre("Low"));
    high->SetEnabled(true);
    DestroyNow(high->Owner());
    EXPECT_THAT(Names(Physics::RayCastAll(DOWN)), ElementsAre("Low"));
}

TEST_F(PhysicsTest, FlatThingsAreHitButNotEmptyOnes)
{
    const auto box = Box("Box", {0, 0, 0});
    const std::pair<Vector3, bool> sizes[]{{{1, 0, 1}, true}, {{1, 1, 0}, true}, {{0, 1, 0}, false}, {{0, 0, 0}, false}, {{0, 1, 1}, true}};
    for (const auto& [size, isHit] : sizes)
    {
        box->SetSize(size);
        EXPECT_EQ(Physics::RayCast(DOWN).has_value(), isHit) << size.x << size.y << size.z;
    }
    box->SetSize({1, 1, 1});
    EXPECT_FALSE(Physics::RayCast({{0, 0, 0}, {0, -1, 0}})) << "it begins inside";
    EXPECT_FALSE(Physics::RayCast({{0, -3, 0}, {0, -1, 0}})) << "it lies behind";
}

TEST_F(PhysicsTest, NoFingerFallsBetweenTwoSlots)
{
    Box("Left", {-0.5f, 0, 0});
    Box("Right", {0.5f, 0, 0});
    EXPECT_EQ(Physics::RayCastAll(DOWN).size(), 2u);
    EXPECT_EQ(Physics::RayCastAll({{1, 10, 0.5f}, {0, -1, 0}}).size(), 1u);
}

TEST_F(PhysicsTest, TurnedBoxesAndMeshesHaveTheirTrueShape)
{
    const auto box = Box("Box", {0, 0, 0}, {2, 2, 2});
    box->Owner()->SetLocalAngles({0, 0, 45});
    EXPECT_NEAR(Physics::RayCast(DOWN)->m_Distance, 10 - std::sqrt(2.0f), 1e-4f);
    EXPECT_FALSE(Physics::RayCast({{1.3f, 10, 1.1f}, {0, -1, 0}}));
    DestroyNow(box->Owner());

    const auto mesh = Make<MeshCollider>("Mesh");
    mesh->SetMesh(Mesh::Make({{.m_Position = {0, 0, 0}}, {.m_Position = {4, 0, 0}}, {.m_Position = {0, 0, 4}}}, {0, 1, 2}));
    mesh->Owner()->SetLocalScale({2, 1, 2});
    const Ray onto{{3, 10, 3}, {0, -1, 0}}, beside{{5, 10, 5}, {0, -1, 0}};
    EXPECT_FLOAT_EQ(Physics::RayCast(onto)->m_Distance, 10);
    EXPECT_EQ(Physics::RayCast(onto)->m_Normal, (Vector3{0, 1, 0}));
    EXPECT_FALSE(Physics::RayCast(beside));
    mesh->SetMesh({});
    EXPECT_FALSE(Physics::RayCast(onto));
}

TEST_F(PhysicsTest, ABallThatFliesTouchesWhatARayWouldMiss)
{
    Box("Near", {1.4f, 5, 0});
    Box("Far", {0, 0, 0});
    EXPECT_THAT(Names(Physics::RayCastAll(DOWN)), ElementsAre("Far"));
    const auto hits = Physics::SphereCastAll(DOWN, 1, 100);
    EXPECT_THAT(Names(hits), ElementsAre("Near", "Far"));
    EXPECT_NEAR(hits[1].m_Distance, 8.5f, 0.01f);
    EXPECT_THAT(Names(Physics::SphereCastAll(DOWN, 1, 7)), ElementsAre("Near"));
    EXPECT_FALSE(Physics::SphereCast(DOWN, 0.5f, 5));
    EXPECT_EQ(Physics::Around({0, 1.4f, 0}, 1).size(), 1u);
}

TEST_F(PhysicsTest, FlatAreasAreFoundByAPoint)
{
    const auto area = Make<PolygonCollider2D>("Star");
    area->SetPoints({{0, 0}, {4, 0}, {4, 4}, {2, 1}, {0, 4}});
    area->Owner()->SetPosition({10, 0, -300});
    EXPECT_EQ(Physics::FlatAt({13.5f, 2}).size(), 1u);
    EXPECT_TRUE(Physics::FlatAt({12, 2}).empty());
    area->Owner()->SetLocalAngles({0, 0, 180});
    EXPECT_EQ(Physics::FlatAt({6.5f, -2}).size(), 1u);
    EXPECT_TRUE(Physics::FlatAt({6.5f, -2}, 1u << 5).empty());
    const auto box = Make<BoxCollider2D>("Box");
    box->SetSize({2, 4});
    EXPECT_EQ(Physics::FlatAt({0.9f, 1.9f}).size(), 1u);
    box->SetEnabled(false);
    EXPECT_TRUE(Physics::FlatAt({0.9f, 1.9f}).empty());
}

TEST_F(PhysicsTest, CarsAndZonesHearOfEachOtherOnce)
{
    const auto car = Zone("Car", {0, 0, 0}, true);
    Zone("Booster", {3, 0, 0});
    const auto other = Zone("Other", {6, 0, 0}, true);
    EXPECT_THAT(Heard(), ElementsAre());
    car->Owner()->SetPosition({2.5f, 0, 0});
    EXPECT_THAT(Heard(), ElementsAre("Car meets Booster", "Booster meets Car"));
    EXPECT_THAT(Heard(), ElementsAre());
    car->Owner()->SetPosition({5.5f, 0, 0});
    EXPECT_THAT(Heard(), ElementsAre("Car leaves Booster", "Booster leaves Car", "Car meets Other", "Other meets Car"));
    // Switched off, it hears nothing itself.
    other->SetEnabled(false);
    EXPECT_THAT(Heard(), ElementsAre("Car leaves Other"));
    other->SetEnabled(true);
    EXPECT_THAT(Heard(), ElementsAre("Car meets Other", "Other meets Car"));
    // It meets cars only.
    other->Owner()->SetLayer(LayerNumber("TrackTrigger"));
    car->Owner()->SetPosition({5.4f, 0, 0});
    EXPECT_THAT(Heard(), ElementsAre("Car leaves Other", "Other leaves Car"));
}

TEST_F(PhysicsTest, WithoutABodyBetweenThemNobodyIsTold)
{
    Zone("One", {0, 0, 0});
    const auto two = Zone("Two", {0, 0, 0});
    EXPECT_THAT(Heard(), ElementsAre());
    two->Owner()->AddComponent<RigidBody>()->SetKinematic(true);
    EXPECT_THAT(Heard(), ElementsAre("One meets Two", "Two meets One"));
    // The solid part of a car and the zone in it are one.
    Box("Car", {0, 0, 0}, {1, 1, 1}, two->Owner());
    EXPECT_THAT(Heard(), ElementsAre("One meets Car"));
}

TEST_F(PhysicsTest, WhoStaysHearsOfADestroyedOneBeforeItIsGone)
{
    Zone("Car", {0, 0, 0}, true);
    const auto train = m_World->Create("Train");
    Zone("Wagon", {0, 0, 0}, true)->Owner()->AttachKeepingWorld(train);
    EXPECT_EQ(Heard().size(), 2u);
    DestroyNow(train);
    EXPECT_THAT(std::exchange(Listener::s_Heard, {}), ElementsAre("Car leaves Wagon"));
    EXPECT_THAT(Heard(), ElementsAre());
}

TEST_F(PhysicsTest, AReportMayDestroyTheOthers)
{
    const auto car = Zone("Car", {0, 0, 0}, true);
    for (int i = 0; i < 3; ++i)
        Zone("Gear", {0, 0, 0});
    int met = 0;
    car->Get<Listener>()->m_OnEnter = [&](Ref<Collider>)
    {
        ++met;
        for (const auto& other : FindAll<BoxCollider>())
            if (other->Owner()->Name() == "Gear")
                DestroyNow(other->Owner());
    };
    Heard();
    EXPECT_EQ(met, 1);
}

TEST_F(PhysicsTest, WhatAReportSwitchesOnStartsBeforeItHearsOfIt)
{
    Zone("Car", {0, 0, 0}, true);
    const auto gear = Zone("Gear", {0, 0, 0});
    const auto late = gear->Owner()->AddComponent<Listener>();
    late->SetEnabled(false);
    gear->Get<Listener>()->m_OnEnter = [=](Ref<Collider>) { late->SetEnabled(true); };
    EXPECT_THAT(Heard(), ElementsAre("Car meets Gear", "Gear meets Car", "Gear meets Car"));
}

TEST_F(PhysicsTest, AToyFallsOntoTheBoardAndComesToRest)
{
    Box("Board", {0, -0.5f, 0}, {10, 1, 10});
    const auto toy = Box("Toy", {0, 3, 0});
    toy->SetCentre({0, 0.5f, 0});
    toy->Owner()->AddComponent<Listener>();
    const auto body = toy->Owner()->AddComponent<RigidBody>();
    Run(10, 0.02f);
    EXPECT_LT(body->Velocity().y, -1);
    EXPECT_FALSE(body->IsAsleep());
    EXPECT_TRUE(RunUntil([&] { return body->IsAsleep(); }));
    EXPECT_NEAR(toy->Owner()->Position().y, 0, 0.05f);
    EXPECT_THAT(Listener::s_Heard, ElementsAre("Toy bumps into Board"));

    // Put somewhere else it falls again; taken over by the game it stays.
    toy->Owner()->SetPosition({0, 2, 0});
    Run(2, 0.02f);
    EXPECT_FALSE(body->IsAsleep());
    body->SetKinematic(true);
    const float height = toy->Owner()->Position().y;
    Run(10, 0.02f);
    EXPECT_EQ(toy->Owner()->Position().y, height);
    body->SetKinematic(false);
    EXPECT_FALSE(body->IsAsleep());
    Run(10, 0.02f);
    EXPECT_LT(toy->Owner()->Position().y, height);
}

TEST_F(PhysicsTest, AFallingToyLosesAPartOfItself)
{
    Box("Board", {0, -0.5f, 0}, {10, 1, 10});
    const auto toy = Box("Toy", {0, 1, 0});
    const auto foot = Box("Foot", {0, 0.25f, 0}, {0.5f, 0.5f, 0.5f}, toy->Owner());
    const auto body = toy->Owner()->AddComponent<RigidBody>();
    ASSERT_TRUE(RunUntil([&] { return body->IsAsleep(); }));
    EXPECT_NEAR(toy->Owner()->Position().y, 1, 0.05f);
    foot->SetEnabled(false);
    Run(2, 0.02f);
    ASSERT_TRUE(RunUntil([&] { return body->IsAsleep(); }));
    EXPECT_NEAR(toy->Owner()->Position().y, 0.5f, 0.05f);
}

TEST_F(PhysicsTest, DragFreezingForcesAndPushesActAsSet)
{
    const auto fly = [&](auto prepare)
    {
        const auto body = Box("Body", {0, 50, 0})->Owner()->AddComponent<RigidBody>();
        body->SetGravity(false);
        prepare(*body);
        Run(10, 0.02f);
        const Vector3 velocity = body->Velocity();
        DestroyNow(body->Owner());
        return velocity;
    };
    EXPECT_EQ(fly([](RigidBody& b) { b.AddImpulse({3, 0, 0}); }), (Vector3{3, 0, 0}));
    const Vector3 slowed = fly([](RigidBody& b) { b.SetDrag(15), b.SetMass(15), b.AddImpulse({150, 0, 0}); });
    EXPECT_NEAR(slowed.x, 10 * std::pow(0.7f, 10), 1e-3f);
    EXPECT_EQ(fly([](RigidBody& b) { b.SetFrozen(FREEZE_POSITION_X | FREEZE_ROTATION_Y), b.AddImpulse({3, 0, 2}); }), (Vector3{0, 0, 2}));
    const Vector3 pushed = fly([](RigidBody& b) { b.Owner()->SetLocalAngles({0, 90, 0}), b.AddOwnForce({0, 0, 100}); });
    EXPECT_NEAR(pushed.x, 2, 1e-3f);
}

TEST_F(PhysicsTest, ACarThatIsMovedPushesAToyAsHardInLongFrames)
{
    Box("Board", {0, -0.5f, 0}, {20, 1, 10});
    constexpr float SPEED = 2;
    for (const float frame : {0.01f, 0.02f, 0.1f})
    {
        const auto toy = Box("Toy", {0, 0.5f, 0})->Owner()->AddComponent<RigidBody>();
        const auto car = Box("Car", {-2, 0.5f, 0})->Owner();
        car->AddComponent<RigidBody>()->SetKinematic(true);
        float fastest = 0;
        for (float time = 0; time < 1; time += frame)
        {
            car->Move({SPEED * frame, 0, 0});
            Run(1, frame);
            fastest = std::max(fastest, toy->Velocity().Length());
        }
        EXPECT_GT(toy->Owner()->Position().x, 0.5f) << frame;
        EXPECT_LT(fastest, 1.5f * SPEED) << frame;
        DestroyNow(toy->Owner());
        DestroyNow(car);
    }
}

TEST_F(PhysicsTest, ThingsThatWerePutIntoOneAnotherMeetOnceTheyHaveParted)
{
    Box("Board", {0, -0.5f, 0}, {20, 1, 10});
    const auto body = Box("Toy", {0.3f, 0.5f, 0})->Owner()->AddComponent<RigidBody>();
    for (const float x : {0.0f, -0.3f})
        Box("Neighbour", {x, 0.5f, 0.1f})->Owner()->AddComponent<RigidBody>()->SetKinematic(true);
    Run(50, 0.02f);
    EXPECT_NEAR(body->Owner()->Position().x, 0.3f, 0.05f);

    body->AddImpulse({5, 0, 0});
    ASSERT_TRUE(RunUntil([&] { return body->Owner()->Position().x > 1.5f; }));
    body->SetVelocity({-5, 0, 0});
    Run(100, 0.02f);
    EXPECT_GT(body->Owner()->Position().x, 0.9f);
}

// As the railway when the child takes it into the room.
TEST_F(PhysicsTest, AToyThatSlidesComesAlongWhenItsBoardIsPutElsewhere)
{
    const auto board = Box("Board", {0, -0.5f, 0}, {10, 1, 10})->Owner();
    const auto toy = Box("Toy", {0, 0.5f, 0}, {1, 1, 1}, board)->Owner();
    Box("Neighbour", {1.01f, 0.5f, 0}, {1, 1, 1}, board);
    const auto body = toy->AddComponent<RigidBody>();
    // One that has been pushed over the rim stays behind.
    Box("Fallen", {6, 0, 0})->Owner()->AddComponent<RigidBody>();
    Run(5, 0.02f);
    body->AddImpulse({0.5f, 0, 0});
    // When the board turns on its way, some of its places come to lie near where they were.
    for (const Vector3 place : {Vector3{0, 9999, 0}, {2, 1, 3}, {1, 1, 3}, {0, -0.5f, 0}})
    {
        board->SetPosition(place);
        Run(5, 0.02f);
        EXPECT_LT(Vector3::Distance(toy->Position(), board->Position() + Vector3{0, 1, 0}), 0.5f) << place.y;
    }
}

TEST_F(PhysicsTest, ASolidThingThatBecomesATriggerIsMetAnew)
{
    const auto car = Zone("Car", {0, 0, 0}, true), wall = Zone("Wall", {0.5f, 0, 0});
    wall->SetTrigger(false);
    car->SetTrigger(false);
    EXPECT_THAT(Heard(), ElementsAre("Car bumps into Wall", "Wall bumps into Car"));
    wall->SetTrigger(true);
    EXPECT_THAT(Heard(), ElementsAre("Car meets Wall", "Wall meets Car"));
    car->Owner()->SetPosition({5, 0, 0});
    EXPECT_THAT(Heard(), ElementsAre("Car leaves Wall", "Wall leaves Car"));
}
}
