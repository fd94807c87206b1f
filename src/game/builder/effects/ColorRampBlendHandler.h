#pragma once

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "engine/tween/Tween.h"

namespace game
{
// Gives a surface the colours of a world, and blends from one world to the next. Its material draws with two colour ramps.
//
// At once: `ChangeTexture(ramp, true, true);`. Softly: `BlendTo(ramp);`.
class ColorRampBlendHandler : public Component
{
    ENGINE_CLASS(ColorRampBlendHandler, Component)

public:
    static constexpr const char *RAMP_TEXTURE_1 = "_RampTex1", *RAMP_TEXTURE_2 = "_RampTex2", *LERP_RATIO = "_Ratio";
    static constexpr float LERP_DURATION = 1;

    // Gives the renderer a material of its own, once. All others do so when need be.
    void Initialize();
    bool IsLerping() const { return !m_LerpTween.IsOver(); }
    Ref<Material> LerpingMaterial();
    // The ramp that is seen now.
    Ref<Texture> CurrentTexture();

    // While a blend goes on, a new ramp waits for its end unless the blend is to be stopped.
    void ChangeTexture(Ref<Texture> newTexture, bool killLerpInProgress, bool setToNewColor);
    void StartLerping(bool killLerpInProgress);
    void BlendTo(Ref<Texture> newTexture);
    // Looks like another one, at the same point of its blend; and goes on with that, or stays there. What waits for the end of a blend
    // here can be forgotten.
    void DuplicateOther(Ref<ColorRampBlendHandler> other, bool copyLerping, bool clearQueuedTexture);

protected:
    void OnCreate() override { Initialize(); }
    void OnDestroy() override { m_LerpTween.Kill(); }

private:
    void VerifyRendererMaterialIntegrity();
    void StopLerping();
    void OnLerped();

    Ref<Renderer> m_Renderer;
    Held<Material> m_Material;
    bool m_HasInit = false;
    Tween m_LerpTween;
    Held<Texture> m_QueuedTexture;
};
}
