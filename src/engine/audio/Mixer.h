#pragma once

#include "engine/audio/SoundStrip.h"

#include <atomic>
#include <functional>
#include <mutex>
#include <span>

namespace engine
{
// Everything that sounds, mixed into one stream. An output device takes it from a thread of its own; while there is none,
// the frames of the game move it on, so that every sound still ends in time.
class Mixer
{
public:
    static Mixer& Current();
    Mixer();

    // Seconds. Never goes back, and counts on while nothing sounds.
    double Time() const;
    static constexpr int OutputRate() { return OUTPUT_RATE; }

    // The device's part, called from its thread: the next samples, left and right in turn.
    void Take(std::span<float> samples);
    void SetHasOutput(bool hasOutput) { m_HasOutput = hasOutput; }
    // Fades out and stands still, its time too. The app is in the background.
    void SetPaused(bool isPaused) { m_IsPaused = isPaused; }

    // Is given all that the frames mix while there is no device.
    std::function<void(std::span<const float>)> m_Record;

    // For sources: strips are changed under this lock only. It is held for moments, since the device waits for it.
    std::unique_lock<std::mutex> Lock() { return std::unique_lock(m_Mutex); }
    // In samples of the output; under the lock.
    std::int64_t Now() const { return m_Now.load(std::memory_order_relaxed); }
    static std::int64_t ToSamples(double seconds);
    // Mixes it until it is silent. Under the lock.
    void Add(const std::shared_ptr<SoundStrip>& strip);

    // It is about to be destroyed.
    void Forget(IAudioFilter* filter);

private:
    void OnFrame(double seconds);
    void Pass(std::int64_t count);
    void Mix(std::int64_t count, float* out);
    void MixPiece(int count, float* out);
    void MakeRoomForSpeech(int count);

    std::mutex m_Mutex;
    std::vector<std::shared_ptr<SoundStrip>> m_Strips;
    std::atomic<std::int64_t> m_Now;
    std::atomic<bool> m_HasOutput = false, m_IsPaused = false, m_WasFed = false;
    // Fades with the pause.
    float m_Volume = 1;
    // How loud all is but speech.
    float m_Backdrop = 1;
    // Seconds since the device last took something, and what is left of a sample between frames.
    double m_Unfed = 0, m_Rest = 0;
};
}
