#include "engine/net/Uri.h"

#include <gtest/gtest.h>

#include <vector>

namespace engine
{
TEST(UriTest, TakesAnAddressApart)
{
    const Uri uri = *Uri::Parse("HTTPS://me:pass@Host.Example:8080/apps/a%20b.png?size=2&x=/?#top");
    EXPECT_EQ(uri.Scheme(), "https");
    EXPECT_EQ(uri.Host(), "host.example");
    EXPECT_EQ(uri.Port(), 8080);
    EXPECT_EQ(uri.Path(), "/apps/a%20b.png");
    EXPECT_EQ(uri.Query(), "size=2&x=/?");
    EXPECT_EQ(uri.Fragment(), "top");
    EXPECT_EQ(Uri::Parse("http://[::1]:80")->Port(), 80);
    EXPECT_EQ(Uri::Parse("http://[::1]")->Host(), "[::1]");
    EXPECT_EQ(Uri::Parse("railtots://menu")->Path(), "/");
    EXPECT_EQ(Uri::Parse("mailto:a@b")->Path(), "a@b");
    EXPECT_EQ(Uri::Parse("file:///a/b")->Path(), "/a/b");
    for (const char* text : {"", "host/path", "/path", "http:", "http://", "http://a:b", "http://a:70000", "1a://b", "a b://c"})
        EXPECT_FALSE(Uri::Parse(text)) << text;
}

TEST(UriTest, TellsWhetherEverythingIsCoded)
{
    for (const auto& [text, isWellFormed] : std::vector<std::pair<const char*, bool>>{{"a://b/c%20d?e=f#g", true},
                                                                                      {"http://[::1]/", true},
                                                                                      {"a://b/c d", false},
                                                                                      {"a://b/%2", false},
                                                                                      {"a://b/ü", false},
                                                                                      {"a://b/[c]", false},
                                                                                      {"a://b#c#d", false}})
        EXPECT_EQ(Uri::Parse(text)->IsWellFormed(), isWellFormed) << text;
}

TEST(UriTest, CodesValues)
{
    EXPECT_EQ(PercentEncode("a-_.~ &ü/"), "a-_.~%20%26%C3%BC%2F");
    EXPECT_EQ(PercentDecode("a%20%c3%BC%2F+%2x%"), "a ü/+%2x%");
}
}
