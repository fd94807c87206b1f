#pragma once

#include "engine/base/Colour.h"
#include "ui/widgets/sprites/AssetResolution.h"
#include "ui/widgets/sprites/PemboSpriteAtlasData.h"

namespace game
{
// How an atlas is put together. The tool in content/atlases knows those that our atlases use, and refuses the others.
struct PemboSpriteAtlasBuildSettings
{
    enum class eShaderType
    {
        PRE_MULTIPLIED_ALPHA,
        BLEND_ALPHA,
        CUSTOM,
    };
    enum class eTextureCompression
    {
        UNCOMPRESSED,
        REDUCED_16BIT,
        COMPRESSED,
    };
    // Several can be allowed at once.
    enum ePackingAlgorithm
    {
        BEST_AREA_FIT = 1,
        BEST_LONG_SIDE_FIT = 2,
        BEST_SHORT_SIDE_FIT = 4,
        BOTTOM_LEFT_RULE = 8,
    };

    eShaderType ShaderType = eShaderType::BLEND_ALPHA;
    std::string CustomShader;
    bool FixBilinearFiltering = true;
    int BilinearFilteringPassCount = 1;
    float ScaleFactor = 1;
    int PackAlgorithms = BOTTOM_LEFT_RULE;
    bool DiscardPaddedTransparency = true;
    bool UsePVRTC_ExtraPadding = false;
    int PVRTC_ExtraPadding = 9;
    bool UseDicing = false, NormalizeVertices = false;
    int MaxVerticesCount = 2;
    bool DetectIdentical = false;
    float ColorTolerance = 0.02f, AlphaTolerance = 0.05f;
    bool CanCreateMultipleAtlases = true;
    eTextureCompression AtlasCompression = eTextureCompression::UNCOMPRESSED;
    bool UseDithering = false;
    Colour DiscardColor{1, 0, 1, 1}, DiscardColorTolerance{0, 0, 0, 0};
    bool AutoSyncFiles = true, UseDiscardColor = false, UseResolutionInName = true, OverlapVertices = true;
    bool DeleteSourceTextures = false, UseSpriteGroups = false;
    bool IsInitialized = false;
    ENGINE_RECORD(ShaderType, CustomShader, FixBilinearFiltering, BilinearFilteringPassCount, ScaleFactor, PackAlgorithms,
                  DiscardPaddedTransparency, UsePVRTC_ExtraPadding, PVRTC_ExtraPadding, UseDicing, NormalizeVertices, MaxVerticesCount,
                  DetectIdentical, ColorTolerance, AlphaTolerance, CanCreateMultipleAtlases, AtlasCompression, UseDithering, DiscardColor,
                  DiscardColorTolerance, AutoSyncFiles, UseDiscardColor, UseResolutionInName, OverlapVertices, DeleteSourceTextures,
                  UseSpriteGroups, IsInitialized)
};

// A rectangle on the sprite, and the share of its picture that it shows, from the upper left.
struct PemboSpriteAtlasBuilderPart
{
    Vector4 m_Place, m_Share;
    ENGINE_RECORD(m_Place, m_Share)
};

// A picture that goes into an atlas.
struct PemboSpriteAtlasBuilderTextureInfo
{
    PemboSpriteAtlasBuilderTextureInfo() = default;
    explicit PemboSpriteAtlasBuilderTextureInfo(const std::string& texturePath) { SetTexturePath(texturePath); }

    // The sprite is called as the file, without its ending.
    void SetTexturePath(const std::string& path);

    // From the project's folder.
    std::string m_TexturePath;
    std::string m_Name;
    eSpriteAnchor m_Anchor = eSpriteAnchor::MIDDLE_CENTER;
    // Pixels from the lower left corner.
    float m_CustomAnchorX = 0, m_CustomAnchorY = 0;
    // Of pictures that are stretched, in place of an anchor.
    std::vector<PemboSpriteAtlasBuilderPart> m_Parts;
    bool m_OverlapVertices = false;
    // Nothing was seen on it.
    bool m_IsEmpty = false;
    ENGINE_RECORD(m_TexturePath, m_Name, m_Anchor, m_CustomAnchorX, m_CustomAnchorY, m_Parts, m_OverlapVertices, m_IsEmpty)
};

struct PemboSpriteAtlasBuilderTextureListContainer
{
    using Match = std::function<bool(const PemboSpriteAtlasBuilderTextureInfo&)>;

