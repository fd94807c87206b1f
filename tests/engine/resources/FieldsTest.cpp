/*
 * Checks how templates fill the fields of Album, how mistakes are worded, how calls are bound and
 * how enum members are named. The template tests write text into the test's own folder, load it
 * and compare the result with what the text says. Copies made by Instantiate are checked as well,
 * since references inside the copied tree must point into the copy. The enum test needs no
 * resources and runs without the fixture.
 */
#include "tests/engine/resources/Album.h"
#include "tests/engine/resources/ResourceTest.h"

namespace game
{
using FieldsTest = ResourceTest;

TEST_F(FieldsTest, EveryKindOfValueIsRead)
{
    // The root holds one Album, and its child Frame holds two more, so paths that begin with a dot
    // have something to find. Names such as "Sounds/Pop" and "Trains/Wheel" are not written here
    // and must come from resources that exist already.
    const auto album = LoadText(R"({
      "components": [ { "type": "Album",
        "m_IsOpen": true, "m_Pages": -7, "m_Small": 255, "m_Price": 0.1, "m_Title": "Züge", "m_Subtitle": "", "m_Size": [3, 4],
        "m_Border": [1, 2, 3, 4], "m_Turn": [0, 90, 0], "m_Window": [1, 2, 3, 4], "m_Colour": [1, 0.5, 0], "m_Ink": "FF800040",
        "m_Sky": [[0, "000000"], [1, [1, 1, 1, 0]]], "m_Season": "SUMMER", "m_Seasons": ["WINTER", 5, ["SUMMER", "ANY"]],
        "m_Layers": ["UI", "Terrain"], "m_Marks": [true, false], "m_Range": [4, 9],
        "m_Pictures": { "first": { "m_Name": "Bridge", "m_Frame": "./Frame" } },
        "m_Songs": { "WINTER": "Sounds/Pop" }, "m_Rows": { "7": [0.5, 1] },
        "m_List": [ { "m_Frame": "." }, { "m_Name": "b" } ],
        "m_Next": "./Frame:Album[1]", "m_Song": "Sounds/Pop", "m_Held": "Sounds/Pop", "m_Template": "Trains/Wheel" } ],
      "children": [ { "name": "Frame", "components": [ { "type": "Album" }, { "type": "Album", "m_Pages": 2, "m_Layers": ["-UI", "-GUI"] } ] } ] })")
                           ->Get<Album>();
    const auto frame = album->Owner()->Child(0);
    EXPECT_TRUE(album->m_IsOpen);
    EXPECT_EQ(album->m_Pages, -7);
    EXPECT_EQ(album->m_Small, 255);
    EXPECT_EQ(album->m_Price, 0.1);
    EXPECT_EQ(album->m_Title, "Züge");
    EXPECT_EQ(album->m_Subtitle, "") << "an empty text is not none";
    EXPECT_EQ(album->m_Size, (Vector2{3, 4}));
    EXPECT_EQ(album->m_Border.w, 4);
    // Three numbers in the file are angles in degrees, although the field is a quaternion.
    EXPECT_EQ(album->m_Turn.ToAngles(), (Vector3{0, 90, 0}));
    EXPECT_EQ(album->m_Window, (Rect{1, 2, 3, 4}));
    EXPECT_EQ(album->m_Colour, Colour(1, 0.5f, 0));
    // The pairs of hex digits are red, green, blue and alpha: FF is 255, 80 is 128, 00 is 0 and 40
    // is 64.
    EXPECT_EQ(album->m_Ink, (Colour32{255, 128, 0, 64}));
    // The first key is opaque black, the second white with alpha 0. Halfway, colour goes from 0 to
    // 0.5 and alpha falls from 1 to 0.5.
    EXPECT_EQ(album->m_Sky.At(0.5f), Colour(0.5f, 0.5f, 0.5f, 0.5f));
    EXPECT_EQ(album->m_Season, eSeason::SUMMER);
    // One entry may be a name, a number or a list of names. The list joins its members' bits:
    // SUMMER is 5 and ANY is 1048576, which gives 1048581, a value without a name of its own.
    EXPECT_EQ(album->m_Seasons, (std::vector{eSeason::WINTER, eSeason::SUMMER, eSeason((1 << 20) + 5)}));
    EXPECT_EQ(album->m_Layers, LayerMask({5, 14}));
    EXPECT_EQ(album->m_Marks, (std::vector{true, false}));
    EXPECT_EQ(album->m_Range, (std::array{4, 9}));
    EXPECT_EQ(album->m_Pictures["first"].m_Frame, frame);
    EXPECT_EQ(album->m_Pictures["first"].m_Length, 6) << "computed after reading";
    EXPECT_EQ(album->m_Songs[eSeason::WINTER], Load<Sound>("Sounds/Pop"));
    EXPECT_EQ(album->m_Rows[7], (std::vector{0.5f, 1.0f}));
    EXPECT_EQ(album->m_List.at(0).m_Frame, album->Owner());
    // The index in "Album[1]" counts from 0, so this is Frame's second Album, the one with 2
    // pages.
    EXPECT_EQ(album->m_Next->m_Pages, 2);
    // A minus takes a layer away from the full set, so a list of nothing but minus entries means
    // all layers except those.
    EXPECT_EQ(album->m_Next->m_Layers, ~LayerMask({5, 6}));
    EXPECT_EQ(album->m_Held->Name(), "Pop");
    EXPECT_EQ(album->m_Template->Child(0)->Name(), "Hub");
    // The hook runs once for the whole component, not once per field.
    EXPECT_EQ(album->m_FieldsSetCount, 1);

