/*
 * Checks a request, has it answered by the thread or by the function given to AnswerWith, and
 * hands the answer to whoever waits. Copies of an HttpRequest share one state, so the one returned
 * by Send sees what End() stores later. Faults and answers of that function are posted to the
 * world, so that End() does not run inside Send.
 */
#include "engine/net/Http.h"

#include "engine/base/PerRun.h"
#include "engine/data/Comparison.h"
#include "engine/net/HttpThread.h"
#include "engine/net/Network.h"
#include "engine/net/Uri.h"
#include "engine/scene/World.h"

namespace engine
{
namespace
{
PerRun<std::unique_ptr<HttpThread>> s_Thread([] { return std::make_unique<HttpThread>(); });
PerRun<std::function<sHttpAnswer(const sHttpRequest&)>> s_Server;

// Why a request can't even be sent; empty when it can.
std::string FaultOf(const sHttpRequest& request)
{
    const auto uri = Uri::Parse(request.m_Url);
    if (!uri || (uri->Scheme() != "http" && uri->Scheme() != "https"))
        return "\"" + request.m_Url + "\" is no address of a server";
    // More lines could say anything in the game's name.
    for (const auto& [name, value] : request.m_Headers)
        if ((name + value).find_first_of("\r\n") != std::string::npos)
            return "the header \"" + name + "\" has more than one line";
    // With a server of our own nothing leaves the machine, so a closed network does not matter
    // then.
    if (!*s_Server && !Network::IsOpen() && !IsOwnHost(uri->Host()))
        return "this run reaches no other machines, and so not " + uri->Host();
    return "";
}
}

HttpRequest::HttpRequest() = default;

std::string HttpRequest::Error() const
{
    if (IsNetworkError())
        return m_State->m_Answer.m_Failure;
    return IsHttpError() ? "the server answered with error " + std::to_string(Status()) : "";
}

std::string HttpRequest::Header(std::string_view name) const
{
    // If a name occurs several times, the first one counts.
    for (const auto& [known, value] : m_State->m_Answer.m_Headers)
        if (EqualsIgnoringCase(known, name))
            return value;
    return "";
}

void HttpRequest::End(sHttpAnswer answer)
{
    // The first answer stands; later ones are dropped.
    if (IsDone())
        return;
    // Stored before Finish(), so that whoever finds the request done also finds its answer.
    m_State->m_Answer = std::move(answer);
    Finish();
    // What it holds goes with it.
    if (const auto completed = std::exchange(m_State->m_Completed, nullptr))
        completed(*this);
}

HttpRequest Http::Send(sHttpRequest request, std::function<void(const HttpRequest&)> completed)
{
    HttpRequest sent;
    HttpRequest::sState& state = *sent.m_State;
    state.m_Request = std::move(request);
    state.m_Completed = std::move(completed);
    state.m_MayLeave = Network::IsOpen();

    // The status stays at -1, and a failure that is not empty makes this a network error.
    sHttpAnswer answer{.m_Failure = FaultOf(state.m_Request)};
    if (answer.m_Failure.empty() && !*s_Server)
    {
        (*s_Thread)->Add(sent);
        return sent;
    }
    if (answer.m_Failure.empty())
        answer = (*s_Server)(state.m_Request);
    // Nobody is told before the call has returned.
    World::Current().Post([sent, answer]() mutable { sent.End(std::move(answer)); });
    return sent;
}

// The owner is looked at when the answer comes. If it is gone, the request still ends, but without
// the call. An empty function must not be passed here, as it is called without a check.
HttpRequest Http::Send(sHttpRequest request, Ref<Object> owner, std::function<void(const HttpRequest&)> completed)
{
    return Send(std::move(request),
                [owner, completed = std::move(completed)](const HttpRequest& done)
                {
                    if (owner)
                        completed(done);
                });
}

// Requests already handed to the thread are not affected.
void Http::AnswerWith(std::function<sHttpAnswer(const sHttpRequest&)> server) { *s_Server = std::move(server); }
}
