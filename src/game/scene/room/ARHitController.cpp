/*
 * Finds a lit surface in the middle of the camera's picture and sets the layout down there. While
 * unlocked, OnFrame() casts a ray along the camera's forward direction, glides m_HitTransform
 * towards the hit and tells the controls when lockability changes. Lock() ends the search and
 * copies that place to the layout's anchor; Unlock() sends the anchor far away again and lets the
 * search go on. Init() and SetCamera() have to come before Activate(), because the search uses the
 * anchors and the camera without further checks.
 */
#include "game/scene/room/ARHitController.h"

#include "core/extensions/DelegateExtensions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/scene/room/PemboARCore.h"
#include "game/trains/driving/TrainController.h"

namespace game
{
ENGINE_FIELDS(ARHitController, m_Camera, m_DirectionalLight, m_LightRotationOffset, m_BuilderModeHiddenLayerMask,
              m_BuilderModeShownLayerMask, m_HitTransform)

namespace
{
// Nobody sees the layout there.
constexpr Vector3 FAR_AWAY{0, 9999, 0};

PerRun<Event<>> s_OnLocked, s_OnUnlocked;
}

Event<>& ARHitController::OnLocked() { return *s_OnLocked; }
Event<>& ARHitController::OnUnlocked() { return *s_OnUnlocked; }

void ARHitController::Init(Ref<SceneObject> builderModeAnchor, Ref<SceneObject> previewAnchor)
{
    if (m_BuilderModeAnchor)
        return;
    m_BuilderModeAnchor = builderModeAnchor;
    m_GenericForUnlockedState = previewAnchor;
    m_GenericForUnlockedState->SetActive(false);
}

// Setting the status back to NONE makes the next searching frame report its result whatever it is,
// so the controls get their first state on each entry. Only the controls hear of this unlocking;
// the static OnUnlocked() event is not raised here.
void ARHitController::Activate()
{
    m_LockPossibilityStatus = eLockPossibilityStatus::NONE;
    m_IsLocked = m_LockPossible = false;
    Hide();
    SafeInvoke(m_OnUnlocked);
}

void ARHitController::Deactivate()
{
    if (m_GenericForUnlockedState)
        m_GenericForUnlockedState->SetActive(false);
}

// The layout stays active and is only moved out of sight. Clearing the velocity lets the next
// smoothing start from rest instead of with the speed of the last search.
void ARHitController::Hide()
{
    m_BuilderModeAnchor->SetPosition(FAR_AWAY);
    m_CurrentVelocity = {};
    if (const Ref<BuilderMode> layout = ToolProvider::GetCurrentBuilderMode())
        layout->CleanUpAerialObjects();
}

// Searching

void ARHitController::OnFrame()
{
    if (!m_BuilderModeAnchor || m_IsLocked || !m_HitTransform || PemboARCore::IsInstanceNull() || !PemboARCore::Instance()->GetCamera())
        return;
    ShowNewPlanes();
    const std::optional<sSurfaceHit> hit = Meet(m_Camera->Owner()->Forward());
    // Both are needed: a surface found at brightness 0.3 doesn't count, at 0.4 it does.
    m_LockPossible = hit && Surroundings::Brightness() >= MIN_LIGHT_INTENSITY;
    m_GenericForUnlockedState->SetActive(m_LockPossible);
    if (m_LockPossible)
    {
        m_TargetPosition = hit->m_Place.m_Position;
        MoveHitTransform(true);
    }
    UpdateDelegates();
}

// They go with the search: other cameras would show them too.
void ARHitController::ShowNewPlanes()
{
    // The numbers are remembered across searches, so a surface gets one drawn plane however often
    // this runs.
    for (const sSurface& surface : Surroundings::Surfaces())
        if (std::ranges::find(m_ShownPlanes, surface.m_Number) == m_ShownPlanes.end())
        {
            m_ShownPlanes.push_back(surface.m_Number);
            Instantiate(PemboARCore::Instance()->TrackedPlaneTemplate(), Owner())->Show(surface);
        }
}

// From where the device really is: what the camera draws is seen from farther away.
std::optional<sSurfaceHit> ARHitController::Meet(Vector3 sight) const { return Surroundings::Meet({m_Camera->Owner()->Position(), sight}); }

// It stands level, with its back to the child. From right above nobody can tell where that is, so it stays as it stood.
void ARHitController::MoveHitTransform(bool isSmooth)
{
    // The level distance has to exceed a fifth of the height: with the camera 1.5 above the place,
    // it turns only when more than 0.3 away sideways. With the camera below the place the right
    // side is negative, so it turns.
    constexpr float FROM_ABOVE = 0.2f;
    m_HitTransform->SetPosition(isSmooth
                                    ? SmoothDamp(m_HitTransform->Position(), m_TargetPosition, m_CurrentVelocity, SMOOTH_TIME, FrameTime())
                                    : m_TargetPosition);
    const Vector3 way = m_HitTransform->Position() - m_Camera->Owner()->Position();
    if (const Vector3 level{way.x, 0, way.z}; level.Length() > -way.y * FROM_ABOVE)
        m_HitTransform->SetForward(level);
    m_GenericForUnlockedState->SetPosition(m_HitTransform->Position());
    m_GenericForUnlockedState->SetRotation(m_HitTransform->Rotation());
}

void ARHitController::UpdateDelegates()
{
    const auto status = m_LockPossible ? eLockPossibilityStatus::POSSIBLE : eLockPossibilityStatus::IMPOSSIBLE;
    // The exchange stores the new status and compares the old one, so mask and callbacks change
    // only on a switch. Lock() and Unlock() leave the status alone: after an unlock over a good
    // surface nothing is reported.
    if (std::exchange(m_LockPossibilityStatus, status) == status)
        return;
    m_Camera->SetMask(m_LockPossible ? m_BuilderModeShownLayerMask : m_BuilderModeHiddenLayerMask);
    SafeInvoke(m_LockPossible ? m_OnLockPossible : m_OnLockImpossible);
}

bool ARHitController::HitTestWithResultType(Vector2 screenPoint)
{
    const std::optional<sSurfaceHit> hit = Meet(m_Camera->ScreenRay({screenPoint.x, screenPoint.y, 0}).m_Direction);
    if (!hit)
        return false;
    // A hit beyond MAX_HIT_DISTANCE still moves the mark; the answer tells only whether it was
    // near enough.
    m_TargetPosition = hit->m_Place.m_Position;
    MoveHitTransform(true);
    return hit->m_Distance < MAX_HIT_DISTANCE;
}

// The layout on its table

void ARHitController::Lock()
{
    m_IsLocked = true;
    // Smoothing may still lag behind the target, so the mark jumps to it before the anchor and the
    // light copy its place.
    MoveHitTransform(false);
    m_GenericForUnlockedState->SetActive(false);
    m_BuilderModeAnchor->SetPosition(m_HitTransform->Position());
    m_BuilderModeAnchor->SetRotation(m_HitTransform->Rotation());
    m_DirectionalLight->Owner()->SetAngles(m_HitTransform->Angles() + m_LightRotationOffset);
    if (const Ref<BuilderMode> layout = ToolProvider::GetCurrentBuilderMode())
    {
        layout->StartAerialController();
        layout->GetTrainController()->ResumeTrainMovement("room");
    }
    SafeInvoke(m_OnLocked);
    OnLocked().Raise();
}

void ARHitController::Unlock()
{
    m_IsLocked = m_LockPossible = false;
    m_GenericForUnlockedState->SetActive(true);
    // The preview takes over the layout's place, which has to be read before Hide() moves the
    // anchor away.
    m_GenericForUnlockedState->SetPosition(m_BuilderModeAnchor->Position());
    m_GenericForUnlockedState->SetRotation(m_BuilderModeAnchor->Rotation());
    Hide();
    if (const Ref<BuilderMode> layout = ToolProvider::GetCurrentBuilderMode())
        layout->GetTrainController()->StopTrainMovement("room", this);
    SafeInvoke(m_OnUnlocked);
    OnUnlocked().Raise();
}

void ARHitController::UnlockARMode() { SafeInvoke(m_UnlockARMethod); }
}
