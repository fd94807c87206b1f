/*
 * Sets up a source for one sound after the other: settings are copied onto it and remembered, and
 * a reset silences it for the next user.
 */
#include "audio/AudioSourceHandler.h"

namespace game
{
ENGINE_FIELDS(AudioSourceHandler, m_AudioSource)

void AudioSourceData::ApplyTo(AudioSource& source) const
{
    source.SetLooping(m_IsLooping);
    source.SetVolume(m_Volume);
    source.SetSpatialBlend(m_SpatialBlend);
    source.SetRollOff(m_VolumeRollOffMode);
    source.SetMinDistance(m_MinDistance);
    source.SetMaxDistance(m_MaxDistance);
}

void PlaceAtOrigin(Ref<SceneObject> object, Ref<SceneObject> parent)
{
    // Attached first, since the local values below are relative to the new parent.
    object->AttachKeepingLocal(parent);
    object->SetLocalPosition({});
    object->SetLocalRotation({});
    object->SetLocalScale({1, 1, 1});
}

void AudioSourceHandler::ResetHandler(Ref<SceneObject> parent)
{
    PlaceAtOrigin(Owner(), parent);
    m_AudioSource->Stop();
    m_AudioSource->SetClip({});
    m_AudioSource->SetMuted(false);
    // The settings stay as they were until ApplyAudioSourceData is called again.
    m_ComponentId = {};
}

void AudioSourceHandler::ApplyAudioSourceData(const AudioSourceData& data)
{
    m_CurrentAudioSourceData = data;
    data.ApplyTo(*m_AudioSource);
}
}
