#pragma once

#include "engine/render/ParticleSystem.h"
#include "engine/tween/Sequence.h"
#include "ui/loading/Benchmark.h"

namespace game
{
class BezierPath;
class BuilderMode;
class UIButton;

// Deletes a layout, for who really means it: while the bomb is held its wick burns down, the layout trembles and sinks into the
// table. Let go in time, and everything pops up again.
class BombDeletionBehaviour : public Component
{
    ENGINE_CLASS(BombDeletionBehaviour, Component)

public:
    // So long it must be held.
    static constexpr float DESTRUCTION_DURATION = 3;

    // The wick has burnt down; somebody holds the bomb; nobody does any more.
    std::function<void()> m_OnDeletionTriggered, m_OnDeletionTimerStarted, m_OnDeletionTimerCancelled;

    void Initialize();
    // The layout that it would delete.
    void AssignBuilderMode(const std::string& builderModeId);
    void RemoveGridTransform();
    void ResetBombWick();

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    // By then all pieces have sunk into the table.
    static constexpr float MAX_SCALE_DURATION = 1.98f;
    // The noise of the wick gives way to that of the bang, which takes some time to build up.
    static constexpr float EXPLOSION_SOUND_TIME = 2.25f;
    // So many times faster the wick grows back.
    static constexpr float RETURN_TO_NORMAL_FACTOR = 5;
    static constexpr float BOMB_WICK_ANIMATION_DURATION = 0.15f;
    // In tiles.
    static constexpr Vector3 GRID_SHAKE_INTENSITY{0.15f, 0, 0.15f}, GRID_SHAKE_INTENSITY_LOW_END{0.08f, 0, 0.08f};
    static constexpr Vector3 BOMB_VISUALS_OFF_SCALE{0, 1, 1}, BOMB_VISUALS_COIL_SCALE{1.3f, 0.5f, 1};

    void OnButtonDown();
    void OnButtonUp();
    void Count();
    void Explode();
    void SetGridTransform(Ref<SceneObject> gridTransform);
    Ref<BuilderMode> Layout() const;

    void ShowBombWick();
    void CoilBackWick();
    void HideWick();
    void MoveBombWick();
    void UpdateGridContainerShake();
    void UpdateGridObjectsScale();
    std::array<Ref<ParticleSystem>, 4> Particles() const;

    Ref<UIButton> m_BombButton;
    Ref<SceneObject> m_BombWickContainer, m_PathObject, m_BombWickVisualContainer;
    Ref<BezierPath> m_BezierPath;
    Ref<Renderer> m_VisualRenderer;
    Ref<ParticleSystem> m_SparklesParticleSystem, m_SparksParticleSystem, m_SmokeParticleSystem, m_ChuncksPaticleSystem;
    Ref<ParticleSystem> m_Bang;

    float m_ButtonDownTime = 0;
    bool m_StartCounting = false, m_ButtonDown = false, m_CoilingBack = false, m_SetExplodeSFXPlayed = false;
    Tween m_GridShakeTweener, m_WickTween;
    Ref<SceneObject> m_GridContainer;
    Vector3 m_GridInitialLocalPosition;
    std::string m_BuilderModeId;
    Benchmark::eBenchmarkQuality m_Quality = Benchmark::eBenchmarkQuality::LOW;
};
}
