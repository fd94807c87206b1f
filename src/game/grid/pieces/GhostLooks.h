#pragma once

#include "engine/Engine.h"
#include "engine/base/Held.h"
#include "engine/render/Material.h"

#include <map>

namespace game
{
enum class eTerrainType;

// What pieces look like as long as they are missing. Whoever brings these materials says so; until then ghosts look like the real thing.
class GhostLooks
{
public:
    static Ref<GhostLooks> Current();

    Held<Material> Solid(bool isHighlighted) const { return isHighlighted ? m_WorldA_Ghost_Highlight : m_WorldA_Ghost; }
    // Water and other liquids have materials of their own, which are clearer.
    Held<Material> Ground(bool isHighlighted) const { return isHighlighted ? m_WorldB_Ghost_Highlight : m_WorldB_Ghost; }
    Held<Material> Ground(eTerrainType type, bool isHighlighted) const;

    // A booklet's page is a drawing: what is missing there stands white on its blue, and bare ground can hardly be seen. On a board it
    // has the colours of the materials.
    void ShowOnPaper(bool isOnPaper);

    // Solid things, grounds, and grounds that are liquid by the name of their kind ("WATER").
    Held<Material> m_WorldA_Ghost, m_WorldA_Ghost_Highlight, m_WorldB_Ghost, m_WorldB_Ghost_Highlight;
    std::map<std::string, Held<Material>, std::less<>> m_LiquidGhost, m_LiquidGhostHighlight;

protected:
    static void SetCurrent(Ref<GhostLooks> looks);

private:
    // Their colours on the board, kept while they are on paper.
    std::optional<std::pair<Colour, Colour>> m_BoardColours;
};
}
