#pragma once

#include "engine/render/ParticleSystem.h"
#include "game/stunts/trackside/SpeedBooster.h"

namespace game
{
// A phone booth out of which an engine comes as a hero, with a cape.
class PhoneBooster : public SpeedBooster
{
    ENGINE_CLASS(PhoneBooster, SpeedBooster)

protected:
    void OnTrackEventTriggered(Ref<BasicTrain> train, Ref<TrackEvent> event) override;

private:
    Ref<ParticleSystem> m_TransformationParticles;
};
}
