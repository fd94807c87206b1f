#pragma once

#include "engine/canvas/Text.h"
#include "localization/GetLocalizedText.h"

namespace game
{
// A text on a canvas that can be given by its key. It follows the language of the game, as does its font.
class PUIText : public Text
{
    ENGINE_CLASS(PUIText, Text)

public:
    const std::string& LocalizationKey() const { return m_LocalizationKey; }
    // Shows the text of the key; the last text that it had without one counts as the default.
    void SetLocalizationKey(std::string key);
    // A text as it is, whatever key there was.
    void SetValue(const std::string& value);
    // With which it fits its text in.
    void SetLargestSize(int size) { SetFontData(&sFontData::m_MaxSize, size); }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void UpdateLocalization();
    void UpdateFont();
    void OnLocaleUpdated(const class Locale&) { UpdateLocalization(); }

    std::string m_LocalizationKey;
    std::string m_DefaultValue;
    // The one that it is designed with, and the one that stands in for it in this language.
    Ref<Font> m_OwnFont, m_Replacement;
};
}
