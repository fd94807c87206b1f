#pragma once

#include "engine/base/Enum.h"
#include "engine/data/NumberText.h"

#include <string>
#include <string_view>

namespace game
{
// Assets are named after members of enumerations: TRAIN_SKIN is "TrainSkin" in their paths.
std::string EnumToAssetName(std::string_view name);
// Back again, with a break before everything that is not a small letter after a letter: "Level22" gives LEVEL_22, "ABC" A_B_C.
std::string AssetNameToEnum(std::string_view name);

// A member by its name or its value, as other programs write it.
template <class T>
std::optional<T> ParseMember(std::string_view text)
{
    if (const auto value = engine::ParseWhole(text); value && !engine::NameOf(T(*value)).empty())
        return T(*value);
    return engine::MemberNamed<T>(text);
}
}
