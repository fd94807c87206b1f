/*
 * Checks how arrow keys move the selection: which control comes next, what is skipped, how a held
 * key repeats and how a list scrolls after the choice. The first test asks FindNext directly; the
 * others press keys through Input, run some steps and then ask the event system what is selected.
 * While nothing has been chosen yet, the first arrow key only goes to the first selected control
 * and the next one moves on, so a test needs one press more than there are moves.
 */
#include "ui/toolkit/Navigation.h"

#include "engine/canvas/ScrollView.h"
#include "tests/engine/canvas/CanvasTest.h"
#include "ui/toolkit/PUIButton.h"
#include "ui/toolkit/SelectableExtensions.h"

namespace game
{
// Where arrow keys lead.
class NavigationTest : public CanvasTest
{
protected:
    // The steps with the key down and with it up again make each turn a press of its own rather
    // than one held key.
    void PressKey(eKey key, int times = 1)
    {
        while (times-- > 0)
            Input::PressKey(key), Run(1), Input::LiftKey(key), Run(1);
    }
    std::string Chosen() const { return m_Events->Selected() ? m_Events->Selected()->Name() : "none"; }
};

TEST_F(NavigationTest, KeysLeadToTheNearestInFrontOfAnEdge)
{
    const auto group = Make<NavigationGroup>("group", m_Canvas->Owner());
    const auto make = [&](const char* name, float x, float y)
    { return MakeWidget<Button>(name, Rect::Around({x, y}, {100, 100}), group->Owner()); };
    const auto middle = make("middle", 0, 0), right = make("right", 200, 0), far = make("far", 400, 0), above = make("above", 140, 200);
    // Too far aside of the upper edge, and out of use.
    make("aside", -300, 150);
    // Closer to middle than right is, but its mode NONE keeps it out of the links, so neither of
    // the two leads here.
    const auto near = make("near", 110, 0);
    near->SetNavigation({.m_Mode = eNavigation::NONE});
    group->UpdateNavigationLinks();
    EXPECT_EQ(near->Navigation().m_Mode, eNavigation::NONE);
    const auto next = [](Ref<Selectable> from, eMove way) { return from->FindNext(way) ? from->FindNext(way)->Owner()->Name() : "none"; };
    EXPECT_EQ(next(middle, eMove::RIGHT), "right");
    EXPECT_EQ(next(middle, eMove::UP), "above");
    EXPECT_EQ(next(middle, eMove::DOWN), "none");
    EXPECT_EQ(next(right, eMove::LEFT), "middle");
    // What can't be used is passed over, also when that happens later.
    right->SetInteractable(false);
    // The links are not built again after the change, so the search itself has to step over right
    // and go on to far.
    EXPECT_EQ(next(middle, eMove::RIGHT), "far");
    // Unlike the keys, this search still finds a control that is not interactable. By their
    // centres near would be closer to above, about 202 against 209, but with its mode NONE it is
    // not the answer.
    EXPECT_EQ(SelectableExtensions::FindNearestSelectable(above, group->Selectables()), right);
    far->Owner()->SetActive(false);
    EXPECT_EQ(next(middle, eMove::RIGHT), "none");
}

TEST_F(NavigationTest, KeysStayOnTheirScreenAndComeBackToTheirPlace)
{
    const auto first = MakeWidget<PUIButton>("first", {-250, -50, 100, 100});
    MakeWidget<PUIButton>("second", {150, -50, 100, 100});
    m_Events->SetFirstSelected(first->Owner());
    PressKey(eKey::RIGHT, 2);
    EXPECT_EQ(Chosen(), "second");

    // A card with one key, and events of its own.
    const auto card = Make<Canvas>("card");
    card->SetWorldCamera(m_Canvas->WorldCamera());
    card->SetMode(eCanvasMode::CAMERA);
    const auto answer = MakeWidget<PUIButton>("answer", {-50, -50, 100, 100}, card->Owner());
    const auto events = Make<EventSystem>("events", card->Owner());
    events->SetFirstSelected(answer->Owner());
    Run(1);
    EXPECT_EQ(events->Selected(), answer->Owner()) << "whoever uses keys need not look for it";
    PressKey(eKey::LEFT), PressKey(eKey::RIGHT);
    EXPECT_EQ(events->Selected(), answer->Owner());
    // The canvas's own event system is switched off and on again, and must come back to what was
    // selected last, not to its first selected control.
    m_Events->SetEnabled(false);
    DestroyNow(card->Owner());
    m_Events->SetEnabled(true);
    Run(1);
    EXPECT_EQ(Chosen(), "second");
}

TEST_F(NavigationTest, AKeyThatIsHeldGoesOn)
{
    for (int i = 0; i < 12; ++i)
        MakeWidget<PUIButton>(std::to_string(i), Rect::Around({float(i) * 100 - 550, 0}, {80, 80}));
    m_Events->SetFirstSelected(m_World->Find("0"));
    PressKey(eKey::RIGHT);
    // A held key moves once at the start and then waits: after nine steps it is still only one
    // further. Seven more steps bring several moves, so the repeats come faster than that first
    // wait.
    Input::PressKey(eKey::RIGHT), Run(9);
    EXPECT_EQ(Chosen(), "1");
    Run(7);
    EXPECT_GT(std::stoi(Chosen()), 3);
    Input::LiftKey(eKey::RIGHT), Run(1);
    const std::string there = Chosen();
    Run(20);
    EXPECT_EQ(Chosen(), there);
}

TEST_F(NavigationTest, AListFollowsTheKeysAndNoFinger)
{
    m_Canvas->WorldCamera()->SetHalfHeight(384);
    const auto list = Instantiate(Load<SceneObject>("Canvas/List"), m_Canvas->Owner());
    list->Get<RectTransform>()->SetSize({400, 500});
    for (int i = 0; i < 200; ++i)
        Instantiate(Load<SceneObject>("Templates/Grownups/LanguageKey"), list->Child("Hole/Content"))->SetName(std::to_string(i));
    Run(3);
    // Corner 0 is at the bottom and corner 1 at the top. One unit is allowed on either side.
    const auto isSeen = [&](const std::string& name)
    {
        const auto corners = m_World->Find(name)->Get<RectTransform>()->WorldCorners();
        const auto hole = list->Child("Hole")->Get<RectTransform>()->WorldCorners();
        return corners[0].y > hole[0].y - 1 && corners[1].y < hole[1].y + 1;
    };
    const auto place = [&] { return list->Get<ScrollView>()->VerticalNormalizedPosition(); };
    m_Events->SetFirstSelected(m_World->Find("0"));
    PressKey(eKey::DOWN);
    // The names have to follow the order of the list, as only DOWN is pressed and the inner loop
    // ends only when the name is reached.
    for (const char* name : {"20", "100", "199"})
    {
        while (Chosen() != name)
            PressKey(eKey::DOWN);
        // Lets the scrolling come to rest, since the places are compared exactly below.
        Run(15);
        EXPECT_TRUE(isSeen(name)) << name;
        const float before = place();
        PressKey(eKey::UP), Run(15);
        EXPECT_EQ(place(), before) << "the one beside " << name << " is seen already";
    }
    const float before = place();
    Tap(0, -240), Run(15);
    EXPECT_EQ(place(), before);
}
}
