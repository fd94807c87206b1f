/*
 * Loads the code tables for languages, regions and scripts from JSON once per instance and
 * completes partial records from them. A caller passes a part that may hold just one code, and the
 * first equal record is returned in its place. The constructor fills the lists through one shared
 * reader, and afterwards they are only searched.
 */
#include "localization/ReferenceData.h"

#include "core/json/JSONFile.h"
#include "engine/base/PerRun.h"
#include "localization/LocaleCodes.h"

#include <algorithm>

namespace game
{
namespace
{
ArrayList ReadTable(const std::string& name, std::string_view member)
{
    JSONFile document;
    document.Initialize("Configs/Localization/" + name);
    const ArrayList* const records = document.Values().GetList(member);
    // Returns a copy, because the records belong to the document, which ends with this function. A
    // missing list gives an empty table.
    return records ? *records : ArrayList();
}

template <class T>
T Get(const std::vector<T>& records, const T& part)
{
    // Relies on the == of the type to match a part with its full record. The search is linear, and
    // a part without a record comes back unchanged, so its codes are kept.
    const auto found = std::ranges::find(records, part);
    return found == records.end() ? part : *found;
}

Region ToRegion(const Hashtable& record)
{
    return {record.GetValue<RegionCodes::ISO31662::Alpha2>("Alpha2"), record.GetValue<RegionCodes::ISO31662::Alpha3>("Alpha3"),
            record.GetValue<RegionCodes::UNM49::Numeric>("Numeric"), record.GetValue("Name", "")};
}
}

const ReferenceData& ReferenceData::Instance()
{
    static engine::PerRun<ReferenceData> s_Instance;
    return *s_Instance;
}

ReferenceData::ReferenceData()
{
    const auto read = [](const char* name, std::string_view member, auto add)
    {
        // Entries that are not JSON objects are skipped, and the rest of the table is still read.
        for (const JsonValue& value : ReadTable(name, member))
            if (const auto* const record = value.As<Hashtable>())
                add(*record);
    };
    read("ISO-639", "ISO-639",
         [&](const Hashtable& record)
         {
             m_Languages.push_back({record.GetValue<LanguageCodes::ISO6391::Alpha2>("Alpha2"),
                                    record.GetValue<LanguageCodes::ISO6392::Alpha3B>("Alpha3B"),
                                    record.GetValue<LanguageCodes::ISO6392::Alpha3T>("Alpha3T"), record.GetValue("Name", "")});
         });
    // Must be read before the UN-M49 table, which adds only what is not yet in the list.
    read("ISO-3166", "ISO-3166", [&](const Hashtable& record) { m_Regions.push_back(ToRegion(record)); });
    // Areas beside the countries.
    read("UN-M49", "UN-M.49",
         [&](const Hashtable& record)
         {
             // A country found in both tables keeps its ISO-3166 record. The check also covers
             // areas added a moment ago, so a repeated area is stored once.
             if (const Region area = ToRegion(record); std::ranges::find(m_Regions, area) == m_Regions.end())
                 m_Regions.push_back(area);
         });
    read("ISO-15924", "ISO-15924", [&](const Hashtable& record)
         { m_Scripts.push_back({record.GetValue<ScriptCodes::ISO15924::Alpha4>("Alpha4"), record.GetValue("Name", "")}); });
}

Language ReferenceData::GetLanguage(const Language& language) const { return Get(m_Languages, language); }
Region ReferenceData::GetRegion(const Region& region) const { return Get(m_Regions, region); }
Script ReferenceData::GetScript(const Script& script) const { return Get(m_Scripts, script); }
}
