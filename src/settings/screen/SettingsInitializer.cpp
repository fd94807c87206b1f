/*
 * Loads the settings configuration and the sound switches before the first scene, set off by a
 * static launch hook.
 */
#include "settings/screen/SettingsInitializer.h"

#include "engine/scene/LaunchHook.h"
#include "persistence/cloud/CloudSaving.h"
#include "settings/SoundSwitches.h"

namespace game
{
static const LaunchHook s_Launch(eLaunch::BEFORE_FIRST_SCENE, SettingsInitializer::OnApplicationLaunch);

void SettingsInitializer::OnApplicationLaunch()
{
    Begin("DynamicConfigs/Settings");
    SoundSwitches::Load();
    // The switches are loaded a second time in the callback, as the cloud may have brought other
    // choices.
    CloudSaving::ReadComplete(Configuration(), [] { SoundSwitches::Load(); });
}
}
