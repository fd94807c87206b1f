#pragma once

#include "engine/Engine.h"
#include "engine/audio/IAudioFilter.h"

#include <atomic>

namespace game
{
// Makes room for voices: the sounds of its object are quiet while somebody speaks. It leaves their volumes alone, so they may
// fade at the same time.
class VoiceDucking : public Component, public IAudioFilter
{
    ENGINE_CLASS(VoiceDucking, Component)

public:
    void OnFilterSound(std::span<float> samples, int channels) override;

protected:
    void OnFrame() override;

private:
    std::atomic<bool> m_IsSomebodySpeaking = false;
    // Where it has come to, for the thread that mixes.
    float m_Loudness = 1;
};
}
