/*
 * Checks how a table of deep links turns a URI into a call of an ordinary function. Each of those
 * functions except the one that throws adds what it was given to one shared string, and Open hands
 * that string back and empties it, so an expectation sees only its own call. The last test goes
 * through the manager and the device's message instead, and therefore reads the string directly.
 */
#include "tests/support/GameTest.h"
#include "ui/links/DeepLinkHandler.h"
#include "ui/links/DeepLinkManager.h"

namespace game
{
namespace
{
PerRun<std::string> s_Called;

void One(std::string pack) { *s_Called += "One " + pack + ";"; }
void Two(std::string pack, bool isShown) { *s_Called += "Two " + pack + (isShown ? " shown;" : " hidden;"); }
void Count(int number) { *s_Called += "Count " + std::to_string(number) + ";"; }
void Nothing() { *s_Called += "Nothing;"; }
// An exception from a called function must end as one line in the log and not leave Handle.
void Fail() { throw std::runtime_error("no such pack"); }

DeepLink Link(const char* uri, auto* function, DeepLink::eTakes takes = DeepLink::eTakes::ITS_PARAMETERS)
{
    return DeepLink(uri, "Test", function, takes, false);
}

// Heard through the manager, as the device calls it.
const DeepLink s_Shared("pembo://DEEP_LINK_TEST", "One", &One);
}

class DeepLinkTest : public GameTest
{
protected:
    std::string Open(const char* uri)
    {
        m_Links.Handle(uri);
        return std::exchange(*s_Called, "");
    }

    // PACK stands here twice and the number of values decides between the two. The first ANY takes
    // everything, so the second can't be reached, and building the table logs that once.
    DeepLinkHandler m_Links{{Link("pembo://PACK", &One), Link("pembo://PACK", &Two), Link("pembo://COUNT", &Count),
                             Link("pembo://ANY", &One, DeepLink::eTakes::EVERYTHING), Link("pembo://ANY", &Two),
                             Link("pembo://HOME", &Nothing), Link("pembo://FAIL", &Fail)}};
};

TEST_F(DeepLinkTest, LinksCallTheFunctionThatTakesTheirValues)
{
    EXPECT_EQ(TakeLogged().size(), 1u) << "nobody gets past the one that takes everything";
    EXPECT_EQ(Open("pembo://PACK/Winter"), "One Winter;");
    // Outer spaces, a host in small letters and empty parts between slashes don't matter. "%20"
    // becomes a space inside one value, so two values remain and Two is called.
    EXPECT_EQ(Open(" pembo://pack//Winter%20Wonder/true/ "), "Two Winter Wonder shown;");
    EXPECT_EQ(Open("pembo://COUNT/12?ignored=1"), "Count 12;");
    EXPECT_EQ(Open("pembo://HOME"), "Nothing;");
    EXPECT_EQ(Open("pembo://ANY/a/b/c"), "One a/b/c;");
    EXPECT_EQ(Open("pembo://ANY"), "One ;");
    EXPECT_EQ(Open(""), "");
}

TEST_F(DeepLinkTest, WhatIsWrongWithALinkIsLoggedAndNothingHappens)
{
    // Drops the line logged while the table was built, so that the count of one below belongs to
    // the URI alone.
    TakeLogged();
    for (const char* uri : {"nonsense", "pembo://PACK/Winter Wonder", "http://PACK/Winter", "pembo://ELSEWHERE", "pembo://PACK/a/b/c",
                            "pembo://COUNT/many", "pembo://COUNT/99999999999999", "pembo://PACK/Winter/perhaps", "pembo://FAIL"})
    {
        EXPECT_EQ(Open(uri), "") << uri;
        EXPECT_EQ(TakeLogged().size(), 1u) << uri;
    }
}

TEST_F(DeepLinkTest, TheDeviceSendsLinksPlainOrWrapped)
{
    TakeLogged();
    const Ref<DeepLinkManager> manager = DeepLinkManager::Instance();
    SendMessage(manager->Owner()->Name(), "OnOpenUrl", "pembo://DEEP_LINK_TEST/plain");
    SendMessage(manager->Owner()->Name(), "OnOpenUrl", R"({"url": "pembo://DEEP_LINK_TEST/wrapped"})");
    EXPECT_EQ(*s_Called, "One plain;One wrapped;");
    manager->OpenUri(R"({"link": "pembo://DEEP_LINK_TEST"})");
    EXPECT_EQ(TakeLogged().size(), 1u);
}
}
