/*
 * Compares and searches texts in the modes of eComparison. Compare uses ICU's root collation for
 * the culture modes and bytes for the ordinal ones, while the searches fold both texts and then
 * look for equal bytes. Modes with odd numbers ignore case, which is tested by int(mode) % 2, so
 * the numbering must keep to that.
 */
#include "engine/data/Comparison.h"

#include "engine/data/Characters.h"

#include <unicode/coll.h>
#include <unicode/normalizer2.h>

#include <memory>
#include <stdexcept>

namespace engine
{
namespace
{
// Tertiary strength tells a from A; secondary stops at accents, so a equals A but not á.
std::unique_ptr<icu::Collator> MakeCollator(UColAttributeValue strength)
{
    UErrorCode status = U_ZERO_ERROR;
    std::unique_ptr<icu::Collator> collator(icu::Collator::createInstance(icu::Locale::getRoot(), status));
    if (U_SUCCESS(status))
        collator->setAttribute(UCOL_STRENGTH, strength, status);
    if (U_FAILURE(status))
        throw std::runtime_error(std::string("the order of letters is missing: ") + u_errorName(status));
    return collator;
}

int Collate(const icu::Collator& collator, std::string_view a, std::string_view b)
{
    UErrorCode status = U_ZERO_ERROR;
    return collator.compareUTF8({a.data(), int(a.size())}, {b.data(), int(b.size())}, status);
}

// What is equal in this mode becomes the same text: é can be one character or two.
std::string Fold(std::string_view text, eComparison mode)
{
    std::string folded(text);
    // Only the culture modes compose, so there an e with a separate accent is found as é; in the
    // ordinal modes the two differ.
    if (mode < eComparison::ORDINAL)
    {
        UErrorCode status = U_ZERO_ERROR;
        icu::UnicodeString composed = icu::Normalizer2::getNFCInstance(status)->normalize(icu::UnicodeString::fromUTF8(folded), status);
        folded.clear();
        composed.toUTF8String(folded);
    }
    return int(mode) % 2 ? ToUpper(folded) : folded;
}
}

int Compare(std::string_view a, std::string_view b, eComparison mode)
{
    // Made on the first call in whatever mode, so missing ICU data throws even for an ordinal
    // comparison.
    static const auto s_Exact = MakeCollator(UCOL_TERTIARY), s_IgnoringCase = MakeCollator(UCOL_SECONDARY);
    // Bytes of UTF-8 compare in the same order as their code points.
    if (mode == eComparison::ORDINAL)
        return a.compare(b);
    if (mode == eComparison::ORDINAL_IGNORE_CASE)
        return ToUpper(a).compare(ToUpper(b));
    return Collate(int(mode) % 2 ? *s_IgnoringCase : *s_Exact, a, b);
}

bool Contains(std::string_view text, std::string_view part, eComparison mode)
{
    return Fold(text, mode).find(Fold(part, mode)) != std::string::npos;
}
bool StartsWith(std::string_view text, std::string_view part, eComparison mode) { return Fold(text, mode).starts_with(Fold(part, mode)); }
bool EndsWith(std::string_view text, std::string_view part, eComparison mode) { return Fold(text, mode).ends_with(Fold(part, mode)); }
}
