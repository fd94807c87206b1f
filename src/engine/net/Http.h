#pragma once

#include "engine/base/Object.h"
#include "engine/base/Operation.h"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace engine
{
// What a server is asked for.
struct sHttpRequest
{
    std::string m_Url;
    // GET, POST or PUT.
    std::string m_Method = "GET";
    std::vector<std::pair<std::string, std::string>> m_Headers{};
    std::string m_Body{};
    // Takes the body of a good answer, as a whole or not at all. Without it the body is kept in memory.
    std::filesystem::path m_File{};

    // Seconds until a connection must stand, and without a single byte after that.
    float m_ConnectTimeout = 10, m_StallTimeout = 20;
    // Decides about the server's certificate, in place of the usual checks of its chain and its host. It gets the bytes as they
    // came, on another thread.
    std::function<bool(const std::string& certificate)> m_AcceptCertificate{};
};

struct sHttpAnswer
{
    // -1 when no answer came.
    std::int64_t m_Status = -1;
    std::string m_Body{};
    std::vector<std::pair<std::string, std::string>> m_Headers{};
    // Why no answer came, or why it could not be kept.
    std::string m_Failure{};
};

// A request under way: `co_yield request;` waits for its end. Copies are the same request. Everything about the answer is
// known once it is done, and changes only between frames.
class HttpRequest : public Operation
{
public:
    HttpRequest();

    // Something came between and there is no answer, or none that could be kept.
    bool IsNetworkError() const { return IsDone() && !m_State->m_Answer.m_Failure.empty(); }
    // The server has answered that it can't or won't: 400 and above.
    bool IsHttpError() const { return Status() >= 400; }
    // In words, for either. Empty when all is well.
    std::string Error() const;
    // -1 when there is no answer.
    std::int64_t Status() const { return IsDone() ? m_State->m_Answer.m_Status : -1; }
    const std::string& Body() const { return m_State->m_Answer.m_Body; }
    // By its name in any letter case; empty when it is absent.
    std::string Header(std::string_view name) const;
    const std::string& Url() const { return m_State->m_Request.m_Url; }
    // So far.
    std::uint64_t BytesReceived() const { return m_State->m_Received; }

private:
    friend class Http;
    friend class HttpThread;

    struct sState
    {
        sHttpRequest m_Request;
        sHttpAnswer m_Answer;
        std::function<void(const HttpRequest&)> m_Completed;
        std::atomic<std::uint64_t> m_Received = 0;
        bool m_MayLeave = false;
    };
    void End(sHttpAnswer answer);

    std::shared_ptr<sState> m_State = std::make_shared<sState>();
};

// Sends requests, several at a time; their answers come in any order.
class Http
{
public:
    // The call comes at the beginning of a frame, if its owner still exists then.
    static HttpRequest Send(sHttpRequest request, std::function<void(const HttpRequest&)> completed = {});
    static HttpRequest Send(sHttpRequest request, Ref<Object> owner, std::function<void(const HttpRequest&)> completed);

    // Answers in place of all servers for the rest of this run. It may answer at once.
    static void AnswerWith(std::function<sHttpAnswer(const sHttpRequest&)> server);
};
}
