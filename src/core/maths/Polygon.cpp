/*
 * Turns an outline into triangles and builds the mesh, the collider shape and the point queries
 * from them. Refresh() first triangulates and stores the projected world corners, then makes the
 * mesh if there are any triangles. Changed corners therefore take effect in the triangles only
 * after Refresh(). IsInside() asks the object for its world corners on each call, while
 * GetRandomPoint() uses those stored by the last Refresh().
 */
#include "core/maths/Polygon.h"

#include "core/maths/Triangle.h"
#include "engine/physics/MeshCollider.h"

#include <numbers>

namespace game
{
ENGINE_FIELDS(Polygon, m_Vertices, m_ProjectedPlane, m_Render, m_StretchUV, m_InvertU, m_InvertV, m_UseColliderDepth, m_ColliderDepth)

namespace
{
// Whether the corner at v can be cut off: it points outwards, and no other corner lies in the triangle that goes.
bool Snip(const std::vector<Vector2>& vertices, const std::vector<std::uint32_t>& outline, std::size_t u, std::size_t v, std::size_t w)
{
    const Vector2 A = vertices[outline[u]], B = vertices[outline[v]], C = vertices[outline[w]];
    // Zero means that the three corners lie on one line or two coincide. Such a corner is refused
    // like one that points inwards, since its triangle would have no surface.
    if (Vector2::Cross(B - A, C - A) <= 0)
        return false;
    // Triangle::IsInside counts the edges as inside, so a corner that merely touches the triangle
    // also prevents the cut.
    for (std::size_t p = 0; p < outline.size(); ++p)
        if (p != u && p != v && p != w && Triangle::IsInside(A, B, C, vertices[outline[p]]))
            return false;
    return true;
}
}

// Cuts off one corner after the other.
std::vector<std::uint32_t> Polygon::Triangulate(const std::vector<Vector2>& vertices)
{
    std::vector<std::uint32_t> outline;
    for (std::uint32_t i = 0; i < vertices.size(); ++i)
        outline.push_back(i);
    // Snip expects corners that run against the clock, so an outline running the other way is
    // walked backwards.
    if (ComputeArea(vertices) <= 0)
        std::reverse(outline.begin(), outline.end());

    std::vector<std::uint32_t> triangles;
    // Starting at the last place makes corner 0 the first to be tried. The attempts allow two
    // rounds without a cut before the outline is given up; each cut renews them for the smaller
    // outline.
    std::size_t v = outline.size() - 1, attempts = 2 * outline.size();
    while (outline.size() > 2)
    {
        if (attempts-- == 0)
            return {};
        // After a cut, v already stands on the corner that followed the removed one, or past the
        // end, hence the wrap to 0. A square with corners 0 to 3 against the clock gives 3, 0, 1
        // and then 1, 2, 3.
        const std::size_t count = outline.size(), u = v < count ? v : 0;
        v = u + 1 < count ? u + 1 : 0;
        const std::size_t w = v + 1 < count ? v + 1 : 0;
        if (!Snip(vertices, outline, u, v, w))
            continue;
        triangles.insert(triangles.end(), {outline[u], outline[v], outline[w]});
        outline.erase(outline.begin() + std::ptrdiff_t(v));
        attempts = 2 * outline.size();
    }
    // Reading the whole list backwards turns each triangle round, from against the clock to with
    // it.
    std::reverse(triangles.begin(), triangles.end());
    return triangles;
}

float Polygon::ComputeArea(const std::vector<Vector2>& vertices)
{
    float area = 0;
    // Each corner is paired with the one before it, and the first with the last to close the
    // outline. A unit square against the clock sums to 2, so its area is 1.
    for (std::size_t i = 0; i < vertices.size(); ++i)
        area += Vector2::Cross(vertices[i > 0 ? i - 1 : vertices.size() - 1], vertices[i]);
    return area / 2;
}

std::vector<Vector3> Polygon::GenerateUnitCircle(int verticesCount)
{
    std::vector<Vector3> circle;
    for (int i = 0; i < verticesCount; ++i)
    {
        // The full turn itself is left out, so the first point isn't repeated: 4 vertices stand at
        // 0, 90, 180 and 270 degrees.
        const float angle = 2 * std::numbers::pi_v<float> / float(verticesCount) * float(i);
        circle.push_back({std::cos(angle), std::sin(angle), 0});
    }
    return circle;
}

void Polygon::Refresh()
{
    Triangulate();
    if (IsValid())
        CreateMesh();
}

void Polygon::SetRender(bool isRendered)
{
    // Refresh() sets the renderer by the old m_Render, which is still false here, so the renderer
    // has to be switched on after it.
    if (isRendered && !m_Render)
        Refresh();
    m_Render = isRendered;
    if (const auto renderer = Get<MeshRenderer>())
        renderer->SetEnabled(isRendered);
}

void Polygon::SetVertice(int index, Vector2 vertex)
{
    if (index >= 0 && index < int(m_Vertices.size()))
        m_Vertices[std::size_t(index)] = {vertex.x, vertex.y, 0};
}

std::vector<Vector3> Polygon::GetWorldSpaceVertices() const
{
    std::vector<Vector3> vertices = m_Vertices;
    for (Vector3& vertex : vertices)
        vertex = Owner()->ToWorld(vertex);
    return vertices;
}

float Polygon::Length() const
{
    const std::vector<Vector3> vertices = GetWorldSpaceVertices();
    float length = 0;
    for (std::size_t i = 1; i < vertices.size(); ++i)
        length += Vector3::Distance(vertices[i - 1], vertices[i]);
    return length;
}

void Polygon::Triangulate()
{
    m_ProjectedVertices.clear();
    for (const Vector3 vertex : GetWorldSpaceVertices())
        m_ProjectedVertices.push_back(ToVector2(vertex));
    // The triangles come from the local corners, so moving or turning the object doesn't change
    // the indices; only the projected corners are in world space.
    std::vector<Vector2> flat;
    for (const Vector3 vertex : m_Vertices)
        flat.push_back({vertex.x, vertex.y});
    m_TriangulationIndices = Triangulate(flat);
}

void Polygon::CreateMesh()
{
    Bounds bounds;
    for (const Vector3 vertex : m_Vertices)
        bounds.Add(vertex);
    const Vector3 size = bounds.Size();
    const float smaller = std::min(size.x, size.y);
    // Unstretched, both axes are divided by the shorter side to keep the picture's proportions: on
    // a shape of 4 by 2, u runs to 2 and v to 1. Neither side is 0, since this runs only when a
    // triangle with a surface was found.
    const Vector2 scale = m_StretchUV ? Vector2{size.x, size.y} : Vector2{smaller, smaller};

    std::vector<sVertex> vertices;
    for (const Vector3 vertex : m_Vertices)
    {
        const Vector3 place = vertex - bounds.m_Min;
        const Vector2 uv{place.x / scale.x, place.y / scale.y};
        vertices.push_back({.m_Position = vertex, .m_Uv = {m_InvertU ? 1 - uv.x : uv.x, m_InvertV ? 1 - uv.y : uv.y}});
    }
    if (!m_Mesh)
        m_Mesh = Mesh::Make();
    m_Mesh->Set(std::move(vertices), m_TriangulationIndices);
    m_Mesh->ComputeNormals();
    if (const auto collider = Get<MeshCollider>())
        collider->SetMesh(m_UseColliderDepth ? MakeBlock() : m_Mesh);

    if (const auto renderer = Get<MeshRenderer>())
    {
        renderer->SetSharedMesh(m_Mesh);
        renderer->SetEnabled(m_Render);
    }
}

Held<Mesh> Polygon::MakeBlock() const
{
    const auto count = std::uint32_t(m_Vertices.size());
    std::vector<sVertex> vertices;
    // Corner i of the front gets index i, and its partner on the back count + i. A depth of 1 puts
    // them half a unit before and behind the shape.
    for (const float side : {-0.5f, 0.5f})
        for (const Vector3 vertex : m_Vertices)
            vertices.push_back({.m_Position = vertex + Vector3{0, 0, m_ColliderDepth * side}});

    // The front, the back seen from behind, and two triangles for each edge.
    std::vector<std::uint32_t> triangles = m_TriangulationIndices;
    for (auto index = m_TriangulationIndices.rbegin(); index != m_TriangulationIndices.rend(); ++index)
        triangles.push_back(*index + count);
    for (std::uint32_t i = 0; i < count; ++i)
    {
        // The last edge leads back to corner 0: with 3 corners, edge 2 gives the triangles 2, 5, 3
        // and 2, 3, 0.
        const std::uint32_t j = (i + 1) % count;
        triangles.insert(triangles.end(), {i, count + i, count + j, i, count + j, j});
    }
    return Mesh::Make(std::move(vertices), std::move(triangles));
}

bool Polygon::IsInside(Vector3 position) const
{
    const Vector2 place = ToVector2(position);
    const auto corner = [&](std::size_t i) { return ToVector2(Owner()->ToWorld(m_Vertices.at(m_TriangulationIndices[i]))); };
    // The stored triangles run with the clock but Triangle::IsInside wants them against it, so the
    // corners are passed in reverse.
    for (std::size_t i = 0; i < m_TriangulationIndices.size(); i += 3)
        if (Triangle::IsInside(corner(i + 2), corner(i + 1), corner(i), place))
            return true;
    return false;
}

Vector2 Polygon::GetRandomPoint() const
{
    if (!IsValid())
        return {NAN, NAN};
    // Picks a triangle, then the place of its first index: 6 indices give 0 or 3.
    const auto first = std::size_t(GlobalRandom().Int(0, int(m_TriangulationIndices.size() / 3))) * 3;
    const auto corner = [&](std::size_t i) { return m_ProjectedVertices[m_TriangulationIndices[first + i]]; };
    return Triangle::GetRandomPoint(corner(0), corner(1), corner(2));
}
}
