/*
 * Turns the calls of CloudSaving into HTTP requests to the accounts service, and the answers into
 * typed results or a CloudRequestError. Questions about the user go through GetWebRequest, with
 * URL parameters and a plain text as answer; tables go through PutWebRequest, as JSON both ways.
 * Both hand the finished request to Conclude, which reports it and calls the failed handler
 * itself. Texts in tables are Base64 on the way: Update codes them and ReadTable decodes them.
 * Nothing is kept between calls, since the lambdas hold copies of what they need.
 */
#include "persistence/cloud/CloudRequest.h"

#include "core/log/Depembo.h"
#include "core/log/Reports.h"
#include "engine/data/Bytes.h"
#include "engine/data/Characters.h"
#include "engine/data/NumberText.h"
#include "engine/net/Http.h"
#include "engine/net/Uri.h"

namespace game
{
namespace
{
constexpr std::string_view DEPEMBO_TAG = "CloudSaving";
using eType = TableKey::KeyValue::eType;

// As the service wants them.
std::string ToText(bool value) { return value ? "True" : "False"; }

// The table is serialised twice: content is itself a JSON text, and it is escaped once more when
// the body around it is written.
struct sBody
{
    std::string operation, userId, privateId, accountTable, tableName, content;

    ENGINE_RECORD(operation, userId, privateId, accountTable, tableName, content)
};

// Texts travel as Base64. Throws a JsonError for what is no table.
TableKey ReadTable(const std::string& reply, const std::string& operation)
{
    TableKey table = FromJson<TableKey>(reply);
    // An answer can be readable JSON and still be no table, so a missing name is refused as well.
    if (table.TableName.empty())
        throw JsonError("the answer is no table");
    // Null values are dropped before the loop below, which reads each text with To<std::string>().
    std::erase_if(table.SaveKeys,
                  [&](const TableKey::KeyValue& entry)
                  {
                      if (entry.Value.IsNull())
                          Depembo::LogWarning(DEPEMBO_TAG, "-CloudSaving- The operation '" + operation +
                                                               "' was processed with an invalid type for key: " + entry.KeyName +
                                                               " and its type: " + entry.Type);
                      return entry.Value.IsNull();
                  });
    // Entries of an unknown type stay coded here; CloudTables::Resolve decodes them once the
    // declaration has told the type.
    for (TableKey::KeyValue& entry : table.SaveKeys)
        if (entry.Is(eType::STRING))
        {
            const auto text = FromBase64(entry.Value.To<std::string>());
            // One unreadable text refuses the whole table, so that nobody works with half an
            // answer.
            if (!text)
                throw JsonError("the text of " + entry.KeyName + " is not coded");
            entry.Value = *text;
        }
    return table;
}
}

// Telemetry hears of every request. False for one that has failed.
bool CloudRequest::Conclude(const HttpRequest& request, const std::string& operation, double startedAt, const Failed& failed)
{
    const bool isSuccess = !request.IsHttpError() && !request.IsNetworkError();
    Reports::LogEvent("CloudSavingOperation",
                      {{"duration", NumberText(RealTime() - startedAt)}, {"operation", operation}, {"success", ToText(isSuccess)}});
    // The failed handler is called here. A caller that gets false has to return without calling a
    // handler of its own.
    if (!isSuccess)
        failed({request.Error(), request.IsNetworkError(), request.IsHttpError(), request.Status()});
    return isSuccess;
}

void CloudRequest::GetWebRequest(const sCloudAccount& account, const std::string& operation, const Parameters& parameters,
                                 Ref<Object> owner, Completed<std::string> completed, Failed failed)
{
    // The ids and the values are percent-encoded, or an "&" in one of them would begin a new
    // parameter: "a&b" goes out as "a%26b". The operation and the names are put in as they are, so
    // they have to be plain words.
    std::string url = account.m_Url + "?userId=" + PercentEncode(account.m_UserId) + "&operation=" + operation;
    for (const auto& [name, value] : parameters)
        url += std::string("&") + name + "=" + PercentEncode(value);
    // startedAt is taken when the lambda is made, just before sending, so the duration covers the
    // whole request. The other captures are copies, as the references of the caller may be gone
    // when the answer comes.
    Http::Send({.m_Url = std::move(url)}, owner,
               [=, startedAt = RealTime()](const HttpRequest& request)
               {
                   if (Conclude(request, operation, startedAt, failed))
                       completed(request.Body());
               });
}

void CloudRequest::Validate(const sCloudAccount& account, bool canAssignNewId, Ref<Object> owner, Completed<std::string> completed,
                            Failed failed)
{
    // Without an id and without leave to assign one the answer is already known. The handler then
    // runs before Validate returns, so callers have to set their state first.
    if (account.m_UserId.empty() && !canAssignNewId)
        return completed("");
    GetWebRequest(
        account, "validate",
        {{"privateId", account.m_PrivateId}, {"accountTable", account.m_AccountTable}, {"canAssignNewId", ToText(canAssignNewId)}}, owner,
        std::move(completed), std::move(failed));
}

void CloudRequest::DoesIdExist(const sCloudAccount& account, bool consistentRead, Ref<Object> owner, Completed<bool> completed,
                               Failed failed)
{
    // Used before sending and for a strange answer alike. The error has neither flag set, and a
    // response code of 0.
    const auto refuse = [failed](const std::string& message)
    {
        Depembo::LogError(DEPEMBO_TAG, message);
        failed({.m_ErrorMessage = message});
    };
    if (account.m_UserId.empty())
        return refuse("Invalid userId used when performing the CloudRequest.DoesIdExist operation.");
    GetWebRequest(
        account, "doesidexist", {{"accountTable", account.m_AccountTable}, {"consistentRead", ToText(consistentRead)}}, owner,
        [=](const std::string& reply)
        {
            // Case and surrounding blanks don't matter: " True" counts as "true". Any other text
            // is an error and not a "false", or a broken answer would look like a missing account.
            const std::string answer = ToLower(Trim(reply));
            if (answer == "true" || answer == "false")
                completed(answer == "true");
            else
                refuse("The server is not returning a valid response when performing the CloudRequest.DoesIdExist operation. "
                       "Server sent back: " +
                       reply);
        },
        failed);
}

void CloudRequest::PutWebRequest(const sCloudAccount& account, const std::string& operation, TableKey table, Ref<Object> owner,
                                 Completed<TableKey> completed, Failed failed)
{
    // Built before sending, so the lambda needs neither the account nor the table. The table's
    // name stands in its own field and again within content.
    const sBody body{operation, account.m_UserId, account.m_PrivateId, account.m_AccountTable, table.TableName, ToJson(table)};
    Http::Send({.m_Url = account.m_Url, .m_Method = "PUT", .m_Headers = {{"Content-Type", "application/json"}}, .m_Body = ToJson(body)},
               owner,
               [=, startedAt = RealTime()](const HttpRequest& request)
               {
                   if (!Conclude(request, operation, startedAt, failed))
                       return;
                   TableKey reply;
                   // Only the reading is inside the try. The completed handler is called after it,
                   // so an exception of that handler is not mistaken for an unreadable answer.
                   try
                   {
                       reply = ReadTable(request.Body(), operation);
                   }
                   catch (const std::exception&)
                   {
                       // Without the reason, which quotes what came: secret values may be in it.
                       const std::string message = "Server received table key data is unable to be deserialized.";
                       Depembo::LogError(DEPEMBO_TAG, message);
                       // Neither error flag is set, as the request itself went well. With a status
                       // of 200, CloudSaving::Classify makes OTHER of it.
                       return failed({.m_ErrorMessage = message, .m_ResponseCode = request.Status()});
                   }
                   completed(reply);
               });
}

// The values that go with the question only say of which type they are.
void CloudRequest::Read(const sCloudAccount& account, const TableKey& table, Ref<Object> owner, Completed<TableKey> completed,
                        Failed failed)
{
    TableKey asked = table;
    // Patterns stand for many keys and are none themselves, so the service is not asked for them.
    std::erase_if(asked.SaveKeys, &TableKey::KeyValue::IsWildcard);
    for (TableKey::KeyValue& entry : asked.SaveKeys)
        if (entry.Is(eType::STRING))
            entry.Value = "";
        else if (entry.Is(eType::INT) || entry.Is(eType::FLOAT))
            entry.Value = 0;
    // The private id and the table of users are left empty; the user id alone says whose table is
    // meant.
    PutWebRequest({account.m_Url, account.m_UserId, "", ""}, "read", std::move(asked), owner, std::move(completed), std::move(failed));
}

void CloudRequest::Update(const sCloudAccount& account, const TableKey& table, Ref<Object> owner, Completed<TableKey> completed,
                          Failed failed)
{
    // The coding is done on a copy. The caller keeps the plain texts, which it needs to compare or
    // to queue again later.
    TableKey sent = table;
    std::erase_if(sent.SaveKeys, &TableKey::KeyValue::IsWildcard);
    // A null text is left null, as there is nothing to code.
    for (TableKey::KeyValue& entry : sent.SaveKeys)
        if (entry.Is(eType::STRING) && !entry.Value.IsNull())
            entry.Value = ToBase64(entry.Value.To<std::string>());
    PutWebRequest(account, "update", std::move(sent), owner, std::move(completed), std::move(failed));
}
}
