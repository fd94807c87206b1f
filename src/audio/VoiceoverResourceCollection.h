#pragma once

#include "audio/VoiceoverResource.h"

namespace game
{
// Several lines that are asked for as one, such as all the ways to say hello. One of them is the current one.
class VoiceoverResourceCollection : public VoiceoverResource
{
    ENGINE_CLASS(VoiceoverResourceCollection, VoiceoverResource)

public:
    const std::vector<Ref<VoiceoverResource>>& Voiceovers() const { return m_Voiceovers; }

    virtual Ref<VoiceoverResource> Current() const = 0;
    // None at the end.
    virtual Ref<VoiceoverResource> Next() = 0;
    virtual Ref<VoiceoverResource> Previous() const = 0;

    void Reset() override;

protected:
    bool Equals(const VoiceoverResource& other) const override;

private:
    std::vector<Ref<VoiceoverResource>> m_Voiceovers;
};
}
