/*
 * Runs callbacks in a later frame or after some seconds, driven by the update event of
 * UpdateRunner. Frame calls pass through two lists, while timed calls sit in slots that are
 * counted down and reused. Each kind hooks its own handler to the event when a call is scheduled
 * and takes it off again once a turn finds nothing left to do.
 */
#include "core/time/DelayCall.h"

#include "core/log/Depembo.h"
#include "core/time/UpdateRunner.h"

namespace game
{
namespace
{
using Callback = std::function<void()>;

struct sTimedCall
{
    float m_SecondsRemaining = 0;
    // Its place is free for another.
    bool m_IsComplete = true;
    int m_ID = 0;
    std::string m_Tag;
    Callback m_Callback;

    // Drops the callback at once, so that what it captured does not live on until the slot is
    // reused. The id and tag stay behind.
    void Complete()
    {
        m_IsComplete = true;
        m_Callback = nullptr;
    }
};

struct sDelayedCalls
{
    // Those of this frame wait here until the runner's turn, and run in its next.
    std::vector<Callback> m_Queued, m_Due;
    EventToken m_FrameToken = 0;

    std::vector<sTimedCall> m_Timed;
    EventToken m_TimedToken = 0;
    std::uint16_t m_LastID = 0;
};
PerRun<sDelayedCalls> s_Calls;

void RunDue()
{
    // The list is emptied before the loop. What these callbacks schedule goes to m_Queued and is
    // moved over below, so it runs in the next frame and cannot disturb the loop.
    for (const Callback& callback : std::exchange(s_Calls->m_Due, {}))
        try
        {
            // Caught one by one, so that an exception in one call does not keep the others from
            // running.
            callback();
        }
        catch (const MissingReference& missing)
        {
            Depembo::LogError("Something that a delayed call needs has been destroyed. Cancel the calls that are not needed before "
                              "cleaning up. " +
                              std::string(missing.what()));
        }
        catch (const std::exception& exception)
        {
            Depembo::LogException(exception);
        }
    s_Calls->m_Due = std::exchange(s_Calls->m_Queued, {});
    // Setting the token back to 0 lets EnsureRunning hook the handler up again.
    if (s_Calls->m_Due.empty())
        UpdateRunner::UpdateCallback().Remove(std::exchange(s_Calls->m_FrameToken, 0));
}

// A call may schedule others, which can move the list.
void Tick(std::size_t index)
{
    auto& calls = s_Calls->m_Timed;
    calls[index].m_SecondsRemaining -= FrameTime();
    if (calls[index].m_SecondsRemaining > 0)
        return;
    const int id = calls[index].m_ID;
    // A copy, because the slot may be cleared or refilled while the callback runs.
    const Callback callback = calls[index].m_Callback;
    Guarded(nullptr, "delayed call", callback);
    // It may have cancelled itself, and given its place to another.
    if (calls[index].m_ID == id)
        calls[index].Complete();
}

void TickTimed()
{
    bool isAnyPending = false;
    for (std::size_t i = 0; i < s_Calls->m_Timed.size(); ++i)
        if (!s_Calls->m_Timed[i].m_IsComplete)
        {
            Tick(i);
            // Set even if the call has just finished. Its callback may have put a new call into an
            // earlier slot that this loop has already passed, and that one still needs the next
            // turn.
            isAnyPending = true;
        }
    if (!isAnyPending)
        UpdateRunner::UpdateCallback().Remove(std::exchange(s_Calls->m_TimedToken, 0));
}

void EnsureRunning(EventToken& token, void (*turn)())
{
    // Zero means not hooked up, so any number of waiting calls share one handler.
    if (token == 0)
        token = UpdateRunner::UpdateCallback().Add(UpdateRunner::Instance(), turn);
}

// From 1 to 65535, and from 1 again.
int NextID()
{
    if (++s_Calls->m_LastID == 0)
        s_Calls->m_LastID = 1;
    return s_Calls->m_LastID;
}

// Passes over finished slots, since these still carry their old id and tag. With isOnlyOne just
// the first match is cancelled.
template <class Accept>
bool Cancel(bool isOnlyOne, const Accept& accept)
{
    bool isAny = false;
    for (sTimedCall& call : s_Calls->m_Timed)
        if (!call.m_IsComplete && accept(call) && !(isAny && isOnlyOne))
        {
            call.Complete();
            isAny = true;
        }
    return isAny;
}
}

void DelayCall::ByOneFrame(Callback callback)
{
    s_Calls->m_Queued.push_back(std::move(callback));
    EnsureRunning(s_Calls->m_FrameToken, RunDue);
}

int DelayCall::BySeconds(float seconds, Callback callback, std::string tag)
{
    auto& calls = s_Calls->m_Timed;
    // Takes the first finished slot, so the list grows only when every slot is waiting.
    const auto free = std::find_if(calls.begin(), calls.end(), [](const sTimedCall& call) { return call.m_IsComplete; });
    sTimedCall& call = free == calls.end() ? calls.emplace_back() : *free;
    call = {seconds, false, NextID(), std::move(tag), std::move(callback)};
    EnsureRunning(s_Calls->m_TimedToken, TickTimed);
    return call.m_ID;
}

bool DelayCall::CancelWithID(int id)
{
    return Cancel(true, [&](const sTimedCall& call) { return call.m_ID == id; });
}

bool DelayCall::CancelWithTag(std::string_view tag)
{
    // An empty tag cancels nothing; it would otherwise match every call made without a tag.
    return !tag.empty() && Cancel(false, [&](const sTimedCall& call) { return call.m_Tag == tag; });
}
}
