#pragma once

#include "engine/Engine.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/World.h"

#include <map>
#include <string>

namespace game
{
// Hears by name what sounds, frame by frame.
class Ear
{
public:
    // The clips, and how many of each were heard at once.
    using Sounds = std::map<std::string, int>;

    Ear()
    {
        World::Current().At(ePhase::DRAW,
                            [heard = m_Heard]
                            {
                                Sounds now;
                                for (const Ref<AudioSource>& source : FindAll<AudioSource>())
                                    if (source->IsPlaying() && source->Clip() && source->Volume() > 0)
                                        ++now[source->Clip()->Name()];
                                for (const auto& [clip, count] : now)
                                    (*heard)[clip] = std::max((*heard)[clip], count);
                            });
    }
    // Since the last time.
    Sounds Take() { return std::exchange(*m_Heard, {}); }

private:
    std::shared_ptr<Sounds> m_Heard = std::make_shared<Sounds>();
};
}
