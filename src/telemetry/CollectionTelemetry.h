#pragma once

#include <string_view>

namespace game
{
// From where the collection is opened.
class CollectionTelemetry
{
public:
    // "blueprint" or "grid", and the id of the layout.
    static void SetCollectionEntry([[maybe_unused]] std::string_view type, [[maybe_unused]] std::string_view id) {}
};
}
