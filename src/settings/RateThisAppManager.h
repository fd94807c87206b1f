#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
// Asks parents now and then how they like the game.
class RateThisAppManager : public SingletonComponent<RateThisAppManager>
{
    ENGINE_CLASS(RateThisAppManager, SingletonComponent<RateThisAppManager>)

public:
    // Another game loop is over. Whether the question comes now.
    bool TriggerPopup() { return false; }
};
}
