#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/tween/Sequence.h"
#include "game/builder/hints/BaseHint.h"

namespace game
{
// A thing that grows and shrinks a little, as if it breathed.
class PulseHint : public BaseHint
{
    ENGINE_CLASS(PulseHint, BaseHint)

public:
    void StartHint() override;
    void StopHint() override;
    void EndHint() override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void InitializeHint() override;
    void StartHintBehaviour() override;

private:
    void PlayAnimation();
    // Back to its size at once.
    void Rest();

    // A clip in place of the pulse.
    bool m_OverrideWithAnimation = false;
    Ref<ClipPlayer> m_PulseAnimation;
    std::string m_PulseAnimationName;
    float m_PulseUpFactor = 1.05f, m_PulseDownFactor = 0.95f;
    // Seconds up, down and back to its size.
    float m_PulseUpDuration = 1, m_PulseDownDuration = 2, m_InitialScaleDuration = 1;
    eEase m_EaseType = eEase::LINEAR;

    Vector3 m_InitialScale{1, 1, 1};
    Sequence m_Pulse;
    Timer m_AnimationTimer;
};
}
