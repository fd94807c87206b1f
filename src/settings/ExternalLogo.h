#pragma once

#include "core/json/JsonValue.h"

#include <string>

namespace game
{
// The sign of a board that rates games, and the page that it leads to.
struct ExternalLogo
{
    bool Show = true;
    bool CanTap = true;
    std::string Url;
    bool UseAgeGate = false;

    // Configurations hold it as a JSON text within the text.
    static ExternalLogo Read(const Hashtable& values, std::string_view key, const ExternalLogo& otherwise);
};
}
