/*
 * Remembers at most one anchor as the holder of the treasure, and keeps its blockers on until the
 * treasure leaves or moves.
 */
#include "game/grid/pieces/TreasureAnchorComponent.h"

namespace game
{
ENGINE_FIELDS(TreasureAnchorComponent, m_TreasureAnchors)

namespace
{
void SetBlockers(const TreasureAnchor& anchor, bool areOn)
{
    for (const Ref<Collider>& blocker : anchor.m_TreasureBlockers)
        if (blocker)
            blocker->SetEnabled(areOn);
}
}

void TreasureAnchorComponent::OnTreasureAnchored(const TreasureAnchor& anchor)
{
    // Must come first: after the switching on, it would turn the same blockers off again if the
    // anchor had not changed.
    OnTreasureUnanchored();
    m_TreasureAnchorContainingTreasure = anchor;
    SetBlockers(anchor, true);
}

void TreasureAnchorComponent::OnTreasureUnanchored()
{
    if (const auto anchor = std::exchange(m_TreasureAnchorContainingTreasure, {}))
        SetBlockers(*anchor, false);
}

void TreasureAnchorComponent::ShowAllBlockers(bool areShown)
{
    for (const TreasureAnchor& anchor : m_TreasureAnchors)
        SetBlockers(anchor, areShown);
    // Hiding all of them must not open the place that holds the treasure.
    if (m_TreasureAnchorContainingTreasure)
        SetBlockers(*m_TreasureAnchorContainingTreasure, true);
}

void TreasureAnchorComponent::OnGridObjectDestroying()
{
    // Emptied before the event, so a second call raises nothing.
    if (std::exchange(m_TreasureAnchorContainingTreasure, {}))
        m_OnHidingPlaceLost.Raise(this);
}
}
