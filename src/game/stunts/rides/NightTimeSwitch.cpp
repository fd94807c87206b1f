/*
 * Turns the three parts of a lever to their angles for day or night, at once or as an animation.
 * Init and Switch choose the angles, and Turn ends the running tweens before it moves the parts,
 * so that old and new ones don't pull at the same part.
 */
#include "game/stunts/rides/NightTimeSwitch.h"

#include "engine/tween/Motions.h"
#include "game/grid/board/Board.h"

namespace game
{
ENGINE_FIELDS(NightTimeSwitch, m_Screw, m_Side, m_Switch)

void NightTimeSwitch::Init(eLightType lightType, float animationDuration)
{
    m_AnimationDuration = animationDuration;
    Switch(lightType, false);
}

void NightTimeSwitch::Switch(eLightType lightType, bool instantly)
{
    if (lightType == eLightType::DAY)
        TurnToDay(instantly);
    else
        TurnToNight(instantly);
}

void NightTimeSwitch::Turn(Vector3 sideAngles, Vector3 switchAngles, bool instantly)
{
    KillAllTweeners();
    const auto turn = [&](const Ref<SceneObject>& part, Vector3 angles, eTurn way)
    {
        if (part && instantly)
            part->SetLocalAngles(angles);
        // A missing part or an instant turn gives an empty Tween, which replaces the old handle.
        return part && !instantly ? TurnTo(part, angles, m_AnimationDuration, way) : Tween();
    };
    m_ScrewTweener = turn(m_Screw, sideAngles, eTurn::AS_GIVEN);
    m_SideTweener = turn(m_Side, sideAngles, eTurn::AS_GIVEN);
    m_SwitchTweener = turn(m_Switch, switchAngles, eTurn::SHORTEST);
}

void NightTimeSwitch::KillAllTweeners()
{
    for (const Tween& tween : {m_ScrewTweener, m_SideTweener, m_SwitchTweener})
        tween.Kill();
}

void NightTimeSwitch::OnDestroy()
{
    // The board or its DayAndNight may be missing by now; then there is nothing to sign off from.
    if (const Ref<DayAndNight> ambience = Board::PartOf<DayAndNight>(Board::Current()))
        ambience->RemoveNightTimeSwitch(this);
    KillAllTweeners();
}
}
