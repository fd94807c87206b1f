#pragma once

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
    const std::vector<TreasureAnchor>& TreasureAnchors() const { return m_TreasureAnchors; }
    void OnTreasureAnchored(const TreasureAnchor& anchor);
    void OnTreasureUnanchored();
    void OnTreasureFound() { OnTreasureUnanchored(); }
    void OnGridObjectDestroying() { m_Blockers.clear(); }

private:
    std::vector<TreasureAnchor> m_TreasureAnchors;
    // Of the place that has the chest.
    std::vector<Ref<Collider>> m_Blockers;
};
}
