#pragma once

#include "engine/audio/AudioClip.h"
#include "game/trains/zones/StuntComponent.h"

namespace game
{
// A tube full of water that trains dive through.
class WhirlpoolTubeComponent : public StuntComponent
{
    ENGINE_CLASS(WhirlpoolTubeComponent, StuntComponent)

public:
    void Initialize() override;
    void OnStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);
    void OnEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);

private:
    void PlayPortal(Ref<BasicTrain> train, Ref<AudioClip> own, std::string_view name);

    // Used when it has all three.
    Ref<AudioClip> m_BeginClip, m_LoopClip, m_EndClip;
    Ref<AudioClip> m_WaterPortalIn, m_WaterPortalOut;
    TriggerZones m_StartTrigger, m_EndTrigger;
};
}
