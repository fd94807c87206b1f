#pragma once

#include "engine/Engine.h"
#include "engine/audio/AudioClip.h"

namespace game
{
// Something that can be said, as its authors have set it up: what it gives way to, and where its sound comes from. Each
// request plays a copy of it, which keeps what changes on the way.
class VoiceoverResource : public Asset
{
    ENGINE_CLASS(VoiceoverResource, Asset)

public:
    // A line cuts off those below it. Any number in between will do as well.
    enum class ePriority
    {
        VERY_LOW = -2000,
        LOW = -1000,
        DEFAULT = 0,
        MEDIUM = 0,
        HIGH = 1000,
        VERY_HIGH = 2000,
    };

    // Those of the same name and settings are the same line, whichever objects they are. Nothing equals one that is gone.
    static bool AreEqual(Ref<VoiceoverResource> one, Ref<VoiceoverResource> other);
    // One to play, which looks in this language before the player's own.
    Held<VoiceoverResource> Copy(std::string localeOverride = {}) const;

    // What is to be heard now; none when there is no such sound.
    virtual Ref<AudioClip> GetAudioClip() = 0;
    // Of that sound, in seconds.
    float PlaybackDuration();
    // Forgets what was played.
    virtual void Reset() {}

    // Seconds before it is decided whether it may speak.
    float m_DelayDuration = 0;
    // Seconds after it was heard in which it isn't said again.
    float m_DisableDuration = 0;
    // Seconds of silence that follow it.
    float m_PostPlaybackDelayDuration = 0;
    // Cuts off whoever speaks.
    bool m_IsForced = false;
    // Waits for its turn, rather than speak at once or never.
    bool m_IsQueueable = false;
    ePriority m_Priority = ePriority::DEFAULT;

protected:
    const std::string& LocaleOverride() const { return m_LocaleOverride; }
    // Of another that may be of any class.
    virtual bool Equals(const VoiceoverResource& other) const;

private:
    std::string m_LocaleOverride;
};
}

template <>
const engine::EnumTable& engine::EnumOf<game::VoiceoverResource::ePriority>();
