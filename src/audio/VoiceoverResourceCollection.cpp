/*
 * Treats several lines as one: a reset is handed on to them, and two collections are equal when
 * their settings agree and their lines match in the same order.
 */
#include "audio/VoiceoverResourceCollection.h"

namespace game
{
ENGINE_FIELDS(VoiceoverResourceCollection, m_Voiceovers)

void VoiceoverResourceCollection::Reset()
{
    for (const Ref<VoiceoverResource>& voiceover : m_Voiceovers)
        if (voiceover)
            voiceover->Reset();
}

bool VoiceoverResourceCollection::Equals(const VoiceoverResource& other) const
{
    const auto* const collection = dynamic_cast<const VoiceoverResourceCollection*>(&other);
    // AreEqual denies two empty places, so they are matched here; otherwise a collection with a
    // gap wouldn't even equal itself.
    const auto areEqual = [](const Ref<VoiceoverResource>& a, const Ref<VoiceoverResource>& b) { return (!a && !b) || AreEqual(a, b); };
    return collection && VoiceoverResource::Equals(other) && std::ranges::equal(m_Voiceovers, collection->m_Voiceovers, areEqual);
}
}
