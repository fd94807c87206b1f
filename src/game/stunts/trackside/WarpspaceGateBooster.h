#pragma once

#include "engine/render/ParticleSystem.h"
#include "game/stunts/trackside/SpeedBooster.h"

namespace game
{
// Two gates. Trains vanish in the one that they come to first, and shoot out of the other.
class WarpspaceGateBooster : public SpeedBooster
{
    ENGINE_CLASS(WarpspaceGateBooster, SpeedBooster)

public:
    void Initialize() override;

protected:
    // At a way out.
    void OnTrackEventTriggered(Ref<BasicTrain> train, Ref<TrackEvent> event) override;

private:
    void OnStartEventTriggered(Ref<BasicTrain> train, Ref<TrackEvent> event);

    // The ways in and out, and what each of them throws up, in the same order.
    TriggerZones m_StartEvents, m_EndEvents;
    std::vector<Ref<ParticleSystem>> m_StartGateParticles, m_EndGateParticles;
};
}
