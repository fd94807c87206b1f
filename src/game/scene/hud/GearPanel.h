#pragma once

#include "engine/Engine.h"

namespace game
{
class Bag;
class UIPanel;

// Shows how many gears there are, and carries the surprise bag that they fill.
class GearPanel : public Component
{
    ENGINE_CLASS(GearPanel, Component)

public:
    // The pictures of the gears have shrunk away.
    Event<> m_OnGearsScaledDown;

    virtual void Initialize() {}
    virtual void UpdateIcons() {}
    // Where a gear lands; the first slot is 0.
    virtual Ref<SceneObject> GetGearAnchor(int) { return Owner(); }
    virtual void OnGearAnchored(int) {}
    virtual void StartBagShakeSequence(bool) {}
    virtual void StopBagShakeSequence(bool) {}
    virtual void ScaleDownGears() { m_OnGearsScaledDown.Raise(); }
    virtual void ScaleUpGears() {}
    virtual void SlideIn() {}
    virtual void SlideOut() {}
    virtual void InstantiateBag(bool) {}

    Ref<Bag> GetBag() const { return m_Bag; }
    Ref<UIPanel> Panel() const { return m_Panel; }

protected:
    Ref<Bag> m_Bag;
    Ref<UIPanel> m_Panel;
};
}
