#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace game
{
// Secure values among the preferences, for times when the save file can't be reached. Neither their names nor their texts can be
// read there, and another device can't read them at all.
class EncryptedPreferences
{
public:
    static void SetValue(std::string_view key, std::string_view value);
    // None when there is none, or it is damaged.
    static std::optional<std::string> GetValue(std::string_view key);
    static void RemoveKey(std::string_view key);

    static std::string Encrypt(std::string_view text);
    static std::optional<std::string> Decrypt(std::string_view text);
    // Under which name a key lies among the preferences.
    static std::string GetHashString(std::string_view key);
};
}
