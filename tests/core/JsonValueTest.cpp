/*
 * Checks how a table keeps, finds and converts its values. The first test fills a large table,
 * thins it and walks what is left. The next two read fixed tables through GetValue, which throws
 * when a value does not fit the type asked for, and TryGetValue, which comes back empty instead.
 * The last test turns lists into typed vectors or one line of text.
 */
#include "core/json/JsonValue.h"

#include "tests/support/GameTest.h"

namespace game
{
// The gaps keep place and value apart: 1 is the place of MEDIUM, counted from 0, but the value of
// SMALL.
enum class eSize
{
    SMALL = 1,
    MEDIUM = 5,
    LARGE = 9,
};

TEST(HashtableTest, KeepsItsOrderAtAnySize)
{
    Hashtable table;
    // 7 and 1000 share no factor, so the 1000 keys all differ and come scattered: "0", "7", "14"
    // and so on.
    for (int i = 0; i < 1000; ++i)
        table[std::to_string(i * 7 % 1000)] = i;
    for (int i = 0; i < 1000; i += 2)
        EXPECT_TRUE(table.Remove(std::to_string(i * 7 % 1000)));
    EXPECT_FALSE(table.Remove("0"));
    ASSERT_EQ(table.size(), 500u);
    int next = 1;
    for (const auto& [key, value] : table)
    {
        EXPECT_EQ(value, JsonValue(next));
        // Compared by address: after 500 removals a lookup must still lead to the very entry that
        // is being walked.
        EXPECT_EQ(table.Find(key), &value);
        next += 2;
    }
    // Order counts in a walk but not in a comparison.
    EXPECT_EQ((Hashtable{{"a", 1}, {"b", 2}}), (Hashtable{{"b", 2}, {"a", 1}}));
    EXPECT_NE((Hashtable{{"a", 1}, {"b", 2}}), (Hashtable{{"a", 1}, {"c", 2}}));
}

TEST(HashtableTest, ConvertsWhatMakesSense)
{
    const Hashtable table{{"half", 2.5},
                          {"next", 3.5},
                          {"digits", " -12 "},
                          {"thousands", "1,250.5"},
                          {"empty", ""},
                          {"word", "track"},
                          {"yes", " TRUE"},
                          {"zero", 0},
                          {"true", true},
                          {"null", nullptr},
                          {"huge", 3e9},
                          {"list", ArrayList{}},
                          {"table", Hashtable{{"x", 1}}}};
    // A half goes to the even neighbour: 2.5 becomes 2, and 3.5 becomes 4.
    EXPECT_EQ(table.GetValue("half", 0), 2);
    EXPECT_EQ(table.GetValue("next", 0), 4);
    EXPECT_EQ(table.GetValue("digits", 0), -12);
    EXPECT_EQ(table.GetValue("thousands", 0.0f), 1250.5f);
    EXPECT_EQ(table.GetValue("empty", 7), 7);
    EXPECT_EQ(table.GetValue("missing", 7), 7);
    // 3e9 is above 2147483647, the highest 32-bit int, so it can be read as a long but is refused
    // as an int below.
    EXPECT_EQ(table.GetValue("huge", 0L), 3000000000);
    EXPECT_TRUE(table.GetValue("yes", false));
    EXPECT_FALSE(table.GetValue("zero", true));
    EXPECT_EQ(table.GetValue("word", ""), "track");
    EXPECT_EQ(table.GetValue("null", "none"), "none");
    EXPECT_EQ(table.GetTable("table")->GetValue("x", 0), 1);
    EXPECT_FALSE(table.GetTable("missing"));
    EXPECT_FALSE(table.GetList("null"));

    // "half text" is no key of the table: a missing key and a failed conversion give the same
    // answer here.
    for (const char* const key : {"word", "null", "huge", "list", "half text"})
        EXPECT_FALSE(table.TryGetValue<int>(key)) << key;
    EXPECT_THROW(table.GetValue("word", 0), std::invalid_argument);
    EXPECT_THROW(table.GetValue("null", 0), std::invalid_argument);
    EXPECT_THROW(table.GetValue("word", false), std::invalid_argument);
    EXPECT_THROW(table.GetValue("half", ""), std::invalid_argument);
    EXPECT_THROW(table.GetTable("list"), std::invalid_argument);
    EXPECT_EQ(table.TryGetValue<std::string>("half"), "2.5");
    EXPECT_EQ(table.TryGetValue<std::string>("true"), "True");
}

TEST(HashtableTest, EnumerationsAreNamedOrCounted)
{
    const Hashtable table{{"name", "MEDIUM"}, {"case", "medium"}, {"place", 1}, {"number", "9"}, {"beyond", 3}, {"below", -1}};
    EXPECT_EQ(table.GetValue("name", eSize::SMALL), eSize::MEDIUM);
    EXPECT_EQ(table.GetValue("case", eSize::SMALL), eSize::SMALL);
    // A number is taken as a place, so 1 is MEDIUM, while digits in a text are taken as a value,
    // so "9" is LARGE. Place 3 lies behind the last one, 2, and throws.
    EXPECT_EQ(table.GetValue("place", eSize::SMALL), eSize::MEDIUM);
    EXPECT_EQ(table.GetValue("number", eSize::SMALL), eSize::LARGE);
    EXPECT_THROW(table.GetValue("beyond", eSize::SMALL), std::invalid_argument);
    EXPECT_FALSE(table.TryGetValue<eSize>("below"));
}

TEST(ArrayListTest, BecomesATypedListOrOneLine)
{
    // Null becomes an empty text, but a number among texts is refused, not converted.
    EXPECT_EQ(ToList<std::string>({"a", nullptr}), (std::vector<std::string>{"a", ""}));
    EXPECT_EQ(ToList<int>({1, 2}), (std::vector{1, 2}));
    EXPECT_THROW(ToList<std::string>({"a", 1}), std::invalid_argument);
    EXPECT_EQ(ToCSV({}), "");
    EXPECT_EQ(ToCSV({1.5, "b", true}), "1.5,b,True");
}
}
