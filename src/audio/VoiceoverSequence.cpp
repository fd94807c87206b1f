/*
 * Walks through a list of lines with one index, which At turns into a line, or into none beyond
 * the ends.
 */
#include "audio/VoiceoverSequence.h"

namespace game
{
ENGINE_FIELDS(VoiceoverSequence, m_IsLooping)

Ref<AudioClip> VoiceoverSequence::GetAudioClip()
{
    const Ref<VoiceoverResource> voiceover = Current();
    return voiceover ? voiceover->GetAudioClip() : Ref<AudioClip>();
}

Ref<VoiceoverResource> VoiceoverSequence::At(int index) const
{
    const int count = int(Voiceovers().size());
    // Adding the count keeps a step back from the first line positive: of 3 lines, -1 gives 2 and
    // 3 gives 0. Without lines there is nothing to divide by.
    if (m_IsLooping && count > 0)
        index = (index + count) % count;
    return index >= 0 && index < count ? Voiceovers()[index] : Ref<VoiceoverResource>();
}

void VoiceoverSequence::Reset()
{
    VoiceoverResourceCollection::Reset();
    m_CurrentIndex = 0;
}

bool VoiceoverSequence::Equals(const VoiceoverResource& other) const
{
    // How far each has come doesn't count.
    const auto* const sequence = dynamic_cast<const VoiceoverSequence*>(&other);
    return sequence && VoiceoverResourceCollection::Equals(other) && m_IsLooping == sequence->m_IsLooping;
}
}
