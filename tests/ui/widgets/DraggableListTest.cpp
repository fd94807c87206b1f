/*
 * Drives a list whose entries can be pulled out of it, using simulated fingers, and compares three
 * things: what the listener heard, which entries the slots show, and where the slots stand. The
 * tests of dragging start from MakeList with the base "DraggableList", press or drag on the place
 * of a slot, and then look the slot up again by its entry. That second look matters, because
 * pulling a slot out puts a copy in its place while the old Ref still points to the one in the
 * hand. Once the finger has gone, the pulled slot is destroyed and its Ref turns false.
 */
#include "engine/text/TextMesh.h"
#include "tests/ui/widgets/ListTest.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/lists/DraggableItemContainer.h"
#include "ui/widgets/lists/DraggableItemContainerManager.h"
#include "ui/widgets/lists/DraggableScrollItemControllerModuleExample.h"

namespace game
{
// An entry that knows a part of its picture, as those of the tray do.
class IconEntry : public DraggableScrollDataItem
{
    ENGINE_CLASS(IconEntry, DraggableScrollDataItem)

public:
    Ref<SceneObject> m_Icon;
};
ENGINE_FIELDS(IconEntry, m_Icon)

class DraggableListTest : public ListTest
{
protected:
    // Looks the slot up anew at each call. After a pull it therefore gives the copy that stands in
    // the list, not the slot under the finger; keep a Ref from before the drag to follow that one.
    Ref<DraggableItemContainer> Draggable(int dataIndex) const { return Cast<DraggableItemContainer>(Slot(dataIndex)); }
};

TEST_F(DraggableListTest, ASlotIsPulledOutAcrossTheList)
{
    // The list scrolls along x, so y is the way across. 30 across is not yet enough and 31 is, in
    // either direction. With {200, 40} the way across would be enough by itself, but the move goes
    // mostly along the list, so the entry stays.
    const struct
    {
        Vector2 m_Way;
        bool m_IsPulledOut;
    } CASES[] = {{{0, 30}, false}, {{0, 31}, true}, {{0, -31}, true}, {{60, 20}, false}, {{200, 40}, false}};
    for (const auto& [way, isPulledOut] : CASES)
    {
        MakeList(30, "", "DraggableList");
        const Ref<DraggableItemContainer> slot = Draggable(2);
        const Vector2 from{slot->Owner()->Position().x, 0};
        Press(from.x, from.y);
        Move(from.x + way.x, from.y + way.y);
        EXPECT_EQ(slot->IsDragging(), isPulledOut) << way.x << " " << way.y;
        // Slot 2 is looked up a second time: a different container there means that a copy has
        // taken over, the same one means that nothing was pulled.
        EXPECT_EQ(Draggable(2) != slot, isPulledOut) << "a copy stands in the list";
        Lift();
        // Each case makes a list of its own at the same place, so the old one has to go at once or
        // its slots would lie under the next finger too.
        DestroyNow(m_List->Owner());
    }
}

TEST_F(DraggableListTest, ACopyStaysInTheListWithTheEntry)
{
    MakeList(30, "", "DraggableList");
    const Ref<DraggableItemContainer> slot = Draggable(2);
    const float place = slot->Owner()->Position().x;
    // The finger comes down 10 to the right of the middle of the slot, and the slot keeps that
    // distance while it is dragged: with the finger at x 40 further down, its middle is at 30.
    Drag({place + 10, 0}, {place + 10, 100}, 2);
    EXPECT_EQ(Shown(), "0 1 2 3 4 5 6 7 8 9");
    EXPECT_NEAR(Place(2), place, 0.01f);
    Move(40, 250);
    EXPECT_LT(Vector3::Distance(slot->Owner()->Position(), {30, 250, -0.01f}), 0.01f) << "it keeps its place under the finger";
    // One "pulled" for each move: two from the two steps of Drag and one from the Move after it.
    EXPECT_EQ(Heard(), "touched 2, pulled 2, pulled 2, pulled 2");
    Lift();
    Run(1);
    // The frame before this is needed, as the dropped slot is looked for only after it has had
    // time to be destroyed.
    EXPECT_FALSE(slot);
    EXPECT_TRUE(Heard().starts_with("dropped 2"));

    // The copy is a slot like any other.
    Tap(place);
    // Heard gives only what came since it was last called, so the drop read above is not in here.
    EXPECT_EQ(Heard(), "touched 2, tapped 2");
    Drag({place, 0}, {place, 100}, 2);
    Lift();
    EXPECT_EQ(Shown(), "0 1 2 3 4 5 6 7 8 9");
}

TEST_F(DraggableListTest, TheNextFingerTakesTheCopy)
{
    MakeList(30, "", "DraggableList");
    const Ref<DraggableItemContainer> slot = Draggable(2);
    const float place = slot->Owner()->Position().x;
    Drag({place, 0}, {place, 40}, 2);
    // Lifted where another one comes down in the same frame.
    Input::LiftFinger(0);
    // Input::LiftFinger only notes the lift and lets no frame pass, unlike the Lift used
    // elsewhere. Finger 1 thus lands on the copy while finger 0 is leaving, and the drop still has
    // to be told before the new touch. From y 20 to 60 it goes 40 across, enough to pull.
    Press(place, 20, 1);
    Move(place, 60, 1);
    EXPECT_TRUE(Heard().ends_with("dropped 2, touched 2, pulled 2"));
    EXPECT_FALSE(slot);
    Lift(1);
}

TEST_F(DraggableListTest, WhatTheEntryKnowsOfItsPictureLivesOn)
{
    MakeList(3, "", "DraggableList");
    const Ref<ScrollData> data = m_List->GetScrollData();
    // Made by hand because AddEntry would make a plain DraggableScrollDataItem. The list holds
    // entries 0 to 2, so this one gets the data index 3, whatever its id says.
    const Ref<IconEntry> entry = m_World->Create("Entry3", data->Owner())->AddComponent<IconEntry>();
    entry->SetItemId("icon");
    entry->m_ToBeDisplayed = m_World->Create("Picture", entry->Owner());
    entry->m_Icon = m_World->Create("Icon", entry->m_ToBeDisplayed);
    // The collider sits on the icon, a child of the picture, so both Refs of the entry point into
    // the hierarchy that is copied when the slot is pulled out.
    entry->m_ItemCollider = entry->m_Icon->AddComponent<BoxCollider>();
    Cast<BoxCollider>(entry->m_ItemCollider)->SetSize({100, 100, 1});
    data->ComponentList().push_back(entry);
    // The entry was pushed straight into the data; the list has to be given the data again to make
    // a slot for it.
    m_List->SetScrollData(data);
    Run(1);
    Drag({Place(3), 0}, {Place(3), 100}, 2);
    Lift();
    Run(2);
    ASSERT_TRUE(entry->m_Icon);
    EXPECT_TRUE(entry->m_ItemCollider);
    // After the drop the entry's picture has to be the one in the slot that stayed. Had the entry
    // kept pointing into the dropped slot, its Refs would have died with it.
    EXPECT_EQ(entry->m_ToBeDisplayed->Parent(), Slot(3)->Owner());
    m_List->ResetScrollController();
    EXPECT_TRUE(entry->m_Icon->IsActive());
}

TEST_F(DraggableListTest, TwoFingersPullOutTwo)
{
    MakeList(30, "", "DraggableList");
    const Ref<DraggableItemContainer> one = Draggable(1), two = Draggable(3);
    const float left = one->Owner()->Position().x, right = two->Owner()->Position().x;
    Press(left, 0, 0);
    Press(right, 0, 1);
    Move(left, 100, 0);
    Move(right, 120, 1);
    EXPECT_TRUE(one->IsDragging() && two->IsDragging());
    // The two drags end in different ways: the first is called off while finger 0 is still down,
    // the second by lifting finger 1. Neither slot may be left over.
    one->CancelDragging();
    Lift(1);
    Run(1);
    EXPECT_FALSE(one || two);
    EXPECT_EQ(Shown(), "0 1 2 3 4 5 6 7 8 9");
}

TEST_F(DraggableListTest, AnEntryMayStay)
{
    MakeList(30, "", "DraggableList");
    // The flag belongs to the entry, not to the slot. The drag that follows goes 60 across, which
    // would pull out an entry that may leave.
    Cast<DraggableScrollDataItem>(Slot(2)->GetScrollDataItem())->m_IsDraggable = false;
    const float place = Place(2);
    Drag({place, 0}, {place, 60}, 2);
    EXPECT_FALSE(Draggable(2)->IsDragging());
    Lift();
    EXPECT_EQ(Heard(), "touched 2, let go 2, not scrolled");

    // A list in the middle of something refuses fingers, and is whole afterwards.
    const Ref<DraggableItemContainer> slot = Draggable(3);
    Press(Place(3));
    // Set between press and lift, so that it is the lift that gets refused. The tap below must
    // then be told in full, which fails if the slot still believes that it is held.
    slot->m_IsAnimating = true;
    Lift();
    slot->m_IsAnimating = false;
    Heard();
    Tap(Place(3));
    EXPECT_EQ(Heard(), "touched 3, tapped 3");
}

TEST_F(DraggableListTest, APauseOfTheAppEndsTheDrag)
{
    MakeList(30, "", "DraggableList");
    const Ref<DraggableItemContainer> slot = Draggable(2);
    Drag({Place(2), 0}, {Place(2), 100}, 2);
    // Paused and resumed with no frame between and the finger still down: the pause itself ends
    // the drag, not a lift.
    m_World->SetPaused(true);
    m_World->SetPaused(false);
    Run(1);
    EXPECT_FALSE(slot);
    EXPECT_EQ(Shown(), "0 1 2 3 4 5 6 7 8 9");
}

TEST_F(DraggableListTest, OnlyWhatCanBeSeenIsTouched)
{
    MakeList(30, R"("m_HandleTouchesOutOfBounds": false)", "DraggableList");
    // The list is 600 wide around x 0, so 299 is just inside its edge and 330 is outside. Reading
    // Heard in between also empties it for the second tap.
    Tap(299);
    EXPECT_NE(Heard(), "");
    Tap(330);
    EXPECT_EQ(Heard().find("touched"), std::string::npos);
}

TEST_F(DraggableListTest, TheSampleShowsWhatTheListTells)
{
    MakeList(30, "", "DraggableList");
    const Ref<SceneObject> picture = Slot(4)->GetScrollDataItem()->m_ToBeDisplayed;
    picture->SetLayer(LayerNumber("GUI"));
    picture->AddComponent<UIButton>()->m_UIButtonID = 7;
    Slot(4)->SetDetectButtons(true);
    // The button was added after the slot had taken its entry, so the entry is handed over once
    // more, now with the detection of buttons turned on.
    Slot(4)->SetScrollDataItem(Slot(4)->GetScrollDataItem());
    ReplaceResource("Widgets/Sample.template", R"({
        "components": [{ "type": "DraggableScrollItemControllerModuleExample", "m_SelectedItemId": "./Item", "m_SelectedButtonId": "./Button" }],
        "children": [{ "name": "Item", "components": [{ "type": "TextMesh" }] }, { "name": "Button", "components": [{ "type": "TextMesh" }] }] })");
    const auto sample = Instantiate(Load<DraggableScrollItemControllerModuleExample>("Widgets/Sample"));
    m_List->RegisterObserver(sample);
    const auto shown = [&](const char* child) { return sample->Owner()->Child(child)->Get<TextMesh>()->Text(); };

    const float place = Place(2);
    Press(place);
    EXPECT_EQ(shown("Item"), "Tap Begin: 2");
    Lift();
    EXPECT_EQ(shown("Item"), "Tap End: 2");
    Drag({place, 0}, {place, 100}, 2);
    Lift();
    EXPECT_EQ(shown("Item"), "Drop: 2");
    Press(Place(4));
    EXPECT_EQ(shown("Button"), "Button Down: Picture(7)");
    Lift();
    EXPECT_EQ(shown("Button"), "Button Tap: Picture(7)");
    // Sideways this time, so the touch becomes a scroll and the sample is told that the tap is
    // off. The place measured at the start still holds, since a drop does not scroll the list.
    Drag({place, 0}, {place - 100, 0}, 4);
    EXPECT_EQ(shown("Item"), "Tap Cancelled.");
    Lift();
}

TEST_F(DraggableListTest, AUserOfTheListMayGiveUpWithoutAWord)
{
    try
    {
        // Caught below as std::exception, so the test also fails if the type no longer derives
        // from it.
        throw DraggableItemContainerException();
    }
    catch (const std::exception& exception)
    {
        EXPECT_STREQ(exception.what(), "");
    }
}
}
