#include "game/stunts/gears/Gear.h"

#include "audio/AudioManager.h"
#include "audio/PlaySound.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/zones/TrackEvent.h"

namespace game
{
ENGINE_FIELDS(Gear, m_TrackEvent, m_Land, m_Smoke, m_IdleParticles, m_BurstParticles, m_TrailRenderer, m_VisualAnchor, m_Collider,
              m_TrackEventCollider, m_GearStart, m_GearLoop, m_GearEnd)

namespace
{
// Where it comes into the picture, and how far it flies in before it falls.
struct sSide
{
    Vector3 m_Start;
    float m_MoveToX;
};
constexpr sSide LEFT{{2.5f, 7.65f, -1.81f}, 3.2f}, RIGHT{{4.18f, 7.65f, -1.81f}, 3.8f};
constexpr Vector3 SPAWN_ANGLE{78.66f, 0, 0}, BASE_ROTATION_ON_GRID{0, 90, 0};
constexpr float ZOOM_OUT_TIME = 0.25f, MOVE_IN_SCREEN_TIME = 0.5f, FALLING_TIME = 1;
constexpr float JUMP_TIME = 0.5f, JUMP_HEIGHT = 4;

constexpr const char* MOVING_SOUND = Global::SFXData::LoopingSFXTags::GEAR_MOVING_TAG;
}

void Gear::OnDestroy()
{
    StopAnimations();
    if (!AudioManager::IsInstanceNull() && AudioManager::Instance()->IsLoopingSFXPlaying(MOVING_SOUND))
        AudioManager::Instance()->RemoveLoopingSFX(MOVING_SOUND);
}

void Gear::StopAnimations()
{
    if (!m_Flight.IsOver())
        StopSound();
    for (const Tween& tween : {m_Flight, m_LandingPunch, m_Hover, m_Spin})
        tween.Kill();
}

void Gear::PutAway()
{
    StopAnimations();
    m_IsAlreadySpawned = m_IsLying = false;
    Owner()->SetActive(false);
    Owner()->SetPosition({});
}

// Coming down

void Gear::Initialize(Vector3 landingPosition, bool spawnedOnTrack, bool isAlreadySpawned, int tileIndex)
{
    m_IsAlreadySpawned = true;
    m_IsLying = false;
    m_FallingPosition = Owner()->Parent()->ToLocal(landingPosition + SPAWN_OFFSET);
    m_GridTileIndex = tileIndex;
    m_HasSpawnedOnTrack = spawnedOnTrack;
    // The child sees the whole board before it falls.
    const auto show = [gear = Ref(this), isAlreadySpawned]
    {
        if (gear)
            gear->ShowGear(isAlreadySpawned);
    };
    Board::Current()->ZoomOut(ZOOM_OUT_TIME, show);
}

void Gear::ShowGear(bool isMoving)
{
    StopAnimations();
    // Another one may have been in the air a moment ago.
    if (!AudioManager::IsInstanceNull() && m_GearLoop)
    {
        AudioManager::Instance()->RemoveLoopingSFX(MOVING_SOUND);
        AudioManager::Instance()->PlayLoopingSFX(MOVING_SOUND, m_GearStart, m_GearLoop, m_GearEnd, 1, false);
    }
    SetReachable(false);
    isMoving ? Jump() : FlyIn();
}

void Gear::FlyIn()
{
    const float middle = Owner()->Parent()->ToLocal(Board::Current()->LookAtPosition()).x;
    const sSide& side = m_FallingPosition.x > middle ? LEFT : RIGHT;
    Owner()->SetLocalPosition(side.m_Start);
    Owner()->SetAngles(SPAWN_ANGLE);
    Owner()->SetLocalScale({1, 1, 1});
    m_VisualAnchor->SetAngles({});
    // It begins inside the picture.
    m_VisualAnchor->SetLocalScale({});
    ScaleTo(m_VisualAnchor, 1, 0.15f);
    Owner()->SetActive(true);
    if (m_TrailRenderer)
        m_TrailRenderer->SetEnabled(false);
    // A little more than a full turn, so that it wobbles.
    m_Spin = TurnBy(m_VisualAnchor, {361, 0, 0}, 0.5f).Ease(eEase::LINEAR).Forever(eLoop::INCREMENTAL);
    m_Flight = MoveLocalTo(Owner(), eAlong::X, side.m_MoveToX, MOVE_IN_SCREEN_TIME).Ease(eEase::IN_QUAD).OnComplete(this, &Gear::Fall);
}

void Gear::Fall()
{
    Owner()->LookAt(Owner()->Parent()->ToWorld(m_FallingPosition));
    m_Flight = MoveLocalTo(Owner(), m_FallingPosition, FALLING_TIME).Ease(eEase::IN_QUAD).OnComplete(this, &Gear::Land);
}

void Gear::Jump()
{
    const Vector3 top = Owner()->Parent()->ToLocal(Board::Current()->LookAtPosition() + Vector3{0, JUMP_HEIGHT, 0});
    m_Flight = MoveLocalTo(Owner(), top, JUMP_TIME).Ease(eEase::OUT_EXPO).OnComplete(this, &Gear::JumpDown);
}

void Gear::JumpDown() { m_Flight = MoveLocalTo(Owner(), m_FallingPosition, JUMP_TIME).Ease(eEase::IN_EXPO).OnComplete(this, &Gear::Land); }

void Gear::Land()
{
    StopSound();
    // The screen is closing.
    if (!IsPlaying())
        return PutAway();

    m_Spin.Kill();
    m_VisualAnchor->SetLocalAngles(BASE_ROTATION_ON_GRID);
    Owner()->SetLocalAngles({});
    if (m_TrailRenderer)
        m_TrailRenderer->SetEnabled(false);
    for (const Ref<ParticleSystem>& particles : {m_Land, m_Smoke})
        if (particles)
            particles->Play();
    PlaySound("QVBX_Gear_Lands");
    m_LandingPunch = PunchScale(Owner(), {1.2f, 0, 0.8f}, 1, 0, 1).OnComplete(this, &Gear::Lie);
    m_OnGearLanded.Raise(this);
}

void Gear::StopSound()
{
    if (!AudioManager::IsInstanceNull())
        AudioManager::Instance()->StopLoopingSFX(MOVING_SOUND, false);
}

// Lying

void Gear::InitializeWithoutAnimation(Vector3 position, int tileIndex, bool spawnedOnTrack)
{
    StopAnimations();
    m_IsAlreadySpawned = true;
    m_HasSpawnedOnTrack = spawnedOnTrack;
    m_GridTileIndex = tileIndex;
    Owner()->SetPosition(position + SPAWN_OFFSET);
    Owner()->SetLocalAngles({});
    m_VisualAnchor->SetLocalAngles(BASE_ROTATION_ON_GRID);
    m_VisualAnchor->SetLocalScale({1, 1, 1});
    Owner()->SetActive(true);
    Lie();
}

void Gear::Lie()
{
    m_IsLying = true;
    SetReachable(true);
    for (const Ref<ParticleSystem>& particles : {m_Land, m_Smoke})
        if (particles)
            particles->Stop();
    m_Hover = TurnBy(Owner(), {0, 180, 0}, 2).Ease(eEase::LINEAR).Forever(eLoop::INCREMENTAL);
}

void Gear::SetReachable(bool isReachable)
{
    m_TrackEvent->Initialize([this](Ref<BasicTrain> train, Ref<TrackEvent>) { m_OnReached.Raise(this, train); });
    m_TrackEventCollider->Owner()->SetActive(isReachable);
}

void Gear::CheckForWaitingEngine()
{
    // Beside it on the ground: the gear hangs above the engine.
    constexpr float REACH = 0.5f;
    const Ref<Board> board = Board::Current();
    if (!m_IsLying || !m_TrackEventCollider->IsEnabled() || !board)
        return;
    const auto isHere = [this](const Ref<BasicTrain>& train)
    {
        const Vector3 way = Cast<Engine>(train) ? train->Owner()->Position() - Owner()->Position() : Vector3{REACH, 0, 0};
        return Vector2{way.x, way.z}.Length() < REACH && train->CurrentState() != eTrainState::CRASHED &&
               train->CurrentState() != eTrainState::DRAGGED;
    };
    const auto& trains = board->Part<TrainController>()->TrainsOnTrack();
    if (const auto train = std::ranges::find_if(trains, isHere); train != trains.end())
        m_OnReached.Raise(this, *train);
}

// Looks

void Gear::SetVisible(bool isVisible)
{
    m_VisualAnchor->SetActive(isVisible);
    for (const Ref<ParticleSystem>& particles : {m_IdleParticles, m_BurstParticles})
        if (particles)
            isVisible ? particles->Play() : particles->Stop();
    for (const Ref<Collider>& collider : {m_Collider, m_TrackEventCollider})
        if (collider)
            collider->SetEnabled(isVisible);
}

void Gear::ChangeScene(bool selfUpdate, bool isGameScene)
{
    if (m_TrailRenderer)
        m_TrailRenderer->SetEnabled(selfUpdate ? IsInGameScene() : isGameScene);
}
}
