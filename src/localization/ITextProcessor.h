#pragma once

#include "localization/Locale.h"

namespace game
{
// A last step for the texts of some languages, before they are shown.
class ITextProcessor
{
public:
    virtual ~ITextProcessor() = default;

    virtual bool IsSupported(const Locale& locale) const = 0;
    virtual std::string Process(std::string value) const = 0;
};
}
