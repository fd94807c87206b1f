#pragma once

#include "core/animation/PemboAnimator.h"
#include "game/builder/hints/TapHint.h"

namespace game
{
// A tap hint that pulses by a state machine while it is shown.
class PemboAnimatedTapHint : public TapHint
{
    ENGINE_CLASS(PemboAnimatedTapHint, TapHint)

public:
    using TapHint::StartHint;
    void StartHint() override;

protected:
    void OnHintBehaviourEnded() override;

private:
    Ref<PemboAnimator> m_Animatior;
};
}
