/*
 * Flies an object along a curved way of waypoints, with trails, particles, animations and a
 * repeated sound. OnCreate notes its scale and roll and makes the two materials that its renderers
 * share, so it has to run before the first PlaySequence. PlaySequence ends any earlier flight,
 * joins the waypoints and starts the movement, the animators and the sound timer. A room camera in
 * the play state decides both which way in and out is taken and whether the object fades or grows
 * and shrinks. A finished flight and a stopped one both end in OnSequenceCompleted.
 */
#include "game/builder/ambience/AerialObject.h"

#include "audio/AudioManager.h"
#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/ListExtensions.h"
#include "engine/render/MeshRenderer.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/tables/SFXData.h"

namespace game
{
ENGINE_FIELDS(AerialObject, m_BaseContainer, m_AerialObjectTransform, m_AerialRenderers, m_AerialAnimators, m_Waypoints,
              m_NormalIntroWaypoints, m_NormalOutroWaypoints, m_HighEndIntroWaypoints, m_HighEndOutroWaypoints, m_Duration, m_EaseType,
              m_AppearDisappearDuration, m_OnlyPlaySFXOnce, m_TrailRenderers, m_ParticleSystems)

namespace
{
using SFX = Global::SFXData::AerialSFXs;

// How far ahead on its way it looks.
constexpr float LOOK_AHEAD = 0.001f;

// Works on a copy, so that the material that was passed in keeps its own shader.
Held<Material> CopyWith(const Ref<Material>& material, const char* shader)
{
    const Held<Material> copy = material->Copy();
    copy->SetShader(shader);
    return copy;
}
}

void AerialObject::OnCreate()
{
    // Has to be read before any flight, since StopSequence sets the scale to zero and the true
    // size would be lost.
    m_InitialObjectScale = m_AerialObjectTransform->LocalScale();
    m_InitialLocalZEulerAngle = m_AerialObjectTransform->LocalAngles().z;
    // Renderers that were set by hand win; only without them are all those below the object taken.
    if (m_AerialRenderers.empty())
        for (const Ref<MeshRenderer>& renderer : m_AerialObjectTransform->GetAllBelow<MeshRenderer>())
            m_AerialRenderers.push_back(renderer);
    if (!m_AerialRenderers.empty())
    {
        // The first renderer's material stands for all: ShowMaterial gives its copies to every
        // renderer that has a material.
        const Ref<Material> material = m_AerialRenderers.front()->SharedMaterial();
        m_SharedDiffuseMaterial = CopyWith(material, "Shaders/Diffuse");
        m_SharedTransparentMaterial = CopyWith(material, "Shaders/Transparent/Diffuse");
        ShowMaterial(m_SharedDiffuseMaterial);
    }
    m_SFXTimer.m_IsHandlingPauseManager = true;
    const float cap = SFX::AERIAL_SFX_WAIT_TIME_CEILING_CAP;
    // Half the flight, but no more than the cap: a flight of 20 waits 10 if the cap is higher. For
    // a single sound the wait is the whole cap, and it relies on the flight ending, which stops
    // the timer, before that has passed.
    m_SFXWaitTime = m_OnlyPlaySFXOnce ? cap : std::min(m_Duration / 2, cap);
}

// The steps of the flight call back into this object, so the flight must not outlive it.
void AerialObject::OnDestroy() { m_AerialSequence.Kill(); }

bool AerialObject::UsingHighEndIntroOutro() const { return bool(PlayState::Now().m_RoomCamera); }

std::vector<Vector3> AerialObject::AssembleWaypoints() const
{
    const bool isInRoom = UsingHighEndIntroOutro();
    std::vector<Vector3> way;
    // Way in, common part, way out, in this order: 2, 3 and 2 points make a way of 7.
    for (const auto* const part : {isInRoom ? &m_HighEndIntroWaypoints : &m_NormalIntroWaypoints, &m_Waypoints,
                                   isInRoom ? &m_HighEndOutroWaypoints : &m_NormalOutroWaypoints})
        for (const Ref<SceneObject>& point : *part)
            way.push_back(point->Position());
    return way;
}

void AerialObject::PlaySequence()
{
    // Must come before the effects are switched on, because it switches them off.
    StopSequence();
    SetVisualEffect(true);
    const Vector3 angles = m_BaseContainer->LocalAngles();
    // A random heading for each flight. It is set before the waypoints are read, so that points
    // below the container turn with it.
    m_BaseContainer->SetLocalAngles({angles.x, GlobalRandom().Float(0, 360), angles.z});

    const std::vector<Vector3> way = AssembleWaypoints();
    const Ref<SceneObject> body = m_AerialObjectTransform;
    // Needs at least one waypoint in the chosen lists; an empty way has no front.
    body->SetPosition(way.front());
    Sequence flight;
    // It never leans into its bends.
    flight.Append(MoveAlong(body, way, m_Duration, ePath::CURVED, LOOK_AHEAD)
                      .Ease(m_EaseType)
                      .OnStep(
                          [this, body]
                          {
                              const Vector3 angles = body->LocalAngles();
                              body->SetLocalAngles({angles.x, angles.y, m_InitialLocalZEulerAngle});
                          }));
    // With a flight of 20 and 2 for disappearing, this is 18, so that both end together. The
    // flight must not be shorter than the disappearing.
    const float end = m_Duration - m_AppearDisappearDuration;
    if (UsingHighEndIntroOutro())
    {
        // StopSequence has just set the scale to zero, and a fade would not show on an object of
        // no size.
        body->SetLocalScale({1, 1, 1});
        flight.CallAt(0, this, &AerialObject::FadeInRenderers).CallAt(end, this, &AerialObject::FadeOutRenderers);
    }
    else
    {
        body->SetLocalScale({});
        // An earlier flight in a room ends on the transparent material at alpha 0, with which the
        // object would stay unseen.
        ShowMaterial(m_SharedDiffuseMaterial);
        flight.Insert(0, ScaleTo(body, m_InitialObjectScale, m_AppearDisappearDuration).Ease(eEase::LINEAR))
            .Insert(end, ScaleTo(body, 0, m_AppearDisappearDuration).Ease(eEase::LINEAR));
    }
    m_AerialSequence = flight.OnComplete(this, &AerialObject::OnSequenceCompleted);

    if (!m_AerialAnimators.empty())
        m_DeSyncAnimatorsRoutine = Start(DeSyncAnimators());
    m_SFXTimer.m_OnDone = [this] { OnSFXTimerDone(); };
    m_SFXTimer.Start(FIRST_SFX_WAIT_TIME);
}

void AerialObject::StopSequence()
{
    m_AerialSequence.Kill();
    m_DeSyncAnimatorsRoutine.Stop();
    m_AerialObjectTransform->SetLocalScale({});
    // Called directly, so that effects and timer also end when the flight is cut short.
    OnSequenceCompleted();
}

void AerialObject::OnSequenceCompleted()
{
    SetVisualEffect(false);
    m_SFXTimer.Stop();
}

void AerialObject::OnSFXTimerDone()
{
    // A pack without an entry in the table stays silent, though the timer goes on.
    if (const char* const sound = GetValue(SFX::SFX_NAME_PER_STORE_PACK, m_AssociatedPackName, nullptr))
        AudioManager::Instance()->Play3DSFXUnderTransform(this, m_AerialObjectTransform, sound);
    m_SFXTimer.Start(m_SFXWaitTime);
}

void AerialObject::SetVisualEffect(bool isOn)
{
    for (const Ref<TrailRenderer>& trail : m_TrailRenderers)
    {
        trail->Clear();
        trail->SetEnabled(isOn);
    }
    for (const Ref<ParticleSystem>& particles : m_ParticleSystems)
        isOn ? particles->Play() : particles->StopAndClear();
}

void AerialObject::ShowMaterial(Ref<Material> material)
{
    for (const Ref<Renderer>& renderer : m_AerialRenderers)
        if (renderer->MaterialCount() > 0)
            renderer->SetSharedMaterial(material);
}

void AerialObject::FadeInRenderers()
{
    // Alpha goes to zero before the material is shown, or the object would flash up at the alpha
    // left from before.
    m_SharedTransparentMaterial->SetAlpha(0);
    ShowMaterial(m_SharedTransparentMaterial);
    FadeTo(m_SharedTransparentMaterial, 1, m_AppearDisappearDuration)
        .Of(this)
        .OnComplete([self = Ref(this)] { self->ShowMaterial(self->m_SharedDiffuseMaterial); });
}

void AerialObject::FadeOutRenderers()
{
    SetVisualEffect(false);
    ShowMaterial(m_SharedTransparentMaterial);
    FadeTo(m_SharedTransparentMaterial, 0, m_AppearDisappearDuration).Of(this);
}

Routine AerialObject::DeSyncAnimators()
{
    // A copy, so that shuffling leaves the order of the field alone. It lives in the routine, so
    // the references in the loop hold across the waits.
    std::vector<Ref<ClipPlayer>> animators = m_AerialAnimators;
    for (const Ref<ClipPlayer>& animator : animators)
        animator->SetEnabled(false);
    Shuffle(animators);
    for (const Ref<ClipPlayer>& animator : animators)
    {
        // The waits add up: three animators with 0.5 each start at 0.5, 1 and 1.5.
        co_yield Seconds(GlobalRandom().Float(LEAST_ANIMATION_DELAY, MOST_ANIMATION_DELAY));
        animator->SetEnabled(true);
    }
}
}
