/*
 * Follows AudioTime with an open device, where it moves on in real time, and without one, where
 * the frames of the game move it.
 */
#include "window/Speaker.h"

#include "engine/audio/AudioSource.h"
#include "engine/audio/Mixer.h"
#include "tests/support/GameTest.h"

#include <SDL.h>

#include <thread>

namespace game
{
using SpeakerTest = GameTest;

// Waits for the device, which runs in real time, for at most five seconds.
static bool IsTakenFrom(double time)
{
    for (int i = 0; i < 500 && AudioTime() <= time; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return AudioTime() > time;
}

TEST_F(SpeakerTest, PlaysWhileTheGameChangesSources)
{
    const Held<AudioClip> clip = AudioClip::Make("even", std::vector(480, 0.1f));
    Speaker speaker;
    speaker.Update();
    ASSERT_TRUE(speaker.IsOpen());
    EXPECT_TRUE(IsTakenFrom(AudioTime()));
    const auto source = Make<AudioSource>("source");
    source->SetClip(clip);
    // Sounds start over and over while the device is playing; afterwards the clock must still
    // move.
    for (int i = 0; i < 200; ++i)
    {
        source->PlayOneShot(clip);
        source->Play();
        Run(1, 0.001f);
    }
    EXPECT_TRUE(IsTakenFrom(AudioTime()));
}

TEST_F(SpeakerTest, WithoutADeviceTheGameGoesOnInTime)
{
    // No driver has this name, so opening fails. The override also beats a driver chosen in the
    // environment.
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "none of this name", SDL_HINT_OVERRIDE);
    {
        Speaker speaker;
        speaker.Update();
        EXPECT_FALSE(speaker.IsOpen());
        Run(10, 0.1f);
        // Ten frames of 0.1 seconds make one second.
        EXPECT_NEAR(AudioTime(), 1, 1e-3);
    }
    // The speaker is gone by now, and later ones find the usual driver again.
    SDL_ResetHint(SDL_HINT_AUDIODRIVER);
}
}
