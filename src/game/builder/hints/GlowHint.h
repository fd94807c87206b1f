#pragma once

#include "engine/render/Renderer.h"
#include "engine/tween/Sequence.h"
#include "game/builder/hints/BaseHint.h"

namespace game
{
// The picture on its object glows up and fades. It waits for its owner: nothing plays by itself.
class GlowHint : public BaseHint
{
    ENGINE_CLASS(GlowHint, BaseHint)

public:
    void StartHint() override;
    void StopHint() override;
    void EndHint() override;

protected:
    void OnCreate() override;
    void InitializeHint() override;
    void StartHintBehaviour() override;

private:
    void SetAlpha(float alpha);

    float m_AlphaMax = 1, m_AlphaMin = 0, m_StoppedAlpha = 0;
    float m_GlowUpDuration = 1, m_GlowDownDuration = 1;
    eEase m_EaseType = eEase::LINEAR;

    Ref<Material> m_Material;
    Sequence m_Glow;
};
}
