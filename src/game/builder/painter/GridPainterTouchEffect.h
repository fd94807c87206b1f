#pragma once

#include "engine/Engine.h"
#include "engine/base/Colour.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"

namespace game
{
class PemboSprite;

// The brush that paints the ground: it follows the finger, leaves a trail in the colour of the ground, and bits of it fly.
class GridPainterTouchEffect : public Component
{
    ENGINE_CLASS(GridPainterTouchEffect, Component)

public:
    // The brush lies beside the trail, so that both are seen.
    static constexpr Vector3 BRUSH_CONTAINER_OFFSET{15, 50, -15};

    // For a ground, by its asset name.
    void UpdateEffect(const std::string& newId);
    // Places are those of the screen.
    void ActivateEffect(Vector3 position);
    void MoveEffect(Vector3 screenPosition);
    void StopEffect();

protected:
    void OnCreate() override;

private:
    Ref<TrailRenderer> m_TrailRenderer;
    Ref<ParticleSystem> m_Particles;
    Ref<SceneObject> m_BrushContainer;
    Ref<PemboSprite> m_BrushPaitSprite;
    Colour m_ShortGreenGrassColor, m_LongDarkGrassColor, m_Water_Color, m_WastelandColor, m_LavaColor, m_WhiteSnowColor, m_IceColor,
        m_DeadLeavesColor, m_GreenSwampColor, m_SandColor, m_BeachWaterColor, m_AsphaltColor, m_CobblestoneColor, m_FantasyGrassColor,
        m_MagicalWaterColor, m_ConfettiAsphaltColor, m_BoardwalkColor;

    std::map<std::string, Colour, std::less<>> m_TerrainIdToColor;
    std::map<std::string, Ref<ParticleSystem>, std::less<>> m_CachedParticleSystems;
};
}
