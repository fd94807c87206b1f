#pragma once

#include "persistence/saving/SaveManager.h"

namespace game
{
// What the family has chosen for this device: sounds, news, how finely is drawn. Parts of the game keep small values of their own here,
// too, by name:
//
//     UserPreferences::Save("ANDROID_QUALITY", 2);
//     UserPreferences::Load("ANDROID_QUALITY", 0);
//
// A value is a truth value, a whole number, a single-precision number or a text.
class UserPreferences
{
public:
    // At first their own names. The settings may keep them elsewhere.
    static std::string& MusicEnabledKey();
    static std::string& SoundEffectsEnabledKey();
    static std::string& VoiceoversEnabledKey();
    static std::string& MobileDataEnabledKey();
    static constexpr const char* ADVERTISEMENTS_ENABLED_KEY = "AdvertisementPromoKey";

    // With the key and the value; the last with the key alone.
    static Event<std::string, Value>& PreferenceSaved();
    static Event<std::string, Value>& PreferenceLoaded();
    static Event<std::string>& PreferenceDeleted();

    template <class T>
    static T Load(std::string_view key, T defaultValue)
    {
        const T value = SaveManager::Instance()->Load(key, defaultValue);
        PreferenceLoaded().Raise(std::string(key), value);
        return value;
    }
    static std::string Load(std::string_view key, const char* defaultValue) { return Load(key, std::string(defaultValue)); }
    // An empty key is an error in the log, and nothing is kept.
    template <class T>
    static void Save(std::string_view key, const T& value)
    {
        if (!HasKey(key))
            return;
        SaveManager::Instance()->Save(key, value);
        PreferenceSaved().Raise(std::string(key), value);
    }
    static void Delete(std::string_view key);

    static bool MusicEnabled() { return Load(MusicEnabledKey(), true); }
    static bool SoundEffectsEnabled() { return Load(SoundEffectsEnabledKey(), true); }
    static bool VoiceoversEnabled() { return Load(VoiceoversEnabledKey(), true); }
    static bool MobileDataEnabled() { return Load(MobileDataEnabledKey(), false); }
    static bool AdvertisementsEnabled() { return Load(ADVERTISEMENTS_ENABLED_KEY, true); }
    // Those of sounds are set by SoundSwitches, which makes them heard.
    static void SetMobileDataEnabled(bool isEnabled) { Save(MobileDataEnabledKey(), isEnabled); }
    static void SetAdvertisementsEnabled(bool isEnabled) { Save(ADVERTISEMENTS_ENABLED_KEY, isEnabled); }

private:
    static bool HasKey(std::string_view key);
};
}
