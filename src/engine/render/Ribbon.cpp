/*
 * Builds a band of triangles along a row of points, with two vertices at each point set apart
 * across both the line and the view, and adds it to the draw list in world space.
 */
#include "engine/render/Ribbon.h"

#include "engine/base/Reused.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"

namespace engine
{
void DrawRibbon(DrawList& list, const Renderer& renderer, std::span<const sRibbonPoint> points, Ref<Material> material)
{
    if (points.size() < 2)
        return;
    const Matrix camera = list.GetCamera().View().Inverse();
    const Vector3 eye = camera.Point({}), ahead = camera.Direction({0, 0, 1});
    static std::vector<sVertex> s_Vertices;
    static std::vector<std::uint32_t> s_Triangles;
    Reused vertices(s_Vertices);
    Reused triangles(s_Triangles);
    Vector3 side;
    for (std::size_t i = 0; i < points.size(); ++i)
    {
        // The direction runs from the point before to the point after, so a corner is shared
        // between its two sides. The first and last points stand in for their missing neighbour.
        const Vector3 place = points[i].m_Place, along = points[std::min(i + 1, points.size() - 1)].m_Place - points[i ? i - 1 : 0].m_Place;
        const Vector3 sight = list.GetCamera().IsOrthographic() ? ahead : place - eye;
        // Where it runs straight away from the eye, or two points are one, it keeps its side.
        if (const Vector3 now = Vector3::Cross(along, sight).Normalized(); now != Vector3())
            side = now;
        // Goes from 0 to 1 by the count of points, not by distance. The early return keeps the
        // divisor above zero.
        const float way = float(i) / float(points.size() - 1);
        for (const float end : {0.0f, 1.0f})
            vertices->push_back({.m_Position = place + side * ((end - 0.5f) * points[i].m_Width),
                                 .m_Uv = {way, end},
                                 .m_Colour = ToVertexColour(points[i].m_Colour)});
        // Point 1 has vertices 2 and 3 and is joined to 4 and 5 as 2, 3, 5 and 2, 5, 4.
        if (const auto first = std::uint32_t(i) * 2; i + 1 < points.size())
            triangles->insert(triangles->end(), {first, first + 1, first + 3, first, first + 3, first + 2});
    }
    list.AddInWorld(renderer, *vertices, *triangles, material);
}
}
