#pragma once

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "engine/text/TextMesh.h"

namespace game
{
// Shows how much is done, as a bar and in percent.
class LoadingBar : public Component
{
    ENGINE_CLASS(LoadingBar, Component)

public:
    // From 0 to 1. The bar follows softly.
    void SetProgress(float ratio) { m_TargetRatio = Clamp01(ratio); }

protected:
    void OnFrame() override;

private:
    Ref<MeshRenderer> m_MeshRenderer;
    Ref<TextMesh> m_Text, m_TextShadow;

    float m_CurrentRatio = 0, m_TargetRatio = 0, m_Velocity = 0;
};
}
