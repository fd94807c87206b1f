/*
 * Turns a list of points into a ribbon whose width and colour blend from start to end. Points are
 * kept as they were given: drawing brings them into the world, bounds into the space of the
 * object.
 */
#include "engine/render/LineRenderer.h"

#include "engine/render/Ribbon.h"

namespace engine
{
ENGINE_FIELDS(LineRenderer, m_Points, m_IsInWorld, m_StartWidth, m_EndWidth, m_StartColour, m_EndColour)

void LineRenderer::SetWidth(float start, float end)
{
    m_StartWidth = start;
    m_EndWidth = end;
}

void LineRenderer::SetColour(Colour start, Colour end)
{
    m_StartColour = start;
    m_EndColour = end;
}

Bounds LineRenderer::LocalBounds() const
{
    Bounds bounds;
    for (const Vector3 point : m_Points)
        bounds.Add(m_IsInWorld ? Owner()->ToLocal(point) : point);
    return bounds;
}

void LineRenderer::Draw(DrawList& list)
{
    std::vector<sRibbonPoint> points;
    for (std::size_t i = 0; i < m_Points.size(); ++i)
    {
        // The share of the way is counted in points, not in length: of 5 points, the second gets 1
        // / 4 = 0.25. A single point gets 0, which avoids dividing by 0.
        const float way = m_Points.size() > 1 ? float(i) / float(m_Points.size() - 1) : 0;
        points.push_back({m_IsInWorld ? m_Points[i] : Owner()->ToWorld(m_Points[i]), Lerp(m_StartWidth, m_EndWidth, way),
                          Lerp(m_StartColour, m_EndColour, way)});
    }
    DrawRibbon(list, *this, points, SharedMaterial());
}

void LineRenderer::OnCreate()
{
    if (!SharedMaterial())
        SetSharedMaterial(Material::Plain());
}
}
