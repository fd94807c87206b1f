/*
 * Starts the background music of a screen and, a little later, a greeting that lowers the music
 * while it is heard. Greetings already given are kept in s_Said, which all screens share, so two
 * screens with the same greeting give it once.
 */
#include "audio/ScreenSounds.h"

#include "audio/AudioManager.h"

#include <set>

namespace game
{
ENGINE_FIELDS(ScreenSounds, m_Music, m_Greeting)

namespace
{
PerRun<std::set<std::string>> s_Said;

// The music is there first.
constexpr float GREETING_DELAY = 1.2f;
// While somebody speaks.
constexpr float MUSIC_UNDER_VOICE = 0.3f;
constexpr float VOLUME_PER_SECOND = 2;
}

void ScreenSounds::OnStart()
{
    const Ref<AudioManager> sounds = AudioManager::Instance();
    if (!sounds)
        return;
    if (!m_Music.empty())
    {
        sounds->SetMusicAsLooping(true);
        sounds->PlayBackgroundMusic(m_Music);
    }
    // It counts as said from here on, even when Greet() finds no voice or voices are switched off.
    if (!m_Greeting.empty() && s_Said->insert(m_Greeting).second)
        Start(Greet());
}

Routine ScreenSounds::Greet()
{
    co_yield Seconds(GREETING_DELAY);
    const Ref<AudioManager> sounds = AudioManager::Instance();
    const Ref<AudioClip> voice = sounds ? sounds->FindVO(m_Greeting, sounds->UseLocalizedVO()) : Ref<AudioClip>();
    if (!voice || !sounds->IsVOEnabled())
        co_return;
    sounds->DuckMusic(MUSIC_UNDER_VOICE, voice->Length(), VOLUME_PER_SECOND);
    sounds->PlayVOSFX(voice);
}
}
