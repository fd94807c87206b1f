// Prints the figures that the design sets goals for. Ratios are taken within one run.
#include "engine/Engine.h"

#include <algorithm>
#include <chrono>
#include <cstdio>

namespace game
{
// Public hooks, so that the bare loop can call the same functions.
class Mover : public Component
{
    ENGINE_CLASS(Mover, Component)

public:
    void OnFrame() override { m_Value += m_Speed; }
    float m_Speed = 1, m_Value = 0;
};
ENGINE_FIELDS(Mover, m_Speed)

class Turner : public Mover
{
    ENGINE_CLASS(Turner, Mover)

public:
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
    Routine Idle(float seconds)
    {
        while (true)
            co_yield Wait(seconds > 0 ? eWait::SECONDS : eWait::NEXT_FRAME, seconds);
    }
    long m_Sum = 0;
};
ENGINE_FIELDS(Hearer)

template <class Run>
double Time(Run run)
{
    const auto start = std::chrono::steady_clock::now();
    run();
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count();
}

template <class Run>
double Median(int times, Run run)
{
    std::vector<double> all;
    while (times-- > 0)
        all.push_back(run());
    std::nth_element(all.begin(), all.begin() + all.size() / 2, all.end());
    return all[all.size() / 2];
}

void Hooks()
{
    World world;
    std::vector<Mover*> all;
    for (int i = 0; i < 20000; ++i)
    {
        const auto object = world.Create("mover");
        all.push_back(i % 3 ? &*object->AddComponent<Mover>() : &*object->AddComponent<Turner>());
        // Other things lie between them in memory.
        object->AddComponent<Hearer>();
    }
    world.Step(0.01f);
    std::vector<double> bare, frame;
    const double ratio = Median(2001, [&]
    {
        bare.push_back(Time([&] { for (Mover* mover : all) mover->OnFrame(); }));
        frame.push_back(Time([&] { world.Step(0.01f); }));
        return frame.back() / bare.back();
    });
    std::printf("20,000 hooks: a whole frame %.0f us, bare loop %.0f us, ratio %.2f\n", Median(1, [&] { std::nth_element(frame.begin(), frame.begin() + 1000, frame.end()); return frame[1000]; }),
                Median(1, [&] { std::nth_element(bare.begin(), bare.begin() + 1000, bare.end()); return bare[1000]; }), ratio);
}

void Board()
{
    double first = 0, start = 0, destroy = 0;
    const double usual = Median(51, [&]
    {
        World world;
        const auto tile = Load<SceneObject>("Bench/Tile"), piece = Load<SceneObject>("Bench/Piece");
        const double time = Time([&]
        {
            const auto board = world.Create("Board");
            for (int i = 0; i < 240; ++i)
                Instantiate(tile, board)->SetLocalPosition({float(i % 20), 0, float(i / 20)});
            for (int i = 0; i < 300; ++i)
                Instantiate(piece, board)->SetLocalPosition({float(i % 20), 0, float(i / 20)});
        });
        start = Time([&] { world.Step(0.01f); });
        destroy = Time([&] { DestroyNow(world.Find("Board")); });
        first = first ? first : time;
        return time / 1000;
    });
    std::printf("board of 240 + 300 objects: %.2f ms, in a fresh process %.2f ms; its first frame %.2f ms; destroying it %.2f ms\n", usual, first / 1000, start / 1000, destroy / 1000);
}

void Routines()
{
    World world;
    std::vector<Ref<Hearer>> owners;
    for (int i = 0; i < 1000; ++i)
        owners.push_back(world.Create("owner")->AddComponent<Hearer>());
    const auto startAll = [&](float seconds)
    {
        return Time([&]
        {
            for (int i = 0; i < 10000; ++i)
                owners[i % 1000]->Start(owners[i % 1000]->Idle(seconds));
        });
    };
    const auto frames = [&] { return Median(501, [&] { return Time([&] { world.Step(0.01f); }); }); };
    const auto stopAll = [&]
    {
        for (const auto& owner : owners)
            owner->StopRoutines();
        world.Step(0.01f);
    };
    startAll(0);
    stopAll();
    const double start = startAll(0), step = frames();
    stopAll();
    startAll(1000);
    const double idle = frames();
    std::printf("10,000 routines: start %.2f ms, a frame that steps all %.2f ms, a frame in which all wait for seconds %.3f ms\n", start / 1000, step / 1000, idle / 1000);
}

void Events()
{
    World world;
    Event<int> event;
    std::vector<Ref<Hearer>> all;
    for (int i = 0; i < 10; ++i)
    {
        all.push_back(world.Create("hearer")->AddComponent<Hearer>());
        event.Add(all.back(), &Hearer::Hear);
    }
    const double raise = Median(51, [&] { return Time([&] { for (int i = 0; i < 10000; ++i) event.Raise(i); }) / 10; });
    const double add = Median(51, [&] { return Time([&] { for (int i = 0; i < 10000; ++i) event.AddOnce(all[i % 10], &Hearer::Hear); }) / 10; });
    std::printf("event with 10 handlers: raise %.0f ns, remove and add one %.0f ns\n", raise, add);

    const auto object = world.Create("many");
    object->AddComponent<Piece>(), object->AddComponent<Mover>(), object->AddComponent<Hearer>();
    long sum = 0;
    std::printf("third of three components by class %.1f ns, call through a Ref %.2f ns, through a pointer %.2f ns\n",
                Median(51, [&] { return Time([&] { for (int i = 0; i < 10000; ++i) sum += object->Get<Hearer>() ? 1 : 0; }) / 10; }),
                Median(51, [&] { return Time([&] { for (int j = 0; j < 1000; ++j) for (const auto& ref : all) { ref->m_Sum += j; asm volatile("" ::: "memory"); } }) / 10; }),
                Median(51, [&] { std::vector<Hearer*> raw; for (auto& ref : all) raw.push_back(&*ref); return Time([&] { for (int j = 0; j < 1000; ++j) for (Hearer* hearer : raw) { hearer->m_Sum += j; asm volatile("" ::: "memory"); } }) / 10; }));
}
}

int main()
{
    game::Board();
    game::Hooks();
    game::Routines();
    game::Events();
}
