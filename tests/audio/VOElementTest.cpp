/*
 * Checks a voiceover row on screen: its name, how far its image is filled while its own line is
 * heard, the mark once the game has said the line, and the time that a history entry shows. The
 * fixture packages a line of two seconds and builds one row for it, and the tests drive that row
 * through its button or through the shared manager. Frames have to run before the row shows what
 * the sound does.
 */
#include "audio/VOElement.h"

#include "audio/HistoryElement.h"
#include "audio/VoiceOverInitializer.h"
#include "audio/VoiceoverManager.h"
#include "persistence/saving/UserPreferences.h"
#include "tests/audio/AudioTest.h"

namespace game
{
namespace
{
class VOElementTest : public AudioTest
{
protected:
    VOElementTest()
    {
        Package("Audio/VO/HELLO", 0.1f, 2);
        ReplaceResource("Voiceovers/HELLO.asset", R"({ "type": "Voiceover" })");
        // Both components sit on one object and share the texts Name and Mark, so the same row can
        // serve as a history entry. Mark is a checkmark to one and a time to the other.
        ReplaceResource("Row.template", R"({
            "components": [
                { "type": "VOElement", "m_Text": "./Name:Text", "m_FillImage": "./Heard:Image", "m_Checkmark": "./Mark:Text" },
                { "type": "HistoryElement", "m_VOName": "./Name:Text", "m_TimeStamp": "./Mark:Text" }
            ],
            "children": [
                { "name": "Name", "components": [{ "type": "RectTransform" }, { "type": "Text" }] },
                { "name": "Heard", "components": [{ "type": "RectTransform" }, { "type": "Image", "m_Type": "FILLED" }] },
                { "name": "Mark", "components": [{ "type": "RectTransform" }, { "type": "Text" }] }
            ]
        })");
        m_Hello = Load<VoiceoverResource>("Voiceovers/HELLO");
        m_Row = Instantiate(Load<VOElement>("Row"));
        m_Row->Setup(m_Hello, false);
    }

    std::string TextOf(const char* part) const { return m_Row->Owner()->Child(part)->Get<Text>()->GetText(); }
    float Filled() const { return m_Row->Owner()->Child("Heard")->Get<Image>()->FillAmount(); }
    bool IsMarked() const { return m_Row->Owner()->Child("Mark")->IsActive(); }

    Ref<VoiceoverResource> m_Hello;
    Ref<VOElement> m_Row;
};
}

TEST_F(VOElementTest, ARowSaysItsLineAndShowsHowFarItIs)
{
    EXPECT_EQ(TextOf("Name"), "HELLO");
    m_Row->OnButtonPress();
    RunSeconds(1.04f);
    // 1.04 of 2 seconds is 0.52, and the tolerance leaves room for the frames until the line
    // begins.
    EXPECT_NEAR(Filled(), 0.5f, 0.03f);
    RunSeconds(1.1f);
    EXPECT_EQ(Filled(), 0);
    // Hearing the line from the row itself doesn't count as the game having said it.
    EXPECT_FALSE(IsMarked());

    // What others say after it was stopped is not its own.
    m_Row->OnButtonPress();
    RunSeconds(0.5f);
    VoiceoverManager::Instance()->Stop();
    m_Manager->NarratorAudioSource()->Play();
    RunSeconds(0.5f);
    EXPECT_EQ(Filled(), 0);

    // Without a sound it isn't known how far it is.
    VoiceoverManager::Instance()->SetEnabled(false);
    m_Manager->NarratorAudioSource()->SetClip({});
    m_Row->OnButtonPress();
    Run(1);
    EXPECT_EQ(Filled(), 0);
}

TEST_F(VOElementTest, ARowIsMarkedOnceTheGameHasSaidItsLine)
{
    VoiceoverManager::Instance()->Play(m_Hello);
    Run(2);
    EXPECT_TRUE(IsMarked());
}

TEST_F(VOElementTest, AHistoryTellsWhatWasSaidWhen)
{
    // The entry is set up from the line that the manager announces, as Setup takes a
    // ManagedVoiceover and not the bare resource.
    VoiceoverManager::VoiceoverStarted().Add(m_Row, [&](const ManagedVoiceover& line) { m_Row->Get<HistoryElement>()->Setup(line); });
    VoiceoverManager::Instance()->Play(m_Hello);
    Run(2);
    EXPECT_EQ(TextOf("Name"), "HELLO");
    // The digits depend on the clock, so just the length of 8 characters is checked.
    EXPECT_EQ(TextOf("Mark").size(), std::string("HH:mm:ss").size());
}

TEST_F(VOElementTest, TheGameStartsSilentlyWhereTheFamilyWantsIt)
{
    // Off comes first, so the second round also has to switch the voices on again.
    for (const bool isWanted : {false, true})
    {
        UserPreferences::Save("VoiceoversEnabled", isWanted);
        MakeAsset<VoiceOverInitializer>()->Initialize();
        EXPECT_EQ(VoiceoverManager::Instance()->IsEnabled(), isWanted);
    }
}
}
