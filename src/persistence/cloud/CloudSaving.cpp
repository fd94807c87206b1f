/*
 * Decides when the account is asked for, when its values are brought back and when changes go out.
 * CloudTables holds the values and the waiting changes, and CloudRequest carries them. Initialize
 * connects the events, and the first answer of the configuration starts the validation.
 * OnValidated then reads the tables, or forces a sync of what the device has, and sends what
 * waits. Flags in the save manager carry the state of the restore and of a sync over to the next
 * run. Validation, restore and updates all pass their errors through Classify, whose result
 * decides whether to wait, to try again or to stop.
 */
#include "persistence/cloud/CloudSaving.h"

#include "core/log/Depembo.h"
#include "core/log/Reports.h"
#include "core/time/UpdateRunner.h"
#include "engine/data/NumberText.h"
#include "engine/net/Network.h"
#include "persistence/cloud/CloudKeys.h"
#include "persistence/cloud/PersistentData.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
constexpr std::string_view DEPEMBO_TAG = "CloudSaving";
constexpr const char* SAVE_KEYS_PATH = "CloudSaving/CloudSaveKeys";
// The service was in trouble: the next time, what the device has counts.
constexpr const char* SEND_LOCAL_DATA_ON_LAUNCH_KEY = "SendLocalCloudDataOnLaunch";
// Values are brought back once, or never if the device has newer ones.
constexpr const char* READ_HAS_OCCURRED_SAVE_KEY = "CloudSaveReadHasOccurred";
// Set while the device still owes the service a full upload, so that a later run takes it up
// again.
constexpr const char* FORCE_SYNC_REQUESTED_SAVE_KEY = "CloudSavingForceSyncRequested";

// The waits are 5, 10, 15 and so on up to 60, which makes twelve. After that sRetry::Start
// refuses.
constexpr float TIME_BETWEEN_REQUEST_ATTEMPTS = 5;
constexpr float MAX_REQUEST_ATTEMPT_TIME = 60;

// Those who wait for the restore. ReadComplete adds them, and OnTableAnswered tells and clears
// them.
PerRun<Event<>> s_ReadComplete;

SaveManager& Saves() { return *SaveManager::Instance(); }
void Log(const std::string& message) { Depembo::Log(DEPEMBO_TAG, "-CloudSaving- " + message); }

// For an answer that arrives while the device counts as offline. The network flag is what Classify
// goes by; it returns before it looks at the 200.
const CloudRequestError UNREACHABLE{.m_ErrorMessage = "Unreachable Internet", .m_IsNetworkError = true, .m_ResponseCode = 200};
}

CloudSaving::CloudSaving()
{
    // Both retry timers run once for each sRetry::Start. The batch timer starts itself again each
    // time, so that changes go out regularly.
    m_ValidationRetry.m_Timer.m_OnDone = [this] { AttemptValidation(); };
    m_ReadRetry.m_Timer.m_OnDone = [this] { ReadCloudData(); };
    m_BatchTimer.m_OnDone = [this]
    {
        m_BatchTimer.Restart();
        SendChangedValues();
    };
}

