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
// A change reaches the disk by itself a moment later, and at the latest when the run ends. What was changed in one frame is
// saved together. The state before is kept beside it, for the case that the file is found damaged.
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
    // Everything is as it should be now. Only such states are saved, besides those of Flush.
    void EndFrame();

private:
    using Values = std::map<std::string, Value, std::less<>>;

    void Load();
    bool Load(const std::filesystem::path& file);
    void Change(std::string_view key, Value value);
    void SaveSoon(const std::stop_token& stop);
    bool MakeReady();
    bool Save();
    bool Write(const Values& values);

    const std::filesystem::path m_File, m_Before;
    // Only the thread that owns the store knows these two.
    Values m_Values;
    bool m_IsChanged = false;
    // What the other thread has yet to save.
    std::optional<Values> m_Ready;
    std::mutex m_ReadyMutex, m_FileMutex;
    std::condition_variable_any m_Changed;
    // There was no file when the run began. If one has appeared since, such as a restored copy, it is put aside, not lost.
    bool m_IsNew = false;
    bool m_HasFailed = false;
    std::jthread m_Saver;
};

// Those of the run, in its data folder.
PreferenceStore& Preferences();
}
