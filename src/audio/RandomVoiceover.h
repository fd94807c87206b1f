#pragma once

#include "audio/VoiceoverResourceCollection.h"

namespace game
{
// Says something else each time.
class RandomVoiceover : public VoiceoverResourceCollection
{
    ENGINE_CLASS(RandomVoiceover, VoiceoverResourceCollection)

public:
    // What isn't said again for a while.
    enum class eDisableMode
    {
        ALL,
        DEFAULT = ALL,
        // Only the line that was heard.
        INDIVIDUAL,
    };
    enum class eRandomMode
    {
        // All are heard before one is repeated, and never the same twice in a row.
        EXHAUSTIVE,
        DEFAULT = EXHAUSTIVE,
        // Never the same twice in a row.
        PREVIOUS_EXCLUDED,
        PREVIOUS_INCLUDED,
    };

    eDisableMode DisableMode() const { return m_DisableMode; }

    // That of the current line, which is picked when there is none.
    Ref<AudioClip> GetAudioClip() override;
    Ref<VoiceoverResource> Current() const override { return m_CurrentVoiceover; }
    // Picks one, which becomes the current line.
    Ref<VoiceoverResource> Next() override;
    Ref<VoiceoverResource> Previous() const override { return m_PreviousVoiceover; }
    void Reset() override;

protected:
    bool Equals(const VoiceoverResource& other) const override;

private:
    void RemovePreviousFromPool();

    eDisableMode m_DisableMode = eDisableMode::DEFAULT;
    eRandomMode m_RandomMode = eRandomMode::DEFAULT;

    // Those that can be picked. The current one leaves it with the next pick.
    std::vector<Ref<VoiceoverResource>> m_RandomPool;
    Ref<VoiceoverResource> m_CurrentVoiceover, m_PreviousVoiceover;
};
}
