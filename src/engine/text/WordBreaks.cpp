/*
 * Lets ICU's word iterator for Thai walk over the text and gathers each boundary it stops at, the
 * start and the end included. Without an iterator the list stays empty.
 */
#include "engine/text/WordBreaks.h"

#include <unicode/brkiter.h>

namespace engine
{
std::vector<std::size_t> FindWordBreaks(std::u32string_view text)
{
    // Reading the dictionary takes a while.
    static const std::unique_ptr<icu::BreakIterator> s_Words = []
    {
        UErrorCode error = U_ZERO_ERROR;
        std::unique_ptr<icu::BreakIterator> words(icu::BreakIterator::createWordInstance(icu::Locale("th"), error));
        return U_SUCCESS(error) ? std::move(words) : nullptr;
    }();
    std::vector<std::size_t> breaks;
    if (!s_Words)
        return breaks;

    const icu::UnicodeString units = icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(text.data()), int(text.size()));
    s_Words->setText(units);
    for (int at = s_Words->first(); at != icu::BreakIterator::DONE; at = s_Words->next())
        breaks.push_back(std::size_t(units.countChar32(0, at)));
    return breaks;
}
}
