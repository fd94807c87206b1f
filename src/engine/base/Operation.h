#pragma once

#include <atomic>
#include <memory>

namespace engine
{
// Work that goes on while the game runs, such as a download: `co_yield operation;` waits for its end. Copies are the same
// operation. Whoever does the work reports from any thread.
class Operation
{
public:
    bool IsDone() const { return m_State->m_IsDone; }
    // 0 to 1.
    float Progress() const { return IsDone() ? 1 : m_State->m_Progress.load(); }

    void Finish() { m_State->m_IsDone = true; }
    void SetProgress(float progress) { m_State->m_Progress = progress; }

private:
    struct sState
    {
        std::atomic<bool> m_IsDone = false;
        std::atomic<float> m_Progress = 0;
    };
    std::shared_ptr<sState> m_State = std::make_shared<sState>();
};
}
