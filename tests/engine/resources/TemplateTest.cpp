/*
 * Checks templates that contain or mention other templates: changes made to a nested one,
 * references in a circle, and files that are damaged or wrong. Each test writes its files first,
 * then loads them and looks at the resulting tree or at the complaints. Much depends on which file
 * a path belongs to, since "/" means the root of the file it is written in, even when that file is
 * nested in another.
 */
#include "tests/engine/resources/Album.h"
#include "tests/engine/resources/ResourceTest.h"

namespace game
{
using TemplateTest = ResourceTest;

TEST_F(TemplateTest, ANestedTemplateIsChangedWhereItStands)
{
    Write("Shelf.template", R"({
      "layer": 5, "angles": [0, 30, 0],
      "components": [ { "type": "Album", "m_Title": "Shelf", "m_Pages": 9, "m_Next": "./Board:Album" } ],
      "children": [ { "name": "Board", "components": [ { "type": "Album", "m_Template": "/" } ] }, { "name": "Foot" } ] })");
    // The first shelf is changed in two ways. "components" and "children" beside "template" add to
    // it, while "override" reaches into what Shelf.template brought along, with paths that start
    // at the shelf.
    const auto room = LoadText(R"({
      "children": [
        { "template": "Shelf", "position": [1, 0, 0],
          "components": [ { "type": "Album", "m_Title": "added", "m_Next": "/Second:Album" } ],
          "children": [ { "name": "Vase" } ],
          "override": {
            ".:Album": { "m_Title": "First", "m_Template": "./Vase" },
            "./Board": { "scale": [2, 2, 2], "children": [ { "name": "Nail" } ], "components": [ { "type": "Album", "m_Template": "./Nail" } ] },
            "./Foot": { "active": false } } },
        { "name": "Second", "template": "Shelf" } ] })");

    const auto first = room->Child("Shelf"), second = room->Child("Second");
    EXPECT_EQ(first->Layer(), 5);
    EXPECT_EQ(first->LocalAngles(), (Vector3{0, 30, 0}));
    // The shelf's own Album comes first and the added one second, so a search for the first Album
    // still finds the original.
    const auto albums = first->GetAll<Album>();
    ASSERT_EQ(albums.size(), 2u);
    EXPECT_EQ(albums[0]->m_Title, "First");
    EXPECT_EQ(albums[0]->m_Pages, 9);
    EXPECT_EQ(albums[0]->m_Template, first->Child("Vase"));
    EXPECT_EQ(albums[0]->m_Next->Owner(), first->Child("Board"));
    EXPECT_EQ(albums[0]->m_Next->m_Template, first) << "\"/\" is the root of the nested file";
    // This path stands in the room's file, so its "/" is the room and not the shelf.
    EXPECT_EQ(albums[1]->m_Next, second->Get<Album>());
    EXPECT_EQ(first->Child("Board")->GetAll<Album>().at(1)->m_Template, first->Child("Board/Nail"));
    EXPECT_FALSE(first->Child("Foot")->IsActiveSelf());

    // The same template is used again without overrides. Neither this shelf nor the loaded
    // template may show the changes made to the first.
    EXPECT_EQ(second->Get<Album>()->m_Title, "Shelf");
    EXPECT_EQ(second->ChildCount(), 2u);
    EXPECT_TRUE(second->Child("Foot")->IsActiveSelf());
    EXPECT_EQ(Load<Album>("Shelf")->m_Title, "Shelf");
}

// Whichever is loaded first.
TEST_F(TemplateTest, TemplatesMayReferToEachOther)
{
    // Depot contains a Loco, and Loco refers back to Depot, so loading either one asks for the
    // other before it is finished.
    Write("Depot.template", R"({ "components": [ { "type": "Album", "m_Title": "Depot" } ], "children": [ { "template": "Loco" } ] })");
    Write("Loco.template", R"({ "components": [ { "type": "Album", "m_Title": "Loco", "m_Template": "Depot", "m_Next": "Depot" } ] })");
    for (const auto& [first, second] : {std::pair{"Depot", "Loco"}, std::pair{"Loco", "Depot"}})
    {
        // Starting over forgets what was loaded. Without it the second round would get both
        // templates ready-made and would not test the other order.
        m_World.reset();
        StartAnew();
        Load<SceneObject>(first);
        const auto depot = Load<Album>("Depot"), loco = Load<Album>("Loco"), inside = depot->Owner()->Child(0)->Get<Album>();
        EXPECT_EQ(loco->m_Next, depot) << second;
        EXPECT_EQ(inside->m_Title, "Loco");
        // The Loco inside Depot must refer to the Depot that is loaded, not to a second one made
        // along the way.
        EXPECT_EQ(inside->m_Next, depot);
        EXPECT_EQ(inside->m_Template, depot->Owner());
    }
}

