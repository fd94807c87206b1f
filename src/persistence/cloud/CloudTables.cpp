/*
 * Keeps two lists: m_Tables with the known keys and the value noted for each, and m_Changes with
 * what waits to be sent. Load fills the first from the declaration and the device, and OnSaved
 * compares new values with it and queues the differences. TakeChanges hands the queue over for
 * sending; Confirm or PutBack then closes or reopens it. Restore works the other way and brings
 * the service's values to the device, unless those of the device count more. A flag beside each
 * key on the device remembers over restarts what is still unsent.
 */
#include "persistence/cloud/CloudTables.h"

#include "core/log/Depembo.h"
#include "engine/data/Bytes.h"
#include "engine/data/NumberText.h"
#include "persistence/cloud/CloudKeys.h"
#include "persistence/saving/SaveManager.h"

#include <algorithm>

namespace game
{
namespace
{
using eType = TableKey::KeyValue::eType;

constexpr std::string_view DEPEMBO_TAG = "CloudSaving";
// A flag beside each saved value.
constexpr std::string_view IS_SENT_KEY_SUFFIX = "IsSent";
// The keys that patterns have brought in so far: "Table*Key~Key|Table*Key".
constexpr const char* WILDCARD_KEYS_SAVE_KEY = "com.pembo.saving.cloud.WildcardKeys";

SaveManager& Saves() { return *SaveManager::Instance(); }

// For "Coins" the flag is "CoinsIsSent". A missing flag counts as sent, so keys that never changed
// need none, and nothing is written when the state stays the same.
void SetSent(const std::string& key, bool isSent)
{
    const std::string flag = key + std::string(IS_SENT_KEY_SUFFIX);
    if (Saves().Load(flag, true) != isSent)
        Saves().Save(flag, isSent);
}

// An empty text gives no parts, and a mark at the end adds none: "A|" gives just "A". Two marks in
// a row give an empty part.
std::vector<std::string> Split(const std::string& text, char mark)
{
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, mark);)
        parts.push_back(part);
    return parts;
}

// The pointer leads into the vector and holds until that grows or shrinks, so callers look up
// again after a change.
TableKey* Find(std::vector<TableKey>& tables, std::string_view name)
{
    const auto found = std::ranges::find(tables, name, &TableKey::TableName);
    return found == tables.end() ? nullptr : &*found;
}

// Earlier versions wrote numbers as the device's language has them.
std::optional<float> ParseFloat(std::string text)
{
    std::ranges::replace(text, ',', '.');
    const auto number = ParseNumber(text);
    return number ? std::optional(float(*number)) : std::nullopt;
}
}

// Beginning

void CloudTables::Load(const CloudKeys& keys)
{
    m_Tables = keys.Keys();
    // Before the values are loaded, so that the keys from patterns get theirs too.
    LoadWildcardKeys();
    for (TableKey& table : m_Tables)
        for (KeyValue& entry : table.SaveKeys)
            if (!entry.IsWildcard)
                LoadValue(entry);
    // A flag that says unsent is left from a run whose upload was never confirmed. The current
    // value of the device is queued then.
    for (TableKey& table : m_Tables)
        for (KeyValue& entry : table.SaveKeys)
            if (!entry.IsWildcard && !Saves().Load(entry.KeyName + std::string(IS_SENT_KEY_SUFFIX), true))
            {
                entry.ForceSend = true;
                Queue(table.TableName, entry, entry.Value);
            }
}

void CloudTables::LoadWildcardKeys()
{
    for (const std::string& part : Split(Saves().Load(WILDCARD_KEYS_SAVE_KEY, ""), '|'))
    {
        // "Scores*A~B" gives the table "Scores" with the keys A and B. Anything without exactly
        // two halves, or of a table that is no longer declared, is skipped.
        const std::vector<std::string> halves = Split(part, '*');
        TableKey* const table = halves.size() == 2 ? Find(m_Tables, halves[0]) : nullptr;
        if (!table)
            continue;
        // Keys that are declared by now, or that no pattern fits any more, are left out.
        for (const std::string& key : Split(halves[1], '~'))
            if (const KeyValue* const pattern = table->ContainsKey(key) ? nullptr : table->GetWildcardKeyValue(key))
            {
                // Copied before the push_back, as the pattern lies in the same vector, which may
                // move.
                KeyValue entry = *pattern;
                entry.KeyName = key;
                entry.ForceSend = entry.Undeclared = entry.IsWildcard = false;
                table->SaveKeys.push_back(entry);
            }
    }
}

