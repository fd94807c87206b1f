#pragma once

#include <string_view>

namespace game
{
// From where the collection is opened, what is touched there, and how it is left.
class CollectionTelemetry
{
public:
    static void Init();
    // "blueprint" or "grid", and the id of the layout.
    static void SetCollectionEntry(std::string_view mapType, std::string_view mapId);
    static void OnEnterCollection();
    static void OnPieceTapped(bool isUnlocked, std::string_view pieceId);
    // The entry point is the screen that the child came from.
    static void SendCloseCollectionEvent(std::string_view entryPoint);
    // Closes the collection, too.
    static void SendGetRewardEvent(std::string_view wonReward, std::string_view exitReason, std::string_view entryPoint);
};
}
