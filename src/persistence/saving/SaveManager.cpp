/*
 * Sends each named value to one of two places: open ones to the preferences, secure ones to a
 * signed file whose values are held in memory. While that file can't be opened, secure values go
 * to the encrypted preferences, and opening it later takes them in. Changes reach the disk in two
 * ways: SaveSoon() starts a background write at a frame's end, while WriteFile() writes at once
 * and waits. m_TakenKeys lists the values whose older copies may be deleted only after WriteFile()
 * succeeds, and m_IsBusy keeps callbacks from starting another write inside a running one.
 */
#include "persistence/saving/SaveManager.h"

#include "core/log/Depembo.h"
#include "core/singletons/CoreServices.h"
#include "engine/base/FrameEnd.h"
#include "engine/data/Preferences.h"
#include "persistence/cloud/ICloudSaving.h"
#include "persistence/saving/EncryptedPreferences.h"
#include "persistence/saving/SaveFileStorage.h"
#include "persistence/saving/SaveManagerConfiguration.h"
#include "persistence/saving/SaveManagerTelemetry.h"

namespace game
{
ENGINE_FIELDS(SaveManager)

namespace
{
// Changes come in bursts, and a full disk stays full for a while.
constexpr double SAVE_DELAY = 1, SAVE_DELAY_AFTER_FAILURE = 10;

constexpr std::string_view FIRST_LAUNCH_KEY = "FirstLaunch";
constexpr std::string_view FIRST_LOOP_COMPLETE_KEY = "FIRST_LOOP_COMPLETE";
constexpr std::string_view GAME_LAUNCH_FREQUENCY_KEY = "GAME_LAUNCH_FREQUENCY";
constexpr std::string_view FIRST_REWARD_EARNED_KEY = "FIRST_REWARD_EARNED";

PerRun<Event<>> s_OnLoad;

// None for a key without a value.
JsonValue PlainValue(std::string_view key)
{
    if (const auto number = Preferences().Get<int>(key))
        return *number;
    if (const auto number = Preferences().Get<float>(key))
        return *number;
    if (const auto text = Preferences().Get<std::string>(key))
        return *text;
    return {};
}
}

// Values

int SaveManager::Load(std::string_view key, int defaultValue) const { return LoadValue(key, defaultValue); }
float SaveManager::Load(std::string_view key, float defaultValue) const { return LoadValue(key, defaultValue); }
std::string SaveManager::Load(std::string_view key, const std::string& defaultValue) const { return LoadValue(key, defaultValue); }

void SaveManager::Save(std::string_view key, int value) { SaveValue(key, value); }
void SaveManager::Save(std::string_view key, float value) { SaveValue(key, value); }
void SaveManager::Save(std::string_view key, const std::string& value) { SaveValue(key, value); }

// An override that can't be read as T is logged and passed over, so the stored value counts again.
template <class T>
T SaveManager::LoadValue(std::string_view key, const T& defaultValue) const
{
    if (m_Configuration && m_Configuration->Overrides().ContainsKey(key))
    {
        if (const auto value = m_Configuration->Overrides().TryGetValue<T>(key))
            return *value;
        Depembo::LogWarning("SaveManager", "Override " + std::string(key) + " is invalid!");
    }
    return LoadStored(key, defaultValue);
}

template <class T>
T SaveManager::LoadStored(std::string_view key, const T& defaultValue) const
{
    // With the file open it alone answers for a secure key: if it has no value, the default is
    // returned even when the preferences still hold one.
    if (m_SecureSaveFile && IsSecure(key))
        return m_SecureSaveFile->Load(key, defaultValue);
    // Reached for a secure key only while no file is open. The text is wrapped in a table of one
    // entry so that TryGetValue can turn it into T.
    if (m_SecureKeys.contains(key))
        if (const auto text = EncryptedPreferences::GetValue(key))
            return Hashtable{{"", *text}}.TryGetValue<T>("").value_or(defaultValue);
    return Preferences().Get(key, defaultValue);
}

// Without a file a secure value goes to the encrypted preferences alone. With one it goes into the
// file, and also to the encrypted preferences while the key is in m_TakenKeys, because
// TakeIntoFile() would otherwise prefer the older copy at the next start.
template <class T>
void SaveManager::SaveValue(std::string_view key, const T& value)
{
    const bool isSecure = IsSecure(key);
    if (!isSecure)
        Preferences().Set(key, value);
    else if (m_SecureSaveFile)
        m_SecureSaveFile->Save(key, value);
    // What is still elsewhere counts as the latest at the next start.
    if (isSecure && (!m_SecureSaveFile || std::ranges::find(m_TakenKeys, key) != m_TakenKeys.end()))
        EncryptedPreferences::SetValue(key, JsonValue(value).To<std::string>());
    // The device may end the app any time now, and our own pause hook may be over.
    if (isSecure && World::Current().IsPaused())
        WriteFile();
    if (const auto cloud = CoreServices::Get<ICloudSaving>())
        cloud->Save(std::string(key), value, isSecure);
}

void SaveManager::SaveThreadSafe(std::string key, std::variant<bool, int, float, std::string> value)
{
    const std::lock_guard lock(m_QueueMutex);
    m_SaveQueue.emplace(std::move(key), std::move(value));
}

bool SaveManager::SaveNextQueued()
{
    std::unique_lock lock(m_QueueMutex);
    if (m_SaveQueue.empty())
        return false;
    // The entry is moved out before pop() destroys it, and the lock is released before saving, so
    // other threads needn't wait and code reached from Save() may queue a value itself.
    const auto [key, value] = std::move(m_SaveQueue.front());
    m_SaveQueue.pop();
    lock.unlock();
    // The type held by the variant picks the overload of Save(), so a queued true is stored as 1.
    std::visit([&, &name = key](const auto& typed) { Save(name, typed); }, value);
    return true;
}

// Never kept beside the store: they may also come back from the player's account.
int SaveManager::GameLauchFrequency() const { return Load(GAME_LAUNCH_FREQUENCY_KEY, 0); }
bool SaveManager::IsFirstLoopComplete() const { return Load(FIRST_LOOP_COMPLETE_KEY, false); }
bool SaveManager::FirstRewardEarned() const { return Load(FIRST_REWARD_EARNED_KEY, false); }
void SaveManager::SetGameLauchFrequency(int launches) { Save(GAME_LAUNCH_FREQUENCY_KEY, launches); }
void SaveManager::SetFirstLoopComplete(bool isComplete) { Save(FIRST_LOOP_COMPLETE_KEY, isComplete); }
void SaveManager::SetFirstRewardEarned(bool isEarned) { Save(FIRST_REWARD_EARNED_KEY, isEarned); }

// Keys

void SaveManager::ClearPreferences() { Preferences().DeleteAll(); }

void SaveManager::AddEncryptedKey(std::string_view key)
{
    // Repeated calls end here. Without a file the key is only noted, and OpenFile() takes its
    // value in later.
    const bool isNew = m_SecureKeys.emplace(key).second;
    if (!isNew || !m_SecureSaveFile)
        return;
    TakeIntoFile(key);
    if (!m_TakenKeys.empty())
        WriteFile();
}

bool SaveManager::ContainsKey(std::string_view key) const { return m_SecureKeys.contains(key) || Preferences().Has(key); }
bool SaveManager::ContainsEncryptedKey(std::string_view key) const { return m_SecureSaveFile && m_SecureSaveFile->ContainsKey(key); }

void SaveManager::Remove(std::string_view key)
{
    // Looked up first, since erasing directly by a string_view needs C++23.
    if (const auto found = m_SecureKeys.find(key); found != m_SecureKeys.end())
        m_SecureKeys.erase(found);
    // Otherwise the next WriteFile() would delete a value that was saved openly under this name
    // after the removal.
    std::erase(m_TakenKeys, key);
    if (m_SecureSaveFile)
        m_SecureSaveFile->Remove(key);
    EncryptedPreferences::RemoveKey(key);
    Preferences().Delete(key);
}

// The file

Event<>& SaveManager::OnLoad() { return *s_OnLoad; }

void SaveManager::Initialize()
{
    SingletonComponent::Initialize();
    m_CloudStorage.Init();
    m_CloudStorage.Sync();
    OpenFile();
    // Only whole frames are saved: what belongs together may change in one.
    AtFrameEnd(
        [self = Ref<SaveManager>(this)]
        {
            if (self)
                self->SaveSoon();
        });
    // Loaded before the event is raised, so that listeners already read overridden values.
    m_Configuration = MakeAsset<SaveManagerConfiguration>();
    m_Configuration->Load();
    s_OnLoad->RaiseGuarded("OnLoad");
    // Must be read before the event below, which saves false under the same key. A fresh install
    // has no value and gives true; the next start then reads false.
    m_IsFirstLaunch = Load(FIRST_LAUNCH_KEY, true);
    SaveManagerTelemetry::SendFirstLaunchEvent();
}

void SaveManager::Clear()
{
    // When the app ends, others may have saved something after our own quit hook.
    WriteFile();
    SingletonComponent::Clear();
}

void SaveManager::OnAppPause(bool isPaused)
{
    if (isPaused)
        Save();
}

void SaveManager::Save()
{
    // Whoever is told of a failure may want to save.
    if (m_IsBusy)
        return;
    if (!m_SecureSaveFile)
        OpenFile();
    if (!m_SecureSaveFile)
    {
        // Busy during the report, so a listener that calls Save() returns at once. The steps below
        // still run, since open values can be flushed without the file.
        m_IsBusy = true;
        SaveManagerTelemetry::SendException("SignedSaveFile", SaveManagerTelemetry::eEventType::SAVE_FILE_WRITE_EXCEPTION,
                                            std::runtime_error("no save file can be opened"));
        m_IsBusy = false;
    }
    // Empties the whole queue, where a frame takes one entry, so that waiting values are part of
    // this write.
    while (SaveNextQueued())
        ;
    // What a configuration says of the child's progress stays true without it.
    SetFirstLoopComplete(IsFirstLoopComplete());
    // With 2 stored and an override of 5, Load() gives 5 and 5 is stored, which remains once the
    // override is gone.
    SetGameLauchFrequency(GameLauchFrequency());
    SetFirstRewardEarned(FirstRewardEarned());
    // First, so that a value that is no longer secure is never missing in both places.
    Preferences().Flush();
    WriteFile();
}

// Takes in the keys declared so far; AddEncryptedKey() handles later ones. Their old copies stay
// until WriteFile() succeeds.
void SaveManager::OpenFile()
{
    m_IsBusy = true;
    m_SecureSaveFile = SaveFileStorage::LoadFile();
    m_IsBusy = false;
    if (m_SecureSaveFile)
        for (const std::string& key : m_SecureKeys)
            TakeIntoFile(key);
}

// Needs an open file. If the file holds 3, an encrypted 7 replaces it, but an open 7 does not.
// Either way the key is listed, so the copy outside is deleted after the next successful
// WriteFile().
void SaveManager::TakeIntoFile(std::string_view key)
{
    // Saved while the file could not be reached, and so the latest.
    if (const auto text = EncryptedPreferences::GetValue(key))
        m_SecureSaveFile->Save(key, *text);
    else if (!Preferences().Has(key))
        return;
    else if (!m_SecureSaveFile->ContainsKey(key))
        m_SecureSaveFile->Save(key, PlainValue(key));
    m_TakenKeys.emplace_back(key);
}

// Without making the game wait for the disk.
void SaveManager::SaveSoon()
{
    // Polls without waiting. A deferred future never reports ready, so it is finished here too.
    if (m_Saving.valid() && m_Saving.wait_for(std::chrono::seconds(0)) != std::future_status::timeout)
        FinishSaving();
    if (m_Saving.valid() || m_IsBusy || !m_SecureSaveFile || !m_SecureSaveFile->IsChanged())
        return;
    // The first change sets the time and later ones don't move it: a change seen at 10.0 is
    // written from 11.0 on, even if another follows at 10.5. After a failure FinishSaving() has
    // already set a later time.
    const double now = World::Current().RealNow();
    if (!m_SaveAt)
        m_SaveAt = now + SAVE_DELAY;
    if (now < *m_SaveAt)
        return;
    m_SaveAt.reset();
    m_Saving = SaveFileStorage::BeginSaving(*m_SecureSaveFile);
}

void SaveManager::FinishSaving()
{
    if (!m_Saving.valid())
        return;
    m_IsBusy = true;
    // get() waits for a write that is still running and leaves m_Saving invalid, so each outcome
    // is concluded once.
    if (!SaveFileStorage::Conclude(*m_SecureSaveFile, m_Saving.get()))
        m_SaveAt = World::Current().RealNow() + SAVE_DELAY_AFTER_FAILURE;
    m_IsBusy = false;
}

void SaveManager::WriteFile()
{
    if (!m_SecureSaveFile || m_IsBusy)
        return;
    // Comes first so that two writes never overlap, and before the flag is set, because
    // FinishSaving() clears it.
    FinishSaving();
    m_IsBusy = true;
    const bool isWritten = SaveFileStorage::SaveFile(*m_SecureSaveFile);
    m_IsBusy = false;
    // After a failure the list and the old copies stay, so the values can be taken in again at the
    // next start.
    if (!isWritten || m_TakenKeys.empty())
        return;
    for (const std::string& key : std::exchange(m_TakenKeys, {}))
    {
        EncryptedPreferences::RemoveKey(key);
        Preferences().Delete(key);
    }
    // Or an old value could come back and count as the latest.
    Preferences().Flush();
}
}