void CloudTables::LoadValue(KeyValue& entry)
{
    if (entry.IsEncrypted)
        Saves().AddEncryptedKey(entry.KeyName);
    // A secure key is always known, also without a value.
    entry.Undeclared = !(entry.IsEncrypted ? Saves().ContainsEncryptedKey(entry.KeyName) : Saves().ContainsKey(entry.KeyName));
    // Values are noted as texts, in the form OnSaved gets them. A key without a value is noted as
    // 0 or as an empty text; Undeclared tells that apart from a saved 0.
    if (entry.Is(eType::INT))
        entry.Value = std::to_string(Saves().Load(entry.KeyName, 0));
    else if (entry.Is(eType::FLOAT))
        entry.Value = ShortNumberText(Saves().Load(entry.KeyName, 0.0f));
    else if (entry.Is(eType::STRING))
        entry.Value = Saves().Load(entry.KeyName, "");
}

// The table has to exist, as the result of Find is used unchecked. Adds the key for this run and
// to the saved list for the next ones.
void CloudTables::AddWildcardKey(const std::string& tableName, const KeyValue& entry)
{
    Find(m_Tables, tableName)->SaveKeys.push_back(entry);
    std::string list;
    bool isListed = false;
    for (std::string part : Split(Saves().Load(WILDCARD_KEYS_SAVE_KEY, ""), '|'))
    {
        // The mark belongs to the comparison, or "Table1" would also match the part of "Table10".
        // Adding B to "Table1*A" gives "Table1*A~B".
        if (part.starts_with(tableName + "*"))
        {
            const std::vector<std::string> keys = Split(part.substr(tableName.size() + 1), '~');
            if (std::ranges::find(keys, entry.KeyName) == keys.end())
                part += "~" + entry.KeyName;
            isListed = true;
        }
        list += (list.empty() ? "" : "|") + part;
    }
    if (!isListed)
        list += (list.empty() ? "" : "|") + tableName + "*" + entry.KeyName;
    Saves().Save(WILDCARD_KEYS_SAVE_KEY, list);
}

// Changes

void CloudTables::OnSaved(const std::string& key, const std::string& value)
{
    // The first table that has the key, or a pattern for it, takes the value, and the search ends
    // there.
    for (TableKey& table : m_Tables)
    {
        if (KeyValue* const entry = table.GetKeyValue(key))
        {
            // The value is back at the noted one, so a waiting change has become needless: with 5
            // noted and 6 queued, saving 5 again leaves nothing to send.
            if (!entry->IsDifferent(value))
                return Withdraw(table.TableName, key);
            // The service has heard of none yet, so nothing that is saved after this one takes it back.
            if (std::exchange(entry->Undeclared, false))
                entry->Value = {};
            // The noted value stays the old one until TakeChanges, which is what lets Withdraw
            // work.
            return Queue(table.TableName, *entry, value);
        }
        // Flags of the values are no values of their own.
        const KeyValue* const pattern = key.ends_with(IS_SENT_KEY_SUFFIX) ? nullptr : table.GetWildcardKeyValue(key);
        if (!pattern)
            continue;
        // A copy, since AddWildcardKey adds to the vector that the pattern lies in.
        KeyValue made = *pattern;
        made.KeyName = key;
        made.Undeclared = made.ForceSend = made.IsWildcard = false;
        const std::string tableName = table.TableName;
        AddWildcardKey(tableName, made);
        return Queue(tableName, made, value);
    }
}

void CloudTables::Queue(const std::string& tableName, const KeyValue& entry, const JsonValue& value)
{
    TableKey* table = Find(m_Changes, tableName);
    if (!table)
        table = &m_Changes.emplace_back(TableKey{.TableName = tableName});
    // A key waits once, with its latest value. Its flag is already set and it was announced
    // before, so neither is repeated and the count stays the same.
    if (KeyValue* const waiting = table->GetKeyValue(entry.KeyName))
    {
        waiting->Value = value;
        return;
    }
    KeyValue change = entry;
    change.Value = value;
    table->SaveKeys.push_back(change);
    SetSent(change.KeyName, false);
    Depembo::Log(DEPEMBO_TAG, "-CloudSaving- Key is different, marking for upload. Key: " + change.ToText());
    // Comes last, as the handler may send at once and so empty m_Changes. After that the table
    // pointer no longer holds; change is a copy.
    if (m_Queued)
        m_Queued(change);
}