bool CloudSaving::Initialize()
{
    // The configuration doubles as the mark that this has been done. A run without keys returns
    // before it is made, and before anything is subscribed to, so a later call can try again.
    if (m_Configuration)
        return true;
    const auto keys = Load<CloudKeys>(SAVE_KEYS_PATH);
    if (!keys)
    {
        Depembo::LogError(DEPEMBO_TAG,
                          std::string("Unable to locate the CloudKeys which should be in the resources folder: ") + SAVE_KEYS_PATH);
        return false;
    }
    // Later changes come with the event, so the state at the start has to be asked for here.
    m_IsInternetReachable = Network::IsReachable();
    Network::Changed().AddOnce(this, &CloudSaving::OnInternetReachabilityChanged);
    UpdateRunner::UpdateCallback().AddOnce(this, &CloudSaving::OnFrame);

    PersistentData::LoadData();
    m_Configuration = MakeAsset<CloudConfiguration>();
    // Subscribed before Load, so that an answer which comes during the loading is not missed.
    m_Configuration->ServerResponseReceived.Add(this,
                                                [this](const auto&)
                                                {
                                                    // Later answers of the configuration find the flag
                                                    // set and don't start another validation.
                                                    if (!std::exchange(m_IsConfigured, true))
                                                        AttemptValidation();
                                                });
    m_Configuration->Load();

    for (const ICloudKey& key : keys->ICloudKeys())
        if (key.IsEncrypted())
            Saves().AddEncryptedKey(key.KeyName());
    // What an earlier run has left over wins over a restore without giving that up.
    m_Tables.Load(*keys);
    // Set after the tables are loaded. Otherwise the leftovers that Load queues would reach
    // OnQueued, which can mark the restore as done.
    m_Tables.m_Queued = [this](const TableKey::KeyValue& change) { OnQueued(change); };
    m_BatchTimer.Start(m_Configuration->BatchTime());
    return true;
}

void CloudSaving::OnFrame()
{
    m_BatchTimer.Update();
    m_ValidationRetry.m_Timer.Update();
    m_ReadRetry.m_Timer.Update();
}

void CloudSaving::OnInternetReachabilityChanged(bool isReachable)
{
    // Going offline is only noted. Requests under way end through their own handlers.
    m_IsInternetReachable = isReachable;
    if (!isReachable)
        return;
    // Validation goes before reading, as it starts the read itself when one is due. The exchange
    // takes each flag back, so that the next return of the internet doesn't repeat the work.
    if (std::exchange(m_ValidateUserOnInternetReturn, false))
        AttemptValidation();
    else if (std::exchange(m_ReadUserDataOnInternetReturn, false))
        ReadCloudData();
    else
        SendChangedValues();
}

sCloudAccount CloudSaving::Account() const
{
    // Put together anew for each request, so that a public id saved by OnValidated is used from
    // the next one on.
    return {m_Configuration->TargetUrl(), PersistentData::PublicId(), PersistentData::PrivateId(), m_Configuration->AccountTable()};
}

// False once it has waited for the longest time.
bool CloudSaving::sRetry::Start()
{
    // A wait that is already running stands for this failure too, and doesn't grow.
    if (m_Timer.IsStarted())
        return true;
    // At 55 the delay becomes 60 and the timer still starts; at 60 it gives up. The delay is not
    // set back after a success, so the twelve waits are for the whole run.
    if (m_Delay >= MAX_REQUEST_ATTEMPT_TIME)
        return false;
    m_Delay += TIME_BETWEEN_REQUEST_ATTEMPTS;
    m_Timer.Start(m_Delay);
    return true;
}

// Also reports what the maker should know of.
CloudSaving::eFailure CloudSaving::Classify(const CloudRequestError& error, const char* location)
{
    const std::int64_t code = error.m_ResponseCode;
    // Without an answer there is no status to judge by, so what is known of the internet decides.
    if (error.m_IsNetworkError)
        return m_IsInternetReachable ? eFailure::TEMPORARY : eFailure::OFFLINE;
    // These three lie within 400 to 499, so they have to be picked out before the general case
    // below, which would make them TEMPORARY.
    const bool isTooLarge = code == 413 || code == 414 || code == 431;
    const bool isServer = code >= 500 && code < 600;
    if (isTooLarge)
        Depembo::LogError(DEPEMBO_TAG, std::string("-CloudSaving- Error in ") + location +
                                           ". URI/Payload too long/large. Error code: " + std::to_string(code));
    // Stays set over restarts until a restore is complete. Until then OnTableRead lets the values
    // of the device count.
    if (isServer)
        Saves().Save(SEND_LOCAL_DATA_ON_LAUNCH_KEY, true);
    if (isTooLarge || isServer)
        Reports::LogEvent("CloudSavingHttpError", {{"http_error_code", std::to_string(code)}, {"location", location}});
    // For example, 413 gives TOO_LARGE, 503 gives SERVER, 404 gives TEMPORARY, and a 200 with an
    // unreadable table gives OTHER.
    return isTooLarge                   ? eFailure::TOO_LARGE
           : isServer                   ? eFailure::SERVER
           : code >= 400 && code <= 499 ? eFailure::TEMPORARY
                                        : eFailure::OTHER;
}

