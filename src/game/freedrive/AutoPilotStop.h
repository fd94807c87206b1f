/*
 * A trigger that halts a player at once, then tells its listeners which player it was.
 */
#pragma once

#include "engine/Engine.h"
#include "engine/physics/Collider.h"

namespace game
{
class Player;

// Stops whoever drives into it.
class AutoPilotStop : public Component
{
    ENGINE_CLASS(AutoPilotStop, Component)

public:
    Event<Ref<Player>> m_OnPlayerStop;

protected:
    void OnTriggerEnter(Ref<Collider> other) override;
};
}
