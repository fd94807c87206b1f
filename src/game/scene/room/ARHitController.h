#pragma once

#include "engine/Engine.h"
#include "engine/ar/Surroundings.h"
#include "engine/render/Light.h"

namespace game
{
// Why the other kind of devices doesn't know where it is.
enum class eARTrackingStateReason
{
    NONE,
    INITIALIZING,
    EXCESSIVE_MOTION,
    INSUFFICIENT_FEATURES,
};

// Looks for a table in the middle of the picture, and lays the layout on it.
class ARHitController : public Component
{
    ENGINE_CLASS(ARHitController, Component)

public:
    // How bright white paper has to look.
    static constexpr float MIN_LIGHT_INTENSITY = 0.4f;
    static constexpr float MAX_HIT_DISTANCE = 10;

    // For its controls: each change once.
    std::function<void()> m_OnLockPossible, m_OnLockImpossible, m_OnLocked, m_OnUnlocked;
    // For everybody, after the controls.
    static Event<>& OnLocked();
    static Event<>& OnUnlocked();

    // The first carries the layout; the second what is shown of it while it has no place.
    void Init(Ref<SceneObject> builderModeAnchor, Ref<SceneObject> previewAnchor);
    void Activate();
    void Deactivate();
    void Lock();
    void Unlock();

    // What unlocks when something else than the child wants it.
    void RegisterUnlockMethod(std::function<void()> unlock) { m_UnlockARMethod = std::move(unlock); }
    void UnlockARMode();

    bool IsLocked() const { return m_IsLocked; }
    bool IsLockable() const { return m_LockPossibilityStatus == eLockPossibilityStatus::POSSIBLE; }
    // Where the layout stands, or would.
    Ref<SceneObject> HitTransform() const { return m_HitTransform; }
    // The one that the child looks through.
    void SetCamera(Ref<Camera> camera) { m_Camera = camera; }

    // Of the other kind of devices: a picture has come; and what lies below any point of the screen.
    void OnARSessionUpdated(eARTrackingStateReason reason) { m_ARTrackingStateReason = reason; }
    eARTrackingStateReason ARTrackingStateReason() const { return m_ARTrackingStateReason; }
    bool HitTestWithResultType(Vector2 screenPoint);

protected:
    void OnFrame() override;

private:
    enum class eLockPossibilityStatus
    {
        NONE,
        POSSIBLE,
        IMPOSSIBLE,
    };
    static constexpr float SMOOTH_TIME = 0.1f;

    void ShowNewPlanes();
    std::optional<sSurfaceHit> Meet(Vector3 sight) const;
    void MoveHitTransform(bool isSmooth);
    void UpdateDelegates();
    void Hide();

    Ref<Camera> m_Camera;
    Ref<Light> m_DirectionalLight;
    // Added to the angles of the place, so that the sun stands right for whoever has laid the layout down.
    Vector3 m_LightRotationOffset{71.16861f, 147.0891f, 0};
    LayerSet m_BuilderModeHiddenLayerMask, m_BuilderModeShownLayerMask;
    Ref<SceneObject> m_HitTransform;

    Ref<SceneObject> m_GenericForUnlockedState, m_BuilderModeAnchor;
    bool m_IsLocked = false, m_LockPossible = false;
    eLockPossibilityStatus m_LockPossibilityStatus = eLockPossibilityStatus::NONE;
    Vector3 m_TargetPosition, m_CurrentVelocity;
    eARTrackingStateReason m_ARTrackingStateReason = eARTrackingStateReason::NONE;
    std::function<void()> m_UnlockARMethod;
    std::vector<int> m_ShownPlanes;
};
}
