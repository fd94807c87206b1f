/*
 * Keeps preferences in memory and stores them as sealed JSON in the background. Change and Delete
 * alter m_Values and set m_IsChanged; at the end of a frame EndFrame copies the values to m_Ready,
 * and the m_Saver thread writes that copy a little later. Flush does the same at once on the
 * calling thread. m_Values and m_IsChanged have no lock, so they belong to the thread that makes
 * the changes, while m_ReadyMutex guards the copy.
 */
#include "engine/data/Preferences.h"

#include "engine/base/FrameEnd.h"
#include "engine/base/Log.h"
#include "engine/base/PerRun.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/Seal.h"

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
    // The thread has to be gone before the last Flush. Stopping ends its waits early, and what it
    // had not saved yet is still in m_Ready for Flush.
    if (m_Saver.joinable())
    {
        m_Saver.request_stop();
        m_Saver.join();
    }
    Flush();
}

void PreferenceStore::Load()
{
    // The power may have failed between putting the old file aside and writing the new one.
    m_IsNew = !Load(m_File) && !Load(m_Before);
}

bool PreferenceStore::Load(const std::filesystem::path& file)
{
    if (!FileExists(file))
        return false;
    try
    {
        const std::string content = ReadFile(file);
        const auto text = Unseal(content);
        if (!text)
            throw std::runtime_error("its sum is another");
        // Sum, syntax and the outer object are all checked before the first value is stored, so a
        // damaged file adds nothing to m_Values and the older file can be loaded after it.
        const Json json = Json::parse(*text);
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
        // Once it is moved away, the next Write cannot put the damaged file in the place of the
        // good m_Before.
        std::filesystem::rename(file, file.string() + ".damaged", ignored);
        return false;
    }
}

void PreferenceStore::Change(std::string_view key, Value value)
{
    const auto found = m_Values.find(key);
    if (found == m_Values.end())
        m_Values.emplace(key, std::move(value));
    else if (found->second != value)
        found->second = std::move(value);
    else
        return;
    m_IsChanged = true;
}

void PreferenceStore::Delete(std::string_view key)
{
    const auto found = m_Values.find(key);
    if (found == m_Values.end())
        return;
    m_Values.erase(found);
    m_IsChanged = true;
}

void PreferenceStore::DeleteAll()
{
    m_Values.clear();
    m_IsChanged = true;
}

// False when there is nothing new.
bool PreferenceStore::MakeReady()
{
    if (!std::exchange(m_IsChanged, false))
        return false;
    const std::lock_guard lock(m_ReadyMutex);
    // A copy that is still waiting is replaced, so only the newest state gets written.
    m_Ready = m_Values;
    return true;
}

void PreferenceStore::EndFrame()
{
    if (!MakeReady())
        return;
    // The thread starts with the first change, so a run that changes nothing has none.
    if (!m_Saver.joinable())
        m_Saver = std::jthread([this](const std::stop_token& stop) { SaveSoon(stop); });
    m_Changed.notify_one();
}

void PreferenceStore::SaveSoon(const std::stop_token& stop)
{
    const auto pause = [&](auto duration)
    {
        std::unique_lock lock(m_ReadyMutex);
        // The condition is never true, so only the time or a stop ends the pause; a notification
        // from EndFrame doesn't shorten it.
        m_Changed.wait_for(lock, stop, duration, [] { return false; });
    };
    while (!stop.stop_requested())
    {
        {
            std::unique_lock lock(m_ReadyMutex);
            m_Changed.wait(lock, stop, [this] { return m_Ready.has_value(); });
        }
        // Later frames can replace m_Ready meanwhile: a slider dragged for ten frames at 60 a
        // second, about 170 ms, is usually written once.
        pause(DELAY);
        // After a failure Save puts the values back into m_Ready, so the wait above would return
        // at once; the longer pause keeps the tries apart.
        if (!stop.stop_requested() && !Save())
            pause(DELAY_AFTER_FAILURE);
    }
}

void PreferenceStore::Flush()
{
    MakeReady();
    // Also when MakeReady found nothing new, because an earlier copy may still be waiting for the
    // thread.
    Save();
}

// Also by the other thread, so it takes what is ready.
bool PreferenceStore::Save()
{
    // Held for the whole save, so that two threads never write the file at once and an older copy
    // cannot land on a newer one. m_ReadyMutex is held only briefly, and EndFrame doesn't wait for
    // the disk.
    const std::lock_guard fileLock(m_FileMutex);
    std::optional<Values> values;
    {
        const std::lock_guard lock(m_ReadyMutex);
        values.swap(m_Ready);
    }
    if (!values || Write(*values))
        return true;
    const std::lock_guard lock(m_ReadyMutex);
    // Unless there are newer ones by now.
    if (!m_Ready)
        m_Ready = std::move(values);
    return false;
}

bool PreferenceStore::Write(const Values& values)
{
    // Without this an empty store would be written as null, which Load refuses because it expects
    // an object.
    Json json = Json::object();
    for (const auto& [key, value] : values)
        std::visit([&, &name = key](const auto& stored) { json[name] = stored; }, value);
    try
    {
        std::error_code ignored;
        // The previous file is kept before the new one is written. If Load found nothing usable, a
        // file that is there now is no known good state and goes to ".found" instead of over
        // m_Before. A missing file is no error.
        std::filesystem::rename(m_File, m_IsNew ? std::filesystem::path(m_File.string() + ".found") : m_Before, ignored);
        // Invalid UTF-8 is replaced because dump would otherwise throw an exception that the catch
        // below doesn't take, and in the saving thread that would end the program. NaN is written
        // as null and read back as NaN.
        WriteFile(m_File, Seal(json.dump(4, ' ', false, Json::error_handler_t::replace)));
        m_IsNew = m_HasFailed = false;
        return true;
    }
    catch (const FileError& error)
    {
        // Warns once for a row of failures; the next success resets m_HasFailed.
        if (!std::exchange(m_HasFailed, true) && HasDataRoot())
            LogWarning(std::string("the preferences could not be saved and will be later: ") + error.what());
        return false;
    }
}

PreferenceStore& Preferences()
{
    static PerRun<std::unique_ptr<PreferenceStore>> s_Preferences(
        []
        {
            // The hook asks for the store anew at each call instead of holding a pointer to it.
            AtFrameEnd([] { Preferences().EndFrame(); });
            return std::make_unique<PreferenceStore>(DataRoot() / "preferences.json");
        });
    return **s_Preferences;
}
}
