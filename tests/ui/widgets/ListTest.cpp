/*
 * Provides the helpers that build a list and read its state, also used by the tests of draggable
 * lists, and then tests scrolling itself. MakeList writes a template with the wanted settings,
 * fills the list with numbered entries, registers a listener and empties its record. Tests then
 * move fingers or call the list directly, let frames pass until it is at rest, and compare places,
 * shown entries and the words of the listener. A list has fewer slots than entries once it is long
 * enough, so a slot is found by the index of its entry and may show another one after a scroll.
 */
#include "tests/ui/widgets/ListTest.h"

#include "ui/widgets/lists/MomentumScrollBehaviour.h"
#include "ui/widgets/lists/ScrollTouchController.h"

namespace game
{
ENGINE_FIELDS(ListListener)

Ref<ScrollItemController> ListTest::MakeList(int count, const std::string& settings, const std::string& base)
{
    static int s_Number = 0;
    // A new name for each call, so that several lists with different settings can be made in one
    // run without replacing each other's template.
    const std::string name = "Widgets/Made" + std::to_string(++s_Number);
    const std::string type = base == "List" ? "ScrollItemController" : "DraggableScrollItemController";
    // The settings are pasted between the braces of the override, so they have to be complete JSON
    // members without braces of their own; an empty string leaves the base as it is. Any base
    // other than "List" is taken for a draggable one.
    ReplaceResource(name + ".template",
                    R"({ "template": "Widgets/)" + base + R"(", "override": { ".:)" + type + R"(": {)" + settings + "} } }");
    // Only m_List is replaced. A list made earlier in the same test stays in the world unless the
    // test destroys it.
    m_List = Instantiate(Load<ScrollItemController>(name));
    const Ref<ScrollData> data = m_List->Owner()->GetBelow<ScrollData>();
    for (int i = 0; i < count; ++i)
        data->ComponentList().push_back(AddEntry(data, std::to_string(i)));
    m_Listener = Make<ListListener>("Listener");
    m_List->RegisterObserver(m_Listener);
    // Handed over after the entries were pushed, as the list builds its slots from the data it is
    // given here.
    m_List->SetScrollData(data);
    Run(1);
    // Throws away what was heard while the list was set up, so that tests compare only what they
    // cause.
    Heard();
    return m_List;
}

Ref<ScrollDataItem> ListTest::AddEntry(Ref<ScrollData> data, const std::string& id) const
{
    // Makes the entry but does not put it into the data: the caller does so where it wants it. The
    // draggable type is used for plain lists too.
    const Ref<DraggableScrollDataItem> entry = m_World->Create("Entry" + id, data->Owner())->AddComponent<DraggableScrollDataItem>();
    entry->SetItemId(id);
    entry->m_ToBeDisplayed = m_World->Create("Picture", entry->Owner());
    entry->m_ToBeDisplayed->AddComponent<BoxCollider>()->SetSize({100, 100, 1});
    return entry;
}

Ref<ItemContainer> ListTest::Slot(int dataIndex) const
{
    // Nothing is checked here: the entry has to have a slot at the moment of the call.
    return m_List->ItemContainers()[m_List->GetItemContainerIndex(dataIndex)]->Get<ItemContainer>();
}

std::string ListTest::Shown() const
{
    // A copy, so that sorting by place does not disturb the order in which the list itself keeps
    // its slots.
    auto slots = m_List->ItemContainers();
    std::ranges::sort(slots, {}, [](const auto& slot) { return slot->Position().x; });
    std::string shown;
    for (const auto& slot : slots)
        shown += (shown.empty() ? "" : " ") + slot->template Get<ItemContainer>()->m_ItemId;
    return shown;
}

TEST_F(ListTest, TheLastPageIsFullAndEndsWithTheLastEntry)
{
    MakeList(12);
    EXPECT_EQ(Shown(), "0 1 2 3 4 5 6 7 8 9");
    // The left edge at -300, a padding of 20 and half of an entry that is 100 wide. The last place
    // on the right mirrors this.
    EXPECT_FLOAT_EQ(Place(0), -300 + 20 + 50);
    // Starting the page at entry 8 would leave only 8 to 11 and a gap after them. A list with ends
    // stops as soon as the last entry is in its place; the loopable one below does start at 8 and
    // goes on with 0 after 11.
    m_List->SnapToItem(8);
    EXPECT_EQ(Shown(), "2 3 4 5 6 7 8 9 10 11");
    EXPECT_NEAR(Place(11), 300 - 20 - 50, 0.01f);

    MakeList(12, R"("m_IsLoopable": true)");
    m_List->SnapToItem(8);
    EXPECT_EQ(Shown(), "8 9 10 11 0 1 2 3 4 5");
    EXPECT_NEAR(Place(8), -300 + 20 + 50, 0.01f);
}

TEST_F(ListTest, EntriesAreAddedBesideOthers)
{
    const Ref<ScrollData> data = MakeList(3)->Owner()->GetBelow<ScrollData>();
    const auto ids = [&]
    {
        std::string all;
        for (const auto& entry : data->ComponentList())
            all += entry->ItemId();
        return all;
    };
    // Gives the Ref by value, so the neighbour stays valid while the insertion rearranges the
    // list.
    const auto at = [&](int index) { return data->ComponentList()[std::size_t(index)]; };
    const Ref<ScrollDataItem> added = AddEntry(data, "x");
    data->InsertBefore(added, at(1));
    EXPECT_EQ(ids(), "0x12");
    data->InsertAfter(added, at(3));
    EXPECT_EQ(ids(), "012x") << "it moves";
    // Without a neighbour, InsertAfter puts the entry at the front, and InsertBefore, at the end
    // of this test, puts it at the back.
    data->InsertAfter(added, {});
    EXPECT_EQ(ids(), "x012");
    data->InsertBefore(added, at(2));
    EXPECT_EQ(ids(), "012") << "it was there, and is taken out";
    data->InsertBefore(added, {});
    EXPECT_EQ(ids(), "012x");
}

TEST_F(ListTest, SlotsComeAndGoWithTheEntries)
{
    MakeList(4);
    EXPECT_EQ(m_List->ItemContainers().size(), 4u);
    const auto data = m_List->GetScrollData();
    for (int i = 4; i < 12; ++i)
        data->ComponentList().push_back(AddEntry(data, std::to_string(i)));
    m_List->SetScrollData(data);
    // Twelve entries, but ten slots: beyond that number slots are reused instead of added.
    ASSERT_EQ(m_List->ItemContainers().size(), 10u);
    EXPECT_EQ(m_List->ItemContainers()[9]->Name(), "ItemContainer9");
    EXPECT_EQ(Shown(), "0 1 2 3 4 5 6 7 8 9");
    // Some have gone, and the list has yet to hear of it.
    data->ComponentList().resize(4);
    // The list still has its slots for twelve entries while the data holds four, so it must not
    // reach for an entry that is gone.
    m_List->SnapToItem(3);
    m_List->SetScrollData(data);
    EXPECT_EQ(Shown(), "0 1 2 3");
}

TEST_F(ListTest, EntriesThatFitAreSpreadEvenly)
{
    MakeList(3);
    EXPECT_FALSE(m_List->IsScrollable());
    // Three entries of 100 leave 300 of the 600 free, shared by four gaps: the two between the
    // entries and one at each end, 75 each.
    EXPECT_FLOAT_EQ(m_List->PaddingPerItem(), (600 - 300) / 4.0f);
    EXPECT_FLOAT_EQ(Place(1), 0);
    Drag({100, 0}, {-200, 0});
    EXPECT_FLOAT_EQ(Place(1), 0);
    Lift();

    // Hidden ones take no room; with none left to see, nothing is divided by their number.
    MakeList(2, R"("m_UseFixedSpacing": false, "m_EvenlySpaceNonScrollable": false)");
    for (const auto& entry : m_List->GetScrollData()->ComponentList())
        entry->m_ShowInTray = false;
    // The flags were changed behind the list's back; the reset makes it work out its spacing
    // again, now with no entry to divide by.
    m_List->ResetScrollController();
    EXPECT_EQ(m_List->PaddingPerItem(), 0);
}

TEST_F(ListTest, FollowsTheFingerExactlyAndStopsAtItsEnds)
{
    MakeList(30);
    const float start = Place(4);
    Drag({200, 0}, {-50, 0});
    EXPECT_NEAR(Place(4), start - 250, 0.01f);
    // Entries 0 and 1 have left on the left, and their slots have come back on the right with 10
    // and 11.
    EXPECT_EQ(Shown(), "2 3 4 5 6 7 8 9 10 11");
    // The finger goes on to -5850, far more than the list has to give, so it must come to rest
    // with entry 29 in the last place.
    for (int i = 0; i < 30; ++i)
        Move(-50 - 200 * float(i));
    EXPECT_EQ(Shown(), "20 21 22 23 24 25 26 27 28 29");
    EXPECT_NEAR(Place(29), 300 - 20 - 50, 0.01f);
    // Back again at once, however far beyond the end the finger was.
    Move(-50 - 200 * 29 + 40);
    EXPECT_NEAR(Place(29), 300 - 20 - 50 + 40, 0.01f);
}

TEST_F(ListTest, ASmallOrCrossMoveDoesNotScroll)
{
    MakeList(30);
    const float start = Place(1);
    // 9 along the list is too little to start a scroll, and the two moves after it go mostly
    // across, so they do not start one either.
    Drag({0, 0}, {9, 0}, 3);
    EXPECT_EQ(Place(1), start);
    Move(9, 40);
    Move(0, 80);
    EXPECT_EQ(Place(1), start);
    Lift();
    // Sideways out of the area: it stays where it is.
    Drag({0, 0}, {-60, 0});
    Move(-70, 150);
    const float left = Place(1);
    Move(-200, 150);
    EXPECT_EQ(Place(1), left);
    Lift();
    EXPECT_FALSE(m_List->IsScrolling());
}

TEST_F(ListTest, ATapIsATapAndAScrollIsNone)
{
    MakeList(30);
    Tap(Place(2));
    EXPECT_EQ(Heard(), "touched 2, tapped 2");
    Drag({Place(2), 0}, {Place(2) - 40, 0});
    Lift();
    // Once the finger has scrolled, the slot is told "let go" instead of "tapped".
    EXPECT_EQ(Heard(), "touched 2, let go 2, scrolled, finished");
    // A slot takes one finger at a time.
    Press(Place(3), 0, 0);
    Press(Place(3) + 10, 0, 1);
    Lift(1);
    Lift(0);
    // Finger 1 came down on a slot already taken: the list hears its lift, hence two "not
    // scrolled", but only finger 0 touches and taps.
    EXPECT_EQ(Heard(), "touched 3, not scrolled, not scrolled, tapped 3");
}

TEST_F(ListTest, CoastsAndSettlesOnAnEntry)
{
    MakeList(60, R"("m_ScrollBehaviourType": "MOMENTUM", "m_SnapItems": true, "m_SnapSpeed": 400, "m_Decceleration": 5000)");
    // 2000 units in a second: 0.4 s and some 400 units more.
    m_FrameTime = 0.01f;
    // 220 in 11 steps is 20 a frame, and at 0.01 s a frame that is 2000 a second. Slowed by 5000
    // it takes 0.4 s to stop and covers 2000 * 0.4 / 2 = 400.
    Drag({250, 0}, {30, 0}, 11);
    const float before = Place(8);
    Lift();
    EXPECT_TRUE(m_List->IsScrollingMomentum());
    Heard();
    ASSERT_TRUE(RunUntil([&] { return !m_List->IsScrolling(); }, 400, 0.01f));
    // The tolerance is wide because the list then moves on to bring an entry exactly to the
    // middle, which the next line checks.
    EXPECT_NEAR(Place(8), before - 400, 70);
    EXPECT_NEAR(m_List->ItemContainers()[m_List->SelectedIndex()]->Position().x, 0, 0.01f);
    const std::string heard = Heard();
    EXPECT_NE(heard.find("started"), heard.npos) << heard;
    EXPECT_TRUE(heard.ends_with("finished")) << heard;
}

TEST_F(ListTest, ATouchStopsACoastingList)
{
    for (const bool isIgnored : {false, true})
    {
        MakeList(60, std::string(R"("m_ScrollBehaviourType": "MOMENTUM", "m_IgnoreTapOnScrollingMomentum": )") +
                         (isIgnored ? "true" : "false"));
        Drag({250, 0}, {0, 0}, 4);
        Lift();
        Run(1);
        ASSERT_TRUE(m_List->IsScrollingMomentum());
        Heard();
        Press(0);
        // The touch stops the list with either setting; the setting only decides whether the same
        // touch also counts as a tap.
        EXPECT_FALSE(m_List->IsScrollingMomentum());
        Lift();
        EXPECT_EQ(Heard().find("tapped") != std::string::npos, !isIgnored);
        DestroyNow(m_List->Owner());
    }
}

TEST_F(ListTest, AFullRollEndsWhereItBegan)
{
    MakeList(30, R"("m_ScrollBehaviourType": "MOMENTUM", "m_IsLoopable": true)");
    m_List->Scroll360Momentum();
    float way = 0, last = m_List->ItemContainers()[0]->Position().x;
    ASSERT_TRUE(RunUntil(
        [&]
        {
            const float place = m_List->ItemContainers()[0]->Position().x;
            // A slot that leaves on one side is put back on the other, which shows as a jump of
            // 600 or more in one frame. Such jumps are no movement and are left out of the sum.
            way += std::abs(place - last) < 600 ? std::abs(place - last) : 0;
            last = place;
            return !m_List->IsScrolling();
        },
        2000, 0.005f));
    EXPECT_GT(way, 2500);
}

TEST_F(ListTest, ScrollsTheShorterWayRound)
{
    // With eight entries in a ring, 1 to 6 is five steps forward but three back, so the closest
    // way goes back; 6 to 1 is three steps forward over 7 and 0. From 6 to 4 without isClosest it
    // goes the long way forward. The target 8 is past the end and means entry 0.
    const struct
    {
        int m_From, m_To;
        bool m_IsClosest, m_IsUpwards;
    } CASES[] = {{1, 6, true, false}, {1, 4, true, true}, {6, 1, true, true}, {6, 4, true, false}, {6, 4, false, true}, {6, 8, true, true}};
    MakeList(8, R"("m_IsLoopable": true, "m_FirstItemAtBegin": false, "m_SnapItems": true, "m_NbItemContainer": 8)");
    for (const auto& [from, to, isClosest, isUpwards] : CASES)
    {
        m_List->SnapToItem(from);
        ASSERT_EQ(m_List->CurrentDataItemIndex(), from);
        const float before = Place(from);
        m_List->ScrollTo(1000, to, isClosest, false);
        // One short frame shows the direction before the scroll is over; going upwards means that
        // the starting entry moves to the left.
        Run(1, 0.02f);
        EXPECT_EQ(Place(from) < before, isUpwards) << from << " to " << to;
        ASSERT_TRUE(RunUntil([&] { return !m_List->IsScrolling(); }, 400, 0.02f));
        EXPECT_EQ(m_List->CurrentDataItemIndex(), to % 8);
        EXPECT_NEAR(Place(to % 8), 0, 0.01f);
    }
}

TEST_F(ListTest, TellsWhatAScrollDoes)
{
    MakeList(20, R"("m_SnapItems": true)");
    m_List->ScrollTo(1000, "6", true, false);
    ASSERT_TRUE(RunUntil([&] { return !m_List->IsScrolling(); }));
    // Every entry passed on the way is told as selected, the target being the last, and only then
    // come the snap and the end.
    EXPECT_EQ(Heard(), "started, selected 3, selected 4, selected 5, selected 6, snapped 6, finished");
    m_List->ScrollTo(1000, "nowhere", true, false);
    m_List->SnapToItem("nowhere");
    // An unknown id logs one line for each call and throws nothing.
    EXPECT_EQ(TakeLogged(), (std::vector<std::string>{"Invalid index to scroll to",
                                                      "SnapToItem: Invalid index to snap to, requested name was: nowhere"}));
    // Beyond the ends of a list that has some, there is nothing to go to.
    m_List->SnapToItem(19);
    Heard();
    // The entries go from 0 to 19. An index just past them is ignored without a word, unlike an
    // unknown id, which is logged.
    m_List->ScrollTo(1000, 20, true, false);
    EXPECT_EQ(Heard(), "");
}

TEST_F(ListTest, StandsStillWhileItsSlotsAreInSomebodysHand)
{
    MakeList(30);
    m_List->ScrollLoop(500, true);
    EXPECT_FALSE(m_List->IsScrolling()) << "a list with ends never loops";
    MakeList(30, R"("m_IsLoopable": true)");
    m_List->ScrollLoop(500, true);
    // Forty frames later it is still going: a loop has no target to stop at, so it takes a touch
    // to end it.
    Run(40);
    EXPECT_TRUE(m_List->IsScrolling());
    Press(0);
    EXPECT_FALSE(m_List->IsScrolling());
}

// A list of which one entry fills the screen.
constexpr const char* ONE_SLIDE =
    R"("m_ScrollBehaviourType": "ONESLIDE", "m_AreLimitItemsCentered": true, "m_FirstItemAtBegin": false, "m_SnapItems": true,
       "m_FixedPadding": 400, "m_ScrollThreshold": 0.1, "m_NbItemContainer": 5, "m_VelocityThreshold": 800)";

