/*
 * Checks the scale and cell size of a resolution, and writes resolutions and pages as text.
 */
#include "ui/widgets/sprites/AssetResolution.h"

#include <cstdio>

namespace game
{
void AssetResolution::SetScale(float scale)
{
    // Zero, negative values and NaN leave the old scale.
    if (scale > 0)
        m_Scale = scale;
}

void AssetResolution::SetDicingSize(int size)
{
    if (size > 1)
        m_DicingSize = size;
}

std::string AssetResolution::ToString() const
{
    char text[32];
    // 2 gives "@2x", 1.5 gives "@1.5x".
    std::snprintf(text, sizeof(text), "@%gx", double(m_Scale));
    return text;
}

std::string AtlasBuilderResolutionAtlas::ToString() const
{
    char text[64];
    std::snprintf(text, sizeof(text), "%d x %d, %.2f%% of wastage", m_Width, m_Height, double(m_Wastage));
    return text;
}
}
