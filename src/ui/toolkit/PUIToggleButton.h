#pragma once

#include "ui/toolkit/PUIText.h"
#include "ui/toolkit/PUIToggle.h"

namespace game
{
// Looks like a button that stays pressed while it is on.
class PUIToggleButton : public PUIToggle
{
    ENGINE_CLASS(PUIToggleButton, PUIToggle)

public:
    // Empty without a label.
    std::string GetTextValue() const { return m_Text ? m_Text->GetText() : ""; }
    void SetTextValue(const std::string& value);
    // None, and normal, without a label.
    Ref<Font> GetFont() const { return m_Text ? m_Text->GetFont() : nullptr; }
    void SetFont(Ref<Font> font);
    eFontStyle FontStyle() const { return m_Text ? m_Text->Style() : eFontStyle::NORMAL; }
    void SetFontStyle(eFontStyle style);

    void SetStyle(Ref<PUIStyleResource> style) override;

protected:
    void OnCreate() override;
    void ShowState(eSelectionState state, bool isInstant) override;
    void ShowValue(bool isInstant) override;

private:
    Ref<PUIText> m_Text;
    sColourBlock m_TextColors = PUIStyleResource::NO_COLOURS;
};
}
