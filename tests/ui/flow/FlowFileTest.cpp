/*
 * Checks how ReadFlow turns flow XML into settings, views and actions. Views are placed after the
 * base they name and take over what they leave unsaid, whatever their order in the text. A mistake
 * in the text empties the whole result, while a duplicate or a view whose base can't be placed
 * costs just that view.
 */
#include "ui/flow/FlowFile.h"

#include "tests/support/GameTest.h"

namespace game
{
class FlowFileTest : public GameTest
{
protected:
    // The views and actions are returned, while the attributes of the flow element go to
    // m_Settings; what the text leaves out keeps its default there.
    sFlowManagerXMLData Read(const char* text) { return ReadFlow(text, m_Settings); }

    sFlowSettings m_Settings;
};

TEST_F(FlowFileTest, ReadsScreensActionsAndParameters)
{
    // Numbers may have spaces, a sign or an exponent: " 1.5e1 " gives 15 and " +7 " gives 7.
    // Strings keep their spaces, and an unknown type such as double gives an empty parameter. The
    // other flags accept "False" or "TRUE", but exitsOnBack does not.
    const auto flow = Read(R"(<flow popupDepth="-5" clearActionQueue="False">
        <action key="CLOSE"/>
        <view key="MENU" name="Menu" defaultAction="CLOSE" exitsOnBack="True" trackTelemetry="False">
            <parameter key="speed" type="float"> 1.5e1 </parameter>
            <parameter key="count" type="int"> +7 </parameter>
            <parameter key="title" type="string"> a b </parameter>
            <parameter key="odd" type="double">1</parameter>
            <action key="PLAY" view="GAME" loading="true" queue="TRUE"><parameter key="ACTION" type="string">other</parameter></action>
            <deep><action key="HIDDEN"/></deep>
        </view></flow>)");
    EXPECT_FALSE(m_Settings.m_ClearActionQueue);
    EXPECT_EQ(m_Settings.m_PopupDepth, -5);
    EXPECT_EQ(m_Settings.m_OverlayDepth, sFlowSettings::OVERLAY_DEPTH);

    EXPECT_EQ(flow.flowActions.at("CLOSE")->GetParameter("ACTION")->Get<std::string>(), "CLOSE");
    const ViewNode& menu = *flow.views.at("MENU");
    EXPECT_FALSE(menu.ExitsOnBack) << "only the exact word counts";
    EXPECT_FALSE(menu.TrackTelemetry);
    EXPECT_EQ(menu.ContextName, "Menu");
    EXPECT_EQ(menu.GetParameter("speed")->Get<float>(), 15);
    EXPECT_EQ(menu.GetParameter("count")->Get<int>(), 7);
    EXPECT_EQ(menu.GetParameter("title")->Get<std::string>(), " a b ");
    EXPECT_TRUE(menu.GetParameter("odd")->IsEmpty());
    // Actions count only directly under their view, so HIDDEN is not among them.
    EXPECT_EQ(menu.m_Actions.size(), 1u);
    const ActionNode& play = *menu.GetAction("PLAY");
    EXPECT_TRUE(play.Loading && play.Queue && play.Reposition && play.Overlay && !play.Popup);
    // The key of the action is entered as ACTION before the parameters of the text are read.
    EXPECT_EQ(play.GetParameter("ACTION")->Get<std::string>(), "PLAY") << "the first value of a key stays";
}

TEST_F(FlowFileTest, AScreenTakesFromItsBaseWhatItDoesNotSay)
{
    // C comes before its base B, and B before A, so they can't be placed in the order of the text.
    const auto flow = Read(R"(<flow>
        <view key="C" base="B" name="Other"/>
        <view key="B" base="A"><action key="GO" view="C"/><action key="MORE"/></view>
        <view key="A" name="Base" contextName="Ground" exitsOnBack="true" overlayOffset="4">
            <parameter key="p" type="int">1</parameter><action key="GO" view="A"/></view></flow>)");
    ASSERT_EQ(flow.views.size(), 3u);
    const ViewNode &b = *flow.views.at("B"), &c = *flow.views.at("C");
    EXPECT_EQ(b.Name, "Base");
    EXPECT_EQ(b.ContextName, "Ground");
    EXPECT_TRUE(b.ExitsOnBack);
    // The offset is not inherited: A says 4, and B has the default.
    EXPECT_EQ(b.OverlayOffset, ViewNode::OVERLAY_OFFSET);
    EXPECT_EQ(b.GetAction("GO")->View, "C");
    // C's own name wins over the context name "Ground" that it would inherit.
    EXPECT_EQ(c.ContextName, "Other");
    // MORE and one GO: an own action replaces the inherited one with its key.
    EXPECT_EQ(c.m_Actions.size(), 2u);
    EXPECT_EQ(c.GetParameter("p")->Get<int>(), 1);
}

TEST_F(FlowFileTest, ScreensThatCannotBePlacedAreLeftOut)
{
    // X and Y wait for each other, so neither is placed.
    const auto flow =
        Read(R"(<flow><view key="A" name="first"/><view key="A" name="second"/><view key="X" base="Y"/><view key="Y" base="X"/></flow>)");
    EXPECT_EQ(flow.views.size(), 1u);
    EXPECT_EQ(flow.views.at("A")->Name, "first");
    EXPECT_EQ(TakeLogged().back(),
              "There are remaining views to be added, however no more views can be qualified. Fix your inheritance hierarchies!");
}

TEST_F(FlowFileTest, AnyMistakeEmptiesTheFlow)
{
    // In turn: an unclosed flow, a view without a key, an action without a key, a fraction as int,
    // and a flag that is no boolean. Valid views beside the mistake are dropped too.
    for (const char* text : {"<flow><view key='A'/>", "<flow><view name='A'/></flow>", "<flow><view key='A'/><action view='A'/></flow>",
                             "<flow><view key='A'><parameter key='n' type='int'>1.5</parameter></view></flow>",
                             "<flow><view key='A'/><action key='B' popup='maybe'/></flow>"})
    {
        EXPECT_TRUE(Read(text).views.empty()) << text;
        EXPECT_EQ(TakeLogged().size(), 1u) << text;
    }
}
}
