#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/physics/Collider.h"
#include "game/track/VehicleBase.h"
#include "game/trains/driving/Convoy.h"
#include "game/trains/driving/JumpData.h"
#include "game/trains/driving/StuckCheck.h"
#include "game/trains/driving/TrainBoosts.h"
#include "game/trains/driving/TrainSpeed.h"
#include "game/trains/driving/TrainState.h"
#include "game/trains/driving/TrainTurn.h"
#include "game/trains/driving/TrainWreck.h"

namespace game
{
class Board;
class GridObjectComponent;
class GridObjectVehicle;
class PhysicsComponent;
class Tile;
class TrackPieceComponent;
class TrainAnimationController;
class TrainBuilder;
class TrainController;
class TrainCoupler;
class TrainEventHandler;
class TrainVFXController;
class TrainWheelsAnimationController;
enum class eTrainAnimationId;

// One car, an engine or a wagon. Coupled cars form a convoy of up to four. The first of them drives: it alone is moved from
// outside, and takes the others along.
//
// Its speed, its boosts, how it turns back and what is left of it after a crash are parts of their own, at the end of this page. The rest
// stands in several files: BasicTrain.cpp has its life and its moves, BasicTrain.Convoy.cpp who is coupled to whom, BasicTrain.OnTrack.cpp
// how it gets on and off the track, BasicTrain.Mishaps.cpp crashes, BasicTrain.Stunts.cpp what events along the track make it do.
class BasicTrain : public VehicleBase
{
    ENGINE_CLASS(BasicTrain, VehicleBase)

public:
    static constexpr int MAXIMUM_CONVOY_LENGHT = 4;

    // The name of a member of eEngineId or eWagonId.
    virtual const std::string& TrainId() const { return m_TrainId; }
    virtual void SetTrainId(const std::string& trainId) { m_TrainId = trainId; }
    // Those of its own layout; none while it belongs to none.
    Ref<Board> GetBoard() const;
    Ref<TrainController> GetController() const;

    Ref<GridObjectVehicle> GetGridObject() const { return m_GridObject; }
    // Everything that happens to the car passes through it.
    Ref<TrainEventHandler> GetTrainEventHandler() const { return m_TrainEventHandler; }
    Ref<PhysicsComponent> PhysicComponent() const { return m_PhysicComponent; }
    Ref<TrainVFXController> GetTrainVFXController() const { return m_TrainVFXController; }
    Ref<TrainAnimationController> GetTrainAnimationController() const { return m_TrainAnimationController; }
    Ref<TrainCoupler> FrontTrainCoupler() const { return m_FrontTrainCoupler; }
    Ref<TrainCoupler> RearTrainCoupler() const { return m_RearTrainCoupler; }

    eTrainState CurrentState() const { return m_CurrentTrainState; }
    eActionType CurrentActionType() const { return m_CurrentActionType; }
    // With the cars behind it when it is passed on.
    virtual void SetState(eTrainState state, bool propagate);

    // Moving

    bool MoveBy(float distance) override;
    // In a stunt: as fast as before, whatever the lever says, but not into whoever is before it.
    bool MoveWithLastCorrectSpeed(float room);
    bool ForceMoveByWithNoSpeedFactor(float distance);
    bool TrainIsMoving() const { return m_TrainIsMoving; }
    // Whether its place has changed since the last frame.
    bool HasTrainPhysicallyMoved() const { return m_HasTrainPhysicallyMoved; }

    // Units a second before all factors.
    float CurrentSpeed() const { return m_Speed.Given(); }
    // 0 to 2.25. Engines and boosts add to it, toys in the way slow it down.
    float CurrentSpeedFactor() const { return m_Speed.Factor(); }
    void UpdateSpeedFactor();
    virtual void SetToyCollisionSpeed(int toyCount);
    // What the track asks for, within so many seconds.
    void OnSpeedEventTriggered(float factor, float seconds) { m_Speed.ChangeOnTrack(factor, seconds); }
    virtual void AddBooster(eTrainVFXType effect) { m_Boosts.AddBooster(effect); }
    // The whole train stands for so many seconds, or until it is released for the same reason or taken away. In a stunt it comes to its
    // end first.
    void Hold(std::string_view reason, float seconds = TrainSpeed::FOREVER) { m_Speed.Hold(reason, seconds); }
    void Release(std::string_view reason) { m_Speed.Release(reason); }
    bool IsHeld();
    // Without rolling on.
    void StopAtOnce() { m_Speed.Stop(); }

