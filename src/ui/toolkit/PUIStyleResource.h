#pragma once

#include "core/singletons/ScriptableSingleton.h"
#include "engine/canvas/Selectable.h"

namespace game
{
// For pictures that are drawn in three colours of the style.
struct GrayscaleColorBlock
{
    Colour m_BaseColor = WHITE, m_HighlightColor = WHITE, m_OutlineColor = WHITE;
    ENGINE_RECORD(m_BaseColor, m_HighlightColor, m_OutlineColor)
};

// The colours of a canvas screen: a few of its own, and those of its widgets in each state.
class PUIStyleResource : public Asset
{
    ENGINE_CLASS(PUIStyleResource, Asset)

public:
    // What of a widget a style may change.
    enum class eStyleMask
    {
        NONE = 0,
        BACKGROUND = 1,
        SOUND_EFFECTS = 2,
        TEXT = 4,
        DEFAULT = 0x7FFFFFFF,
    };
    static bool ShouldStyleBackground(eStyleMask mask) { return int(mask) & int(eStyleMask::BACKGROUND); }
    static bool ShouldStyleText(eStyleMask mask) { return int(mask) & int(eStyleMask::TEXT); }

    // All clear. Texts have these until they are given others.
    static constexpr sColourBlock NO_COLOURS{CLEAR, CLEAR, CLEAR, CLEAR, 0, 0};

    Colour PrimaryColor() const { return m_PrimaryColor; }
    Colour NeutralColor() const { return m_NeutralColor; }
    Colour TextColor() const { return m_TextColor; }
    Colour BackgroundColor() const { return m_BackgroundColor; }
    const sColourBlock& ButtonColors() const { return m_ButtonColors; }
    const sColourBlock& ButtonTextColors() const { return m_ButtonTextColors; }
    const sColourBlock& ToggleButtonColors() const { return m_ToggleButtonColors; }
    const sColourBlock& ToggleButtonTextColors() const { return m_ToggleButtonTextColors; }
    const sColourBlock& ToggleSwitchColors() const { return m_ToggleSwitchColors; }
    const GrayscaleColorBlock& GrayscaleColors() const { return m_GrayscaleColors; }
    // None without a shader.
    Ref<Material> GrayscaleMaterial() const { return m_GrayscaleMaterial; }

    // For whoever designs a style: all colours of widgets from the primary, neutral and disabled ones, for fingers, or for a
    // television, where the chosen widget is the dark one.
    void GenerateColorSchemeFromPrimaryColor();
    void InitializeAppleTVColors();

protected:
    void OnEnable() override { CreateMaterials(); }
    void OnDisable() override { m_GrayscaleMaterial = {}; }

private:
    void CreateMaterials();
    void FinishColorScheme();

    Colour m_PrimaryColor = BLACK, m_NeutralColor = WHITE, m_DisabledColor{0.5f, 0.5f, 0.5f}, m_TextColor = BLACK;
    // How much darker pressed widgets and outlines are, from 0 to 1.
    float m_DarkeningFactor = 0.5f;
    Colour m_BackgroundColor = BLACK;
    sColourBlock m_ButtonColors, m_ButtonTextColors = NO_COLOURS;
    sColourBlock m_ToggleButtonColors, m_ToggleButtonTextColors = NO_COLOURS;
    sColourBlock m_ToggleSwitchColors;
    Colour m_ToggleSwitchActiveColor = Colour32{57, 185, 126}, m_ToggleSwitchInactiveColor = Colour32{213, 217, 218};
    GrayscaleColorBlock m_GrayscaleColors;
    std::string m_GrayscaleShader;

    Held<Material> m_GrayscaleMaterial;
};

// Names the style of the screens that don't ask for another.
class PUIStyle : public ScriptableSingleton<PUIStyle>
{
    ENGINE_CLASS(PUIStyle, ScriptableSingleton<PUIStyle>)

public:
    static constexpr std::string_view RESOURCE_PATH = "UI/Styles/DefaultStyle";

    // None without the asset.
    static Ref<PUIStyleResource> Style() { return Instance() ? Instance()->m_StyleResource : nullptr; }

private:
    Ref<PUIStyleResource> m_StyleResource;
};
}
