/*
 * Checks the reader and writer of JSON against each other. The reader is lenient: it makes what it
 * can of a damaged text, and its last error index and isValidJson tell how that went. The writer
 * is checked for exact text, as numbers, escapes, key order and layout all show there. Many cases
 * go both ways, so that what was written must read back equal.
 */
#include "core/json/PemboJson.h"

#include "tests/support/GameTest.h"

namespace game
{
class PemboJsonTest : public GameTest
{
protected:
    // What a text decodes to, written again.
    static std::string Again(std::string_view json) { return PemboJson::jsonEncode(PemboJson::jsonDecode(json)); }
};

TEST_F(PemboJsonTest, ReadsAndForgives)
{
    struct sCase
    {
        std::string m_Json, m_Value;
        // Kept apart from the index, because they can disagree: an unclosed "{" is not valid, yet
        // leaves the index at -1.
        bool m_IsValid = true;
        int m_ErrorIndex = -1;
    };
    const sCase cases[] = {
        {R"( {"a": [1, true, null, "x"], "b": {}} )", R"({"a":[1, true, null, "x"], "b":{}})"},
        {"[1 2 3]", "[1, 2, 3]"},
        {"[,1,,2,]", "[1, 2]"},
        {R"({"a":1 "b":2,})", R"({"a":1, "b":2})"},
        {R"({"k":1,"k":2})", R"({"k":2})"},
        {"truex", "true"},
        {"nullx", "null"},
        {"[1]]}", "[1]"},
        {"1e3", "1000"},
        {"[-0.5 5- -.5 7 1.]", "[-0.5, -5, -0.5, 7, 1]"},
        {"1e-999", "0"},
        {R"("a\qb\/")", R"("ab/")"},
        {R"("\u00e9\uD83D\uDE82\ud83d")", R"("\u00e9\ud83d\ude82\ufffd")"},
        {R"("\u 41 ")", R"("A")"},
        // Broken parts are null, and reading goes on behind them.
        {R"({"a":{"b"},"c":1})", R"({"a":null, "c":1})", false},
        {R"({"a":[1,},"c":1})", R"({"a":null})", false},
        {R"(["\u12)", "null", false},
        {"{", "null", false},
        {R"("x)", "null", false},
        {R"("x\)", "null", false},
        // Nothing is read at all.
        {"", "null", false, 0},
        {"]", "null", false, 0},
        {"tru", "null", false, 0},
        {"\xEF\xBB\xBF{}", "null", false, 0},
        {"NaN", "null", false, 0},
        {R"({"saved":"\u12x4"})", "null", false, 12},
        {"[1, -]", "null", false, 4},
        {"1e999", "null", false, 0},
    };
    for (const sCase& one : cases)
    {
        EXPECT_EQ(Again(one.m_Json), one.m_Value) << one.m_Json;
        // Belongs to the decoding just done by Again, so it is read before anything else is
        // decoded.
        EXPECT_EQ(PemboJson::getLastErrorIndex(), one.m_ErrorIndex) << one.m_Json;
        EXPECT_EQ(PemboJson::isValidJson(one.m_Json), one.m_IsValid) << one.m_Json;
    }
    PemboJson::jsonDecode("a text that holds no value");
    // The snippet is 16 characters long and so breaks off inside "holds".
    EXPECT_EQ(PemboJson::getLastErrorSnippet(), "a text that hold");
}

TEST_F(PemboJsonTest, EndlessNestingIsRefused)
{
    // A million levels, of lists and then of tables, must end in an error and not in an exhausted
    // stack.
    for (const char* const begin : {"[", "{\"a\":"})
    {
        std::string json;
        for (int i = 0; i < 1000000; ++i)
            json += begin;
        EXPECT_TRUE(PemboJson::jsonDecode(json).IsNull());
        EXPECT_FALSE(PemboJson::lastDecodeSuccessful());
    }
    // The limit must leave room for 400 levels.
    EXPECT_TRUE(PemboJson::isValidJson(std::string(400, '[') + std::string(400, ']')));
}

TEST_F(PemboJsonTest, WritesNumbersThatReadBackEqual)
{
    // 0.1 gets by with one digit, but 1.0 / 3 needs 17 to read back as the same double. 0.1f is
    // widened first, which brings out the rounding of the float. Small and large numbers change to
    // an exponent, as 0.00001 does but 0.0001 does not.
    const std::pair<double, const char*> cases[] = {
        {3, "3"},
        {-2.5, "-2.5"},
        {0.1, "0.1"},
        {1.0 / 3, "0.33333333333333331"},
        {0.1 + 0.2, "0.30000000000000004"},
        {123456789012345, "123456789012345"},
        {1e15, "1E+15"},
        {0.0001, "0.0001"},
        {0.00001, "1E-05"},
        {9007199254740992, "9007199254740992"},
        {0.1f, "0.10000000149011612"},
        {1e-300, "1E-300"},
    };
    for (const auto& [number, text] : cases)
    {
        EXPECT_EQ(PemboJson::jsonEncode(number), text);
        EXPECT_EQ(PemboJson::jsonDecode(text), JsonValue(number));
    }
    // JSON has no form for these two, so each is written as 0 and logged.
    EXPECT_EQ(PemboJson::jsonEncode(ArrayList{NAN, -INFINITY}), "[0, 0]");
    EXPECT_EQ(TakeLogged().size(), 2u);
}

TEST_F(PemboJsonTest, WritesWhatTheGameKeeps)
{
    enum class eGate
    {
        OPEN,
        CLOSED,
    };
    const std::string text = "\t/é🚂\"\\\x01";
    // What lies outside ASCII is escaped; the engine, above U+FFFF, takes a pair of escapes. The
    // slash stays as it is.
    EXPECT_EQ(PemboJson::jsonEncode(text), R"("\t/\u00e9\ud83d\ude82\"\\\u0001")");
    EXPECT_EQ(PemboJson::jsonDecode(PemboJson::jsonEncode(text)), JsonValue(text));
    // C3 opens a sequence of two bytes, but "(" cannot continue it. Only the broken byte is
    // replaced, and "(" is kept.
    EXPECT_EQ(PemboJson::jsonEncode("\xC3(\xFF"), R"("\ufffd(\ufffd")");

    EXPECT_EQ(PemboJson::jsonEncode(std::map<std::string, std::string>{{"a", "1"}}), R"({"a":"1"})");
    // Pairs keep their order, b before a; they are not sorted as in a map.
    EXPECT_EQ(PemboJson::jsonEncode(std::vector<std::pair<std::string, int>>{{"b", 1}, {"a", 2}}), R"({"b":1, "a":2})");
    EXPECT_EQ(PemboJson::jsonEncode(std::vector<std::string>{"x", "y"}), R"(["x", "y"])");
    // An enumerator is written as its number, here 1, and a character as a text.
    EXPECT_EQ(PemboJson::jsonEncode(ArrayList{eGate::CLOSED, 'c', true, nullptr, ArrayList{}}), R"([1, "c", true, null, []])");
    // The flag sorts the keys, those of inner tables too.
    EXPECT_EQ(PemboJson::toJson(Hashtable{{"b", 1}, {"a", Hashtable{{"d", 1}, {"c", 2}}}}, true), R"({"a":{"c":2, "d":1}, "b":1})");
}

TEST_F(PemboJsonTest, LaysItsTextOut)
{
    // The text in the list holds a brace, a colon, a comma and a quote behind a backslash, none of
    // which may be taken for structure.
    const Hashtable table{{"a", 1}, {"b", ArrayList{1, "{x: \\\", y}"}}, {"c", Hashtable()}};
    const std::string text = PemboJson::jsonEncode(table, true);
    // The empty table gets a line with nothing but its indentation. Those 8 blanks are part of the
    // expected text and must not be trimmed.
    EXPECT_EQ(text, R"({
    "a": 1,
    "b": [
        1,
        "{x: \\\", y}"
    ],
    "c": {
        
    }
})");
    // The layout must not change the content, blanks inside texts included.
    EXPECT_EQ(PemboJson::jsonDecode(text), JsonValue(table));
}
}
