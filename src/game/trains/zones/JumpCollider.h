#pragma once

#include "game/trains/zones/TrackEvent.h"

namespace game
{
// Something solid in the way of flying trains. A car that jumps into it crashes; one that drives past is unharmed.
class JumpCollider : public Component
{
    ENGINE_CLASS(JumpCollider, Component)

protected:
    void OnStart() override;

private:
    Ref<TrackEvent> m_JumpTrackEvent;
};
}
