#pragma once

#include <string_view>

namespace game
{
// From where the collection is opened, what is touched there, and how it is left.
class CollectionTelemetry
{
public:
    // "blueprint" or "grid", and the id of the layout.
    static void SetCollectionEntry([[maybe_unused]] std::string_view type, [[maybe_unused]] std::string_view id) {}
    static void OnEnterCollection() {}
    static void OnPieceTapped([[maybe_unused]] bool isWon, [[maybe_unused]] std::string_view pieceId) {}
    static void SendCloseCollectionEvent([[maybe_unused]] std::string_view entryPoint) {}
    // Closes the collection, too.
    static void SendGetRewardEvent([[maybe_unused]] std::string_view reward, [[maybe_unused]] std::string_view exitReason,
                                   [[maybe_unused]] std::string_view entryPoint)
    {
    }
};
}
