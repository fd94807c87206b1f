// Colliders and tweens, as many as the fullest screens have.
#include "bench/Measure.h"
#include "engine/Engine.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/tween/Motions.h"

namespace game
{
using namespace bench;

MEASURE(Colliders)
{
    World world;
    // A board whose parts stand still, and what drives about on it.
    std::vector<Ref<SceneObject>> moving;
    // 25 rows of 40 parts, 1.1 apart: part 41 stands at 1.1, 0, 1.1. Every fifth is kept as
    // moving, which makes 200.
    for (int i = 0; i < 1000; ++i)
    {
        const auto object = world.Create("Part");
        object->SetPosition({float(i % 40) * 1.1f, 0, float(i / 40) * 1.1f});
        object->AddComponent<BoxCollider>();
        if (i % 5 == 0)
            moving.push_back(object);
    }
    for (const auto& object : moving)
        object->AddComponent<RigidBody>()->SetKinematic(true);
    float way = 0.01f;
    std::size_t hits = 0;
    const auto move = [&]
    {
        // To and fro: the first call moves by -0.01, the second back by 0.01. So the parts really
        // move in every call and yet stay at their places, however often it runs.
        way = -way;
        for (const auto& object : moving)
        {
            object->SetLocalPosition(object->LocalPosition() + Vector3{way, 0, way});
            // Asks for the bounds right after the move, so they have to be worked out for the new
            // place. A hit adds 1.
            hits += object->Get<BoxCollider>()->WorldBounds().Contains(object->Position());
        }
    };
    const auto ask = [&]
    {
        for (int i = 0; i < 10; ++i)
            hits += Physics::RayCastAll({{float(i) * 4, 10, 10}, {0, -1, 0}}).size();
    };
    Report("200 colliders moved and measured", Median(501, [&] { return Time(move); }), "ms", 0.1);
    Report("10 rays among 1,000 colliders, after that",
           Median(501,
                  [&]
                  {
                      // Outside the clock, but needed before each turn: the rays then meet
                      // colliders that have just moved, not ones left as they were.
                      move();
                      return Time(ask);
                  }),
           "ms", 0.2);
    Report("their physics step",
           Median(501,
                  [&]
                  {
                      move();
                      return Time([&] { world.Step(0.02f); });
                  }),
           "ms", 0.5);
    // If nothing was hit, the colliders or rays did not do their work and the times above mean
    // nothing.
    if (!hits)
        Report("nothing was hit", 1, "mistake", 0.5);
}

MEASURE(TweensOfAFrame)
{
    World world;
    // Half of them move and half scale with an easing. They last 100,000 seconds, while the 501
    // steps take about 5, so none ends during the measurement.
    for (int i = 0; i < 1000; ++i)
    {
        const auto object = world.Create("Tile");
        if (i % 2)
            MoveLocalTo(object, {1, 2, 3}, 100000);
        else
            ScaleTo(object, eAlong::X, 2, 100000).Ease(eEase::OUT_BACK);
    }
    Report("1,000 running tweens", Median(501, [&] { return Time([&] { world.Step(0.01f); }); }), "ms", 0.2);
}
}
