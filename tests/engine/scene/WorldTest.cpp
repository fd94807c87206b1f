#include "tests/engine/sample/Car.h"
#include "tests/engine/sample/Effect.h"
#include "tests/engine/sample/RewardScreen.h"
#include "tests/engine/sample/Slot.h"
#include "tests/engine/sample/Sound.h"
#include "tests/engine/sample/Tray.h"

#include "engine/resources/ResourceFolders.h"
#include "tests/support/GameTest.h"


#include <filesystem>
#include <fstream>

namespace game
{
// Writes down which hooks ran, and does in each what a test asks for.
class Probe : public Component
{
    ENGINE_CLASS(Probe, Component)

public:
    static PerRun<std::string> s_Log;
    std::map<std::string, std::function<void()>> m_Do;
    Ref<SceneObject> m_Other;

    void Note(const std::string& what)
    {
        *s_Log += Owner()->Name() + "." + what + " ";
        if (m_Do[what])
            m_Do[what]();
    }

protected:
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
};
ENGINE_FIELDS(Probe, m_Other)
PerRun<std::string> Probe::s_Log;

class WorldTest : public GameTest
{
protected:
    Ref<Probe> MakeProbe(const char* name, Ref<SceneObject> parent = {}) { return m_World->Create(name, parent)->AddComponent<Probe>(); }
    std::string TakeLog() { return std::exchange(*Probe::s_Log, ""); }
};

TEST_F(WorldTest, ASlotCopiedInMidTouchStartsAfreshAndKeepsToItself)
{
    const auto tray = m_World->Create("Tray")->AddComponent<Tray>();
    const auto slot = Instantiate(Load<Slot>("Tray/Slot"), tray->Owner());
    tray->Add(slot);
    slot->OnTouchStarted({0, 0, 0});
    slot->OnTouchMoved({1, 0, 0});

    const Ref<Slot> copy = tray->Slots().at(0);
    ASSERT_FALSE(copy == slot);
    EXPECT_EQ(slot->TouchState(), eTouchState::TOUCH_MOVE);
    EXPECT_EQ(copy->TouchState(), eTouchState::TOUCH_END);
    EXPECT_EQ(copy->Picture()->Parent(), copy->Owner());
    EXPECT_EQ(copy->GetTray(), tray);
    EXPECT_EQ(copy->Owner()->Name(), "Slot(Clone)(Clone)");
    EXPECT_EQ(Load<Sound>("Sounds/Pop")->PlayCount(), 1);

    Ref<Slot> dropped;
    tray->Dropped.Add(tray, [&](Ref<Slot> which, Vector3) { dropped = which; });
    slot->OnTouchEnded({2, 0, 0});
    EXPECT_TRUE(dropped);
    Run(1);
    EXPECT_FALSE(slot);
    slot->OnTouchEnded({2, 0, 0});
    EXPECT_EQ(m_Logged, std::vector<std::string>());
}

TEST_F(WorldTest, CarsHearTheSignalUntilTheyAreGone)
{
    const auto signal = m_World->Create("Signal")->AddComponent<Signal>();
    const auto car = Instantiate(Load<Car>("Trains/Engine"));
    car->Approach(signal);
    car->Approach(signal);
    Run(20);
    EXPECT_EQ(car->Owner()->Position(), (Vector3{0, 0, 1.5f}));
    signal->Toggle();
    EXPECT_EQ(car->Speed(), 0);
    EXPECT_EQ(signal->Waiting(), car);
    DestroyNow(car->Owner());
    signal->Toggle();
    EXPECT_EQ(car->Speed(), 0);
    EXPECT_EQ(signal->Waiting(), nullptr);
    Run(200);
    EXPECT_NO_THROW(car->Speed());
    m_World->m_RemainsLimit = 0;
    Run(1);
    EXPECT_THROW(car->Speed(), MissingReference);
}

TEST_F(WorldTest, TheRewardScreenPlaysItsSequence)
{
    const auto screen = Instantiate(Load<RewardScreen>("Screens/Reward"));
    int closed = 0;
    screen->Closed.Add(screen, [&] { ++closed; });
    screen->Show();
    const auto prize = screen->Owner()->Child("Prizes/Slot");
    EXPECT_FALSE(prize->IsActive());
    EXPECT_EQ(prize->Get<Slot>()->ItemId(), "Bridge");
    Run(32);
    EXPECT_TRUE(prize->IsActive());
    const auto effect = m_World->Find("Stars(Clone)");
    EXPECT_TRUE(effect);
    Run(20);
    EXPECT_FALSE(effect->IsActive());
    EXPECT_EQ(Effect::Play("Effects/Stars", {}), effect->Get<Effect>());
    screen->OnContinueTapped();
    Run(1);
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(m_Logged, std::vector<std::string>());
}

TEST_F(WorldTest, HooksRunInOrderAndOneFailureEndsOneCall)
{
    const auto parent = MakeProbe("a");
    parent->Owner()->SetActive(false);
    const auto child = MakeProbe("b", parent->Owner());
    EXPECT_EQ(TakeLog(), "a.create a.enable a.disable ");
    child->m_Do["start"] = [] { throw std::runtime_error("no rails"); };
    parent->m_Do["frame"] = [&] { MakeProbe("c"); parent->m_Do.clear(); };
    parent->Owner()->SetActive(true);
    Run(1);
    EXPECT_EQ(TakeLog(), "b.create a.enable b.enable a.start b.start a.frame c.create c.enable b.frame c.start a.late b.late c.late ");
    Run(1);
    EXPECT_EQ(TakeLog(), "a.frame b.frame c.frame a.late b.late c.late ");
    EXPECT_EQ(TakeLogged(), std::vector<std::string>{"a/b:Probe: OnStart: no rails"});
}

TEST_F(WorldTest, ATreeIsDestroyedAfterAllItsHooks)
{
    const auto parent = MakeProbe("a"), child = MakeProbe("b", parent->Owner()), saved = MakeProbe("c", parent->Owner());
    Run(1);
    TakeLog();
    parent->m_Do["destroy"] = [&] { saved->Owner()->AttachKeepingWorld({}); };
    child->m_Do["destroy"] = [&]
    {
        EXPECT_TRUE(parent);
        Destroy(parent->Owner());
        MakeProbe("d", parent->Owner());
    };
    Destroy(parent->Owner());
    EXPECT_TRUE(parent);
    Run(1);
    EXPECT_EQ(TakeLog(), "a.frame b.frame c.frame a.late b.late c.late a.disable a.destroy b.disable b.destroy d.create d.enable d.disable d.destroy ");
    EXPECT_TRUE(!parent && !child && saved);
    EXPECT_EQ(child->Owner()->Name(), "b");
    m_World->m_RemainsLimit = 0;
    Run(1);
    try
    {
        child->Owner();
        FAIL();
    }
    catch (const MissingReference& missing)
    {
        EXPECT_EQ(std::string(missing.what()).substr(0, 51), "Ref<game::Probe> refers to something destroyed, use");
    }
}

struct sHeld
{
    explicit sHeld(int& count) : m_Count(&count) { ++count; }
    sHeld(const sHeld& other) : m_Count(other.m_Count) { ++*m_Count; }
    ~sHeld() { --*m_Count; }
    int* m_Count;
};

Routine Count(std::string* log, std::string name, int times, sHeld)
{
    for (int i = 0; i < times; ++i)
    {
        *log += name + std::to_string(i) + " ";
        co_yield Seconds(0.1f);
    }
}

// As the game's pause does it: steps another routine, and hands out its last wait again while the game stands still.
Routine HoldWhile(bool* isPaused, Routine inner)
{
    while (inner.Step())
        do
            co_yield inner.CurrentWait();
        while (*isPaused);
}

Routine Both(std::string* log, int* held)
{
    co_yield Count(log, "in", 2, sHeld(*held));
    *log += "out ";
    co_yield EndOfFrame();
    *log += "end ";
}

Routine StopAll(Ref<Probe> owner, std::string* log, sHeld)
{
    co_yield NextFrame();
    owner->StopRoutines();
    *log += "rest ";
    co_yield NextFrame();
    *log += "never ";
}

TEST_F(WorldTest, RoutinesWaitNestHoldAndStop)
{
    const auto probe = MakeProbe("a");
    std::string log;
    int held = 0;
    bool isPaused = false;
    m_World->At(ePhase::DRAW, [&] { log += "| "; });
    StartedRoutine first = probe->Start(HoldWhile(&isPaused, Both(&log, &held)));
    probe->Start(Count(&log, "x", 9, sHeld(held)));
    EXPECT_EQ(log, "in0 x0 ");
    Run(4);
    EXPECT_EQ(log, "in0 x0 | in1 x1 | | out x2 | end ");
    EXPECT_TRUE(first.IsOver());
    EXPECT_EQ(held, 1);

    log.clear();
    isPaused = true;
    first = probe->Start(HoldWhile(&isPaused, Count(&log, "y", 9, sHeld(held))));
    Run(5);
    EXPECT_EQ(log.find("y1"), log.npos);
    isPaused = false;
    Run(2);
    EXPECT_NE(log.find("y1"), log.npos);

    // Stopped from inside: the step runs to its end, then everything is let go.
    probe->Start(StopAll(probe, &log, sHeld(held)));
    log.clear();
    Run(3);
    EXPECT_NE(log.find("rest "), log.npos);
    EXPECT_EQ(log.find("never"), log.npos);
    EXPECT_EQ(held, 0);
}

TEST_F(WorldTest, AnEventIsRaisedAsItStood)
{
    Event<int> event;
    const auto a = MakeProbe("a"), b = MakeProbe("b");
    std::string log;
    EventToken second = 0;
    event.Add(a, [&](int i)
    {
        log += "1:" + std::to_string(i) + " ";
        event.Remove(second);
        event.Add(a, [&](int) { log += "new "; });
        DestroyNow(b);
    });
    second = event.Add(a, [&](int) { log += "2 "; });
    event.Add(b, [&](int) { log += "never "; });
    event.Add(a, [&](int) { log += "3 "; });
    const Event<int> copy = event;
    event.Raise(7);
    EXPECT_EQ(log, "1:7 2 3 ");
    log.clear();
    event.Raise(8);
    EXPECT_EQ(log, "1:8 3 new ");
    // An error is the business of whoever raised the event, and the handlers after it are not called.
    event.Clear();
    event.Add(a, [](int) { throw std::runtime_error("no rails"); });
    event.Add(a, [&](int) { log += "never "; });
    EXPECT_THROW(event.Raise(9), std::runtime_error);
    EXPECT_EQ(log.find("never"), log.npos);
}

TEST_F(WorldTest, PlainObjectsHearEventsAndHeldAssetsLastAsLongAsTheirUsers)
{
    class Clock : public Object
    {
    public:
        void Tick(int seconds) { m_Seconds += seconds; }
        int m_Seconds = 0;
    };
    Event<int> event;
    auto clock = std::make_unique<Clock>();
    event.Add(clock, &Clock::Tick);
    event.Raise(2);
    EXPECT_EQ(clock->m_Seconds, 2);
    clock.reset();
    event.Raise(2);

    const Ref<Sound> sound = static_cast<Sound*>(Sound::StaticClass().m_Make());
    {
        const Held<Sound> first = sound, second = first;
        Run(1);
        EXPECT_TRUE(sound);
    }
    Run(1);
    EXPECT_FALSE(sound);
}

TEST_F(WorldTest, PlacementSurvivesParentsAndAnglesReadBackExactly)
{
    const auto parent = m_World->Create("parent"), child = m_World->Create("child");
    parent->SetLocalPosition({3, 1, -2});
    parent->SetLocalAngles({0, 37, 0});
    parent->SetLocalScale({2, 2, 2});
    child->SetPosition({1, 2, 3});
    child->SetAngles({-45, 450, 0});
    EXPECT_EQ(child->Angles().x, 315);
    EXPECT_EQ(child->Angles().y, 90);
    child->AttachKeepingWorld(parent);
    EXPECT_EQ(child->Position(), (Vector3{1, 2, 3}));
    EXPECT_EQ(child->LocalAngles().y, 53);
    EXPECT_EQ(child->Angles().x, 315);
    EXPECT_EQ(child->LocalScale(), (Vector3{0.5f, 0.5f, 0.5f}));
    child->SetAngles({0, 127, 0});
    EXPECT_EQ(child->LocalAngles().y, 90);
    child->SetAngles({0, 90, 0});
    EXPECT_EQ(child->Forward(), (Vector3{1, 0, 0}));
    for (int i = 0; i < 1000; ++i)
        child->SetRotation(child->Rotation() * Quaternion::FromAngles({0, 90, 0}));
    EXPECT_EQ(child->Angles().y, 90);
    parent->SetLocalPosition({4, 1, -2});
    EXPECT_EQ(child->Position(), (Vector3{2, 2, 3}));
}

TEST_F(WorldTest, MistakesInAFileAreNamedWithTheirPlace)
{
    // In a folder of its own, or another test process would find it too.
    const std::filesystem::path folder = testing::TempDir() + "wrong" + std::to_string(getpid()), file = folder / "Wrong.template";
    std::filesystem::create_directories(folder);
    ResourceFolders().push_back(folder);
    std::ofstream(file) << R"({
      "positon": [1, 2, 3],
      "components": [ { "type": "Slot", "m_DragDeltaTolerence": 1, "m_ItemId": 5, "m_Picture": "./Pictur", "m_PopSound": "Sounds/Plop" },
                      { "type": "Signal", "m_Colour": "GREN", "m_Waiting": "./Picture" }, { "type": "Slott" } ],
      "children": [ { "name": "Picture", "scale": [1, "x", 1], "template": "Trains/Weel" } ] })";
    Load<Slot>("Wrong");
    ResourceFolders().pop_back();
    std::filesystem::remove_all(folder);
    EXPECT_EQ(TakeLogged().size(), 10u);
    EXPECT_FALSE(Load<Slot>("Missing"));
    EXPECT_FALSE(Load<Car>("Tray/Slot"));
}

TEST_F(WorldTest, EveryResourceLoadsWithoutAComplaint)
{
    for (const auto& entry : std::filesystem::recursive_directory_iterator(ResourceFolders().back()))
    {
        const auto path = entry.path().lexically_relative(ResourceFolders().back()).replace_extension().string();
        EXPECT_TRUE(entry.is_directory() || Load<Object>(path)) << path;
    }
    EXPECT_EQ(m_Logged, std::vector<std::string>());
}
}
