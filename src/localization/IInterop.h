#pragma once

#include "localization/Locale.h"

namespace game
{
// What the device knows about languages.
class IInterop
{
public:
    virtual ~IInterop() = default;

    // None when it does not say, or speaks one that has no code.
    virtual std::optional<Locale> CurrentLocale() const = 0;
    virtual std::string FormatCurrency(const Locale& locale, double value) const = 0;
};
}
