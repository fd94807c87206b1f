/*
 * Builds a mesh for one picture of an atlas and shows it on a MeshRenderer with the material of
 * its page. A new atlas, name or screen scale leads to Build, which finds the picture's data,
 * fills the mesh and passes the material to UpdateMaterial. Choosing by number or through
 * SwitchSprite ends in SetCurrentSprite, so the name is what counts. SwitchCollection alone builds
 * nothing: a picture has to be chosen after it.
 */
#include "ui/widgets/sprites/PemboSprite.h"

#include "engine/render/Screen.h"

namespace game
{
ENGINE_FIELDS(PemboSprite, m_AtlasData, m_CurrentSprite, m_Color, m_SpriteId)

namespace
{
PerRun<float> s_CustomScreenScale([] { return 0.0f; });
}

// Without a custom scale, a screen of 264 dots per inch gives 2.
float PemboSprite::ScreenScale() { return *s_CustomScreenScale > 0 ? *s_CustomScreenScale : Screen::DOTS_PER_INCH / DEFAULT_DPI; }

void PemboSprite::SetScreenScale(float scale)
{
    // 0 stands for no custom scale, so neither it nor anything less is taken.
    if (scale <= 0 || scale == *s_CustomScreenScale)
        return;
    *s_CustomScreenScale = scale;
    for (const Ref<PemboSprite>& sprite : World::Current().FindAll<PemboSprite>())
        sprite->Build();
}

// Which picture

void PemboSprite::SetAtlasData(Ref<PemboSpriteAtlasData> atlas)
{
    if (m_AtlasData == atlas)
        return;
    m_AtlasData = atlas;
    Build();
}

void PemboSprite::SetCurrentSprite(const std::string& name)
{
    if (m_CurrentSprite == name)
        return;
    m_CurrentSprite = name;
    Build();
}

int PemboSprite::GetSpriteIdFromName(std::string_view name) const
{
    if (!m_AtlasData)
        return 0;
    const auto& names = m_AtlasData->Sprites();
    const auto found = std::ranges::find(names, name);
    return found == names.end() ? 0 : int(found - names.begin());
}

void PemboSprite::SetSpriteId(int id)
{
    if (m_AtlasData && id >= 0 && id < int(m_AtlasData->Sprites().size()))
        SetCurrentSprite(m_AtlasData->Sprites()[id]);
}

void PemboSprite::SwitchSprite(const std::string& name) { SetSpriteId(GetSpriteIdFromName(name)); }

void PemboSprite::SwitchCollection(Ref<PemboSpriteAtlasData> atlas)
{
    m_SourceBundle = atlas ? atlas->SourceBundle() : nullptr;
    if (m_AtlasData == atlas)
        return;
    m_AtlasData = atlas;
    // An empty name makes SetCurrentSprite build even if the new atlas has a picture of the same
    // name as the old one.
    m_CurrentSprite.clear();
    m_SpriteId = -1;
}

void PemboSprite::SwitchCollectionAndSprite(Ref<PemboSpriteAtlasData> atlas, int id)
{
    SwitchCollection(atlas);
    SetSpriteId(id);
}

void PemboSprite::SwitchCollectionAndSprite(Ref<PemboSpriteAtlasData> atlas, const std::string& name)
{
    SwitchCollection(atlas);
    SwitchSprite(name);
}

void PemboSprite::Unload()
{
    m_AtlasData = {};
    m_CurrentMaterial = {};
    // Without this check, GetMeshRenderer could add a renderer to an object on which nothing was
    // built.
    if (m_Mesh)
        GetMeshRenderer()->SetSharedMaterial({});
}

// How it is shown

Ref<MeshRenderer> PemboSprite::GetMeshRenderer()
{
    if (!m_MeshRenderer)
        m_MeshRenderer = Owner()->GetOrAdd<MeshRenderer>();
    return m_MeshRenderer;
}

void PemboSprite::CheckStoredForm()
{
    // Needs m_AtlasData, which Build checks. The number gives way to a name only if it is in range
    // and the atlas has a created version; otherwise it stays, and Build stops.
    if (m_SpriteId >= 0 && m_SpriteId < int(m_AtlasData->Sprites().size()) && !m_AtlasData->CreatedVersion().empty())
        m_CurrentSprite = m_AtlasData->Sprites()[std::exchange(m_SpriteId, -1)];
}

void PemboSprite::Build()
{
    if (!m_AtlasData)
        return;
    CheckStoredForm();
    if (m_SpriteId != -1)
        return;
    if (!m_AtlasData->Has(m_CurrentSprite) && !m_AtlasData->Sprites().empty())
        m_CurrentSprite = m_AtlasData->Sprites().front();
    const SpriteData* const data = m_AtlasData->Find(m_CurrentSprite, ScreenScale());
    if (!data || data->vertices.empty())
        return;

    std::vector<sVertex> vertices(data->vertices.size());
    // Each vertex needs a uv: at() throws when there are fewer.
    for (std::size_t i = 0; i < vertices.size(); ++i)
        vertices[i] = {.m_Position = data->vertices[i], .m_Normal = {0, 0, -1}, .m_Uv = data->uvs.at(i)};
    if (!m_Mesh)
    {
        GetMeshRenderer()->SetSharedMesh(m_Mesh = Mesh::Make());
        // SetColor only stores the colour while there is no mesh, so it is applied here.
        GetMeshRenderer()->SetTint(m_Color);
    }
    m_Mesh->Set(std::move(vertices), data->indices);
    UpdateMaterial(GetMaterial(*m_AtlasData, data->material));
}

Ref<Material> PemboSprite::GetMaterial(const PemboSpriteAtlasData& atlas, const std::string& path) const
{
    const Ref<Bundle> bundle = m_SourceBundle ? m_SourceBundle : atlas.SourceBundle();
    if (!bundle)
        return Load<Material>(path);
    // In a bundle the material goes by its file name alone: "pages/Title2.mat" is looked for as
    // "Title2".
    const Ref<Material> found = bundle->Load<Material>(std::filesystem::path(path).stem().string());
    return found ? found : m_CurrentMaterial;
}

void PemboSprite::ExpectPage(Ref<PemboSpriteAtlasData> atlas, const std::string& name) const
{
    const SpriteData* const data = atlas ? atlas->Find(name, ScreenScale()) : nullptr;
    if (const Ref<Material> page = data ? GetMaterial(*atlas, data->material) : nullptr)
        page->Expect();
}

void PemboSprite::SetColor(Colour colour)
{
    if (m_Color == colour)
        return;
    m_Color = colour;
    if (m_Mesh)
        GetMeshRenderer()->SetTint(colour);
}

void PemboSprite::UpdateMaterial(Ref<Material> page)
{
    const Ref<MeshRenderer> renderer = GetMeshRenderer();
    const Ref<Material> shown = renderer->SharedMaterial();
    // If the renderer still has the material that was set here last, the new page replaces it. A
    // different one came from outside and is kept; only its texture changes, and only when the
    // page's differs.
    if (!shown || shown == m_CurrentMaterial)
        renderer->SetSharedMaterial(page);
    else if (page && shown != page && shown->GetTexture() != page->GetTexture())
        renderer->OwnMaterial()->SetTexture(page->GetTexture());
    m_CurrentMaterial = page;
}
}
