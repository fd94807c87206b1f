#pragma once

#include <string>
#include <vector>

namespace game
{
// In which country and region the data server has seen this device. The last answer is kept for the next start.
class DataServerClientLocale
{
public:
    struct SaveManagerKeys
    {
        static constexpr const char* LAST_KNOWN_COUNTRY_CODE = "LastKnownCountryCode";
        static constexpr const char* LAST_KNOWN_REGION_CODE = "LastKnownRegionCode";
    };

    // "XX" as long as nothing is known; setting an empty one means that too.
    const std::string& CountryCode() { return Get(m_CountryCode, SaveManagerKeys::LAST_KNOWN_COUNTRY_CODE); }
    void SetCountryCode(const std::string& code) { Set(m_CountryCode, SaveManagerKeys::LAST_KNOWN_COUNTRY_CODE, code); }
    const std::string& RegionCode() { return Get(m_RegionCode, SaveManagerKeys::LAST_KNOWN_REGION_CODE); }
    void SetRegionCode(const std::string& code) { Set(m_RegionCode, SaveManagerKeys::LAST_KNOWN_REGION_CODE, code); }

    // Whether the European rules on personal data hold in any of them.
    static bool IsGdprComplianceRequired(const std::vector<std::string>& countryCodes);
    static bool IsUnknownCountryCode(std::string_view countryCode);

private:
    static const std::string& Get(std::string& held, const char* saveKey);
    static void Set(std::string& held, const char* saveKey, const std::string& code);

    std::string m_CountryCode, m_RegionCode;
};
}
