#pragma once

#include "engine/Engine.h"

namespace game
{
// Brings lengths on the first tablets' screens, 1024 × 768, to this one, for a picture of a layout in a letter. The game sends none.
class BuilderModeEmailHandler : public Component
{
    ENGINE_CLASS(BuilderModeEmailHandler, Component)

public:
    static constexpr float DEFAULT_SCREEN_WIDTH = 1024, DEFAULT_SCREEN_HEIGHT = 768;

    // Does nothing: whoever still asks for a letter gets none.
    void SendEmail(const std::string& /*builderModeId*/) const {}
    float AdjustedWidth(float originalWidth) const;
    float AdjustedHeight(float originalHeight) const;
};
}
