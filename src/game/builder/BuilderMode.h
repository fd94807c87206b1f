#pragma once

#include "engine/Engine.h"

namespace game
{
// The place where one layout is built: its board, and all that works on it.
class BuilderMode : public Component
{
    ENGINE_CLASS(BuilderMode, Component)

public:
    static constexpr const char* IPAD_BUILDER_MODE_PATH = "Prefabs/BuilderMode/BuilderModeIPad";
    static constexpr const char* IPHONE_BUILDER_MODE_PATH = "Prefabs/BuilderMode/BuilderModeIPhone";

    // Reads the templates, so that the first layout opens without a wait.
    static void PreloadBuilderModes();
};
}
