/*
 * Checks the effects that stand beside a button and react to it: leading through the flow,
 * changing a picture, trembling and reporting to telemetry. Each test writes a small template or
 * scene as text, instantiates it on the canvas and then presses, moves and lifts a pointer. Many
 * checks come in pairs, one while the key is down and one after it is let go, since an effect has
 * to give back what it changed.
 */
#include "tests/engine/canvas/CanvasTest.h"
#include "tests/support/RecordedTelemetry.h"
#include "ui/flow/FlowManager.h"
#include "ui/toolkit/FlowButtonEffect.h"
#include "ui/toolkit/PUIButton.h"
#include "ui/toolkit/PUIInitializer.h"
#include "ui/toolkit/PUIToggle.h"
#include "ui/toolkit/ShakeButtonEffect.h"

namespace game
{
// What stands beside a button and acts on it.
class ButtonEffectTest : public CanvasTest
{
protected:
    // A button of 100 by 100 in the middle, with a picture of this colour and this effect.
    Ref<SceneObject> MakeButton(const char* effect, const char* colour = "FFFFFF", const char* widget = "PUIButton")
    {
        // The effect's JSON goes in unchanged as the last component, so it must be one complete
        // object. Every call overwrites the same template.
        ReplaceResource("Key.template",
                        std::string(R"({ "components": [ { "type": "RectTransform" }, { "type": "PUIImage", "m_Colour": ")") + colour +
                            R"(" }, { "type": ")" + widget + R"(" }, )" + effect + " ] }");
        return Instantiate(Load<SceneObject>("Key"), m_Canvas->Owner());
    }
};

TEST_F(ButtonEffectTest, ADocumentFromOutsideChangesWhereAKeyLeads)
{
    // The document has to be in place before the launch below reads it.
    ReplaceResource("Configs/PemboUI.json",
                    R"({ "ButtonEffects": { "Old": { "FlowAction": "GO_TO_OLD" }, "Quiet": { "FlowAction": "" } } })");
    PUIInitializer::OnApplicationLaunch();
    const auto effect =
        MakeButton(R"({ "type": "FlowButtonEffect", "m_Action": "GO_HOME", "m_ConfigID": "Old" })")->Get<FlowButtonEffect>();
    // The entry named by m_ConfigID wins over the action in the template.
    EXPECT_EQ(effect->Action(), "GO_TO_OLD");
    const Ref<PemboUIConfiguration> configuration = PUIInitializer::Configuration();
    configuration->LoadFromJsonString(R"({ "ButtonEffects": { "Old": { "FlowAction": "GO_TO_SETTINGS", "UseAgeGate": true }, "": {} } })");
    // The effect looks its action up anew each time: it was made before this document was loaded
    // and still follows it.
    EXPECT_EQ(effect->Action(), "GO_TO_SETTINGS");

    // One without the section, one that lacks the action, and several mistakes leave it as it was.
    for (const char* document : {R"({ "Other": 1 })", R"({ "ButtonEffects": { "Old": 3, "New": { "UseAgeGate": "true" } } })",
                                 R"({ "ButtonEffects": { "Old": { "FlowAction": 7 }, "New": { "UseAgeGate": false } } })"})
        configuration->LoadFromJsonString(document);
    EXPECT_EQ(effect->Action(), "GO_TO_SETTINGS");
    EXPECT_EQ(TakeLogged().size(), 1u);
    // A reference to the live settings, so the last check sees them emptied without asking again.
    // "Old" and "New" are the two entries. Neither "Quiet" with its empty action nor the entry
    // without a name is among them.
    const auto& all = configuration->GetButtonEffectsSettings();
    ASSERT_EQ(all.size(), 2u);
    bool usesGate = true;
    all.at("Old").UseAgeGate(usesGate);
    EXPECT_TRUE(usesGate);
    // The answer comes through the argument. The false for "New" stands in the same document after
    // the mistaken action of "Old", which therefore didn't stop the reading.
    all.at("New").UseAgeGate(usesGate);
    EXPECT_FALSE(usesGate) << "what follows a mistake counts";
    // A list where an object belongs clears all entries, unlike a document that lacks the section.
    configuration->LoadFromJsonString(R"({ "ButtonEffects": [] })");
    EXPECT_TRUE(all.empty());
}

