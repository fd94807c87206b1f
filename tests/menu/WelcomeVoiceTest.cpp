/*
 * Checks that the main menu speaks its greeting once in a run, even when its view is opened again.
 */
#include "menu/WelcomeVoice.h"

#include "app/flow/FlowManager.h"
#include "audio/VoiceoverManager.h"
#include "tests/audio/AudioTest.h"

namespace game
{
using WelcomeVoiceTest = AudioTest;

TEST_F(WelcomeVoiceTest, TheMainMenuSaysHelloOnceInEachRun)
{
    m_World->Launch(m_World->ScenePath(0));
    const auto isSpeaking = [] { return VoiceoverManager::Instance()->IsPlaying(); };
    EXPECT_TRUE(RunUntil(isSpeaking));
    EXPECT_EQ(FlowManager::Instance()->CurrentView()->Key(), "MAIN_MENU");
    // Long enough for the greeting to end; otherwise the last check would hear the first one.
    RunSeconds(10);
    EXPECT_FALSE(isSpeaking());
    FindFirst<WelcomeVoice>()->OnViewOpened();
    EXPECT_FALSE(RunUntil(isSpeaking, 20));
}
}
