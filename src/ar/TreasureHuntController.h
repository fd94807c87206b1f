#pragma once

#include "engine/Engine.h"

namespace game
{
// Hides a chest in the room for the child to find.
class TreasureHuntController : public Component
{
    ENGINE_CLASS(TreasureHuntController, Component)

public:
    bool CheckIfHuntPossible() const { return false; }
};
}
