#pragma once

#include "core/json/JsonValue.h"

namespace game
{
// A heading with what stands under it: {"Name": "Tracks", "Entries": ["Bridge", "Loop"]}.
struct TitledList
{
    TitledList() = default;
    TitledList(std::string name, ArrayList entries) : Name(std::move(name)), Entries(std::move(entries)) {}
    // What is missing or of another kind is empty.
    explicit TitledList(const Hashtable& table);

    std::string Name;
    ArrayList Entries;
};
}
