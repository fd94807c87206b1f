/*
 * Reads a logo's settings from a JSON text that is itself one value of a configuration; an empty
 * text gives the caller's fallback whole.
 */
#include "settings/ExternalLogo.h"

#include "core/json/JSONFile.h"
#include "persistence/configuration/ReadSetting.h"

namespace game
{
ExternalLogo ExternalLogo::Read(const Hashtable& values, std::string_view key, const ExternalLogo& otherwise)
{
    const std::string text = ReadSetting(values, key, std::string());
    if (text.empty())
        return otherwise;
    JSONFile record;
    record.ParseFromString(text);
    // A field missing from the record becomes false or empty, not the value in otherwise.
    return {.Show = ReadSetting(record.Values(), "Show", false),
            .CanTap = ReadSetting(record.Values(), "CanTap", false),
            .Url = ReadSetting(record.Values(), "Url", std::string()),
            .UseAgeGate = ReadSetting(record.Values(), "UseAgeGate", false)};
}
}
