#pragma once

#include <string>
#include <string_view>

namespace game
{
// Assets are named after members of enumerations: TRAIN_SKIN is "TrainSkin" in their paths.
std::string EnumToAssetName(std::string_view name);
// Back again, with a break before everything that is not a small letter after a letter: "Level22" gives LEVEL_22, "ABC" A_B_C.
std::string AssetNameToEnum(std::string_view name);
}
