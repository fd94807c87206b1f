#pragma once

#include "persistence/cloud/TableKey.h"

#include <functional>

namespace game
{
class CloudKeys;

// The saved values that belong to the user's account: what the accounts service has of them, as far as is known, and which
// changes it has yet to get. A change that is not confirmed when the app ends is sent in the next run.
class CloudTables
{
public:
    using KeyValue = TableKey::KeyValue;

    // Hears of each key whose change waits from now on.
    std::function<void(const KeyValue&)> m_Queued;

    void Load(const CloudKeys& keys);
    const std::vector<TableKey>& Tables() const { return m_Tables; }

    // A value has been saved on this device, under whatever key.
    void OnSaved(const std::string& key, const std::string& value);

    std::size_t ChangeCount() const;
    // They are under way now. The service may have them or not until one of the next two says more: the next time that they
    // are saved, or the next run, sends them again.
    std::vector<TableKey> TakeChanges();
    // The service has these.
    void Confirm(const TableKey& sent, const TableKey& reply);
    // They wait again, behind newer changes.
    void PutBack(const TableKey& sent);

    // Saves what the service has on this device. A change that waits wins, and everything that the device has if that counts.
    void Restore(TableKey received, bool doesDeviceCount);
    // What the device has, or only where the service has something too. Where the device has nothing, the service keeps what it has.
    void SendAll(const TableKey* received = nullptr);

private:
    void LoadWildcardKeys();
    void LoadValue(KeyValue& entry);
    void AddWildcardKey(const std::string& tableName, const KeyValue& entry);
    void Resolve(TableKey& received);
    void RestoreValue(const KeyValue& received, KeyValue& declared);

    void Queue(const std::string& tableName, const KeyValue& entry, const JsonValue& value);
    void Withdraw(const std::string& tableName, const std::string& key);

    // With the values that were last sent or received.
    std::vector<TableKey> m_Tables;
    // Only what has changed.
    std::vector<TableKey> m_Changes;
};
}