// The user

void CloudSaving::ValidateUser(std::function<void(bool)> onComplete)
{
    // A known user is answered at once. All others wait in the list, also through later attempts,
    // until EndValidation tells them together.
    if (m_UserIsValidated)
        return onComplete(true);
    m_WaitingForUser.push_back(std::move(onComplete));
    AttemptValidation();
}

bool CloudSaving::CanValidate() const
{
    // A device without a public id also needs the saved flag, which counts as off when it is
    // missing. Once the service has turned the device down, nothing is asked again in this run.
    return !m_UserIsValidated && !m_UserIsUnknown && m_IsConfigured && m_Configuration->Enabled() && !PersistentData::PrivateId().empty() &&
           (!PersistentData::PublicId().empty() || Saves().Load(CLOUD_SAVING_ACTIVE_SAVE_KEY, false));
}

void CloudSaving::AttemptValidation()
{
    // This attempt takes the place of the one the timer would have made.
    m_ValidationRetry.m_Timer.Stop();
    if (m_ValidationInProgress)
        return;
    if (!CanValidate())
        return EndValidation(false);
    // Has to be set before the call: Validate may answer before it returns, and the handlers take
    // the flag back.
    m_ValidationInProgress = true;
    CloudRequest::Validate(
        Account(), m_Configuration->DistributeNewIDs(), this,
        [this](const std::string& publicId) { m_IsInternetReachable ? OnValidated(publicId) : OnValidationFailed(UNREACHABLE); },
        [this](const CloudRequestError& error) { OnValidationFailed(error); });
}

// The public id stays out of the log: it opens the user's tables.
void CloudSaving::OnValidated(const std::string& publicId)
{
    m_ValidationInProgress = false;
    if (publicId.empty())
    {
        Log("The service has no account for this device. This could mean that the configuration lets it hand out none.");
        m_UserIsUnknown = true;
        return EndValidation(false);
    }
    // Set before SendChangedValues below, which would otherwise only start another validation.
    m_UserIsValidated = true;
    // Compared before the new id is saved, or it would never look new.
    const bool isNew = publicId != PersistentData::PublicId();
    Log(isNew ? "User ID is new." : "User ID is NOT new.");
    // An id other than the stored one begins with what the device has: the read counts as done,
    // and the sync is asked for. So the branch below goes to ForceSync and not to ReadCloudData.
    if (isNew)
    {
        Saves().Save(FORCE_SYNC_REQUESTED_SAVE_KEY, true);
        PersistentData::SavePublicId(publicId);
        Saves().Save(READ_HAS_OCCURRED_SAVE_KEY, true);
    }
    if (!IsReadComplete())
        ReadCloudData();
    else if (Saves().Load(FORCE_SYNC_REQUESTED_SAVE_KEY, false))
        ForceSync(isNew);
    // If a read has just begun, SendChangedValues holds the changes back, and OnTableAnswered
    // sends them afterwards.
    EndValidation(true);
    SendChangedValues();
}

void CloudSaving::OnValidationFailed(const CloudRequestError& error)
{
    m_ValidationInProgress = false;
    const eFailure failure = Classify(error, "validation");
    // Assigned after each failure, so a flag from an earlier one doesn't linger.
    m_ValidateUserOnInternetReturn = failure == eFailure::OFFLINE;
    const bool mayWorkLater = failure == eFailure::TEMPORARY || failure == eFailure::TOO_LARGE;
    // While a retry is pending the waiting callers hear nothing yet. Offline they are told false
    // at once, although the validation is repeated when the internet returns.
    if (!mayWorkLater || !m_ValidationRetry.Start())
        EndValidation(false);
}

