/*
 * Reads a language's texts from XML resources. GetStrings builds the path from the locale's folder
 * name and the file name, and ReadTables passes each file found there to Read.
 */
#include "localization/XmlContentProvider.h"

#include "engine/data/Characters.h"
#include "engine/data/Xml.h"
#include "localization/LocaleCodes.h"

#include <algorithm>

namespace game
{
TextTable XmlContentProvider::GetStrings(const Locale& locale, const std::string& fileName) const
{
    return ReadTables("XML/LocalizedStrings/" + GetPemboLocaleID(locale) + "/" + fileName, &XmlContentProvider::Read);
}

TextTable XmlContentProvider::Read(std::string_view content)
{
    TextTable table;
    for (const engine::XmlElement& entry : engine::ReadXml(content).Descendants("LocalizedString"))
    {
        const auto key = entry.Child("Key"), value = entry.Child("Value");
        // An entry without a key or a Value element is skipped, but an empty Value is kept as an
        // empty text.
        if (!key || !value || key->Text().empty())
            continue;
        std::string text = value->Text();
        // The file holds a backslash and an n, two characters, which become one line feed.
        for (std::size_t mark; (mark = text.find("\\n")) != text.npos;)
            text.replace(mark, 2, "\n");
        table[key->Text()] = text;
    }
    return table;
}

std::string XmlContentProvider::GetPemboLocaleID(const Locale& locale)
{
    using LanguageCodes::ISO6391::Alpha2;
    const Alpha2 language = locale.GetLanguage().m_Alpha2;
    // The two special cases must come before the general rule, which only uppercases the ID and
    // swaps hyphens: es-419 would otherwise give ES_419 instead of ES_LA.
    if (language == Alpha2::ZH && locale.GetScript().m_Alpha4 == ScriptCodes::ISO15924::Alpha4::HANS)
        return "ZH";
    if (language == Alpha2::ES && locale.GetRegion().m_Numeric == RegionCodes::UNM49::Numeric::_419)
        return "ES_LA";
    std::string id = engine::ToUpper(locale.ID());
    std::ranges::replace(id, '-', '_');
    return id;
}
}
