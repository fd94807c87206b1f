/*
 * Turns vectors into text and back. Both parsers cut the text with Parts, read the pieces as
 * numbers and, if one they need fails, warn and return only zeros.
 */
#include "core/extensions/VectorExtensions.h"

#include "engine/base/Log.h"
#include "engine/data/NumberText.h"

#include <vector>

namespace game
{
namespace
{
// Without the brackets, at the commas.
std::vector<std::string> Parts(std::string_view text)
{
    // Begins with one empty part, so that parts.back() exists before the first comma. "(1, 2.5)"
    // gives "1" and " 2.5", the blank included.
    std::vector<std::string> parts(1);
    for (const char character : text)
        if (character == ',')
            parts.emplace_back();
        else if (character != '(' && character != ')')
            parts.back() += character;
    return parts;
}

void WarnOf(std::string_view text) { engine::LogWarning("Cannot parse vectorString: " + std::string(text)); }
}

std::string ToInvariantString(Vector2 vector)
{
    return "(" + engine::ShortNumberText(vector.x) + ", " + engine::ShortNumberText(vector.y) + ")";
}

std::string ToInvariantString(Vector3 vector)
{
    return "(" + engine::ShortNumberText(vector.x) + ", " + engine::ShortNumberText(vector.y) + ", " + engine::ShortNumberText(vector.z) +
           ")";
}

Vector3 ParseVector3(std::string_view text)
{
    const auto parts = Parts(text);
    // More than three parts are accepted, and those after the third are ignored.
    if (parts.size() >= 3)
    {
        const auto x = engine::ParseNumber(parts[0]), y = engine::ParseNumber(parts[1]), z = engine::ParseNumber(parts[2]);
        if (x && y && z)
            return {float(*x), float(*y), float(*z)};
    }
    WarnOf(text);
    return {};
}

std::array<int, 2> ParseWholePair(std::string_view text)
{
    const auto parts = Parts(text);
    // Exactly two here: "4, 5, 6" is refused.
    if (parts.size() == 2)
    {
        const auto first = engine::ParseWhole(parts[0]), second = engine::ParseWhole(parts[1]);
        if (first && second)
            return {*first, *second};
    }
    WarnOf(text);
    return {};
}
}
