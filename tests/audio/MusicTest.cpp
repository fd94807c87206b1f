/*
 * Checks the music: crossfades between pieces, pauses, muting, ducking under other sounds, start
 * positions and pieces that follow each other. The three clips have levels of 100, 10 and 200
 * thousandths, and the sum shows how far each has faded. A fade takes about a second and runs
 * evenly, so half a second gives half the level. PlayMusic with a clip fades it in unless told
 * otherwise, and without one it lifts a pause. Several tests interrupt one change with another,
 * since an older fade or duck must not spoil what came later.
 */
#include "audio/MusicRest.h"
#include "tests/audio/AudioTest.h"

namespace game
{
class MusicTest : public AudioTest
{
protected:
    Ref<AudioClip> m_Menu = Clip("Menu", 0.1f), m_Game = Clip("Game", 0.01f), m_Drive = Clip("Drive", 0.2f);
};

TEST_F(MusicTest, OnePieceFadesIntoTheNext)
{
    m_Manager->PlayMusic(m_Menu);
    RunSeconds(0.5f);
    EXPECT_NEAR(Level(), 50, 3);
    RunSeconds(1);
    EXPECT_EQ(Level(), 100);

    m_Manager->PlayMusic(m_Game);
    RunSeconds(0.5f);
    // Both pieces are halfway: 50 of the menu and 5 of the game.
    EXPECT_NEAR(Level(), 55, 3);
    RunSeconds(1);
    EXPECT_EQ(Level(), 10);
    EXPECT_EQ(m_Manager->PlayingMusicClipName(), "Game");

    // What plays already goes on as it is.
    const std::int64_t position = m_Manager->PlayingMusicAudioSource()->SamplePosition();
    // The same position before and after shows that the piece wasn't started anew.
    m_Manager->PlayMusic(m_Game);
    EXPECT_EQ(m_Manager->PlayingMusicAudioSource()->SamplePosition(), position);
    EXPECT_EQ(Level(), 10);

    m_Manager->StopMusic();
    RunSeconds(0.5f);
    EXPECT_NEAR(Level(), 5, 1);
    RunSeconds(1);
    EXPECT_EQ(Level(), 0);
    EXPECT_EQ(m_Manager->PlayingMusicClipName(), "");
}

// The menu is asked for again while it fades out. In the end it is heard alone, at its full 100.
TEST_F(MusicTest, APieceThatIsLeavingComesBack)
{
    m_Manager->PlayMusic(m_Menu);
    RunSeconds(1.5f);
    m_Manager->PlayMusic(m_Game);
    RunSeconds(0.5f);
    m_Manager->PlayMusic(m_Menu);
    RunSeconds(1.5f);
    EXPECT_EQ(Level(), 100);
}

TEST_F(MusicTest, NothingLeapsUpOrBreaksOffWhileSomebodyHurriesThroughTheScreens)
{
    m_Manager->PlayMusic(m_Drive);
    RunSeconds(0.3f);
    m_Manager->PlayMusic(m_Menu);
    // 0.3 of 200 is 60. The piece has to leave from there, without a leap to its full volume
    // first.
    EXPECT_NEAR(Level(), 60, 5);
    RunSeconds(0.9f);
    m_Manager->PlayMusic(m_Game);
    RunSeconds(0.9f);
    // The first has almost gone, and makes room.
    m_Manager->PlayMusic(m_Drive);
    RunSeconds(0.9f);
    m_Manager->PlayMusic(m_Menu);
    // After 0.9 s the drive stands at about 180, and it starts to fall from there. StopMusic
    // straight after must not make it leap either.
    EXPECT_NEAR(Level(), 180, 8);
    m_Manager->StopMusic();
    EXPECT_NEAR(Level(), 180, 8);
    RunSeconds(1.5f);
    EXPECT_EQ(Level(), 0);
}

TEST_F(MusicTest, WhatIsStoppedInAPauseStaysSilentAfterIt)
{
    m_Manager->PlayMusic(m_Menu, false);
    m_Manager->PlayMusic(m_Game);
    RunSeconds(1.5f);
    m_Manager->PauseMusic();
    m_Manager->StopMusic();
    // Lifts the pause. Neither the stopped piece nor the one that had faded out before may return
    // with it.
    m_Manager->PlayMusic();
    Level();
    EXPECT_EQ(Level(), 0);
}

TEST_F(MusicTest, AnOldFadeLeavesTheNewPieceAlone)
{
    m_Manager->PlayMusic(m_Menu, false);
    EXPECT_EQ(Level(), 100);
    m_Manager->StopMusic();
    RunSeconds(0.5f);
    m_Manager->PlayMusic(m_Game, false);
    // Long enough for the fade of the stopped menu to run out. Were it still at work on the new
    // piece, that would be silent by now.
    RunSeconds(2);
    EXPECT_EQ(Level(), 10);

    // The same above another screen.
    m_Manager->StopMusic(false);
    m_Manager->PlayUIMusic(m_Menu, false);
    m_Manager->StopUIMusic();
    RunSeconds(0.5f);
    // The piece is halfway out, and its way in goes on from there, so the level is about 50
    // instead of 0.
    m_Manager->PlayUIMusic(m_Menu);
    EXPECT_NEAR(Level(), 50, 5);
    RunSeconds(2);
    EXPECT_EQ(Level(), 100);
    m_Manager->StopUIMusic();
    RunSeconds(2);
    // A fade that ran to its end must not leave the volume at 0 for the next start.
    m_Manager->PlayUIMusic(m_Menu, false);
    EXPECT_EQ(Level(), 100);
}

TEST_F(MusicTest, APauseHoldsBothPiecesOfACrossfade)
{
    m_Manager->PlayMusic(m_Menu, false);
    m_Manager->PlayMusic(m_Game);
    RunSeconds(0.3f);
    m_Manager->PauseMusic();
    RunSeconds(0.1f);
    EXPECT_EQ(Level(), 0);
    m_Manager->PlayMusic();
    // The game alone can't give more than 10, so a level above 30 shows that the leaving menu came
    // back too.
    EXPECT_GT(Level(), 30);
    RunSeconds(1);
    EXPECT_EQ(Level(), 10);
}

// The film pauses the music when it is made and lifts the pause at its end, but only if the music
// wasn't paused before.
TEST_F(MusicTest, AFilmGivesBackOnlyTheMusicThatItHasPaused)
{
    for (const bool wasPaused : {false, true})
    {
        wasPaused ? m_Manager->PauseMusic() : m_Manager->PlayMusic();
        const Ref<MusicRest> film = Make<MusicRest>("Film");
        EXPECT_TRUE(m_Manager->MusicPaused());
        DestroyNow(film->Owner());
        EXPECT_EQ(m_Manager->MusicPaused(), wasPaused);
    }
}

TEST_F(MusicTest, AFilmThatBeginsBehindAnotherWindowIsHeardAlone)
{
    m_Manager->PlayMusic(m_Menu, false);
    m_World->SetFocused(false);
    // The music is already held by the lost focus when the film begins. Its claim has to count all
    // the same, or the music would return with the focus.
    const Ref<MusicRest> film = Make<MusicRest>("Film");
    m_World->SetFocused(true);
    RunSeconds(0.1f);
    EXPECT_EQ(Level(), 0);
    DestroyNow(film->Owner());
    RunSeconds(0.1f);
    EXPECT_EQ(Level(), 100);
}

TEST_F(MusicTest, APieceThatWasAskedForInAPauseBeginsAfterIt)
{
    m_Manager->PlayMusic(m_Menu);
    m_Manager->PauseMusic();
    m_Manager->PlayMusic(m_Game);
    RunSeconds(0.5f);
    EXPECT_EQ(Level(), 0);
    m_Manager->PlayMusic();
    // The new piece is at its full 10 in the first frame, with no fade left to run, and the old
    // one doesn't return.
    EXPECT_EQ(Level(), 10);
}

TEST_F(MusicTest, MutedMusicStaysSilentWhateverFades)
{
    std::vector<bool> heard;
    m_Manager->OnMusicStatusChanged.Add(m_Manager, [&](bool isMuted) { heard.push_back(isMuted); });
    m_Manager->PlayMusic(m_Menu);
    RunSeconds(0.2f);
    m_Manager->MuteMusic(true);
    // Muting twice is reported once, as the list of reports below shows.
    m_Manager->MuteMusic(true);
    RunSeconds(0.2f);
    const std::size_t start = m_Heard.size();
    RunSeconds(0.1f);
    // Looks at every sample of the last 0.1 s, as a fade might let single ones through between the
    // readings.
    EXPECT_EQ(*std::max_element(m_Heard.begin() + start, m_Heard.end()), 0);

    // It comes back where the fade is by now, without a burst at full volume.
    m_Manager->MuteMusic(false);
    // The fade went on unheard for 0.2 + 0.2 + 0.1 s and stands at half.
    EXPECT_NEAR(Level(), 51, 3);
    EXPECT_EQ(heard, (std::vector<bool>{true, false}));

    m_Manager->MuteMusic(true);
    // The number after the clip is its volume: 0.01 × 0.5 gives 5 once the mute is lifted, with no
    // fade to wait for.
    m_Manager->PlayMusic(m_Game, 0.5f);
    EXPECT_EQ(Level(), 0);
    m_Manager->MuteMusic(false);
    EXPECT_EQ(Level(), 5);
}

TEST_F(MusicTest, ItDucksUnderASoundAndComesBack)
{
    m_Manager->PlayMusic(m_Menu, false);
    m_Manager->PlaySFXWithMusicDucking(Clip("Fanfare", 0.001f, 2), 0.2f, 1.6f);
    RunSeconds(0.25f);
    // Partway down after a quarter of a second: about 56 of the music and 1 of the fanfare.
    EXPECT_NEAR(Level(), 57, 3);
    RunSeconds(0.5f);
    // 100 × 0.2 of the music and 1 of the fanfare.
    EXPECT_EQ(Level(), 21);

    // Another one begins before the first is over. The music doesn't stay low.
    m_Manager->PlaySFXWithMusicDucking(Clip("Fanfare", 0.001f, 2), 0.2f, 1.6f);
    RunSeconds(1);
    // The tolerance leaves room for both fanfares, which may sound together and add 2.
    EXPECT_NEAR(Level(), 21, 1);
    RunSeconds(1.2f);
    // Had the second call taken the lowered volume for the usual one, the music would come back to
    // 20 only.
    EXPECT_EQ(Level(), 100);

    // The next piece has a volume of its own.
    m_Manager->DuckMusic(0.2f, 2, 1.6f);
    RunSeconds(0.5f);
    // The end of the ducking must bring this piece to its own volume, 200 × 0.25 = 50, and not to
    // the one before it.
    m_Manager->PlayMusic(m_Drive, 0.25f);
    RunSeconds(3);
    EXPECT_EQ(Level(), 50);

    m_Manager->PlaySFXWithMusicDucking({}, 0.2f, 1.6f);
    EXPECT_EQ(TakeLogged(), std::vector<std::string>{"Requested to play null clip!"});
}

TEST_F(MusicTest, ItComesBackAlsoWhenItWasSilentAtFirst)
{
    m_Manager->PlayMusic(m_Menu);
    // The music has hardly begun to fade in. The ducking must not take this near silence for the
    // volume to come back to.
    m_Manager->DuckMusic(0.2f, 2, 1.6f);
    RunSeconds(0.1f);
    EXPECT_LT(Level(), 21) << "it goes on from where it is";
    RunSeconds(2.4f);
    EXPECT_EQ(Level(), 100);

    m_Manager->MuteMusic(true);
    m_Manager->DuckMusic(0.2f, 2, 1.6f);
    RunSeconds(1);
    m_Manager->MuteMusic(false);
    RunSeconds(0.1f);
    // The ducking ran on while the music was muted, so it appears at 0.2 of its volume and rises
    // later.
    EXPECT_EQ(Level(), 20);
    RunSeconds(1.5f);
    EXPECT_EQ(Level(), 100);
}

TEST_F(MusicTest, ItBeginsWhereItIsToldTo)
{
    Package("Audio/Music/Song", 0.1f, 3);
    m_Manager->PlayMusicAtTime("Song", 1.5f);
    EXPECT_FLOAT_EQ(m_Manager->PlayingMusicAudioSource()->Position(), 1.5f);
    m_Manager->PlayMusicInSync(m_Game, true);
    // The new piece takes over the position of the old one. No frame runs in between, so both are
    // the same.
    EXPECT_FLOAT_EQ(m_Manager->PlayingMusicAudioSource()->Position(), 1.5f);
    EXPECT_EQ(m_Manager->PlayingMusicClipName(), "Game");
}

TEST_F(MusicTest, OneBackgroundPieceLeadsOverToAnother)
{
    Package("Audio/Music/Once", 0.1f, 2);
    Package("Audio/Music/Loop", 0.01f, 2);
    m_Manager->SetMusicAsLooping(true);
    // The volumes come as text. "Once" is followed by "Loop" although music is set to loop.
    m_Manager->PlayTwoBackgroundMusic("Once", "Loop", "1", "0.5");
    RunSeconds(1.5f);
    EXPECT_EQ(Level(), 100);
    RunSeconds(5);
    EXPECT_EQ(Level(), 5);

    // The screen asks again.
    m_Manager->PlayBackgroundMusic("Loop", "0.3");
    RunSeconds(1.5f);
    // Asked for again, the piece that plays keeps its volume of 0.5. The new 0.3 would give 3.
    EXPECT_EQ(Level(), 5);
    m_Manager->PlayBackgroundMusic("Once", 1, 0.5f);
    RunSeconds(1.5f);
    EXPECT_EQ(Level(), 50);
    EXPECT_THROW(m_Manager->PlayBackgroundMusic("Loop", "loud"), std::invalid_argument);

    // Somebody leaves the screen before the second piece, and comes back to it while the music fades.
    m_Manager->PlayTwoBackgroundMusic("Once", "Loop");
    // The first piece lasts 2 s, so its follower would be due within the next three. Another piece
    // has to cancel it.
    m_Manager->PlayMusic(m_Drive);
    RunSeconds(3);
    EXPECT_EQ(Level(), 200);
    m_Manager->PlayBackgroundMusic("Loop");
    RunSeconds(1.5f);
    m_Manager->StopMusic();
    // The piece is on its way out and yet still known. The request has to bring it back rather
    // than count as already fulfilled.
    m_Manager->PlayBackgroundMusic("Loop");
    RunSeconds(1.5f);
    EXPECT_EQ(Level(), 10);
}
}
