/*
 * Switches on the colliders that belong to the chest's place and switches them off when it leaves.
 * Anchoring first releases the place before, so the blockers of two places are not on together.
 */
#include "ar/TreasureAnchorComponent.h"

namespace game
{
ENGINE_FIELDS(TreasureAnchorComponent, m_TreasureAnchors)

void TreasureAnchorComponent::OnTreasureAnchored(const TreasureAnchor& anchor)
{
    OnTreasureUnanchored();
    m_Blockers = anchor.m_TreasureBlockers;
    for (const Ref<Collider>& blocker : m_Blockers)
        blocker->SetEnabled(true);
}

void TreasureAnchorComponent::OnTreasureUnanchored()
{
    for (const Ref<Collider>& blocker : m_Blockers)
        if (blocker)
            blocker->SetEnabled(false);
    m_Blockers.clear();
}
}
