/*
 * Keeps a camera on the selected train, with one state at a time deciding how. Train news,
 * dragging and the intro set the state; MotionOf turns it into a place, a look, a pace and a width
 * of view. In each late frame Follow moves the camera towards these, then the walls around the
 * train are opened and the field of view is eased. SetCameraReady uses PlaceFor to jump there
 * without easing. An engine must be observed before ActivateCamera has an effect, and without its
 * anchors most places and looks are empty, which leaves the camera as it is.
 */
#include "game/trains/camera/NavigationCamera.h"

#include "core/notifications/Notification.h"
#include "core/time/PauseManager.h"
#include "game/catalogue/tables/EventData.h"
#include "game/trains/camera/TrainTrail.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainCameraAnchors.h"
#include "game/trains/driving/TrainEventHandler.h"

namespace game
{
ENGINE_FIELDS(NavigationCamera, m_NavigationCamera, m_AudioListener, m_CameraFilter, m_CrashWallsParticles, m_CameraLookAtAnchorForTitle)

namespace
{
using eState = eThirdPersoneCameraState;
using Global::EventData::TrackEvents;
using Global::EventData::TrainEvents;

// A pair of track events and the state that lasts between them.
struct sStunt
{
    const char *m_Start, *m_End;
    eState m_State;
};
// HearStunt searches this table. A new stunt also needs its case in StateFor and in MotionOf.
constexpr sStunt STUNTS[] = {
    {TrackEvents::JUMP_TRIGGER, TrackEvents::JUMP_END_TRIGGER, eState::JUMPING},
    {TrackEvents::SPIN_TRIGGER, TrackEvents::SPIN_END_TRIGGER, eState::SPINNING},
    {TrackEvents::SPIN_UPWARD_TRIGGER, TrackEvents::SPIN_UPWARD_END_TRIGGER, eState::SPINNING_UPWARD},
    {TrackEvents::GRIND_TRIGGER, TrackEvents::GRIND_END_TRIGGER, eState::GRIND},
    {TrackEvents::SKYSCRAPER_TRIGGER, TrackEvents::SKYSCRAPER_END_TRIGGER, eState::SKYSCRAPER},
    {TrackEvents::WHIRLPOOL_TUBE_START_TRIGGER, TrackEvents::WHIRLPOOL_TUBE_END_TRIGGER, eState::WHIRLPOOL_TUBE},
};

// For a train that is selected in the middle of a stunt, when the event that began it has already
// passed. NONE means that the action has no view of its own.
eState StateFor(eActionType action)
{
    switch (action)
    {
    case eActionType::JUMP:
        return eState::JUMPING;
    case eActionType::SPIN:
        return eState::SPINNING;
    case eActionType::SPIN_UPWARD:
        return eState::SPINNING_UPWARD;
    case eActionType::GRIND:
        return eState::GRIND;
    case eActionType::SKYSCRAPER:
        return eState::SKYSCRAPER;
    case eActionType::WHIRLPOOL_TUBE:
        return eState::WHIRLPOOL_TUBE;
    default:
        return eState::NONE;
    }
}

// The end of either spin also ends the other, see HearStunt.
bool IsSpin(eState state) { return state == eState::SPINNING || state == eState::SPINNING_UPWARD; }
}

// The numbers are the seconds to catch up with the place and the share of the remaining angle
// turned per second. A smaller first or a larger second one makes the camera follow more tightly.
NavigationCamera::sMotion NavigationCamera::MotionOf(eState state)
{
    using enum ePlace;
    using enum eLook;
    switch (state)
    {
    case eState::AUTO:
    case eState::SPINNING:
        return {BEHIND, AHEAD, 0.15f, 7.5f, eWidth::BY_SPEED};
    case eState::MANUAL:
        return {BEHIND, AS_TURNED, 0.15f, 7.5f, eWidth::NARROW};
    // With STAY there is no place to ease to, so the time is unused. Only RiseAboveOthers still
    // moves the camera.
    case eState::BUMPING:
        return {STAY, AT_TRAIN, 0, 7.5f, eWidth::NARROW_AT_ONCE};
    case eState::JUMPING:
        return {ABOVE_JUMP, AT_TRAIN, 0.5f, 4, eWidth::BY_SPEED};
    case eState::SPINNING_UPWARD:
        return {BEHIND, AHEAD_UPWARD, 0.3f, 15, eWidth::BY_SPEED};
    case eState::GRIND:
        return {ABOVE_GRIND, AT_TRAIN, 0.3f, 2, eWidth::BY_SPEED};
    case eState::SKYSCRAPER:
        return {BEHIND, AHEAD_UPWARD, 0.15f, 7.5f, eWidth::BY_SPEED};
    case eState::WHIRLPOOL_TUBE:
        return {BEHIND, AHEAD, 0.3f, 15, eWidth::BY_SPEED};
    // These two take the times that the intro gives them.
    case eState::INTRO_INTRO:
    case eState::INTRO_THIRD_PERSON:
        return {BEHIND, AHEAD};
    // The zero is replaced in Follow by the time that the intro has reached.
    case eState::TITLE_PRESENTATION:
        return {TITLE, AT_TITLE, 0, 2};
    default:
        return {};
    }
}

// On and off

void NavigationCamera::OnCreate()
{
    Super::OnCreate();
    ChangeCameraFilter(eCameraFilterTypes::NONE, 0);
}

void NavigationCamera::OnDestroy()
{
    // These tweens write into members through references and must not outlive the object.
    for (const Tween& tween : {m_IntroSmoothMoveTweener, m_IntroSmoothLookAtTweener, m_MaxSpeedTweener, m_CameraFilterTweener})
        tween.Kill();
    Observe({});
    Super::OnDestroy();
}

void NavigationCamera::Initialize()
{
    // OnLateFrame does nothing until this is set.
    m_IsInit = true;
    Deactivate();
}

void NavigationCamera::ActivateCamera()
{
    if (!m_SelectedBasicTrain)
        return;
    m_NavigationCamera->SetEnabled(true);
    m_IsNavigationModeActive = true;
}

void NavigationCamera::Deactivate()
{
    m_NavigationCamera->SetEnabled(false);
    if (m_AudioListener)
        m_AudioListener->SetEnabled(false);
    m_IsNavigationModeActive = m_ScreenTouchDragged = false;
    // Takes back the opening that OpenWalls made, since no frame updates it while the camera is
    // off.
    m_NavigationCamera->SetWindow({});
    ChangeCameraFilter(eCameraFilterTypes::NONE, 0);
}

// Whom it follows

Ref<BasicTrain> NavigationCamera::SelectedTrain() const { return m_SelectedBasicTrain; }

// Leaves the old train before the pointer is replaced, so its news no longer arrives. An empty
// engine just deselects, and choosing the same one again doesn't register twice.
void NavigationCamera::Observe(Ref<Engine> engine)
{
    if (m_SelectedBasicTrain && m_SelectedBasicTrain->GetTrainEventHandler())
        m_SelectedBasicTrain->GetTrainEventHandler()->UnregisterObserver(this);
    m_SelectedBasicTrain = engine;
    m_TrainCameraAnchors = engine ? engine->GetTrainCameraAnchors() : nullptr;
    if (engine && engine->GetTrainEventHandler())
        engine->GetTrainEventHandler()->RegisterObserver(this);
}

void NavigationCamera::ResetAllCameraVariables()
{
    m_ScreenTouchDragged = false;
    m_CurrentState = eState::AUTO;
    // Speeds left from the former view would carry on into the first eased frames of the new one.
    m_CurrentVelocity = {};
    m_TurnSpeed = 0;
    m_CurrentYaw = 0;
    ChangeCameraFilter(eCameraFilterTypes::NONE, 0);
}

// Needs an engine. The reset comes before the switch, because it would undo the state and the tint
// chosen there.
void NavigationCamera::SetCameraReady(Ref<Engine> engine)
{
    StopParticles();
    Observe(engine);
    ResetAllCameraVariables();
    switch (engine->CurrentState())
    {
    case eTrainState::NONE:
    case eTrainState::DRIVING:
        SetFieldOfViewNow(MIN_FOV);
        PlaceFor(eState::AUTO);
        break;
    case eTrainState::ACTION:
        SetFieldOfViewNow(FieldOfViewBySpeed());
        // An action without a view leaves the state at AUTO from the reset, and the camera where
        // it was.
        if (const eState stunt = StateFor(engine->CurrentActionType()); stunt != eState::NONE)
            PlaceFor(stunt);
        // The event that would have brought the tint is over, so it is set without a fade.
        if (m_CurrentState == eState::WHIRLPOOL_TUBE)
            ChangeCameraFilter(eCameraFilterTypes::UNDERWATER, 0);
        break;
    case eTrainState::TURN:
        SetFieldOfViewNow(MIN_FOV);
        PlayBumpCamera();
        break;
    default:
        break;
    }
}

void NavigationCamera::OnSameTrainReselected()
{
    // Choosing the same train again only takes back a turned view; a stunt or a bump goes on.
    if (m_CurrentState == eState::MANUAL)
        ResetAllCameraVariables();
}

// Where it stands and looks

std::optional<Vector3> NavigationCamera::FindPlace(ePlace place) const
{
    // Comes before the check for anchors, as the title needs only its own anchor, which must have
    // been set.
    if (place == ePlace::TITLE)
        return m_TitlePresentationCameraAnchor->Position();
    if (place == ePlace::STAY || !m_TrainCameraAnchors)
        return {};
    if (place == ePlace::BEHIND)
        return m_TrainCameraAnchors->CameraPositionAnchor()->Position();
    const Vector3 far = m_TrainCameraAnchors->FarCameraPositionAnchor()->Position();
    const Vector3 start = place == ePlace::ABOVE_JUMP ? m_SelectedBasicTrain->OnJumpStartFarCameraPosition()
                                                      : m_SelectedBasicTrain->OnGrindStartFarCameraPosition();
    // Sideways it goes along with the train, but the height stays that of the start, so the camera
    // doesn't bob with the jump. Far (7, 9, 2) and start (3, 5, 1) give (7, 5, 2).
    return Vector3{far.x, start.y, far.z};
}

std::optional<Quaternion> NavigationCamera::FindRotation(eLook look) const
{
    // Empty means that the caller keeps the present rotation.
    if (look == eLook::AWAY || !m_TrainCameraAnchors)
        return {};
    const Vector3 here = m_NavigationCamera->Owner()->Position();
    const Ref<SceneObject> train = m_TrainCameraAnchors->TrainCenterAnchor();
    // On a steep way the usual view changes to the one that takes its up from the train. The
    // anchors' owner must carry a TrainTrail.
    if (look == eLook::AHEAD && m_TrainCameraAnchors->Owner()->Get<TrainTrail>()->IsSteep())
        look = eLook::AHEAD_UPWARD;
    switch (look)
    {
    case eLook::AHEAD_UPWARD:
        // In a loop it is right above the engine, which still runs up the picture.
        return Quaternion::Look(KeepTrainInSight(m_TrainCameraAnchors->AnticipatedCameraLookAtAnchorPlusOffsetUpward() - here),
                                train->Up() + train->Forward() * 0.5f);
    case eLook::AT_TRAIN:
        return Quaternion::Look(train->Position() - here);
    case eLook::AS_TURNED:
        // The tilt is fixed, so a drag turns the view only around the vertical.
        return Quaternion::FromAngles({MANUAL_CAMERA_TILT, m_CurrentYaw, 0});
    case eLook::AT_TITLE:
        return Quaternion::Look(m_CameraLookAtAnchorForTitle->Position() - here);
    default:
        return Quaternion::Look(KeepTrainInSight(m_TrainCameraAnchors->AnticipatedCameraLookAtAnchorPlusOffset() - here));
    }
}

// Where the way rises or falls before the camera, what is ahead lies far from the engine.
Vector3 NavigationCamera::KeepTrainInSight(Vector3 way) const
{
    constexpr float MOST_DEGREES_ASIDE = 14;
    const Vector3 toTrain = m_TrainCameraAnchors->TrainCenterAnchor()->Position() - m_NavigationCamera->Owner()->Position();
    const float angle = Vector3::Angle(toTrain, way);
    // Turns only so far from the train that it stays within the limit. If the point ahead is 28
    // degrees aside, the share is 14 / 28 and the view ends halfway, 14 degrees from the train.
    // The result then has unit length, so only its direction may be used.
    return angle > MOST_DEGREES_ASIDE ? Slerp(toTrain.Normalized(), way.Normalized(), MOST_DEGREES_ASIDE / angle) : way;
}

// Jumps to the place and look of a state. The position goes first, because the rotation is
// measured from where the camera stands.
void NavigationCamera::PlaceFor(eState state)
{
    m_CurrentState = state;
    const Ref<SceneObject> camera = m_NavigationCamera->Owner();
    const sMotion motion = MotionOf(state);
    if (const auto place = FindPlace(motion.m_Place))
        camera->SetPosition(*place);
    if (const auto rotation = FindRotation(motion.m_Look))
        camera->SetRotation(*rotation);
}

void NavigationCamera::PlayBumpCamera()
{
    if (!m_SelectedBasicTrain)
        return;
    m_NavigationCamera->Owner()->SetPosition(m_SelectedBasicTrain->OnCollisionBumpingCameraPosition());
    // The new place contains no rise yet, so the whole of it has to be added. This happens before
    // PlaceFor, which then turns to the train from the final height.
    m_Rise = 0;
    RiseAboveOthers();
    PlaceFor(eState::BUMPING);
}

// It is far from there on a short line, where it is still going around the engine since the last turn, and behind a bend: that would be a
// leap, not a bump.
bool NavigationCamera::IsNearBumpPlace() const
{
    // On a long line it is half a tile.
    constexpr float MOST = 0.55f;
    return Vector3::Distance(m_NavigationCamera->Owner()->Position(), m_SelectedBasicTrain->OnCollisionBumpingCameraPosition()) < MOST;
}

// Enters the same state as the bump camera but without a leap. The present need is taken as
// already met, so later only changes to it move the camera.
void NavigationCamera::StayAndWatch()
{
    m_CurrentState = eState::BUMPING;
    m_Rise = NeededRise();
}

float NavigationCamera::NeededRise() const { return m_TrainCameraAnchors ? m_TrainCameraAnchors->Owner()->Get<TrainTrail>()->Rise() : 0; }

void NavigationCamera::RiseAboveOthers()
{
    const Ref<SceneObject> camera = m_NavigationCamera->Owner();
    const float rise = NeededRise();
    // Adds just the difference from the rise applied last: from 0.2 to 0.5 it goes up by 0.3.
    // Adding the full value in each frame would make it climb without end.
    camera->SetPosition(camera->Position() + Vector3{0, rise - std::exchange(m_Rise, rise), 0});
}

// In every frame

void NavigationCamera::OnLateFrame()
{
    if (!m_IsInit || PauseManager::IsPaused() || !m_NavigationCamera->IsEnabled())
        return;
    // A turned view returns to following once no drag is under way and it looks nearly along the
    // track again. From there the change is hardly seen.
    if (m_CurrentState == eState::MANUAL && !m_ScreenTouchDragged && IsDirectionNearFront())
    {
        m_CurrentYaw = 0;
        m_CurrentState = eState::AUTO;
    }
    Follow();
    OpenWalls();
    // Eases to the width that Follow chose in this frame. After SetFieldOfViewNow both are equal
    // and at rest, so nothing moves.
    m_NavigationCamera->SetFieldOfView(
        SmoothDamp(m_NavigationCamera->FieldOfView(), m_TargetFOV, m_FOVCurrentVelocity, FOV_SMOOTH_TIME, FrameTime()));
}

void NavigationCamera::Follow()
{
    // A copy, so the intro's values below replace those of the state for this frame only.
    sMotion motion = MotionOf(m_CurrentState);
    const bool isWatching = m_CurrentState == eState::INTRO_INTRO || m_CurrentState == eState::INTRO_THIRD_PERSON;
    if (isWatching)
        motion.m_RotationSpeed = m_IntroSmoothLookAt;
    if (isWatching || m_CurrentState == eState::TITLE_PRESENTATION)
        motion.m_SmoothTime = m_IntroSmoothMove;

    const Ref<SceneObject> camera = m_NavigationCamera->Owner();
    // The launch intro watches from where it stands until it is told to ride along.
    if (const auto place = isWatching && m_IntroSmoothMove <= 0 ? std::nullopt : FindPlace(motion.m_Place))
        camera->SetPosition(SmoothDamp(camera->Position(), *place, m_CurrentVelocity, motion.m_SmoothTime, FrameTime(), m_MaxSpeed));
    // Before the rotation is found, so that the look is measured from the new height.
    if (m_CurrentState == eState::BUMPING)
        RiseAboveOthers();
    if (const auto rotation = FindRotation(motion.m_Look))
        TurnTo(*rotation, motion.m_RotationSpeed);

    if (motion.m_Width == eWidth::BY_SPEED)
        m_TargetFOV = FieldOfViewBySpeed();
    else if (motion.m_Width == eWidth::NARROW)
        m_TargetFOV = MIN_FOV;
    else if (motion.m_Width == eWidth::NARROW_AT_ONCE)
        SetFieldOfViewNow(MIN_FOV);
}

// Where a loop begins or a tower ends, it looks elsewhere at once: that must not be a jerk, nor a whirl. Only an engine that would leave
// the picture hurries it.
void NavigationCamera::TurnTo(const Quaternion& rotation, float partOfSecond)
{
    constexpr float MOST_DEGREES_A_SECOND = 170, MOST_GAIN_A_SECOND = 1200, NEAR_MIDDLE = 16;
    const Ref<SceneObject> camera = m_NavigationCamera->Owner();
    const Vector3 toTrain = m_TrainCameraAnchors->TrainCenterAnchor()->Position() - camera->Position();
    // An engine within 16 degrees of the middle changes nothing; at 32 the limit doubles to 340
    // degrees a second. The anchors are there, as FindRotation gives no rotation without them.
    const float hurry = std::max(1.0f, Vector3::Angle(camera->Forward(), toTrain) / NEAR_MIDDLE);
    const float angle = Quaternion::Angle(camera->Rotation(), rotation);
    // The lowest of three limits wins: the share of the angle, the top speed and a gradual start.
    // For 40 degrees at 7.5 the first is 300 and the second 170, but from rest a frame of 1/60 s
    // allows only 20.
    m_TurnSpeed = std::min({partOfSecond * angle, MOST_DEGREES_A_SECOND * hurry, m_TurnSpeed + MOST_GAIN_A_SECOND * FrameTime()});
    // The share of the way that this frame's degrees make up. The lower bound prevents a division
    // by zero when the camera already looks there.
    camera->SetRotation(Slerp(camera->Rotation(), rotation, m_TurnSpeed * FrameTime() / std::max(angle, 0.01f)));
}

void NavigationCamera::OpenWalls()
{
    if (!m_TrainCameraAnchors)
        return;
    const Vector3 train = m_TrainCameraAnchors->TrainCenterAnchor()->Position();
    // Zero up to LEAST_BOW, one from FULL_BOW on, and even in between.
    const float bend = Clamp01((m_TrainCameraAnchors->Owner()->Get<TrainTrail>()->Bow() - LEAST_BOW) / (FULL_BOW - LEAST_BOW));
    // The title shows the whole world.
    const float wide = m_CurrentState == eState::TITLE_PRESENTATION ? 0 : Lerp(SMALLEST_OPENING, WIDEST_OPENING, bend);
    constexpr float MOST_A_SECOND = 4;
    // The window keeps its opening in w, which serves as the starting value. The limit lets it
    // widen and close gradually when the bend changes suddenly.
    const float now = MoveTowards(m_NavigationCamera->Window().w, wide, MOST_A_SECOND * FrameTime());
    m_NavigationCamera->SetWindow({train.x, train.y, train.z, now});
}

void NavigationCamera::SetFieldOfViewNow(float degrees)
{
    // The target changes as well, or the next frame would ease back towards the old one.
    m_TargetFOV = degrees;
    m_FOVCurrentVelocity = 0;
    m_NavigationCamera->SetFieldOfView(degrees);
}

// From the usual speed to a full boost.
float NavigationCamera::FieldOfViewBySpeed() const
{
    constexpr float USUAL_FACTOR = 1, BOOSTED_FACTOR = 2.25f;
    if (!m_SelectedBasicTrain)
        return MIN_FOV;
    const float factor = m_SelectedBasicTrain->GetFrontTrain()->CurrentSpeedFactor();
    // A factor of 1.625 lies halfway between the two and gives the middle of the range. Slower
    // trains stay at MIN_FOV and faster ones at MAX_FOV.
    return Lerp(MIN_FOV, MAX_FOV, Clamp01((factor - USUAL_FACTOR) / (BOOSTED_FACTOR - USUAL_FACTOR)));
}

bool NavigationCamera::IsDirectionNearFront() const
{
    if (!m_TrainCameraAnchors)
        return false;
    // Only to the side: the driver stands higher than a turned view looks down.
    const auto level = [](Vector3 way) { return Vector3{way.x, 0, way.z}.Normalized(); };
    // Points from what is ahead back to the driver's place. A view straight along the track
    // therefore gives -1 in the product below, and one straight back gives 1.
    const Vector3 back =
        m_TrainCameraAnchors->CameraPositionAnchor()->Position() - m_TrainCameraAnchors->AnticipatedCameraLookAtAnchorPlusOffset();
    // Where the child has turned it: after a quick finger the camera itself still has to follow.
    return Vector3::Dot(level(back), Quaternion::FromAngles({0, m_CurrentYaw, 0}) * Vector3{0, 0, 1}) <= DOT_PRODUCT_THRESHOLD;
}

void NavigationCamera::OnScreenDragged(float yAngle)
{
    // During the intro, a stunt or a bump the finger has no effect.
    if (m_InIntroMode || (m_CurrentState != eState::AUTO && m_CurrentState != eState::MANUAL))
        return;
    // Only the first move of a drag takes over the present yaw, so that the view turns on from
    // where it is. Later moves just add to it.
    if (!std::exchange(m_ScreenTouchDragged, true))
    {
        m_CurrentState = eState::MANUAL;
        m_CurrentYaw = m_NavigationCamera->Owner()->LocalAngles().y;
    }
    m_CurrentYaw += yAngle;
}

// What happens to the train

void NavigationCamera::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    // Only news from a train's event handler counts. A bump, whether the camera leaps or stays,
    // lasts until the train is attached to a track again or another state replaces it.
    if (!news || m_IgnoreEvents || !m_SelectedBasicTrain || !Cast<TrainEventHandler>(subject))
        return;
    // Not every meeting ends in a turn.
    if (news->Key == TrainEvents::TURN_STARTED)
        IsNearBumpPlace() ? PlayBumpCamera() : StayAndWatch();
    else if (news->Key == TrackEvents::CRASH_WALL_TRIGGER)
        PlayParticlesAnimation(news->Get<eCrashWallType>(0).value());
    else if (news->Key == TrainEvents::ATTACH_ON_TRACK_EVENT)
        m_CurrentState = m_CurrentState == eState::BUMPING ? eState::AUTO : m_CurrentState;
    else
        HearStunt(news->Key);
}

// One that begins while the child has turned the view changes nothing, and so does its end.
void NavigationCamera::HearStunt(const std::string& key)
{
    // A start sets the state of its stunt. An end returns to AUTO, or to riding along in the
    // intro, but only if that stunt still holds the camera. The end of an upward spin also closes
    // a plain one, so SPINNING doesn't get stuck when the two are mixed.
    for (const sStunt& stunt : STUNTS)
    {
        const bool isStart = key == stunt.m_Start;
        if (!isStart && key != stunt.m_End)
            continue;
        // Stands outside the checks on the state, so the tint comes and goes in a turned view too.
        if (stunt.m_State == eState::WHIRLPOOL_TUBE)
            ChangeCameraFilter(isStart ? eCameraFilterTypes::UNDERWATER : eCameraFilterTypes::NONE, 1);
        if (isStart && m_CurrentState != eState::MANUAL)
            m_CurrentState = stunt.m_State;
        else if (!isStart && (m_CurrentState == stunt.m_State || (IsSpin(m_CurrentState) && IsSpin(stunt.m_State))))
            m_CurrentState = m_InIntroMode ? eState::INTRO_THIRD_PERSON : eState::AUTO;
        // A key belongs to one stunt, so the search ends with the first match.
        return;
    }
}
}