    const auto copy = Instantiate(album);
    EXPECT_EQ(copy->m_FieldsSetCount, 1);
    // References to objects within the template have to follow the copy. If they still led to the
    // original, changing a copy would change the template all others are made from.
    const auto copiedFrame = copy->Owner()->Child(0);
    EXPECT_EQ(copy->m_Pictures["first"].m_Frame, copiedFrame);
    EXPECT_EQ(copy->m_List[0].m_Frame, copy->Owner());
    EXPECT_EQ(copy->m_Next->Owner(), copiedFrame);
    EXPECT_EQ(copy->m_Template, album->m_Template) << "other templates are shared";
    copy->m_Seasons.clear();
    EXPECT_EQ(album->m_Seasons.size(), 3u) << "lists are a copy's own";
}

TEST_F(FieldsTest, MistakesNameThePlaceAndTheRightWord)
{
    // Each case puts one faulty field into an otherwise plain Album. The complaint is what follows
    // the file name and "Text > ", and it gives the field, the index in a list where there is one,
    // and often the nearest valid word.
    const struct
    {
        std::string_view m_Field, m_Complaint;
    } cases[] = {
        {R"("m_Pagse": 1)", R"(Album: there is no field "m_Pagse"; did you mean "m_Pages"?)"},
        {R"("m_Pages": 1.5)", "Album.m_Pages: expected a whole number, found 1.5"},
        {R"("m_Pages": 1e10)", "Album.m_Pages: expected a whole number, found 10000000000.0"},
        {R"("m_Small": -1)", "Album.m_Small: expected a whole number, found -1"},
        {R"("m_Size": [1, 2, 3])", "Album.m_Size: expected [x, y], found [1,2,3]"},
        {R"("m_Colour": "red")", R"(Album.m_Colour: expected a colour such as "FFC93C", found "red")"},
        {R"("m_Season": "SUMER")", R"(Album.m_Season: there is no value "SUMER"; did you mean "SUMMER"?)"},
        {R"("m_Songs": { "WINTR": null })", R"(Album.m_Songs: there is no value "WINTR"; did you mean "WINTER"?)"},
        {R"("m_Rows": { "x": [] })", R"(Album.m_Rows: expected a number instead of "x")"},
        {R"("m_Layers": ["UIs"])", R"(Album.m_Layers[0]: there is no layer "UIs")"},
        {R"("m_List": [ {}, { "m_Nam": "" } ])", R"(Album.m_List[1]: there is no field "m_Nam"; did you mean "m_Name"?)"},
        {R"("m_Next": "./Fram")", R"(Album.m_Next: there is no object "Fram"; did you mean "Frame"? (looked below "Text"))"},
        {R"("m_Next": "./Frame")", R"(Album.m_Next: "./Frame" has no Album)"},
        {R"("m_Next": "../Frame")", R"(Album.m_Next: there is no object ".."; did you mean "Frame"? (looked below "Text"))"},
        {R"("m_Song": "Sounds/Plop")",
         R"(Album.m_Song: there is no resource "Sounds/Plop"; did you mean "Sounds/Pop"? Paths within the file begin with . or /)"},
        {R"("m_Song": "Trains/Wheel")", R"(Album.m_Song: "Trains/Wheel" has no Sound)"},
        {R"("m_Opened": ".:Album.Opne")", R"(Album.m_Opened: there is no function that fits "Opne"; did you mean "Open"?)"},
        {R"("m_Opened": ".:Album.OnSwiped")", R"(Album.m_Opened: there is no function that fits "OnSwiped"; did you mean "Open"?)"},
    };
    // All files are written before the first is loaded, hence two loops. The child Frame gives the
    // faulty paths a name to be compared with.
    for (std::size_t i = 0; i < std::size(cases); ++i)
        Write("Wrong" + std::to_string(i) + ".template", R"({ "name": "Text", "components": [ { "type": "Album", )" +
                                                             std::string(cases[i].m_Field) +
                                                             R"( } ], "children": [ { "name": "Frame" } ] })");
    for (std::size_t i = 0; i < std::size(cases); ++i)
    {
        const std::string name = "Wrong" + std::to_string(i);
        // 3 is the default in the class. The cases with 1.5 and 1e10 show that a refused number is
        // neither rounded nor cut to fit.
        EXPECT_EQ(Load<Album>(name)->m_Pages, 3) << "the value stays what it was";
        // Taking the complaints empties the log, so each file must account for exactly one line of
        // its own.
        EXPECT_EQ(TakeComplaints(), name + ".template: Text > " + std::string(cases[i].m_Complaint) + "\n");
    }
}

