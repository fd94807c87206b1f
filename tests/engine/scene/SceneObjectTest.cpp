/*
 * Tests scene objects: their place, rotation and scale under parents, the stamp that reports
 * changes of placement, and the search for components in the tree. Most tests build a parent and a
 * child, set one side in world or local terms and read the other back. Many values are compared
 * exactly, so right angles and simple scales must not drift through rounding.
 */
#include "engine/base/Matrix.h"
#include "engine/scene/Layers.h"
#include "tests/engine/scene/Witness.h"

namespace game
{
using SceneObjectTest = ProbeTest;

TEST_F(SceneObjectTest, PlacementSurvivesParentsAndAnglesReadBackExactly)
{
    const auto parent = m_World->Create("parent"), child = m_World->Create("child");
    parent->SetLocalPosition({3, 1, -2});
    parent->SetLocalAngles({0, 37, 0});
    parent->SetLocalScale({2, 2, 2});
    child->SetPosition({1, 2, 3});
    child->SetAngles({-45, 450, 0});
    EXPECT_EQ(child->Angles().x, 315);
    // Angles are read back between 0 and 360: 450 - 360 = 90, and -45 becomes 315.
    EXPECT_EQ(child->Angles().y, 90);
    child->AttachKeepingWorld(parent);
    EXPECT_EQ(child->Position(), (Vector3{1, 2, 3}));
    // The world angle stays 90 and the parent is turned by 37, which leaves 90 - 37 = 53. The
    // scale is halved likewise, as the parent doubles it.
    EXPECT_EQ(child->LocalAngles().y, 53);
    EXPECT_EQ(child->Angles().x, 315);
    EXPECT_EQ(child->LocalScale(), (Vector3{0.5f, 0.5f, 0.5f}));
    child->SetAngles({0, 127, 0});
    EXPECT_EQ(child->LocalAngles().y, 90);
    child->SetAngles({0, 90, 0});
    EXPECT_EQ(child->Forward(), (Vector3{1, 0, 0}));
    // 1000 quarter turns are 250 full ones, so the angle must come back to exactly 90 without
    // errors piling up.
    for (int i = 0; i < 1000; ++i)
        child->SetRotation(child->Rotation() * Quaternion::FromAngles({0, 90, 0}));
    EXPECT_EQ(child->Angles().y, 90);
    parent->SetLocalPosition({4, 1, -2});
    // The parent moved by 1 in x, and the child follows from 1 to 2.
    EXPECT_EQ(child->Position(), (Vector3{2, 2, 3}));
}

TEST_F(SceneObjectTest, AMirroredObjectStaysMirrored)
{
    const auto parent = m_World->Create("parent"), child = m_World->Create("child");
    parent->SetLocalAngles({0, 90, 0});
    parent->SetLocalScale({2, 2, 2});
    child->SetLocalScale({-1, 1, 3});
    child->AttachKeepingWorld(parent);
    // Only x is negative, and it must stay on x. A mirrored matrix alone does not tell which axis
    // was flipped, because a rotation can move the flip to another one.
    EXPECT_EQ(child->LocalScale(), (Vector3{-0.5f, 0.5f, 1.5f}));
    EXPECT_EQ(child->Scale(), (Vector3{-1, 1, 3}));
    child->SetScale({4, 4, 4});
    // Setting the world scale replaces the mirroring too: 4 / 2 = 2 on each axis.
    EXPECT_EQ(child->LocalScale(), (Vector3{2, 2, 2}));
}

TEST_F(SceneObjectTest, ItTurnsAndLooksWhereItIsTold)
{
    const auto parent = m_World->Create("parent"), child = m_World->Create("child", parent);
    parent->SetLocalAngles({0, 30, 0});
    child->SetPosition({1, 1, 1});
    // The last two targets lie straight above and below the child, where the view runs along the
    // world's up axis and the sideways direction is not given by it.
    for (const Vector3 to : {Vector3{1, 1, 5}, {1, 1, -5}, {4, 1, 1}, {2, 3, 4}, {-3, 0, -2}, {1, 6, 1}, {1, -6, 1}})
    {
        child->LookAt(to);
        EXPECT_EQ(child->Forward(), (to - Vector3{1, 1, 1}).Normalized());
        // Looking at a point leaves no roll: up does not point down and right stays level, even
        // after SetUp has tilted the child in the round before.
        EXPECT_GT(child->Up().y, -1e-5f);
        EXPECT_NEAR(child->Right().y, 0, 1e-5f);
        child->SetUp(to);
        EXPECT_EQ(child->Up(), to.Normalized());
    }
    parent->SetLocalScale({2, 3, 4});
    EXPECT_EQ(child->ToWorldMatrix().Point({1, 2, 3}), child->ToWorld({1, 2, 3}));
    EXPECT_EQ(child->ToLocal(child->ToWorld({1, 2, 3})), (Vector3{1, 2, 3}));
    parent->SetLocalScale({1, 1, 1});
    // The parent's scale has moved the child in the world, so the place is set again.
    child->SetPosition({1, 1, 1});
    child->SetForward({1, 0, 0});
    EXPECT_EQ(child->Angles().y, 90);
    child->Move({0, 0, 2});
    // Moves along its own axes: facing x, 2 forward leads from x = 1 to x = 3.
    EXPECT_EQ(child->Position(), (Vector3{3, 1, 1}));
    child->Turn({0, 90, 0});
    EXPECT_EQ(child->Forward(), (Vector3{0, 0, -1}));
    EXPECT_EQ(child->DirectionToLocal({0, 0, -1}), (Vector3{0, 0, 1}));
    child->TurnAround({1, 1, 1}, {0, 1, 0}, 90);
    // The offset (2, 0, 0) from the pivot turns into (0, 0, -2), and the heading goes from 180 to
    // 270.
    EXPECT_EQ(child->Position(), (Vector3{1, 1, -1}));
    EXPECT_EQ(child->Angles().y, 270);
}

// Colliders and renderers keep what they have computed for as long as the stamp stays.
TEST_F(SceneObjectTest, AStampTellsWhetherAPlacementHasChanged)
{
    const auto parent = m_World->Create("parent"), child = m_World->Create("child", parent), other = m_World->Create("other");
    // The order matters: the last change reaches the child only because the one before it has hung
    // the child below other.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"moved", [&] { child->SetLocalPosition({1, 0, 0}); }},    {"parent scaled", [&] { parent->SetLocalScale({2, 2, 2}); }},
        {"parent turned", [&] { parent->SetAngles({0, 90, 0}); }}, {"taken elsewhere", [&] { child->AttachKeepingLocal(other); }},
        {"new parent moved", [&] { other->Move({1, 0, 0}); }},
    };
    for (const auto& [name, change] : changes)
    {
        // Brings the placement up to date before the stamp is noted, as a user that keeps computed
        // values would do.
        child->Placement();
        const std::uint32_t before = child->PlacementVersion();
        EXPECT_EQ(child->PlacementVersion(), before);
        change();
        EXPECT_NE(child->PlacementVersion(), before) << name;
    }
    child->Placement();
    const std::uint32_t before = child->PlacementVersion();
    parent->Move({1, 0, 0});
    EXPECT_EQ(child->PlacementVersion(), before) << "no longer its parent";
}

