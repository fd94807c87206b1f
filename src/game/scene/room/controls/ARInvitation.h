#pragma once

#include "core/time/StoppableRoutine.h"
#include "core/time/Timer.h"
#include "engine/tween/Sequence.h"

namespace game
{
class PemboSprite;
class UIButton;
class UIPanel;

// The key beside the board that leads into the room. Now and then a tablet sweeps over it, through which its train is seen. When a
// treasure can be hunted there, its chest comes and waits on the key.
class ARInvitation : public Component
{
    ENGINE_CLASS(ARInvitation, Component)

public:
    void Init();

    void Show();
    void Hide();
    bool IsShown() const;
    // 0 while it is hidden.
    float AnimationDuration() const;
    Ref<UIButton> GetButton() const { return m_ARActivationButton; }

    void ShowTreasure();
    void HideTreasure();
    bool IsTreasureShown() const { return m_IsTreasureShown; }
    // It stands still until the key is shown again.
    void StopTreasure();

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    void PlaceOnScreen(bool isPhone);
    void ResetTablet();
    void StartIdleTimer(float seconds) { m_ARButtonIdleAnimTimer.Start(seconds); }
    void StopIdleAnimation();
    void PlayIdleAnimation();
    // The tablet with its glass, as large as at rest or as when it vanishes.
    void AddTabletScale(const Sequence& sequence, bool isAtRest) const;

    Routine TreasureComes();
    Routine TreasureLeaves();
    void AnimateTreasure();
    // No card lies above the key.
    bool IsSeen() const;
    // The voice speaks now and then, and only while the key is seen.
    void CallToAction();
    void CallToTap();
    void StartCallTimer(float seconds, void (ARInvitation::*next)());

    Ref<UIPanel> m_ARActivationUIPanel;
    Ref<UIButton> m_ARActivationButton;
    // Where it stands, by the shape of the screen.
    Ref<SceneObject> m_ARActivationButtonAnchorIPad, m_ARActivationButtonAnchorIPhone;
    Ref<PemboSprite> m_ARTabletSprite;
    Ref<SceneObject> m_TrainSpriteAnchor;
    // The tablet's glass.
    Ref<SceneObject> m_WorldSpaceMaskAnchor;
    Ref<UIPanel> m_TreasureIconPanel;
    Ref<SceneObject> m_TreasureIconTransform, m_TreasureIconGlowHint;

    Timer m_ARButtonIdleAnimTimer, m_CallToActionTimer;
    Tween m_ARButtonTabletMovingSequence, m_TreasureIconTweenSequence;
    Vector3 m_ARTabletSpriteInitialScale, m_ARWorldSpaceMaskInitialScale, m_OriginalChestIconLocalPosition;
    bool m_IsTreasureShown = false;
    // It comes, or leaves.
    StoppableRoutine m_TreasureRoutine;
};
}
