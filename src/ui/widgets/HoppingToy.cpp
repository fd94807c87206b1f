/*
 * Makes an object hop and wobble when it is tapped, if it belongs to the current view and no tween
 * is playing on it. A tap that it turns down returns false, without sound or movement.
 */
#include "ui/widgets/HoppingToy.h"

#include "audio/PlaySound.h"
#include "engine/tween/Motions.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(HoppingToy, m_Sound, m_TouchPriority)

void HoppingToy::OnStart()
{
    // Noted once: every hop aims at this height and not at the present one, so hops cannot add up.
    m_Ground = Owner()->LocalPosition().y;
    m_Touch.RegisterTouchComponent(m_TouchPriority);
}

bool HoppingToy::OnTapped(const TouchEvent&)
{
    constexpr float HEIGHT = 0.35f, HALF_HOP = 0.15f;
    // Not below a card that covers its screen.
    const Ref<View> view = FlowManager::Instance()->CurrentView();
    if (!view || view->Owner() != Owner()->Root() || Tweens::IsPlaying(Owner()))
        return false;
    if (!m_Sound.empty())
        PlaySound(m_Sound);
    const Ref<SceneObject> toy = Owner();
    Sequence()
        .Append(MoveLocalTo(toy, eAlong::Y, m_Ground + HEIGHT, HALF_HOP))
        .Append(MoveLocalTo(toy, eAlong::Y, m_Ground, HALF_HOP).Ease(eEase::IN_QUAD))
        .Append(PunchScale(toy, {0.12f, -0.2f, 0.12f}, 0.4f, 6, 0.5f));
    return true;
}
}
