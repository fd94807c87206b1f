#include "engine/data/Preferences.h"

#include "engine/base/Log.h"
#include "engine/base/PerRun.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"

#include <nlohmann/json.hpp>

#include <cmath>

namespace engine
{
using Json = nlohmann::json;

namespace
{
// Changes come in bursts.
constexpr std::chrono::milliseconds DELAY(200);
constexpr std::chrono::seconds DELAY_AFTER_FAILURE(5);

// Whole numbers have no decimal point, and so are told apart from the others.
std::optional<PreferenceStore::Value> FromJson(const Json& json)
{
    if (json.is_number_integer())
        return json.get<int>();
    if (json.is_number_float())
        return json.get<float>();
    if (json.is_string())
        return json.get<std::string>();
    // JSON has no word for it.
    if (json.is_null())
        return NAN;
    return {};
}
}

PreferenceStore::PreferenceStore(std::filesystem::path file) : m_File(std::move(file)), m_Before(m_File.string() + ".before") { Load(); }

PreferenceStore::~PreferenceStore()
{
    if (m_Saver.joinable())
    {
        m_Saver.request_stop();
        m_Saver.join();
    }
    Save();
}

void PreferenceStore::Load()
{
    // The power may have failed between putting the old file aside and writing the new one.
    if (!Load(m_File))
        Load(m_Before);
}

bool PreferenceStore::Load(const std::filesystem::path& file)
{
    if (!FileExists(file))
        return false;
    try
    {
        const Json json = Json::parse(ReadFile(file));
        for (const auto& [key, member] : json.get_ref<const Json::object_t&>())
            if (const auto value = FromJson(member))
                m_Values.emplace(key, *value);
            else
                LogWarning(file.string() + ": left out \"" + key + "\", which is no number and no text");
        return true;
    }
    catch (const std::exception& error)
    {
        LogWarning(file.string() + " is damaged and put aside, what was stored before counts: " + error.what());
        std::error_code ignored;
        std::filesystem::rename(file, file.string() + ".damaged", ignored);
        return false;
    }
}

void PreferenceStore::Change(std::string_view key, Value value)
{
    const auto found = m_Values.find(key);
    if (found != m_Values.end() && found->second == value)
        return;
    {
        const std::lock_guard lock(m_ValuesMutex);
        if (found != m_Values.end())
            found->second = std::move(value);
        else
            m_Values.emplace(key, std::move(value));
    }
    TellSaver();
}

void PreferenceStore::Delete(std::string_view key)
{
    const auto found = m_Values.find(key);
    if (found == m_Values.end())
        return;
    {
        const std::lock_guard lock(m_ValuesMutex);
        m_Values.erase(found);
    }
    TellSaver();
}

void PreferenceStore::DeleteAll()
{
    {
        const std::lock_guard lock(m_ValuesMutex);
        m_Values.clear();
    }
    TellSaver();
}

void PreferenceStore::TellSaver()
{
    {
        const std::lock_guard lock(m_ValuesMutex);
        m_IsChanged = true;
    }
    if (!m_Saver.joinable())
        m_Saver = std::jthread([this](const std::stop_token& stop) { SaveSoon(stop); });
    m_Changed.notify_one();
}

void PreferenceStore::SaveSoon(const std::stop_token& stop)
{
    const auto pause = [&](auto duration)
    {
        std::unique_lock lock(m_ValuesMutex);
        m_Changed.wait_for(lock, stop, duration, [] { return false; });
    };
    while (!stop.stop_requested())
    {
        {
            std::unique_lock lock(m_ValuesMutex);
            m_Changed.wait(lock, stop, [this] { return m_IsChanged; });
        }
        pause(DELAY);
        if (!stop.stop_requested() && !Save())
            pause(DELAY_AFTER_FAILURE);
    }
}

void PreferenceStore::Flush() { Save(); }

bool PreferenceStore::Save()
{
    const std::lock_guard fileLock(m_FileMutex);
    Json json = Json::object();
    {
        const std::lock_guard lock(m_ValuesMutex);
        if (!std::exchange(m_IsChanged, false))
            return true;
        for (const auto& [key, value] : m_Values)
            std::visit([&](const auto& stored) { json[key] = stored; }, value);
    }
    try
    {
        std::error_code ignored;
        std::filesystem::rename(m_File, m_Before, ignored);
        WriteFile(m_File, json.dump(4, ' ', false, Json::error_handler_t::replace) + "\n");
        m_HasFailed = false;
        return true;
    }
    catch (const FileError& error)
    {
        if (!std::exchange(m_HasFailed, true))
            LogWarning(std::string("the preferences could not be saved and will be later: ") + error.what());
        const std::lock_guard lock(m_ValuesMutex);
        m_IsChanged = true;
        return false;
    }
}

PreferenceStore& Preferences()
{
    static PerRun<std::unique_ptr<PreferenceStore>> s_Preferences(
        [] { return std::make_unique<PreferenceStore>(DataRoot() / "preferences.json"); });
    return **s_Preferences;
}
}
