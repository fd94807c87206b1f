/*
 * Has the rules of the gates requested before the first scene.
 */
#include "settings/gates/AgeGateInitializer.h"

#include "engine/scene/LaunchHook.h"

namespace game
{
static const LaunchHook s_Launch(eLaunch::BEFORE_FIRST_SCENE, AgeGateInitializer::OnApplicationLaunch);
}
