/*
 * Gives three-letter language codes for choosing a film's sound, either from the game's
 * localization service or from a fixed table of two-letter codes.
 */
#include "platform/video/VideoLanguages.h"

#include "core/singletons/CoreServices.h"
#include "engine/data/Comparison.h"
#include "localization/ILocalizationService.h"
#include "localization/LocaleCodes.h"

namespace game
{
namespace
{
// These are the bibliographic forms of ISO 639-2, such as "ger" and "fre", not "deu" and "fra".
constexpr std::pair<std::string_view, const char*> CODES[] = {
    {"ar", "ara"}, {"de", "ger"}, {"en", "eng"}, {"es", "spa"}, {"fr", "fre"}, {"id", "ind"}, {"it", "ita"}, {"ja", "jpn"}, {"ko", "kor"},
    {"ms", "may"}, {"nl", "dut"}, {"pt", "por"}, {"ru", "rus"}, {"sv", "swe"}, {"th", "tha"}, {"tr", "tur"}, {"zh", "chi"},
};
}

std::vector<std::string> LocalizationUtility::GetFallbackLanguageIdentifiers()
{
    std::vector<std::string> identifiers;
    const auto service = CoreServices::Get<ILocalizationService>();
    // A missing service and a service without a locale both leave the list empty.
    const auto locale = service ? service->GetLocale() : std::nullopt;
    if (locale)
        for (const Locale& one : service->GetFallbacks(*locale))
            identifiers.emplace_back(EnumOf<LanguageCodes::ISO6392::Alpha3B>().Name(std::int64_t(one.GetLanguage().m_Alpha3B)));
    return identifiers;
}

std::string Languages::GetAudioTrackLanguageCode(std::string_view iso6391)
{
    // The whole code must match, in any case: "DE" gives "ger", but "de-AT" gives nothing.
    for (const auto& [two, three] : CODES)
        if (engine::EqualsIgnoringCase(two, iso6391))
            return three;
    return "";
}
}
