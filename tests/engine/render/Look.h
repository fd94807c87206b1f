#pragma once

#include "engine/Engine.h"
#include "engine/render/Texture.h"

namespace game
{
// Whether a picture still looks as the one that is kept in the project. The new one goes to build/NAME.png, for the eye.
void ExpectLook(const Texture& drawn, const std::string& name, const std::string& expected);
}
