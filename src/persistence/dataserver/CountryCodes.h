#pragma once

#include <algorithm>
#include <iterator>
#include <string_view>

namespace game
{
// Two-letter codes of countries (ISO 3166-1), and what the game must know of them.
struct CountryCodes
{
    static constexpr std::string_view UNKNOWN = "XX";
    // Any country or region.
    static constexpr std::string_view WILDCARD = "*";

    // Where the European rules on personal data hold.
    static constexpr std::string_view GDPR[] = { // the European Union and the United Kingdom
        "AT", "BE", "BG", "CY", "CZ", "DE", "DK", "EE", "ES", "FI", "FR", "GB", "GR", "HR", "HU", "IE", "IT", "LT", "LU", "LV", "MT", "NL",
        "PL", "PT", "RO", "SE", "SI", "SK",
        // parts of them overseas
        "GF", "GP", "ME", "MF", "MQ", "RE", "YT", "AX", "GI", "AI", "AW", "BL", "BM", "CW", "FK", "GL", "GS", "IO", "KY", "MS", "NC", "PF",
        "PM", "PN", "SH", "SX", "TC", "TF", "VG", "WF",
        // neighbours with the same rules
        "AD", "LI", "MC", "SM", "VA", "GG", "JE"};
    static constexpr bool IsGdpr(std::string_view countryCode) { return std::ranges::find(GDPR, countryCode) != std::end(GDPR); }
};
}
