#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The codes themselves stand in LocaleCodes.h.
namespace game::LanguageCodes::ISO6391
{
enum class Alpha2 : std::uint16_t;
}
namespace game::LanguageCodes::ISO6392
{
enum class Alpha3B : std::uint16_t;
enum class Alpha3T : std::uint16_t;
}
namespace game::RegionCodes::ISO31662
{
enum class Alpha2 : std::uint16_t;
enum class Alpha3 : std::uint16_t;
}
namespace game::RegionCodes::UNM49
{
enum class Numeric : std::uint16_t;
}
namespace game::ScriptCodes::ISO15924
{
enum class Alpha4 : std::uint16_t;
}

namespace engine
{
class Source;
}

namespace game
{
// The parts of a locale are the same when they share a code of one list, or when neither has any. So a part with one code
// finds the whole record in the ReferenceData. GetTag gives the part as it stands in a tag; empty without a code.

struct Language
{
    LanguageCodes::ISO6391::Alpha2 m_Alpha2{};
    // Bibliographic, and terminological where that differs.
    LanguageCodes::ISO6392::Alpha3B m_Alpha3B{};
    LanguageCodes::ISO6392::Alpha3T m_Alpha3T{};
    // In English.
    std::string m_Name{};

    std::string GetTag() const;
    std::string ToString() const;
    bool operator==(const Language& other) const;
};

// A country, or an area such as Latin America.
struct Region
{
    RegionCodes::ISO31662::Alpha2 m_Alpha2{};
    RegionCodes::ISO31662::Alpha3 m_Alpha3{};
    RegionCodes::UNM49::Numeric m_Numeric{};
    std::string m_Name{};

    std::string GetTag() const;
    std::string ToString() const;
    bool operator==(const Region& other) const;
};

struct Script
{
    ScriptCodes::ISO15924::Alpha4 m_Alpha4{};
    std::string m_Name{};

    std::string GetTag() const;
    std::string ToString() const;
    bool operator==(const Script& other) const { return m_Alpha4 == other.m_Alpha4; }
};

// What a player speaks, and where: "en", "pt-BR", "zh-Hans", "es-419". Texts, fonts and voices are chosen by it.
class Locale
{
public:
    // None when the tag does not begin with a language of two letters. What else it has and nobody knows is left out.
    static std::optional<Locale> Parse(std::string_view tag);
    // Each part may hold one code only; the others and the names are filled in. Throws std::invalid_argument without a language.
    explicit Locale(const Language& language, const Region& region = {}, const Script& script = {});

    // The tag. Always written the same way, so that it can name folders and keys.
    const std::string& ID() const { return m_ID; }
    const Language& GetLanguage() const { return m_Language; }
    const Region& GetRegion() const { return m_Region; }
    const Script& GetScript() const { return m_Script; }

    static std::string FormatLanguageTag(const Language& language, const Region& region, const Script& script);
    std::string ToString() const;
    bool operator==(const Locale& other) const { return m_ID == other.m_ID; }

private:
    Language m_Language;
    Region m_Region;
    Script m_Script;
    std::string m_ID;
};

// In assets, a locale is its tag.
void ReadValue(const engine::Source& source, std::optional<Locale>& value);
void ReadValue(const engine::Source& source, std::vector<Locale>& value);
}
