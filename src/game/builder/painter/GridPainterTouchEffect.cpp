#include "game/builder/painter/GridPainterTouchEffect.h"

#include "core/extensions/EnumExtensions.h"
#include "engine/render/Camera.h"
#include "game/catalogue/tables/Grounds.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(GridPainterTouchEffect, m_TrailRenderer, m_Particles, m_BrushContainer, m_BrushPaitSprite)

namespace
{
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
}

void GridPainterTouchEffect::UpdateEffect(const std::string& newId)
{
    StopEffect();
    const auto ground = Global::GROUNDS.find(MemberNamed<eTerrainType>(AssetNameToEnum(newId)));
    if (ground == Global::GROUNDS.end())
        return;
    const Global::sGround& brush = ground->second;
    if (const auto cached = m_CachedParticleSystems.find(newId); cached != m_CachedParticleSystems.end())
        m_Particles = cached->second;
    else if (const auto original = Load<ParticleSystem>(std::string("Prefabs/GridPainter/") + brush.m_Particles))
    {
        m_Particles = Instantiate(original, Owner());
        m_Particles->Owner()->SetLocalPosition(PARTICLES_PLACE);
        m_Particles->Owner()->SetLayerOfAll(Owner()->Layer());
        m_Particles->StopAndClear();
        m_CachedParticleSystems[newId] = m_Particles;
    }

    const Colour paint = Colour::Parse(brush.m_Colour)->WithAlpha(PAINT_ALPHA);
    if (m_TrailRenderer)
        m_TrailRenderer->OwnMaterial()->SetColour(paint);
    if (m_BrushPaitSprite)
        m_BrushPaitSprite->SetColor(paint);
}

void GridPainterTouchEffect::ActivateEffect(Vector3 position)
{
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
    place.z = EFFECT_DEPTH;
    Owner()->SetPosition(place);
    if (m_BrushContainer)
    {
        m_BrushContainer->SetPosition(place + BRUSH_CONTAINER_OFFSET);
        m_BrushContainer->SetActive(true);
    }
    if (m_Particles && !m_Particles->IsPlaying())
        m_Particles->Play();
}

void GridPainterTouchEffect::StopEffect()
{
    if (m_Particles)
        m_Particles->Stop();
    if (m_TrailRenderer)
        m_TrailRenderer->Clear();
    if (m_BrushContainer)
        m_BrushContainer->SetActive(false);
}
}
