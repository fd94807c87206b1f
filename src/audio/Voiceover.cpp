#include "audio/Voiceover.h"

#include "audio/AudioClips.h"

namespace game
{
ENGINE_FIELDS(Voiceover, m_AudioClipName, m_IsLocalized)

Ref<AudioClip> Voiceover::GetAudioClip()
{
    std::vector<std::string> locales = AudioClips::GetFallbackLocaleIdentifiers();
    if (!LocaleOverride().empty())
        locales.insert(locales.begin(), LocaleOverride());
    if (!m_AudioClip || m_Locales != locales)
    {
        m_Locales = std::move(locales);
        m_AudioClip = FindAudioClip();
    }
    return m_AudioClip;
}

Ref<AudioClip> Voiceover::FindAudioClip() const
{
    const std::string folder(AudioClips::DEFAULT_VO_PATH);
    const std::string& name = m_AudioClipName.empty() ? Name() : m_AudioClipName;
    if (m_IsLocalized)
        for (const std::string& locale : m_Locales)
            if (const auto clip = Load<AudioClip>(folder + locale + "/" + name))
                return clip;
    return Load<AudioClip>(folder + name);
}

bool Voiceover::Equals(const VoiceoverResource& other) const
{
    const auto* const line = dynamic_cast<const Voiceover*>(&other);
    return line && VoiceoverResource::Equals(other) && m_IsLocalized == line->m_IsLocalized;
}
}
