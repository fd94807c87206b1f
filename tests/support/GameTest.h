#pragma once

#include "engine/Engine.h"

#include <gtest/gtest.h>

namespace game
{
// Which fixture for what. Each is told in its own header in this folder; a test takes the first that has all it needs:
//
//     GameTest      an empty world, a screen, or the whole app
//     TouchTest     a camera, and fingers on whatever is put before it
//     TrackTest     track without a board, and trains on it
//     RailwayTest   any layout: pieces are laid and trains put there at once, and the lever lets them go
//     BoardTest     an empty board, on which a finger builds, too
//     PlayTest      the game's screen with its tray, in which a child plays
//
// DrawingTest, in tests/engine/render, has pictures. MenuTest, CollectionTest and others stand beside the tests that use them.

// A run of the game with an empty world, moved by hand. Warnings and errors are kept; a test that expects some takes
// them with TakeLogged(), any other fails on them.
class GameTest : public testing::Test
{
protected:
    GameTest();
    ~GameTest() override;

    // Another run of the game, with another world.
    void StartAnew();

    void Run(int frames, float seconds = 0.05f);
    void RunFor(float seconds);
    // Until it is so, for at most so many frames. False when it never was.
    bool RunUntil(const std::function<bool()>& isSo, int frames = 200, float seconds = 0.05f);

    // For what takes real time, such as a server: frames come every millisecond, and the game's clock hardly moves.
    void WaitFor(int milliseconds, float seconds = 0.00001f);
    bool WaitUntil(const std::function<bool()>& isSo, float seconds = 0.00001f);
    // The game has heard of it when this returns.
    void GoOnline(bool isOnline = true);

    // Fingers and keys play steps such as "tap Tray/Slot3" or "drag 200 80 to 640 360 in 0.8"; TouchScript.h has them all. Frames run
    // until the last is over.
    void Touch(std::string_view steps, float seconds = 0.05f);

    // The app from its start, until the film is over with which it opens.
    void StartApp();
    // By its key in XML/Flow, such as "MAIN_MENU". Empty while one comes or goes.
    static std::string ShownView();
    void WaitForView(const std::string& key);
    // Until none comes or goes.
    void Settle();

    // In place of a packaged file, for this test. With its extension.
    void ReplaceResource(const std::string& path, std::string_view text);
    // As an owner publishes it. In the package nobody sees the maker's other games.
    void ShowOtherGames();
    // Alive when it returns, its start hooks run.
    Ref<Scene> LoadScene(std::string_view name, eSceneMode mode = eSceneMode::SINGLE);
    // An object of this name with a component of the class.
    template <class T>
    Ref<T> Make(std::string name, Ref<SceneObject> parent = {})
    {
        return m_World->Create(std::move(name), parent)->AddComponent<T>();
    }

    std::vector<std::string> TakeLogged() { return std::exchange(m_Logged, {}); }
    HandClock& Clock() { return static_cast<HandClock&>(m_World->GetClock()); }

    std::vector<std::string> m_Logged;
    std::unique_ptr<World> m_World;
};
}
