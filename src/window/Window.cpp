/*
 * Opens the window with its OpenGL context, shows the finished picture of the game's screen in it,
 * and passes SDL's events on to Input and World. Fit ties the size in pixels, the shape of the
 * screen and its place in the window together. Showing and touching both rely on that place, so
 * Fit has to follow each change of size. HandleEvents is meant to be called once a frame and
 * answers whether the window is still open.
 */
#include "window/Window.h"

#include "engine/data/Picture.h"
#include "engine/device/StayAwake.h"
#include "engine/input/Input.h"
#include "engine/render/GraphicsCard.h"
#include "engine/render/Screen.h"
#include "engine/resources/ResourceFolders.h"

#include <SDL.h>

#include <algorithm>
#include <bit>
#include <stdexcept>

namespace engine
{
namespace
{
// Of the monitor's height, on the first start.
constexpr float PART_OF_MONITOR = 0.8f;
// Smaller than this nobody could hit a button.
constexpr int SMALLEST_WIDTH = 640, SMALLEST_HEIGHT = 360;
// The wall of the room that the game plays in.
constexpr Colour AROUND_THE_PICTURE(Colour32{0xFF, 0xEB, 0xC4});

constexpr std::pair<SDL_Keycode, eKey> KEYS[]{
    {SDLK_ESCAPE, eKey::BACK},    {SDLK_AC_BACK, eKey::BACK},  {SDLK_LEFT, eKey::LEFT},
    {SDLK_RIGHT, eKey::RIGHT},    {SDLK_UP, eKey::UP},         {SDLK_DOWN, eKey::DOWN},
    {SDLK_RETURN, eKey::CONFIRM}, {SDLK_SPACE, eKey::CONFIRM}, {SDLK_BACKSPACE, eKey::ERASE},
};
// Those above the letters and those of the number pad.
constexpr SDL_Keycode PAD[]{SDLK_KP_0, SDLK_KP_1, SDLK_KP_2, SDLK_KP_3, SDLK_KP_4, SDLK_KP_5, SDLK_KP_6, SDLK_KP_7, SDLK_KP_8, SDLK_KP_9};

std::optional<eKey> FindKey(SDL_Keycode code)
{
    for (const auto& [known, key] : KEYS)
        if (code == known)
            return key;
    // SDL's digits above the letters follow each other, but on the number pad 0 comes after 9,
    // hence the table. The digits of eKey have to be in a row too.
    for (int digit = 0; digit < 10; ++digit)
        if (code == SDLK_0 + digit || code == PAD[digit])
            return eKey(int(eKey::DIGIT_0) + digit);
    return {};
}
// The left one first, then the right one.
constexpr int MouseButton(int button) { return button == SDL_BUTTON_LEFT ? 0 : button == SDL_BUTTON_RIGHT ? 1 : 2; }

// Reads SDL's last error, so it has to be called before anything else in SDL can replace that.
std::runtime_error Failure(const char* what) { return std::runtime_error(std::string(what) + ": " + SDL_GetError()); }
}

// Throws when there is no display or no OpenGL 3.3. As no destructor runs then, whatever was
// opened until that point is given back here.
Window::Window(const sWindowForm& form) : m_Width(form.m_Width), m_Height(form.m_Height), m_IsFullScreen(form.m_IsFullScreen)
{
    // The game ends as it does when the window is closed.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    // A full screen stays where it is when another window gets the focus, for instance on a second
    // monitor.
    SDL_SetHint(SDL_HINT_VIDEO_MINIMIZE_ON_FOCUS_LOSS, "0");
    // SDL would keep the screen saver off by itself. Here HandleEvents decides.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    // Otherwise each finger would come a second time as a mouse, and the mouse as a finger.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // The override wins even over a driver chosen in the environment.
    if (form.m_IsOffscreen)
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw Failure("there is no display to open a window on");

    // These count only for what is created later, so they go before the window. It needs no depth
    // of its own, since it is only shown a finished picture.
    for (const auto& [attribute, value] :
         {std::pair(SDL_GL_CONTEXT_MAJOR_VERSION, 3), std::pair(SDL_GL_CONTEXT_MINOR_VERSION, 3),
          std::pair(SDL_GL_CONTEXT_PROFILE_MASK, int(SDL_GL_CONTEXT_PROFILE_CORE)), std::pair(SDL_GL_DEPTH_SIZE, 0)})
        SDL_GL_SetAttribute(SDL_GLattr(attribute), value);
    // If either is missing, both are worked out anew, so that the window is 16 to 9.
    if (SDL_Rect monitor; m_Width <= 0 || m_Height <= 0)
    {
        m_Height = Screen::HEIGHT;
        // On a monitor with 1920x1080 to use, the height is 864 and the width 1536. An upright
        // monitor is limited by its width instead. When it cannot be asked, the height of the
        // game's screen stays.
        if (!form.m_IsOffscreen && SDL_GetDisplayUsableBounds(0, &monitor) == 0)
            m_Height = int(float(std::min(monitor.h, monitor.w * 9 / 16)) * PART_OF_MONITOR);
        m_Width = m_Height * 16 / 9;
    }
    const unsigned flags =
        SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (m_IsFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0u);
    m_Window = SDL_CreateWindow(form.m_Title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, m_Width, m_Height, flags);
    m_Context = m_Window ? SDL_GL_CreateContext(m_Window) : nullptr;
    if (!m_Context)
    {
        // Made first, because tidying up may replace SDL's error.
        const std::runtime_error failure = Failure("the graphics driver offers no OpenGL 3.3");
        SDL_DestroyWindow(m_Window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw failure;
    }
    SDL_SetWindowMinimumSize(m_Window, SMALLEST_WIDTH, SMALLEST_HEIGHT);
    SetIcon();
    // Without tearing; a frame that is late is shown at once where the driver can.
    if (SDL_GL_SetSwapInterval(-1) != 0)
        SDL_GL_SetSwapInterval(1);
    GraphicsCard::Connect();

    // Until here the size was in points of the desktop; from now on it is in pixels, which may be
    // more.
    SDL_GL_GetDrawableSize(m_Window, &m_Width, &m_Height);
    Screen::SetShape(float(m_Width) / float(m_Height));
    Fit();
}

Window::~Window()
{
    // Goes backwards through what was opened: the graphics card is let go while its context still
    // exists, and the context before its window.
    m_Controllers.reset();
    GraphicsCard::Disconnect();
    SDL_GL_DeleteContext(m_Context);
    SDL_DestroyWindow(m_Window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::SetIcon()
{
    try
    {
        Picture icon = ReadPicture(ResourceFolders().front() / "Icon.png");
        // The masks are read from how Colour32 lies in memory, so they are right for either order
        // of bytes.
        const auto part = [](std::uint32_t red, std::uint32_t green, std::uint32_t blue, std::uint32_t alpha)
        { return std::bit_cast<std::uint32_t>(Colour32{std::uint8_t(red), std::uint8_t(green), std::uint8_t(blue), std::uint8_t(alpha)}); };
        // The surface borrows the pixels of the icon, which therefore has to outlive it. SDL keeps
        // a copy for the window, so both may go afterwards.
        SDL_Surface* const surface =
            SDL_CreateRGBSurfaceFrom(icon.m_Pixels.data(), icon.m_Width, icon.m_Height, 32, icon.m_Width * int(sizeof(Colour32)),
                                     part(255, 0, 0, 0), part(0, 255, 0, 0), part(0, 0, 255, 0), part(0, 0, 0, 255));
        SDL_SetWindowIcon(m_Window, surface);
        SDL_FreeSurface(surface);
    }
    catch (const PictureError& error)
    {
        LogWarning(std::string("the window has no icon: ") + error.what());
    }
}

void Window::Fit()
{
    SDL_GL_GetDrawableSize(m_Window, &m_Width, &m_Height);
    Screen::SetNextShape(float(m_Width) / float(m_Height));
    // Remembered so that Show notices when the screen has become another width than the place was
    // worked out for.
    m_ScreenWidth = Screen::Width();
    m_Place = ScreenPlace(m_Width, m_Height);
    Screen::SetPictureSize(m_Place.m_Pixels.m_Width, m_Place.m_Pixels.m_Height);
}

// In points of the desktop. SDL reports the change as an event, and Handle then calls Fit.
void Window::Resize(int width, int height) { SDL_SetWindowSize(m_Window, width, height); }

void Window::Show()
{
    // The screen may take on its new shape only after Fit has asked for it, and the place has to
    // match the picture that is shown.
    if (m_ScreenWidth != Screen::Width())
        Fit();
    const Ref<Texture> picture = Screen::Picture();
    // Brings the samples together.
    picture->OnCard();
    GraphicsCard::Present(*picture->TargetOnCard(), m_Place.m_Pixels, m_Width, m_Height, AROUND_THE_PICTURE);
    SDL_GL_SwapWindow(m_Window);
}

// Needs no window, so it can also tell why the game does not start.
void Window::Tell(const std::string& message)
{
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, sWindowForm().m_Title.c_str(), message.c_str(), nullptr);
}

bool Window::HandleEvents()
{
    // Equal means that they disagree: staying awake is wanted while the screen saver may come, or
    // the other way round. SDL is called only then.
    if (StayAwake::IsWanted() == bool(SDL_IsScreenSaverEnabled()))
        StayAwake::IsWanted() ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    for (SDL_Event event; SDL_PollEvent(&event);)
        Handle(event);
    return m_IsOpen;
}

// Without an event to fill, SDL leaves what woke it in the queue for HandleEvents. 0.25 waits for
// up to 250 ms, and the least is 1, since 0 would not wait at all.
void Window::Wait(double seconds) { SDL_WaitEventTimeout(nullptr, std::max(int(seconds * 1000), 1)); }

void Window::Handle(const SDL_Event& event)
{
    // The type is asked first, because the event is a union and has a key only for key events.
    const bool isAltEnter = event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_RETURN && event.key.keysym.mod & KMOD_ALT;
    const bool isF11 = event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_F11;
    if (event.type == SDL_QUIT)
        m_IsOpen = false;
    else if ((isAltEnter || isF11) && !event.key.repeat)
    {
        // Repeats are kept out, or holding the keys would switch to and fro.
        m_IsFullScreen = !m_IsFullScreen;
        SDL_SetWindowFullscreen(m_Window, m_IsFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    }
    else if (event.type == SDL_WINDOWEVENT)
        switch (event.window.event)
        {
        // Comes for changes by the program as well as by the player.
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            return Fit();
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN:
            m_IsMinimised = true;
            // What is held now may be let go while the window does not hear of it.
            Input::CancelAll();
            return World::Current().SetPaused(true);
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN:
            m_IsMinimised = false;
            return World::Current().SetPaused(false);
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            return World::Current().SetFocused(true);
        case SDL_WINDOWEVENT_FOCUS_LOST:
            return World::Current().SetFocused(false);
        }
    else
        HandleInput(event);
}

// From a part of the window, as fingers count.
Vector2 Window::FromFinger(float x, float y) const { return m_Place.ToScreen({x * float(m_Width), y * float(m_Height)}); }

// The mouse counts in points of the desktop, of which the window may have fewer than pixels.
Vector2 Window::FromMouse(int x, int y) const
{
    int width = 1, height = 1;
    SDL_GetWindowSize(m_Window, &width, &height);
    // In a window 800 points and 1600 pixels wide, 400 becomes a half and then pixel 800. The size
    // is held at 1 or more, so nothing is divided by zero.
    return FromFinger(float(x) / float(std::max(width, 1)), float(y) / float(std::max(height, 1)));
}

void Window::HandleInput(const SDL_Event& event)
{
    switch (event.type)
    {
    case SDL_FINGERDOWN:
        return Input::PressFinger(event.tfinger.fingerId, FromFinger(event.tfinger.x, event.tfinger.y));
    case SDL_FINGERMOTION:
        return Input::MoveFinger(event.tfinger.fingerId, FromFinger(event.tfinger.x, event.tfinger.y));
    case SDL_FINGERUP:
        return Input::LiftFinger(event.tfinger.fingerId);
    case SDL_MOUSEMOTION:
        return Input::MoveMouse(FromMouse(event.motion.x, event.motion.y));
    case SDL_MOUSEBUTTONDOWN:
        // The press belongs where the button went down, even if no motion was reported on the way
        // there.
        Input::MoveMouse(FromMouse(event.button.x, event.button.y));
        return Input::PressMouse(MouseButton(event.button.button));
    case SDL_MOUSEBUTTONUP:
        return Input::LiftMouse(MouseButton(event.button.button));
    case SDL_MOUSEWHEEL:
        return Input::TurnWheel(event.wheel.preciseY);
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        // A key held down is pressed once, however often the system repeats it. Keys that the game
        // does not know are dropped.
        if (const std::optional<eKey> key = FindKey(event.key.keysym.sym); key && !event.key.repeat)
            event.type == SDL_KEYDOWN ? Input::PressKey(*key) : Input::LiftKey(*key);
        return;
    default:
        // Controllers may not have been looked for yet, and then their events are passed over.
        if (m_Controllers)
            m_Controllers->Handle(event);
    }
}
}
