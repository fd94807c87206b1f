/*
 * Gives a car what the ride behind an engine needs: a point for the camera that runs ahead on the
 * track, the places where the camera stood when a turn, a jump or a grind began, sounds, and a
 * size for each mode. The overrides leave the movement itself to BasicTrain and add their part
 * before or after it.
 */
#include "game/trains/driving/Engine.h"

#include "core/extensions/TypeSafeEnum.h"
#include "game/catalogue/tables/EventData.h"
#include "game/trains/driving/TrainCameraAnchors.h"
#include "game/trains/looks/TrainBuilder.h"

namespace game
{
ENGINE_FIELDS(Engine, m_EngineId, m_TrainCameraAnchors, m_LookAtAnchorDistance)

void Engine::OnCreate()
{
    Super::OnCreate();
    // An engine alone is a whole convoy, so its status is worked out without waiting for a
    // coupling.
    UpdateTrainStatus();
    if (!m_TrainBuilder)
        m_TrainBuilder = Owner()->GetBelow<TrainBuilder>(true);
}

void Engine::SetTrainId(const std::string& trainId)
{
    // The conversion comes first: an unknown name throws here, and the old m_TrainId stays.
    m_EngineId = CastedImplicitOperator<eEngineId>(trainId);
    Super::SetTrainId(trainId);
}

bool Engine::MoveBy(float distance)
{
    const bool hasMoved = Super::MoveBy(distance);
    if (hasMoved)
        UpdateLookAtAnchor();
    return hasMoved;
}

// What the camera looks at runs ahead on the track. At its end it waits there.
void Engine::UpdateLookAtAnchor()
{
    // During a jump the point stays where it was last put.
    if (!m_TrainCameraAnchors || CurrentActionType() == eActionType::JUMP || m_LookAtAnchorDistance < 1e-5f)
        return;
    if (const auto ahead = GetAheadPosition(m_LookAtAnchorDistance))
        m_TrainCameraAnchors->AnticipatedCameraLookAtAnchor()->SetPosition(ahead->m_Position);
}

void Engine::TurnAround(const std::string& trigger)
{
    // Read before the base class begins the turn, while the anchor still has its old place. Jump
    // and grind keep the same order.
    if (m_TrainCameraAnchors)
        m_OnCollisionBumpingCameraPosition = m_TrainCameraAnchors->BumpingCameraAnchor()->Position();
    Super::TurnAround(trigger);
}

void Engine::OnJumpStart()
{
    if (m_TrainCameraAnchors)
        m_OnJumpStartFarCameraPosition = m_TrainCameraAnchors->FarCameraPositionAnchor()->Position();
    Super::OnJumpStart();
    PlaySoundBelow("QVBX_Nav_RampJump");
}

void Engine::OnJumpLanding()
{
    Super::OnJumpLanding();
    PlaySoundBelow("QVBX_Nav_Landing");
}

void Engine::OnGrindStart(const std::string& grindName)
{
    if (m_TrainCameraAnchors)
        m_OnGrindStartFarCameraPosition = m_TrainCameraAnchors->FarCameraPositionAnchor()->Position();
    Super::OnGrindStart(grindName);
}

void Engine::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    if (!news)
        return;
    if (news->Key == Global::EventData::TrainEvents::ACTIVATE_NAVIGATION_MODE_KEY)
        SetScale(NAVIGATION_SCALE);
    else if (news->Key == Global::EventData::TrainEvents::DEACTIVATE_NAVIGATION_MODE_KEY)
        SetScale(BUILDER_SCALE);
    else if (news->Key == Global::EventData::TrackEvents::SPEED_BOOST_TRIGGER)
        PlaySoundBelow("QVBX_Nav_Boost");
    else if (news->Key == Global::EventData::TrackEvents::WARPSPACE_GATE_BOOSTER_START)
        PlaySoundBelow("QVBX_Nav_SpaceBoost");
}

void Engine::SetScale(float scale)
{
    // Set, not multiplied: the same news twice leaves 1.15, not 1.3225.
    m_TrainBuilder->Owner()->SetLocalScale({scale, scale, scale});
    if (m_TrainCameraAnchors)
        m_TrainCameraAnchors->Owner()->SetLocalScale({scale, scale, scale});
}
}
