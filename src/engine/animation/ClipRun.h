#pragma once

#include "engine/animation/ClipPose.h"

namespace engine
{
// One clip being played on an object, forwards or backwards. Its events come once in each pass, also those at its very ends.
class ClipRun
{
public:
    ClipRun() = default;
    ClipRun(Ref<SceneObject> object, Ref<AnimationClip> clip, bool isLooping, float time = 0);

    // By so many seconds, below 0 backwards. Calls the events on the way; when one of them turns the direction or starts
    // something else, the rest of the way is left out: that is what `isStillSo` tells.
    void Advance(double seconds, const std::function<bool()>& isStillSo);
    // The same without the events.
    void Slide(double seconds) { GoTo(TimeAfter(seconds)); }
    void Apply(float weight = 1) const { m_Pose.Apply(Time(), weight); }

    Ref<AnimationClip> Clip() const { return m_Clip; }
    // Within the clip.
    float Time() const { return m_TimeInClip; }
    // It has arrived at an end and stays there.
    bool IsAtEnd(bool isBackwards) const { return !m_IsLooping && (isBackwards ? m_Time <= 0 : m_Time >= m_Length); }

private:
    struct sCall
    {
        double m_Time;
        sClipEvent m_Event;
    };
    double TimeAfter(double seconds) const;
    void GoTo(double time);
    std::vector<sCall> CallsOnTheWay(double to) const;

    Ref<SceneObject> m_Object;
    Ref<AnimationClip> m_Clip;
    ClipPose m_Pose;
    bool m_IsLooping = false;
    // Nothing has been called yet, so that what stands at the very place of the start is.
    bool m_IsFresh = true;
    double m_Length = 0;
    // Counts on through the passes of a looping clip.
    double m_Time = 0;
    // An end of a looping clip is two places of it: that of the pass which is over is shown until it goes on.
    float m_TimeInClip = 0;
};
}
