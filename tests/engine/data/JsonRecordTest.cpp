/*
 * Turns C++ records into JSON and back by way of the members listed in ENGINE_RECORD. FromJson
 * starts from a record's default values and overwrites what the text provides; ToJson writes the
 * members in their listed order. PACK gives a value to each member of sPack and has to come back
 * character for character. Bad input ends in a JsonError that tells the place.
 */
#include "engine/data/JsonRecord.h"

#include <gtest/gtest.h>

#include <map>

namespace engine
{
namespace
{
enum class ePack
{
    NONE,
    FARM,
    HARBOUR,
};

// Holds a list of its own kind, so a text can nest as deeply as it likes; the test of depth below
// builds on that.
struct sItem
{
    std::string Name;
    float Price = 1;
    std::vector<sItem> Parts;

    ENGINE_RECORD(Name, Price, Parts)
};

// The first four defaults differ from the values in PACK, so a member that was not read would
// show.
struct sPack
{
    int Version = 7;
    std::int64_t Installed = 0;
    bool IsFree = true;
    ePack Kind = ePack::NONE;
    std::vector<sItem> Items;
    std::map<std::string, std::map<std::string, std::string>> Texts;
    // Pairs in a vector keep the order of the text, z before a, which a map would sort.
    std::vector<std::pair<std::string, int>> Order;
    std::vector<std::uint8_t> Picture;
    std::optional<std::string> Note;
    Value Extra;

    ENGINE_RECORD(Version, Installed, IsFree, Kind, Items, Texts, Order, Picture, Note, Extra)
};

constexpr const char* PACK = R"({
    "Version": 3,
    "Installed": 9007199254740993,
    "IsFree": false,
    "Kind": 2,
    "Items": [
        {
            "Name": "Crane \"big\"\n",
            "Price": 0.1,
            "Parts": [
                {
                    "Name": "",
                    "Price": 2,
                    "Parts": []
                }
            ]
        }
    ],
    "Texts": {
        "de": {
            "Farm": "Höfe"
        }
    },
    "Order": {
        "z": 1,
        "a": 2
    },
    "Picture": "AAH/",
    "Note": null,
    "Extra": "5"
})";

std::string FailureOf(const char* text)
{
    try
    {
        FromJson<sPack>(text);
    }
    catch (const JsonError& error)
    {
        return error.what();
    }
    return "";
}
}

TEST(JsonRecordTest, ARecordKeepsItsText)
{
    const sPack pack = FromJson<sPack>(PACK);
    // This is 2^53 + 1, the first whole number a double cannot hold, so reading it by way of a
    // double would change it.
    EXPECT_EQ(pack.Installed, 9007199254740993);
    EXPECT_EQ(pack.Kind, ePack::HARBOUR);
    EXPECT_EQ(pack.Items.at(0).Parts.at(0).Price, 2);
    EXPECT_EQ(pack.Order.at(0).first, "z");
    EXPECT_EQ(pack.Picture, (std::vector<std::uint8_t>{0, 1, 255}));
    // The quotes matter: read as a number, the 5 would be written back without them.
    EXPECT_EQ(pack.Extra.Get<std::string>(), "5");
    EXPECT_EQ(ToJson(pack), PACK);
    EXPECT_EQ(ToJson(FromJson<sItem>("{}"), 0), R"({"Name":"","Price":1,"Parts":[]})");
}

TEST(JsonRecordTest, WhatIsMissingOrUnknownDoesNoHarm)
{
    // Unknown keys are skipped with all they contain, an enum may be given by name or number, and
    // null leaves the default in place.
    const sPack pack =
        FromJson<sPack>(R"({"unknown": [1, {}], "VERSION": "4", "Kind": "harbour", "IsFree": null, "Items": null, "Extra": 1.5})");
    EXPECT_EQ(pack.Version, 4) << "in another letter case, and as text";
    EXPECT_EQ(pack.Kind, ePack::HARBOUR);
    EXPECT_TRUE(pack.IsFree);
    EXPECT_EQ(pack.Extra.Get<double>(), 1.5);
    EXPECT_EQ(FromJson<std::vector<int>>("[1, 2]"), (std::vector{1, 2}));
}

TEST(JsonRecordTest, MistakesAreNamedWithTheirPlace)
{
    // List places count from 0, so Items[1] is the second one. A fault in the outermost value has
    // no path, and its message starts with the value itself.
    for (const auto& [text, message] : std::vector<std::pair<const char*, std::string>>{
             {R"({"Items": [{}, {"Price": "dear"}]})", R"(Items[1].Price: "dear" is no number)"},
             {R"({"Version": 3000000000})", "Version: 3000000000 is not between -2147483648 and 2147483647"},
             {R"({"Version": 1e300})", "Version: 1e+300 is too large"},
             {R"({"Kind": "FOREST"})", R"(Kind: "FOREST" is not among the possible names)"},
             {R"({"Texts": [1]})", "Texts[0]: 1 has no members"},
             {R"({"Items": {}})", "Items: {} is no list"},
             {R"({"Picture": "?"})", R"(Picture: "?" is no Base64)"},
             {R"({"Extra": {}})", "Extra: {} is no number, text or truth value"},
             {"5", "5 is no table"},
         })
        EXPECT_EQ(FailureOf(text), message);
    // A fault in the syntax is placed by its line instead of by a path.
    EXPECT_TRUE(FailureOf("{\n\"Version\": }").starts_with("line 2: ")) << FailureOf("{\n\"Version\": }");

    EXPECT_NE(FailureOf(R"({"Version": 1e999})"), "");

    // A reader that calls itself for each level without a limit would run out of stack here and
    // crash.
    std::string deep;
    for (int i = 0; i < 100000; ++i)
        deep += R"({"Parts":[)";
    EXPECT_THROW(FromJson<sItem>(deep), JsonError);
    for (int i = 0; i < 100000; ++i)
        deep += "]}";
    // The text is now complete and well formed, so its depth alone has to be the reason for
    // refusing it.
    EXPECT_THROW(FromJson<sItem>(deep), JsonError);
    EXPECT_THROW(FromJson<int>(deep), JsonError) << "no number, but what then is it?";
}
}
