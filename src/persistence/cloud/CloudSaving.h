#pragma once

#include "core/time/Timer.h"
#include "persistence/cloud/CloudConfiguration.h"
#include "persistence/cloud/CloudRequest.h"
#include "persistence/cloud/CloudTables.h"
#include "persistence/cloud/ICloudSaving.h"

namespace game
{
// Copies what belongs to the user's account to the maker's accounts service, in batches, and brings it back once after the game
// has been installed anew. A child notices nothing of it: nobody waits, and without the internet changes are kept for later.
class CloudSaving : public Object, public ICloudSaving
{
public:
    // Lets a device that has no account ask for one.
    static constexpr const char* CLOUD_SAVING_ACTIVE_SAVE_KEY = "com.pembo.saving.cloud.CloudSavingActive";

    CloudSaving();
    ~CloudSaving() override = default;

    // False when the declaration of the keys is missing.
    bool Initialize();

    void Save(const std::string& key, int value, bool isEncrypted) override;
    void Save(const std::string& key, float value, bool isEncrypted) override;
    void Save(const std::string& key, const std::string& value, bool isEncrypted) override;
    void ValidateUser(std::function<void(bool isValid)> onComplete) override;

    // Told once when the values of the account have been brought back: at once if that was in an earlier run.
    static void ReadComplete(Ref<Object> owner, std::function<void()> handler);
    static bool IsReadComplete();
    // The device knows its account, and has yet to hear what is in it.
    static bool IsRestoreAwaited();
    bool IsReading() const { return m_TablesToRead > 0; }

private:
    // Waits longer each time, and gives up in the end.
    struct sRetry
    {
        bool Start();

        Timer m_Timer;
        float m_Delay = 0;
    };
    enum class eFailure
    {
        // It will work when the internet is back.
        OFFLINE,
        // It may work later.
        TEMPORARY,
        // The service doesn't take so much at once.
        TOO_LARGE,
        // The service itself is in trouble.
        SERVER,
        OTHER,
    };

    void OnFrame();
    void OnInternetReachabilityChanged(bool isReachable);
    sCloudAccount Account() const;
    eFailure Classify(const CloudRequestError& error, const char* location);

    bool CanValidate() const;
    void AttemptValidation();
    void OnValidated(const std::string& publicId);
    void OnValidationFailed(const CloudRequestError& error);
    void EndValidation(bool isValid);

    // Now, or once more in this run.
    bool IsRestoring() const;
    void ReadCloudData();
    void OnTableRead(const TableKey& table);
    void OnTableAnswered(const CloudRequestError* error);
    void ForceSync(bool isNewUser);

    void OnQueued(const TableKey::KeyValue& change);
    void SendChangedValues();
    void OnUpdateFailed(const TableKey& sent, const CloudRequestError& error);

    Held<CloudConfiguration> m_Configuration;
    CloudTables m_Tables;
    Timer m_BatchTimer;
    bool m_IsConfigured = false;
    bool m_IsInternetReachable = false;

    bool m_ValidationInProgress = false;
    bool m_UserIsValidated = false;
    // The service has no account for this device and gives none.
    bool m_UserIsUnknown = false;
    bool m_ValidateUserOnInternetReturn = false;
    std::vector<std::function<void(bool)>> m_WaitingForUser;
    sRetry m_ValidationRetry;

    // Of those asked for.
    std::size_t m_TablesToRead = 0;
    std::optional<CloudRequestError> m_ReadError;
    bool m_ReadUserDataOnInternetReturn = false;
    sRetry m_ReadRetry;

    // Changes are sent batch after batch, or an older value could arrive last.
    std::size_t m_TablesUnderWay = 0;
};
}
