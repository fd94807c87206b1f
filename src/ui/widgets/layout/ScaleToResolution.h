#pragma once

#include "engine/Engine.h"

namespace engine
{
class Camera;
}

namespace game
{
// Makes an object larger the more the shape of the screen differs from the one that it was drawn for, and can keep it at an edge.
class ScaleToResolution : public Component
{
    ENGINE_CLASS(ScaleToResolution, Component)

public:
    enum class eAnchorPos
    {
        NONE,
        LEFT,
        RIGHT,
        BOTTOM,
        TOP,
    };
    enum class eScaleType
    {
        ALL,
        WIDTH_ONLY,
        HEIGHT_ONLY,
    };

protected:
    void OnCreate() override;

private:
    Vector2 m_DefaultSize{1024, 768};
    eAnchorPos m_Anchor = eAnchorPos::NONE;
    eScaleType m_ScaleType = eScaleType::ALL;
    // That of the controls when none is set.
    Ref<Camera> m_CameraToUse;
};
}