TEST_F(ListTest, ASwipeBackAtTheFirstEntryLeavesItInTheMiddle)
{
    MakeList(9, ONE_SLIDE);
    Drag({0, 0}, {-150, 0}, 40);
    // After 150 to the left the finger turns back by 50, so the swipe ends in the direction of an
    // entry before the first. There is none, and entry 0 has to return to the middle.
    Move(-100);
    Lift();
    ASSERT_TRUE(RunUntil([&] { return !m_List->IsScrolling(); }));
    EXPECT_NEAR(Place(0), 0, 0.01f);
}

TEST_F(ListTest, OneSlideForEachSwipe)
{
    // A threshold of 0.1 of the 600 wide list is 60, so a slow way of 55 falls back and 65 moves
    // on by one. The fast 200 in two steps also moves by one only. A way to the left goes to the
    // next entry.
    const struct
    {
        float m_Way;
        int m_Steps;
        int m_Moved;
    } CASES[] = {{-200, 2, 1}, {200, 2, -1}, {-55, 40, 0}, {-65, 40, 1}, {65, 40, -1}};
    for (const auto& [way, steps, moved] : CASES)
    {
        MakeList(9, ONE_SLIDE);
        // Starts in the middle of the nine, so that there is a neighbour on either side.
        m_List->SnapToItem(4);
        ASSERT_EQ(m_List->CurrentDataItemIndex(), 4);
        Drag({0, 0}, {way, 0}, steps);
        Lift();
        ASSERT_TRUE(RunUntil([&] { return !m_List->IsScrolling(); }));
        EXPECT_EQ(m_List->CurrentDataItemIndex(), 4 + moved) << way << " in " << steps;
        EXPECT_NEAR(Place(4 + moved), 0, 0.01f);
        DestroyNow(m_List->Owner());
    }
}

TEST_F(ListTest, ABehaviourThatIsReplacedWhileItSpeaksEndsItsSentence)
{
    MakeList(20, R"("m_SnapItems": true)");
    class Replacing : public ListListener
    {
    public:
        // Called from within the behaviour that starts the scroll, so that behaviour is replaced
        // while its own method is still running. It has to stay alive until that call returns.
        void OnScrollStarted(Ref<ScrollDataItem>) override { m_Replace(); }
        std::function<void()> m_Replace;
    };
    Replacing replacing;
    // Has to be set before the scroll begins, since calling an empty std::function throws.
    replacing.m_Replace = [&] { m_List->SetScrollBehaviour(std::make_shared<MomentumScrollBehaviour>(m_List)); };
    m_List->RegisterObserver(Ref<IObserver>(replacing, &replacing));
    m_List->ScrollTo(1000, 6, true, false);
    Run(2);
    EXPECT_TRUE(dynamic_cast<MomentumScrollBehaviour*>(m_List->GetScrollBehaviour()));
}
}
