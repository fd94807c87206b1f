/*
 * Tests loading, switching and unloading scenes. A load asked for with LoadScene is carried out
 * with the next frame: the old objects are destroyed, then the new ones are created, enabled and
 * started as a whole. The tests follow this through the log of the probes, some of which come from
 * the scene data itself. They also cover objects kept across scenes, loads in the background,
 * missing scenes, and hooks that make new objects during the change.
 */
#include "engine/resources/ResourceFolders.h"
#include "tests/engine/scene/Witness.h"

#include <filesystem>
#include <fstream>

namespace game
{
using SceneTest = ProbeTest;

namespace
{
Routine Note(std::string what, Wait wait)
{
    co_yield wait;
    *Witness::s_Log += what;
}
}

TEST_F(SceneTest, AnImmediateLoadComesAliveWithTheNextFrame)
{
    const auto old = MakeProbe("old"), kept = MakeProbe("kept"), below = MakeProbe("below", kept->Owner());
    kept->Owner()->KeepAcrossScenes();
    below->Owner()->KeepAcrossScenes();
    Run(1);
    TakeLog();
    const Ref<Scene> station = m_World->LoadScene("Station");
    EXPECT_FALSE(station->IsLoaded());
    EXPECT_FALSE(m_World->Find("Clock"));
    // Made while the old scene is being taken down, the orphan must go with it and not slip into
    // the new one.
    old->m_Do["destroy"] = [&] { MakeProbe("orphan"); };
    Run(1);
    // The three objects of the scene all pass through create before the first enable, and through
    // enable before the first start. The kept ones get no new start and run their frame hooks
    // first.
    EXPECT_EQ(TakeLog(),
              "old.disable old.destroy orphan.create orphan.enable orphan.disable orphan.destroy "
              "Hall.create Platform.create Clock.create Hall.enable Platform.enable Clock.enable Hall.start Platform.start Clock.start "
              "kept.frame below.frame Hall.frame Platform.frame Clock.frame kept.late below.late Hall.late Platform.late Clock.late ");
    EXPECT_TRUE(!old && kept && below);
    EXPECT_EQ(station->Name(), "Station");
    EXPECT_EQ(station->Roots().size(), 2u);
    // References between objects of a scene are resolved, whatever their order in it.
    EXPECT_EQ(m_World->Find("Hall")->Get<Witness>()->m_Other, m_World->Find("Clock"));
    EXPECT_EQ(m_World->ActiveScene(), station);
    EXPECT_EQ(m_World->FindTagged("PointOfInterest"), std::vector{m_World->Find("Platform")});
    EXPECT_EQ(m_World->Find("Platform")->Layer(), 14);
}

TEST_F(SceneTest, TwoScenesOfOneNameAreToldApart)
{
    const auto first = LoadScene("Depot", eSceneMode::ADDITIVE), second = LoadScene("Scenes/Depot", eSceneMode::ADDITIVE);
    // Both paths lead to the same scene data and give two separate scenes; a search by name
    // returns the one loaded first.
    EXPECT_EQ(m_World->FindScene("Depot"), first);
    const auto all = FindAll<Witness>();
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[1]->Owner()->GetScene(), second);

    // An object goes with its topmost parent, and stays there when it is moved to the top.
    const auto moved = m_World->Create("moved");
    EXPECT_EQ(moved->GetScene(), m_World->ActiveScene());
    moved->AttachKeepingWorld(all[0]->Owner());
    EXPECT_EQ(moved->GetScene(), first);
    moved->AttachKeepingWorld({});
    EXPECT_EQ(moved->GetScene(), first);

    // The scene to be unloaded is the active one, so another has to take its place, here second.
    m_World->SetActiveScene(first);
    const Operation unloading = m_World->UnloadScene(first);
    EXPECT_FALSE(unloading.IsDone());
    Run(1);
    EXPECT_TRUE(unloading.IsDone());
    // moved had stayed in the first scene, so it is gone with it.
    EXPECT_TRUE(!first && !moved && second && all[1]);
    EXPECT_EQ(m_World->ActiveScene(), second);
    // Unloading what is already gone is done at once, so nobody waits for it in vain.
    EXPECT_TRUE(m_World->UnloadScene(first).IsDone());
}

TEST_F(SceneTest, ARoutineThatWaitsForASceneGoesOnAfterItsStarts)
{
    const auto probe = MakeProbe("a");
    SceneLoad load = m_World->LoadSceneInBackground("Depot", eSceneMode::ADDITIVE);
    probe->Start(Note("ready ", load));
    TakeLog();
    probe->SetEnabled(false);
    Run(4);
    const std::string log = TakeLog();
    // A missing entry would be npos, the largest value. A missing "ready" would therefore pass
    // this comparison, which is why it is checked on its own below.
    EXPECT_LT(log.find("Depot.start"), log.find("ready"));
    EXPECT_NE(log.find("ready"), log.npos);
    EXPECT_TRUE(load.m_Scene->IsLoaded());

    // What is missing is an error, and nobody waits for ever.
    load = m_World->LoadSceneInBackground("Dopot");
    Run(1);
    EXPECT_TRUE(load.IsDone());
    EXPECT_FALSE(load.m_Scene);
    EXPECT_FALSE(m_World->LoadScene("Dopot"));
    // The failed load was not additive, yet it must leave the current objects alone.
    EXPECT_TRUE(probe);
    EXPECT_EQ(TakeLogged(), std::vector<std::string>(2, "there is no scene \"Dopot\""));
}

TEST_F(SceneTest, TheFirstSceneStandsBetweenTheLaunchHooks)
{
    // The process id keeps test processes that run side by side out of each other's folder.
    const std::filesystem::path folder = testing::TempDir() + "scenes" + std::to_string(getpid());
    std::filesystem::create_directories(folder);
    // The stream is a temporary, so the file is written and closed before Launch reads it. Depot
    // is second in the list and gets index 1.
    std::ofstream(folder / "Scenes.asset") << R"({ "type": "SceneList", "m_Scenes": ["Scenes/Station", "Scenes/Depot"] })";
    ResourceFolders().push_back(folder);
    m_World->Launch(m_World->ScenePath(1));
    EXPECT_EQ(m_World->ActiveScene()->Index(), 1);
    EXPECT_TRUE(m_World->Find("Depot"));
    // The list of folders outlives this test, so the entry is taken off again.
    ResourceFolders().pop_back();
    std::filesystem::remove_all(folder);
}

TEST_F(SceneTest, ASceneEndsAlthoughAnObjectIsMadeAnewWheneverItIsDestroyed)
{
    int made = 0;
    std::function<void()> revive;
    revive = [&]
    {
        ++made;
        MakeProbe("a")->m_Do["destroy"] = revive;
    };
    // Each destruction makes a successor, so the load must stop at some point and still leave no
    // "a" behind.
    revive();
    LoadScene("Depot");
    EXPECT_GT(made, 2);
    EXPECT_FALSE(m_World->Find("a"));
}

TEST_F(SceneTest, KeptObjectsStayThoughTheirSceneIsTheActiveOne)
{
    const auto kept = MakeProbe("kept"), old = MakeProbe("old");
    kept->Owner()->KeepAcrossScenes();
    m_World->SetActiveScene(kept->Owner()->GetScene());
    // The old objects go before the new scene can be found.
    old->m_Do["destroy"] = [&] { EXPECT_FALSE(m_World->FindScene("Depot")) << "not loaded yet"; };
    const auto depot = LoadScene("Depot");
    EXPECT_TRUE(kept && !old);
    EXPECT_EQ(m_World->ActiveScene(), depot);
}
}
