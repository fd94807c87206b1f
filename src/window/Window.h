#pragma once

#include "window/GameControllers.h"
#include "window/ScreenPlace.h"

#include <optional>
#include <string>
#include <vector>

struct SDL_Window;
union SDL_Event;

namespace engine
{
class World;

struct sWindowForm
{
    std::string m_Title = "Railtots";
    // 0 for most of the monitor.
    int m_Width = 0, m_Height = 0;
    bool m_IsFullScreen = false;
    // Needs no display.
    bool m_IsOffscreen = false;
};

// The window on the desktop. It shows the game's screen as large as it fits, with borders where the shapes differ.
class Window
{
public:
    // Throws std::runtime_error when there is neither a display nor a driver that does without.
    explicit Window(const sWindowForm& form);
    ~Window();

    // Passes on what has happened since the last call. False once the player has closed the window.
    bool HandleEvents();
    // From now on they steer, too. To look for them takes a while.
    void FindControllers() { m_Controllers.emplace(); }
    // A message on the desktop, for whoever sees no terminal. Works without a window.
    static void Tell(const std::string& message);
    // What the cameras have drawn. Waits for the monitor where it can.
    void Show();

    void Resize(int width, int height);
    bool IsMinimised() const { return m_IsMinimised; }
    // Sleeps until something happens, or so long.
    void Wait(double seconds);

private:
    void Handle(const SDL_Event& event);
    void HandleInput(const SDL_Event& event);
    Vector2 FromFinger(float x, float y) const;
    Vector2 FromMouse(int x, int y) const;
    void Fit();
    void SetIcon();

    SDL_Window* m_Window = nullptr;
    void* m_Context = nullptr;
    std::optional<GameControllers> m_Controllers;
    int m_Width = 0, m_Height = 0;
    ScreenPlace m_Place;
    // Of the game's screen, for which the place was found.
    int m_ScreenWidth = 0;
    bool m_IsFullScreen = false, m_IsMinimised = false, m_IsOpen = true;
};
}
