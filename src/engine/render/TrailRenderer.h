#pragma once

#include "engine/render/Renderer.h"

#include <deque>

namespace engine
{
// The way that its object has come in the last moments, fading towards its end.
class TrailRenderer : public Renderer
{
    ENGINE_CLASS(TrailRenderer, Renderer)

public:
    // After all that moves.
    static constexpr int LATE_ORDER = 10000;

    // How long a point of it stays, in seconds.
    float Duration() const { return m_Duration; }
    void SetDuration(float seconds) { m_Duration = seconds; }
    void SetColour(Colour start, Colour end);
    // It begins anew where the object is then. For objects that have jumped.
    void Clear() { m_Points.clear(); }

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;

private:
    struct sPoint
    {
        Vector3 m_Place;
        double m_Time;
    };

    float m_Duration = 1;
    // Points lie at least so far apart.
    float m_Step = 0.05f;
    float m_StartWidth = 0.1f, m_EndWidth = 0;
    Colour m_StartColour = WHITE, m_EndColour{1, 1, 1, 0};
    // The newest first.
    std::deque<sPoint> m_Points;
};
}
