// Objects, hooks, routines and events. Ratios are taken within one run.
#include "bench/Measure.h"
#include "engine/Engine.h"

namespace game
{
using namespace bench;

// Public hooks, so that the bare loop can call the same functions.
class Mover : public Component
{
    ENGINE_CLASS(Mover, Component)

public:
    // A single addition, so little work that the cost of reaching the hook shows beside it.
    void OnFrame() override { m_Value += m_Speed; }
    float m_Speed = 1, m_Value = 0;
};
ENGINE_FIELDS(Mover, m_Speed)

class Turner : public Mover
{
    ENGINE_CLASS(Turner, Mover)

public:
    // With a speed of 1 the value goes 1, 1.5, 1.75 and settles towards 2, so it stays bounded
    // however many frames run.
    void OnFrame() override { m_Value = m_Value * 0.5f + m_Speed; }
};
ENGINE_FIELDS(Turner)

struct sAnchor
{
    Vector3 m_Place;
    Ref<SceneObject> m_At;
    ENGINE_RECORD(m_Place, m_At)
};

// As rich in fields as a piece of track.
class Piece : public Component
{
    ENGINE_CLASS(Piece, Component)

public:
    int m_Created = 0;

protected:
    // Takes the number of anchors, to which OnStart adds one where there is a visual. The anchors
    // must be filled before this hook runs, or the count stays at zero.
    void OnCreate() override { m_Created = int(m_Anchors.size()); }
    void OnStart() override { m_Created += m_Visual ? 1 : 0; }

private:
    std::string m_ItemId, m_Path;
    float m_Speed = 1, m_Radius = 2;
    int m_Priority = 0;
    Vector3 m_Offset;
    Ref<SceneObject> m_Visual;
    Ref<Piece> m_Next;
    std::vector<sAnchor> m_Anchors;
    std::vector<Ref<SceneObject>> m_Wheels;
};
ENGINE_FIELDS(Piece, m_ItemId, m_Path, m_Speed, m_Radius, m_Priority, m_Offset, m_Visual, m_Next, m_Anchors, m_Wheels)

class Hearer : public Component
{
    ENGINE_CLASS(Hearer, Component)

public:
    void Hear(int i) { m_Sum += i; }
    // Zero or fewer seconds wait for the next frame, more wait that long. The loop has no end of
    // its own, so a routine must be stopped from outside, as StopRoutines does between the two
    // measurements of Routines.
    Routine Idle(float seconds)
    {
        while (true)
            co_yield Wait(seconds > 0 ? eWait::SECONDS : eWait::NEXT_FRAME, seconds);
    }
    long m_Sum = 0;
};
ENGINE_FIELDS(Hearer)

MEASURE(Hooks)
{
    World world;
    std::vector<Mover*> all;
    for (int i = 0; i < 20000; ++i)
    {
        const auto object = world.Create("mover");
        // Every third object, 6,667 of the 20,000, gets a Turner. Calls through Mover pointers
        // thus keep changing their target, in the bare loop as in the frame.
        all.push_back(i % 3 ? &*object->AddComponent<Mover>() : &*object->AddComponent<Turner>());
        // Other things lie between them in memory.
        object->AddComponent<Hearer>();
    }
    // The first frame runs before the timing, so that what happens only at the start is not
    // counted.
    world.Step(0.01f);
    // Each sample divides a frame by a bare loop run just before it, so a slow moment of the
    // machine weighs on both. A ratio of 1.3 means that the frame takes 30 % longer than the calls
    // alone.
    const double ratio = Median(2001,
                                [&]
                                {
                                    const double bare = Time(
                                        [&]
                                        {
                                            for (Mover* mover : all)
                                                mover->OnFrame();
                                        });
                                    return Time([&] { world.Step(0.01f); }) / bare;
                                });
    Report("frame with 20,000 hooks", ratio, "times a bare loop", 1.3);
}

// Each of the 51 samples builds a new world and times three phases in it: filling the board, its
// first frame and its destruction. The median takes one value from a sample, so the other two are
// kept in vectors and get their medians afterwards.
MEASURE(Board)
{
    std::vector<double> starts, ends;
    const double make = Median(51,
                               [&]
                               {
                                   World world;
                                   // Loaded before the timer starts, so reading the templates is
                                   // not part of making the board.
                                   const auto tile = Load<SceneObject>("Bench/Tile"), piece = Load<SceneObject>("Bench/Piece");
                                   const auto fill = [&]
                                   {
                                       const auto board = world.Create("Board");
                                       // Tile 239 lies in column 19 and row 11, which fills 20 by
                                       // 12. The 300 pieces go on in the same way to row 14.
                                       for (int i = 0; i < 240; ++i)
                                           Instantiate(tile, board)->SetLocalPosition({float(i % 20), 0, float(i / 20)});
                                       for (int i = 0; i < 300; ++i)
                                           Instantiate(piece, board)->SetLocalPosition({float(i % 20), 0, float(i / 20)});
                                   };
                                   const double time = Time(fill);
                                   // This must be the first step after filling and come before the
                                   // destruction, or it would not time the first frame of a full
                                   // board.
                                   starts.push_back(Time([&] { world.Step(0.01f); }));
                                   ends.push_back(Time([&] { DestroyNow(world.Find("Board")); }));
                                   return time;
                               });
    std::size_t i = 0, j = 0;
    Report("board of 240 tiles and 300 objects made", make, "ms", 5);
    // The count must not exceed that of the samples above, since each call reads the next entry
    // and nothing checks the end of the vector.
    Report("its first frame", Median(51, [&] { return starts[i++]; }), "ms", 2);
    Report("its destruction", Median(51, [&] { return ends[j++]; }), "ms", 5);
}

MEASURE(Routines)
{
    World world;
    std::vector<Ref<Hearer>> owners;
    for (int i = 0; i < 1000; ++i)
        owners.push_back(world.Create("owner")->AddComponent<Hearer>());
    const auto startAll = [&](float seconds)
    {
        // Ten routines fall to each of the 1,000 owners.
        for (int i = 0; i < 10000; ++i)
            owners[i % 1000]->Start(owners[i % 1000]->Idle(seconds));
    };
    const auto frame = [&] { return Time([&] { world.Step(0.01f); }); };

    Report("10,000 routines started", Time([&] { startAll(0); }), "ms");
    Report("10,000 routines stepped", Median(501, frame), "ms", 1);
    // Without this the routines that run in each frame would go on beside the waiting ones and
    // spoil the second figure.
    for (const auto& owner : owners)
        owner->StopRoutines();
    // The 501 steps of 0.01 seconds that follow make about five seconds, so none of these waits
    // ends while it is measured.
    startAll(1000);
    Report("10,000 routines that wait for seconds", Median(501, frame), "ms", 0.2);
}

MEASURE(Events)
{
    World world;
    Event<int> event;
    std::vector<Ref<Hearer>> all;
    for (int i = 0; i < 10; ++i)
    {
        all.push_back(world.Create("hearer")->AddComponent<Hearer>());
        event.Add(all.back(), &Hearer::Hear);
    }
    const auto raise = [&]
    {
        // With ten handlers, one pass makes 100,000 calls of Hear.
        for (int i = 0; i < 10000; ++i)
            event.Raise(i);
    };
    const auto renew = [&]
    {
        // All ten hearers were added above, so each call meets a handler that the event already
        // holds.
        for (int i = 0; i < 10000; ++i)
            event.AddOnce(all[i % 10], &Hearer::Hear);
    };
    Report("event with 10 handlers raised 10,000 times", Median(51, [&] { return Time(raise); }), "ms", 2);
    Report("10,000 handlers removed and added", Median(51, [&] { return Time(renew); }), "ms");
}
}
