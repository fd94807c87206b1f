/*
 * Walks the resolutions from the last to the first, coarse to sharp, and climbs while the screen
 * can use more.
 */
#include "ui/widgets/sprites/PemboSpriteAtlasData.h"

namespace game
{
ENGINE_FIELDS(PemboSpriteAtlasData, m_AtlasName, m_CreatedVersion, m_GeneratedVersion, m_Sprites, m_Resolutions, m_SpriteDataList)

const SpriteData* PemboSpriteAtlasData::Find(const std::string& name, float screenScale) const
{
    const SpriteData* best = nullptr;
    for (auto resolution = m_Resolutions.rbegin(); resolution != m_Resolutions.rend(); ++resolution)
    {
        const auto found = resolution->m_SpriteDataList.find(name);
        if (found == resolution->m_SpriteDataList.end() || found->second.material.empty())
            continue;
        // With scales 4, 2 and 1 and a screen of 3, it keeps 2 and stops at 4.
        if (best && screenScale < resolution->m_Scale)
            break;
        best = &found->second;
    }
    return best;
}
}
