/*
 * Ties the start and end triggers to one handler each. The first tells the train that the passage
 * starts and turns the visuals to it, the second sends the end event with the boost power and the
 * train's effect, and both play the particles of the gate that was touched.
 */
#include "game/stunts/trackside/WarpspaceGateBooster.h"

#include "game/trains/driving/BasicTrain.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(WarpspaceGateBooster, m_StartEvents, m_EndEvents, m_StartGateParticles, m_EndGateParticles)

namespace
{
void PlayAt(Ref<TrackEvent> gate, const std::vector<Ref<TrackEvent>>& gates, const std::vector<Ref<ParticleSystem>>& particles)
{
    // A short particle list or an empty slot just plays nothing: with two gates and one system,
    // the second gate has index 1 and fails the size check.
    const std::size_t index = std::ranges::find(gates, gate) - gates.begin();
    if (index < particles.size() && particles[index])
        particles[index]->Play();
}
}

void WarpspaceGateBooster::Initialize()
{
    CallOnEachCar(m_StartEvents, &WarpspaceGateBooster::OnStartEventTriggered);
    CallOnEachCar(m_EndEvents, &WarpspaceGateBooster::OnTrackEventTriggered);
}

void WarpspaceGateBooster::OnStartEventTriggered(Ref<BasicTrain> train, Ref<TrackEvent> event)
{
    Tell(train, Events::WARPSPACE_GATE_BOOSTER_START);
    TurnVisualsTo(train);
    PlayAt(event, m_StartEvents, m_StartGateParticles);
}

void WarpspaceGateBooster::OnTrackEventTriggered(Ref<BasicTrain> train, Ref<TrackEvent> event)
{
    Tell(train, Events::WARPSPACE_GATE_BOOSTER_END, m_BoostPower, m_TrainVFX);
    PlayAt(event, m_EndEvents, m_EndGateParticles);
}
}
