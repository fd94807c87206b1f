#pragma once

#include "engine/Engine.h"
#include "game/catalogue/GameEnums.h"

#include <set>

namespace game
{
class Board;
class GridObject;
class Tile;

// What the blueprint on the current board is made of, and what of it is still missing. Whoever plays with it asks here.
class BlueprintNeeds
{
public:
    // Finds out what the board needs, as long as all its ghosts are there.
    static void Gather();
    // What this tray must offer, by ids.
    static const std::vector<std::string>& SortedGridItems(eGridObjectType tray);
    // The ids of what is missing. None when that can't be told: then nothing counts as complete.
    static std::optional<std::vector<std::string>> GetRemainingUnplacedObjects();
    static bool AreAllObjectsPlaced();
    static bool AreAllObjectsPlacedByTray(const std::vector<std::string>& remaining, eGridObjectType tray);
    // Trays of which nothing is missing. Trains are never among them.
    static std::set<eGridObjectType> CompleteTrays();
    // From 0 to 1.
    static float CalculateCompletionRatio();
    // Of some tiles and toys alone: each tile has the piece and the ground that belong there, and no toy is still a ghost.
    static bool CheckSnappedObjectCompletion(const std::vector<Ref<Tile>>& tiles);
    static bool CheckToyCompletion(const std::vector<Ref<GridObject>>& toys);
    // Whether the toy has found its place: then the ghost there becomes real. The toy goes in any case.
    static bool CheckToyPlacement(Ref<GridObject> toy, bool playPlacementParticles);
};
}
