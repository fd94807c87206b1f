#pragma once

#include "engine/base/Enum.h"

#include <stdexcept>
#include <string>

namespace game
{
// The value of an enumeration that is stored and passed by name: states of a camera, effects of a train, packs. Throws
// std::invalid_argument when it has none of this name. NameOf() leads back; MemberNamed() asks without throwing.
template <class T>
T CastedImplicitOperator(std::string_view name)
{
    if (const std::optional<T> value = engine::MemberNamed<T>(name))
        return *value;
    throw std::invalid_argument("the enumeration has no value " + std::string(name));
}
}
