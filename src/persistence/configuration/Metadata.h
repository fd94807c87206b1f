#pragma once

#include "core/json/JsonValue.h"

namespace engine
{
class Class;
}

namespace game
{
// The version that a configuration's document carries: {"Metadata": {"Version": "1.2.0"}}.
struct Metadata
{
    // For whoever writes a document: that member for a class of configurations, with the version of the module that reads it.
    // Throws std::invalid_argument for any other class.
    static Hashtable CreateHashtable(const engine::Class& type);
};
}