// The tree is a with the children b and c, and d below b. The search goes depth first and counts
// the object it starts from.
TEST_F(SceneObjectTest, ComponentsAreFoundInTheOrderOfTheTree)
{
    const auto root = MakeProbe("a"), hidden = MakeProbe("b", root->Owner()), last = MakeProbe("c", root->Owner()),
               deep = MakeProbe("d", hidden->Owner());
    // Hides d as well, though its own flag stays on.
    hidden->Owner()->SetActive(false);
    const auto names = [&](bool withInactive)
    {
        std::string text;
        for (const auto& probe : root->Owner()->GetAllBelow<Witness>(withInactive))
            text += probe->Owner()->Name();
        return text;
    };
    EXPECT_EQ(names(false), "ac");
    EXPECT_EQ(names(true), "abdc");
    last->Owner()->SetChildIndex(0);
    EXPECT_EQ(names(true), "acbd");
    EXPECT_EQ(hidden->Owner()->ChildIndex(), 1u);
    EXPECT_FALSE(hidden->Owner()->GetBelow<Witness>());
    EXPECT_EQ(hidden->Owner()->GetBelow<Witness>(true), hidden);
    EXPECT_EQ(deep->Owner()->Root(), root->Owner());
    EXPECT_TRUE(deep->Owner()->IsBelow(root->Owner()));
    // An object does not count as below itself.
    EXPECT_FALSE(root->Owner()->IsBelow(root->Owner()));
    EXPECT_EQ(FindFirst<Witness>(), root);

    // The flags of all, against the own one.
    root->Owner()->SetActiveOfAll(true);
    EXPECT_EQ(names(false), "acbd");
    last->Owner()->SetTag("PointOfInterest");
    EXPECT_EQ(m_World->FindTagged("PointOfInterest"), std::vector{last->Owner()});
    root->Owner()->SetLayerOfAll(7);
    EXPECT_EQ(deep->Owner()->Layer(), 7);
    // An unknown layer name is logged once, and the objects keep layer 7.
    root->Owner()->SetLayerOfAll(LayerNumber("Nowhere"));
    EXPECT_EQ(deep->Owner()->Layer(), 7);
    EXPECT_EQ(TakeLogged().size(), 1u);
}

// At most one on an object.
class Nose : public Component
{
    ENGINE_CLASS(Nose, Component)

public:
    static constexpr bool ONE_PER_OBJECT = true;
};
ENGINE_FIELDS(Nose)

TEST_F(SceneObjectTest, ASecondOneOfItsKindIsRefused)
{
    const auto object = m_World->Create("a");
    const auto nose = object->GetOrAdd<Nose>();
    EXPECT_EQ(object->GetOrAdd<Nose>(), nose);
    // Refusing a second one returns null and logs a line, while a class that is no component, as
    // below, throws.
    EXPECT_FALSE(object->AddComponent(Nose::StaticClass()));
    EXPECT_EQ(object->GetAll<Nose>().size(), 1u);
    EXPECT_THROW(object->AddComponent(SceneObject::StaticClass()), std::invalid_argument);
    EXPECT_EQ(TakeLogged(), std::vector<std::string>{"a: there can be only one Nose"});
}
}
