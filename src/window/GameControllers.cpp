/*
 * Turns SDL's controller events into keys pressed and lifted in Input. Buttons and the left stick
 * both end in Press, which keeps the set of held keys. Controllers are opened and closed as SDL
 * reports them, and closing one lifts what is held.
 */
#include "window/GameControllers.h"

#include "engine/base/Log.h"
#include "engine/input/Input.h"

#include <SDL.h>

#include <string>
#include <utility>

namespace engine
{
namespace
{
constexpr std::pair<int, eKey> BUTTONS[]{
    {SDL_CONTROLLER_BUTTON_DPAD_LEFT, eKey::LEFT}, {SDL_CONTROLLER_BUTTON_DPAD_RIGHT, eKey::RIGHT},
    {SDL_CONTROLLER_BUTTON_DPAD_UP, eKey::UP},     {SDL_CONTROLLER_BUTTON_DPAD_DOWN, eKey::DOWN},
    {SDL_CONTROLLER_BUTTON_A, eKey::CONFIRM},      {SDL_CONTROLLER_BUTTON_B, eKey::BACK},
};
// Of the way to the edge. It has to come back further than it went, or it would tremble between both.
constexpr int LEANS = SDL_JOYSTICK_AXIS_MAX * 6 / 10, RESTS = SDL_JOYSTICK_AXIS_MAX * 4 / 10;
}

GameControllers::GameControllers()
{
    // Those that are there already are reported like later ones.
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
        LogWarning(std::string("the game goes without controllers: ") + SDL_GetError());
}

GameControllers::~GameControllers()
{
    // Close erases its entry, so this ends. It must come before SDL gives up the controllers
    // below.
    while (!m_Open.empty())
        Close(m_Open.begin()->first);
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

void GameControllers::Handle(const SDL_Event& event)
{
    switch (event.type)
    {
    // Here "which" is a place in SDL's list of devices, but on removal it is the instance number,
    // by which m_Open is sorted.
    case SDL_CONTROLLERDEVICEADDED:
        return Open(event.cdevice.which);
    case SDL_CONTROLLERDEVICEREMOVED:
        return Close(event.cdevice.which);
    case SDL_CONTROLLERAXISMOTION:
        return Lean(event.caxis.axis, event.caxis.value);
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
        for (const auto& [button, key] : BUTTONS)
            if (event.cbutton.button == button)
                Press(key, event.type == SDL_CONTROLLERBUTTONDOWN);
    }
}

void GameControllers::Open(int device)
{
    if (SDL_GameController* const controller = SDL_GameControllerOpen(device))
        m_Open[SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(controller))] = controller;
}

// Nobody will let go of what it held.
void GameControllers::Close(int id)
{
    const auto found = m_Open.find(id);
    if (found == m_Open.end())
        return;
    SDL_GameControllerClose(found->second);
    m_Open.erase(found);
    // Nothing notes which controller holds a key, so all are let go. A stick that still leans on
    // another one presses again with its next motion.
    m_Leaning.clear();
    // Goes through a copy, since Press erases from m_Held.
    for (const eKey key : std::set(m_Held))
        Press(key, false);
}

void GameControllers::Lean(int axis, int value)
{
    const bool isAcross = axis == SDL_CONTROLLER_AXIS_LEFTX;
    if (!isAcross && axis != SDL_CONTROLLER_AXIS_LEFTY)
        return;
    const auto lean = [&](eKey key, int way)
    {
        // With 32767 at the edge, LEANS is 19660 and RESTS 13106: 20000 presses the key, 15000
        // then changes nothing, and 13000 lifts it. The sets answer whether anything changed, so
        // repeated motions press once.
        if (way > LEANS ? m_Leaning.insert(key).second : way < RESTS && m_Leaning.erase(key) > 0)
            Press(key, way > LEANS);
    };
    lean(isAcross ? eKey::LEFT : eKey::UP, -value);
    lean(isAcross ? eKey::RIGHT : eKey::DOWN, value);
}

void GameControllers::Press(eKey key, bool isDown)
{
    if (isDown && m_Held.insert(key).second)
        Input::PressKey(key);
    else if (!isDown && m_Held.erase(key) > 0)
        Input::LiftKey(key);
}
}
