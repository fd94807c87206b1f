#pragma once

#include "core/singletons/SingletonComponent.h"
#include "persistence/cloud/CloudStorage.h"
#include "persistence/saving/SaveFileStorage.h"

#include <queue>
#include <set>
#include <variant>

namespace game
{
class SaveManagerConfiguration;

// Keeps what the game must remember, by name. Most of it lies among the preferences. What nobody should change from outside is
// secure: it lies in a signed file, which is written when the app pauses or ends, when somebody calls Save(), and a second after each
// change. A truth value is kept as the number 1 or 0.
class SaveManager : public SingletonComponent<SaveManager>
{
    ENGINE_CLASS(SaveManager, SingletonComponent<SaveManager>)

public:
    // A value that a configuration sets comes first. The default for a key that has no value of this kind.
    bool Load(std::string_view key, bool defaultValue) const { return Load(key, int(defaultValue)) > 0; }
    int Load(std::string_view key, int defaultValue) const;
    float Load(std::string_view key, float defaultValue) const;
    std::string Load(std::string_view key, const std::string& defaultValue) const;
    std::string Load(std::string_view key, const char* defaultValue) const { return Load(key, std::string(defaultValue)); }

    void Save(std::string_view key, bool value) { Save(key, int(value)); }
    void Save(std::string_view key, int value);
    void Save(std::string_view key, float value);
    void Save(std::string_view key, const std::string& value);
    void Save(std::string_view key, const char* value) { Save(key, std::string(value)); }
    // From any thread. One is saved in each frame, in order.
    void SaveThreadSafe(std::string key, std::variant<bool, int, float, std::string> value);

    // Makes a key secure. Its owner says so at every start; what was kept openly comes into the file.
    void AddEncryptedKey(std::string_view key);
    // True for every secure key, whether it has a value or not.
    bool ContainsKey(std::string_view key) const;
    // Whether the signed file holds it.
    bool ContainsEncryptedKey(std::string_view key) const;
    // A secure key is no longer one.
    void Remove(std::string_view key);
    // Returns when everything is on the disk, or can't be put there.
    void Save();
    // Forgets all that is not secure.
    void ClearPreferences();
    // When what was saved is known. Too late for whoever asks for the manager first.
    static Event<>& OnLoad();

    // Whether the device has a cloud store of its own.
    bool iCloudEnabled() const { return m_CloudStorage.IsCloudAvailable(); }
    // Has it send and fetch what is new. False without one.
    bool SyncCloudService() { return m_CloudStorage.Sync(); }
    // For testers: empties it.
    void DebugClearCloudStorage() { m_CloudStorage.ClearCloudAccount(); }

    // Whether the game was never played on this device before this run.
    bool IsFirstLaunch() const { return m_IsFirstLaunch; }
    // How often the game has been started.
    int GameLauchFrequency() const;
    void SetGameLauchFrequency(int launches);
    // Whether the child has once built, driven and come back.
    bool IsFirstLoopComplete() const;
    void SetFirstLoopComplete(bool isComplete);
    bool FirstRewardEarned() const;
    void SetFirstRewardEarned(bool isEarned);

protected:
    void Initialize() override;
    void Clear() override;
    void OnFrame() override { SaveNextQueued(); }
    void OnAppPause(bool isPaused) override;
    void OnAppQuit() override { Save(); }

private:
    template <class T>
    T LoadValue(std::string_view key, const T& defaultValue) const;
    template <class T>
    T LoadStored(std::string_view key, const T& defaultValue) const;
    template <class T>
    void SaveValue(std::string_view key, const T& value);

    // False when none waits.
    bool SaveNextQueued();

    bool IsSecure(std::string_view key) const { return m_SecureKeys.contains(key) || ContainsEncryptedKey(key); }
    void OpenFile();
    void TakeIntoFile(std::string_view key);
    void WriteFile();
    void SaveSoon();
    void FinishSaving();

    std::set<std::string, std::less<>> m_SecureKeys;
    // None as long as it can't be reached. Secure values wait among the preferences then, and unreadable there.
    std::unique_ptr<SignedSaveFile> m_SecureSaveFile;
    // Taken into the file, and still elsewhere until it has been written.
    std::vector<std::string> m_TakenKeys;
    bool m_IsBusy = false;
    // While the file is written beside the game, and when that is to begin.
    std::future<SaveFileStorage::sOutcome> m_Saving;
    std::optional<double> m_SaveAt;
    Held<SaveManagerConfiguration> m_Configuration;

    std::mutex m_QueueMutex;
    std::queue<std::pair<std::string, std::variant<bool, int, float, std::string>>> m_SaveQueue;

    CloudStorage m_CloudStorage;
    bool m_IsFirstLaunch = true;
};
}
