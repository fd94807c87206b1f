/*
 * Checks sounds that have a place in the world: the pool of sources that plays them, how their
 * level falls with distance, and which listener hears them. A sound belongs to an owner, here
 * mostly the train, and is found again by that owner together with a tag or the name of its clip.
 * The listener stands still while sounds are placed or moved along one axis. The camera chosen
 * through ToolProvider decides how far sounds reach, and whether a falling tile is heard from its
 * place at all.
 */
#include "audio/AudioListenerHandler.h"
#include "game/builder/ToolProvider.h"
#include "tests/audio/AudioTest.h"

namespace game
{
class PositionalSoundsTest : public AudioTest
{
protected:
    // The listener for the tests. Without one there would be no point to measure distances from.
    PositionalSoundsTest() { m_World->Create("Ears")->AddComponent<AudioListener>(); }

    // Counts handlers below the manager, whether they are playing or idle.
    std::size_t PoolSize() const { return m_Manager->Owner()->GetAllBelow<AudioSourceHandler>().size(); }
    void PlayHum()
    {
        // The beginning and the loop have the same level, so the sum is 100 from the start and
        // doesn't depend on the time.
        m_Manager->Play3DLoopingSFXUnderTransform(m_Train, m_Train->Owner(), {Clip("Begin", 0.1f, 0.1f), m_Bump, {}}, "hum", NEAR);
    }

