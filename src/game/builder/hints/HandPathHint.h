#pragma once

#include "engine/render/TrailRenderer.h"
#include "game/builder/hints/PathHint.h"

namespace game
{
// A hand that presses down, draws its way with a trail behind it, and lifts.
class HandPathHint : public PathHint
{
    ENGINE_CLASS(HandPathHint, PathHint)

public:
    void StopHint() override;

protected:
    void OnHintBehaviourEnded() override;
    void ShowHintObject() override;
    void MoveHintOnPath() override;
    void HideHintObject() override;
    void SetTrailActive(bool isActive);

    Ref<TrailRenderer> m_Trail;

private:
    // Of the hand before it presses, and when it has lifted.
    static constexpr float LIFTED_SCALE = 1.5f;
};
}
