/*
 * Builds quads for shapes, and works out a fading tint from the clock whenever it is asked for, so
 * nothing has to run in each frame.
 */
#include "engine/canvas/Graphic.h"

namespace engine
{
ENGINE_FIELDS(CanvasBehaviour)
ENGINE_FIELDS(Graphic, m_Colour, m_Material, m_TakesTouches)

void sShape::AddQuad(Rect place, Rect part, std::uint32_t colour)
{
    const auto first = std::uint32_t(m_Vertices.size());
    const auto add = [&](float x, float y, float u, float v)
    { m_Vertices.push_back({.m_Position = {x, y, 0}, .m_Normal = {0, 0, -1}, .m_Uv = {u, v}, .m_Colour = colour}); };
    add(place.x, place.y, part.x, part.y);
    add(place.x, place.y + place.height, part.x, part.y + part.height);
    add(place.x + place.width, place.y + place.height, part.x + part.width, part.y + part.height);
    add(place.x + place.width, place.y, part.x + part.width, part.y);
    // Both triangles share the diagonal from corner 0 to 2. With four vertices already there they
    // are 4 5 6 and 4 6 7.
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3})
        m_Triangles.push_back(first + corner);
}

void Graphic::FadeTo(Colour tint, float seconds, bool withAlpha)
{
    // Has to come first, as Tint reads the values set below. A fade cut short goes on from what is
    // shown.
    m_TintFrom = Tint();
    m_TintTo = withAlpha ? tint : tint.WithAlpha(m_TintTo.a);
    m_FadeStart = GameTime();
    m_FadeTime = seconds;
}

void Graphic::FadeAlphaTo(float alpha, float seconds) { FadeTo(m_TintTo.WithAlpha(alpha), seconds); }

Colour Graphic::Tint() const
{
    // No time means the target at once, and no division by zero.
    return m_FadeTime > 0 ? Lerp(m_TintFrom, m_TintTo, float(GameTime() - m_FadeStart) / m_FadeTime) : m_TintTo;
}
}
