#pragma once

#include "engine/canvas/Text.h"
#include "localization/GetLocalizedText.h"
#include "ui/toolkit/IPUIButton.h"

namespace game
{
// A text on a canvas that can be given by its key. It follows the language of the game, as do its font and its style. Words that
// are written without spaces between them may be parted by spaces of no width, where a line may end.
class PUIText : public Text, public ICanvasElement, public IPUIElement
{
    ENGINE_CLASS(PUIText, Text)

public:
    bool IsLocalized() const { return !m_LocalizationKey.empty(); }
    const std::string& LocalizationKey() const { return m_LocalizationKey; }
    // Shows the text of the key; the last text that it had without one counts as the default.
    void SetLocalizationKey(std::string key);
    // A text as it is, whatever key there was.
    void SetValue(const std::string& value);
    // With which it fits its text in.
    void SetLargestSize(int size) { SetFontData(&sFontData::m_MaxSize, size); }
    // Chinese, Japanese and Korean are neither bold nor slanted, whatever is asked for.
    eFontStyle Style() const { return FontData().m_FontStyle; }
    void SetStyle(eFontStyle style);

    void OnLayoutCompleted() override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void UpdateLocalization();
    void UpdateStyle(std::string_view language);
    void UpdateFont();
    void Show(std::string value);
    void OnLocaleUpdated(const class Locale&) { UpdateLocalization(); }

    std::string m_LocalizationKey;
    std::string m_DefaultValue;
    // What it is designed with, and what stands in for that in this language.
    Ref<Font> m_OwnFont, m_Replacement;
    eFontStyle m_FontStyle = eFontStyle::NORMAL, m_ShownStyle = eFontStyle::NORMAL;
    // Its lines may begin with what must not stand there.
    bool m_RequiresReformatting = false;
};
}