    bool Contains(const std::string& path) const;
    void Add(const std::string& path) { m_TextureInfos.emplace_back(path); }
    // -1 without one.
    int FindIndex(const Match& match) const;
    // The first one.
    void Remove(const Match& match);
    // As people count: Wheel2 before Wheel10. Those without a name come first.
    void SortByName();
    void SetOverlapForAll(bool overlap);

    std::vector<PemboSpriteAtlasBuilderTextureInfo> m_TextureInfos;
    ENGINE_RECORD(m_TextureInfos)
};

// What an atlas is to be made of, kept beside it for the tool that makes it. The game itself only reads what came out.
class PemboSpriteAtlasBuilder : public Component
{
    ENGINE_CLASS(PemboSpriteAtlasBuilder, Component)

public:
    // One resolution at least.
    void Initialize();
    // Documents of earlier tools have the settings beside the pictures.
    void CheckSettingsFormat();

    int NumberOfAtlases() const { return int(m_AtlasTextures.size()); }
    const std::vector<Held<Texture>>& AtlasTextures() const { return m_AtlasTextures; }
    Ref<PemboSpriteAtlasData> AtlasData() const { return m_AtlasData; }
    const PemboSpriteAtlasBuildSettings& Settings() const { return m_Settings; }
    std::vector<AtlasBuilderResolution>& Resolutions() { return m_Resolutions; }
    PemboSpriteAtlasBuilderTextureListContainer& TextureInfoContainer() { return m_TextureInfoContainer; }

protected:
    void OnCreate() override { CheckSettingsFormat(); }

private:
    PemboSpriteAtlasBuilderTextureListContainer m_TextureInfoContainer;
    std::vector<PemboSpriteAtlasBuilderTextureListContainer> m_TextureGroupInfoContainers{{}};
    std::vector<AtlasBuilderResolution> m_Resolutions;
    PemboSpriteAtlasBuildSettings m_Settings;
    // Of the last page that was made. The share that lies idle is in percent.
    int m_FinalAtlasWidth = 0, m_FinalAtlasHeight = 0;
    float m_FinalAtlasWastage = 0;
    Ref<PemboSpriteAtlasData> m_AtlasData;
    std::vector<Held<Material>> m_AtlasMaterials;
    std::vector<Held<Texture>> m_AtlasTextures;

    // The settings as earlier tools stored them.
    using eShaderType = PemboSpriteAtlasBuildSettings::eShaderType;
    using eTextureCompression = PemboSpriteAtlasBuildSettings::eTextureCompression;
    eShaderType m_ShaderType = eShaderType::BLEND_ALPHA;
    std::string m_CustomShader;
    bool m_FixBilinearFiltering = true;
    int m_BilinearFilteringPassCount = 1;
    float m_ScaleFactor = 1;
    int m_PackAlgorithms = PemboSpriteAtlasBuildSettings::BOTTOM_LEFT_RULE;
    bool m_UsePVRTC_ExtraPadding = false;
    int m_PVRTC_ExtraPadding = 9;
    bool m_UseDicing = false, m_NormalizeVertices = false;
    int m_MaxVerticesCount = 2;
    bool m_DetectIdentical = false;
    float m_ColorTolerance = 0.02f, m_AlphaTolerance = 0.05f;
    bool m_CanCreateMultipleAtlases = true;
    eTextureCompression m_AtlasCompression = eTextureCompression::UNCOMPRESSED;
    bool m_AutoSyncFiles = true, m_UseResolutionInName = true;
};
}
