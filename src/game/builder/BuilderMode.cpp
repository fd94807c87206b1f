#include "game/builder/BuilderMode.h"

namespace game
{
ENGINE_FIELDS(BuilderMode)

void BuilderMode::PreloadBuilderModes()
{
    for (const char* const path : {IPAD_BUILDER_MODE_PATH, IPHONE_BUILDER_MODE_PATH})
        if (!Load<BuilderMode>(path))
            LogError("There is no place to build in, \"" + std::string(path) + "\"");
}
}
