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

Held<Material> GhostLooks::Ground(eTerrainType type, bool isHighlighted) const
{
    const auto& liquids = isHighlighted ? m_LiquidGhostHighlight : m_LiquidGhost;
    const auto liquid = liquids.find(NameOf(type));
    return liquid == liquids.end() ? Ground(isHighlighted) : liquid->second;
}
}
