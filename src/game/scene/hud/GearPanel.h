#pragma once

#include "engine/Engine.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Tween.h"

namespace game
{
class Bag;
class GearPanelContainer;
class UIPanel;

// Shows how many gears there are, and carries the surprise bag that they fill.
class GearPanel : public Component
{
    ENGINE_CLASS(GearPanel, Component)

public:
    // The pictures of the gears have shrunk away.
    Event<> m_OnGearsScaledDown;

    // Shows what the current layout has collected. It may be called again at any time.
    void Initialize();
    void UpdateIcons();
    // Where a gear lands; the first slot is 0.
    Ref<SceneObject> GetGearAnchor(int index) const;
    void OnGearAnchored(int index);
    // In the tutorial, as long as the first gear is explained. One that shakes already goes on unless it is interrupted.
    void StartBagShakeSequence(bool interruptExistingSequence);
    void StopBagShakeSequence(bool resetBagImmediately);
    void ScaleDownGears();
    void ScaleUpGears();
    void SlideIn();
    void SlideOut();
    // When there is none; or a new one in its place.
    void InstantiateBag(bool destroyPreviousBag);

    Ref<Bag> GetBag() const { return m_Bag; }
    Ref<UIPanel> Panel() const { return m_Panel; }

protected:
    void OnDestroy() override;

private:
    static constexpr const char* BAG_PATH = "Prefabs/UI/Bag";
    static constexpr Vector3 ON_GEAR_ANCHORED_PARTICLE_OFFSET{0, 0, 0.1f};

    static int CollectedGears();
    void ShakeBagOnce();

    Ref<UIPanel> m_Panel;
    // Bursts where a gear lands.
    Ref<ParticleSystem> m_ParticleSystem;
    Ref<SceneObject> m_GearPanelContainerAnchor;

    Ref<GearPanelContainer> m_CurrentGearPanelContainer;
    Ref<Bag> m_Bag;
    // What shakes the bag; empty when nothing does.
    std::vector<Tween> m_SurprisePackFtuxHintSequence;
};
}