TEST_F(FieldsTest, TemplatesBindFunctions)
{
    // A field for calls takes one target or a list of them. Here m_Opened reaches both Albums,
    // while m_Swiped reaches only the child's.
    const auto original = LoadText(R"({ "components": [
        { "type": "Album", "m_Opened": ["./Other:Album.Open", ".:Album.Open"], "m_Swiped": "./Other:Album.OnSwiped" } ],
      "children": [ { "name": "Other", "components": [ { "type": "Album" } ] } ] })");
    const auto album = Instantiate(original)->Get<Album>(), other = album->Owner()->Child(0)->Get<Album>();
    album->m_Opened.Raise();
    album->m_Swiped.Raise({3, 4});
    EXPECT_EQ(album->m_OpenCount, 1);
    EXPECT_EQ(other->m_OpenCount, 1);
    EXPECT_EQ(other->m_Way, (Vector2{3, 4}));
    EXPECT_EQ(original->Get<Album>()->m_OpenCount, 0) << "a copy calls within itself";
    // The list in m_Opened still names the destroyed Album. Raising it again must skip that target
    // and still reach the one that is left, so the count goes from 1 to 2.
    DestroyNow(other->Owner());
    album->m_Opened.Raise();
    EXPECT_EQ(album->m_OpenCount, 2);

    album->Owner()->Send("SetTitle", "Summer");
    // OnSwiped takes a Vector2, so this text doesn't fit it; the test goes on to the next message
    // regardless.
    album->Owner()->Send("OnSwiped", "Summer");
    album->Owner()->Send("Open", "Summer");
    EXPECT_EQ(album->m_Title, "Summer");
    EXPECT_EQ(album->m_OpenCount, 3) << "it takes no text, and is called all the same";
}

TEST(EnumTest, MembersHaveNames)
{
    EXPECT_EQ(AllMembers<eSeason>(), (std::vector{eSeason::NONE, eSeason::WINTER, eSeason::SUMMER, eSeason::ANY}));
    EXPECT_EQ(NameOf(eSeason::SUMMER), "SUMMER");
    // 3 lies between WINTER and SUMMER and belongs to no member, so the name is empty. Looking up
    // an empty name gives nothing in return.
    EXPECT_EQ(NameOf(eSeason(3)), "");
    EXPECT_EQ(MemberNamed<eSeason>("ANY"), eSeason::ANY);
    // Case matters unless the second argument is true.
    EXPECT_EQ(MemberNamed<eSeason>("any"), std::nullopt);
    EXPECT_EQ(MemberNamed<eSeason>("any", true), eSeason::ANY);
    EXPECT_EQ(MemberNamed<eSeason>(""), std::nullopt);
}
}
