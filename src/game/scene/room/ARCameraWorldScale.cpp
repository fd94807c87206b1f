/*
 * Turns a zoom ratio into a world scale and, late in the frame, into a camera view. Without an
 * origin or a positive scale the view is reset.
 */
#include "game/scene/room/ARCameraWorldScale.h"

#include "core/extensions/DelegateExtensions.h"

namespace game
{
ENGINE_FIELDS(ARCameraWorldScale, m_Camera)

void ARCameraWorldScale::Init(Ref<SceneObject> origin)
{
    if (!m_WorldScaleOrigin)
        StartScaling(origin);
}

void ARCameraWorldScale::StartScaling(Ref<SceneObject> origin)
{
    m_WorldScaleOrigin = origin;
    SetScalingAutomatically(true);
}

void ARCameraWorldScale::SetScalingAutomatically(bool isAutomatic)
{
    m_IsScalingAutomatically = isAutomatic;
    if (isAutomatic)
        SetToMinZoom();
}

void ARCameraWorldScale::SetZoomToRatio(float ratio)
{
    // The callback runs before the scale changes, so it still reads the old one.
    SafeInvoke(ratio <= 0 ? m_OnMinZoomReached : ratio >= 1 ? m_OnMaxZoomReached : m_OnOtherZoomReached);
    m_WorldScale = Lerp(MIN_ZOOM, MAX_ZOOM, Clamp01(ratio));
}

void ARCameraWorldScale::OnLateFrame()
{
    if (!m_WorldScaleOrigin || m_WorldScale <= 0)
        return m_Camera->ResetView();
    const Vector3 origin = m_WorldScaleOrigin->Position();
    // A camera 1 unit from the origin at scale 0.1 is drawn from 10 units away.
    m_MatrixPosition = origin + (Owner()->Position() - origin) / m_WorldScale;
    m_Camera->SetView(Matrix::Placed(m_MatrixPosition, Owner()->Rotation()).Inverse());
}
}
