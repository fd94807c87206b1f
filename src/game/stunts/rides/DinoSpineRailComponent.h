#pragma once

#include "core/time/Timer.h"
#include "game/stunts/rides/SpinRailComponent.h"

namespace game
{
class DinoSpineRailAnimator;

// Rails on a dinosaur's back. Its spines open for trains and close behind the last one.
class DinoSpineRailComponent : public SpinRailComponent
{
    ENGINE_CLASS(DinoSpineRailComponent, SpinRailComponent)

public:
    // Seconds after the last car has come in.
    static constexpr float OPENED_DURATION = 2.5f;

    void OnStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent) override;
    void SetPlayDefaultGridSoundLoop(Ref<BasicTrain>, bool) override {}
    void OpenPath();
    void OnPathOpenedDone() { ClosePath(); }
    void ClosePath();

protected:
    void OnCreate() override;
    void OnFrame() override { m_PathOpenedDuration.Update(); }
    void OnAutoLoaderCompletion() override;

private:
    // Part of what can be seen.
    Ref<DinoSpineRailAnimator> m_SpineAnimator;
    Timer m_PathOpenedDuration;
};
}
