/*
 * Checks that screens built from templates start their music and that buttons make their sound. A
 * screen only names its tune, and the manager decides whether that tune goes on, comes back or
 * fades in. The music therefore outlives the screen that asked for it.
 */
#include "tests/audio/AudioTest.h"
#include "ui/toolkit/IPUIButton.h"

namespace game
{
using ScreenMusicTest = AudioTest;

TEST_F(ScreenMusicTest, ItGoesOnFromScreenToScreen)
{
    Package("Audio/Music/Tune", 0.1f, 2);
    ReplaceResource("Screen.template", R"({ "components": [{ "type": "ScreenMusic", "m_Music": "Tune" }] })");
    const Ref<SceneObject> first = Instantiate(Load<SceneObject>("Screen"));
    // Longer than the 2 s of the tune, so a level of 100 shows that it loops.
    RunSeconds(2.5f);
    EXPECT_EQ(Level(), 100);

    DestroyNow(first);
    const std::int64_t position = m_Manager->PlayingMusicAudioSource()->SamplePosition();
    Instantiate(Load<SceneObject>("Screen"));
    RunSeconds(1);
    // Exactly one second further, although the first screen is gone and a second one asked for the
    // tune. It is about half a second into its round, so the position doesn't wrap.
    EXPECT_EQ(m_Manager->PlayingMusicAudioSource()->SamplePosition(), position + OUTPUT_RATE);
    EXPECT_EQ(Level(), 100);
}

TEST_F(ScreenMusicTest, WhoTurnsBackAtOnceHearsTheOldTuneAgain)
{
    Package("Audio/Music/Tune", 0.1f, 2);
    Package("Audio/Music/Drive", 0.01f, 2);
    ReplaceResource("Menu.template", R"({ "components": [{ "type": "ScreenMusic", "m_Music": "Tune" }] })");
    ReplaceResource("Game.template", R"({ "components": [{ "type": "ScreenMusic", "m_Music": "Drive" }] })");
    // Half a second is less than a fade, so every change of screen cuts into the one before.
    for (const char* const screen : {"Menu", "Game", "Menu"})
    {
        Instantiate(Load<SceneObject>(screen));
        RunSeconds(0.5f);
    }
    RunSeconds(1);
    EXPECT_EQ(Level(), 100);
}

TEST_F(ScreenMusicTest, AButtonIsHeard)
{
    Package("Audio/SFX/Knock", 0.1f);
    ReplaceResource("Button.template", R"({ "components": [
        { "type": "RectTransform" }, { "type": "PUIButton" }, { "type": "SoundButtonEffect", "m_PressedSoundEffect": "Audio/SFX/Knock" } ] })");
    const auto button = Instantiate(Load<SceneObject>("Button"))->Get<IPUIButton>();
    // Raised by hand, the events need no touch. Letting go stays silent, and only the press is
    // heard.
    button->Released.Raise(button);
    EXPECT_EQ(Level(), 0);
    button->Pressed.Raise(button);
    EXPECT_EQ(Level(), 100);
}
}
