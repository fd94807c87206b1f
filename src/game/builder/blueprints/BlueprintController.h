#pragma once

#include "core/singletons/SingletonComponent.h"
#include "core/time/StoppableRoutine.h"
#include "core/time/Timer.h"
#include "game/grid/pieces/GhostLooks.h"

#include <set>

namespace game
{
class BuilderMode;
class GameUIController;
class GridObject;
class TrayTabsController;
enum class eGridObjectType;

// Leads the child through a blueprint: first the ground, then track, stunts and toys, one tray after the other. It knows what is still
// missing, reminds of it, and gives the prize when all stands in its place.
//
// BlueprintController.cpp has the way through a blueprint, BlueprintController.Pieces.cpp what is missing.
class BlueprintController : public SingletonComponent<BlueprintController>, public GhostLooks
{
    ENGINE_CLASS(BlueprintController, SingletonComponent<BlueprintController>)

public:
    // For the current layout: finds out what it needs.
    void Reset();
    // The child begins to play.
    void OnBluePrintModeStarted(Ref<GameUIController> gameUIController);
    // It leaves.
    void ResetHintTimers();

    // What this tray must offer, by ids.
    const std::vector<std::string>& SortedGridItems(eGridObjectType tray) const;
    // The ids of what is missing. None when that can't be told: then nothing counts as complete.
    std::optional<std::vector<std::string>> GetRemainingUnplacedObjects();
    bool AreAllObjectsPlaced();
    bool AreAllObjectsPlacedByTray(const std::vector<std::string>& remaining, eGridObjectType tray) const;
    // Trays of which nothing is missing. Trains are never among them.
    std::set<eGridObjectType> CompleteTrays();
    // From 0 to 1.
    float CalculateCompletionRatio();
    // Locks the trays that are complete. At the beginning nothing moves.
    void UpdateBlueprintTrays(bool openNextTray, bool isInit);

    // After each piece that was placed, and each ground that was painted.
    void CheckCompletion();
    // Whether the toy has found its place: then the ghost there becomes real. The toy goes in any case.
    bool CheckToyPlacement(Ref<GridObject> toy, bool playPlacementParticles);
    // The finished blueprint is being celebrated.
    bool IsInBlueprintPayoff() const { return m_IsInBluprintPayoff; }

protected:
    void Initialize() override;
    void OnFrame() override;

private:
    using Trays = std::vector<eGridObjectType>;

    void GatherRemaining(BuilderMode& builderMode, std::vector<std::string>& missing);
    void GatherNeeded(BuilderMode& builderMode);
    void AddNeeded(eGridObjectType type, const std::string& id);

    // Those that are not complete, in the order in which they come.
    Trays LockCompleteTrays(TrayTabsController& tabs);
    void PrepareForPayoff(const BuilderMode& builderMode) const;
    void OnGridObjectAttached(Ref<GridObject> gridObject);
    void OnPlaceHintTimerDone();
    void OnObjectiveHintTimerDone();
    // From the beginning, if it was going on.
    void StartPayoff();
    void Celebrate();
    Routine StartBlueprintCompletion();

    std::map<eGridObjectType, std::vector<std::string>> m_SortedGridItems;
    // Of the last count. Each single piece counts.
    int m_RemainingObjectCount = 0;
    Timer m_PlaceItemHintTimer, m_ObjectiveHintTimer;
    bool m_HasTerrainVOPlayed = false;
    bool m_IsInBluprintPayoff = false;
    StoppableRoutine m_Payoff;
};
}
