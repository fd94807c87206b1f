#pragma once

#include "core/time/StoppableRoutine.h"
#include "engine/tween/Tween.h"

namespace game
{
class PemboSprite;

// Shows what to look for: a table, and the tray of tiles that rises above it and comes down on it again and again.
class ARCoreTableUI : public Component
{
    ENGINE_CLASS(ARCoreTableUI, Component)

public:
    void StartAnimation();
    // The tray lies on the table.
    void StopAnimation();

protected:
    void OnFrame() override;
    void OnDestroy() override { m_Move.Kill(); }

private:
    static constexpr float MAX_Y = 130, MIN_Y = 20;

    Routine Animate();

    Ref<PemboSprite> m_GridSprite;
    // As clear as the tray is high.
    Ref<PemboSprite> m_ArrowSprite;

    Tween m_Move;
    StoppableRoutine m_Animation;
};
}
