/*
 * Reads, compares, changes and writes JSON documents, and turns records into text and back. Most
 * cases parse a short literal with Document, act on it and compare the values or the encoded text.
 * Packaged documents are found by a key, others by a path in the data folder. A value of the wrong
 * kind throws when it is read, but is only logged when it is set by path.
 */
#include "core/json/JSONFile.h"

#include "core/json/JsonConvert.h"
#include "core/json/PemboJson.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "tests/support/GameTest.h"

namespace game
{
struct sOffer
{
    std::string Name;
    std::vector<int> Prices;
    ENGINE_RECORD(Name, Prices)
};

class JSONFileTest : public GameTest
{
protected:
    static JSONFile Document(std::string_view json)
    {
        JSONFile document;
        document.ParseFromString(json);
        return document;
    }
};

TEST_F(JSONFileTest, PackagedDocumentsAreFoundByKey)
{
    // The file for the platform is preferred, and the plain name is used on request. Without any
    // such file the result is empty.
    EXPECT_EQ(JSONFile::DefaultPathWithKey("TestAds"), "Configs/TestAds_GooglePlay");
    EXPECT_EQ(JSONFile::DefaultPathWithKey("TestAds", false), "Configs/TestAds");
    EXPECT_FALSE(JSONFile::DefaultPathWithKey("TestNothing"));

    JSONFile document;
    document.Initialize("Configs/TestAds_GooglePlay");
    // The key is the file name up to the underscore, just as Layout_1 gives Layout further down.
    EXPECT_EQ(document.FileKey(), "TestAds");
    EXPECT_EQ(document.GetStringValue("Store"), "Google Play");
    document.Initialize("Configs/TestNothing");
    EXPECT_EQ(document.GetAllKeys(), std::vector<std::string>{"Store"}) << "nothing changes when there is none";
}

TEST_F(JSONFileTest, MembersAreOfTheirKindOrAbsent)
{
    const JSONFile document = Document(R"({"a": 2.9, "b": -2.9, "huge": 1e300, "none": null, "text": "5", "yes": true})");
    // Fractions are cut towards zero, and numbers too large for an int are held at its limit.
    EXPECT_EQ(document.GetIntValue("a"), 2);
    EXPECT_EQ(document.GetIntValue("b"), -2);
    EXPECT_EQ(document.GetIntValue("huge"), INT_MAX);
    EXPECT_EQ(document.GetFloatValue("a"), 2.9f);
    EXPECT_EQ(document.GetIntValue("missing", 7), 7);
    // A null counts as present, so the default is not used. For a number the same null is an
    // error.
    EXPECT_EQ(document.GetStringValue("none", "default"), "");
    EXPECT_TRUE(document.GetBoolValue("yes"));
    EXPECT_THROW(document.GetIntValue("text"), std::invalid_argument);
    EXPECT_THROW(document.GetStringValue("a"), std::invalid_argument);
    EXPECT_THROW(document.GetDoubleValue("none"), std::invalid_argument);
}

TEST_F(JSONFileTest, CharacterReferencesAreDecodedFirst)
{
    const std::pair<const char*, const char*> cases[] = {
        {"&#233;&#xe9;&#x41;&#128642;", "ééA🚂"},
        {"&#55357;&#56962;&#xD83D;&#xDE82;&#55357;&#65;", "🚂🚂\uFFFDA"},
        {"a&#34;, &#34;b&#34;:&#34;", "a"},
        {"&#; &#x; &# &#12 &amp; &#xFFFFFFFFF; &#1114112;", nullptr},
        {"&#", nullptr},
    };
    for (const auto& [text, decoded] : cases)
        EXPECT_EQ(Document("{\"text\": \"" + std::string(text) + "\"}").GetStringValue("text"), decoded ? decoded : text);
}

TEST_F(JSONFileTest, HashesDoNotCountWhenDocumentsAreCompared)
{
    const std::string text = R"({"a": {":hash": "1", "b": [1, null, {}]}, "c": 2})";
    const JSONFile document = Document(text);
    JSONFile copy = document;
    copy.Values()[JSONFile::HASH_KEY] = "new";
    copy.Values().Find("a")->As<Hashtable>()->Remove(JSONFile::HASH_KEY);
    EXPECT_TRUE(document.IsEqualByValue(copy));
    EXPECT_TRUE(copy.IsEqualByValue(document));
    EXPECT_EQ(copy.GetHash(), "new");
    // A null turned into 0, a shorter list, a missing member and an extra one must each make a
    // difference.
    for (const char* const other : {R"({"a": {"b": [1, 0, {}]}, "c": 2})", R"({"a": {"b": [1, null]}, "c": 2})",
                                    R"({"a": {"b": [1, null, {}]}})", R"({"a": {"b": [1, null, {}]}, "c": 2, "d": 1})"})
        EXPECT_FALSE(document.IsEqualByValue(Document(other))) << other;
}

TEST_F(JSONFileTest, ValuesAreReplacedWhereTheyStand)
{
    JSONFile document =
        Document(R"({"a": [{"b": 1}, 7, {"b": 2}, {"c": 3}], "n": [1, 2], "t": {"on": false, "s": "x", "none": null}, "x.y": 1})");
    // A path through a list reaches each table in it that has the member, so both b change while 7
    // and the table with c stay. New values take the kind of the old: "5" becomes a number and 2.5
    // a text. Missing members, indexes past the end, nulls and the empty path change nothing.
    const std::pair<const char*, JsonValue> changes[] = {
        {"a.b", "5"},  {"n[0]", 9},      {"n[7]", 9},   {"t.on", "true"},   {"t.s", 2.5},
        {"t.none", 1}, {"missing.b", 1}, {"a[3]", "q"}, {"a[3].c", "word"}, {"", 1},
    };
    for (const auto& [path, value] : changes)
        JSONFile::SetNestedValue(path, document.Values(), value);
    EXPECT_EQ(document.ToJson(), R"({"a":[{"b":5}, 7, {"b":5}, {"c":3}], "n":[9, 2], "t":{"on":true, "s":"2.5", "none":null}, "x.y":1})");
    EXPECT_EQ(TakeLogged().size(), 2u) << "a table, and a word for a number";

    // A text set in place of a list is split at its commas, even though the list held numbers.
    JSONFile::SetNestedValue("n", document.Values(), "a,b");
    EXPECT_EQ(*document.Values().GetList("n"), (ArrayList{"a", "b"}));
}

TEST_F(JSONFileTest, IsWrittenAndReadAgain)
{
    // Nothing here has created these folders, so writing must do it.
    const auto path = DataFolder() / "new/folder/Layout_1.json";
    const JSONFile document = Document(R"({"a": ["é", 1]})");
    document.WriteFile(path);
    JSONFile read;
    read.Initialize(path);
    EXPECT_EQ(read.FileKey(), "Layout");
    EXPECT_TRUE(read.IsEqualByValue(document));
    EXPECT_EQ(ReadFile(path), PemboJson::jsonEncode(document.Values(), true));
}

TEST_F(JSONFileTest, RecordsAreTextToo)
{
    const std::string json = JsonConvert::Serialize(sOffer{"CITY", {1, 2}});
    EXPECT_EQ(JsonConvert::Deserialize<sOffer>(json).Prices, (std::vector{1, 2}));
    // List elements get their index in brackets, the same form that SetNestedValue takes.
    const std::vector<std::pair<std::string, JsonValue>> flat{{"Name", "CITY"}, {"Prices[0]", 1}, {"Prices[1]", 2}};
    EXPECT_EQ(JsonConvert::FlattenJson(json), flat);
}
}
