/*
 * Finds the clip of a line: a clip that was set wins, then comes the one in the overriding
 * language, then whatever AudioClips finds by name.
 */
#include "audio/Voiceover.h"

#include "audio/AudioClips.h"

namespace game
{
ENGINE_FIELDS(Voiceover, m_AudioClipName, m_IsLocalized, m_AudioClip)

void Voiceover::SetAudioClip(Ref<AudioClip> clip)
{
    // Without a clip the old name stays, and the line is looked up by it again.
    m_AudioClip = clip;
    if (clip)
        m_AudioClipName = clip->Name();
}

Ref<AudioClip> Voiceover::GetAudioClip()
{
    if (m_AudioClip)
        return m_AudioClip;
    const std::string& name = m_AudioClipName.empty() ? Name() : m_AudioClipName;
    if (m_IsLocalized && !LocaleOverride().empty())
        if (const auto clip = Load<AudioClip>(std::string(AudioClips::DEFAULT_VO_PATH) + LocaleOverride() + "/" + name))
            return clip;
    return AudioClips::FindVO(name, m_IsLocalized);
}

bool Voiceover::Equals(const VoiceoverResource& other) const
{
    const auto* const line = dynamic_cast<const Voiceover*>(&other);
    return line && VoiceoverResource::Equals(other) && m_IsLocalized == line->m_IsLocalized;
}
}
