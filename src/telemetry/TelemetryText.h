#pragma once

#include <concepts>
#include <string>

namespace game
{
// Whatever is reported is a text.
inline std::string TelemetryText(std::same_as<bool> auto value) { return value ? "True" : "False"; }
}
