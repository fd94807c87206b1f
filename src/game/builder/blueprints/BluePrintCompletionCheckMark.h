#pragma once

#include "engine/Engine.h"
#include "engine/tween/Tween.h"

namespace game
{
class PemboSprite;

// Lets the way home glow when the child comes back to a blueprint that it has completed: there is more to see in the menu. Once for
// each blueprint.
class BluePrintCompletionCheckMark : public Component
{
    ENGINE_CLASS(BluePrintCompletionCheckMark, Component)

public:
    // Behind the id of a blueprint: its glow is still to come.
    static constexpr const char* BACK_BUTTON_PULSE_KEY = "BackButtonPulse";

    void Initialize();
    void StartFX();
    void StopFX();

protected:
    void OnDestroy() override { m_GlowTween.Kill(); }

private:
    // Seconds: until it glows for the first time, and between two glows.
    static constexpr float FIRST_DELAY = 2, DELAY = 5;
    static constexpr float PULSE_SECONDS = 0.5f;
    static constexpr int PULSES = 4;

    void PlayGlowAnimation(float delay);

    Ref<PemboSprite> m_HomeButtonGlow;
    bool m_IsShown = false;
    Tween m_GlowTween;
};
}
