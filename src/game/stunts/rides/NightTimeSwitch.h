/*
 * Declares a lever that shows day or night by the angles of its parts; it doesn't change the light
 * itself.
 */
#pragma once

#include "engine/tween/Tween.h"
#include "game/stunts/rides/DayAndNight.h"

namespace game
{
// The lever of the piece that turns day into night. It shows what it is at the moment.
class NightTimeSwitch : public Component
{
    ENGINE_CLASS(NightTimeSwitch, Component)

public:
    // Half a turn apart, and used for m_Screw as well as m_Side.
    static constexpr Vector3 SIDE_DAY_ANGLE{0, 90, 0}, SIDE_NIGHT_ANGLE{0, 90, 180};
    // From 0 to 340 the shortest way is 20 degrees back, which is why Turn asks for SHORTEST here.
    static constexpr Vector3 SWITCH_DAY_ANGLE{0, 90, 0}, SWITCH_NIGHT_ANGLE{0, 90, 340};

    void Init(eLightType lightType, float animationDuration);
    void Switch(eLightType lightType, bool instantly);
    void TurnToDay(bool instantly) { Turn(SIDE_DAY_ANGLE, SWITCH_DAY_ANGLE, instantly); }
    void TurnToNight(bool instantly) { Turn(SIDE_NIGHT_ANGLE, SWITCH_NIGHT_ANGLE, instantly); }
    void KillAllTweeners();

protected:
    void OnDestroy() override;

private:
    void Turn(Vector3 sideAngles, Vector3 switchAngles, bool instantly);

    Ref<SceneObject> m_Screw, m_Side, m_Switch;
    // In seconds, until Init sets another.
    float m_AnimationDuration = 0.5f;
    Tween m_ScrewTweener, m_SideTweener, m_SwitchTweener;
};
}
