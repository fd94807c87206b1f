#pragma once

#include "engine/tween/Tween.h"
#include "game/trains/zones/StuntComponent.h"

namespace game
{
class RailsComponent;

// Closes an open end of track. A train that runs into it is sent back, and its cushion gives way a little.
class Bumper : public StuntComponent
{
    ENGINE_CLASS(Bumper, StuntComponent)

public:
    void Initialize() override;

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    void OnTrainHitBumper(Ref<BasicTrain> train);
    void PlayBumperAnimation();
    // Its posts would stick out of a ramp that stands right behind it, and the cushion hangs on that.
    void HideInRamp(Ref<GridObject>);
    void OnRailsRemoved(Ref<RailsComponent>);
    Routine LookAgain();

    Ref<TrackEvent> m_TrackEvent;
    Ref<SceneObject> m_Posts;
    Ref<SceneObject> m_BumperCushion, m_EndPosition;

    Vector3 m_InitialCushionPosition;
    Tween m_BumperAnimation;
};
}
