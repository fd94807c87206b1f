/*
 * Turns a tag into the parts of a locale, and the parts back into one fixed spelling. Parse reads
 * the codes, the constructor has ReferenceData complete them, and the ID is put together from the
 * completed parts. Since equality means a shared code, comparing with a default part serves as the
 * test for an empty one.
 */
#include "localization/Locale.h"

#include "engine/base/Source.h"
#include "engine/data/Characters.h"
#include "engine/data/Format.h"
#include "localization/LocaleCodes.h"
#include "localization/ReferenceData.h"

#include <ranges>

namespace game
{
namespace
{
// Whether two parts share a code of one list, or neither has any. Each pair holds the codes of one list.
template <class... Code>
bool AreSame(std::pair<Code, Code>... codes)
{
    // None does not count as shared. {US, USA} equals {USA}, but {US} alone differs from {USA}
    // alone, as they meet in no list. So two parts that both equal a third need not equal each
    // other.
    return ((codes.first != Code::None && codes.first == codes.second) || ...) ||
           ((codes.first == Code::None && codes.second == Code::None) && ...);
}

// "_419" is "419".
template <class Code>
std::string Name(Code code)
{
    const std::string_view name = NameOf(code);
    return code == Code::None ? "" : std::string(name.substr(name.starts_with('_')));
}

// The first that there is.
std::string FirstOf(std::initializer_list<std::string> names)
{
    const auto found = std::ranges::find_if(names, [](const std::string& name) { return !name.empty(); });
    return found == names.end() ? "" : *found;
}

template <class Code>
Code CodeNamed(std::string name)
{
    // An enum member can't begin with a digit, so "419" is looked up as _419.
    if (!name.empty() && IsDigit(name[0]))
        name.insert(0, 1, '_');
    return MemberNamed<Code>(name, true).value_or(Code::None);
}
}

std::string Language::GetTag() const { return ToLower(FirstOf({Name(m_Alpha2), Name(m_Alpha3B), Name(m_Alpha3T)})); }

std::string Region::GetTag() const { return FirstOf({Name(m_Alpha2), Name(m_Alpha3), Name(m_Numeric)}); }

std::string Script::GetTag() const
{
    const std::string name = Name(m_Alpha4);
    // HANS becomes "Hans". The min keeps substr from throwing when the name is empty.
    return name.substr(0, 1) + ToLower(std::string_view(name).substr(std::min<std::size_t>(name.size(), 1)));
}

bool Language::operator==(const Language& other) const
{
    return AreSame(std::pair(m_Alpha2, other.m_Alpha2), std::pair(m_Alpha3B, other.m_Alpha3B), std::pair(m_Alpha3T, other.m_Alpha3T));
}

bool Region::operator==(const Region& other) const
{
    return AreSame(std::pair(m_Alpha2, other.m_Alpha2), std::pair(m_Alpha3, other.m_Alpha3), std::pair(m_Numeric, other.m_Numeric));
}

std::string Language::ToString() const
{
    return Format("Language (Alpha2={0}, Alpha3B={1}, Alpha3T={2}, Name=\"{3}\")", m_Alpha2, m_Alpha3B, m_Alpha3T, m_Name);
}

std::string Region::ToString() const
{
    return Format("Region (Alpha2={0}, Alpha3={1}, Name=\"{2}\", Numeric={3})", m_Alpha2, m_Alpha3, m_Name, m_Numeric);
}

std::string Script::ToString() const { return Format("Script (Alpha4={0}, Name=\"{1}\")", m_Alpha4, m_Name); }

std::optional<Locale> Locale::Parse(std::string_view tag)
{
    Language language;
    Region region;
    Script script;
    bool isFirst = true;
    // A later part is tried as a script until one is found, and otherwise as a region. So
    // "en-US-Latn" and "en-Latn-US" give the same ID.
    for (const auto range : std::views::split(tag, '-'))
    {
        const std::string part(range.begin(), range.end());
        if (std::exchange(isFirst, false))
        {
            language.m_Alpha2 = CodeNamed<LanguageCodes::ISO6391::Alpha2>(part);
            if (language == Language())
                return {};
        }
        else if (const Script found{CodeNamed<ScriptCodes::ISO15924::Alpha4>(part)}; script == Script() && !(found == Script()))
            script = found;
        else if (region == Region())
        {
            // Letters come first, then the number: "419" is no Alpha2 code, so "es-419" finds its
            // region in the second list.
            region.m_Alpha2 = CodeNamed<RegionCodes::ISO31662::Alpha2>(part);
            if (region == Region())
                region.m_Numeric = CodeNamed<RegionCodes::UNM49::Numeric>(part);
        }
    }
    // An empty tag splits into no parts at all, which leaves isFirst set.
    return isFirst ? std::nullopt : std::optional(Locale(language, region, script));
}

// The ID is made from the members, not from the arguments, so m_ID must stay declared after the
// parts.
Locale::Locale(const Language& language, const Region& region, const Script& script)
    : m_Language(ReferenceData::Instance().GetLanguage(language)), m_Region(ReferenceData::Instance().GetRegion(region)),
      m_Script(ReferenceData::Instance().GetScript(script)), m_ID(FormatLanguageTag(m_Language, m_Region, m_Script))
{
    if (language == Language())
        throw std::invalid_argument("language: a locale needs one");
}

std::string Locale::FormatLanguageTag(const Language& language, const Region& region, const Script& script)
{
    std::string tag = language.GetTag();
    // The script goes before the region, as in "zh-Hant-TW".
    for (const std::string& part : {script.GetTag(), region.GetTag()})
        if (!part.empty())
            tag += "-" + part;
    return tag;
}

std::string Locale::ToString() const
{
    return Format("Locale (ID=\"{0}\", Language={1}, Region={2}, Script={3})", m_ID, m_Language.ToString(), m_Region.ToString(),
                  m_Script.ToString());
}

void ReadValue(const Source& source, std::optional<Locale>& value)
{
    value.reset();
    if (source.IsNull())
        return;
    // Null has already returned as no locale; a tag that Parse refuses is reported.
    if (const auto tag = source.Text())
        if (value = Locale::Parse(*tag); !value)
            source.Fail("\"" + *tag + "\" is no language");
}

void ReadValue(const Source& source, std::vector<Locale>& value)
{
    value.clear();
    for (std::size_t i = 0; i < source.Size(); ++i)
    {
        std::optional<Locale> locale;
        ReadValue(source[i], locale);
        // Null entries are left out, so positions here can differ from those in the asset.
        if (locale)
            value.push_back(*locale);
    }
}
}
