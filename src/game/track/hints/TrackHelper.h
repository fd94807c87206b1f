#pragma once

#include "core/notifications/SubjectObserver.h"
#include "core/time/Timer.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class BasicTrain;
class Gear;
class GridObject;
class TileHighlight;
class TrackAnchor;
class TrackPath;
class TrackPieceComponent;
struct ConnectingAnchors;

// Shows where track can go. While the child carries a piece of track, the tiles light up on which it would join an open end. And it
// can lay a ghost path: see-through pieces that lead from the nearest train to the gear that has just landed.
class TrackHelper : public SubjectObserver
{
    ENGINE_CLASS(TrackHelper, SubjectObserver)

public:
    static constexpr std::size_t MAX_SHOWN_PATH_COUNT = 12;
    static constexpr const char* TILE_HIGHLIGHT_PATH = "Prefabs/GridObjectHighlight/TileHighlight";
    static constexpr float LONG_PATH_MINIMUM_LENGTH = 3;

    // Loops, coasters and mountains, by item id.
    static bool IsComplexStunt(std::string_view id);
    // Between which ratios of a path a car may be put down.
    static Vector2 GetSnapRatioOnTrack(const TrackPieceComponent& component, const TrackPath& path);

    // When the game screen is ready; and when it closes.
    void Init();
    void CleanUp();

    // Ghost paths

    bool IsTrackHelperActive() const { return m_IsGhostPathHelperActive; }
    // Only after the tutorial.
    void SetIsTrackHelperActive(bool isActive);
    bool IsGhostPathActive() const { return m_IsGhostPathActive; }
    bool InDeletingProcess() const { return m_InDeletingProcess; }
    // Where the path leads.
    Ref<Gear> GetGear() const { return m_CurrentGearToReach; }

    void OnGearPlacedOnGrid(Ref<Gear> gear);
    void OnGearCollected(Ref<Gear> gear);
    void OnTrainCrashed(Ref<BasicTrain> train);
    void OnReturnButtonFired();
    void OnGameModeSwitch(eGameMode gameMode);
    // Puts back what the path had replaced. `createAnew` lays another one afterwards.
    void DeleteGhostPath(bool createAnew, bool immediately);

    // The hint while a piece is carried

    void CheckForConnectingTrackPieces(Ref<TrackPieceComponent> touched);
    void EndDragGhostStateHint();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    // One tile of the ghost path.
    struct GhostPathUnit
    {
        // The ghost, or a real piece that the path runs along.
        Ref<GridObject> m_GhostGridObject;
        // What stood there before; without an id nothing did.
        std::string m_ReplacedGridObjectId;
        Vector3 m_ReplaceGridObjectPosition, m_ReplacedGridObjectEulerAngle;
        std::vector<Vector3> m_ReplacedGridObjectPositions;
    };

    bool m_IsGhostPathHelperActive = true;
    std::vector<GhostPathUnit> m_GhostPathUnits;
    // The ends through which the path has left each tile.
    std::vector<Ref<TrackAnchor>> m_ChosenAnchors;
    bool m_IsGhostPathActive = false;
    Ref<Gear> m_CurrentGearToReach;
    bool m_InDeletingProcess = false;
    bool m_CreateGhostPathAfterDeletion = false;
    Timer m_DeletionProcessTimer{0.7f};
    std::vector<Ref<TileHighlight>> m_TileHighlights;
};
}
