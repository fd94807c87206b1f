/*
 * Checks how a PUIStyleResource turns a few colours into whole blocks of them, and how widgets
 * take these on. MakeStyle writes a resource from a piece of JSON and loads it. A test then either
 * lets the style work out its colours and compares them as text, or hands it to widgets through
 * SetStyle and reads their tints, materials and flags.
 */
#include "tests/engine/canvas/CanvasTest.h"
#include "ui/toolkit/PUIToggleButton.h"
#include "ui/toolkit/Stylers.h"

namespace game
{
class StyleTest : public CanvasTest
{
protected:
    // json is a list of properties without braces and without a comma at its end, as it is put
    // between the type and the closing brace. Each call replaces the same resource.
    Ref<PUIStyleResource> MakeStyle(const std::string& json)
    {
        ReplaceResource("Style.asset", R"({ "type": "PUIStyleResource", )" + json + " }");
        return Load<PUIStyleResource>("Style");
    }
    static std::string Text(const sColourBlock& block)
    {
        // The order is normal, highlighted, pressed, disabled, each with six digits and a space.
        // Alpha is left out, so blocks that differ only in it give the same text.
        std::string text;
        for (const Colour colour : {block.m_Normal, block.m_Highlighted, block.m_Pressed, block.m_Disabled})
        {
            const Colour32 c = colour.ToBytes();
            char hex[10];
            std::snprintf(hex, sizeof hex, "%02X%02X%02X ", c.r, c.g, c.b);
            text += hex;
        }
        return text;
    }
};

TEST_F(StyleTest, AWholeSchemeFollowsFromAFewColours)
{
    const auto style = MakeStyle(R"("m_PrimaryColor": "0000FF", "m_NeutralColor": "FFFFFF", "m_DisabledColor": "808080",
        "m_ToggleSwitchActiveColor": "00FF00", "m_ToggleSwitchInactiveColor": "C0C0C0", "m_ButtonColors": { "m_FadeDuration": 0.7 })");
    style->GenerateColorSchemeFromPrimaryColor();
    // E6E6E6 is 0.9 of white: 255 * 0.9 = 229.5, rounded to 230.
    EXPECT_EQ(Text(style->ButtonColors()), "FFFFFF FFFFFF E6E6E6 808080 ");
    // 4040FF is the primary colour a quarter of the way to white, and 404040 is half of the
    // disabled 808080.
    EXPECT_EQ(Text(style->ButtonTextColors()), "000000 4040FF 0000FF 404040 ");
    // 8080FF lies halfway between the neutral white and the primary blue.
    EXPECT_EQ(Text(style->ToggleButtonColors()), "FFFFFF FFFFFF 8080FF 808080 ");
    EXPECT_EQ(Text(style->ToggleButtonTextColors()), "0000FF 4040FF 000000 4040C0 ");
    // 008000 is half of the active colour: 127.5 is rounded to 128, which is 80.
    EXPECT_EQ(Text(style->ToggleSwitchColors()), "00FF00 008000 008000 C0C0C0 ");
    // Working out the scheme replaces colours only; the duration from the JSON stays.
    EXPECT_EQ(style->ButtonColors().m_FadeDuration, 0.7f);
    style->InitializeAppleTVColors();
    EXPECT_EQ(Text(style->ButtonColors()), "FFFFFF 0000DF 000080 808080 ");
    EXPECT_EQ(Text(style->ButtonTextColors()), "000000 0000FF FFFFFF 808080 ");
    // Highlighted is now half of the inactive colour: C0 is 192, and its half, 96, is 60.
    EXPECT_EQ(Text(style->ToggleSwitchColors()), "00FF00 606060 008000 C0C0C0 ");
    EXPECT_EQ(style->BackgroundColor(), Colour(0, 0, 1));
    EXPECT_EQ(style->TextColor(), BLACK);
}

TEST_F(StyleTest, AStyleChangesOnlyWhatTheMaskOfAWidgetAllows)
{
    const auto style = MakeStyle(R"("m_ButtonColors": { "m_Normal": "FF0000" }, "m_ButtonTextColors": { "m_Normal": "00FF00" },
        "m_ToggleButtonColors": { "m_Normal": "FF0000" }, "m_ToggleButtonTextColors": { "m_Normal": "00FF00" })");
    // The last counts, since the desktop has the same widgets as phones.
    constexpr const char* PLATFORMS = R"("m_PlatformSpecificStyleMasks": { "m_KeyValuePairList": [ { "m_Key": "TVOS", "m_Value": "TEXT" },
        { "m_Key": "ANDROID", "m_Value": "BACKGROUND" }, { "m_Key": "ANDROID", "m_Value": "NONE" } ] })";
    // Builds a key with the given widget and mask, styles it and names the parts that took the
    // style: a red picture gives "key ", a green text "label". mask has to hold at least one
    // property, because a comma stands before it.
    const auto colours = [&](const std::string& widget, const std::string& mask)
    {
        ReplaceResource("Key.template", R"({ "components": [ { "type": "RectTransform" }, { "type": "Image" }, { "type": ")" + widget +
                                            R"(", "m_Text": "./Label", )" + mask + R"( }, { "type": "ButtonStyler" } ],
            "children": [ { "name": "Label", "components": [ { "type": "PUIText" } ] } ] })");
        const auto key = Instantiate(Load<SceneObject>("Key"), m_Canvas->Owner());
        for (const auto& styled : key->GetAll<IPUIStylable>())
            styled->SetStyle(style);
        return (key->Get<Image>()->Tint() == Colour(1, 0, 0) ? "key " : "") +
               std::string(key->Child("Label")->Get<PUIText>()->Tint() == Colour(0, 1, 0) ? "label" : "");
    };
    // For a PUIButton, BACKGROUND decides over the key and its label together, and with TEXT alone
    // neither changes. The PUIToggleButton further down treats the two apart.
    EXPECT_EQ(colours("PUIButton", R"("m_DefaultStyleMask": "BACKGROUND")"), "key label");
    EXPECT_EQ(colours("PUIButton", R"("m_DefaultStyleMask": "TEXT")"), "");
    EXPECT_EQ(colours("PUIButton", PLATFORMS), "key label");
    EXPECT_EQ(colours("PUIToggleButton", R"("m_IsOn": false)"), "key label");
    EXPECT_EQ(colours("PUIToggleButton", R"("m_DefaultStyleMask": "TEXT")"), "label");
    // The same as BACKGROUND alone would give: the key is coloured and the label is not.
    EXPECT_EQ(colours("PUIToggleButton", PLATFORMS), "key ");
}

