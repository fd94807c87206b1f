#pragma once

#include "audio/AudioListeners.h"
#include "engine/audio/AudioListener.h"

namespace game
{
// Gives a camera its ears. Only those of the camera that the child looks through are open.
class AudioListenerHandler : public Component
{
    ENGINE_CLASS(AudioListenerHandler, Component)

public:
    // The first camera of a kind stays, unless another insists.
    void RegisterAudioListener(bool isForced);

protected:
    void OnCreate() override { RegisterAudioListener(false); }

private:
    eAudioListenerType m_AudioListenerType = eAudioListenerType::NONE;
    Ref<AudioListener> m_AudioListener;
};
}