void CloudSaving::EndValidation(bool isValid)
{
    // The list is emptied first, so that a handler which calls ValidateUser again adds to a new
    // list and not to the one being walked through.
    for (const auto& tell : std::exchange(m_WaitingForUser, {}))
        Guarded(this, "ValidateUser", [&] { tell(isValid); });
}

// Bringing back

void CloudSaving::ReadComplete(Ref<Object> owner, std::function<void()> handler)
{
    if (IsReadComplete())
        handler();
    else
        s_ReadComplete->Add(owner, std::move(handler));
}

bool CloudSaving::IsReadComplete() { return Saves().Load(READ_HAS_OCCURRED_SAVE_KEY, false); }

bool CloudSaving::IsRestoreAwaited() { return !PersistentData::PublicId().empty() && !IsReadComplete(); }

// A change that went out meanwhile would no longer wait, and what the service had before could replace it.
bool CloudSaving::IsRestoring() const { return IsReading() || m_ReadRetry.m_Timer.IsStarted() || m_ReadUserDataOnInternetReturn; }

void CloudSaving::ReadCloudData()
{
    m_ReadRetry.m_Timer.Stop();
    if (IsReading())
        return;
    // Each round is judged by its own errors.
    m_ReadError.reset();
    // One more, so that it also ends without any table.
    m_TablesToRead = m_Tables.Tables().size() + 1;
    // The count is complete before the first request goes out, so no early answer can end the
    // round. With two tables it starts at 3: the two answers and the call after the loop bring it
    // to 0.
    for (const TableKey& table : m_Tables.Tables())
    {
        Log("Read being performed for table: " + table.TableName);
        // Asks with the name of the table and no keys, unlike ForceSync, which names the keys it
        // wants to know of.
        CloudRequest::Read(
            Account(), {.TableName = table.TableName}, this, [this](const TableKey& received) { OnTableRead(received); },
            [this](const CloudRequestError& error) { OnTableAnswered(&error); });
    }
    OnTableAnswered(nullptr);
}

void CloudSaving::OnTableRead(const TableKey& table)
{
    // Such an answer counts as an error, so the whole round is repeated and nothing of it is
    // restored now.
    if (!m_IsInternetReachable)
        return OnTableAnswered(&UNREACHABLE);
    m_Tables.Restore(table, Saves().Load(SEND_LOCAL_DATA_ON_LAUNCH_KEY, false));
    OnTableAnswered(nullptr);
}

// Only all tables together are a restore. After an error all are asked for again; what came meanwhile does no harm.
void CloudSaving::OnTableAnswered(const CloudRequestError* error)
{
    // With several errors the last one decides what happens next.
    if (error)
        m_ReadError = *error;
    if (--m_TablesToRead > 0)
        return;
    if (!m_ReadError)
    {
        // Secure values too have to be on the disk before that counts as done.
        Saves().Save();
        Saves().Save(READ_HAS_OCCURRED_SAVE_KEY, true);
        Saves().Save(SEND_LOCAL_DATA_ON_LAUNCH_KEY, false);
        // Copied and cleared before raising, so that each handler is told once, also if it adds
        // others.
        const Event<> waiting = *s_ReadComplete;
        s_ReadComplete->Clear();
        waiting.RaiseGuarded("ReadComplete");
        // Changes that IsRestoring held back can go out now.
        return SendChangedValues();
    }
    // OFFLINE is taken up again by OnInternetReachabilityChanged and TEMPORARY by the timer. Other
    // kinds are not asked for again here.
    const eFailure failure = Classify(*m_ReadError, "read");
    m_ReadUserDataOnInternetReturn = failure == eFailure::OFFLINE;
    if (failure == eFailure::TEMPORARY)
        m_ReadRetry.Start();
}

