#pragma once

#include "engine/Engine.h"
#include "engine/video/VideoPlayer.h"

namespace game
{
// Where the sound of a film goes. A player has one at most, and tells it of each step.
class AudioTarget : public Component
{
    ENGINE_CLASS(AudioTarget, Component)

public:
    virtual eVideoSound OutputMode() const { return eVideoSound::NONE; }
    float Volume() const { return m_Volume; }
    // The player asks it anew.
    Event<Ref<AudioTarget>> Modified;

    virtual void OnPlaybackStarted() {}
    virtual void OnPlaybackPaused() {}
    virtual void OnPlaybackResumed() {}
    virtual void OnPlaybackStopped() {}
    virtual void OnPlaybackEnded() {}
    // From 0 to 1.
    virtual void OnPlaybackPositionModified(float) {}

protected:
    void NotifyModified() { Modified.Raise(this); }

private:
    float m_Volume = 1;
};

// Through a source of the scene.
class AudioSourceTarget : public AudioTarget
{
    ENGINE_CLASS(AudioSourceTarget, AudioTarget)

public:
    eVideoSound OutputMode() const override { return eVideoSound::SOURCE; }
    virtual Ref<AudioSource> GetAudioSource() const { return m_AudioSource; }

    void OnPlaybackStarted() override;
    void OnPlaybackPaused() override;
    void OnPlaybackResumed() override;
    void OnPlaybackStopped() override;
    void OnPlaybackEnded() override { OnPlaybackStopped(); }
    void OnPlaybackPositionModified(float ratio) override;

private:
    Ref<AudioSource> m_AudioSource;
};

// Among the game's own sounds, so that it is as loud as the music.
class AudioManagerTarget : public AudioSourceTarget
{
    ENGINE_CLASS(AudioManagerTarget, AudioSourceTarget)

public:
    // None once the audio manager is gone.
    Ref<AudioSource> GetAudioSource() const override;
};

// Past the game's sounds.
class AudioDeviceTarget : public AudioTarget
{
    ENGINE_CLASS(AudioDeviceTarget, AudioTarget)

public:
    eVideoSound OutputMode() const override { return eVideoSound::DIRECT; }
};
}
