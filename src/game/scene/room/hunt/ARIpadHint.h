#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/tween/Tween.h"

namespace game
{
class ARTreasureHuntProgressionUI;
class UIButton;

// Shows how to aim at the chest: a map slides in, a tablet swings over it, and its ring fills. The child may skip it.
class ARIpadHint : public Component
{
    ENGINE_CLASS(ARIpadHint, Component)

public:
    void Initialize(std::function<void()> onHintDone);
    void PlayHint();
    // Without the call.
    void Hide();

protected:
    void OnFrame() override { m_ProgressionTimer.Update(); }
    void OnDestroy() override;

private:
    void SetButtonActive(bool isActive);
    void MoveMapIn();
    void MoveTabletIn();
    void OnProgressionTimerUpdate();
    void OnProgressionTimerDone();
    void MoveOut();
    void Cancel() { Done(); }
    void Done();

    // The tablet, and its way.
    Ref<SceneObject> m_AnimationAnchor, m_StartAnchor, m_ShowAnchor, m_EndAnchor;
    Ref<SceneObject> m_MapAnchor, m_MapStartAnchor, m_MapEndAnchor;
    Ref<ARTreasureHuntProgressionUI> m_ProgressionHint;
    Ref<UIButton> m_CancelButton;
    Ref<Collider> m_ButtonCollider;

    std::function<void()> m_OnHintDone;
    Timer m_ProgressionTimer{1};
    Tween m_CurrentAnimation, m_CurrentMapAnimation;
};
}
