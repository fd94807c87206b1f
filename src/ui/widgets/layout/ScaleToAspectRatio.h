#pragma once

#include "engine/Engine.h"

namespace engine
{
class Camera;
}

namespace game
{
// Gives an object the size and the place that were chosen for the screen that is most like this one.
class ScaleToAspectRatio : public Component
{
    ENGINE_CLASS(ScaleToAspectRatio, Component)

public:
    struct ScaleInfo
    {
        Vector2 ScreenSize{1, 1};
        Vector3 PositionOffset;
        float Scale = 1;
        ENGINE_RECORD(ScreenSize, PositionOffset, Scale)
    };

    // Each time moves the object on.
    void Init();

protected:
    void OnStart() override;

private:
    bool m_AutoInit = true;
    std::vector<ScaleInfo> m_ScaleInfo;
    // The main one when none is set.
    Ref<Camera> m_Camera;
};
}
