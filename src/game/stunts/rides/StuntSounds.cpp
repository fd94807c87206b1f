/*
 * Holds the looping noises that several stunts share, and starts or stops them for a given car.
 * They are constants and remember nothing about who is playing: tag and owner together name a
 * running loop. Stop must therefore get the same owner as Play did.
 */
#include "game/stunts/rides/StuntSounds.h"

#include "audio/AudioManager.h"
#include "game/catalogue/Global.h"
#include "game/trains/driving/BasicTrain.h"

namespace game
{
using Names = Global::SFXData::LoopSFX3DNames;
using Settings = Global::SFXData::AudioSourceDatas;

// The values follow the order of the struct: tag, stem of the clip names, audio settings.
const sStuntLoop RAIL_GRIND{Names::GRIND_RAILS_SFX, "QVBX_Nav_RailGrind", Settings::DEFAULT_AUDIO_SOURCE_DATA};
const sStuntLoop ICE_GRIND{Names::ICE_RAILS_SFX, "QVBX_Nav_IceGrind", Settings::DEFAULT_AUDIO_SOURCE_DATA};
const sStuntLoop WATER_GRIND{Names::WATER_RAILS_SFX, "QVBX_Nav_WaterGrind", Settings::TRAIN_STUNTS_AUDIO_SOURCE_DATA};
const sStuntLoop DINO_GRIND{Names::DINO_RAILS_SFX, "QVBX_Nav_DinoGrind", Settings::TRAIN_STUNTS_AUDIO_SOURCE_DATA};
const sStuntLoop UNDER_WATER{Names::UNDER_WATER_SFX, "QVBX_Nav_UnderWater", Settings::UNDER_WATER_AUDIO_SOURCE_DATA};

void sStuntLoop::Play(Ref<SceneObject> car, Ref<Component> owner) const
{
    // A wreck may touch a marker, too.
    if (!car->Get<BasicTrain>()->CurrentTrackPath())
        return;
    // RAIL_GRIND, for one, asks for QVBX_Nav_RailGrind_START, QVBX_Nav_RailGrind_LOOP and
    // QVBX_Nav_RailGrind_END.
    const std::string stem = m_Stem;
    AudioManager::Instance()->Play3DLoopingSFXUnderTransform(owner, car, {stem + "_START", stem + "_LOOP", stem + "_END"}, m_Tag,
                                                             m_Settings);
}

void sStuntLoop::Stop(Ref<Component> owner) const { AudioManager::Instance()->StopLooping3DSFX(m_Tag, owner); }
}
