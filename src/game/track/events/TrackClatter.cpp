#include "game/track/events/TrackClatter.h"

#include "audio/AudioManager.h"
#include "game/catalogue/tables/SFXData.h"
#include "game/track/VehicleBase.h"

namespace game
{
ENGINE_FIELDS(TrackClatter, m_Sound)

void TrackClatter::Trigger(Ref<VehicleBase> vehicle)
{
    Super::Trigger(vehicle);
    if (!AudioManager::IsInstanceNull())
        AudioManager::Instance()->Play3DSFXAtPosition(this, Owner()->Position(), m_Sound,
                                                      Global::SFXData::AudioSourceDatas::DEFAULT_AUDIO_SOURCE_DATA);
}
}
