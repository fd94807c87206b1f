#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Image.h"

namespace game
{
// What is printed on a shirt.
class ExitGateShirtGraphic : public Component
{
    ENGINE_CLASS(ExitGateShirtGraphic, Component)

public:
    // Seen in full.
    void SetSprite(Ref<Texture> texture);
    void SetAlpha(float alpha) { m_TargetImage->SetColour(m_TargetImage->GetColour().WithAlpha(alpha)); }

private:
    Ref<Image> m_TargetImage;
};
}
