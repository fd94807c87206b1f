/*
 * Checks short effects without a place in the world: how sources are reused and limited, and what
 * delays, pauses, mutes and paths do to them. Clips have different levels, so the sum tells which
 * ones sound. Interface sounds have their own pause and stop.
 */
#include "tests/audio/AudioTest.h"

namespace game
{
class SoundEffectsTest : public AudioTest
{
protected:
    std::size_t SourceCount() const { return m_Manager->Owner()->GetAll<AudioSource>().size() - m_SourcesAtFirst; }

    // Sources that the manager has from the start. They are subtracted, so that only those made
    // for effects count.
    std::size_t m_SourcesAtFirst = m_Manager->Owner()->GetAll<AudioSource>().size();
};

TEST_F(SoundEffectsTest, OneSourceServesSoundsThatFollowEachOther)
{
    const Ref<AudioClip> pop = Clip("Pop", 0.1f, 0.1f);
    EXPECT_FALSE(m_Manager->GetCurrentSFXAudioSource());
    for (int i = 0; i < 3; ++i)
    {
        m_Manager->PlaySFX(pop);
        EXPECT_EQ(Level(), 100);
        RunSeconds(0.2f);
        EXPECT_EQ(Level(), 0);
    }
    // Each pop is over before the next begins, so one source is enough for all three.
    EXPECT_EQ(SourceCount(), 1u);
}

TEST_F(SoundEffectsTest, TheEleventhSoundTakesThePlaceOfTheFirst)
{
    m_Manager->PlaySFX(Clip("First", 0.1f));
    for (int i = 0; i < 9; ++i)
        m_Manager->PlaySFX(Clip("Next", 0.01f));
    // 100 + 9 × 10, with all ten sources in use.
    EXPECT_EQ(Level(), 190);
    m_Manager->PlaySFX(Clip("Eleventh", 0.001f));
    Level();
    // The oldest sound gave up its source: 9 × 10 + 1. StopSFX below then ends all nine of the
    // same name.
    EXPECT_EQ(Level(), 91);
    EXPECT_EQ(SourceCount(), 10u);

    m_Manager->StopSFX("Next");
    Level();
    EXPECT_EQ(Level(), 1);
}

TEST_F(SoundEffectsTest, OnlyTheNewestDelayedSoundWaits)
{
    m_Manager->PlaySFX(Clip("Old", 0.1f), 0.5f);
    // Takes the place of the sound that still waits. Otherwise both would be heard, with 110.
    m_Manager->PlaySFX(Clip("New", 0.01f), 0.5f);
    RunSeconds(0.4f);
    EXPECT_EQ(Level(), 0);
    RunSeconds(0.2f);
    EXPECT_EQ(Level(), 10);
}

TEST_F(SoundEffectsTest, APauseHoldsWhatSoundsAndDropsTheRest)
{
    m_Manager->PlaySFX(Clip("Long", 0.1f));
    m_Manager->PlaySFX(Clip("Fuse", 0.02f));
    Level();
    m_Manager->PauseSFX();
    // A second pause must not make the manager forget what the first one held.
    m_Manager->PauseSFX();
    m_Manager->PlaySFX(Clip("Dropped", 0.01f));
    // Stopped while paused, it must stay silent after ResumeSFX, as must the sound that was asked
    // for in between.
    m_Manager->StopSFX("Fuse");
    Level();
    EXPECT_EQ(Level(), 0);
    m_Manager->ResumeSFX();
    Level();
    EXPECT_EQ(Level(), 100);
}

TEST_F(SoundEffectsTest, MutedSoundsGoOnUnheard)
{
    std::vector<bool> heard;
    m_Manager->OnSFXStatusChanged.Add(m_Manager, [&](bool isMuted) { heard.push_back(isMuted); });
    m_Manager->PlaySFXatVolume(Clip("Quiet", 0.1f), 0.3f);
    m_Manager->PlayVOSFX(Clip("Voice", 0.01f));
    m_Manager->PlayLoopingSFX("wheels", Clip("Wheels", 0.001f), 1, false);
    // 100 × 0.3 of the effect, 10 of the voice and 1 of the loop. MuteSFX silences all three
    // kinds.
    EXPECT_EQ(Level(), 41);
    m_Manager->MuteSFX(true);
    m_Manager->MuteSFX(true);
    m_Manager->PlaySFX(Clip("Later", 0.2f));
    Level();
    EXPECT_EQ(Level(), 0);
    m_Manager->MuteSFX(false);
    Level();
    // 200 + 100 + 10 + 1: the effect started while muted is heard now, and the quiet one counts
    // its full 100 instead of 30.
    EXPECT_EQ(Level(), 311);
    EXPECT_EQ(heard, (std::vector<bool>{true, false}));
}

TEST_F(SoundEffectsTest, TapsSoundOverEachOther)
{
    m_Manager->PlayUISFX(Clip("Tap", 0.1f));
    m_Manager->PlayUISFX(Clip("Click", 0.01f));
    EXPECT_EQ(Level(), 110);
    m_Manager->PauseUISFX();
    Level();
    EXPECT_EQ(Level(), 0);
    m_Manager->ResumeUISFX();
    Level();
    EXPECT_EQ(Level(), 110);
    m_Manager->PlayUISFX(Clip("Song", 0.001f), false);
    m_Manager->StopUISFX();
    Level();
    EXPECT_EQ(Level(), 0);
}

TEST_F(SoundEffectsTest, SoundsAreFoundByTheirPaths)
{
    Package("Audio/SFX/Plop", 0.1f);
    Package("Elsewhere/Bang", 0.01f);
    m_Manager->PlaySFX("Plop");
    m_Manager->PlaySFX("Elsewhere/Bang");
    // A sound that isn't there adds nothing and doesn't disturb the others.
    m_Manager->PlaySFX("Missing");
    // Does nothing while the same sound is still heard, or the level would be 210.
    m_Manager->TryPlaySFX("Plop");
    EXPECT_EQ(Level(), 110);
    // The files last a second, so both sounds are over and TryPlaySFX may start again.
    RunSeconds(1.2f);
    m_Manager->TryPlaySFX("Plop");
    m_Manager->PlayRandomSFX(std::vector<std::string>{"Elsewhere/Bang"});
    // An empty list has nothing to choose from and has to be harmless.
    m_Manager->PlayRandomSFX(std::vector<Ref<AudioClip>>());
    EXPECT_EQ(Level(), 110);
}
}
