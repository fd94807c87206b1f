#pragma once

#include "core/time/Timer.h"
#include "engine/tween/Tween.h"
#include "ui/loading/LoadingScreen.h"

namespace game
{
// A little planet that turns in the night, and a train that puffs around it.
class RailtotsLoadingScreen : public LoadingScreen
{
    ENGINE_CLASS(RailtotsLoadingScreen, LoadingScreen)

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;

    void OnShowSequenceStarted() override;
    void OnHidingSequenceStarted() override;
    void OnShown() override;

private:
    void StopLoadingSequences();
    void Puff();

    Ref<SceneObject> m_LoadingPlanetTransform, m_LoadingTrainTransform;
    // They are used in turn.
    std::vector<Ref<SceneObject>> m_TrainSmokeSprites;
    Ref<SceneObject> m_TrainSmokeStartAnchor, m_TrainSmokeTargetAnchor;

    std::size_t m_CurrentSmokeIndex = 0;
    Timer m_TrainSmokeTimer;
    // Weak devices show it for a while before they begin to load.
    Timer m_CallBaseOnShownTimer;
    std::vector<Tween> m_LoadingSequences;
};
}