    // Convoy

    bool IsDriver() const { return m_IsDriver; }
    Ref<BasicTrain> GetFrontTrain();
    Ref<BasicTrain> GetLastTrain();
    // From the first to the last.
    Convoy GetAllTrains();
    int GetTrainLength() { return int(GetAllTrains().size()); }
    // From coupler to coupler, of this car and of its convoy.
    float Length() const { return m_Length; }
    float TotalLength() { return m_Length * float(GetTrainLength()); }
    bool HasEngines() { return GetFrontTrain()->m_NbEngines > 0; }
    void UpdateDriverStatus();
    // After every change of couplings.
    void UpdateTrainStatus();

    bool CanAttachTrain();
    // Behind this one.
    void AttachTrain(Ref<BasicTrain> other);
    // One that a station hands out, at the end of the convoy, if there is room.
    virtual void AttachStationWagon(Ref<BasicTrain> wagon, Ref<GridObjectComponent> station);
    void DetachRearTrain();
    void DetachFromFrontTrain();
    void DetachFromTrain();

    // How far it runs behind another car along the track. None when they are on tracks that don't meet.
    std::optional<float> DistanceBehind(const BasicTrain& leader) const;
    // False when the other car is off the track.
    bool PlaceBehind(const BasicTrain& leader, float distance);
    // Puts every car right behind the one before it.
    void RefreshWholeTrain();
    // As soon as this car, the last, is well on its new path.
    void SetDoTrainRefresh(bool doRefresh) { m_DoTrainRefresh = doRefresh; }

    // On and off the track

    // The callback runs when the piece has no path for it.
    void AttachVehicleToTrack(Ref<TrackPieceComponent> piece, const std::function<void()>& onNoPath = {});
    // Back onto whatever track lies under it, or it crashes.
    virtual void TryAttachToTrack();
    virtual void DetachFromTrackPath();
    // In the child's hand, in a crash, or to turn around. Add handlers with AddOnce.
    Event<Ref<BasicTrain>> m_OnTakenOffTrack;
    // One that has lost its path finds it again.
    void RefreshCurrentTrack();
    // Called once, when the path leads no further.
    void SetOnArrivedAtPathEnd(std::function<void(Ref<BasicTrain>)> callback) { m_OnArrivedAtPathEnd = std::move(callback); }
    // The one that a flight leads a pulled car to.
    void SetLandingPath(Ref<TrackPath> path) { m_LandingPath = path; }

    // That of the first car.
    virtual Ref<Tile> GetCurrentTile();
    // Where the train comes next, for whoever wants to be ready there. None at the edge of the board.
    virtual Ref<Tile> GetNextTile();
    // Under this very car.
    Ref<Tile> TileBelow() const;
    virtual std::vector<Ref<TrackPath>> GetAllTrackPathsReachableFromCurrentTrackPath();
    // The one that it stands on, also while it turns around above it.
    Ref<TrackPath> PathBelow() const { return m_CurrentTrainState == eTrainState::TURN ? m_LastValidPath : CurrentTrackPath(); }
    // What layouts store: a place and an angle on the board, wherever that stands itself.
    Vector3 LastSavablePosition() const { return m_LastSavablePosition; }
    float LastSavableEulerRotation() const { return m_LastSavableEulerRotation; }
    void UpdateLastSavableCoordinates();

    // Mishaps

    // The track goes from under it.
    void LoseTrack();
    // In place of what has gone there lies a new piece with the same way. False when there is none.
    bool StayOnNewTrack();
    void CrashTrain();
    virtual void CrashChildren();
    // It lies beside the track for a while and is gone, unless the child takes it.
    void DisappearSoon();
    // One that has crashed, or fell with its track. It is nobody's companion any more.
    bool IsWreck() const { return m_Wreck.Exists(); }
    // With a hop and a spin, the whole convoy. The trigger is the news that made it turn.
    virtual void TurnAround(const std::string& trigger) { m_Turn.Begin(trigger); }
    // The whole convoy, at once.
    virtual void Instant180();

