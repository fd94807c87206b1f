#pragma once

#include "audio/VoiceoverResource.h"

namespace game
{
// One spoken line, recorded once for each language or once for all.
class Voiceover : public VoiceoverResource
{
    ENGINE_CLASS(Voiceover, VoiceoverResource)

public:
    Ref<AudioClip> GetAudioClip() override;
    // Says this, whatever the language.
    void SetAudioClip(Ref<AudioClip> clip);

protected:
    bool Equals(const VoiceoverResource& other) const override;

private:
    // Below "Audio/VO" and its folders, one for each language. Empty when it is called like the line.
    std::string m_AudioClipName;
    bool m_IsLocalized = true;
    // None for the one of that name.
    Ref<AudioClip> m_AudioClip;
};
}
