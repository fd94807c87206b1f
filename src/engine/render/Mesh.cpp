/*
 * Holds vertices and triangle indices together with their bounds and a copy on the graphics card.
 * New shapes pass through Set, which checks them, renews the bounds and raises m_Version;
 * ComputeNormals raises it as well. OnCard compares this version with the one it sent last and
 * uploads only when they differ, so a change reaches the card when the mesh is next asked for.
 */
#include "engine/render/Mesh.h"

#include <algorithm>
#include <stdexcept>

namespace engine
{
ENGINE_FIELDS(Mesh)

Held<Mesh> Mesh::Make(std::vector<sVertex> vertices, std::vector<std::uint32_t> triangles)
{
    const Held<Mesh> mesh = MakeAsset<Mesh>();
    mesh->Set(std::move(vertices), std::move(triangles));
    return mesh;
}

Held<Mesh> Mesh::MakeQuad()
{
    std::vector<sVertex> corners;
    // Seen along +z, the corners go from lower left to upper left, upper right and lower right.
    // Both triangles below therefore run clockwise and face the viewer.
    for (const Vector2 at : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}})
        corners.push_back({.m_Position = {at.x - 0.5f, at.y - 0.5f, 0}, .m_Normal = {0, 0, -1}, .m_Uv = at, .m_Uv2 = at});
    return Make(std::move(corners), {0, 1, 2, 0, 2, 3});
}

Held<Mesh> Mesh::Combine(std::span<const std::pair<Ref<Mesh>, Matrix>> parts)
{
    std::vector<sVertex> vertices;
    std::vector<std::uint32_t> triangles;
    for (const auto& [mesh, placed] : parts)
    {
        // Indices move up by the number of vertices that are already there: after a part with 4
        // vertices, index 2 becomes 6.
        const auto first = std::uint32_t(vertices.size());
        for (const std::uint32_t index : mesh->m_Triangles)
            triangles.push_back(first + index);
        // Mirroring turns the winding round, and the triangles would show their backs. Reversing
        // the indices of this part alone turns it again: 0 1 2, 0 2 3 becomes 3 2 0, 2 1 0.
        if (placed.IsMirrored())
            std::reverse(triangles.end() - std::ptrdiff_t(mesh->m_Triangles.size()), triangles.end());
        for (sVertex vertex : mesh->m_Vertices)
        {
            vertex.m_Position = placed.Point(vertex.m_Position);
            vertex.m_Normal = placed.Normal(vertex.m_Normal).Normalized();
            vertices.push_back(vertex);
        }
    }
    return Make(std::move(vertices), std::move(triangles));
}

Held<Mesh> Mesh::Copy() const
{
    const Held<Mesh> copy = MakeAsset<Mesh>(Name());
    copy->Set(m_Vertices, m_Triangles);
    return copy;
}

void Mesh::Set(std::vector<sVertex> vertices, std::vector<std::uint32_t> triangles)
{
    // This comes before the first assignment, so the mesh stays as it was when it throws.
    if (triangles.size() % 3 != 0 || std::any_of(triangles.begin(), triangles.end(), [&](std::uint32_t i) { return i >= vertices.size(); }))
        throw std::invalid_argument("a triangle of the mesh \"" + Name() + "\" has a corner that is not there");
    m_Triangles = std::move(triangles);
    m_Vertices = std::move(vertices);
    m_Bounds = {};
    for (const sVertex& vertex : m_Vertices)
        m_Bounds.Add(vertex.m_Position);
    ++m_Version;
}

// Throws when there are fewer vertices than the present triangles point to.
void Mesh::SetVertices(std::vector<sVertex> vertices) { Set(std::move(vertices), m_Triangles); }

void Mesh::ComputeNormals()
{
    for (sVertex& vertex : m_Vertices)
        vertex.m_Normal = {};
    for (std::size_t i = 0; i < m_Triangles.size(); i += 3)
    {
        sVertex* const corners[] = {&m_Vertices[m_Triangles[i]], &m_Vertices[m_Triangles[i + 1]], &m_Vertices[m_Triangles[i + 2]]};
        // As long as the triangle is large, so that slivers turn nothing.
        const Vector3 normal =
            Vector3::Cross(corners[1]->m_Position - corners[0]->m_Position, corners[2]->m_Position - corners[0]->m_Position);
        for (sVertex* corner : corners)
            corner->m_Normal += normal;
    }
    for (sVertex& vertex : m_Vertices)
        vertex.m_Normal = vertex.m_Normal.Normalized();
    ++m_Version;
}

unsigned Mesh::OnCard() const
{
    // The exchange notes the current version as sent and yields the earlier one, so several
    // changes between two calls cost one upload. Without a card nothing is noted, and the upload
    // stays due.
    if (GraphicsCard::IsThere() && std::exchange(m_VersionOnCard, m_Version) != m_Version)
        GraphicsCard::SetMesh(m_OnCard, m_Vertices, m_Triangles);
    return m_OnCard;
}

void Mesh::OnReleaseUnused()
{
    // It goes to the card again when it is shown.
    GraphicsCard::FreeMesh(m_OnCard);
    // Any number other than m_Version makes OnCard upload again. At version 0 this wraps round to
    // the largest number, which differs as well.
    m_VersionOnCard = m_Version - 1;
}

void Mesh::OnDestroy()
{
    GraphicsCard::FreeMesh(m_OnCard);
    m_Vertices = {};
    m_Triangles = {};
}
}
