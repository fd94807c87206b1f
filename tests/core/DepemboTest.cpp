/*
 * Sends warnings and an exception through the logger and checks what a subscribed listener
 * receives next to what the test log collects. The tags arrive as one text and reach the listener
 * split into words.
 */
#include "core/log/Depembo.h"

#include "tests/support/GameTest.h"

namespace game
{
class DepemboTest : public GameTest
{
};

// Keeps what the log told it.
struct TagListener : Object
{
    void Hear(std::vector<std::string> tags, std::string message, std::string trace)
    {
        // Tags are replaced with each message while the messages pile up, so a check sees the tags
        // of the latest one.
        m_Tags = tags;
        m_Messages.push_back(message);
        m_HasTrace = !trace.empty();
    }
    std::vector<std::string> m_Tags, m_Messages;
    bool m_HasTrace = false;
};

TEST_F(DepemboTest, AListenerHearsTheTags)
{
    TagListener listener;
    Depembo::DepemboLogger().AddOnce(&listener, &TagListener::Hear);
    // Added a second time on purpose: three warnings must be heard three times, not six.
    Depembo::DepemboLogger().AddOnce(&listener, &TagListener::Hear);
    const std::pair<std::string_view, std::vector<std::string>> cases[] = {
        {"TOUCHMANAGER", {"TOUCHMANAGER"}},
        {" JSONFile, Metadata;;CloudSaving JSONFile ", {"JSONFile", "Metadata", "CloudSaving", "JSONFile"}},
        {"", {}},
    };
    for (const auto& [tags, words] : cases)
    {
        Depembo::LogWarning(tags, "careful");
        EXPECT_EQ(listener.m_Tags, words);
    }
    EXPECT_EQ(TakeLogged(), std::vector<std::string>(3, "careful"));
    EXPECT_EQ(listener.m_Messages, std::vector<std::string>(3, "careful"));
    EXPECT_TRUE(listener.m_HasTrace);

    Depembo::LogException(std::runtime_error("broken"));
    EXPECT_EQ(listener.m_Tags, std::vector<std::string>{"DEFAULT"});
    EXPECT_EQ(TakeLogged(), std::vector<std::string>{"broken"});
}
}
