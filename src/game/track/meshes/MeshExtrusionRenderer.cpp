/*
 * Sweeps the outline of a flat section along a path and so builds a strip mesh. First the
 * triangles of the section are reduced to the edges of its border, put in order where they form
 * one chain. Then the base class asks for one slice per path frame, and each slice after the first
 * is joined to the one before along those edges. Both stages share the edge list, so the outline
 * must be found before the mesh is built. The fixed number and order of vertices in a slice also
 * lets the border methods find the first and last slice again.
 */
#include "game/track/meshes/MeshExtrusionRenderer.h"

namespace game
{
ENGINE_FIELDS(MeshExtrusionRenderer, m_SilhouetteShape)

void MeshExtrusionRenderer::OnCreate()
{
    ProcessSilhouetteShape();
    TrackPathRenderer::OnCreate();
}

// The outline

void MeshExtrusionRenderer::ProcessSilhouetteShape()
{
    // Emptied before the checks, so that a missing or empty section counts as not processed
    // instead of keeping old edges.
    m_Edges.clear();
    if (!m_SilhouetteShape || m_SilhouetteShape->Triangles().empty())
        return;
    const auto& triangles = m_SilhouetteShape->Triangles();
    const auto corner = [&](std::size_t i) { return m_SilhouetteShape->Vertices()[triangles[i]].m_Position; };
    // The sign of z tells which way the first triangle winds. Corners (0,0), (1,0), (0,1) give +1,
    // which is not reversed.
    m_IsSilhouetteReversed = Vector3::Cross(corner(1) - corner(0), corner(2) - corner(1)).z < 0;
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
        for (const auto& [a, b] : {std::pair(0, 1), {0, 2}, {1, 2}})
        {
            // Sides are matched by vertex index here. Triangles 0-1-2 and 2-1-3 share 1-2, which
            // is added and taken out again, so 0-1, 0-2, 2-3 and 1-3 remain.
            const Edge edge{int(triangles[i + std::size_t(a)]), int(triangles[i + std::size_t(b)])};
            // A side of two triangles lies inside.
            if (std::erase_if(m_Edges, [&](const Edge& known) { return known.GetKey() == edge.GetKey(); }) == 0)
                m_Edges.push_back(edge);
        }
    RemoveInnerEdges();
    SortEdges();
}

// Compares places instead of indices, in either direction, so it also finds twins that use
// different vertices.
bool MeshExtrusionRenderer::AreEdgesEqual(const Edge& one, const Edge& other) const
{
    const auto at = [&](int corner) { return m_SilhouetteShape->Vertices()[std::size_t(corner)].m_Position; };
    return (at(one.A) == at(other.A) && at(one.B) == at(other.B)) || (at(one.A) == at(other.B) && at(one.B) == at(other.A));
}

// Where the section has several corners at one place, both sides of the seam are still there.
void MeshExtrusionRenderer::RemoveInnerEdges()
{
    // The search runs over a copy, because both twins have to go: with the first one already
    // erased, the second would find no partner.
    const std::vector<Edge> all = m_Edges;
    std::erase_if(m_Edges,
                  [&](const Edge& edge)
                  {
                      return std::ranges::any_of(all, [&](const Edge& other)
                                                 { return other.GetKey() != edge.GetKey() && AreEdgesEqual(edge, other); });
                  });
}

// Into a chain that goes once around. What doesn't close stays as it is.
void MeshExtrusionRenderer::SortEdges()
{
    if (m_Edges.empty())
        return;
    const auto at = [&](int corner) { return m_SilhouetteShape->Vertices()[std::size_t(corner)].m_Position; };
    std::vector<Edge> left = m_Edges, chain;
    if (at(left.front().A).z < at(left.front().B).z)
        left.front().FlipEdgePoints();
    auto next = left.begin();
    while (next != left.end())
    {
        // Copied before the erase, which makes the iterator invalid.
        chain.push_back(*next);
        left.erase(next);
        const Vector3 end = at(chain.back().B);
        next = std::ranges::find_if(left, [&](const Edge& edge) { return at(edge.A) == end || at(edge.B) == end; });
        if (next != left.end() && at(next->A) != end)
            next->FlipEdgePoints();
    }
    // Edges left over mean a gap or a second loop, such as a hole. The unsorted list is then kept
    // whole.
    if (!left.empty())
        return;
    if (m_IsSilhouetteReversed)
    {
        // Order and direction must both turn for the chain to stay connected: 0-1, 1-2, 2-0
        // becomes 0-2, 2-1, 1-0.
        std::ranges::reverse(chain);
        for (Edge& edge : chain)
            edge.FlipEdgePoints();
    }
    m_Edges = std::move(chain);
}

// The mesh

float MeshExtrusionRenderer::GetMeshScale() const { return WIDTH / m_SilhouetteShape->LocalBounds().Size().x; }

void MeshExtrusionRenderer::UpdateMesh()
{
    if (!m_Path)
        return;
    if (!IsSilhouetteShapeProcessed())
        ProcessSilhouetteShape();
    m_LastUVPosition = 0;
    // Divides by the same count of parts as the base class, so that the last slice ends on the
    // full number of repeats. Length 10, base length 2 and definition 0.5 give 3 parts and steps
    // of 1.67, 5 repeats in all.
    m_UVIncrement = m_Path->Length() / m_BaseVLength / float(std::max(GetQuadCount(m_TrackDefinition), 1));
    TrackPathRenderer::UpdateMesh();
}

void MeshExtrusionRenderer::AddVertices(int index, const sPathFrame& frame, sTrackMesh& mesh)
{
    if (!m_SilhouetteShape)
        return;
    const std::size_t start = mesh.m_Vertices.size();
    const float scale = GetMeshScale();
    const float along = m_UVMapping == eUVMapping::DISTANCE ? m_LastUVPosition : float(index % 2);
    const Quaternion turned = Quaternion::Look(frame.m_Forward, frame.m_Up);
    for (sVertex corner : m_SilhouetteShape->Vertices())
    {
        // The offset is added before the width scale and so counts in units of the section: for
        // one 3 wide the scale is 0.5, and an offset of 2 moves it by 1.
        const Vector3 placed =
            Vector3{corner.m_Position.x * m_VertexScale.x, corner.m_Position.y * m_VertexScale.y, corner.m_Position.z * m_VertexScale.z} +
            m_VertexOffset;
        corner.m_Position = frame.m_Position + turned * (placed * scale);
        corner.m_Uv.y += along;
        // One for each of the two sides that meet there, so that the edge between them stays sharp.
        mesh.m_Vertices.insert(mesh.m_Vertices.end(), 2, corner);
    }
    m_LastUVPosition += m_UVIncrement;
    if (index == 0)
        return;

    // A slice has two vertices for each corner of the section. With 4 corners it has 8, and corner
    // 3 lies at 6 and 7 from its start.
    const std::size_t before = start - 2 * m_SilhouetteShape->Vertices().size();
    std::vector<bool> isUsed(m_SilhouetteShape->Vertices().size());
    // The first edge at a corner gets the first copy, a later one the second. The marks start
    // afresh in each slice, so an edge gets the same copies all along the path.
    const auto pick = [&](int corner)
    {
        const bool isSecond = isUsed[std::size_t(corner)];
        isUsed[std::size_t(corner)] = true;
        return std::size_t(2 * corner + isSecond);
    };
    for (const Edge& edge : m_Edges)
    {
        const std::size_t a = pick(edge.A), b = pick(edge.B);
        // Two triangles between the slices. Their winding follows the direction of the edge, which
        // is why the order found by SortEdges matters.
        for (const std::size_t corner : {before + a, before + b, start + b, start + b, start + a, before + a})
            mesh.m_Triangles.push_back(std::uint32_t(corner));
    }
}

// The seam with other meshes

MeshExtrusionRenderer::Border MeshExtrusionRenderer::GetBorderVertices(bool isWorldSpace, bool isStartBorder) const
{
    if (!GetMesh() || !IsSilhouetteShapeProcessed())
        return {};
    const auto& vertices = GetMesh()->Vertices();
    // Relies on slices being appended in path order. With 8 vertices in each of 3 slices, the last
    // begins at 16.
    const std::size_t count = 2 * m_SilhouetteShape->Vertices().size(), first = isStartBorder ? 0 : vertices.size() - count;
    Border border;
    for (std::size_t i = first; i < first + count; ++i)
        border.emplace_back(i, isWorldSpace ? Owner()->ToWorld(vertices[i].m_Position) : vertices[i].m_Position);
    return border;
}

// Needs a built mesh and indices that belong to it, such as those of GetBorderVertices when asked
// for world space.
void MeshExtrusionRenderer::MoveVertices(const Border& corners)
{
    std::vector<sVertex> vertices = GetMesh()->Vertices();
    for (const auto& [index, place] : corners)
        vertices[index].m_Position = Owner()->ToLocal(place);
    GetMesh()->SetVertices(std::move(vertices));
}
}
