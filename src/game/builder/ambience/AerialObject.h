#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "engine/tween/Sequence.h"

namespace game
{
// Something that flies over the board once in a while: it appears, crosses the board on a way that is turned anew each time, and
// vanishes.
class AerialObject : public Component
{
    ENGINE_CLASS(AerialObject, Component)

public:
    void PlaySequence();
    void StopSequence();
    bool IsPlayingSequence() const { return m_AerialSequence.IsPlaying(); }

    // The world that it belongs to.
    const std::string& AssociatedPackName() const { return m_AssociatedPackName; }
    void SetAssociatedPackName(std::string pack) { m_AssociatedPackName = std::move(pack); }

protected:
    void OnCreate() override;
    void OnFrame() override { m_SFXTimer.Update(); }
    void OnDestroy() override;

private:
    // Seconds until its first sound.
    static constexpr float FIRST_SFX_WAIT_TIME = 1;
    // Its animations begin one after the other, so that birds don't flap as one.
    static constexpr float LEAST_ANIMATION_DELAY = 0.1f, MOST_ANIMATION_DELAY = 1.5f;

    // In the child's room there is no edge behind which it could appear: it fades in there.
    bool UsingHighEndIntroOutro() const;
    std::vector<Vector3> AssembleWaypoints() const;
    void SetVisualEffect(bool isOn);
    void ShowMaterial(Ref<Material> material);
    void FadeInRenderers();
    void FadeOutRenderers();
    void OnSequenceCompleted();
    void OnSFXTimerDone();
    Routine DeSyncAnimators();

    Ref<SceneObject> m_BaseContainer, m_AerialObjectTransform;
    // All of its meshes unless some are named.
    std::vector<Ref<Renderer>> m_AerialRenderers;
    std::vector<Ref<ClipPlayer>> m_AerialAnimators;
    std::vector<Ref<SceneObject>> m_Waypoints;
    std::vector<Ref<SceneObject>> m_NormalIntroWaypoints, m_NormalOutroWaypoints, m_HighEndIntroWaypoints, m_HighEndOutroWaypoints;
    // Of the whole flight, in seconds.
    float m_Duration = 15;
    eEase m_EaseType = eEase::LINEAR;
    float m_AppearDisappearDuration = 2.5f;
    bool m_OnlyPlaySFXOnce = false;
    std::vector<Ref<TrailRenderer>> m_TrailRenderers;
    std::vector<Ref<ParticleSystem>> m_ParticleSystems;

    std::string m_AssociatedPackName;
    Tween m_AerialSequence;
    Vector3 m_InitialObjectScale;
    float m_InitialLocalZEulerAngle = 0;
    // All its renderers show one of these.
    Held<Material> m_SharedDiffuseMaterial, m_SharedTransparentMaterial;
    StartedRoutine m_DeSyncAnimatorsRoutine;
    Timer m_SFXTimer;
    float m_SFXWaitTime = 0;
};
}
