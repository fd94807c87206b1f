/*
 * Turns the calls and settings of a source into changes of its SoundStrip, which the mixer plays
 * from another thread. A sound starts with Join, which makes the strip, passes on the settings and
 * enters the source in a list; then, under the mixer's lock, the strip begins and is added to the
 * mixer. The list passes the settings on again in each frame, since the source or the listener may
 * have moved. The lock is a plain mutex, so whatever takes it itself, such as Join, Changed or
 * IsPlaying, has to be called before it is held.
 */
#include "engine/audio/AudioSource.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/IAudioFilter.h"
#include "engine/audio/Mixer.h"
#include "engine/scene/Parts.h"
#include "engine/scene/World.h"

namespace engine
{
ENGINE_FIELDS(AudioSource, m_Clip, m_Volume, m_Pitch, m_IsMuted, m_IsLooping, m_IsPlayedOnCreation, m_SpatialBlend, m_RollOff,
              m_RollOffCurve, m_MinDistance, m_MaxDistance, &AudioSource::Play, &AudioSource::Stop)

// The sources that sound. They are placed anew in each frame.
struct sSounding
{
    sSounding()
    {
        World::Current().At(ePhase::LAYOUT, [this] { Update(); });
        // A filter may go without its source.
        World::Current().BeforeDestruction(
            [](Ref<Object> dying)
            {
                if (const Ref<IAudioFilter> filter = Cast<IAudioFilter>(dying))
                    Mixer::Current().Forget(&*filter);
            });
    }

    void Update()
    {
        // Destroyed sources go first, so that the loop below can use each one unchecked. One that
        // has dropped out comes back through Join.
        std::erase_if(m_Sources, [](const Ref<AudioSource>& source) { return !source || !source->IsPlaying(); });
        for (const Ref<AudioSource>& source : m_Sources)
            source->Changed();
    }

