/*
 * Picks one line of a collection at random and stays with it until the next pick. Next() draws
 * from m_RandomPool, which it refills from Voiceovers() when it has run dry; m_RandomMode decides
 * whether the line before is taken out first. GetAudioClip() picks only when nothing has been
 * picked yet, so asking again gives the same line.
 */
#include "audio/RandomVoiceover.h"

#include "engine/base/Random.h"

namespace game
{
ENGINE_FIELDS(RandomVoiceover, m_DisableMode, m_RandomMode)

Ref<AudioClip> RandomVoiceover::GetAudioClip()
{
    const Ref<VoiceoverResource> voiceover = m_CurrentVoiceover ? m_CurrentVoiceover : Next();
    return voiceover ? voiceover->GetAudioClip() : Ref<AudioClip>();
}

Ref<VoiceoverResource> RandomVoiceover::Next()
{
    m_PreviousVoiceover = m_CurrentVoiceover;
    if (Voiceovers().size() == 1)
        return m_CurrentVoiceover = Voiceovers().front();
    // With A, B and C: after A is said the pool is B and C, after B only C; after C it is empty
    // and is refilled without C.
    if (m_RandomMode == eRandomMode::EXHAUSTIVE)
        RemovePreviousFromPool();
    if (m_RandomPool.empty() || m_RandomMode == eRandomMode::PREVIOUS_EXCLUDED)
    {
        m_RandomPool = Voiceovers();
        if (m_RandomMode != eRandomMode::PREVIOUS_INCLUDED)
            RemovePreviousFromPool();
    }
    if (m_RandomPool.empty())
        return {};
    return m_CurrentVoiceover = m_RandomPool[GlobalRandom().Int(0, int(m_RandomPool.size()))];
}

void RandomVoiceover::RemovePreviousFromPool()
{
    const auto isPrevious = [&](const Ref<VoiceoverResource>& voiceover) { return AreEqual(voiceover, m_PreviousVoiceover); };
    if (const auto found = std::ranges::find_if(m_RandomPool, isPrevious); found != m_RandomPool.end())
        m_RandomPool.erase(found);
}

void RandomVoiceover::Reset()
{
    VoiceoverResourceCollection::Reset();
    m_CurrentVoiceover = m_PreviousVoiceover = {};
    m_RandomPool.clear();
}

bool RandomVoiceover::Equals(const VoiceoverResource& other) const
{
    const auto* const random = dynamic_cast<const RandomVoiceover*>(&other);
    return random && VoiceoverResourceCollection::Equals(other) && m_DisableMode == random->m_DisableMode &&
           m_RandomMode == random->m_RandomMode;
}
}
