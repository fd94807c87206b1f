/*
 * Gathers what one camera has to draw and puts it into the order of drawing. Collect lets the
 * renderers on layers that the camera shows call back into the Add methods, which work out bounds
 * in the world, drop what is neither in sight nor throws a shadow, and note the rest as items.
 * Whole meshes are pointed to where they are, while loose triangles are copied into one shared
 * pair of vertex and index lists. Sort comes last: it orders the items and then lays the loose
 * indices out in the same order.
 */
#include "engine/render/DrawList.h"

#include "engine/render/Camera.h"
#include "engine/render/RendererList.h"

#include <algorithm>

namespace engine
{
namespace
{
// Below 0 when an odd number of axes is flipped: with X (1,0,0), Y (0,1,0) and Z (0,0,-1) the
// cross product is (0,0,1) and the result -1. Two flipped axes are a mere turn and give 1.
bool IsMirrored(const SceneObject::sPlacement& p) { return Vector3::Dot(Vector3::Cross(p.m_X, p.m_Y), p.m_Z) < 0; }
}

bool MayBeSeen(const Bounds& bounds, const Matrix& seen)
{
    const Vector3 centre = bounds.Centre(), reach = bounds.Extents();
    for (float Vector4::* const part : {&Vector4::x, &Vector4::y, &Vector4::z})
        for (const float side : {-1.0f, 1.0f})
        {
            // How far inside this edge a point lies, below 0 beyond it. All corners lie beyond it when the innermost does.
            const auto inwards = [&](const Vector4& column) { return column.w + side * column.*part; };
            // The edge as a plane in the world: a direction from the first three columns, and an
            // offset from m_W. With a matrix that changes nothing, part x and side 1, a box at x =
            // -3 that reaches 1 gives -3 + 1 + 1 = -1 and is out; at -1.5 it gives 0.5 and stays.
            const Vector3 way{inwards(seen.m_X), inwards(seen.m_Y), inwards(seen.m_Z)};
            const float toInnermost = std::abs(way.x) * reach.x + std::abs(way.y) * reach.y + std::abs(way.z) * reach.z;
            if (Vector3::Dot(way, centre) + inwards(seen.m_W) + toInnermost < 0)
                return false;
        }
    // Near a corner of the view a box can be outside without lying wholly beyond any single edge.
    // So true is no promise, while false is certain.
    return true;
}

std::vector<DrawList::sItem> DrawList::s_Items;
std::vector<sVertex> DrawList::s_Vertices;
std::vector<std::uint32_t> DrawList::s_Triangles;

// m_Seen reads m_View, which works because the class declares m_View first. Both are taken once,
// so a camera that moves afterwards doesn't change this list.
DrawList::DrawList(const Camera& camera) : m_Camera(camera), m_View(camera.View()), m_Seen(camera.Projection() * m_View) {}

void DrawList::Collect()
{
    // A copy, since a renderer may switch others on or off.
    static std::vector<Renderer*> s_Renderers;
    Reused renderers(s_Renderers);
    *renderers = RendererList::All();
    for (Renderer* const renderer : *renderers)
        if (m_Camera.Shows(renderer->Owner()->Layer()))
            Guarded(renderer, "Draw", [&] { renderer->Draw(*this); });
}

DrawList::sItem DrawList::Describe(const Renderer& renderer, const Material& material, const SceneObject::sPlacement& placement,
                                   const Bounds& bounds) const
{
    const Shader& shader = *material.GetShader();
    // The number is the count of items so far, so one that the caller drops leaves no gap. Depth
    // is that of the middle of the bounds, and a surface other than LIT throws no shadow, whatever
    // the renderer wants.
    return {.m_Number = m_Items.size(),
            .m_Material = &material,
            .m_Placement = placement,
            .m_Bounds = bounds,
            .m_Order = renderer.Order(),
            .m_Queue = material.Queue(),
            .m_Depth = m_View.Point(bounds.Centre()).z,
            .m_IsSeen = MayBeSeen(bounds, m_Seen),
            .m_IsMirrored = shader.IsLit() && IsMirrored(placement),
            .m_CastsShadow = renderer.CastsShadow() && shader.m_Surface == eSurface::LIT,
            .m_TakesShadow = renderer.TakesShadow()};
}

void DrawList::Add(const Renderer& renderer, const Mesh& mesh, Ref<Material> material, Colour tint, Colour trimTint)
{
    if (!material || mesh.Triangles().empty())
        return;
    const Shader& shader = *material->GetShader();
    // Material 0.5 and tint 0.5 give 0.25. A shader that isn't clear, or doesn't fade with its
    // colour, counts as 1 whatever the alphas are.
    const float opacity = shader.IsClear() && shader.FadesWithColour() ? material->GetColour().a * tint.a : 1;
    // A flash that waits before the whole screen would be mixed into every pixel, for nothing.
    if (opacity <= 0)
        return;
    const SceneObject::sPlacement& placement = renderer.Owner()->Placement();
    const Bounds bounds = MoveBounds(mesh.LocalBounds(), placement);
    // Its place is no number.
    if (bounds.IsEmpty())
        return;
    sItem item = Describe(renderer, *material, placement, bounds);
    if (!item.m_IsSeen && !item.m_CastsShadow)
        return;
    // The item holds bare pointers to mesh and material, so both must live for as long as the list
    // is used.
    item.m_Mesh = &mesh;
    item.m_IndexCount = mesh.Triangles().size();
    item.m_Tint = ToVertexColour(tint);
    item.m_TrimTint = ToVertexColour(trimTint);
    item.m_IsGhost = shader.m_Surface == eSurface::LIT_CLEAR && (opacity < 1 || !shader.FadesWithColour());
    m_Items.push_back(item);
}

void DrawList::Add(const Renderer& renderer, std::span<const sVertex> vertices, std::span<const std::uint32_t> triangles,
                   Ref<Material> material, Ref<Texture> texture)
{
    AddLoose(renderer, &renderer.Owner()->Placement(), vertices, triangles, material, texture);
}

void DrawList::AddInWorld(const Renderer& renderer, std::span<const sVertex> vertices, std::span<const std::uint32_t> triangles,
                          Ref<Material> material, Ref<Texture> texture)
{
    AddLoose(renderer, nullptr, vertices, triangles, material, texture);
}

void DrawList::AddSheet(const Renderer& renderer, std::span<const sVertex> vertices, std::span<const std::uint32_t> triangles,
                        Ref<Material> material, Ref<Texture> texture)
{
    const std::size_t before = m_Items.size();
    AddLoose(renderer, nullptr, vertices, triangles, material, texture);
    // AddLoose may have dropped the sheet, and then back() would be an earlier item, or none at
    // all.
    if (m_Items.size() > before)
        m_Items.back().m_Depth = m_View.Point(renderer.Owner()->Position()).z;
}

void DrawList::AddLoose(const Renderer& renderer, const SceneObject::sPlacement* placement, std::span<const sVertex> vertices,
                        std::span<const std::uint32_t> triangles, Ref<Material> material, Ref<Texture> texture)
{
    if (!material || triangles.empty())
        return;
    const std::size_t firstVertex = m_Vertices.size(), firstIndex = m_Triangles.size();
    m_Vertices.insert(m_Vertices.end(), vertices.begin(), vertices.end());
    // Taken after the insertion, which may move the storage and would leave an earlier span
    // dangling.
    const std::span<sVertex> added = std::span(m_Vertices).subspan(firstVertex);
    if (placement)
    {
        const auto turn = [&](Vector3 v) { return placement->m_X * v.x + placement->m_Y * v.y + placement->m_Z * v.z; };
        for (sVertex& vertex : added)
        {
            vertex.m_Position = placement->m_Origin + turn(vertex.m_Position);
            // A direction has no place, so the origin is left out. The axes may carry a scale,
            // hence the new length.
            vertex.m_Normal = turn(vertex.m_Normal).Normalized();
        }
    }
    Bounds bounds;
    for (const sVertex& vertex : added)
        bounds.Add(vertex.m_Position);
    // The corners are in the world by now, so the item gets the default placement instead of the
    // object's. That one can't tell of a mirroring, which is why the flag is set again from the
    // real placement.
    sItem item = Describe(renderer, *material, {}, bounds);
    item.m_IsMirrored = material->GetShader()->IsLit() && placement && IsMirrored(*placement);
    if (bounds.IsEmpty() || (!item.m_IsSeen && !item.m_CastsShadow))
    {
        // Only corners have been added so far, so cutting them off leaves the list as it was.
        m_Vertices.resize(firstVertex);
        return;
    }
    // Indices count from the first corner of their own span. With 100 corners there before, index
    // 2 becomes 102.
    for (const std::uint32_t index : triangles)
        m_Triangles.push_back(std::uint32_t(firstVertex) + index);
    item.m_FirstIndex = firstIndex;
    item.m_IndexCount = triangles.size();
    item.m_Texture = texture ? &*texture : nullptr;
    m_Items.push_back(item);
}

void DrawList::Sort()
{
    // Solid things hide each other by themselves, so those that are alike can stand together. Clear ones go from far to
    // near, within their queue and order.
    constexpr int FIRST_CLEAR = 2500;
    // By their age, not by their place in memory: where two surfaces lie in one another, each run shows the same.
    const auto age = [](const Object* thing) { return Ref(thing).Id(); };
    std::sort(m_Items.begin(), m_Items.end(),
              [&](const sItem& a, const sItem& b)
              {
                  const bool isClear = a.m_Queue >= FIRST_CLEAR;
                  if (isClear != (b.m_Queue >= FIRST_CLEAR))
                      return !isClear;
                  // The depths change sides, so that 10 comes before 5. Order outranks queue here,
                  // and the number settles ties, since std::sort keeps no order between equals.
                  if (isClear)
                      return std::tie(a.m_Order, a.m_Queue, b.m_Depth, a.m_Number) < std::tie(b.m_Order, b.m_Queue, a.m_Depth, b.m_Number);
                  const auto kind = [&](const sItem& item)
                  {
                      // The renderer's order has no say among solid items. Loose triangles have no
                      // mesh, so within a queue they aren't told apart by it.
                      return std::tuple(item.m_Queue, age(item.m_Mesh), item.m_IsMirrored, item.m_CastsShadow, age(item.m_Material),
                                        item.m_TakesShadow, item.m_IsSeen);
                  };
                  return kind(a) < kind(b);
              });
    // Loose triangles that follow each other lie together then.
    static std::vector<std::uint32_t> s_Sorted;
    Reused triangles(s_Sorted);
    for (sItem& item : m_Items)
        if (!item.m_Mesh)
        {
            // The exchange hands out the old start and stores the new one, which is the size
            // before the insertion. If A has 6 indices from 0 and B has 3 from 6, and B is sorted
            // first, B then starts at 0 and A at 3. The indices name corners by their place in
            // m_Vertices, which therefore stays as it is.
            const auto first = m_Triangles.begin() + std::ptrdiff_t(std::exchange(item.m_FirstIndex, triangles->size()));
            triangles->insert(triangles->end(), first, first + std::ptrdiff_t(item.m_IndexCount));
        }
    std::swap(m_Triangles, *triangles);
}
}
