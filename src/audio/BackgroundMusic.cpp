#include "audio/BackgroundMusic.h"

#include "audio/AudioManager.h"

#include <charconv>

namespace game
{
namespace
{
float ParseNumber(const std::string& text)
{
    float number = 0;
    const char* const end = text.data() + text.size();
    if (const auto [stop, error] = std::from_chars(text.data(), end, number); error != std::errc() || stop != end)
        throw std::invalid_argument("\"" + text + "\" is no volume: a number such as 0.5 is expected");
    return number;
}

float ParseFactor(const std::string& text) { return text.empty() ? 1 : ParseNumber(text); }
}

void BackgroundMusic::PlayBackgroundMusic(const std::string& name, float baseVolume, float factor)
{
    if (!m_Manager.IsMusicStaying(name))
        m_Manager.PlayMusic(name, factor > 0 && factor <= 1 ? baseVolume * factor : baseVolume);
}

void BackgroundMusic::PlayBackgroundMusic(const std::string& name, const std::string& factor)
{
    PlayBackgroundMusic(name, VOLUME, ParseNumber(factor));
}

void BackgroundMusic::PlayTwoBackgroundMusic(const std::string& onceName, const std::string& loopName, float onceVolume, float loopVolume)
{
    m_Sequence.Stop();
    m_Sequence = m_Manager.Start(PlayOneThenOther(onceName, loopName, onceVolume, loopVolume));
}

void BackgroundMusic::PlayTwoBackgroundMusic(const std::string& onceName, const std::string& loopName, const std::string& onceVolume,
                                             const std::string& loopVolume)
{
    PlayTwoBackgroundMusic(onceName, loopName, ParseNumber(onceVolume), ParseNumber(loopVolume));
}

void BackgroundMusic::PlayTwoBackgroundMusicPercentAdjust(const std::string& onceName, const std::string& loopName,
                                                          const std::string& onceFactor, const std::string& loopFactor)
{
    PlayTwoBackgroundMusic(onceName, loopName, VOLUME * ParseFactor(onceFactor), VOLUME * ParseFactor(loopFactor));
}

Routine BackgroundMusic::PlayOneThenOther(std::string onceName, std::string loopName, float onceVolume, float loopVolume)
{
    const Ref<AudioClip> once = AudioClips::GetMusicClip(onceName);
    if (!once)
        co_return;
    m_Manager.PlayMusic(once, true, onceVolume, true);
    co_yield Seconds(once->Length());
    if (m_Manager.IsMusicStaying(once->Name()))
        m_Manager.PlayMusic(loopName, loopVolume);
}

void BackgroundMusic::PlayBackgroundMusicOnce(const std::string& name)
{
    m_Sequence.Stop();
    m_Manager.PlayMusic(Load<AudioClip>(std::string(AudioClips::DEFAULT_MUSIC_PATH) + name), true, VOLUME, true);
}
}
