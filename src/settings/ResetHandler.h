#pragma once

#include "settings/SettingsFunctionHandler.h"

#include <memory>

namespace game
{
// What happens when parents start all over: everything that the family has built and won goes.
class ResetHandler : public SettingsFunctionHandler, public std::enable_shared_from_this<ResetHandler>
{
public:
    using SettingsFunctionHandler::SettingsFunctionHandler;

    // Says what will be lost, and does it after a yes.
    void ShowConfirmationPrompt() const;
};
}
