/*
 * Shows the brush on the screen while ground is painted, with a trail and particles that suit the
 * ground. UpdateEffect chooses colour and particles for a ground and leaves everything stopped;
 * ActivateEffect begins a stroke, MoveEffect follows it, and StopEffect hides the brush again.
 * Particle systems are made when a ground is first chosen and kept for the next time, so
 * m_Particles just points at the current one.
 */
#include "game/builder/painter/GridPainterTouchEffect.h"

#include "core/extensions/FixedMap.h"
#include "engine/render/Camera.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(GridPainterTouchEffect, m_TrailRenderer, m_Particles, m_BrushContainer, m_BrushPaitSprite, m_ShortGreenGrassColor,
              m_LongDarkGrassColor, m_Water_Color, m_WastelandColor, m_LavaColor, m_WhiteSnowColor, m_IceColor, m_DeadLeavesColor,
              m_GreenSwampColor, m_SandColor, m_BeachWaterColor, m_AsphaltColor, m_CobblestoneColor, m_FantasyGrassColor,
              m_MagicalWaterColor, m_ConfettiAsphaltColor, m_BoardwalkColor)

namespace
{
constexpr std::string_view PARTICLES_FOLDER = "Prefabs/GridPainter/";
// Written out because the names can't be derived from the ids: "LongDarkGrass" uses
// "LongGrassParticles", and "CobbleStoneParticles" has a capital S that its id lacks.
constexpr auto TERRAIN_ID_TO_PARTICLES = MakeFixedMap<std::string_view, std::string_view>({
    {"Water", "WaterParticles"},
    {"ShortGreenGrass", "GreenGrassParticles"},
    {"LongDarkGrass", "LongGrassParticles"},
    {"WhiteSnow", "WhiteSnowParticles"},
    {"Ice", "IceParticles"},
    {"DeadLeaves", "DeadLeavesParticles"},
    {"GreenSwamp", "GreenSwampParticles"},
    {"Wasteland", "WastelandParticles"},
    {"Lava", "LavaParticles"},
    {"Cobblestone", "CobbleStoneParticles"},
    {"Asphalt", "AsphaltParticles"},
    {"Sand", "SandParticles"},
    {"BeachWater", "BeachWaterParticles"},
    {"FantasyGrass", "FantasyGrassParticles"},
    {"MagicalWater", "MagicalWaterParticles"},
    {"ConfettiAsphalt", "ConfettiAsphaltParticles"},
    {"Boardwalk", "BoardwalkParticles"},
});
constexpr float PAINT_ALPHA = 0.8f;
// Depths before the camera of the controls.
constexpr float EFFECT_DEPTH = 10;
constexpr Vector3 PARTICLES_PLACE{0, 0, -5};
}

void GridPainterTouchEffect::OnCreate()
{
    // From now on only this trail changes its colour.
    if (m_TrailRenderer)
        m_TrailRenderer->OwnMaterial();
    // The colours are copied here once, so changing one of the fields later has no effect on the
    // painting. The keys have to match the ids that UpdateEffect is given.
    m_TerrainIdToColor = {
        {"ShortGreenGrass", m_ShortGreenGrassColor},
        {"LongDarkGrass", m_LongDarkGrassColor},
        {"Water", m_Water_Color},
        {"Wasteland", m_WastelandColor},
        {"Lava", m_LavaColor},
        {"WhiteSnow", m_WhiteSnowColor},
        {"Ice", m_IceColor},
        {"DeadLeaves", m_DeadLeavesColor},
        {"GreenSwamp", m_GreenSwampColor},
        {"Sand", m_SandColor},
        {"BeachWater", m_BeachWaterColor},
        {"Asphalt", m_AsphaltColor},
        {"Cobblestone", m_CobblestoneColor},
        {"FantasyGrass", m_FantasyGrassColor},
        {"MagicalWater", m_MagicalWaterColor},
        {"ConfettiAsphalt", m_ConfettiAsphaltColor},
        {"Boardwalk", m_BoardwalkColor},
    };
}

void GridPainterTouchEffect::UpdateEffect(const std::string& newId)
{
    // Has to come first: it stops the particles of the previous ground, which can't be reached
    // through m_Particles once that points to others.
    StopEffect();
    if (const auto cached = m_CachedParticleSystems.find(newId); cached != m_CachedParticleSystems.end())
        m_Particles = cached->second;
    else if (TERRAIN_ID_TO_PARTICLES.contains(newId))
    {
        const auto original = Load<ParticleSystem>(std::string(PARTICLES_FOLDER) + std::string(TERRAIN_ID_TO_PARTICLES.at(newId)));
        if (original)
        {
            // The copy hangs below this object and moves along with it. It takes over the layer,
            // too, and is silenced until MoveEffect plays it.
            m_Particles = Instantiate(original, Owner());
            m_Particles->Owner()->SetLocalPosition(PARTICLES_PLACE);
            m_Particles->Owner()->SetLayerOfAll(Owner()->Layer());
            m_Particles->StopAndClear();
            m_CachedParticleSystems[newId] = m_Particles;
        }
    }

    const auto colour = m_TerrainIdToColor.find(newId);
    // For a ground without a colour, trail and brush stay as they were.
    if (colour == m_TerrainIdToColor.end())
        return;
    const Colour paint = colour->second.WithAlpha(PAINT_ALPHA);
    if (m_TrailRenderer)
        m_TrailRenderer->OwnMaterial()->SetColour(paint);
    if (m_BrushPaitSprite)
        m_BrushPaitSprite->SetColor(paint);
}

void GridPainterTouchEffect::ActivateEffect(Vector3 position)
{
    // Moves before clearing; the other way round the trail would draw a line from the end of the
    // last stroke to the beginning of this one.
    MoveEffect(position);
    if (m_TrailRenderer)
        m_TrailRenderer->Clear();
}

void GridPainterTouchEffect::MoveEffect(Vector3 screenPosition)
{
    const Ref<Camera> camera = CameraManager::Instance()->GUICamera();
    if (!camera)
        return;
    Vector3 place = camera->ScreenToWorld(screenPosition);
    // The depth from the conversion is replaced by a fixed one. With the offset of (15, 50, -15)
    // the brush ends up at a depth of 10 - 15 = -5.
    place.z = EFFECT_DEPTH;
    Owner()->SetPosition(place);
    if (m_BrushContainer)
    {
        m_BrushContainer->SetPosition(place + BRUSH_CONTAINER_OFFSET);
        m_BrushContainer->SetActive(true);
    }
    // This runs for each movement of the finger, so particles that already play are left to go on.
    if (m_Particles && !m_Particles->IsPlaying())
        m_Particles->Play();
}

void GridPainterTouchEffect::StopEffect()
{
    // The particles stay chosen, so the next MoveEffect can play them again without UpdateEffect.
    if (m_Particles)
        m_Particles->Stop();
    if (m_TrailRenderer)
        m_TrailRenderer->Clear();
    if (m_BrushContainer)
        m_BrushContainer->SetActive(false);
}
}
