/*
 * Builds clips in code, works out how long they last and hands out their events by time. Sorting
 * waits until Events is called, and AddEvent makes it due again.
 */
#include "engine/animation/AnimationClip.h"

#include "engine/resources/Resources.h"

#include <algorithm>

namespace engine
{
ENGINE_FIELDS(AnimationClip, m_Length, m_IsLooping, m_Curves, m_Sprites, m_Events)

// Written like other assets.
static const bool s_AreFilesKnown = RegisterLoader(Asset::StaticClass(), {"clip"}, nullptr);

Held<AnimationClip> AnimationClip::Make(std::string name, std::vector<sClipCurve> curves, float length, bool isLooping)
{
    const Held<AnimationClip> clip = MakeAsset<AnimationClip>(std::move(name));
    clip->m_Curves = std::move(curves);
    clip->m_Length = length;
    clip->m_IsLooping = isLooping;
    return clip;
}

float AnimationClip::Length() const
{
    // A length that was set wins, even over longer curves. Otherwise the latest end counts: a
    // curve of 2 seconds and a picture at 2.5 give 2.5.
    if (m_Length > 0)
        return m_Length;
    float length = 0;
    for (const sClipCurve& curve : m_Curves)
        length = std::max(length, curve.m_Curve.Length());
    for (const sClipSprites& sprites : m_Sprites)
        for (const sClipFrame& frame : sprites.m_Frames)
            length = std::max(length, frame.m_Time);
    return length;
}

const std::vector<sClipEvent>& AnimationClip::Events()
{
    if (!std::exchange(m_AreEventsSorted, true))
    {
        // Times outside the clip move to its ends for good: with a length of 2, an event at 3 is
        // kept as 2.
        for (sClipEvent& event : m_Events)
            event.m_Time = std::clamp(event.m_Time, 0.0f, Length());
        // Few, and mostly sorted already; those of one time keep their order.
        for (std::size_t i = 1; i < m_Events.size(); ++i)
            for (std::size_t j = i; j > 0 && m_Events[j].m_Time < m_Events[j - 1].m_Time; --j)
                std::swap(m_Events[j], m_Events[j - 1]);
    }
    return m_Events;
}

void AnimationClip::AddEvent(sClipEvent event)
{
    // The vector may move as it grows, so references to single events taken earlier end here.
    m_Events.push_back(std::move(event));
    m_AreEventsSorted = false;
}
}