TEST_F(StyleTest, PicturesAndTextsTakeTheirPartOfIt)
{
    const auto style =
        MakeStyle(R"("m_PrimaryColor": "102030", "m_NeutralColor": "405060", "m_TextColor": "000000C8", "m_BackgroundColor": "FFEBC4",
        "m_GrayscaleShader": "Grayscale", "m_GrayscaleColors": { "m_BaseColor": "FF0000" })");
    using eType = GraphicColorStyler::eColorType;
    // An inverted colour is 255 minus each part, while alpha is kept: 40, 50 and 60 become BF, AF
    // and 9F, but C8 stays C8. Colours given with six digits have the alpha FF.
    for (const auto& [type, colour] : {std::pair(eType::DEFAULT, "000000C8"),
                                       {eType::TEXT_INVERTED, "FFFFFFC8"},
                                       {eType::NEUTRAL, "405060FF"},
                                       {eType::NEUTRAL_INVERTED, "BFAF9FFF"},
                                       {eType::PRIMARY, "102030FF"},
                                       {eType::PRIMARY_INVERTED, "EFDFCFFF"}})
        EXPECT_EQ(GraphicColorStyler::GetColor(*style, type).ToBytes(), Colour::Parse(colour)->ToBytes()) << colour;

    const auto picture = MakeWidget<PUIGrayscaleImage>("picture", {0, 0, 10, 10});
    picture->SetStyle(style);
    // Ends the test here if there is none, as the next line reads from the material.
    ASSERT_TRUE(picture->GetMaterial());
    EXPECT_EQ(picture->GetMaterial()->GetColour("_GrayscaleBaseColor"), Colour(1, 0, 0));

    const auto ground = Make<PUIImage>("ground", m_Canvas->Owner());
    const auto background = ground->Owner()->AddComponent<PUIBackground>();
    background->SetStyle(style);
    EXPECT_EQ(ground->GetColour(), *Colour::Parse("FFEBC4"));
    // The background switches its image off and on along with itself. Setting the whole object
    // inactive is another matter: the image's own flag must stay on.
    background->SetEnabled(false);
    EXPECT_FALSE(ground->IsEnabled());
    background->SetEnabled(true);
    ground->Owner()->SetActive(false);
    EXPECT_TRUE(ground->IsEnabled());
}
}
