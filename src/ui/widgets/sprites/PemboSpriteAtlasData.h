#pragma once

#include "engine/Engine.h"
#include "engine/render/Material.h"
#include "engine/resources/Bundle.h"

namespace game
{
// The point of a picture that lies at its sprite's middle.
enum class eSpriteAnchor
{
    TOP_LEFT,
    TOP_CENTER,
    TOP_RIGHT,
    MIDDLE_LEFT,
    MIDDLE_CENTER,
    MIDDLE_RIGHT,
    BOTTOM_LEFT,
    BOTTOM_CENTER,
    BOTTOM_RIGHT,
    CUSTOM,
};

// One picture as it lies on a page of an atlas. Its corners have their final places, in units of the sprite's object.
struct SpriteData
{
    std::vector<Vector3> vertices;
    std::vector<Vector2> uvs;
    std::vector<std::uint32_t> indices{0, 3, 1, 2, 3, 0};
    // Path of the page's material. Empty where this resolution lacks the picture.
    std::string material;
    // What it was made from, and which point of that is the middle.
    std::string sourceTextureGUID;
    eSpriteAnchor anchor = eSpriteAnchor::TOP_LEFT;
    ENGINE_RECORD(vertices, uvs, indices, material, sourceTextureGUID, anchor)
};

// The same in atlases of earlier tools, which knew one resolution only. They can be read, but are not drawn until they are made anew.
struct LegacySpriteData
{
    std::string name;
    std::vector<Vector3> vertices;
    std::vector<Vector2> uvs;
    std::vector<std::uint32_t> indices{0, 3, 1, 2, 3, 0};
    Held<Material> material;
    std::string sourceTextureGUID;
    ENGINE_RECORD(name, vertices, uvs, indices, material, sourceTextureGUID)
};

struct AtlasDataResolution
{
    // The screen that it is made for: 1 has 132 dots per inch.
    float m_Scale = 1;
    std::map<std::string, SpriteData> m_SpriteDataList;
    ENGINE_RECORD(m_Scale, m_SpriteDataList)
};

// A set of pictures by name, made by the scripts in content/atlases. Those of the tray are named like the pieces that they show.
class PemboSpriteAtlasData : public Component
{
    ENGINE_CLASS(PemboSpriteAtlasData, Component)

public:
    const std::string& AtlasName() const { return m_AtlasName; }
    // A picture's index is its place in here.
    const std::vector<std::string>& Sprites() const { return m_Sprites; }
    bool Has(std::string_view name) const { return std::ranges::find(m_Sprites, name) != m_Sprites.end(); }

    // The sharpest that a screen of this scale shows; of those that are too sharp for it, the least. None when there is none.
    const SpriteData* Find(const std::string& name, float screenScale) const;

    // Where the materials of its pages are. None for packaged ones.
    Ref<Bundle> SourceBundle() const { return m_SourceBundle; }
    void SetSourceBundle(Ref<Bundle> bundle) { m_SourceBundle = bundle; }

    // Of the tool that made it at first. Empty in the earliest ones.
    const std::string& CreatedVersion() const { return m_CreatedVersion; }
    const std::vector<LegacySpriteData>& LegacySpriteDataList() const { return m_SpriteDataList; }

private:
    std::string m_AtlasName;
    std::string m_CreatedVersion, m_GeneratedVersion;
    std::vector<std::string> m_Sprites;
    // The sharpest first. The last one is complete.
    std::vector<AtlasDataResolution> m_Resolutions;
    std::vector<LegacySpriteData> m_SpriteDataList;

    Ref<Bundle> m_SourceBundle;
};
}
