/*
 * Moves an object as the area its camera sees grows or shrinks against a default size. Setup finds
 * the camera and remembers the starting place, Refresh compares sizes, and Reposition places the
 * object and tells listeners. Each place is worked out from the start, not from the last one.
 */
#include "ui/cameras/RepositionToResizeCam.h"

#include "ui/cameras/CameraManager.h"
#include "ui/cameras/ScreenSafeArea.h"

namespace game
{
ENGINE_FIELDS(RepositionToResizeCam, m_Camera, m_RepositionAxis, m_DefaultSize, m_TweakOffset, m_UseAbsolutePosition, m_RespectSafeArea)

Vector2 RepositionToResizeCam::GetSafeAreaRatiosForSymmetricInsets() { return ScreenSafeArea::NormalizedSymmetricSize(); }

void RepositionToResizeCam::OnCreate()
{
    Setup();
    if (m_Camera)
        Reposition();
    CameraManager::OnOrthographicCameraSizeChanged().Add(this, [this] { Refresh(); });
}

void RepositionToResizeCam::Setup()
{
    if (!m_Camera)
        m_Camera = CameraManager::Instance()->GUICamera();
    if (m_Camera)
        m_ScreenWidth = VisibleSize().x, m_ScreenHeight = VisibleSize().y;
    // Taken once, because later the object has been moved and its offsets would add up.
    if (!std::exchange(m_Initialized, true))
        m_StartPosition = Owner()->LocalPosition();
}

Vector2 RepositionToResizeCam::VisibleSize() const
{
    // A half height of 512 at an aspect of 0.75 shows 768 by 1024 units.
    const float height = 2 * m_Camera->HalfHeight();
    return {height * m_Camera->Aspect(), height};
}

void RepositionToResizeCam::Refresh(bool forceReposition)
{
    if (!m_Camera)
        Setup();
    // Without any there is nothing to follow, until the size changes.
    if (!m_Camera)
        return SetEnabled(false);
    Vector2 size = VisibleSize();
    if (m_RespectSafeArea)
    {
        const Vector2 ratios = GetSafeAreaRatiosForSymmetricInsets();
        size = {size.x * ratios.x, size.y * ratios.y};
    }
    if (!forceReposition && size.x == m_ScreenWidth && size.y == m_ScreenHeight)
        return;
    // Comes before the new size is stored, so a change refused now is noticed again by the next
    // Refresh.
    if (!ShouldReposition())
        return;
    m_ScreenWidth = size.x, m_ScreenHeight = size.y;
    Reposition();
}

void RepositionToResizeCam::Reposition(float screenWidth, float screenHeight)
{
    Owner()->SetLocalPosition(GetNewPosition(screenWidth, screenHeight));
    PositionUpdated.Raise();
}

Vector3 RepositionToResizeCam::GetNewPosition(float screenWidth, float screenHeight) const
{
    const auto offset = [this](float size, float defaultSize, float start)
    {
        if (m_UseAbsolutePosition)
            return (size - defaultSize) / 2 * (start < 0 ? -1 : 1);
        // At 1.25 times the default size, a start of 200 without a tweak moves by 50.
        return (size / defaultSize - 1) * (start + m_TweakOffset);
    };
    Vector3 position = m_StartPosition;
    if (m_RepositionAxis != eAxis::Y_ONLY)
        position.x += offset(screenWidth, m_DefaultSize.x, m_StartPosition.x);
    if (m_RepositionAxis != eAxis::X_ONLY)
        position.y += offset(screenHeight, m_DefaultSize.y, m_StartPosition.y);
    return position;
}
}
