/*
 * Registers the configuration's start through a static object, before the first scene.
 */
#include "ui/toolkit/PUIInitializer.h"

#include "engine/scene/LaunchHook.h"

namespace game
{
static const LaunchHook s_Launch(eLaunch::BEFORE_FIRST_SCENE, PUIInitializer::OnApplicationLaunch);
}
