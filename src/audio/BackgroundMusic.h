#pragma once

#include "engine/Engine.h"

namespace game
{
class AudioManager;

// Music that a screen asks for again and again, and pieces that lead over to one which stays. They are named as they are in
// "Audio/Music".
class BackgroundMusic
{
public:
    explicit BackgroundMusic(AudioManager& manager) : m_Manager(manager) {}

    // Nothing when it is there already, even if it is paused or over. The factor counts above 0 and up to 1: 0.5 is half
    // as loud.
    void PlayBackgroundMusic(const std::string& name, float baseVolume = VOLUME, float factor = 0);
    void ResetBackgroundMusic(const std::string& name) { PlayBackgroundMusic(name); }

    // One after the other, unless something else is played meanwhile. The second goes on if music repeats.
    void PlayTwoBackgroundMusic(const std::string& onceName, const std::string& loopName, float onceVolume = VOLUME,
                                float loopVolume = VOLUME);
    void PlayBackgroundMusicOnce(const std::string& name);

    // With numbers as texts, as screens have them in their files. They throw std::invalid_argument for anything else.
    void PlayBackgroundMusic(const std::string& name, const std::string& factor);
    void PlayTwoBackgroundMusic(const std::string& onceName, const std::string& loopName, const std::string& onceVolume,
                                const std::string& loopVolume);
    // Factors; an empty one changes nothing.
    void PlayTwoBackgroundMusicPercentAdjust(const std::string& onceName, const std::string& loopName, const std::string& onceFactor,
                                             const std::string& loopFactor);

private:
    static constexpr float VOLUME = 1;
    Routine PlayOneThenOther(std::string onceName, std::string loopName, float onceVolume, float loopVolume);

    AudioManager& m_Manager;
    StartedRoutine m_Sequence;
};
}
