/*
 * Moves the game by hand, so that a test decides when each frame comes. The waits for game time,
 * real time, a view or the end of a touch all come down to Run(), which steps the world. The log
 * is listened to from before the first world until after the last, and what a test hasn't taken by
 * then makes it fail.
 */
#include "tests/support/GameTest.h"

#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/input/TouchScript.h"
#include "engine/net/Network.h"
#include "engine/render/Screen.h"
#include "persistence/dataserver/Answer.h"
#include "ui/flow/FlowManager.h"
#include "window/Sight.h"

#include <thread>

namespace game
{
GameTest::GameTest()
{
    // Set before StartAnew(), so that warnings from the making of the world count too.
    g_LogListener = [this](eLog kind, const std::string& text)
    {
        if (kind != eLog::INFO)
            m_Logged.push_back(text);
    };
    StartAnew();
}

void GameTest::StartAnew()
{
    // Without this the new world would be made while the old one still lives, as the assignment
    // below frees the old one last.
    m_World.reset();
    m_World = std::make_unique<World>();
    // Once an earlier test has opened a window, drawing would cost every other one its time.
    Screen::SetFramesPerPicture(std::numeric_limits<int>::max());
}

GameTest::~GameTest()
{
    // The world goes first, so that what it logs at its end is still heard. The listener holds
    // this object and must not outlive it.
    m_World.reset();
    g_LogListener = nullptr;
    EXPECT_EQ(m_Logged, std::vector<std::string>()) << "logged without being expected";
}

void GameTest::Run(int frames, float seconds)
{
    while (frames-- > 0)
        m_World->Step(seconds);
}

void GameTest::RunFor(float seconds)
{
    constexpr float FRAME = 0.05f;
    // Rounds to whole frames: 0.12 seconds become 2 frames, which is 0.1.
    Run(int(std::lround(seconds / FRAME)), FRAME);
}

bool GameTest::RunUntil(const std::function<bool()>& isSo, int frames, float seconds)
{
    // Asked before each frame, so what is already true costs none. It is asked once more on return
    // and should bear being repeated.
    while (!isSo() && frames-- > 0)
        Run(1, seconds);
    return isSo();
}

void GameTest::WaitFor(int milliseconds, float seconds)
{
    while (milliseconds-- > 0)
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Run(1, seconds);
    }
}

bool GameTest::WaitUntil(const std::function<bool()>& isSo, float seconds)
{
    // Each turn sleeps for at least a millisecond, so this gives up after 20 seconds or more.
    for (int i = 0; i < 20000 && !isSo(); ++i)
        WaitFor(1, seconds);
    return isSo();
}

void GameTest::GoOnline(bool isOnline)
{
    Network::SetConnection(isOnline ? eNetwork::LOCAL : eNetwork::NONE);
    EXPECT_TRUE(RunUntil([&] { return Network::IsReachable() == isOnline; }));
}

void GameTest::Touch(std::string_view steps, float seconds)
{
    TouchScript script(steps);
    script.m_Find = FindOnScreen;
    while (!script.IsOver())
    {
        // The script and the world advance by the same time, so a drag lasts as long for the game
        // as its step says.
        script.Play(seconds);
        Run(1, seconds);
    }
}

void GameTest::StartApp()
{
    m_World->Launch(m_World->ScenePath(0));
    const auto isFilmOver = []
    {
        // It is decoded in real time, whatever the clock of the test says.
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        const std::string view = ShownView();
        return !view.empty() && view != "SPLASH" && view != "VIDEO_PLAYER";
    };
    // With 2 milliseconds of sleep each, 10000 frames leave the film at least 20 seconds of real
    // time.
    EXPECT_TRUE(RunUntil(isFilmOver, 10000)) << ShownView();
}

std::string GameTest::ShownView()
{
    const Ref<FlowManager> flow = FlowManager::IsInstanceNull() ? nullptr : FlowManager::Instance();
    return flow && !flow->IsBusy() && flow->CurrentView() ? flow->CurrentView()->Key() : "";
}

void GameTest::WaitForView(const std::string& key)
{
    EXPECT_TRUE(RunUntil([&] { return ShownView() == key; }, 1200)) << key << ", but there is " << ShownView();
}

void GameTest::Settle()
{
    EXPECT_TRUE(RunUntil([] { return !FlowManager::Instance()->IsBusy(); }));
    Run(3);
}

void GameTest::ReplaceResource(const std::string& path, std::string_view text)
{
    const std::filesystem::path folder = DataRoot() / "resources";
    // The path is kept below the added folder, so it must be the one by which the game asks for
    // the file.
    WriteFile(folder / path, text);
    PackagedResources().Add(folder);
}

void GameTest::ShowOtherGames()
{
    const std::string document = "AdvertisementHelper";
    ReplaceResource("Configs/" + document + ".json",
                    ReadAnswer(document, R"({":changes": true, "Enabled": true, "CanToggleAdvertisement": true})").ToJson());
}

Ref<Scene> GameTest::LoadScene(std::string_view name, eSceneMode mode)
{
    const Ref<Scene> scene = m_World->LoadScene(name, mode);
    Run(1);
    return scene;
}
}
