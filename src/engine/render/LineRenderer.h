#pragma once

#include "engine/render/Renderer.h"

namespace engine
{
// A line through some points, such as a rope.
class LineRenderer : public Renderer
{
    ENGINE_CLASS(LineRenderer, Renderer)

public:
    // In the world, or in the space of the object.
    void SetPoints(std::vector<Vector3> points) { m_Points = std::move(points); }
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
