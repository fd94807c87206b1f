#pragma once

#include "engine/render/ParticleSystem.h"
#include "game/track/VehicleBase.h"

namespace game
{
// Celebrates a ring that the child has closed: sparkles run once around it, and somebody cheers.
class LoopPayoffProb : public VehicleBase
{
    ENGINE_CLASS(LoopPayoffProb, VehicleBase)

public:
    // Along the paths that PathFinding has found.
    void StartPayoff(const std::vector<std::string>& pathIds);
    // The last sparkles fade, unless they are to go at once.
    void Stop(bool immediately = false);

protected:
    void OnFrame() override;
    Ref<TrackPath> GetNextTrackPath() override;

private:
    float m_Velocity = 6;
    Ref<ParticleSystem> m_PayoffParticles;

    bool m_Move = false;
};
}