TEST_F(ButtonEffectTest, AKeyHandsOverWhatItsTemplateSays)
{
    ReplaceResource("Flow/Two.xml", R"(<flow>
        <view key="HOME" name="Home"/><view key="GARAGE" name="Garage"/><action key="ON" view="GARAGE"/></flow>)");
    ReplaceResource("Scenes/Home.scene", R"({ "children": [ { "name": "Home", "components": [ { "type": "View" }, { "type": "PUIButton" },
        { "type": "FlowButtonEffect", "m_Action": "ON", "m_Parameters": [ { "Key": "ENGINE", "Value": "Chuffo" } ] } ] } ] })");
    ReplaceResource("Scenes/Garage.scene", R"({ "children": [ { "name": "Garage", "components": [ { "type": "View" } ] } ] })");
    const Ref<FlowManager> flow = FlowManager::Instance();
    // The order matters: while the flow is busy the current view may still change, and it may be
    // null, so both are asked before the key.
    const auto isAt = [&](const char* view) { return !flow->IsBusy() && flow->CurrentView() && flow->CurrentView()->Key() == view; };
    flow->Launch("Flow/Two", "HOME");
    ASSERT_TRUE(RunUntil([&] { return isAt("HOME"); }));
    FindFirst<PUIButton>()->OnSubmit();
    ASSERT_TRUE(RunUntil([&] { return isAt("GARAGE"); }));
    // The pair from the button's template arrives as a parameter of the view that the action
    // opened.
    EXPECT_EQ(flow->CurrentView()->GetParameter("ENGINE")->Get<std::string>(""), "Chuffo");
}

TEST_F(ButtonEffectTest, PicturesChangeAsLongAsAKeyIsPressed)
{
    constexpr const char* LIGHT = R"({ "type": "PressedButtonEffect", "m_PUIImage": "." })";
    // Black is lightened to a grey of 53 when pressed, while 102030 keeps its own bytes: 16, 32,
    // 48.
    for (const auto& [colour, pressed] : {std::pair("000000", Colour32{53, 53, 53}), std::pair("102030", Colour32{16, 32, 48})})
    {
        const auto key = MakeButton(LIGHT, colour);
        const auto picture = key->Get<Image>();
        Press(0, 0);
        EXPECT_EQ(picture->GetColour().ToBytes(), pressed);
        // The key is 100 wide around the middle, so 300 is well outside. The colour returns though
        // the finger is still down.
        MoveTo(300, 0);
        EXPECT_EQ(picture->GetColour(), *Colour::Parse(colour));
        Lift();
        // Otherwise the next key would lie on top of this one at the same spot.
        DestroyNow(key);
    }
    const auto key = MakeButton(R"({ "type": "PressedImageButtonEffect", "m_Image": ".", "m_PressedImage": "Canvas/Icons/Tick" })");
    Press(0, 0);
    EXPECT_EQ(key->Get<Image>()->GetSprite().m_Texture->Name(), "Tick");
    Lift();
    // The picture had no texture before the press, and "none" has to come back as well.
    EXPECT_FALSE(key->Get<Image>()->GetSprite().m_Texture);
}

TEST_F(ButtonEffectTest, ATremblingKeyComesBackToItsPlace)
{
    const auto key = MakeButton(R"({ "type": "ShakeButtonEffect" })");
    // A place away from the origin, so that an effect which returns to zero would be noticed. The
    // key still covers the point that is pressed.
    key->SetLocalPosition({10, 20, 0});
    const auto distance = [&] { return Vector3::Distance(key->LocalPosition(), {10, 20, 0}); };
    Press(0, 0), Run(2);
    EXPECT_EQ(distance(), 0) << "it is off at first";
    Lift();
    key->Get<ShakeButtonEffect>()->SetEnabled(true);
    Press(0, 0), Run(2);
    // The trembling must be visible yet small, and its exact way is left open. After lifting, the
    // place must be exact again.
    EXPECT_TRUE(distance() > 0.5f && distance() < 4) << distance();
    Lift();
    EXPECT_EQ(distance(), 0);
}

TEST_F(ButtonEffectTest, AToggleReportsWhatItWillBe)
{
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    const auto toggle =
        MakeButton(R"({ "type": "TelemetryButtonEffect", "m_EventName": "Music", "m_LogPressedEvent": true, "m_LogReleasedEvent": true })",
                   "FFFFFF", "PUIToggle");
    Tap(0, 0);
    // The press is reported before the toggle has switched, yet both events already name the state
    // it will have, which is on.
    EXPECT_EQ(telemetry->Text(), "Paid.Music_Tapped: Toggled=True Paid.Music_Released: Toggled=True ");
    telemetry->m_Events.clear();
    // By a key too.
    m_Events->SetSelected(toggle);
    // A confirming key has no press of its own to report, so only the release appears. The toggle
    // was on after the tap and now goes off.
    Input::PressKey(eKey::CONFIRM), Run(1);
    EXPECT_EQ(telemetry->Text(), "Paid.Music_Released: Toggled=False ");
}
}
