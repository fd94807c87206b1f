#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/tween/Tween.h"
#include "game/builder/hints/BaseHint.h"

namespace game
{
// A mark that grows on a button, taps it, and shrinks away.
class TapHint : public BaseHint
{
    ENGINE_CLASS(TapHint, BaseHint)

public:
    static constexpr const char* TAP_HINT_PATH = "Prefabs/Hints/TapHint";

    // One of its own for a panel, at the panel's place.
    static Ref<TapHint> MakeFor(Ref<SceneObject> panel);

    void StartHint() override;
    // At a place in the world, where it stays for later starts.
    void StartHint(Vector3 position);
    void StopHint() override;
    void EndHint() override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void InitializeHint() override;
    void StartHintBehaviour() override;

    Ref<SceneObject> m_HintObject;

private:
    void DoHintIdle();
    void HideHintObject();
    // Away at once.
    void PutAway();

    float m_ShowDuration = 1, m_HideDuration = 1, m_IdleDuration = 1;
    // Moves it while it is there.
    Ref<ClipPlayer> m_Animation;

    Vector3 m_InitialHintScale{1, 1, 1};
    std::optional<Vector3> m_HintPosition;
    Timer m_IdleTimer;
};
}
