#pragma once

#include "engine/Engine.h"
#include "engine/tween/Tween.h"

namespace game
{
// A ghost shows itself for the first time: what can be seen of it pops up. Nothing happens before it is loaded.
void PopUp(Ref<SceneObject> visuals);
}
