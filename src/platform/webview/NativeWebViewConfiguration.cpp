#include "platform/webview/NativeWebViewConfiguration.h"

#include "core/log/Depembo.h"

namespace game
{
ENGINE_FIELDS(NativeWebViewConfiguration)

void NativeWebViewConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    PopulateList(document, "Whitelist", m_WhiteList);
    PopulateList(document, "Blacklist", m_BlackList);
}

// One that the document doesn't name stays. With an entry that is no domain the whole document is refused, or a page might open that
// somebody wanted closed.
void NativeWebViewConfiguration::PopulateList(const JSONFile& document, const char* key, std::vector<std::string>& list)
{
    if (!document.ContainsKey(key))
        return;
    std::vector<std::string> domains;
    if (const ArrayList* const entries = document.Values().GetList(key))
        for (const JsonValue& entry : *entries)
        {
            const auto* const domain = entry.As<std::string>();
            if (!domain)
                throw std::invalid_argument(std::string(key) + " holds something else than texts");
            domains.push_back(*domain);
        }
    list = std::move(domains);
    Depembo::Log(DEBUG_TAG, std::string("Loading NativeWebView ") + key + " from Config.");
}

std::string NativeWebViewConfiguration::Join(const std::vector<std::string>& domains)
{
    std::string joined;
    for (const std::string& domain : domains)
        joined += (joined.empty() ? "" : ",") + domain;
    return joined;
}
}
