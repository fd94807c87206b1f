/*
 * Builds a flat mesh of nine pieces whose border keeps its width while the middle takes up the
 * rest. Four steps across and four up pick both the positions and the shares of the picture. The
 * setters rebuild it at once, and so does each frame while m_AutoUpdate is set. The asset and its
 * texture have to be there from creation on.
 */
#include "ui/widgets/layout/ExpandingBox.h"

namespace game
{
ENGINE_FIELDS(BoxTextureAsset, m_Texture, m_CenterSize)
ENGINE_FIELDS(ExpandingBox, m_BoxTextureAsset, m_EdgeWidth, m_Width, m_Height, m_AutoUpdate)

std::array<Vector2, 4> BoxTextureAsset::CalculatedUVs() const
{
    // The middle is taken to be centred: 32 of 64 pixels is a share of 0.5, so it runs from 0.25
    // to 0.75.
    const Vector2 share = m_CenterSize / Vector2{float(m_Texture->Width()), float(m_Texture->Height())};
    const Vector2 low = (Vector2{1, 1} - share) * 0.5f;
    return {Vector2{0, 0}, low, low + share, Vector2{1, 1}};
}

void ExpandingBox::SetWidth(float width)
{
    m_Width = width;
    SetMesh();
}

void ExpandingBox::SetHeight(float height)
{
    m_Height = height;
    SetMesh();
}

void ExpandingBox::OnFrame()
{
    if (m_AutoUpdate)
        SetMesh();
}

// Three by three pieces with corners of their own, or the middle would be blended into the border.
void ExpandingBox::SetMesh()
{
    // The middle never turns inside out.
    const float width = std::max(m_Width, 2 * m_EdgeWidth), height = std::max(m_Height, 2 * m_EdgeWidth);
    const std::array<Vector2, 4> uvs = m_BoxTextureAsset->CalculatedUVs();
    // An edge of 1 and a width of 10 give -5, -4, 4, 5. A width of 1 counts as 2 and gives -1, 0,
    // 0, 1.
    const float x[] = {-width / 2, m_EdgeWidth - width / 2, width / 2 - m_EdgeWidth, width / 2};
    const float y[] = {-height / 2, m_EdgeWidth - height / 2, height / 2 - m_EdgeWidth, height / 2};
    std::vector<sVertex> vertices;
    std::vector<std::uint32_t> triangles;
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
        {
            const auto first = std::uint32_t(vertices.size());
            // From the lower left on, clockwise.
            for (const auto& [i, j] : {std::pair(0, 0), std::pair(0, 1), std::pair(1, 1), std::pair(1, 0)})
                vertices.push_back(
                    {.m_Position = {x[column + i], y[row + j], 0}, .m_Normal = {0, 0, -1}, .m_Uv = {uvs[column + i].x, uvs[row + j].y}});
            for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3})
                triangles.push_back(first + corner);
        }
    // Made once; later calls only change its contents.
    if (!m_Mesh)
        Owner()->GetOrAdd<MeshRenderer>()->SetSharedMesh(m_Mesh = Mesh::Make());
    m_Mesh->Set(std::move(vertices), std::move(triangles));
}
}
