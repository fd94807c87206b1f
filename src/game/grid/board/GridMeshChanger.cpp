/*
 * Shows or hides the lines by swapping both sets of texture coordinates in every vertex of the
 * surface's own mesh.
 */
#include "game/grid/board/GridMeshChanger.h"

namespace game
{
ENGINE_FIELDS(GridMeshChanger)

void GridMeshChanger::Initialized(Ref<Renderer> gridVisual)
{
    if (!m_Surface)
        m_Surface = Cast<MeshRenderer>(gridVisual);
}

void GridMeshChanger::SetShowWhiteLines(bool showWhiteDottedLines)
{
    // A repeated call must stop here, as a second swap would undo the first.
    if (!m_Surface || std::exchange(m_IsShowingLines, showWhiteDottedLines) == showWhiteDottedLines)
        return;
    const Ref<Mesh> mesh = m_Surface->OwnMesh();
    std::vector<sVertex> vertices = mesh->Vertices();
    for (sVertex& vertex : vertices)
        std::swap(vertex.m_Uv, vertex.m_Uv2);
    mesh->SetVertices(std::move(vertices));
}
}
