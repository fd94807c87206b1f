#pragma once

#include "localization/ITextProcessor.h"

namespace game
{
// Turns Hindi into the letters of an older font, which has a picture for each half letter and wants them in the order in which they are
// drawn, and back. Texts are shown with a font that knows Hindi by itself, so the game doesn't call this: it is for a device that only has
// the older one.
class HindiProcessor : public ITextProcessor
{
public:
    // Where the font's letters begin. It has 256, as the typewriter's keyboard that it follows.
    static constexpr char32_t OFFSET = 0xD000;

    bool IsSupported(const Locale& locale) const override;
    std::string Process(std::string value) const override;
    // What is drawn before or after its letter stays there.
    std::string Revert(std::string value) const;
};
}
