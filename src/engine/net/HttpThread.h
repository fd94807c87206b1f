#pragma once

#include "engine/net/Http.h"

#include <mutex>
#include <thread>

namespace engine
{
// Carries the requests of a run on a thread of its own, so that a slow server never costs a frame.
class HttpThread
{
public:
    HttpThread();
    ~HttpThread();

    void Add(const HttpRequest& request);

private:
    struct sTransfer;

    void Run(const std::stop_token& stop);
    void Wake();
    void Begin(const HttpRequest& request);
    void EndFinished();

    // Of the library that does the work.
    void* m_Transfers;
    std::vector<std::unique_ptr<sTransfer>> m_Running;

    std::mutex m_Mutex;
    std::vector<HttpRequest> m_New;
    // Last, so that all else exists while it runs.
    std::jthread m_Thread;
};
}
