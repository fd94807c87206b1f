#include "game/grid/board/GridMeshChanger.h"

namespace game
{
ENGINE_FIELDS(GridMeshChanger)

void GridMeshChanger::Initialized(Ref<Renderer> gridVisual)
{
    if (const Ref<MeshRenderer> surface = Cast<MeshRenderer>(gridVisual); surface && !m_Mesh)
        m_Mesh = surface->OwnMesh();
}

void GridMeshChanger::SetShowWhiteLines(bool showWhiteDottedLines)
{
    if (!m_Mesh || std::exchange(m_IsShowingLines, showWhiteDottedLines) == showWhiteDottedLines)
        return;
    std::vector<sVertex> vertices = m_Mesh->Vertices();
    for (sVertex& vertex : vertices)
        std::swap(vertex.m_Uv, vertex.m_Uv2);
    m_Mesh->SetVertices(std::move(vertices));
}
}
