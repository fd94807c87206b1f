#pragma once

#include "engine/tween/Tween.h"
#include "ui/toolkit/PUIButtonEffect.h"

namespace game
{
// Gives way under the finger like the key of a toy, stays down as long as it is held, and springs back.
class SquashButtonEffect : public PUIButtonEffect
{
    ENGINE_CLASS(SquashButtonEffect, PUIButtonEffect)

protected:
    void OnButtonPressed(Ref<IPUIButton> button) override;
    void OnFrame() override;
    void OnDisable() override;

private:
    Tween m_WayDown;
    bool m_IsDown = false;
};
}
