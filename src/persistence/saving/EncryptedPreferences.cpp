/*
 * Stores encrypted texts among the preferences under hashed names. SetValue puts a mark made from
 * the key before the value and the device's identifier after it; GetValue decrypts, checks both
 * and cuts them off. Name and cipher both depend on the identifier, so a value is found again only
 * while that stays the same.
 */
#include "persistence/saving/EncryptedPreferences.h"

#include "engine/data/Bytes.h"
#include "engine/data/Characters.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Preferences.h"
#include "engine/data/Rc2.h"
#include "engine/device/DeviceFacts.h"
#include "persistence/saving/SaveManagerSettings.h"

namespace game
{
namespace
{
// The cipher takes its key from the beginning of the device's identifier and its first block from near the end.
constexpr std::size_t KEY_LENGTH = 10;

std::string LongIdentifier()
{
    std::string identifier = DeviceFacts().m_Identifier;
    // Pads a short identifier so that the cuts for key and first block stay in range: "abc"
    // becomes "abc0000000".
    identifier.resize(std::max(identifier.size(), KEY_LENGTH), '0');
    return identifier;
}

// Stands before each value, so that equal values of different keys look different.
std::string Mark(std::string_view key) { return std::to_string(ToUnits(key).size()); }
}

void EncryptedPreferences::SetValue(std::string_view key, std::string_view value)
{
    // For the key "Coins", the value "12" and the identifier "ID7", the text to encrypt is
    // "512ID7".
    Preferences().Set(GetHashString(key), Encrypt(Mark(key) + std::string(value) + DeviceFacts().m_Identifier));
}

std::optional<std::string> EncryptedPreferences::GetValue(std::string_view key)
{
    const auto stored = Preferences().Get<std::string>(GetHashString(key));
    const auto text = stored ? Decrypt(*stored) : std::nullopt;
    const std::string mark = Mark(key), &identifier = DeviceFacts().m_Identifier;
    // The length is tested as well, because mark and identifier could overlap: with both "1", the
    // text "1" would pass the other two tests and the subtraction below would underflow.
    if (!text || text->size() < mark.size() + identifier.size() || !text->starts_with(mark) || !text->ends_with(identifier))
        return {};
    return text->substr(mark.size(), text->size() - mark.size() - identifier.size());
}

void EncryptedPreferences::RemoveKey(std::string_view key) { Preferences().Delete(GetHashString(key)); }

std::string EncryptedPreferences::Encrypt(std::string_view text)
{
    const std::string identifier = LongIdentifier();
    // With a 16-character identifier the key is characters 0 to 9 and the first block starts at
    // character 6. Decrypt must cut in the same way.
    return ToBase64(Rc2(identifier.substr(0, KEY_LENGTH)).Encrypt(text, identifier.substr(identifier.size() - KEY_LENGTH, Rc2::BLOCK)));
}

std::optional<std::string> EncryptedPreferences::Decrypt(std::string_view text)
{
    const std::string identifier = LongIdentifier();
    const auto data = FromBase64(text);
    if (!data)
        return {};
    return Rc2(identifier.substr(0, KEY_LENGTH)).Decrypt(*data, identifier.substr(identifier.size() - KEY_LENGTH, Rc2::BLOCK));
}

std::string EncryptedPreferences::GetHashString(std::string_view key)
{
    // Other prefixes or suffixes give other names, under which values stored earlier are no longer
    // found.
    const Held<SaveManagerSettings> settings = SaveManagerSettings::Get();
    return ToUpper(ToHex(Sha1(settings->m_NamePrefix + DeviceFacts().m_Identifier + std::string(key) + settings->m_NameSuffix)));
}
}
