/*
 * Checks screens that bring music together with a spoken greeting, and buttons with a sound. The
 * music starts first, steps back while the voice speaks and returns afterwards. A second screen of
 * the same kind lets the music run on and leaves the greeting out.
 */
#include "tests/audio/AudioTest.h"
#include "ui/toolkit/IPUIButton.h"

namespace game
{
using ScreenSoundsTest = AudioTest;

TEST_F(ScreenSoundsTest, AScreenHasItsMusicAndGreetsTheChildOnce)
{
    Package("Audio/Music/Tune", 0.1f, 2);
    Package("Audio/VO/Hello", 0.001f, 2);
    ReplaceResource("Screen.template", R"({ "components": [{ "type": "ScreenSounds", "m_Music": "Tune", "m_Greeting": "Hello" }] })");
    const Ref<SceneObject> first = Instantiate(Load<SceneObject>("Screen"));
    RunSeconds(1.1f);
    EXPECT_EQ(Level(), 100);
    // The music makes room for the voice.
    RunSeconds(1);
    // The music is lowered to 0.3 of its level, which gives 30, and the voice adds 1.
    EXPECT_EQ(Level(), 31);
    RunSeconds(2);
    EXPECT_EQ(Level(), 100);

    DestroyNow(first);
    const std::int64_t position = m_Manager->PlayingMusicAudioSource()->SamplePosition();
    Instantiate(Load<SceneObject>("Screen"));
    RunSeconds(0.5f);
    // The position wraps after the 2 s of the tune, so the expected one is taken modulo its
    // length.
    EXPECT_EQ(m_Manager->PlayingMusicAudioSource()->SamplePosition(), (position + OUTPUT_RATE / 2) % (2 * OUTPUT_RATE));
    RunSeconds(1);
    // A second greeting would have lowered the music again.
    EXPECT_EQ(Level(), 100);
}

TEST_F(ScreenSoundsTest, AButtonIsHeard)
{
    Package("Audio/SFX/Tap", 0.1f);
    ReplaceResource("Button.template", R"({ "components": [
        { "type": "RectTransform" }, { "type": "PUIButton" }, { "type": "SoundButtonEffect", "m_PressedSoundEffect": "Audio/SFX/Tap" } ] })");
    const auto button = Instantiate(Load<SceneObject>("Button"))->Get<IPUIButton>();
    // The release comes first, so that its silence can't be hidden by the sound of the press.
    button->Released.Raise(button);
    EXPECT_EQ(Level(), 0);
    button->Pressed.Raise(button);
    EXPECT_EQ(Level(), 100);
}
}
