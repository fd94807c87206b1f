#pragma once

#include "engine/render/ParticleSystem.h"
#include "engine/tween/Tween.h"
#include "game/grid/pieces/TreasureAnchorComponent.h"

namespace game
{
class TreasureHuntController;

// A chest. It hides on a piece of the layout; found, it opens, and a gear comes out.
class Treasure : public Component
{
    ENGINE_CLASS(Treasure, Component)

public:
    void Init(Ref<TreasureHuntController> hunt);

    // Onto a place on a piece; without one it stays where it is.
    void ActivateInBuilderMode(const TreasureAnchor* anchor);
    void Deactivate();
    // It hides somewhere, and can be seen there.
    bool IsActivated() const { return m_CurrentTreasureAnchor && m_Visual->IsActiveSelf(); }
    // Where it hides.
    Ref<SceneObject> GetTreasureAnchor() const { return m_CurrentTreasureAnchor; }
    void SetVisualStatus(bool isVisible, bool playAura);
    void OnFound() { SetAura(false); }

    // Each until it is done.
    Tween Open();
    Tween Close();
    Tween MoveGearOutside();
    void ShowGearInside();
    void HideGear() { m_Gear->SetActive(false); }
    Ref<SceneObject> Gear() const { return m_Gear; }
    Ref<SceneObject> CenterAnchor() const { return m_CenterAnchor; }

private:
    void SetAura(bool isPlaying);

    Ref<SceneObject> m_Visual;
    // Sparkles while it waits.
    Ref<ParticleSystem> m_AuraParticles;
    // The lid, and how it is turned.
    Ref<SceneObject> m_TopTreasure, m_ClosedAnchor, m_OpenedAnchor;
    Ref<SceneObject> m_Gear, m_GearInsideAnchor, m_GearOutsideAnchor;
    Ref<SceneObject> m_PayoffAnchor, m_CenterAnchor;

    Ref<TreasureHuntController> m_TreasureHuntController;
    Ref<ParticleSystem> m_ChestPayoffVFX;
    Ref<SceneObject> m_CurrentTreasureAnchor;
};
}
