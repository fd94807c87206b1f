#pragma once

#include "engine/tween/Tween.h"
#include "game/trains/zones/StuntComponent.h"

namespace game
{
// Closes an open end of track. A train that runs into it is sent back, and its cushion gives way a little.
class Bumper : public StuntComponent
{
    ENGINE_CLASS(Bumper, StuntComponent)

public:
    void Initialize() override;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void OnTrainHitBumper(Ref<BasicTrain> train);
    void PlayBumperAnimation();
    Ref<GridObject> FindPieceBehind() const;
    bool HasLipBehind() const;

    Ref<TrackEvent> m_TrackEvent;
    Ref<SceneObject> m_Posts;
    Ref<SceneObject> m_BumperCushion, m_EndPosition;

    Ref<GridObject> m_PieceBehind;
    Vector3 m_InitialCushionPosition;
    Tween m_BumperAnimation;
};
}