void CloudTables::Withdraw(const std::string& tableName, const std::string& key)
{
    TableKey* const table = Find(m_Changes, tableName);
    if (!table || !table->ContainsKey(key))
        return;
    std::erase_if(table->SaveKeys, [&](const KeyValue& entry) { return entry.KeyName == key; });
    // Tables left empty are removed too, or TakeChanges would hand out a request without content.
    std::erase_if(m_Changes, [](const TableKey& changes) { return changes.SaveKeys.empty(); });
    SetSent(key, true);
}

// Counts keys and not tables, to be compared with the batch limit: two tables with 3 and 1 changes
// give 4.
std::size_t CloudTables::ChangeCount() const
{
    std::size_t count = 0;
    for (const TableKey& table : m_Changes)
        count += table.SaveKeys.size();
    return count;
}

// Sending

std::vector<TableKey> CloudTables::TakeChanges()
{
    // What goes out becomes the noted value, so that later saves are compared with what is under
    // way. ForceSend stays set until Confirm.
    for (const TableKey& changes : m_Changes)
        for (const KeyValue& change : changes.SaveKeys)
            if (KeyValue* const entry = Find(m_Tables, changes.TableName)->GetKeyValue(change.KeyName))
            {
                entry->ForceSend = true;
                entry->Value = change.Value;
            }
    // Leaves an empty queue, so changes made during the sending form a new batch.
    return std::exchange(m_Changes, {});
}

void CloudTables::Confirm(const TableKey& sent, const TableKey& reply)
{
    TableKey* const table = Find(m_Tables, sent.TableName);
    const TableKey* const newer = Find(m_Changes, sent.TableName);
    // Only keys that the reply names are confirmed. One that was sent but is missing there keeps
    // its unsent flag and is queued again by the next Load.
    for (const KeyValue& entry : reply.SaveKeys)
    {
        KeyValue* const declared = sent.ContainsKey(entry.KeyName) ? table->GetKeyValue(entry.KeyName) : nullptr;
        if (!declared)
            continue;
        declared->ForceSend = false;
        // If a newer value is waiting by now, the flag has to stay unsent, or that value would be
        // forgotten when the app ends.
        if (!newer || !newer->ContainsKey(entry.KeyName))
            SetSent(entry.KeyName, true);
    }
}

// Nobody is told, or a refused batch would be sent again at once, and again.
void CloudTables::PutBack(const TableKey& sent)
{
    TableKey* table = Find(m_Changes, sent.TableName);
    if (!table)
        table = &m_Changes.emplace_back(TableKey{.TableName = sent.TableName});
    // A newer change of the same key stays, and the older value that failed is dropped.
    for (const KeyValue& entry : sent.SaveKeys)
        if (!table->ContainsKey(entry.KeyName))
            table->SaveKeys.push_back(entry);
}

void CloudTables::SendAll(const TableKey* received)
{
    for (TableKey& table : m_Tables)
        for (KeyValue& entry : table.SaveKeys)
        {
            const bool isMeant = !received || (received->TableName == table.TableName && received->ContainsKey(entry.KeyName));
            // Looked up for each key, since Queue may add a table, and its handler may empty the
            // whole list.
            const TableKey* const waiting = Find(m_Changes, table.TableName);
            // Left out are patterns, keys the device has no value for, and keys that wait already.
            if (entry.IsWildcard || entry.Undeclared || !isMeant || (waiting && waiting->ContainsKey(entry.KeyName)))
                continue;
            entry.ForceSend = true;
            Queue(table.TableName, entry, entry.Value);
        }
}

// Receiving

