#pragma once

#include "localization/Locale.h"
#include "ui/toolkit/PUIToggleButton.h"

namespace game
{
// One language to choose, written as those who speak it write it.
class LanguageToggleButton : public PUIToggleButton
{
    ENGINE_CLASS(LanguageToggleButton, PUIToggleButton)

public:
    const std::optional<Locale>& GetLocale() const { return m_Locale; }
    // After its text. The font becomes one that has its letters.
    void SetLocale(const Locale& locale);

private:
    std::optional<Locale> m_Locale;
};
}
