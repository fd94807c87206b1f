/*
 * Hands its mesh to the draw list once for each material, and swaps it for a copy of its own on
 * request.
 */
#include "engine/render/MeshRenderer.h"

#include "engine/render/DrawList.h"

namespace engine
{
ENGINE_FIELDS(MeshRenderer, m_Mesh, m_Tint, m_TrimTint)

Ref<Mesh> MeshRenderer::OwnMesh()
{
    // After the first call both point to the same copy, which is returned again. If another mesh
    // has been set since, that one is copied.
    if (m_Mesh && m_Own != Ref<Mesh>(m_Mesh))
        m_Own = m_Mesh = m_Mesh->Copy();
    return m_Own;
}

void MeshRenderer::Draw(DrawList& list)
{
    if (m_Mesh)
        for (const Held<Material>& material : m_Materials)
            list.Add(*this, *m_Mesh, material, m_Tint, m_TrimTint);
}

void MeshRenderer::OnDestroy()
{
    Super::OnDestroy();
    m_Mesh = {};
}
}
