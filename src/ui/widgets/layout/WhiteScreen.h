#pragma once

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "engine/tween/Tween.h"

namespace game
{
// A white picture over the whole screen, in which one screen ends and the next begins. It fades evenly, from however white it is.
class WhiteScreen : public Component
{
    ENGINE_CLASS(WhiteScreen, Component)

public:
    using Call = std::function<void()>;

    // In seconds. What is called then is left out when it changes its mind.
    void Come(float duration, Call then = {});
    void Go(float duration, Call then = {});
    void Flash(float duration);
    void Hide();

protected:
    void OnDestroy() override { m_Fade.Kill(); }

private:
    void Fade(float alpha, float duration, Call then);

    Ref<MeshRenderer> m_Renderer;
    Tween m_Fade;
};
}
