#pragma once

#include "engine/scene/World.h"

namespace engine
{
// Where the middle of an object is on the game's screen, as the uppermost camera shows it. Of several, the one that lies above the
// others. The object is named as it is, or by the name of one above and the path from there, such as "Tray/Slot3". None when it is not
// to be seen.
std::optional<Vector2> FindOnScreen(std::string_view path);
}
