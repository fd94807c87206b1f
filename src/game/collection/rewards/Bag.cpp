/*
 * Plays a gift bag that is torn open tap by tap. Each accepted tap raises m_CurrentIndex, and that
 * number picks the layer to show, the pieces that fly off and the ray that shines out, and sets
 * how strongly the bag shakes and grows. Init records the resting values once, Reset goes back to
 * them, and Activate lets touches in. The last tap shuts touches out again and tells the
 * listeners; when the last ray has grown, Hide clears away what is left.
 */
#include "game/collection/rewards/Bag.h"

#include "audio/PlaySound.h"
#include "core/time/StoppableRoutine.h"
#include "engine/physics/Collider.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "game/catalogue/tables/SFXData.h"

namespace game
{
ENGINE_FIELDS(Bag, m_InitOnAwake, m_TouchCollider, m_ShakeAnchor, m_CoreBagPieces, m_LightsRays, m_BagPiecesB, m_BagPiecesC, m_BagPiecesD,
              m_BagPiecesE, m_InYourFacePiece, m_SonicBooms, m_BagGlowRenderer, m_OnTapParticles, m_OverallParticles, m_MovementParticles,
              m_FTUXParticleEffect, m_BagMaterial, m_ShakePanelAnchor, m_LockedDisplay)

void Bag::sLocalPose::ApplyTo(SceneObject& object) const
{
    object.SetLocalPosition(m_Position);
    object.SetLocalRotation(m_Rotation);
    object.SetLocalScale(m_Scale);
}

// Taps count from 1, lists from 0: tap 3 gives the third list, m_BagPiecesD. Numbers outside the
// range are clamped to the first or last tap. There are four lists, so TOTAL_TAP must not exceed
// 4.
const std::vector<Ref<SceneObject>>& Bag::PiecesOf(int tap) const
{
    const std::array lists{&m_BagPiecesB, &m_BagPiecesC, &m_BagPiecesD, &m_BagPiecesE};
    return *lists[std::clamp(tap, 1, TOTAL_TAP) - 1];
}

template <class Call>
void Bag::ForAllPieces(Call call) const
{
    for (int tap = 1; tap <= TOTAL_TAP; ++tap)
        for (const Ref<SceneObject>& piece : PiecesOf(tap))
            call(piece);
}

// Its beginning and end

void Bag::OnCreate()
{
    // Poses are taken before Init, because Init ends in Reset, which puts the pieces back to them.
    ForAllPieces([this](const Ref<SceneObject>& piece) { m_InitialPoses[piece] = sLocalPose::Of(*piece); });
    // Belongs to none of the four lists, so ForAllPieces does not reach it. DeactivateLayers
    // treats it separately for the same reason.
    m_InitialPoses[m_InYourFacePiece] = sLocalPose::Of(*m_InYourFacePiece);
    if (m_InitOnAwake)
        Init();
}

void Bag::Init()
{
    // A second run would take a bag that has already grown for the resting one, and hang its rings
    // elsewhere again.
    if (std::exchange(m_IsInitialized, true))
        return;
    m_Touch.RegisterTouchComponent(eTouchPriority::INTERFACE1);
    // One hand may hold the tablet while the other opens the bag.
    m_Touch.GetTouchHandler().m_HandleMultipleTouch = true;
    // Taps count only after Activate.
    DeactivateTouch();
    m_InitialBagScale = Owner()->LocalScale();
    // The rings stay as they are while the bag jumps.
    for (const Ref<SceneObject>& ring : m_SonicBooms)
        ring->AttachKeepingWorld(Owner()->Parent());
    // The base to which PlayOverallParticles adds for each tap.
    m_InitialOverallEmission = m_OverallParticles->Rate();
    if (m_ShakePanelAnchor)
        m_ShakePanelAnchorInitialPose = sLocalPose::Of(*m_ShakePanelAnchor);
    // Last, since it needs the scale recorded above.
    Reset();
}

void Bag::Reset()
{
    if (m_BagMaterial)
        m_BagMaterial->SetTexture(Load<Texture>(BagTexturePath()));
    Owner()->SetLocalScale(m_InitialBagScale);
    for (const auto& [piece, pose] : m_InitialPoses)
        pose.ApplyTo(*piece);
    for (const Ref<SceneObject>& ring : m_SonicBooms)
    {
        ring->SetLocalScale({});
        ring->SetActive(false);
    }
    if (m_BagGlowRenderer)
        m_BagGlowRenderer->OwnMaterial()->SetAlpha(BAG_GLOW_RENDERER_INVISIBLE_ALPHA);
    // Leaves the closed bag: the first core layer visible, rays and loose pieces hidden.
    DeactivateLayers(false);
}

void Bag::OnDestroy()
{
    m_Touch.UnregisterTouchComponent();
    m_ShakeTween.Kill();
    m_BagGlowRendererTween.Kill();
    // The tweens of the rings end before the rings themselves are destroyed.
    for (const Tween& tween : m_SonicBoomTweens)
        tween.Kill();
    // Since Init they hang on the bag's parent, so they would not go with the bag.
    for (const Ref<SceneObject>& ring : m_SonicBooms)
        Destroy(ring);
}

void Bag::DeactivateLayers(bool all)
{
    for (std::size_t i = 0; i < m_CoreBagPieces.size(); ++i)
        m_CoreBagPieces[i]->SetActive(i == 0 && !all);
    for (const Ref<SceneObject>& ray : m_LightsRays)
    {
        ray->SetActive(false);
        // Rays wait at size zero, from which ShineOut lets them grow.
        ray->SetLocalScale({});
    }
    ForAllPieces([](const Ref<SceneObject>& piece) { piece->SetActive(false); });
    m_InYourFacePiece->SetActive(false);
}

// Taps

void Bag::Activate()
{
    m_IsActive = true;
    // Touches need both the collider and the flag: the collider lets them arrive, and OnTapped
    // checks the flag. DeactivateTouch takes both back.
    m_TouchCollider->SetEnabled(true);
    PlayShakeAnimation();
    PlayBagGlowAnimation(true, true);
    PlayOverallParticles();
}

void Bag::DeactivateTouch()
{
    m_IsActive = false;
    m_TouchCollider->SetEnabled(false);
}

bool Bag::OnTouchBegan(const TouchEvent&)
{
    // Further fingers put down while m_IsTouching is set are not taps of their own, but the touch
    // is still claimed.
    if (!std::exchange(m_IsTouching, true))
        OnTapped();
    return true;
}

void Bag::OnTapped()
{
    // A tap during the answer to the last one is dropped, not kept for later.
    if (!m_IsActive || m_IsTapAnimationPlaying)
        return;
    // Raised before anything else, because the listeners and each step of Progress work with the
    // number of the present tap.
    ++m_CurrentIndex;
    m_OnTapDelegate.Raise();
    Progress();
    if (!IsOpened())
        return;
    // Touches are off before the listeners hear of the last tap.
    DeactivateTouch();
    m_OnLastTapDelegate.Raise();
}

void Bag::Progress()
{
    // With four layers, tap 1 hides layer 0 and shows layer 1, while tap 4 hides layer 3, finds no
    // next one and opens the bag. OnTapped asks IsOpened instead, so the number of layers has to
    // fit the number of taps.
    const std::size_t stage = m_CurrentIndex;
    if (stage - 1 < m_CoreBagPieces.size())
        m_CoreBagPieces[stage - 1]->SetActive(false);
    if (stage < m_CoreBagPieces.size())
    {
        m_CoreBagPieces[stage]->SetActive(true);
        Global::SFXData::PlayTabPayoffBagSFX(m_CurrentIndex);
    }
    else
        Open();
    Burst();
    ShineOut();
    Answer();
    PlayShakeAnimation();
}

void Bag::Open()
{
    constexpr float FACE_SCALE = 30, FACE_DURATION = 0.25f, FACE_TURN_DURATION = 0.22f;
    constexpr Vector3 FACE_TURN{0, 0, 232};
    HideBagGlow();
    m_InYourFacePiece->SetActive(true);
    const Ref<SceneObject> face = m_InYourFacePiece;
    // Grows towards the child until it fills the view, and is gone the moment it is full size.
    ScaleTo(face, FACE_SCALE, FACE_DURATION).Ease(eEase::IN_QUAD).OnComplete([face] { face->SetActive(false); });
    TurnTo(face, FACE_TURN, FACE_TURN_DURATION, eTurn::ADD_OWN);
    PlaySound("QVBX_PO_BagOpen");
    StartStoppableRoutine(this, PushFinalPiece());
}

Routine Bag::PushFinalPiece()
{
    // Shorter than the 0.25 seconds of the big piece, so the listeners start while that is still
    // in front.
    co_yield PausableWaitForSeconds(0.15f);
    m_OnFinalBagPiecePushedDelegate.Raise();
}

// In all directions across the screen, not towards the child.
void Bag::Burst()
{
    const Vector3 middle = Owner()->Position();
    for (const Ref<SceneObject>& piece : PiecesOf(m_CurrentIndex))
    {
        piece->SetActive(true);
        const Vector3 place = piece->Position();
        // Depth is levelled first and the direction brought to length 1, so near and far pieces
        // get the same push. A piece 3 to the right and 4 above flies towards 0.6 and 0.8 of
        // FORCE_PUSH.
        MoveTo(piece, (Vector3{place.x, place.y, middle.z} - middle).Normalized() * FORCE_PUSH, PUSH_DURATION).Ease(eEase::IN_QUAD);
    }
}

void Bag::ShineOut()
{
    // Taps beyond the number of rays shine no further.
    if (std::size_t(m_CurrentIndex) > m_LightsRays.size())
        return;
    const Ref<SceneObject> ray = m_LightsRays[m_CurrentIndex - 1];
    // Counted before the ray grows, since OnLightRayGrown finds its ray by this number.
    ++m_LightRaysToShakeIndex;
    ray->SetActive(true);
    ScaleTo(ray, 1, PUSH_DURATION).Ease(eEase::IN_QUAD).OnComplete(this, &Bag::OnLightRayGrown);
}

void Bag::OnLightRayGrown()
{
    // The last ray does not tremble: once it is full size, the whole bag begins to go.
    if (m_LightRaysToShakeIndex >= TOTAL_TAP - 1)
        return Hide();
    constexpr float STRENGTH = 0.05f;
    // Runs without end, so it is kept for KillLightShakes to stop it.
    m_LightShakes[m_LightRaysToShakeIndex] =
        ShakeScale(m_LightsRays[m_LightRaysToShakeIndex], {STRENGTH, STRENGTH, STRENGTH}, 1, {.m_Swings = 20, .m_FadesOut = false})
            .Forever(eLoop::INCREMENTAL);
}

void Bag::KillLightShakes()
{
    for (const Tween& shake : m_LightShakes)
        shake.Kill();
}

// The whole bag jumps and grows.
void Bag::Answer()
{
    m_IsTapAnimationPlaying = true;
    // Stronger with each tap: the first has factor 2, the second 3. The flag falls on kill, so a
    // turn that is broken off frees the next tap too.
    PunchTurn(Owner(), INITIAL_PUNCH_SCALE * float(m_CurrentIndex + 1), TAP_DURATION, PUNCH_SCALE_VIBRATO, PUNCH_SCALE_ELASTICITY)
        .OnKill([this] { m_IsTapAnimationPlaying = false; });
    // Counted from the resting size, not from the present one. The third tap aims at three steps
    // above it, even if an earlier growth was cut short.
    ScaleTo(Owner(), m_InitialBagScale + BAG_SCALE_UP_PER_HIT * float(m_CurrentIndex), TAP_DURATION).Ease(eEase::OUT_BOUNCE);
    StartStoppableRoutine(this, PlaySonicBooms());
    m_OnTapParticles->StopAndClear();
    // The old particles are cleared first; then the first tap throws twice TAP_PARTICLES_PER_TAP,
    // the second three times.
    m_OnTapParticles->SetBursts({{0, TAP_PARTICLES_PER_TAP * (m_CurrentIndex + 1)}});
    m_OnTapParticles->Play();
    PlayOverallParticles();
}

Routine Bag::PlaySonicBooms()
{
    PlaySonicBoom(0);
    co_yield PausableWaitForSeconds(TIME_BETWEEN_SONIC_BOOM);
    PlaySonicBoom(1);
}

void Bag::PlaySonicBoom(std::size_t index)
{
    constexpr float DURATION = 0.3f;
    if (index >= m_SonicBooms.size() || index >= m_SonicBoomTweens.size())
        return;
    const Ref<SceneObject> ring = m_SonicBooms[index];
    // A growth still under way would otherwise hide the ring in the middle of the new one.
    m_SonicBoomTweens[index].Kill();
    ring->SetActive(true);
    ring->SetLocalScale({});
    const auto hide = [ring]
    {
        ring->SetActive(false);
        ring->SetLocalScale({});
    };
    m_SonicBoomTweens[index] = ScaleTo(ring, SONIC_BOOM_FULL_SCALE, DURATION).Ease(eEase::OUT_QUAD).OnComplete(hide);
}

// The rays go, and with them all that is left of the bag.
void Bag::Hide()
{
    constexpr float DURATION = 0.75f;
    // The shakes work on the same scale as the shrinking below and would disturb it.
    KillLightShakes();
    for (const Ref<SceneObject>& ray : m_LightsRays)
    {
        const Tween shrinking = ScaleTo(ray, 0, DURATION).Ease(eEase::IN_QUAD);
        // The rays shrink equally long, so the end of one stands for the end of them all, and the
        // rest is cleared once.
        if (ray == m_LightsRays.front())
            shrinking.OnComplete([this] { DeactivateLayers(true); });
    }
}

// What it does while it waits

void Bag::PlayShakeAnimation()
{
    m_ShakeTween.Kill();
    // From the beginning each time, or it would grow crooked.
    m_ShakeAnchor->SetLocalScale({1, 1, 1});
    const float strength = SHAKE_STRENGHT_PER_TAP * float(m_CurrentIndex + 1);
    const auto shake = [&](float seconds, bool fadesOut)
    { return ShakeScale(m_ShakeAnchor, {strength, strength, strength}, seconds, {SHAKE_VIBRATO, SHAKE_RANDOMNESS, fadesOut}); };
    // A closed bag shakes on without end; an opened one calms down within half a second.
    m_ShakeTween = IsOpened() ? shake(0.5f, true) : shake(1, false).Forever(eLoop::INCREMENTAL);
}

void Bag::PlayBagGlowAnimation(bool instantly, bool loop)
{
    constexpr float DURATION = 1.5f;
    if (!m_BagGlowRenderer)
        return;
    m_BagGlowRendererTween.Kill();
    const Ref<Material> glow = m_BagGlowRenderer->OwnMaterial();
    if (instantly)
    {
        glow->SetAlpha(1);
        if (loop)
            LoopBagGlow();
        return;
    }
    m_BagGlowRendererTween = FadeTo(glow, 1, DURATION).Ease(eEase::IN_OUT_QUAD);
    // The loop may start only when the glow is full, or it would cut off the fade.
    if (loop)
        m_BagGlowRendererTween.OnComplete(this, &Bag::LoopBagGlow);
}

void Bag::LoopBagGlow()
{
    m_BagGlowRendererTween.Kill();
    // Swings between full and three quarters, two seconds each way. Both callers reach it at full
    // alpha.
    m_BagGlowRendererTween = FadeTo(m_BagGlowRenderer->OwnMaterial(), 0.75f, 2).Ease(eEase::IN_OUT_QUAD).Forever(eLoop::YOYO);
}

void Bag::HideBagGlow()
{
    if (!m_BagGlowRenderer)
        return;
    m_BagGlowRendererTween.Kill();
    m_BagGlowRendererTween =
        FadeTo(m_BagGlowRenderer->OwnMaterial(), BAG_GLOW_RENDERER_INVISIBLE_ALPHA, BAG_GLOW_RENDERER_FADE_OUT_DURATION)
            .Ease(eEase::IN_OUT_QUAD);
}

void Bag::PlayOverallParticles()
{
    // The first call only starts them at their own rate. Later ones find them playing and raise
    // it: two steps above the base after tap 2.
    if (m_OverallParticles->IsPlaying())
        m_OverallParticles->SetRate(m_InitialOverallEmission + OVERALL_PARTICLES_EMISSION_PER_TAP * float(m_CurrentIndex));
    else
        m_OverallParticles->Play();
}

// It has come forward before it arrives in the middle.
void Bag::FlyToMiddle(Ref<Component> owner, float duration, std::function<void()> onArrival)
{
    // With a duration of 1.5 seconds, height and depth are done after 1 and the sideways way after
    // 1.5.
    const float forward = duration * 2 / 3;
    // Ties each motion to the owner that was passed in, not to the bag.
    const auto run = [&](const Tween& tween) { return tween.Ease(eEase::IN_OUT_QUAD).Of(owner); };
    // The arrival hangs on this motion because it takes the full duration; height and depth end
    // too early for it.
    run(MoveTo(Owner(), eAlong::X, 0, duration)).OnComplete(std::move(onArrival));
    run(MoveTo(Owner(), eAlong::Y, -60, forward));
    run(MoveTo(Owner(), eAlong::Z, -410, forward));
    run(ScaleTo(Owner(), 130, duration));
    PlayBagGlowAnimation(false, false);
    PlayOverallParticles();
    PlayMovementParticles();
}

void Bag::PlayMovementParticles()
{
    if (!m_MovementParticles->IsPlaying())
        m_MovementParticles->Play();
}

void Bag::UpdateLockedDisplay(bool useForced, bool forced)
{
    if (!m_LockedDisplay)
        return;
    // Shown only when both are true; a forced value without useForced counts as not locked.
    // Listeners are told the same result, but only if there is a display.
    m_LockedDisplay->SetActive(useForced && forced);
    m_OnLockedIconStatusChanged.Raise(useForced && forced);
}

void Bag::ResetPanelShakeScale(bool immediately)
{
    constexpr float DURATION = 0.5f;
    if (!m_ShakePanelAnchor)
        return;
    // The pose that Init recorded. At once it is set as a whole; otherwise place, turn and size go
    // back side by side in half a second.
    const sLocalPose& rest = m_ShakePanelAnchorInitialPose;
    if (immediately)
        return rest.ApplyTo(*m_ShakePanelAnchor);
    MoveLocalTo(m_ShakePanelAnchor, rest.m_Position, DURATION);
    TurnTo(m_ShakePanelAnchor, rest.m_Rotation.ToAngles(), DURATION);
    ScaleTo(m_ShakePanelAnchor, rest.m_Scale, DURATION);
}
}
