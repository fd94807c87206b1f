#pragma once

#include "engine/render/MeshRenderer.h"
#include "game/grid/pieces/GridObject.h"

namespace game
{
class BasicTrain;
class TrackPieceComponent;
class TrainBuilder;

// An engine or a wagon as something that is carried around and put on the track. It stands on track only; at most three engines
// are on the board.
class GridObjectVehicle : public GridObject
{
    ENGINE_CLASS(GridObjectVehicle, GridObject)

public:
    // How much it grows under a finger.
    static constexpr float DEFAULT_TRAIN_SCALE = 1.5f;
    static constexpr float IPHONE_TRAIN_SCALE = 2;

    Ref<BasicTrain> Train() const { return m_Vehicle; }
    // With its chassis and wheels, which come a moment later than the rest.
    std::vector<Ref<MeshRenderer>> TrainRenderer() const { return Owner()->GetAllBelow<MeshRenderer>(true); }
    bool HasTrainPhysicallyMoved() const;

    // Gives it the looks of this engine, such as "CHUFFO_CLASSIC", or wagon.
    void InitializeTrain(const std::string& trainId);
    void SnapVehicleToNearestTrack();
    // Puts an engine on a piece of track of the current board; on any when none is given. Without track there is none to stand on: none
    // is made.
    static Ref<GridObjectVehicle> SpawnNewTrainOnGrid(const std::string& trainId, Ref<TrackPieceComponent> place = {});

    // One to look at, by its id, such as "CHUFFO_HERO". It stands on the layer "UI". None when it can't be made.
    static Ref<GridObjectVehicle> SpawnTrain(const std::string& trainId);

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;
    void ScaleUpOnTouch() override;
    // To where it last drove, out of whatever stunt or turn it is in.
    bool GoHome() override;
    bool IsPlaceFree() const override { return true; }
    bool SnapToGrid(bool force, bool consideredAsPreplaced) override;
    void SendTelemetryEventItemUsed(bool consideredAsPreplaced) override;
    void DestroyGridObject() override;

protected:
    bool CanBeCarried() const override;
    void OnHeld() override;
    void CelebrateLanding() override;

private:
    void TakeOffTrack();
    // Whoever has lifted it has had a change of mind.
    bool IsBackWhereItWas() const;
    // The way in which it last drove.
    void LookAsBefore();

    Ref<BasicTrain> m_Vehicle;
    Ref<TrainBuilder> m_TrainBuilder;
    // This touch has lifted it off the track.
    bool m_HandledTouchMoved = false;
};
}
