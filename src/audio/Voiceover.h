#pragma once

#include "audio/VoiceoverResource.h"

namespace game
{
// One spoken line, recorded once for each language or once for all.
class Voiceover : public VoiceoverResource
{
    ENGINE_CLASS(Voiceover, VoiceoverResource)

public:
    // It stays the same for as long as the player's language does.
    Ref<AudioClip> GetAudioClip() override;

protected:
    bool Equals(const VoiceoverResource& other) const override;

private:
    Ref<AudioClip> FindAudioClip() const;

    // Below "Audio/VO" and its folders, one for each language. Empty when it is called like the line.
    std::string m_AudioClipName;
    bool m_IsLocalized = true;

    Ref<AudioClip> m_AudioClip;
    // Those that it was looked for in.
    std::vector<std::string> m_Locales;
};
}
