/*
 * Looks after three sources in the world that make up one looping sound: it places and silences
 * them, gives them their settings and tells which is heard. All three have to be assigned before
 * its methods are called.
 */
#include "audio/LoopingSFX3DHandler.h"

#include "audio/AudioSourceHandler.h"

namespace game
{
ENGINE_FIELDS(LoopingSFX3DHandler, m_BeginAudioSource, m_LoopingAudioSource, m_EndAudioSource)

Ref<AudioSource> LoopingSFX3DHandler::CurrentAudioSource() const
{
    // In the order of beginning, loop and end, so the earliest wins if two play.
    for (const Ref<AudioSource>& source : Sources())
        if (source->IsPlaying())
            return source;
    return {};
}

std::string LoopingSFX3DHandler::CurrentAudioClipName() const
{
    for (const Ref<AudioSource>& source : Sources())
        if (source->IsPlaying() || source->IsPaused())
            return source->Clip()->Name();
    return "";
}

void LoopingSFX3DHandler::ResetHandler(Ref<SceneObject> parent)
{
    PlaceAtOrigin(Owner(), parent);
    for (const Ref<AudioSource>& source : Sources())
    {
        PlaceAtOrigin(source->Owner(), Owner());
        source->Stop();
        source->SetClip({});
    }
    SetLoops();
}

void LoopingSFX3DHandler::ApplyAudioSourceData(const AudioSourceData& data)
{
    m_CurrentAudioSourceData = data;
    for (const Ref<AudioSource>& source : Sources())
        data.ApplyTo(*source);
    // ApplyTo has just given all three the looping flag of the data, which would make the
    // beginning and the end repeat too.
    SetLoops();
}

void LoopingSFX3DHandler::SetLoops()
{
    for (const Ref<AudioSource>& source : Sources())
        source->SetLooping(source == m_LoopingAudioSource);
}
}
