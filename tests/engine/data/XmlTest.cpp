#include "engine/data/Xml.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(XmlTest, ReadsElementsInOrder)
{
    const XmlElement root =
        ReadXml("<?xml version='1.0'?><flow a='' b='x &amp; y'><view key='1'/><!-- note --><action> go <b>on</b></action><view key='2'>"
                "<deep><view key='3'/></deep></view></flow>");
    EXPECT_EQ(root.Name(), "flow");
    EXPECT_EQ(root.Attribute("a"), "");
    EXPECT_EQ(root.Attribute("b"), "x & y");
    EXPECT_EQ(root.Attribute("B"), std::nullopt);
    EXPECT_EQ(root.Children().size(), 3u);
    EXPECT_EQ(root.Children("view").size(), 2u);
    EXPECT_EQ(root.Child("action")->Text(), " go on");
    EXPECT_EQ(root.Descendants("view").at(2).Attribute("key"), "3");
    EXPECT_FALSE(root.Child("deep"));
}

TEST(XmlTest, ABrokenTextNamesItsLine)
{
    for (const char* text : {"<a>\n<b>\n</a>", "", "\n\nno element", "<a"})
        EXPECT_THROW(ReadXml(text), XmlError) << text;
    try
    {
        ReadXml("<a>\n<b>\n</a>");
    }
    catch (const XmlError& error)
    {
        EXPECT_EQ(std::string(error.what()).substr(0, 8), "line 3: ");
    }
}
}
