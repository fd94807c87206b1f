/*
 * Works out the size of the GUI camera's view in its own units, and tests points against half of
 * it on either side of 0.
 */
#include "ui/toolkit/ScreenUtility.h"

#include "ui/cameras/CameraManager.h"

namespace game
{
Vector2 ScreenUtility::Size()
{
    const Ref<Camera> camera = CameraManager::Instance()->GUICamera();
    const float height = 2 * camera->HalfHeight();
    return {height * camera->Aspect(), height};
}

bool ScreenUtility::IsPointOnScreen(Vector2 point, float edgeBuffer)
{
    const Vector2 half = Size() * 0.5f;
    return std::abs(point.x) <= half.x + edgeBuffer && std::abs(point.y) <= half.y + edgeBuffer;
}
}
