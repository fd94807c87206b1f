#pragma once

#include "engine/render/Texture.h"

namespace game::Global
{
// The colours of the room, the board and the carpet in the world of a pack. Asked with the name of a pack or an id that has one
// in it, such as that of a blueprint; all else is the countryside. Each texture is loaded once.
struct ThemeHelper
{
    static constexpr const char* COLOR_RAMP_PATH = "Textures/NewColorRamps/";
    static constexpr const char* CARPET_RAMP_PATH = "Textures/NewColorRamps/CarpetColorRamps/";

    static engine::Ref<engine::Texture> GetBackgroundTextureWithId(std::string_view itemId);
    static engine::Ref<engine::Texture> GetGridTextureWithId(std::string_view itemId);
    static engine::Ref<engine::Texture> GetCarpetTextureWithId(std::string_view itemId);
};
}
