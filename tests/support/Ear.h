#pragma once

#include "engine/Engine.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Voice.h"
#include "engine/scene/World.h"

#include <map>
#include <string>

namespace game
{
// Hears by name what sounds, frame by frame: only what arrives where the child listens.
class Ear
{
public:
    // Less of a clip is lost among the others.
    static constexpr float FAINTEST = 0.15f;
    // The clips, and how many of each were heard at once.
    using Sounds = std::map<std::string, int>;

    Ear()
    {
        World::Current().At(ePhase::DRAW,
                            [heard = m_Heard]
                            {
                                Sounds now;
                                for (const Ref<AudioSource>& source : FindAll<AudioSource>())
                                    if (source->IsPlaying() && source->Clip() && Arrives(*source))
                                        ++now[source->Clip()->Name()];
                                for (const auto& [clip, count] : now)
                                    (*heard)[clip] = std::max((*heard)[clip], count);
                            });
    }
    // Since the last time.
    Sounds Take() { return std::exchange(*m_Heard, {}); }
    // Something with this in its name, since the last time.
    bool Hears(std::string_view part)
    {
        return std::ranges::any_of(Take(), [&](const auto& sound) { return sound.first.find(part) != std::string::npos; });
    }

private:
    static bool Arrives(const AudioSource& source)
    {
        const sEars loudness = source.Loudness();
        return std::max(loudness.m_Left, loudness.m_Right) > FAINTEST;
    }

    std::shared_ptr<Sounds> m_Heard = std::make_shared<Sounds>();
};
}