// What the device has counts. Of a known user, that replaces what the service has.
void CloudSaving::ForceSync(bool isNewUser)
{
    Reports::LogEvent("CloudSavingReadCancelled");
    Log("Forcing a sync of local data to the cloud.");
    if (isNewUser)
    {
        // Without an answer to go by, each value the device has is queued, in all tables.
        m_Tables.SendAll();
        return Saves().Save(FORCE_SYNC_REQUESTED_SAVE_KEY, false);
    }
    // When the app ends before the last answer, the next run begins anew.
    const auto sync = [this, left = std::make_shared<std::size_t>(m_Tables.Tables().size())](const TableKey* received)
    {
        m_Tables.SendAll(received);
        if (--*left == 0)
            Saves().Save(FORCE_SYNC_REQUESTED_SAVE_KEY, false);
    };
    // The copies of sync share one count, so it falls with each answer, good or bad, and the last
    // one clears the flag. After an answer the keys in it are queued with the device's values.
    for (const TableKey& table : m_Tables.Tables())
        CloudRequest::Read(
            Account(), table, this, [sync](const TableKey& received) { sync(&received); },
            [sync, name = table.TableName](const CloudRequestError& error)
            {
                Depembo::LogError(DEPEMBO_TAG,
                                  "-CloudSaving- An error has occurred when reading data from table: " + name +
                                      " during the force sync process. Syncing all local data. Error: " + error.m_ErrorMessage);
                // A null queues the values of all tables, not just of this one. Keys that wait
                // already are skipped by SendAll, so nothing is queued twice.
                sync(nullptr);
            });
}

// Sending

void CloudSaving::Save(const std::string& key, int value, bool) { m_Tables.OnSaved(key, std::to_string(value)); }
// The same form as in CloudTables::LoadValue and RestoreValue, or an unchanged number would look
// like a change.
void CloudSaving::Save(const std::string& key, float value, bool) { m_Tables.OnSaved(key, ShortNumberText(value)); }
void CloudSaving::Save(const std::string& key, const std::string& value, bool) { m_Tables.OnSaved(key, value); }

// What a child does before anything was brought back is worth more than that.
void CloudSaving::OnQueued(const TableKey::KeyValue& change)
{
    // With both flags set, OnValidated finds the read done and takes the way to ForceSync.
    if (!m_UserIsValidated && change.CancelRead && !IsReadComplete())
    {
        Log("A request has been made and a read will no longer occur. A force sync of data has been requested.");
        Saves().Save(READ_HAS_OCCURRED_SAVE_KEY, true);
        Saves().Save(FORCE_SYNC_REQUESTED_SAVE_KEY, true);
    }
    // A limit of 0 or less counts as 1, so that each new change is then sent at once.
    if (m_Tables.ChangeCount() >= std::size_t(std::max(1, m_Configuration->BatchLimit())))
        SendChangedValues();
}

void CloudSaving::SendChangedValues()
{
    if (m_Tables.ChangeCount() == 0)
        return;
    // The changes stay queued, and OnValidated comes back here.
    if (!m_UserIsValidated)
        return AttemptValidation();
    if (IsRestoring() || m_TablesUnderWay > 0 || !m_IsInternetReachable)
        return;
    const std::vector<TableKey> batch = m_Tables.TakeChanges();
    // Counted before the first request. Until all tables of the batch are answered, further calls
    // return above and their changes gather for the next batch.
    m_TablesUnderWay = batch.size();
    for (const TableKey& changes : batch)
        CloudRequest::Update(
            Account(), changes, this,
            [this, changes](const TableKey& reply)
            {
                // Counted down before the reply is worked through, so the batch also ends when
                // there is nothing in it.
                --m_TablesUnderWay;
                m_Tables.Confirm(changes, reply);
            },
            [this, changes](const CloudRequestError& error)
            {
                --m_TablesUnderWay;
                OnUpdateFailed(changes, error);
            });
}

void CloudSaving::OnUpdateFailed(const TableKey& sent, const CloudRequestError& error)
{
    const eFailure failure = Classify(error, "update");
    // After SERVER or OTHER the changes are not queued again in this run. Their flags on the
    // device still say unsent, so CloudTables::Load takes them up in the next one.
    if (failure != eFailure::SERVER && failure != eFailure::OTHER)
        m_Tables.PutBack(sent);
}
}
