/*
 * Keeps the list of 2D colliders that are switched on, and tells whether a point of the world lies
 * in one. Covers turns the corners from Outline into world places, drops their z and counts
 * crossed edges.
 */
#include "engine/physics/Collider2D.h"

namespace engine
{
ENGINE_FIELDS(Collider2D)
ENGINE_FIELDS(PolygonCollider2D, m_Points)
ENGINE_FIELDS(BoxCollider2D, m_Centre, m_Size)

namespace
{
PerRun<std::vector<Ref<Collider2D>>> s_All;
}

const std::vector<Ref<Collider2D>>& Collider2D::All() { return *s_All; }
void Collider2D::OnEnable() { s_All->push_back(this); }
void Collider2D::OnDisable() { std::erase(*s_All, Ref<Collider2D>(this)); }

bool Collider2D::Covers(Vector2 point) const
{
    std::vector<Vector2> corners = Outline();
    for (Vector2& corner : corners)
    {
        const Vector3 placed = Owner()->ToWorld({corner.x, corner.y, 0});
        corner = {placed.x, placed.y};
    }
    // A line from the point to the right leaves the area as often as it enters it, unless it began inside.
    bool isInside = false;
    for (std::size_t i = 0, before = corners.size() - 1; i < corners.size(); before = i++)
    {
        const Vector2 a = corners[i], b = corners[before];
        // One end must lie above the point's height and the other not, so a corner shared by two
        // edges counts once, and a level edge is skipped before it could divide by 0.
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y))
            isInside = !isInside;
    }
    return isInside;
}

std::vector<Vector2> BoxCollider2D::Outline() const
{
    const Vector2 half = m_Size / 2;
    return {m_Centre - half, m_Centre + Vector2{half.x, -half.y}, m_Centre + half, m_Centre + Vector2{-half.x, half.y}};
}
}
