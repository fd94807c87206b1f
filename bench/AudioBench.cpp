// What sound costs the core on which it is mixed.
#include "bench/Measure.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Mixer.h"

namespace game
{
using namespace bench;

MEASURE(Sounds)
{
    World world;
    world.Create("ears")->AddComponent<AudioListener>();
    // As recordings come: half of them in stereo and at another rate than the output's, all at their places in the world.
    constexpr int VOICES = 64;
    const std::vector<float> noise = []
    {
        std::vector<float> samples;
        for (int i = 0; i < 4 * 44100; ++i)
            samples.push_back(float(i * 7919 % 2001 - 1000) / 50000);
        return samples;
    }();
    const Held<AudioClip> plain = AudioClip::Make("mono", noise), other = AudioClip::Make("stereo", noise, 2, 44100);
    for (int i = 0; i < VOICES; ++i)
    {
        const auto source = world.Create("source")->AddComponent<AudioSource>();
        source->Owner()->SetPosition({float(i % 8) - 4, 0, float(i) / 8});
        source->SetSpatialBlend(1);
        source->SetClip(i % 2 ? plain : other);
        source->SetLooping(true);
        source->Play();
    }
    Mixer& mixer = Mixer::Current();
    std::vector<float> samples(2 * 1024);
    constexpr double LENGTH = 1000.0 * 1024 / OUTPUT_RATE;
    Report("64 sounds mixed", Median(201, [&] { return Time([&] { mixer.Take(samples); }) / LENGTH * 100; }), "% of a core", 5);
    mixer.SetHasOutput(true);
    Report("64 sounds placed in a frame", Median(201, [&] { return Time([&] { world.Step(0.01); }); }), "ms", 0.1);
}
}
