#pragma once

#include "core/json/JsonValue.h"

#include <map>

namespace game
{
// Addresses by key, of which one suits this device: {"GOOGLEPLAY": "https://…", "DEFAULT": "https://…"}.
class UrlMap
{
public:
    UrlMap() = default;
    explicit UrlMap(const Hashtable& urls) { Load(urls); }
    virtual ~UrlMap() = default;

    // In place of those that were there. What is no address under a name is left out.
    void Load(const Hashtable& urls);
    // The one that suits, else the default, else empty.
    std::string GetUrl() const;
    // None when there is none under exactly this key.
    const std::string* GetValue(std::string_view key) const;

protected:
    virtual std::string GetKey() const = 0;

private:
    std::map<std::string, std::string, std::less<>> m_UrlMap;
};

// By the store that the app is made for.
class PlatformSpecificUrl : public UrlMap
{
public:
    using UrlMap::UrlMap;

protected:
    std::string GetKey() const override { return "GOOGLEPLAY"; }
};
}
