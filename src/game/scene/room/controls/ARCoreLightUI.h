#pragma once

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"

namespace game
{
// A small sun with a tube: how bright the room is. Full, it is bright enough for everything.
class ARCoreLightUI : public Component
{
    ENGINE_CLASS(ARCoreLightUI, Component)

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    // The brightness at which it is full.
    static constexpr float MIN_LIGHT_RATIO = 0.6f;

    Ref<MeshRenderer> m_FrameRenderer, m_FillRenderer;
    Ref<SceneObject> m_TopAnchor, m_BottomAnchor;
    // Moves with the level.
    Ref<SceneObject> m_ActiveAnchor;
};
}
