#pragma once

#include "engine/Engine.h"

namespace game
{
// A screen that pictures are made for.
struct AssetResolution
{
    static constexpr int DEFAULT_TEXTURE_MAXIMUM_SIZE = 1024, DEFAULT_DICING_SIZE = 64;

    // 1 has 132 dots per inch. Nothing is that small that it has none.
    void SetScale(float scale);
    // Pixels of the cells into which pictures may be cut.
    void SetDicingSize(int size);
    std::string ToString() const;

    // The sharpest comes first.
    bool operator<(const AssetResolution& other) const { return m_Scale > other.m_Scale; }
    bool operator==(const AssetResolution& other) const { return m_Scale == other.m_Scale; }

    float m_Scale = 1;
    // The longest side of a page, in pixels.
    int m_MaxAtlasSize = DEFAULT_TEXTURE_MAXIMUM_SIZE;
    int m_DicingSize = DEFAULT_DICING_SIZE;
    // Whether it is made at all.
    bool m_IsEnabled = true;
};

// A page that was made.
struct AtlasBuilderResolutionAtlas
{
    // "1024 x 512, 12.50% of wastage"
    std::string ToString() const;

    float m_Wastage = 0;
    int m_Width = 0, m_Height = 0;
    ENGINE_RECORD(m_Wastage, m_Width, m_Height)
};

// One of the resolutions of an atlas, with what came out the last time.
struct AtlasBuilderResolution : AssetResolution
{
    // 0 as long as nobody knows.
    float Reuse() const { return std::isnan(m_Reuse) ? 0 : m_Reuse; }

    std::vector<AtlasBuilderResolutionAtlas> m_Atlases;
    float m_Reuse = 0;
    std::vector<std::string> m_Textures;
    std::vector<std::vector<std::string>> m_TextureGroups;
    ENGINE_RECORD(m_Scale, m_MaxAtlasSize, m_DicingSize, m_IsEnabled, m_Atlases, m_Reuse, m_Textures, m_TextureGroups)
};
}
