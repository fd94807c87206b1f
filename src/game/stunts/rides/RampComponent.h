#pragma once

#include "game/trains/driving/JumpData.h"
#include "game/trains/zones/StuntComponent.h"

namespace game
{
class CustomTrackPath;
class Tile;

// Throws passing trains into the air. A fast one flies further. Each car lands on the track or the ramp that stands where it comes
// down; where there is none, it crashes.
class RampComponent : public StuntComponent
{
    ENGINE_CLASS(RampComponent, StuntComponent)

public:
    using JumpData = game::JumpData;
    using eJumpType = game::eJumpType;

    // Two ramps are in line when the cosine between them is at least this.
    static constexpr float DOT_PRODUCT_ALIGNEMENT_MINIMUM = 0.85f;
    // Between ramps whose lips are closer than this, a car lands level.
    static constexpr float MULTI_TILE_SMALL_JUMP_DISTANCE = 0.8f;
    static constexpr float MULTI_TILE_BIG_JUMP_DISTANCE = 1.8f;
    // From this speed on, it is a big jump.
    static constexpr float BIG_JUMP_SPEED_FACTOR = 1.75f;
    // So far from the end of the flight may a track begin.
    static constexpr float MOST_LANDING_DISTANCE = 1.9f;

    bool IsRamp() const override { return true; }
    bool IsFlight(const TrackPath& path) const override;
    void Initialize() override;
    void OnJumpTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);
    void OnLaunchTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);
    eJumpType GetJumpType(Ref<BasicTrain> train) const;
    std::shared_ptr<JumpData> GetJumpData(eJumpType jumpType) const;
    std::shared_ptr<JumpData> GetJumpToJumpData(Ref<Tile> tile, eJumpType jumpType, Ref<RampComponent> landingRamp,
                                                bool isForcedFlat) const;
    std::shared_ptr<JumpData> GetJumpToTrackJumpData(Ref<Tile> tile, eJumpType jumpType) const;
    std::shared_ptr<JumpData> GetDefaultJumpData(eJumpType jumpType) const;
    void OnTrainEndJump(Ref<BasicTrain> train);
    // Wagons are lost where an engine lands on something difficult.
    void CheckLanding(Ref<BasicTrain> driver, bool hasLandedOnFlat);
    void TriggerTrainCrash(Ref<BasicTrain> train);

protected:
    void OnDestroy() override;

private:
    Ref<CustomTrackPath> FlatPath(eJumpType jumpType) const;
    std::shared_ptr<JumpData> MakePlan(const Tile& tile, Ref<CustomTrackPath> path, Ref<TrackPath> landingPath) const;

    Ref<SceneObject> m_JumpDirection;
    // Where a jump comes down.
    Ref<SceneObject> m_SmallJumpConnector, m_BigJumpConnector;
    Ref<SceneObject> m_RampEdgeAnchor;
    Ref<TrackEvent> m_JumpTrigger, m_LaunchTrigger, m_MidAirTrigger;
    Ref<CustomTrackPath> m_RampPath;
    Ref<CustomTrackPath> m_SmallJumpFlat, m_SmallJumpRamp, m_BigJumpFlat, m_BigJumpRamp;

    // Those in the air.
    std::map<Ref<BasicTrain>, std::shared_ptr<JumpData>> m_TrainDatas;
    std::vector<Ref<CustomTrackPath>> m_JumpPaths;
};
}
