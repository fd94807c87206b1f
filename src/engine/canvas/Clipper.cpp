/*
 * Cuts the triangles of a shape along planes and gives back what lies on the inner side of all of
 * them. Cut takes planes as they are, such as AddPlanes makes from the edges of a polygon, while
 * Cover makes them from each triangle of a mask. Both send one triangle at a time through
 * CutPolygon, plane by plane, and AddPolygon turns what is left into triangles again.
 */
#include "engine/canvas/Clipper.h"

#include <algorithm>
#include <bit>

namespace engine
{
namespace
{
// Mixes each of the four bytes by itself, so that none spills into the next. Fractions are
// dropped: half way from 0 to 255 gives 127.
std::uint32_t Blend(std::uint32_t from, std::uint32_t to, float ratio)
{
    if (from == to)
        return from;
    std::uint32_t blended = 0;
    for (int shift = 0; shift < 32; shift += 8)
        blended |= std::uint32_t(Lerp(float(from >> shift & 255), float(to >> shift & 255), ratio)) << shift;
    return blended;
}

sVertex Blend(const sVertex& from, const sVertex& to, float ratio)
{
    return {Lerp(from.m_Position, to.m_Position, ratio), from.m_Normal, Lerp(from.m_Uv, to.m_Uv, ratio), Lerp(from.m_Uv2, to.m_Uv2, ratio),
            Blend(from.m_Colour, to.m_Colour, ratio)};
}

// One plane after the other takes a piece off the polygon (Sutherland and Hodgman).
void CutPolygon(std::vector<sVertex>& polygon, std::vector<sVertex>& rest, const Clipper::sPlane& plane)
{
    rest.clear();
    for (std::size_t i = 0; i < polygon.size(); ++i)
    {
        const sVertex& at = polygon[i];
        const sVertex& next = polygon[(i + 1) % polygon.size()];
        const float side = plane.Side(at.m_Position), nextSide = plane.Side(next.m_Position);
        if (side >= 0)
            rest.push_back(at);
        // Just one end has a side below zero, so the divisor cannot be zero. Sides of 3 and -1 put
        // the new corner at 3 / 4 of the way.
        if ((side >= 0) != (nextSide >= 0))
            rest.push_back(Blend(at, next, side / (side - nextSide)));
    }
    polygon.swap(rest);
}

void AddPolygon(const std::vector<sVertex>& polygon, sShape& shape)
{
    const auto first = std::uint32_t(shape.m_Vertices.size());
    shape.m_Vertices.insert(shape.m_Vertices.end(), polygon.begin(), polygon.end());
    // A fan is enough, since a triangle cut by planes stays convex. Five corners from 10 on give
    // 10 11 12, 10 12 13 and 10 13 14.
    for (std::uint32_t i = 2; i < polygon.size(); ++i)
        shape.m_Triangles.insert(shape.m_Triangles.end(), {first, first + i - 1, first + i});
}

// Cuts every triangle, and lets `finish` look at the corners of what is left.
template <class Finish>
void CutAll(const sShape& shape, std::span<const Clipper::sPlane> planes, sShape& cut, const Finish& finish)
{
    std::vector<sVertex> polygon, rest;
    for (std::size_t i = 0; i + 2 < shape.m_Triangles.size(); i += 3)
    {
        polygon.clear();
        for (std::size_t corner = i; corner < i + 3; ++corner)
            polygon.push_back(shape.m_Vertices[shape.m_Triangles[corner]]);
        for (const Clipper::sPlane& plane : planes)
            CutPolygon(polygon, rest, plane);
        for (sVertex& vertex : polygon)
            finish(vertex);
        AddPolygon(polygon, cut);
    }
}
}

void Clipper::AddPlanes(std::span<const Vector3> corners, std::vector<sPlane>& planes)
{
    // Needs at least three corners, the first three not in one line.
    const Vector3 front = Vector3::Cross(corners[1] - corners[0], corners[2] - corners[0]).Normalized();
    for (std::size_t i = 0; i < corners.size(); ++i)
    {
        const Vector3 edge = corners[(i + 1) % corners.size()] - corners[i];
        // Plane i stands upright on the polygon along the edge that begins at corner i. Cover
        // counts on this order.
        const Vector3 inward = Vector3::Cross(front, edge).Normalized();
        planes.push_back({inward, Vector3::Dot(inward, corners[i])});
    }
}

sShape Clipper::Cut(const sShape& shape, std::span<const sPlane> planes)
{
    const auto isWithin = [&](const sVertex& vertex)
    { return std::all_of(planes.begin(), planes.end(), [&](const sPlane& plane) { return plane.Side(vertex.m_Position) >= 0; }); };
    // Besides sparing work, this keeps corners shared between triangles, which CutAll writes out
    // anew for each.
    if (std::all_of(shape.m_Vertices.begin(), shape.m_Vertices.end(), isWithin))
        return shape;
    sShape cut;
    CutAll(shape, planes, cut, [](sVertex&) {});
    return cut;
}

sShape Clipper::Cover(const sShape& shape, const sShape& mask)
{
    sShape covered;
    for (std::size_t i = 0; i + 2 < mask.m_Triangles.size(); i += 3)
    {
        const sVertex& a = mask.m_Vertices[mask.m_Triangles[i]];
        const sVertex& b = mask.m_Vertices[mask.m_Triangles[i + 1]];
        const sVertex& c = mask.m_Vertices[mask.m_Triangles[i + 2]];
        const Vector3 corners[] = {a.m_Position, b.m_Position, c.m_Position};
        std::vector<sPlane> planes;
        AddPlanes(corners, planes);

        // Each corner's share in a point is how far that is from the opposite edge.
        const float toB = planes[2].Side(b.m_Position), toC = planes[0].Side(c.m_Position);
        // A mask triangle without height would divide by zero below.
        if (toB <= 0 || toC <= 0)
            continue;
        CutAll(shape, planes, covered,
               [&](sVertex& vertex)
               {
                   // Planes 2 and 0 hold the edges opposite b and c. If b is 4 away from its edge,
                   // a point 1 away has a quarter of b; what b and c leave over is the share of a.
                   const float ofB = planes[2].Side(vertex.m_Position) / toB, ofC = planes[0].Side(vertex.m_Position) / toC;
                   vertex.m_Uv2 = a.m_Uv + (b.m_Uv - a.m_Uv) * ofB + (c.m_Uv - a.m_Uv) * ofC;
               });
    }
    return covered;
}
}