// The service may not know of what type a value is, but the declaration does. From here on all of them are texts.
void CloudTables::Resolve(TableKey& received)
{
    const TableKey* const table = Find(m_Tables, received.TableName);
    if (!table)
        return;
    for (KeyValue& entry : received.SaveKeys)
    {
        const KeyValue* const declared = table->GetKeyValue(entry.KeyName);
        // A key of its own goes before a pattern. Without either the entry stays as it came, and
        // Restore leaves it out.
        const KeyValue* const meant = declared ? declared : table->GetWildcardKeyValue(entry.KeyName);
        if (!meant)
            continue;
        entry.IsEncrypted = meant->IsEncrypted;
        std::string text = entry.Value.To<std::string>();
        // Only these are still Base64. Entries that came with the type of a text were already
        // decoded by ReadTable.
        if (entry.Type == "UNKNOWN" && meant->Is(eType::STRING))
        {
            const auto decoded = FromBase64(text);
            // It stays of an unknown type, and is not saved.
            if (!decoded)
                continue;
            text = *decoded;
        }
        entry.Type = meant->Type;
        entry.Value = text;
        if (declared)
            continue;
        // A new key takes its rules from the pattern, while Undeclared depends on what the device
        // has.
        entry.CancelRead = meant->CancelRead;
        entry.Undeclared = !Saves().ContainsKey(entry.KeyName);
        entry.ForceSend = entry.IsWildcard = false;
        // Makes the key known, so that Restore accepts it. It comes last, because adding may move
        // the vector that meant points into.
        AddWildcardKey(received.TableName, KeyValue(entry));
    }
}

void CloudTables::Restore(TableKey received, bool doesDeviceCount)
{
    Resolve(received);
    Depembo::Log(DEPEMBO_TAG, "-CloudSaving- Saving cloud data to disk from table: " + received.ToText());
    for (const KeyValue& entry : received.SaveKeys)
    {
        TableKey* const table = Find(m_Tables, received.TableName);
        KeyValue* const declared = table ? table->GetKeyValue(entry.KeyName) : nullptr;
        // The account has no say in anything else that the game keeps.
        if (!declared)
        {
            Depembo::LogWarning(DEPEMBO_TAG, "The account holds " + entry.KeyName + ", which is none of its keys. It is left out");
            continue;
        }
        // Looked up anew for each entry, as Queue and Withdraw change this list on the way.
        const TableKey* const changes = Find(m_Changes, received.TableName);
        const KeyValue* const change = changes ? changes->GetKeyValue(entry.KeyName) : nullptr;
        // What has been won stays won, also when the account has not heard of it yet.
        if (!change && declared->Is(eType::INT) && ParseWhole(entry.Value.To<std::string>()) == 0)
            if (const int won = Saves().Load(entry.KeyName, 0))
            {
                // With 0 in the account and 5 on the device, the 5 is kept and queued for the
                // service.
                Queue(received.TableName, *declared, std::to_string(won));
                continue;
            }
        // The device keeps its value, which is sent if the account has another. Keys it has no
        // value for are still restored below.
        if (!change && doesDeviceCount && !declared->Undeclared)
        {
            if (declared->IsDifferent(entry.Value))
                Queue(received.TableName, *declared, declared->Value);
            continue;
        }
        // Noted also when a change is waiting, so that later saves are compared with what the
        // service really has.
        declared->Value = entry.Value;
        // The waiting change is newer than the answer: it stays queued, and the value on the
        // device is left alone.
        if (change && change->IsDifferent(entry.Value))
            continue;
        // Both sides agree already, so there is nothing left to send.
        if (change)
            Withdraw(received.TableName, entry.KeyName);
        RestoreValue(entry, *declared);
    }
}

// What is noted as the service's value is what saving will report, or it would be sent back.
void CloudTables::RestoreValue(const KeyValue& received, KeyValue& declared)
{
    const std::string& key = received.KeyName;
    const std::string text = received.Value.To<std::string>();
    const auto number = ParseWhole(text);
    const auto fraction = ParseFloat(text);
    const auto save = [&](const auto& value, const std::string& saved)
    {
        if (received.IsEncrypted)
            Saves().AddEncryptedKey(key);
        // Noted before Save, so that OnSaved finds no difference when the saving is reported.
        declared.Value = saved;
        declared.Undeclared = declared.ForceSend = false;
        Saves().Save(key, value);
    };
    // The parsed number is turned into text again, so the noted form is the device's own: "1,5" is
    // saved as the number 1.5. A text that is no number, or a type not listed, leaves the device's
    // value as it is.
    if (received.Is(eType::INT) && number)
        save(*number, std::to_string(*number));
    else if (received.Is(eType::FLOAT) && fraction)
        save(*fraction, ShortNumberText(*fraction));
    else if (received.Is(eType::STRING))
        save(text, text);
}
}
