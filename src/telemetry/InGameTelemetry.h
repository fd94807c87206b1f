/*
 * Gives the game scene a fixed set of calls for what happens in it: entering and leaving modes,
 * pieces, trains, gears and chests. The bodies are empty, so a call records nothing and keeps no
 * state, and no order of calls is needed. Callers still evaluate their arguments.
 */
#pragma once

#include "engine/base/Object.h"

namespace game
{
using engine::Ref;

class GridObject;
// This declaration is enough to pass the type by value. The full definition must keep int as its
// underlying type, the default of a scoped enum.
enum class eGridObjectType;

// What the child does in the game scene.
class InGameTelemetry
{
public:
    static void OnEnteredGameScene([[maybe_unused]] std::string_view from) {}
    static void OnExitGameScene([[maybe_unused]] std::string_view key) {}
    static void OnEnteredFirstPersonMode() {}
    static void OnExitFirstPersonMode() {}
    static void OnShowCaseModeEntered() {}
    static void OnPictureTaken() {}

    static void OnPiecePlaced([[maybe_unused]] std::string_view id, [[maybe_unused]] eGridObjectType type) {}
    static void OnPieceRemoved([[maybe_unused]] Ref<GridObject> piece, [[maybe_unused]] bool instant, [[maybe_unused]] bool onBin) {}
    static void OnPieceRotated() {}
    // In a blueprint, where it doesn't belong.
    static void OnPieceMissplaced() {}
    static void OnTerrainEdited() {}
    static void CheckForBlueprintCompletion([[maybe_unused]] std::string_view id, [[maybe_unused]] float ratio) {}

    static void OnTrainPlaced([[maybe_unused]] std::string_view id, [[maybe_unused]] bool wasLoaded) {}
    static void OnTooManyTrainsSpawned() {}
    // "TRACK" or "TERRAIN".
    static void OnGearSpawned([[maybe_unused]] std::string_view type, [[maybe_unused]] bool wasPresent) {}
    static void OnGearCollected([[maybe_unused]] bool onTrack) {}

    static void OnEnteredAR() {}
    static void OnExitAR() {}
    static void OnChestCollected() {}
};
}
