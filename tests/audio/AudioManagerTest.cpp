/*
 * Checks how the audio manager holds, resumes and ends its sounds when the window loses focus, the
 * game pauses, voices are switched off or the manager itself goes. Many tests start four steady
 * sounds whose levels fill different decimal digits, so that one sum in thousandths tells which of
 * them still sound: 235 is 200 of music, 30 of the effect, 4 of the loop and 1 of the voice. A
 * test then changes some state, lets a few frames pass and compares the sum. The last test does
 * without the mixer and hands samples to a filter itself.
 */
#include "audio/AudioManagerInitializer.h"
#include "audio/LoopingSFXHelper.h"
#include "audio/SimulatedStereoAudio.h"
#include "core/singletons/CoreServices.h"
#include "core/time/PauseManager.h"
#include "localization/ILocalizationService.h"
#include "tests/audio/AudioTest.h"

namespace game
{
class AudioManagerTest : public AudioTest
{
protected:
    // Music, an effect, a loop and a voice, each in a digit of its own.
    void PlayEverything()
    {
        // The false leaves out the fade. With one, the sum would depend on how much time has
        // passed since.
        m_Manager->PlayMusic(Clip("Music", 0.2f), false);
        m_Manager->PlaySFX(Clip("Effect", 0.03f));
        m_Manager->PlayLoopingSFX("loop", Clip("Loop", 0.004f), 1, false);
        m_Manager->PlayVOSFX(Clip("Voice", 0.001f));
    }
    // Five frames of 0.02 s go by before the level is read, so that a change just asked for has
    // worked through to the mixer.
    long SettledLevel()
    {
        RunSeconds(0.1f);
        return Level();
    }
};

// Coming back must not wake the music that was paused by hand: 35 is 30 + 4 + 1 without its 200.
TEST_F(AudioManagerTest, BackFromAnotherWindowOnlyThatGoesOnWhichPlayedBefore)
{
    PlayEverything();
    m_Manager->PauseMusic();
    EXPECT_EQ(SettledLevel(), 35);
    m_World->SetFocused(false);
    EXPECT_EQ(SettledLevel(), 0);
    m_World->SetFocused(true);
    EXPECT_EQ(SettledLevel(), 35);
    // ResumeAll lifts also the pause that PauseMusic set, which the return of the focus left
    // alone.
    m_Manager->ResumeAll();
    EXPECT_EQ(SettledLevel(), 235);

    // From here on a lost focus changes nothing, so all four sounds go on at 235.
    m_Manager->SetShouldHandleFocusChange(false);
    m_World->SetFocused(false);
    EXPECT_EQ(SettledLevel(), 235);
}

TEST_F(AudioManagerTest, APausedGameKeepsItsMusic)
{
    // The initializer turns localized voices on and ties the sounds to PauseManager. The pauses
    // below depend on it.
    MakeAsset<AudioManagerInitializer>()->Initialize();
    EXPECT_TRUE(m_Manager->UseLocalizedVO());
    PlayEverything();
    EXPECT_EQ(SettledLevel(), 235);
    PauseManager::Instance()->Pause();
    EXPECT_EQ(SettledLevel(), 200);
    // It stays so while the player is elsewhere.
    m_World->SetFocused(false);
    m_World->SetFocused(true);
    EXPECT_EQ(SettledLevel(), 200);
    // Stopped while the game is paused, the loop must not come back with the others: 235 - 4 =
    // 231.
    m_Manager->StopLoopingSFX("loop", false);
    PauseManager::Instance()->Resume();
    EXPECT_EQ(SettledLevel(), 231);
    EXPECT_FALSE(m_Manager->IsLoopingSFXPlaying("loop"));
    // In spite of its name this leaves the voice, whose 1 is all that remains.
    m_Manager->StopAllAudio();
    EXPECT_EQ(SettledLevel(), 1);
}

// Two reasons for silence overlap here. When the focus returns, only the music may come back, and
// the rest has to wait for Resume.
TEST_F(AudioManagerTest, AGameThatWasPausedFromAnotherWindowStaysSo)
{
    MakeAsset<AudioManagerInitializer>()->Initialize();
    PlayEverything();
    m_World->SetFocused(false);
    PauseManager::Instance()->Pause();
    m_World->SetFocused(true);
    EXPECT_EQ(SettledLevel(), 200);
    PauseManager::Instance()->Resume();
    EXPECT_EQ(SettledLevel(), 235);
}

// A paused video can be resumed, a stopped one can't: the second ResumeVideoSource finds nothing
// to go on with.
TEST_F(AudioManagerTest, AVideoThatIsOverStaysSilent)
{
    m_Manager->PlayVideoSource(Clip("Film", 0.1f), false);
    m_Manager->PauseVideoSource();
    EXPECT_EQ(SettledLevel(), 0);
    m_Manager->ResumeVideoSource();
    EXPECT_EQ(SettledLevel(), 100);
    m_Manager->StopVideoSource();
    m_Manager->ResumeVideoSource();
    EXPECT_EQ(SettledLevel(), 0);
}

TEST_F(AudioManagerTest, VoicesAreSwitchedOffByThemselves)
{
    int stops = 0;
    m_Manager->OnVOSFXStopped.Add(m_Manager, [&] { ++stops; });
    PlayEverything();
    m_Manager->EnableVO(false);
    m_Manager->EnableVO(false);
    m_Manager->PlayVOSFX(Clip("Other", 0.001f));
    EXPECT_EQ(SettledLevel(), 234);
    // Two calls of EnableVO(false) and one refused voice leave the count at 2, though only the
    // first call had a voice to silence.
    EXPECT_EQ(stops, 2);
    m_Manager->EnableVO(true);
    m_Manager->SetVOSFXVolume(1.5f);
    // The level of 0.002 at volume 0.5 adds 1 to the 234 of the others.
    m_Manager->PlayVOSFX(Clip("Other", 0.002f), 0.5f);
    EXPECT_EQ(SettledLevel(), 235);

    // Also one that waits for the end of a pause.
    m_Manager->PauseVOSFX();
    // Switched off while paused, the voice must return neither with ResumeVOSFX nor when the mute
    // of all effects is lifted.
    m_Manager->EnableVO(false);
    m_Manager->ResumeVOSFX();
    m_Manager->MuteSFX(true);
    m_Manager->MuteSFX(false);
    EXPECT_EQ(SettledLevel(), 234);
}

TEST_F(AudioManagerTest, VoicesSpeakThePlayersLanguageWhereTheyCan)
{
    struct French : ILocalizationService
    {
        std::string GetText(const std::string&, const std::string& defaultValue) const override { return defaultValue; }
        std::optional<Locale> GetLocale() const override { return Locale::Parse("fr-CA"); }
        // The list goes from the exact locale to the wider one. Nothing is packaged for fr-CA, so
        // the folder "fr" decides.
        std::vector<Locale> GetFallbacks(const Locale& locale) const override { return {locale, *Locale::Parse("fr")}; }
    };
    Package("Audio/VO/Hello", 0.1f);
    Package("Audio/VO/fr/Hello", 0.2f);
    Package("Audio/VO/Bye", 0.3f);
    const auto levelOf = [&](const char* path)
    {
        // A new voice takes the place of the one before, which lasts a second and would otherwise
        // add to the next level.
        m_Manager->PlayVOSFX(path);
        return SettledLevel();
    };
    CoreServices::Set<ILocalizationService>(std::make_shared<French>());
    // A localization service alone isn't enough. The plain file is taken until localized voices
    // are turned on.
    EXPECT_EQ(levelOf("Hello"), 100);
    m_Manager->SetUseLocalizedVO(true);
    EXPECT_EQ(levelOf("Hello"), 200);
    // "Bye" has no French file, so the plain one with 0.3 is heard.
    EXPECT_EQ(levelOf("Bye"), 300);
    CoreServices::Set<ILocalizationService>({});
    EXPECT_EQ(levelOf("Hello"), 100);
}

// The second manager neither takes over the instance nor builds children of its own, and its end
// must leave the first one working.
TEST_F(AudioManagerTest, ASecondOneDoesNothingAndHarmsNothing)
{
    const auto second = Make<AudioManager>("Second");
    EXPECT_EQ(AudioManager::Instance(), m_Manager);
    EXPECT_EQ(second->Owner()->ChildCount(), 0u);
    DestroyNow(second->Owner());
    PlayEverything();
    EXPECT_EQ(SettledLevel(), 235);
}

// Asking for the instance after its end gives null and doesn't create a new manager.
TEST_F(AudioManagerTest, AfterItsEndThereIsNoOther)
{
    PlayEverything();
    DestroyNow(m_Manager->Owner());
    EXPECT_EQ(SettledLevel(), 0);
    EXPECT_TRUE(AudioManager::IsInstanceNull());
    EXPECT_FALSE(AudioManager::Instance());
}

TEST_F(AudioManagerTest, TheAppEndsWhileEverythingSounds)
{
    PlayEverything();
    m_World->Quit();
    EXPECT_FALSE(AudioManager::Instance());
    // The helper finds no manager after Quit. Both calls have to return quietly, which is all that
    // is tested here.
    const LoopingSFXHelper loop{"", "Loop", "", "loop"};
    loop.PlayLoopingSFX(true);
    loop.StopLoopingSFX();
}

TEST_F(AudioManagerTest, TheRightEarHearsSimulatedStereoABlockLater)
{
    const auto stereo = Make<SimulatedStereoAudio>("Radio");
    // Samples are interleaved, left then right. The filter changes its own copy in place, so the
    // literals in the checks stay as they are.
    const auto filter = [&](std::vector<float> samples)
    {
        stereo->OnFilterSound(samples, 2);
        return samples;
    };
    // Nothing came before the first block, so it passes unchanged.
    EXPECT_EQ(filter({1, 1, 2, 2}), (std::vector<float>{1, 1, 2, 2}));
    EXPECT_EQ(filter({3, 3, 4, 4}), (std::vector<float>{3, 1, 4, 2}));
    // Blocks may have any length.
    EXPECT_EQ(filter({5, 5, 6, 6, 7, 7}), (std::vector<float>{5, 3, 6, 4, 7, 5}));
    // The right ear stays two frames behind, whatever the length of the block: the 6 was the
    // second last frame before this 8.
    EXPECT_EQ(filter({8, 8}), (std::vector<float>{8, 6}));
}
}
