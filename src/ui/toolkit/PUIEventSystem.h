#pragma once

#include "engine/canvas/EventSystem.h"

namespace game
{
// Takes fingers and keys to the widgets of one screen. The screen switches it on while it is the uppermost.
class PUIEventSystem : public EventSystem
{
    ENGINE_CLASS(PUIEventSystem, EventSystem)
};
}
