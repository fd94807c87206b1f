#pragma once

#include "game/scene/tutorial/BaseDragItemFtuxBehaviour.h"

namespace game
{
class MissingTrackHint;

// A gear falls onto the board, see-through track leads there, and the child fills it with real track. Then the train goes and fetches
// the gear.
class BaseTrackDragFtuxBehaviour : public BaseDragItemFtuxBehaviour
{
    ENGINE_CLASS(BaseTrackDragFtuxBehaviour, BaseDragItemFtuxBehaviour)

public:
    void Initialize() override;
    bool ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate) override;
    // Those that wait for this piece light up.
    void SetGhostTilesHighlight(const std::string& gridObjectId, bool isActivated) const;
    void DestroyAllFtuxGhostTracks();
    // Lays the missing track by itself, a piece a second.
    virtual Routine CompleteGhostPath();

protected:
    void OnFrame() override;
    void EndFtuxBehaviour() override;
    void PlayDemonstration() override;
    void PlayTrayItemHint() override;
    void TryOpenFtuxProgressionPanel() override {}

    // How many gears the steps before have brought.
    virtual int CollectedGears() const { return 0; }
    virtual bool DropsGear() const { return true; }
    // The tray shows track already, and still has to be filled anew.
    virtual bool ShouldTraySelfRefresh() const;
    virtual void OnTracksCompleted();
    virtual void OnGearCollectionDone();
    void LockTabs() const;
    void StartTrains() const;

private:
    void ShowCollectedGears() const;
    Routine SpawnGhostModeGridObjects();
    Ref<GridObject> SpawnGhostModeGridObject(const Global::FTUXData::FtuxTileData& tile) const;
    void OpenTray() const;
    // The first that still waits, in the order in which they lead to the gear. None when all are filled.
    const Global::FTUXData::FtuxTileData* NextTile() const;
    void FillGhost(int tileIndex);
    void ShowMissingTrack() const;

    Ref<MissingTrackHint> m_MissingTrack;
    std::vector<Global::FTUXData::FtuxTileData> m_FtuxTileDatas;
    // By the numbers of their tiles.
    std::map<int, Ref<GridObject>> m_TileIndexToGhostModeGridObjects;
};

class FirstPlaceTrackBehaviour : public BaseTrackDragFtuxBehaviour
{
    ENGINE_CLASS(FirstPlaceTrackBehaviour, BaseTrackDragFtuxBehaviour)

public:
    eBuilderModeFTUXType FtuxType() const override { return eBuilderModeFTUXType::FIRST_PLACE_TRACKS; }

protected:
    // The step before has dropped it, unless the child has been away since.
    bool DropsGear() const override { return !Super::ShouldTraySelfRefresh(); }
    bool ShouldTraySelfRefresh() const override { return false; }
};

class SecondPlaceTrackBehaviour : public BaseTrackDragFtuxBehaviour
{
    ENGINE_CLASS(SecondPlaceTrackBehaviour, BaseTrackDragFtuxBehaviour)

public:
    eBuilderModeFTUXType FtuxType() const override { return eBuilderModeFTUXType::SECOND_PLACE_TRACKS; }

protected:
    int CollectedGears() const override { return 1; }
};

// The third gear opens the bag: another engine comes onto the track.
class ThirdPlaceTrackBehaviour : public BaseTrackDragFtuxBehaviour
{
    ENGINE_CLASS(ThirdPlaceTrackBehaviour, BaseTrackDragFtuxBehaviour)

public:
    eBuilderModeFTUXType FtuxType() const override { return eBuilderModeFTUXType::THIRD_PLACE_TRACKS; }

protected:
    void OnFrame() override;
    int CollectedGears() const override { return 2; }
    void EndFtuxBehaviour() override;
    void OnTracksCompleted() override;
    void OnGearCollectionDone() override;

private:
    void OnTrackCompletedPostVO();
    void SpawnUnlockedTrain();
    void OnNewUnlockedTrainSpawned();
};
}
