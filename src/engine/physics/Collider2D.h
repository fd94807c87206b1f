#pragma once

#include "engine/scene/World.h"

namespace engine
{
// A flat area that fingers meet, seen along the world's z axis: what lies before or behind it makes no difference.
class Collider2D : public Component
{
    ENGINE_CLASS(Collider2D, Component)

public:
    // Those that are switched on.
    static const std::vector<Ref<Collider2D>>& All();
    // A point of the world.
    bool Covers(Vector2 point) const;

protected:
    void OnEnable() override;
    void OnDisable() override;

    // The corners in the space of the object.
    virtual std::vector<Vector2> Outline() const = 0;
};

// Crossing outlines leave holes.
class PolygonCollider2D : public Collider2D
{
    ENGINE_CLASS(PolygonCollider2D, Collider2D)

public:
    const std::vector<Vector2>& Points() const { return m_Points; }
    void SetPoints(std::vector<Vector2> points) { m_Points = std::move(points); }

protected:
    std::vector<Vector2> Outline() const override { return m_Points; }

private:
    std::vector<Vector2> m_Points;
};

class BoxCollider2D : public Collider2D
{
    ENGINE_CLASS(BoxCollider2D, Collider2D)

public:
    Vector2 Size() const { return m_Size; }
    void SetSize(Vector2 size) { m_Size = size; }
    Vector2 Centre() const { return m_Centre; }
    void SetCentre(Vector2 centre) { m_Centre = centre; }

protected:
    std::vector<Vector2> Outline() const override;

private:
    Vector2 m_Centre, m_Size{1, 1};
};
}
