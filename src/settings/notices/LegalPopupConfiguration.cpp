/*
 * Reads the notice from its JSON settings, with a default for each value that is absent. Links are
 * read one by one into PopupItems, which LegalPromptView later turns into rows.
 */
#include "settings/notices/LegalPopupConfiguration.h"

#include "persistence/configuration/ReadSetting.h"

namespace game
{
ENGINE_FIELDS(LegalPopupConfiguration)

namespace
{
LegalPopupConfiguration::PopupItem ReadLink(const Hashtable& link)
{
    // A link that says nothing about the gate gets one.
    LegalPopupConfiguration::PopupItem item{.m_Text = ReadSetting(link, "Text", std::string()),
                                            .m_UseAgeGate = ReadSetting(link, "UseAgeGate", true)};
    // Without a table of addresses the map stays as it was made, and the link is still listed.
    if (const JsonValue* const urls = link.Find("URL"); urls && urls->As<Hashtable>())
        item.m_UrlMap.Load(*urls->As<Hashtable>());
    return item;
}
}

void LegalPopupConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    m_Enabled = ReadSetting(values, "Enabled", false);
    m_TitleKey = ReadSetting(values, "TitleKey", std::string());
    m_MessageKey = ReadSetting(values, "MessageKey", std::string());
    m_ShowCloseButton = ReadSetting(values, "ShowCloseButton", false);
    m_InternalForceShow = ReadSetting(values, "InternalForceShow", false);
    m_ESRBLogo = ExternalLogo::Read(values, "ESRB", {.UseAgeGate = true});
    // The same object can be loaded again, as LegalView does, and would otherwise gather its links
    // twice.
    m_Links.clear();
    const JsonValue* const links = values.Find("Links");
    // A missing list counts as empty, and entries that aren't tables are passed over.
    for (const JsonValue& link : links && links->As<ArrayList>() ? *links->As<ArrayList>() : ArrayList())
        if (const Hashtable* const table = link.As<Hashtable>())
            m_Links.push_back(ReadLink(*table));
}
}
