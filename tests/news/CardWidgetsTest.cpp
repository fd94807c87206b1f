/*
 * Builds one scene with a word, two lists, a banner and a fading key, and drives each widget
 * through its own methods to check where things lie, what they show and whom they tell. The scene
 * is written as a resource and loaded in the constructor, so each test begins with fresh widgets.
 * The last test needs no widget of that scene: it loads the advertisement console and a small
 * template for testers, and checks that the one reaches the other.
 */
#include "news/hub/widgets/CardWidgets.h"

#include "ads/debugging/AdvertisementConsole.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "news/hub/widgets/UIIcon.h"
#include "tests/news/NetworkTest.h"

namespace game
{
// Small things that cards are made of, also those that no packaged card has.
class CardWidgetsTest : public NetworkTest
{
protected:
    CardWidgetsTest()
    {
        // Fields that begin with "./" name a child of the object that has the component, and "."
        // names the object itself. The two lists differ only in whether something lies beside
        // them, and Other has no components, so its mere presence has to count.
        ReplaceResource("Scenes/Widgets.scene", R"({ "children": [{
            "name": "Canvas", "components": [{ "type": "RectTransform" }, { "type": "Canvas" }], "children": [
                { "name": "Word", "components": [{ "type": "RectTransform", "m_SizeDelta": [60, 14] },
                                                 { "type": "UILocalizedAdText", "m_AdText": "./Text", "m_AdTextColorFill": "./Band" }],
                  "children": [{ "name": "Text", "components": [{ "type": "RectTransform" }, { "type": "PUIText", "m_Text": "PLÄY" }] },
                               { "name": "Band", "components": [{ "type": "RectTransform" }, { "type": "PUIImage" }] }] },
                { "name": "Alone", "components": [{ "type": "RectTransform" }], "children": [{ "name": "List", "components": [
                    { "type": "RectTransform" }, { "type": "UIResizeScrollRect", "m_ScrollRect": "." }] }] },
                { "name": "Beside", "components": [{ "type": "RectTransform" }], "children": [{ "name": "List", "components": [
                    { "type": "RectTransform" }, { "type": "UIResizeScrollRect", "m_ScrollRect": "." }] }, { "name": "Other" }] },
                { "name": "Banner", "components": [{ "type": "RectTransform" }, { "type": "PUIButton" },
                                                   { "type": "UIBanner", "m_IconImage": "./Face/Icon", "m_BannerImage": "./Wide", "m_AssetType": "Ban" }],
                  "children": [{ "name": "Face", "components": [{ "type": "RectTransform" }], "children": [
                                   { "name": "Icon", "components": [{ "type": "RectTransform" }, { "type": "PUIImage" }] }] },
                               { "name": "Wide", "components": [{ "type": "RectTransform" }, { "type": "PUIImage" }] }] },
                { "name": "Key", "components": [{ "type": "RectTransform" }, { "type": "PUIImage", "m_Colour": [1, 1, 1, 0.5] },
                                                { "type": "UIImageAlpha", "m_TargetImage": ".", "m_Speed": 0.2 }] }
            ] }] })");
        LoadScene("Widgets");
    }
    // In pixels, from the lower left corner of what it lies on.
    Vector2 OffsetOf(const char* parent, const char* child) const
    {
        return m_World->Find(parent)->Child(child)->Get<RectTransform>()->OffsetMin();
    }
};

TEST_F(CardWidgetsTest, ABandGrowsToTheLeftWithItsWord)
{
    // Measured before the updates, so the check holds wherever the band starts. Over the two calls
    // together its left edge moves 24 pixels to the left, and its lower edge stays at the same
    // height.
    const Vector2 before = OffsetOf("Word", "Band");
    for (int i = 0; i < 2; ++i)
        m_World->Find("Word")->Get<UILocalizedAdText>()->UpdateAdText();
    EXPECT_EQ(OffsetOf("Word", "Band"), before - Vector2(24, 0));
}

