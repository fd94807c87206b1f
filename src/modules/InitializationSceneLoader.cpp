/*
 * After the first scene has loaded, adds the initialization scene unless that is the active one. A
 * stored preference can switch this off.
 */
#include "modules/InitializationSceneLoader.h"

#include "engine/Engine.h"
#include "engine/data/Preferences.h"
#include "engine/scene/LaunchHook.h"

namespace game
{
namespace
{
constexpr const char* ENABLED_KEY = "Initialization.SceneLoader.IsEnabled";

const LaunchHook s_Launch(eLaunch::AFTER_FIRST_SCENE, InitializationSceneLoader::InitializeOnLoad);
}

// A missing preference counts as 1, so the loader is on until SetEnabled(false) stores 0.
bool InitializationSceneLoader::IsEnabled() { return Preferences().Get(ENABLED_KEY, 1) == 1; }
void InitializationSceneLoader::SetEnabled(bool isEnabled) { Preferences().Set(ENABLED_KEY, int(isEnabled)); }

void InitializationSceneLoader::InitializeOnLoad()
{
    World& world = World::Current();
    // Index 0 means the app started in the right scene. From another one, scene 0 is loaded beside
    // it, not in its place.
    if (IsEnabled() && world.ActiveScene()->Index() != INITIALIZATION_SCENE_BUILD_INDEX)
        world.LoadScene(world.ScenePath(INITIALIZATION_SCENE_BUILD_INDEX), eSceneMode::ADDITIVE);
}
}