    // Full volume wherever it is less than a unit away, silent beyond two in the view from the train.
    static constexpr AudioSourceData NEAR{.m_MinDistance = 1, .m_MaxDistance = 2};
    Ref<AudioSource> m_Train = Make<AudioSource>("Train");
    Ref<AudioClip> m_Bump = Clip("Bump", 0.1f);
};

TEST_F(PositionalSoundsTest, ThePoolGrowsAndIsUsedAgain)
{
    const Ref<AudioClip> pop = Clip("Pop", 0.01f, 0.1f);
    for (int i = 0; i < 6; ++i)
        m_Manager->Play3DSFXAtPosition(m_Train, {0, 0, 0.5f}, pop, NEAR);
    EXPECT_EQ(PoolSize(), 6u);
    EXPECT_EQ(Level(), 60);
    RunSeconds(0.2f);
    // The pops last 0.1 s and are over, so this one finds a free source and the pool stays at six.
    m_Manager->Play3DSFXAtPosition(m_Train, {0, 0, 0.5f}, pop, NEAR);
    EXPECT_EQ(PoolSize(), 6u);
    // These clips last a minute and free no source meanwhile. The pool stops growing at 50 even
    // though more are asked for.
    for (int i = 0; i < 60; ++i)
        m_Manager->Play3DSFXAtPosition(m_Train, {0, 0, 0.5f}, m_Bump, NEAR);
    EXPECT_EQ(PoolSize(), 50u);
}

TEST_F(PositionalSoundsTest, ASoundMovesWithItsTrainAndGoesWithIt)
{
    ToolProvider::SetAudioListener(eAudioListenerType::NAVIGATION_CAMERA);
    m_Manager->Play3DSFXUnderTransform(m_Train, m_Train->Owner(), m_Bump, NEAR);
    Level();
    EXPECT_EQ(Level(), 100);
    // Halfway between the distances 1 and 2, which gives half the level.
    m_Train->Owner()->SetPosition({0, 0, 1.5f});
    Level();
    EXPECT_EQ(Level(), 50);
    // The sound hangs below the train, so its handler is destroyed with it. The pool has to cope
    // with the loss and is back at five with the next sound.
    DestroyNow(m_Train->Owner());
    Level();
    EXPECT_EQ(Level(), 0);
    EXPECT_EQ(PoolSize(), 4u);
    m_Manager->Play3DSFXAtPosition(m_Manager, {}, m_Bump, NEAR);
    EXPECT_EQ(PoolSize(), 5u);
}

TEST_F(PositionalSoundsTest, OneHearsFurtherFromAbove)
{
    m_Manager->Play3DSFXAtPosition(m_Train, {0, 0, 3}, m_Bump, NEAR);
    const auto levelFrom = [&](eAudioListenerType camera)
    {
        ToolProvider::SetAudioListener(camera);
        Level();
        return Level();
    };
    EXPECT_EQ(levelFrom(eAudioListenerType::NAVIGATION_CAMERA), 0);
    // Two of three units, and four of six.
    EXPECT_EQ(levelFrom(eAudioListenerType::AR_CAMERA), 33);
    // The levels fit a far end of 4 for the AR camera, (4 - 3) / (4 - 1) = 0.33, and of 7 here, (7
    // - 3) / (7 - 1) = 0.67. The near end stays at 1.
    EXPECT_EQ(levelFrom(eAudioListenerType::BUILDER_CAMERA), 67);
    EXPECT_EQ(levelFrom(eAudioListenerType::GUI_CAMERA), 67);
}

TEST_F(PositionalSoundsTest, LoopsBelongToTheirOwners)
{
    PlayHum();
    RunSeconds(0.5f);
    EXPECT_EQ(Level(), 100);
    // The right tag with a wrong owner, then the right owner with an unknown tag: neither may stop
    // the hum.
    m_Manager->StopLooping3DSFX("hum", m_Manager);
    m_Manager->StopLooping3DSFX("noise", m_Train);
    Level();
    EXPECT_EQ(Level(), 100);
    m_Manager->SetMuteLoopingSFX("hum", m_Train, true);
    Level();
    EXPECT_EQ(Level(), 0);
    // The mute is lifted before the stop, so the silence that follows can only come from the stop.
    m_Manager->SetMuteLoopingSFX("hum", m_Train, false);
    m_Manager->StopAllLooping3DSFXUnderTransform(m_Train->Owner());
    Level();
    EXPECT_EQ(Level(), 0);
}

TEST_F(PositionalSoundsTest, ALoopEndsWithItsOwner)
{
    m_Manager->Play3DLoopingSFXAtPosition(m_Train, {}, {{}, m_Bump, {}}, "hum", NEAR);
    EXPECT_EQ(Level(), 100);
    // Only the component goes, and the loop has a place of its own outside the train. It still has
    // to end, because its owner is gone.
    Destroy(m_Train);
    Run(2);
    EXPECT_EQ(Level(), 0);
}

TEST_F(PositionalSoundsTest, TheyArePausedAndMutedOneByOne)
{
    PlayHum();
    m_Manager->Play3DSFXAtPosition(m_Train, {}, Clip("Ring", 0.01f), NEAR);
    RunSeconds(0.5f);
    m_Manager->SetPauseLoopingSFX("hum", m_Train, true);
    // A single sound has no tag and is found by the name of its clip.
    m_Manager->SetMuteSingleAudioSourceSFX("Ring", m_Train, true);
    RunSeconds(0.1f);
    EXPECT_EQ(Level(), 0);
    m_Manager->SetPauseLoopingSFX("hum", m_Train, false);
    m_Manager->Stop3DSFX("Ring", m_Train);
    // If the bell gets the source that the muted ring had, it must not inherit the mute: 100 + 20
    // = 120.
    m_Manager->Play3DSFXAtPosition(m_Train, {}, Clip("Bell", 0.02f), NEAR);
    RunSeconds(0.1f);
    EXPECT_EQ(Level(), 120);
}

TEST_F(PositionalSoundsTest, WhatBeginsInAPauseIsHeardAfterIt)
{
    PlayHum();
    RunSeconds(0.5f);
    m_Manager->PauseAll();
    RunSeconds(0.1f);
    m_Manager->Play3DSFXAtPosition(m_Train, {}, m_Bump, NEAR);
    m_Manager->Play3DLoopingSFXAtPosition(m_Train, {}, {{}, Clip("Rail", 0.01f), {}}, "rail", NEAR);
    RunSeconds(0.1f);
    EXPECT_EQ(Level(), 0);
    m_Manager->ResumeAll();
    RunSeconds(0.1f);
    // 100 of the hum, 100 of the bump and 10 of the rail. The last two were asked for during the
    // pause and waited for its end.
    EXPECT_EQ(Level(), 210);
}

TEST_F(PositionalSoundsTest, TheyFollowTheSwitchesOfAllSounds)
{
    PlayHum();
    m_Manager->Play3DSFXAtPosition(m_Train, {}, Clip("Ring", 0.01f), NEAR);
    RunSeconds(0.5f);
    EXPECT_EQ(Level(), 110);
    m_Manager->MuteSFX(true);
    m_Manager->Play3DSFXAtPosition(m_Train, {}, m_Bump, NEAR);
    RunSeconds(0.1f);
    EXPECT_EQ(Level(), 0);
    m_Manager->MuteSFX(false);
    m_Manager->PauseSFX();
    RunSeconds(0.1f);
    // PauseSFX holds single sounds only, so the hum goes on with its 100.
    EXPECT_EQ(Level(), 100);
    m_Manager->ResumeSFX();
    m_Manager->PauseAllLoopingSFX();
    RunSeconds(0.1f);
    // Only the ring is left. The bump would add 100, so a single sound asked for while muted is
    // dropped and not kept for later.
    EXPECT_EQ(Level(), 10);
    m_Manager->ResumeAllLoopingSFX();
    RunSeconds(0.1f);
    EXPECT_EQ(Level(), 110);
}

TEST_F(PositionalSoundsTest, OnlyWhoIsDownThereHearsWhereATileFalls)
{
    const auto isHeardInTheWorld = [&]
    {
        const auto handlers = m_Manager->Owner()->GetAllBelow<AudioSourceHandler>();
        // Asks whether a source plays and not how loud it is, so the distance of the tile doesn't
        // matter.
        return std::ranges::any_of(handlers, [](const auto& handler) { return handler->GetAudioSource()->IsPlaying(); });
    };
    Run(1);
    m_Manager->PlayTileDroppingSFXAtPosition({0, 0, 5});
    // Before the navigation camera is chosen, the tile is played as a plain effect without a
    // place.
    EXPECT_TRUE(m_Manager->GetCurrentSFXAudioSource()->IsPlaying());
    EXPECT_FALSE(isHeardInTheWorld());
    ToolProvider::SetAudioListener(eAudioListenerType::NAVIGATION_CAMERA);
    m_Manager->PlayTileDroppingSFXAtPosition({0, 0, 5});
    EXPECT_TRUE(isHeardInTheWorld());
}

TEST_F(PositionalSoundsTest, OnlyTheEarsOfTheCurrentCameraAreOpen)
{
    ReplaceResource("Ears.template", R"({ "components": [
        { "type": "AudioListener" }, { "type": "AudioListenerHandler", "m_AudioListenerType": "BUILDER_CAMERA", "m_AudioListener": "." } ] })");
    // Both claim the same camera. The first one made gets it, so the order of the two matters.
    const auto first = Instantiate(Load<AudioListenerHandler>("Ears")), second = Instantiate(Load<AudioListenerHandler>("Ears"));
    EXPECT_FALSE(first->Get<AudioListener>()->IsEnabled());
    ToolProvider::SetAudioListener(eAudioListenerType::BUILDER_CAMERA);
    EXPECT_TRUE(first->Get<AudioListener>()->IsEnabled());
    EXPECT_FALSE(second->Get<AudioListener>()->IsEnabled());
    // Registering with true replaces the listener that held the camera before.
    second->RegisterAudioListener(true);
    EXPECT_EQ(ToolProvider::GetAudioListener(eAudioListenerType::BUILDER_CAMERA), second->Get<AudioListener>());
}
}
