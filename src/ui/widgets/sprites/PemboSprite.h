#pragma once

#include "engine/render/MeshRenderer.h"
#include "ui/widgets/sprites/PemboSpriteAtlasData.h"

namespace game
{
// A picture on the 3D screens: one of an atlas, shown by name. It stands on its object as a mesh of its own, so that it can
// be tinted and fade.
class PemboSprite : public Component
{
    ENGINE_CLASS(PemboSprite, Component)

public:
    static constexpr float DEFAULT_DPI = 132;

    // How sharp the pictures are that the screen can show. Another one counts at once for all that are there; nobody but tests sets it.
    static float ScreenScale();
    static void SetScreenScale(float scale);

    Ref<PemboSpriteAtlasData> AtlasData() const { return m_AtlasData; }
    void SetAtlasData(Ref<PemboSpriteAtlasData> atlas);

    const std::string& CurrentSprite() const { return m_CurrentSprite; }
    void SetCurrentSprite(const std::string& name);
    // By its place in the atlas. One that the atlas doesn't have changes nothing.
    int SpriteId() const { return GetSpriteIdFromName(m_CurrentSprite); }
    void SetSpriteId(int id);
    // The first of the atlas when there is none of this name.
    virtual void SwitchSprite(const std::string& name);
    // 0 for one that the atlas lacks.
    int GetSpriteIdFromName(std::string_view name) const;

    // Shows nothing else until one of its pictures is chosen. They come from where the atlas has them.
    virtual void SwitchCollection(Ref<PemboSpriteAtlasData> atlas);
    void SwitchCollectionAndSprite(Ref<PemboSpriteAtlasData> atlas, int id);
    void SwitchCollectionAndSprite(Ref<PemboSpriteAtlasData> atlas, const std::string& name);

    Colour Color() const { return m_Color; }
    void SetColor(Colour colour);
    float Alpha() const { return m_Color.a; }
    void SetAlpha(float alpha) { SetColor(m_Color.WithAlpha(alpha)); }

    // In which the materials of its pictures are looked for. Without one, those of the atlas's own bundle are taken, or packaged ones.
    Ref<Bundle> SourceBundle() const { return m_SourceBundle; }
    void SetSourceBundle(Ref<Bundle> bundle) { m_SourceBundle = bundle; }

    // Forgets the atlas. Its pages leave the card as soon as nobody else shows them.
    virtual void Unload();

    // Its atlas page will be shown soon. Works for one in a template, too.
    void Expect() const { ExpectPage(m_AtlasData, m_CurrentSprite); }

    // A screen may give it a material of its own, greyed or shining. That one stays, and takes the atlas page of each new picture.
    Ref<MeshRenderer> GetMeshRenderer();

protected:
    void OnCreate() override { Build(); }
    void OnDestroy() override { m_Mesh = {}; }
    void ExpectPage(Ref<PemboSpriteAtlasData> atlas, const std::string& name) const;

private:
    // Scenes of earlier tools tell pictures by their place in the atlas. Until that has a name, nothing is shown.
    void CheckStoredForm();
    void Build();
    Ref<Material> GetMaterial(const PemboSpriteAtlasData& atlas, const std::string& path) const;
    void UpdateMaterial(Ref<Material> page);

    Ref<PemboSpriteAtlasData> m_AtlasData;
    std::string m_CurrentSprite;
    Colour m_Color = WHITE;
    // Earlier. -1 once it is told by name.
    int m_SpriteId = -1;

    Ref<Bundle> m_SourceBundle;
    Ref<MeshRenderer> m_MeshRenderer;
    Held<Mesh> m_Mesh;
    // That of the atlas page.
    Ref<Material> m_CurrentMaterial;
};
}
