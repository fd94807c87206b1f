#pragma once

#include "core/singletons/Singleton.h"
#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// Single values that the game can be told without a new version of it.
class ConfigurationManagerConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(ConfigurationManagerConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "Configurations"; }
    // They are read from the document itself.
    void LoadFromJsonFile(const JSONFile&) override {}
    const JSONFile& Document() const { return m_Configuration; }
};

// Gives them to whoever asks:
//
//     ConfigurationManager::Instance()->GetIntValue("MaxNumberOfSaves", 5)
class ConfigurationManager : public Singleton<ConfigurationManager>
{
public:
    void Initialize() override;

    // The default when there is no such value, or it is of another kind.
    template <class T>
    T GetValue(std::string_view key, const T& defaultValue) const
    {
        return Values().TryGetValue<T>(key).value_or(defaultValue);
    }
    bool GetBoolValue(std::string_view key, bool defaultValue) const { return GetValue(key, defaultValue); }
    int GetIntValue(std::string_view key, int defaultValue) const { return GetValue(key, defaultValue); }
    float GetFloatValue(std::string_view key, float defaultValue) const { return GetValue(key, defaultValue); }
    std::string GetStringValue(std::string_view key, const std::string& defaultValue) const { return GetValue(key, defaultValue); }

    // After each change.
    Event<> OnConfigManagerInitialized;

    // For trying out: reads go to a copy that can be changed by hand, until the next change from outside.
    void UseCustomConfigFile(bool isEnabled) { m_IsUsingCustomFile = isEnabled; }
    bool IsUsingCustomFile() const { return m_IsUsingCustomFile; }
    void UpdateCustomFile(std::string_view json) { m_CustomConfiguration.ParseFromString(json); }
    void ResetCustomConfigFile() { m_CustomConfiguration = m_Configuration->Document(); }

private:
    const Hashtable& Values() const { return (m_IsUsingCustomFile ? m_CustomConfiguration : m_Configuration->Document()).Values(); }
    void OnUpdated(Ref<DynamicConfiguration>);

    Held<ConfigurationManagerConfiguration> m_Configuration;
    JSONFile m_CustomConfiguration;
    bool m_IsUsingCustomFile = false;
};
}
