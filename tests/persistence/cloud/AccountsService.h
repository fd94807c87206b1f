/*
 * A small HTTP service in memory that answers the game's questions about settings, accounts and
 * tables. Requests arrive through the test server, are logged, and get either a prepared answer or
 * one made from the tables. Tests look at the same members, so while the server runs both sides
 * have to hold the mutex, which tests do by means of With.
 */
#pragma once

#include "persistence/cloud/TableKey.h"
#include "tests/engine/net/TestServer.h"
#include "tests/persistence/DataServerTest.h"

#include <mutex>

namespace game
{
// The body of a posted request. The content is JSON within JSON: a text that has to be parsed once
// more to get the table.
struct sQuestion
{
    std::string operation, userId, privateId, accountTable, tableName, content;

    ENGINE_RECORD(operation, userId, privateId, accountTable, tableName, content)
};

// Keeps the tables of one user, and does what a test wants when it is asked. It is the data server too, which switches cloud
// saving on.
class AccountsService
{
public:
    AccountsService() : m_Server([this](TestCaller& caller) { Serve(caller); }) {}

    std::string Address(std::string_view path) const { return m_Server.Address(path); }

    // Gives the result back by value, so it outlives the lock. The mutex can't be locked twice by
    // one thread, so the call must not use With again.
    template <class Call>
    auto With(Call call)
    {
        const std::lock_guard lock(m_Mutex);
        return call(*this);
    }

    std::string m_PublicId = "user 1&2";
    // By table and key; texts are coded.
    std::map<std::string, std::map<std::string, TableKey::KeyValue>> m_Tables;
    // In place of the true answer to an operation.
    std::map<std::string, std::string> m_Answers;
    std::vector<std::string> m_Log;

private:
    void Serve(TestCaller& caller)
    {
        // One connection may carry several requests, and an empty one means that it is over.
        for (std::string request; !(request = caller.ReadRequest()).empty();)
        {
            const std::lock_guard lock(m_Mutex);
            const std::string answer = AnswerTo(request);
            caller.Send(answer);
            // Such an answer promises 999 bytes and has fewer. Leaving here ends the connection,
            // so that the game sees a cut off answer instead of waiting for the rest.
            if (answer.find("Content-Length: 999") != answer.npos)
                return;
        }
    }
    // Expects the mutex to be held, since it changes the log and the tables.
    std::string AnswerTo(const std::string& request)
    {
        const std::string line = request.substr(0, request.find(" HTTP"));
        // Not logged, so the first entry of the log is a question about an account.
        if (line.starts_with("GET /query"))
            return AnswerWith(SignedAnswer({{"CloudSaving", R"({"Enabled":true,"DistributeNewIDs":true})"}}));
        if (line.starts_with("GET"))
        {
            m_Log.push_back(line);
            return m_Answers.contains("validate") ? m_Answers["validate"] : AnswerWith(m_PublicId);
        }
        const auto question = FromJson<sQuestion>(request.substr(request.find("\r\n\r\n") + 4));
        TableKey table = FromJson<TableKey>(question.content);
        // Gives lines like "update Progress user 1&2 Level=3", which the tests count by their
        // first word.
        std::string noted = question.operation + " " + question.tableName + " " + question.userId;
        for (const auto& entry : table.SaveKeys)
            noted += " " + entry.KeyName + "=" + entry.Value.To<std::string>();
        m_Log.push_back(noted);
        // Comes before the tables are touched, so an update with a prepared answer is logged but
        // not stored.
        if (m_Answers.contains(question.operation))
            return m_Answers[question.operation];
        if (question.operation == "update")
            for (const auto& entry : table.SaveKeys)
                m_Tables[question.tableName][entry.KeyName] = entry;
        else
        {
            table.SaveKeys.clear();
            // Whatever keys were asked for, the whole table is returned.
            for (const auto& [key, entry] : m_Tables[question.tableName])
                table.SaveKeys.push_back(entry);
        }
        return AnswerWith(ToJson(table));
    }

    std::mutex m_Mutex;
    // Declared last, so the mutex and the tables exist before a caller can come, and outlive the
    // server.
    TestServer m_Server;
};
}
