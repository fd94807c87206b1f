#pragma once

#include "audio/VoiceoverResourceCollection.h"

namespace game
{
// Says its lines one after the other.
class VoiceoverSequence : public VoiceoverResourceCollection
{
    ENGINE_CLASS(VoiceoverSequence, VoiceoverResourceCollection)

public:
    bool IsCurrentFirst() const { return m_CurrentIndex == 0; }
    // One without lines is always at its end.
    bool IsCurrentLast() const { return m_CurrentIndex + 1 >= int(Voiceovers().size()); }
    // Next and Previous go round. When it is played it ends all the same.
    bool IsLooping() const { return m_IsLooping; }

    Ref<AudioClip> GetAudioClip() override;
    Ref<VoiceoverResource> Current() const override { return At(m_CurrentIndex); }
    Ref<VoiceoverResource> Next() override { return At(m_CurrentIndex + 1); }
    Ref<VoiceoverResource> Previous() const override { return At(m_CurrentIndex - 1); }
    // Makes the next line the current one, unless this is the last.
    void MoveOn() { m_CurrentIndex += !IsCurrentLast(); }
    void Reset() override;

protected:
    bool Equals(const VoiceoverResource& other) const override;

private:
    Ref<VoiceoverResource> At(int index) const;

    bool m_IsLooping = false;
    int m_CurrentIndex = 0;
};
}
