#pragma once

#include "engine/Engine.h"
#include "persistence/cloud/TableKey.h"

namespace engine
{
class HttpRequest;
}

namespace game
{
// Why the accounts service could not do what it was asked.
struct CloudRequestError
{
    std::string m_ErrorMessage;
    // There was no answer at all.
    bool m_IsNetworkError = false;
    // The answer was a status of 400 or more.
    bool m_IsHttpError = false;
    // 0 when nothing was sent.
    std::int64_t m_ResponseCode = 0;
};

// Where the service is, and who asks.
struct sCloudAccount
{
    std::string m_Url;
    // The id that the service has handed out, and the one of the device.
    std::string m_UserId, m_PrivateId;
    // The service's table of users.
    std::string m_AccountTable;
};

// Talks to the maker's accounts service. Each call ends with one of its two handlers, as long as their owner exists. Nothing is
// tried again here.
class CloudRequest
{
public:
    template <class T>
    using Completed = std::function<void(const T&)>;
    using Failed = std::function<void(const CloudRequestError&)>;

    // Gives the user's public id; empty when the service doesn't know him and may not assign one.
    static void Validate(const sCloudAccount& account, bool canAssignNewId, Ref<Object> owner, Completed<std::string> completed,
                         Failed failed);
    static void DoesIdExist(const sCloudAccount& account, bool consistentRead, Ref<Object> owner, Completed<bool> completed, Failed failed);
    // Gives what the service has of the table.
    static void Read(const sCloudAccount& account, const TableKey& table, Ref<Object> owner, Completed<TableKey> completed, Failed failed);
    // Gives what the service has taken over.
    static void Update(const sCloudAccount& account, const TableKey& table, Ref<Object> owner, Completed<TableKey> completed,
                       Failed failed);

private:
    using Parameters = std::vector<std::pair<const char*, std::string>>;

    static void GetWebRequest(const sCloudAccount& account, const std::string& operation, const Parameters& parameters, Ref<Object> owner,
                              Completed<std::string> completed, Failed failed);
    static void PutWebRequest(const sCloudAccount& account, const std::string& operation, TableKey table, Ref<Object> owner,
                              Completed<TableKey> completed, Failed failed);
    static bool Conclude(const HttpRequest& request, const std::string& operation, double startedAt, const Failed& failed);
};
}
