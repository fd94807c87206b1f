#pragma once

#include <condition_variable>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <thread>
#include <variant>

namespace engine
{
// Small values by name, kept from run to run. A value is a whole number, a single-precision number or a text; setting
// replaces one of another kind, and asking for another kind finds none.
//
// A change reaches the disk by itself a moment later, and at the latest when the run ends. The state before is kept beside
// it, for the case that the file is found damaged.
class PreferenceStore
{
public:
    using Value = std::variant<int, float, std::string>;

    explicit PreferenceStore(std::filesystem::path file);
    ~PreferenceStore();

    // `Get<int>("Launches")` can be none, `Get("Launches", 1)` cannot.
    template <class T>
    std::optional<T> Get(std::string_view key) const
    {
        const auto found = m_Values.find(key);
        const T* const value = found == m_Values.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? std::optional<T>(*value) : std::nullopt;
    }
    int Get(std::string_view key, int otherwise) const { return Get<int>(key).value_or(otherwise); }
    float Get(std::string_view key, float otherwise) const { return Get<float>(key).value_or(otherwise); }
    std::string Get(std::string_view key, const std::string& otherwise) const { return Get<std::string>(key).value_or(otherwise); }

    void Set(std::string_view key, int value) { Change(key, value); }
    void Set(std::string_view key, float value) { Change(key, value); }
    void Set(std::string_view key, std::string value) { Change(key, std::move(value)); }

    bool Has(std::string_view key) const { return m_Values.contains(key); }
    void Delete(std::string_view key);
    void DeleteAll();
    // Returns when everything is on the disk.
    void Flush();

private:
    using Values = std::map<std::string, Value, std::less<>>;

    void Load();
    bool Load(const std::filesystem::path& file);
    void Change(std::string_view key, Value value);
    void TellSaver();
    void SaveSoon(const std::stop_token& stop);
    bool Save();

    const std::filesystem::path m_File, m_Before;
    // Changed only by the thread that owns the store, and read by the one that saves.
    Values m_Values;
    std::mutex m_ValuesMutex, m_FileMutex;
    std::condition_variable_any m_Changed;
    bool m_IsChanged = false;
    bool m_HasFailed = false;
    std::jthread m_Saver;
};

// Those of the run, in its data folder.
PreferenceStore& Preferences();
}
