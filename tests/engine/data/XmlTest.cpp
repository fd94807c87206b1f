/*
 * Reads, searches, builds and writes XML trees. An XmlElement is a handle to a place in a tree:
 * handles to one element see the same changes and keep the tree alive. Elements can be moved
 * within their tree but not into another. Broken or too deeply nested input ends in an XmlError.
 */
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
    // Names are matched by letter case, and a missing attribute is told apart from an empty one.
    EXPECT_EQ(root.Attribute("B"), std::nullopt);
    EXPECT_EQ(root.Children().size(), 3u);
    EXPECT_EQ(root.Children("view").size(), 2u);
    // The text includes that of the elements inside, with its spaces kept.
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

TEST(XmlTest, ACharacterInTwoReferencesIsOne)
{
    // D83D and DE82 are the UTF-16 halves of one character: 0x10000 + 0x3D * 0x400 + 0x282 =
    // 0x1F682. The decimal pair in the text is the same.
    const XmlElement text = ReadXml("<a b='&#xD83D;&#xDE82;'>Tut &#55357;&#56962; &#128642;, \uD7A3&#55357;!</a>");
    EXPECT_EQ(text.Attribute("b"), "\U0001F682");
    EXPECT_EQ(text.Text().substr(0, 13), "Tut \U0001F682 \U0001F682");
    // U+D7A3 lies just below the range of the halves and shares its first UTF-8 byte with them, so
    // it must not be taken for one. The single half behind it has no partner.
    EXPECT_NE(text.Text().find("\uD7A3"), std::string::npos);
}

TEST(XmlTest, ElementsKeepTheirTextAlive)
{
    // The root is a temporary that is gone after this statement, yet the way up from the view must
    // still work.
    const XmlElement view = ReadXml("<flow><view android:name='x' b=''/></flow>").Children().at(0);
    EXPECT_EQ(view.Parent()->Name(), "flow");
    EXPECT_EQ(view.Parent()->Parent(), std::nullopt);
    EXPECT_EQ(view.Attributes().at(0), std::pair(std::string("android:name"), std::string("x")));
}

TEST(XmlTest, NothingOutsideIsRead)
{
    const char* const text = "<!DOCTYPE a [<!ENTITY x SYSTEM 'file:///etc/passwd'>]><a>&x;</a>";
    // The entity is not looked up; its reference stays as plain text.
    EXPECT_EQ(ReadXml(text).Text(), "&x;");
    std::string deep;
    for (int i = 0; i < 100000; ++i)
        deep += "<a>";
    for (int i = 0; i < 100000; ++i)
        deep += "</a>";
    EXPECT_THROW(ReadXml(deep), XmlError);
}

TEST(XmlTest, WhatIsWrittenReadsBackEqual)
{
    XmlElement root = MakeXml("dict");
    root.SetAttribute("a", "1");
    root.SetAttribute("a", "<\"&\n\t'>");
    root.Add("key").SetText("a & b\r\n <c>");
    // Create makes an element for this tree without giving it a place, which only Append does.
    XmlElement array = root.Create("array");
    XmlElement inner = root.Create("dict");
    array.Append(inner);
    root.Append(array);
    inner.Add("late");
    // Line breaks and tabs in an attribute are written as references because a parser would turn
    // them into spaces. A CR in text needs one as well, since CR LF would be read as LF.
    EXPECT_EQ(WriteXml(root, "\t ", "\r\n"), "<?xml version=\"1.0\" encoding=\"utf-8\"?>\r\n"
                                             "<dict a=\"&lt;&quot;&amp;&#10;&#9;'&gt;\">\r\n"
                                             "\t <key>a &amp; b&#13;\n &lt;c&gt;</key>\r\n"
                                             "\t <array>\r\n"
                                             "\t \t <dict>\r\n"
                                             "\t \t \t <late />\r\n"
                                             "\t \t </dict>\r\n"
                                             "\t </array>\r\n"
                                             "</dict>");
    const XmlElement back = ReadXml(WriteXml(root));
    EXPECT_EQ(back.Attribute("a"), "<\"&\n\t'>");
    EXPECT_EQ(back.Child("key")->Text(), "a & b\r\n <c>");
    EXPECT_EQ(WriteXml(back), WriteXml(root));
    EXPECT_EQ(array.Outer(), "<array><dict><late /></dict></array>");

    // The root stands above inner, so this would close a loop.
    EXPECT_THROW(inner.Append(root), XmlError);
    EXPECT_THROW(inner.Append(MakeXml("other")), XmlError);
    // An element has one place, so appending it again moves it and leaves the array empty.
    root.Append(inner);
    EXPECT_EQ(array.Outer(), "<array />");
}
}
