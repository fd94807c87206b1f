#include "menu/WelcomeVoice.h"

#include "audio/VoiceoverManager.h"
#include "tests/audio/AudioTest.h"

namespace game
{
using WelcomeVoiceTest = AudioTest;

TEST_F(WelcomeVoiceTest, TheMainMenuSaysHelloOnceInEachRun)
{
    int lines = 0;
    VoiceoverManager::VoiceoverStarted().Add(m_Manager, [&](const ManagedVoiceover&) { ++lines; });
    LoadScene("MainMenu");
    const auto welcome = FindFirst<WelcomeVoice>();
    welcome->OnViewOpened();
    RunSeconds(0.1f);
    EXPECT_EQ(lines, 1);
    RunSeconds(10);
    welcome->OnViewOpened();
    RunSeconds(0.1f);
    EXPECT_EQ(lines, 1);
}
}
