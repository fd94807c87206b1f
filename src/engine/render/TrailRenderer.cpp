/*
 * Remembers where the object has been and draws a ribbon through those places. Each late frame
 * adds a point at the front once the object has moved far enough, and drops points at the back
 * that are too old. Draw works out width and colour from the age of each point, so nothing but
 * place and time is stored.
 */
#include "engine/render/TrailRenderer.h"

#include "engine/base/Reused.h"
#include "engine/render/Ribbon.h"

namespace engine
{
ENGINE_FIELDS(TrailRenderer, m_Duration, m_Step, m_StartWidth, m_EndWidth, m_StartColour, m_EndColour)

void TrailRenderer::SetColour(Colour start, Colour end)
{
    m_StartColour = start;
    m_EndColour = end;
}

void TrailRenderer::OnCreate()
{
    if (!SharedMaterial())
        SetSharedMaterial(Material::Plain());
}

void TrailRenderer::OnEnable()
{
    Super::OnEnable();
    // What it was before is no way that the object has come.
    Clear();
}

void TrailRenderer::OnLateFrame()
{
    const double now = World::Current().Now();
    const Vector3 place = Owner()->Position();
    if (m_Points.empty() || Vector3::Distance(m_Points.front().m_Place, place) >= m_Step)
        m_Points.push_front({place, now});
    // Ages grow towards the back, so the first point that is young enough ends the search. This
    // also runs while the object rests, which lets the trail shrink.
    while (!m_Points.empty() && now - m_Points.back().m_Time > m_Duration)
        m_Points.pop_back();
}

Bounds TrailRenderer::LocalBounds() const
{
    Bounds bounds;
    // Points are kept in the world, so they are converted anew as the object moves.
    for (const sPoint& point : m_Points)
        bounds.Add(Owner()->ToLocal(point.m_Place));
    return bounds;
}

void TrailRenderer::Draw(DrawList& list)
{
    if (m_Points.empty() || m_Duration <= 0)
        return;
    const double now = World::Current().Now();
    // From the object itself on, which has moved less than a step since the newest point.
    static std::vector<sRibbonPoint> s_Points;
    Reused points(s_Points);
    points->push_back({Owner()->Position(), m_StartWidth, m_StartColour});
    for (const sPoint& point : m_Points)
    {
        // With a duration of 1 and widths from 0.1 to 0, a point 0.25 seconds old is 0.075 wide.
        const float age = float(now - point.m_Time) / m_Duration;
        points->push_back({point.m_Place, Lerp(m_StartWidth, m_EndWidth, age), Lerp(m_StartColour, m_EndColour, age)});
    }
    DrawRibbon(list, *this, *points, SharedMaterial());
}
}