TEST_F(CardWidgetsTest, AListLeavesRoomForWhatIsBesideIt)
{
    EXPECT_NE(OffsetOf("Alone", "List").y, -275);
    // With a neighbour, the lower edge of the list is set to -275; alone it must end up elsewhere.
    EXPECT_EQ(OffsetOf("Beside", "List").y, -275);
}

TEST_F(CardWidgetsTest, ABannerShowsTwoPicturesAndLeadsToItsGame)
{
    const Ref<UIBanner> banner = m_World->Find("Banner")->Get<UIBanner>();
    // Two textures of their own, so that a mix-up of icon and banner would show in the ids
    // compared below.
    const Held<Texture> icon = Texture::Make(2, 2), wide = Texture::Make(8, 2);
    // A store key is enough for the banner to lead somewhere.
    banner->SetupBanner({.StoreKey = "frog", .AppAcronym = "FGL", .IconTexture = icon}, wide);
    EXPECT_EQ(m_World->Find("Icon")->Get<PUIImage>()->GetSprite().m_Texture.Id(), icon.Id());
    EXPECT_EQ(m_World->Find("Wide")->Get<PUIImage>()->GetSprite().m_Texture.Id(), wide.Id());
    std::string tapped;
    banner->ButtonTapped.Add(banner, [&](const IconMetadata& game) { tapped += game.AppAcronym; });
    banner->OnIconClicked();
    EXPECT_EQ(tapped, "FGL");
    // One that is in no store and has no page leads nowhere.
    banner->SetupBanner({.AppAcronym = "TBK"}, wide);
    banner->OnIconClicked();
    // The handler is still bound, so a second call to it would have made this "FGLTBK".
    EXPECT_EQ(tapped, "FGL");
}

TEST_F(CardWidgetsTest, AKeyComesUpSoftlyAndIsItselfAgainAfterwards)
{
    const Ref<PUIImage> image = m_World->Find("Key")->Get<PUIImage>();
    // The picture turns fully clear at once, before a frame has passed, and rises from there.
    image->Get<UIImageAlpha>()->StartFadeIn();
    float last = image->GetColour().a;
    EXPECT_EQ(last, 0);
    // The fade goes on to full strength, beyond the 0.5 that the picture has of its own. Each
    // frame has to add something, and the assertion ends the test if one doesn't, or this loop
    // would never stop.
    for (; last < 1; last = image->GetColour().a)
    {
        Run(1);
        ASSERT_GT(image->GetColour().a, last);
    }
    // Switching the key off gives the picture its own 0.5 back, so the fade leaves no trace in its
    // colour.
    m_World->Find("Key")->SetActive(false);
    EXPECT_EQ(image->GetColour().a, 0.5f);
}

// For testers

TEST_F(CardWidgetsTest, TheTestersMenuBringsTheConsolesKeyBack)
{
    // Written before the console loads, so that it is already there when the console looks for it.
    WriteFile(DataRoot() / "shared/.PemboGameFiles/internaldevice.json", "{}");
    AdvertisementConsole::Load();
    // Hides the key first, or the last check would hold without the button having done anything.
    AdvertisementConsole::SetToggleButtonVisibility(false);
    const Ref<SceneObject> key = m_World->Find("AdvertisementConsole(Clone)")->Child("Canvas/Open");
    ASSERT_FALSE(key->IsActive());
    ReplaceResource("Test.template",
                    R"({ "components": [{ "type": "PNWDebug", "m_DebugMenu": "./Menu", "m_ToggleAdvertisementHelperConsole": "./Key" }],
        "children": [{ "name": "Menu" }, { "name": "Key", "components": [{ "type": "RectTransform" }, { "type": "Button" }] }] })");
    const Ref<SceneObject> tools = Instantiate(Load<SceneObject>("Test"));
    // The testers' menu is hidden as soon as it is made, though the template leaves it active.
    EXPECT_FALSE(tools->Child("Menu")->IsActive());
    tools->Child("Key")->Get<Button>()->Clicked.Raise();
    EXPECT_TRUE(key->IsActive());
}
}
