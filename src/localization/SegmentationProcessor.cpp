/*
 * Turns the visible mark for a possible line break into a zero-width space, for Japanese, Korean,
 * Thai and Chinese.
 */
#include "localization/SegmentationProcessor.h"

#include "localization/LocaleCodes.h"

#include <algorithm>

namespace game
{
bool SegmentationProcessor::IsSupported(const Locale& locale) const
{
    using enum LanguageCodes::ISO6391::Alpha2;
    const auto languages = {JA, KO, TH, ZH};
    return std::ranges::find(languages, locale.GetLanguage().m_Alpha2) != languages.end();
}

std::string SegmentationProcessor::Process(std::string value) const
{
    // Each round removes one mark and the replacement contains none, so the loop ends.
    for (std::size_t mark; (mark = value.find(SPACE_CONTROL)) != value.npos;)
        value.replace(mark, SPACE_CONTROL.size(), ZERO_WIDTH_SPACE);
    return value;
}
}
