#pragma once

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"

namespace game
{
// Lets the last picture of a screen fade away over the first ones of the next, so that no change is a cut. It goes by itself.
class SoftChange : public Component, public IPictureEffect
{
    ENGINE_CLASS(SoftChange, Component)

public:
    static void Begin();
    void OnPictureDrawn(Ref<Texture> from, Ref<Texture> to) override;

protected:
    void OnCreate() override;
    void OnDestroy() override { m_Last = {}; }

private:
    Held<Texture> m_Last;
    Held<Material> m_Fading;
};
}