    // Stunts and looks

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;
    virtual void Jump(std::shared_ptr<const JumpData> plan);
    virtual void OnJumpLanding();
    virtual void OnTrainEventStartVFX(eTrainVFXType effect) { Switch({effect}, true); }
    virtual void OnTrainEventEndVFX(eTrainVFXType effect) { Switch({effect}, false); }
    virtual void DeactivateAllVFX();
    virtual void PlayDrivingAnimation();
    // It is only to be looked at, and holds still.
    void DisableAnimationsAndContainer();

    // After the train controller has moved all, before the cameras.
    static constexpr int LATE_ORDER = -10;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroy() override;

    Ref<TrackPath> GetNextTrackPath() override;
    Ref<TrackPath> PreviewNextTrackPath(Ref<TrackPath> path, Vector3 exit) const override;
    virtual void OnJumpStart();
    virtual void OnGrindStart(const std::string& grindName);
    // It goes with the car.
    void PlaySoundBelow(std::string_view name);

    std::string m_TrainId;
    Ref<GridObjectVehicle> m_GridObject;
    Ref<TrainBuilder> m_TrainBuilder;
    // Of the convoy. Only the driver counts them.
    int m_NbEngines = 0;

private:
    // Moving
    bool Move(float way);
    void ReportMovement(bool hasMoved);
    void ArriveAtPathEnd(Ref<TrackPath> path);

    // Convoy
    Ref<BasicTrain> FrontTrain() const;
    Ref<BasicTrain> RearTrain() const;
    // The last car leads from now on.
    void ReverseConvoy(const Convoy& cars);
    void SwapCouplersAttach();
    void HandleTrainRefresh();

    // On the track
    void EnterTrack(Ref<TrackPath> path, float ratio);
    bool ReturnToLastPath();

    // Crashes
    void StopAll();
    void CrashBesideTrack();
    void FallOff();
    void PlayCrashSound(Ref<Tile> tile);

    // Stunts and looks
    void StartAction(eActionType type);
    void EndAction();
    Routine Grind(std::string grindName);
    void StopGrindAnim();
    void PassStation(const sNotification& news);
    void Switch(std::initializer_list<eTrainVFXType> effects, bool isOn);
    void SwitchInConvoy(std::initializer_list<eTrainVFXType> effects, bool isOn);
    void Animate(eTrainAnimationId id);
    // Of the whole convoy, never 0.
    float AnimationSpeed();

    Ref<TrainWheelsAnimationController> m_TrainWheelsController;
    Ref<TrainAnimationController> m_TrainAnimationController;
    Ref<TrainEventHandler> m_TrainEventHandler;
    Ref<PhysicsComponent> m_PhysicComponent;
    Ref<TrainVFXController> m_TrainVFXController;
    Ref<BoxCollider> m_TrainCollider;
    Ref<TrainCoupler> m_FrontTrainCoupler, m_RearTrainCoupler;
    Ref<AudioClip> m_WaterCrashClip, m_LavaCrashClip;
    std::vector<Ref<AudioClip>> m_DefaultCrashClips;

    eTrainState m_CurrentTrainState = eTrainState::NONE;
    eActionType m_CurrentActionType = eActionType::NONE;
    bool m_IsDriver = false;
    float m_Length = 0;
    bool m_DoTrainRefresh = false;
    bool m_TrainIsMoving = false;
    bool m_HasTrainPhysicallyMoved = false;
    Vector3 m_PreviousTrainPosition;
    Vector3 m_LastSavablePosition;
    float m_LastSavableEulerRotation = 0;
    std::function<void(Ref<BasicTrain>)> m_OnArrivedAtPathEnd;
    // The path to come back to after a turn.
    Ref<TrackPath> m_LastValidPath;
    Ref<TrackPath> m_LandingPath;

    // That of the first car moves the train.
    TrainSpeed m_Speed;
    TrainBoosts m_Boosts{*this};
    TrainTurn m_Turn{*this};
    TrainWreck m_Wreck;
    StuckCheck m_StuckCheck;
    friend TrainBoosts;
    friend TrainTurn;
};
}
