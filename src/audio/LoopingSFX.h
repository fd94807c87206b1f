#pragma once

#include "engine/Engine.h"
#include "engine/audio/AudioSource.h"

#include <array>

namespace game
{
// A sound that goes on until it is stopped, such as wheels on rails. It may have a beginning that runs into it without a gap, and
// an end that is heard when it stops. A source that it doesn't have is none.
class LoopingSFX
{
public:
    LoopingSFX(std::string tag, Ref<AudioSource> begin, Ref<AudioSource> loop, Ref<AudioSource> end, float volume);

    const std::string& Tag() const { return m_Tag; }
    // The beginning, the loop and the end.
    const std::array<Ref<AudioSource>, 3>& Sources() const { return m_Sources; }

    void Play();
    // Holds its beginning and the loop that is to follow it together.
    void Pause();
    void Resume();
    // With its end, if it was heard.
    void Stop();
    void Kill();
    bool IsPlaying() const;
    bool IsPaused() const;

    void Mute() { SetVolumes(0); }
    // As it was asked for.
    void RestoreVolume() { SetVolumes(m_Volume); }
    void SetVolume(float volume);
    float Volume() const { return m_Volume; }

private:
    void SetVolumes(float volume);

    std::string m_Tag;
    std::array<Ref<AudioSource>, 3> m_Sources;
    float m_Volume;
};
}