TEST_F(TemplateTest, WhatCannotBeReadIsReportedAndTheRestIsThere)
{
    // A contains B, which contains A. The inner A is left out with a complaint and the rest of A,
    // such as Last, is still built.
    Write("A.template", R"({ "name": "A", "children": [ { "template": "B" }, { "name": "Last" } ] })");
    Write("B.template", R"({ "name": "B", "children": [ { "template": "A" } ] })");
    // The text breaks off after 32 characters, so the parser gives up at column 33.
    Write("Cut.template", R"({ "name": "Cut", "children": [ {)");
    Write("Outer.template", R"({ "name": "Outer", "children": [ { "name": "Hole", "template": "Cut" }, { "template": "Cutt" } ] })");
    Write("Twice.template", R"({ "name": "Twice", "children": [ { "name": "x", "layer": 1, "layer": 2 } ] })");
    Write("Nameless.template", R"({ "components": [ { "type": "Album", "m_Pages": "" } ] })");
    Write("Number.template", "5");
    Write("Empty.template", "");
    // The length is passed because the text has a zero byte in it; measured as a C string it would
    // end after one byte.
    Write("Bytes.template", std::string_view("\xFF\x00\x80{", 4));
    Write("Kind.asset", R"({ "type": "Soundd" })");
    Write("None.asset", "{}");
    Write("Override.template", R"({ "name": "O", "template": "Trains/Wheel",
        "override": { "./Hubb": {}, "./Hub": { "name": "x" }, "./Hub:Car": {}, "Hub": {} } })");

    EXPECT_EQ(Load<SceneObject>("A")->Child("Last")->Name(), "Last");
    EXPECT_EQ(TakeComplaints(), "B.template: B.children[0].template: \"A\" would contain itself\n");

    // The child that should have been a Cut remains, without children.
    EXPECT_EQ(Load<SceneObject>("Outer")->Child("Hole")->ChildCount(), 0u);
    const std::string complaints = TakeComplaints();
    EXPECT_TRUE(complaints.starts_with("Cut.template: parse error at line 1, column 33:")) << complaints;
    EXPECT_TRUE(complaints.ends_with("did you mean \"Cut\"?\n")) << complaints;

    EXPECT_FALSE(Load<SceneObject>("Twice"));
    EXPECT_EQ(TakeComplaints(), "Twice.template: children: \"layer\" stands there twice\n");
    Load<SceneObject>("Nameless");
    // The file gives this object no name, so the place starts at the component instead of "Text >
    // " or the like.
    EXPECT_EQ(TakeComplaints(), "Nameless.template: Album.m_Pages: expected a whole number, found \"\"\n");
    // Valid JSON of the wrong shape still yields an object, named after the file.
    EXPECT_EQ(Load<SceneObject>("Number")->Name(), "Number");
    EXPECT_EQ(TakeComplaints(), "Number.template: expected { … }, found 5\n");
    for (const char* const name : {"Empty", "Bytes", "Cut"})
        EXPECT_FALSE(Load<SceneObject>(name)) << name;
    for (const char* const name : {"Kind", "None"})
        EXPECT_FALSE(Load<Asset>(name)) << name;
    // Five loads give four complaints, because Cut was already reported while Outer was loading.
    EXPECT_EQ(TakeLogged().size(), 4u);
    EXPECT_FALSE(Load<SceneObject>("Empty")) << "asked for again, it is still damaged, and says nothing";

    Load<SceneObject>("Override");
    // Four wrong overrides give four complaints. A fifth would mean that asking for Empty again
    // had been logged.
    EXPECT_EQ(TakeLogged().size(), 4u);
}
}
