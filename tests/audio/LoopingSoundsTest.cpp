/*
 * Checks the life of looping sounds that are known by a tag: an optional beginning, the loop
 * itself, an optional end, and the fades, pauses and volume changes that may cut into them. The
 * parts have levels of 100, 10 and 1 thousandths, so the level tells which part is heard. Fades
 * take about a second, so tests read the level halfway through one and again after 1.5 s. Where a
 * level is read twice in a row, the first reading only lets a frame pass in which the change takes
 * effect.
 */
#include "audio/LoopingSFXHelper.h"
#include "tests/audio/AudioTest.h"

namespace game
{
class LoopingSoundsTest : public AudioTest
{
protected:
    // The beginning lasts 0.25 s and the end 0.5 s. Tests choose their waiting times by these
    // lengths.
    void PlayWithEdges() { m_Manager->PlayLoopingSFX("wheels", Clip("Begin", 0.1f, 0.25f), m_Loop, Clip("End", 0.001f, 0.5f), 1, false); }
    bool IsThere() const { return m_Manager->IsLoopingSFXPlaying("wheels"); }

    // Short enough to begin again several times within the two seconds that are searched for gaps.
    Ref<AudioClip> m_Loop = Clip("Loop", 0.01f, 0.3f);
};

TEST_F(LoopingSoundsTest, TheBeginningRunsIntoTheLoopWithoutAGap)
{
    PlayWithEdges();
    RunSeconds(2);
    // The sound may start some samples after the call, so counting begins with the first that
    // isn't silent.
    const auto begin = std::find_if(m_Heard.begin(), m_Heard.end(), [](float sample) { return sample > 0; });
    const std::ptrdiff_t beginning = OUTPUT_RATE / 4;
    // Not one sample is missing or doubled, there and wherever the loop begins again.
    for (auto sample = begin; sample != m_Heard.end(); ++sample)
        ASSERT_NEAR(*sample, sample - begin < beginning ? 0.1f : 0.01f, 0.0005f) << sample - begin;

    m_Manager->StopLoopingSFX("wheels", false);
    Level();
    EXPECT_EQ(Level(), 1);
    // The tag stays taken while the end is heard, and is free only after its 0.5 s.
    EXPECT_TRUE(IsThere());
    RunSeconds(1);
    EXPECT_FALSE(IsThere());
    EXPECT_FALSE(m_Manager->Owner()->GetAll<AudioSource>().back()->Clip());
}

TEST_F(LoopingSoundsTest, StoppedInItsBeginningItNeverLoops)
{
    // The end is heard at its full level with either way of stopping. After another second nothing
    // may be left, neither the end nor a loop that was already due to follow the beginning.
    for (const bool isFadingOut : {false, true})
    {
        PlayWithEdges();
        RunSeconds(0.1f);
        m_Manager->StopLoopingSFX("wheels", isFadingOut);
        Level();
        EXPECT_EQ(Level(), 1);
        RunSeconds(1);
        EXPECT_EQ(Level(), 0);
        EXPECT_FALSE(IsThere());
    }
}

TEST_F(LoopingSoundsTest, AFadeThatIsCutShortCanBeStoppedAgain)
{
    m_Manager->PlayLoopingSFX("wheels", m_Loop, 1, true);
    RunSeconds(1.5f);
    EXPECT_EQ(Level(), 10);
    m_Manager->StopLoopingSFX("wheels", true);
    RunSeconds(0.5f);
    EXPECT_NEAR(Level(), 5, 1);
    m_Manager->PlayLoopingSFX("wheels", m_Loop, 1, true);
    // The call is refused in the log, yet it turns the fade round: the same sound climbs from
    // about 5 back to 10.
    EXPECT_EQ(TakeLogged(), std::vector<std::string>{"Can't play the looping SFX, \"wheels\" already exists in the AudioManager."});
    RunSeconds(1.5f);
    EXPECT_EQ(Level(), 10);
    m_Manager->StopLoopingSFX("wheels", true);
    RunSeconds(0.5f);
    // Without a fade the leaving sound is back at 10 at once instead of climbing there.
    m_Manager->PlayLoopingSFX("wheels", m_Loop, 1, false);
    TakeLogged();
    Level();
    EXPECT_EQ(Level(), 10);
    m_Manager->StopLoopingSFX("wheels", true);
    RunSeconds(1.5f);
    EXPECT_FALSE(IsThere());
    EXPECT_EQ(Level(), 0);
}

TEST_F(LoopingSoundsTest, ANewVolumeCountsAlsoWhileItFades)
{
    // As a train that starts right after its sounds were prepared.
    m_Manager->PlayLoopingSFX("wheels", m_Loop, 0, true);
    // The fade was started towards 0. It has to aim at the new volume, 0.01 × 0.5, or the loop
    // would never be heard.
    m_Manager->ChangeLoopingSFXVolume("wheels", 0.5f);
    EXPECT_FLOAT_EQ(m_Manager->GetLoopingSFXVolume("wheels"), 0.5f);
    RunSeconds(1.5f);
    EXPECT_EQ(Level(), 5);
    m_Manager->StopLoopingSFX("wheels", true);
    // A new volume must not lift a sound that is leaving. It goes on from 5 and is near 2 halfway,
    // where a fade from the new volume would still be at 5.
    m_Manager->ChangeLoopingSFXVolume("wheels", 1);
    RunSeconds(0.5f);
    EXPECT_NEAR(Level(), 2, 1);
    RunSeconds(1);
    EXPECT_FALSE(IsThere());
}

// After 0.2 s the sound has reached 20 of 100. Its way out has to start there and not at full
// volume.
TEST_F(LoopingSoundsTest, StoppedWhileItComesItDoesntLeapUp)
{
    m_Manager->PlayLoopingSFX("gears", Clip("Gears", 0.1f), 1, true);
    RunSeconds(0.2f);
    m_Manager->StopLoopingSFX("gears", true);
    EXPECT_NEAR(Level(), 20, 3);
}

TEST_F(LoopingSoundsTest, WhatIsStoppedInAPauseStaysSilentAfterIt)
{
    PlayWithEdges();
    RunSeconds(0.5f);
    m_Manager->PlayLoopingSFX("gears", Clip("Gears", 0.1f), 0.5f, false);
    // The beginning is over after 0.5 s, so this is 10 of the wheels and 100 × 0.5 of the gears.
    EXPECT_EQ(Level(), 60);
    m_Manager->PauseAllLoopingSFX();
    m_Manager->StopLoopingSFX("wheels", false);
    Level();
    EXPECT_EQ(Level(), 0);
    // In a pause the loop is removed at once, without playing its end.
    EXPECT_FALSE(IsThere());
    m_Manager->ResumeAllLoopingSFX();
    Level();
    EXPECT_EQ(Level(), 50);
}

TEST_F(LoopingSoundsTest, ItGoesOnAlsoWhenItWasPausedAtOnce)
{
    PlayWithEdges();
    m_Manager->PauseAllLoopingSFX();
    // The game may go on while its window isn't looked at.
    m_Manager->PlayLoopingSFX("gears", Clip("Gears", 0.2f), 1, true);
    EXPECT_EQ(Level(), 0);
    m_Manager->ResumeAllLoopingSFX();
    Level();
    // 100 of the beginning and 200 of the gears, which are at full volume right away although they
    // were asked to fade in.
    EXPECT_EQ(Level(), 300);
    m_Manager->StopLoopingSFX("gears", false);
    m_Manager->PauseAllLoopingSFX();
    // This pause is longer than the rest of the beginning. The loop still has to wait for that
    // rest and then follow it, which leaves 10.
    RunSeconds(0.5f);
    m_Manager->ResumeAllLoopingSFX();
    RunSeconds(0.5f);
    EXPECT_EQ(Level(), 10);
}

TEST_F(LoopingSoundsTest, VolumesAreChangedByTag)
{
    m_Manager->PlayLoopingSFX("wheels", m_Loop, 1, false);
    m_Manager->ChangeLoopingSFXVolume("wheels", 0.5f);
    Level();
    EXPECT_EQ(Level(), 5);
    EXPECT_FLOAT_EQ(m_Manager->GetLoopingSFXVolume("wheels"), 0.5f);
    // A tag that isn't known gives -1, which can't be mistaken for a volume.
    EXPECT_FLOAT_EQ(m_Manager->GetLoopingSFXVolume("unknown"), -1);
    m_Manager->RemoveLoopingSFX("wheels");
    Level();
    EXPECT_EQ(Level(), 0);
}

TEST_F(LoopingSoundsTest, AHelperStartsItAnew)
{
    Package("Audio/SFX/Hum", 0.1f);
    const LoopingSFXHelper hum{"", "Hum", "", "hum"};
    hum.PlayLoopingSFX(false);
    RunSeconds(1.5f);
    hum.PlayLoopingSFX(true);
    RunSeconds(0.5f);
    // Halfway up from silence. The manager alone would have refused the tag and left the hum at
    // 100, so the helper has ended the old one first.
    EXPECT_NEAR(Level(), 50, 4);
    hum.StopLoopingSFX();
    // Stopping what is already gone must do no harm.
    hum.StopLoopingSFX();
    Level();
    EXPECT_EQ(Level(), 0);
}
}