    std::vector<Ref<AudioSource>> m_Sources;
};

namespace
{
PerRun<sSounding> s_Sounding;
}

// Playing

void AudioSource::Join()
{
    // The strip is made once and kept, so the other methods take a missing one to mean that
    // nothing has sounded yet.
    if (!m_Strip)
        m_Strip = std::make_shared<SoundStrip>();
    // If it must be read again, then now, while the device isn't kept waiting.
    if (m_Clip)
        m_Clip->Samples();
    Changed();
    auto& sounding = s_Sounding->m_Sources;
    if (std::find(sounding.begin(), sounding.end(), Ref(this)) == sounding.end())
        sounding.push_back(this);
}

// A position counts for one start. Set to 24000, the first Play begins there; when that sound is
// over, m_HasBegun is still true but the strip has nothing of its own, and the next begins at 0.
// m_HasBegun is only set when there is a strip, so the pointer is valid here.
std::int64_t AudioSource::NextStart() const { return m_HasBegun && !m_Strip->HasOwn() ? 0 : m_Start; }

void AudioSource::Begin(std::int64_t now, std::int64_t start)
{
    // Asked before m_HasBegun is set and the strip begins, because the answer depends on both.
    m_Start = NextStart();
    m_HasBegun = true;
    // A start that has already passed becomes now.
    m_Strip->Begin(m_Clip->Samples(), double(m_Start), now, std::max(start, now));
    Mixer::Current().Add(m_Strip);
}

void AudioSource::Play()
{
    if (!IsActiveAndEnabled())
        return;
    Join();
    Mixer& mixer = Mixer::Current();
    const auto lock = mixer.Lock();
    // The mixer drops strips that have become silent, so the strip is added each time; Add ignores
    // one that is there already.
    if (m_Strip->Resume(mixer.Now()))
        mixer.Add(m_Strip);
    else if (m_Clip)
        Begin(mixer.Now(), mixer.Now());
}

void AudioSource::PlayAt(double audioTime)
{
    if (!IsActiveAndEnabled() || !m_Clip)
        return;
    Join();
    const auto lock = Mixer::Current().Lock();
    Begin(Mixer::Current().Now(), Mixer::ToSamples(audioTime));
}

void AudioSource::EndAt(double audioTime)
{
    if (!m_Strip)
        return;
    const auto lock = Mixer::Current().Lock();
    if (Voice* const voice = m_Strip->Main())
        voice->EndAt(Mixer::ToSamples(audioTime), Mixer::Current().Now());
}

void AudioSource::Stop()
{
    // Before the check, so that a position set ahead of the first sound is forgotten too.
    m_Start = 0;
    if (!m_Strip)
        return;
    const auto lock = Mixer::Current().Lock();
    m_Strip->EndAll(Mixer::Current().Now());
}

void AudioSource::Pause()
{
    if (!m_Strip)
        return;
    const auto lock = Mixer::Current().Lock();
    m_Strip->Pause(Mixer::Current().Now());
}

void AudioSource::Unpause()
{
    if (!m_Strip || !IsActiveAndEnabled())
        return;
    Join();
    const auto lock = Mixer::Current().Lock();
    if (m_Strip->Resume(Mixer::Current().Now()))
        Mixer::Current().Add(m_Strip);
}

void AudioSource::PlayOneShot(Ref<AudioClip> clip, float volume)
{
    if (!IsActiveAndEnabled() || !clip)
        return;
    Join();
    // Fetched before the lock, since a dropped clip is decoded again here and the device would
    // have to wait for it.
    const auto samples = clip->Samples();
    const auto lock = Mixer::Current().Lock();
    m_Strip->AddOneShot(samples, std::clamp(volume, 0.0f, 1.0f), Mixer::Current().Now());
    Mixer::Current().Add(m_Strip);
}

bool AudioSource::IsPlaying() const
{
    if (!m_Strip)
        return false;
    const auto lock = Mixer::Current().Lock();
    return m_Strip->IsPlaying();
}

bool AudioSource::IsPaused() const
{
    if (!m_Strip)
        return false;
    const auto lock = Mixer::Current().Lock();
    return m_Strip->IsPaused();
}

double AudioSource::EndTime() const
{
    const auto lock = Mixer::Current().Lock();
    const std::int64_t now = Mixer::Current().Now();
    const Voice* const voice = m_Strip ? m_Strip->Main() : nullptr;
    // Without a voice the end is now, so that a clip chained to this one begins at once.
    const std::int64_t end = voice ? voice->End(now) : now;
    return end == Voice::NEVER ? INFINITY : double(end) / OUTPUT_RATE;
}

void AudioSource::OnEnable()
{
    if (m_IsPlayedOnCreation)
        Play();
}

void AudioSource::OnDisable()
{
    Stop();
    if (!m_Strip)
        return;
    // What still fades out must not ask filters that go with this object.
    const auto lock = Mixer::Current().Lock();
    m_Strip->m_Filters.clear();
}

// What it plays

void AudioSource::SetClip(Ref<AudioClip> clip)
{
    if (clip == m_Clip)
        return;
    m_Clip = clip;
    // A position in the old clip means nothing in the new one.
    m_Start = 0;
    if (!m_Strip)
        return;
    const auto lock = Mixer::Current().Lock();
    m_Strip->EndOwn(Mixer::Current().Now());
    m_Strip->DropPaused();
}

std::int64_t AudioSource::SamplePosition() const
{
    if (m_Strip)
    {
        const auto lock = Mixer::Current().Lock();
        const Voice* const voice = m_Strip->Main();
        // While its clip has a voice, the voice knows the place; otherwise it is where the next
        // start would be.
        return voice ? std::int64_t(voice->Place()) : NextStart();
    }
    return m_Start;
}

void AudioSource::SetSamplePosition(std::int64_t position)
{
    if (!m_Clip)
        return;
    m_Start = std::clamp<std::int64_t>(position, 0, m_Clip->SampleCount());
    if (!m_Strip)
        return;
    const auto lock = Mixer::Current().Lock();
    // If something sounds, the jump below uses the position up, and it is forgotten at the end of
    // that sound. If not, false keeps it for the next start.
    m_HasBegun = m_Strip->HasOwn();
    m_Strip->JumpTo(double(m_Start), Mixer::Current().Now());
}

float AudioSource::Position() const { return m_Clip ? float(double(SamplePosition()) / m_Clip->SampleRate()) : 0; }

void AudioSource::SetPosition(float seconds)
{
    // From the length on, the exact count is taken, since the length is a rounded float and a huge
    // number of seconds wouldn't fit an integer. Otherwise 0.5 seconds at a rate of 48000 is
    // sample 24000.
    if (m_Clip)
        SetSamplePosition(seconds >= m_Clip->Length() ? m_Clip->SampleCount() : std::llround(double(seconds) * m_Clip->SampleRate()));
}

// How it sounds

void AudioSource::Changed()
{
    if (!m_Strip)
        return;
    // Worked out before the lock, to keep it short. The filters are then listed anew, so one that
    // was disabled drops out with the next frame at the latest while the source plays.
    const sEars loudness = Loudness();
    const auto lock = Mixer::Current().Lock();
    m_Strip->m_Loudness = loudness;
    m_Strip->m_IsSpeech = m_IsSpeech;
    m_Strip->m_Filters.clear();
    Owner()->ForEach<Component>(
        [&](Component& component)
        {
            if (IAudioFilter* const filter = component.IsEnabled() ? FindPart<IAudioFilter>(component) : nullptr)
                m_Strip->m_Filters.push_back(filter);
        });
    m_Strip->SetPitch(m_Pitch);
    m_Strip->SetLooping(m_IsLooping);
}

float AudioSource::LoudnessAt(float distance) const
{
    // The small number keeps a maximum of 0 from dividing by zero. With a maximum of 500, a
    // distance of 125 reads the curve at 0.25.
    if (m_RollOff == eRollOff::CUSTOM)
        return m_RollOffCurve.At(distance / std::max(m_MaxDistance, 1e-5f));
    if (distance <= m_MinDistance)
        return 1;
    // From 10 to 110, a distance of 60 gives 50 / 100, or 0.5, and everything from 110 on gives 0.
    if (m_RollOff == eRollOff::LINEAR)
        return std::max(0.0f, (m_MaxDistance - distance) / std::max(m_MaxDistance - m_MinDistance, 1e-5f));
    // With 1 and 500, a distance of 2 gives 0.5, and from 500 on it stays at 0.002. The inner
    // maximum keeps the result at 1 or less when the two distances are set the wrong way round.
    return m_MinDistance / std::min(distance, std::max(m_MaxDistance, m_MinDistance));
}

sEars AudioSource::Loudness() const
{
    const sEars flat = sEars() * (m_IsMuted ? 0 : m_Volume);
    if (m_SpatialBlend == 0)
        return flat;
    const Ref<AudioListener> listener = AudioListener::Current();
    if (!listener)
        return flat * (1 - m_SpatialBlend);

    // An ear turned away still hears some of it, as in a room.
    constexpr float SHADOW = 0.7f;
    const Vector3 way = Owner()->Position() - listener->Owner()->Position();
    const float distance = way.Length();
    // From -0.7, quite to the left, to 0.7, quite to the right. A source at the listener's own
    // place has no direction and stays in the middle.
    const float side = distance > 1e-5f ? Vector3::Dot(way, listener->Owner()->Right()) / distance * SHADOW * m_SpatialBlend : 0;
    // Half blended, a source that would arrive at 0.5 is heard at 0.75.
    const float loudness = Lerp(1.0f, LoudnessAt(distance), m_SpatialBlend);
    // Only the far ear gets quieter: a side of 0.7 gives 0.3 on the left and 1 on the right.
    return sEars{std::min(1.0f, 1 - side), std::min(1.0f, 1 + side)} * (flat.m_Left * loudness);
}
}
