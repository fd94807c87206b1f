/*
 * Shares one set of ghost materials as the current one, and switches its two plain materials
 * between board colours and paper colours. Ground asked for by terrain kind falls back to the
 * general ghost ground.
 */
#include "game/grid/pieces/GhostLooks.h"

#include "game/catalogue/GameEnums.h"

namespace game
{
namespace
{
PerRun<Ref<GhostLooks>> s_Current;
}

Ref<GhostLooks> GhostLooks::Current() { return *s_Current; }
void GhostLooks::SetCurrent(Ref<GhostLooks> looks) { *s_Current = looks; }

void GhostLooks::ShowOnPaper(bool isOnPaper)
{
    constexpr Colour LINES{1, 1, 1, 0.12f};
    // A filled m_BoardColours means that paper is showing, so a repeated call cannot save white as
    // a board colour.
    if (isOnPaper == m_BoardColours.has_value() || !m_WorldA_Ghost || !m_WorldB_Ghost)
        return;
    if (isOnPaper)
        m_BoardColours.emplace(m_WorldA_Ghost->GetColour(), m_WorldB_Ghost->GetColour());
    const auto [piece, ground] = isOnPaper ? std::pair(WHITE, LINES) : *std::exchange(m_BoardColours, std::nullopt);
    m_WorldA_Ghost->SetColour(piece);
    m_WorldB_Ghost->SetColour(ground);
}

Held<Material> GhostLooks::Ground(eTerrainType type, bool isHighlighted) const
{
    const auto& liquids = isHighlighted ? m_LiquidGhostHighlight : m_LiquidGhost;
    const auto liquid = liquids.find(NameOf(type));
    return liquid == liquids.end() ? Ground(isHighlighted) : liquid->second;
}
}
