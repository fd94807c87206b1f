/*
 * Turns passing time into frames of a clip and shows them through the base sprite. PlayFromFrame
 * sets up a play; OnFrame then moves m_ClipTime on, has GetNextFrame or the custom behaviour
 * choose a frame, and passes it to SetFrame, which shows it and reports the events on the way.
 * Complete ends the play. Handlers may start another play in the middle of this, so OnFrame and
 * SetFrame compare m_PlayNumber before they go on.
 */
#include "ui/widgets/sprites/PemboAnimatedSprite.h"

#include "core/extensions/DelegateExtensions.h"
#include "core/time/PauseManager.h"

namespace game
{
ENGINE_FIELDS(PemboAnimatedSprite, m_AnimationData, m_ClipId, m_PlayAutomaticallyOnStart, m_PlayReverseOnStart)

void PemboAnimatedSprite::OnStart()
{
    if (m_PlayAutomaticallyOnStart)
        Play(m_ClipId, m_PlayReverseOnStart);
}

void PemboAnimatedSprite::SetAnimationData(Ref<PemboSpriteAnimationData> data)
{
    if (m_AnimationData == data)
        return;
    m_AnimationData = data;
    SetClipId(0);
}

void PemboAnimatedSprite::SetClipId(int clipId)
{
    m_ClipId = clipId;
    if (const auto* const clip = Clip(clipId))
        ShowFrame(clip->m_ClipFrames.front());
}

const PemboSpriteAnimationClip* PemboAnimatedSprite::Clip(int clipId) const
{
    if (!m_AnimationData || clipId < 0 || clipId >= int(m_AnimationData->AnimationClips().size()))
        return nullptr;
    const PemboSpriteAnimationClip& clip = m_AnimationData->AnimationClips()[clipId];
    // Clips without frames count as missing, so callers can use front(), count - 1 and % count
    // without a check of their own.
    return clip.m_ClipFrames.empty() ? nullptr : &clip;
}

void PemboAnimatedSprite::PlayFromFrame(int clipId, int frame, bool playInReverse)
{
    m_ClipId = clipId;
    // Who hears of it may choose another.
    SafeInvoke(m_AnimationStartedDelegate, this, clipId);
    const auto* const clip = Clip(m_ClipId);
    if (!clip)
        return Complete();

    ++m_PlayNumber;
    m_CurrentClip = m_ClipId;
    m_IsPaused = false;
    m_IsReversed = playInReverse;
    m_IsGoingForward = !playInReverse;
    m_HasChangedDirection = false;
    frame = std::clamp(frame, 0, int(clip->m_ClipFrames.size()) - 1);
    m_ClipTime = float(frame);
    // One before the start, so that SetFrame sees a change and reports only the starting frame's
    // event: from frame 2, its loop runs from 2 to 2.
    m_PreviousFrame = frame - 1;
    SetFrame(*clip, frame);
}

void PemboAnimatedSprite::ExpectClip(int clipId) const
{
    if (const auto* const clip = Clip(clipId))
        for (const PemboSpriteAnimationFrame& frame : clip->m_ClipFrames)
            ExpectPage(frame.m_SpriteAtlas, frame.m_SpriteName);
}

void PemboAnimatedSprite::SetRatio(float ratio)
{
    const auto* const clip = CurrentClip();
    if (!clip)
        return;
    // Of 4 frames, 0.5 gives time 2 and frame 2; 1 gives time 4, which is held at frame 3.
    m_ClipTime = std::clamp(ratio, 0.0f, 1.0f) * float(clip->m_ClipFrames.size());
    SetFrame(*clip, std::min(int(m_ClipTime), int(clip->m_ClipFrames.size()) - 1));
}

void PemboAnimatedSprite::OnFrame()
{
    const auto* const clip = CurrentClip();
    if (!clip || m_IsPaused || PauseManager::IsPaused())
        return;
    m_ClipTime += FrameTime() * clip->m_FPS;
    bool isCompleted = false;
    const int frame = m_CustomBehaviour
                          ? std::clamp(m_CustomBehaviour(*clip, m_ClipTime, isCompleted), 0, int(clip->m_ClipFrames.size()) - 1)
                          : GetNextFrame(*clip, isCompleted);
    const unsigned playNumber = m_PlayNumber;
    SetFrame(*clip, frame);
    // An event handler may have begun a new play in SetFrame; the end of the old one must not stop
    // it.
    if (isCompleted && playNumber == m_PlayNumber)
        Complete();
}

int PemboAnimatedSprite::GetNextFrame(const PemboSpriteAnimationClip& clip, bool& isCompleted)
{
    using enum PemboSpriteAnimationClip::eWrapMode;
    const int count = int(clip.m_ClipFrames.size());
    const auto directed = [&](int frame, bool isForward) { return isForward ? frame : count - 1 - frame; };
    switch (clip.m_WrapMode)
    {
    case ONCE:
        // Backwards it is over as soon as the first frame is shown.
        isCompleted = int(m_ClipTime) >= (m_IsReversed ? count - 1 : count);
        return directed(std::min(int(m_ClipTime), count - 1), !m_IsReversed);
    case PING_PONG:
    case PING_PONG_ONCE:
        // With 4 frames, time 4.2 turns it round and becomes 1.2, which backwards is frame 2, the
        // one before the last. The second turn ends PING_PONG_ONCE.
        if (m_ClipTime > float(count))
        {
            m_IsGoingForward = !m_IsGoingForward;
            isCompleted = clip.m_WrapMode == PING_PONG_ONCE && m_HasChangedDirection;
            // The frame at which it turns is not shown twice.
            if (!isCompleted)
                m_ClipTime -= float(count - 1);
            m_HasChangedDirection = true;
        }
        return directed(int(m_ClipTime) % count, m_IsGoingForward);
    case SINGLE:
        isCompleted = true;
        return 0;
    default:
        return directed(int(m_ClipTime) % count, !m_IsReversed);
    }
}

void PemboAnimatedSprite::SetFrame(const PemboSpriteAnimationClip& clip, int frame)
{
    if (frame == m_PreviousFrame)
        return;
    ShowFrame(clip.m_ClipFrames[frame]);
    const int count = int(clip.m_ClipFrames.size());
    // Stored before the handlers run, so that a play begun by one of them keeps its own value.
    const int previous = std::exchange(m_PreviousFrame, frame);
    // A long frame time passes several.
    const unsigned playNumber = m_PlayNumber;
    // Where a loop wraps forwards from frame 2 to 1 of 4, i runs 3, 4, 5, which are frames 3, 0
    // and 1.
    for (int i = previous + 1; i <= (frame > previous ? frame : frame + count) && playNumber == m_PlayNumber; ++i)
        if (const PemboSpriteAnimationFrame& passed = clip.m_ClipFrames[i % count]; passed.m_TriggerEvent)
            SafeInvoke(m_AnimationEventDelegate, this, clip, passed, i % count);
}

void PemboAnimatedSprite::Complete()
{
    // Cleared first, since the handler may start the next clip.
    m_CurrentClip = -1;
    SafeInvoke(m_AnimationCompleteDelegate, this, m_ClipId);
}
}
