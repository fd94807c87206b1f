#include "settings/SettingsConfiguration.h"

#include "engine/base/PerRun.h"

namespace game
{
namespace
{
engine::PerRun<std::shared_ptr<const ResetHandler>> s_ResetHandler;
}

std::shared_ptr<const ResetHandler> SettingsConfiguration::GetResetHandler() { return *s_ResetHandler; }

void SettingsConfiguration::SetResetHandler(std::shared_ptr<const ResetHandler> handler) { *s_ResetHandler = std::move(handler); }
}
