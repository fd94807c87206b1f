#pragma once

// What nearly every class of the game uses. Precompiled.

#include "engine/base/Bind.h"
#include "engine/base/Event.h"
#include "engine/base/Held.h"
#include "engine/base/Log.h"
#include "engine/base/PerRun.h"
#include "engine/base/Value.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"
#include "engine/scene/World.h"

// The game's classes stand in this namespace and write `Ref`, not `engine::Ref`.
namespace game
{
using namespace engine;
}
