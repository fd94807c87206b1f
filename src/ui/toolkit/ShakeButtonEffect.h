#pragma once

#include "ui/toolkit/PUIButtonEffect.h"

namespace game
{
// Trembles while its button is selected, around the place where it stands. It is off until somebody switches it on.
class ShakeButtonEffect : public PUIButtonEffect
{
    ENGINE_CLASS(ShakeButtonEffect, PUIButtonEffect)

public:
    void Shake(bool isEnabled);

protected:
    void OnCreate() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnButtonSelected(Ref<IPUIButton>) override { Shake(true); }
    void OnButtonDeselected(Ref<IPUIButton>) override { Shake(false); }

private:
    // As far as the distance, at so many radians a second.
    float m_HorizontalShakeDistance = 2, m_HorizontalShakeMultiplier = 15;
    float m_VerticalShakeDistance = 2, m_VerticalShakeMultiplier = 15;

    Vector3 m_InitialPosition;
    float m_HorizontalShakeTimer = 0, m_VerticalShakeTimer = 0;
    bool m_ShakeEnabled = false;
};
}
