#pragma once

#include "core/singletons/SingletonComponent.h"
#include "core/time/StoppableRoutine.h"
#include "core/time/Timer.h"
#include "game/builder/BlueprintNeeds.h"
#include "game/catalogue/PlayState.h"
#include "game/grid/pieces/GhostLooks.h"

namespace game
{
class BuilderMode;
class GameUIController;
class GridObject;
class TrayTabsController;

// Leads the child through a blueprint: first the ground, then track, stunts and toys, one tray after the other. It reminds of what is
// still missing, and gives the prize when all stands in its place.
class BlueprintController : public SingletonComponent<BlueprintController>, public GhostLooks, public BlueprintNeeds
{
    ENGINE_CLASS(BlueprintController, SingletonComponent<BlueprintController>)

public:
    // All stands in its place: the layout is shown from all sides, and after that there is a prize.
    Event<> m_OnCelebrated, m_OnPrizeDue;
    // What is still missing has been looked at, and the trays for it are open.
    Event<> m_OnTraysUpdated;

    // For the current layout: finds out what it needs.
    void Reset();
    // The child begins to play.
    void OnBluePrintModeStarted(Ref<GameUIController> gameUIController);
    // It leaves.
    void ResetHintTimers();

    // Locks the trays that are complete. At the beginning nothing moves.
    void UpdateBlueprintTrays(bool openNextTray, bool isInit);

    // After each piece that was placed, and each ground that was painted.
    void CheckCompletion();
    // The finished blueprint is being celebrated.
    bool IsInBlueprintPayoff() const { return PlayState::Now().m_IsBlueprintCelebrated; }

protected:
    void Initialize() override;
    void OnFrame() override;

private:
    using Trays = std::vector<eGridObjectType>;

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

    Timer m_PlaceItemHintTimer, m_ObjectiveHintTimer;
    bool m_HasTerrainVOPlayed = false;
    StoppableRoutine m_Payoff;
};
}
