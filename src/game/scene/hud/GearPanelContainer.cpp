/*
 * Switches gear pictures on by count and scales them between nothing and the size they had at
 * creation.
 */
#include "game/scene/hud/GearPanelContainer.h"

#include "engine/tween/Motions.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(GearPanelContainer, m_GearAnchors, m_BagAnchor, m_LockSprite, m_Gears)

void GearPanelContainer::UpdateGearCount(int count)
{
    // A count above the number of pictures shows them all, and 0 shows none.
    for (int i = 0; i < int(m_Gears.size()); ++i)
        m_Gears[i]->SetActive(i < count);
}

void GearPanelContainer::ResetGearScales()
{
    for (const Ref<SceneObject>& gear : m_Gears)
    {
        // A tween still running would overwrite the restored scale in its next step.
        Tweens::Kill(gear);
        gear->SetLocalScale(m_InitialGearScale);
    }
}

void GearPanelContainer::ScaleDownGears(std::function<void()> onDone)
{
    for (const Ref<SceneObject>& gear : m_Gears)
    {
        const Tween shrinking = ScaleTo(gear, 0, 1).Ease(eEase::IN_OUT_QUAD);
        // All gears shrink equally long, so the first one alone reports the end and onDone isn't
        // called once per gear.
        if (gear == m_Gears.front())
            shrinking.OnComplete(onDone);
    }
}

void GearPanelContainer::ScaleUpGears()
{
    for (const Ref<SceneObject>& gear : m_Gears)
        ScaleTo(gear, m_InitialGearScale, 1).Ease(eEase::IN_OUT_QUAD);
}
}
