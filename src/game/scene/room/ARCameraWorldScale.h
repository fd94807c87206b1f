#pragma once

#include "engine/Engine.h"
#include "engine/render/Camera.h"

namespace game
{
// Makes the world look small enough for a table. The world keeps its size: the camera draws it as if it stood so much farther away
// from the origin, while its object goes on following the device.
class ARCameraWorldScale : public Component
{
    ENGINE_CLASS(ARCameraWorldScale, Component)

public:
    static constexpr float MIN_ZOOM = 0.03f, MAX_ZOOM = 0.9f;
    // Of the ways from the smallest to the largest size: the one that layouts begin with.
    static constexpr float SMALLEST_PRESET = 0.04f, SMALLEST_SCALE = MIN_ZOOM + (MAX_ZOOM - MIN_ZOOM) * SMALLEST_PRESET;

    std::function<void()> m_OnMinZoomReached, m_OnMaxZoomReached, m_OnOtherZoomReached;

    // Once.
    void Init(Ref<SceneObject> origin);
    // For each visit to the room.
    void StartScaling(Ref<SceneObject> origin);

    void SetZoomToRatio(float ratio);
    void SetToMinZoom() { SetZoomToRatio(SMALLEST_PRESET); }
    void ZoomTo(float worldScale) { m_WorldScale = worldScale; }
    // From the smallest size, 0, to the largest.
    float Ratio() const { return (m_WorldScale - MIN_ZOOM) / (MAX_ZOOM - MIN_ZOOM); }
    float WorldScale() const { return m_WorldScale; }
    void SetWorldScale(float worldScale) { m_WorldScale = worldScale; }
    // While the layout has no place yet.
    bool IsScalingAutomatically() const { return m_IsScalingAutomatically; }
    void SetScalingAutomatically(bool isAutomatic);

    // Where the camera seemed to be in the last picture.
    Vector3 MatrixPosition() const { return m_MatrixPosition; }

    // After everybody who moves the camera or the origin.
    static constexpr int LATE_ORDER = 100;

protected:
    void OnLateFrame() override;

private:
    Ref<Camera> m_Camera;

    Ref<SceneObject> m_WorldScaleOrigin;
    float m_WorldScale = MIN_ZOOM;
    Vector3 m_MatrixPosition;
    bool m_IsScalingAutomatically = false;
};
}
