#pragma once

#include "engine/render/Renderer.h"

namespace engine
{
struct sRibbonPoint
{
    Vector3 m_Place;
    float m_Width = 0;
    Colour m_Colour;
};

// A band through points of the world that turns its flat side to the camera.
void DrawRibbon(DrawList& list, const Renderer& renderer, std::span<const sRibbonPoint> points, Ref<Material> material);
}
