#pragma once

#include "core/singletons/SingletonComponent.h"
#include "engine/render/Material.h"

namespace game
{
class GameUIController;
class GridObject;
class Tile;
enum class eGridObjectType;

// Knows what a blueprint still lacks, opens one tray after the other, and gives the prize when all stands in its place.
class BlueprintController : public SingletonComponent<BlueprintController>
{
    ENGINE_CLASS(BlueprintController, SingletonComponent<BlueprintController>)

public:
    // What pieces look like as long as they are missing: solid things, grounds, and grounds that are liquid by the name of their
    // kind ("WATER").
    Held<Material> m_WorldA_Ghost, m_WorldA_Ghost_Highlight, m_WorldB_Ghost, m_WorldB_Ghost_Highlight;
    std::map<std::string, Held<Material>, std::less<>> m_LiquidGhost, m_LiquidGhostHighlight;

    // For the current layout.
    void Reset() {}
    void OnBluePrintModeStarted([[maybe_unused]] Ref<GameUIController> gameUIController) {}
    void ResetHintTimers() {}

    // The ids of what is missing. None when that can't be told.
    std::optional<std::vector<std::string>> GetRemainingUnplacedObjects() { return std::vector<std::string>(); }
    bool AreAllObjectsPlaced() { return true; }
    bool AreAllObjectsPlacedByTray([[maybe_unused]] const std::vector<std::string>& remaining, [[maybe_unused]] eGridObjectType tray) const
    {
        return true;
    }
    void UpdateBlueprintTrays([[maybe_unused]] bool openNextTray, [[maybe_unused]] bool isInit) {}

    // After each piece that was placed, and each ground that was painted.
    void CheckCompletion() {}
    // Whether the toy has found its place: then the ghost there becomes real, and the toy goes.
    bool CheckToyPlacement([[maybe_unused]] Ref<GridObject> toy, [[maybe_unused]] bool playPlacementParticles) { return false; }
    bool CheckSnappedObjectCompletion([[maybe_unused]] const std::vector<Ref<Tile>>& tiles) const { return false; }
    bool CheckToyCompletion([[maybe_unused]] const std::vector<Ref<GridObject>>& toys) const { return true; }
    // The finished blueprint is being celebrated.
    bool IsInBlueprintPayoff() const { return m_IsInBluprintPayoff; }

private:
    bool m_IsInBluprintPayoff = false;
};
}
