#pragma once

#include "localization/ITextProcessor.h"

namespace game
{
// Some languages put no spaces between their words. Their tables mark with ␠ where a line may break, and this makes an
// invisible boundary of each.
class SegmentationProcessor : public ITextProcessor
{
public:
    static constexpr std::string_view SPACE_CONTROL = "\u2420";
    static constexpr std::string_view ZERO_WIDTH_SPACE = "\u200B";

    bool IsSupported(const Locale& locale) const override;
    std::string Process(std::string value) const override;
};
}
