#pragma once

#include "engine/render/Renderer.h"

namespace engine
{
// A line through some points, such as a rope.
class LineRenderer : public Renderer
{
    ENGINE_CLASS(LineRenderer, Renderer)

public:
    const std::vector<Vector3>& Points() const { return m_Points; }
    // In the world, or in the space of the object.
    void SetPoints(std::vector<Vector3> points) { m_Points = std::move(points); }
    // The line grows when it has no such point yet.
    void SetPoint(std::size_t index, Vector3 point);
    bool IsInWorld() const { return m_IsInWorld; }
    void SetInWorld(bool isInWorld) { m_IsInWorld = isInWorld; }
    void SetWidth(float start, float end);
    void SetColour(Colour start, Colour end);

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

protected:
    void OnCreate() override;

private:
    std::vector<Vector3> m_Points;
    bool m_IsInWorld = true;
    float m_StartWidth = 0.1f, m_EndWidth = 0.1f;
    Colour m_StartColour = WHITE, m_EndColour = WHITE;
};
}
