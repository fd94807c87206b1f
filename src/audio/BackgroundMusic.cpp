/*
 * Turns requests for music by name into calls of the manager's PlayMusic. A single piece is
 * skipped if it is there already. A pair runs as a routine held in m_Sequence, which plays the
 * first, waits for its length and then starts the second. The overloads with texts parse their
 * numbers and pass them on to those with floats.
 */
#include "audio/BackgroundMusic.h"

#include "audio/AudioManager.h"
#include "engine/data/NumberText.h"

namespace game
{
namespace
{
float ParseVolume(const std::string& text)
{
    if (const auto number = ParseNumber(text))
        return float(*number);
    throw std::invalid_argument("\"" + text + "\" is no volume: a number such as 0.5 is expected");
}

float ParseFactor(const std::string& text) { return text.empty() ? 1 : ParseVolume(text); }
}

void BackgroundMusic::PlayBackgroundMusic(const std::string& name, float baseVolume, float factor)
{
    // A factor out of range is ignored, not clamped: with a base volume of 0.8, 0.5 gives 0.4,
    // while 0 and 1.5 both give 0.8.
    if (!m_Manager.IsMusicStaying(name))
        m_Manager.PlayMusic(name, factor > 0 && factor <= 1 ? baseVolume * factor : baseVolume);
}

void BackgroundMusic::PlayBackgroundMusic(const std::string& name, const std::string& factor)
{
    PlayBackgroundMusic(name, VOLUME, ParseVolume(factor));
}

void BackgroundMusic::PlayTwoBackgroundMusic(const std::string& onceName, const std::string& loopName, float onceVolume, float loopVolume)
{
    // An earlier pair that still waits could otherwise cut in with its second piece, if both begin
    // with the same clip.
    m_Sequence.Stop();
    m_Sequence = m_Manager.Start(PlayOneThenOther(onceName, loopName, onceVolume, loopVolume));
}

void BackgroundMusic::PlayTwoBackgroundMusic(const std::string& onceName, const std::string& loopName, const std::string& onceVolume,
                                             const std::string& loopVolume)
{
    PlayTwoBackgroundMusic(onceName, loopName, ParseVolume(onceVolume), ParseVolume(loopVolume));
}

void BackgroundMusic::PlayTwoBackgroundMusicPercentAdjust(const std::string& onceName, const std::string& loopName,
                                                          const std::string& onceFactor, const std::string& loopFactor)
{
    PlayTwoBackgroundMusic(onceName, loopName, VOLUME * ParseFactor(onceFactor), VOLUME * ParseFactor(loopFactor));
}

// The names are taken by value because the routine outlives the call that started it.
Routine BackgroundMusic::PlayOneThenOther(std::string onceName, std::string loopName, float onceVolume, float loopVolume)
{
    const Ref<AudioClip> once = AudioClips::GetMusicClip(onceName);
    if (!once)
        co_return;
    m_Manager.PlayMusic(once, true, onceVolume, true);
    co_yield Seconds(once->Length());
    // PlayBackgroundMusic doesn't stop the sequence, so this check keeps music chosen during the
    // wait from being replaced.
    if (m_Manager.IsMusicStaying(once->Name()))
        m_Manager.PlayMusic(loopName, loopVolume);
}

void BackgroundMusic::PlayBackgroundMusicOnce(const std::string& name)
{
    m_Sequence.Stop();
    m_Manager.PlayMusic(Load<AudioClip>(std::string(AudioClips::DEFAULT_MUSIC_PATH) + name), true, VOLUME, true);
}
}
