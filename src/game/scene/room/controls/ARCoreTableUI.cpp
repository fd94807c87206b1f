/*
 * Moves the tray of tiles up and down in an endless routine, until it is stopped and laid on the
 * table. The arrow's material follows the tray's height from frame to frame.
 */
#include "game/scene/room/controls/ARCoreTableUI.h"

#include "engine/tween/Motions.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(ARCoreTableUI, m_GridSprite, m_ArrowSprite)

namespace
{
constexpr float DELAY_TIME = 1, ANIMATE_TIME = 2;
constexpr const char *UNPLACED_GRID_SPRITE_ID = "PlacementHintDarkTile", *PLACED_GRID_SPRITE_ID = "PlacementHintBlueTile";
}

void ARCoreTableUI::OnFrame()
{
    if (m_ArrowSprite)
        m_ArrowSprite->GetMeshRenderer()->OwnMaterial()->SetNumber("_Ratio", (m_GridSprite->Owner()->LocalPosition().y - MIN_Y) / MAX_Y);
}

void ARCoreTableUI::StartAnimation()
{
    StopAnimation();
    // Comes after StopAnimation, which lays the tray at the bottom and gives it the placed look.
    m_GridSprite->SwitchSprite(UNPLACED_GRID_SPRITE_ID);
    m_Animation = StartStoppableRoutine(this, Animate());
}

void ARCoreTableUI::StopAnimation()
{
    m_Animation.Stop();
    // The move runs apart from the routine, so it has to be ended too before the height is set.
    m_Move.Kill();
    const Ref<SceneObject> grid = m_GridSprite->Owner();
    grid->SetLocalPosition({grid->LocalPosition().x, MIN_Y, grid->LocalPosition().z});
    m_GridSprite->SwitchSprite(PLACED_GRID_SPRITE_ID);
}

Routine ARCoreTableUI::Animate()
{
    // The heights take turns: 130 + 20 - 130 = 20, then 130 + 20 - 20 = 130.
    for (float height = MAX_Y;; height = MAX_Y + MIN_Y - height)
    {
        co_yield Seconds(DELAY_TIME);
        m_Move = MoveLocalTo(m_GridSprite->Owner(), eAlong::Y, height, ANIMATE_TIME);
        co_yield m_Move.ToEnd();
    }
}
}
