#pragma once

#include "engine/Engine.h"

namespace game
{
class PemboSprite;

// The board with a cup for each gear, and the place of the bag.
class GearPanelContainer : public Component
{
    ENGINE_CLASS(GearPanelContainer, Component)

public:
    static constexpr const char* TEMPLATE_PATH = "Prefabs/UI/GearPanel/GearUIPanel3";

    // So many gears lie there.
    void UpdateGearCount(int count);
    void ResetGearScales();
    // Within a second. Calls at the end.
    void ScaleDownGears(std::function<void()> onDone);
    void ScaleUpGears();

    const std::vector<Ref<SceneObject>>& GearAnchors() const { return m_GearAnchors; }
    Ref<SceneObject> BagAnchor() const { return m_BagAnchor; }
    // Nothing is left to be won.
    Ref<PemboSprite> LockIcon() const { return m_LockSprite; }

protected:
    void OnCreate() override { m_InitialGearScale = m_Gears.front()->LocalScale(); }

private:
    // The first slot first.
    std::vector<Ref<SceneObject>> m_GearAnchors, m_Gears;
    Ref<SceneObject> m_BagAnchor;
    Ref<PemboSprite> m_LockSprite;
    Vector3 m_InitialGearScale{1, 1, 1};
};
}
