/*
 * Slides an object out from its local origin while two endless turns run on its gear and the
 * gear's parent.
 */
#include "game/menu/view/MainMenuGear.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(MainMenuGear, m_LoopingPos, m_Gear, m_GearParent)

void MainMenuGear::OnCreate()
{
    Owner()->SetLocalPosition({});
    m_Gear->SetActive(false);
}

void MainMenuGear::Appear()
{
    // Ends the earlier tweens first, so that a repeated call doesn't stack a second set of turns.
    Stop();
    m_Gear->SetActive(true);
    Owner()->SetLocalPosition({});
    MoveLocalTo(Owner(), m_LoopingPos, 1).Of(this);
    TurnBy(m_GearParent, {0, 0, 361}, 2).Ease(eEase::LINEAR).Forever().Of(this);
    TurnBy(m_Gear, {0, 361, 0}, 5).Ease(eEase::LINEAR).Forever().Of(this);
}

void MainMenuGear::Stop()
{
    Tweens::KillOf(this);
    m_Gear->SetActive(false);
}
}
