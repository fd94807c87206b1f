/*
 * Moves a time through a clip and calls the events it passes. In a looping clip the time counts on
 * over the passes, and GoTo() derives the place within the clip from it. Advance() gathers all
 * calls before it makes the first, since a call may destroy the run.
 */
#include "engine/animation/ClipRun.h"

#include <algorithm>

namespace engine
{
namespace
{
void CallOn(const SceneObject& object, const sClipEvent& event)
{
    object.ForEach<Component>(
        [&](Component& component)
        {
            const auto& members = component.GetClass().Members(component);
            const auto isIt = [&](const sClassMember& member) { return member.m_Call && member.m_Name == event.m_Function; };
            // The text is tried only when the call with the number is refused.
            if (const auto found = std::find_if(members.begin(), members.end(), isIt); found != members.end())
                found->Call(&component, sArgument(event.m_Number)) || found->Call(&component, sArgument(event.m_Text));
        });
}
}

ClipRun::ClipRun(Ref<SceneObject> object, Ref<AnimationClip> clip, bool isLooping, float time)
    : m_Object(object), m_Clip(clip), m_Pose(object, clip), m_IsLooping(isLooping && clip->Length() > 0), m_Length(clip->Length())
{
    GoTo(time);
}

void ClipRun::GoTo(double time)
{
    m_Time = time;
    // With a length of 2, a time of 5 is shown at 1 and one of -0.5 at 1.5. The constructor lets
    // only clips longer than 0 loop, so this never divides by 0.
    m_TimeInClip = float(m_IsLooping ? time - std::floor(time / m_Length) * m_Length : time);
}

double ClipRun::TimeAfter(double seconds) const { return m_IsLooping ? m_Time + seconds : std::clamp(m_Time + seconds, 0.0, m_Length); }

void ClipRun::Advance(double seconds, const std::function<bool()>& isStillSo)
{
    if (!m_Clip || seconds == 0)
        return;
    const double to = TimeAfter(seconds);
    const std::vector<sCall> calls = CallsOnTheWay(to);
    m_IsFresh = false;
    const Ref<SceneObject> object = m_Object;
    for (const sCall& call : calls)
    {
        // Stands at the event while it is called, so that a run which is broken off goes on from
        // there.
        m_Time = call.m_Time;
        m_TimeInClip = call.m_Event.m_Time;
        CallOn(*object, call.m_Event);
        // This run may itself be gone by now.
        if (!isStillSo())
            return;
    }
    GoTo(to);
}

// Each pass has its own events, so one at the end of a pass comes before one at the beginning of the next.
std::vector<ClipRun::sCall> ClipRun::CallsOnTheWay(double to) const
{
    const std::vector<sClipEvent>& events = m_Clip->Events();
    std::vector<sCall> calls;
    if (events.empty())
        return calls;
    const bool isBack = to < m_Time;
    const double low = std::min(m_Time, to), high = std::max(m_Time, to);
    // The pass in which it is at a time; an end belongs to two, of which the one ahead counts.
    const auto passAt = [&](double time)
    {
        return !m_IsLooping ? 0 : isBack ? std::ceil(time / m_Length) - 1 : std::floor(time / m_Length);
    };
    const double current = passAt(m_Time);
    // Begins a pass early when `low` is on a border. With a length of 2, going from 1.5 to 2.5
    // takes passes 0 and 1: an event at 2 of the first, then one at 0 of the second.
    for (double pass = m_IsLooping ? std::ceil(low / m_Length) - 1 : 0; pass <= (m_IsLooping ? std::floor(high / m_Length) : 0); ++pass)
        for (const sClipEvent& event : events)
        {
            const double time = pass * m_Length + event.m_Time;
            // What lies at the present time was called on arrival, except at the start, where only
            // the pass about to be played counts.
            if (time >= low && time <= high && (time != m_Time || (m_IsFresh && pass == current)))
                calls.push_back({time, event});
        }
    if (isBack)
        std::reverse(calls.begin(), calls.end());
    return calls;
}
}
