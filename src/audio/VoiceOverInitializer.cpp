/*
 * Switches the voices on or off as the preferences say, then reports success; it counts as
 * initialized once a VoiceoverManager exists.
 */
#include "audio/VoiceOverInitializer.h"

#include "audio/VoiceoverManager.h"
#include "persistence/saving/UserPreferences.h"

namespace game
{
ENGINE_FIELDS(VoiceOverInitializer)

void VoiceOverInitializer::InitializeModule()
{
    VoiceoverManager::Instance()->SetEnabled(UserPreferences::VoiceoversEnabled());
    OnSuccess();
}

bool VoiceOverInitializer::IsModuleInitialized() const { return !VoiceoverManager::IsInstanceNull(); }
}
