#pragma once

#include "localization/IInterop.h"

namespace game
{
// Asks the device's own class for languages, each time anew.
class AndroidInterop : public IInterop
{
public:
    std::optional<Locale> CurrentLocale() const override;
    std::string FormatCurrency(const Locale& locale, double value) const override;
};
}
