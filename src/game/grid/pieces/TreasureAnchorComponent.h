#pragma once

#include "engine/Engine.h"
#include "engine/physics/Collider.h"

namespace game
{
// A place on a toy where a treasure can hide.
struct TreasureAnchor
{
    Ref<SceneObject> m_Anchor;
    // In the way only while the chest is here.
    std::vector<Ref<Collider>> m_TreasureBlockers;
    ENGINE_RECORD(m_Anchor, m_TreasureBlockers)
};

// Stands on toys in which a treasure can hide.
class TreasureAnchorComponent : public Component
{
    ENGINE_CLASS(TreasureAnchorComponent, Component)

public:
    // The toy goes, and a chest is still in it.
    Event<Ref<TreasureAnchorComponent>> m_OnHidingPlaceLost;

    const std::vector<TreasureAnchor>& TreasureAnchors() const { return m_TreasureAnchors; }
    // One of these has the chest now.
    void OnTreasureAnchored(const TreasureAnchor& anchor);
    void OnTreasureUnanchored();
    void OnTreasureFound() { OnTreasureUnanchored(); }
    void OnGridObjectDestroying();
    // Also without a chest, for whoever asks what could be seen from where.
    void ShowAllBlockers(bool areShown);

private:
    std::vector<TreasureAnchor> m_TreasureAnchors;

    std::optional<TreasureAnchor> m_TreasureAnchorContainingTreasure;
};
}
