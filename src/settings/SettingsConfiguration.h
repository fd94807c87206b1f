#pragma once

#include "settings/ResetHandler.h"

#include <memory>

namespace game
{
// What the settings screen offers.
class SettingsConfiguration
{
public:
    // None until the game sets one; without it nothing can be reset.
    static std::shared_ptr<const ResetHandler> GetResetHandler();
    static void SetResetHandler(std::shared_ptr<const ResetHandler> handler);
};
}
