#pragma once

#include "core/animation/RuntimeClips.h"
#include "core/notifications/Subject.h"
#include "engine/animation/Animator.h"

#include <deque>

namespace game
{
// What happens at the end of an animation.
enum class eAnimationWrap
{
    DEFAULT,
    ONCE,
    LOOP,
    // Backwards, and on again.
    PING_PONG,
    // Nothing follows by itself.
    CLAMP_FOREVER,
};

struct sAnimationParameters
{
    // Without one, the animator's own.
    std::optional<eAnimationWrap> m_WrapMode;
    std::optional<float> m_Speed;
    // After those that are waiting, instead of at once.
    bool m_IsQueued = false;
    // What is waiting is dropped.
    bool m_ClearsQueue = true;
    // Blends over, in this many seconds or in the animator's own.
    bool m_CrossFades = false;
    std::optional<float> m_CrossFadeDuration;
    // With the name of the animation, when it has ended or another takes its place.
    std::function<void(const std::string&)> m_OnClipEnded;
};

// Plays the clips of its object's state machine by name: `m_Hand->Play("PULSE", {.m_WrapMode = eAnimationWrap::LOOP});`.
// When nothing is waiting it goes back to its default animations, in turn or at random.
//
// Observers hear ON_PLAY_ANIMATION, ON_ANIMATION_ENDED and ON_ANIMATION_DESTROYED, with the object and the animation's name.
class PemboAnimator : public Subject
{
    ENGINE_CLASS(PemboAnimator, Subject)

public:
    static constexpr const char* ON_PLAY_ANIMATION = "ON_PLAY_ANIMATION";
    static constexpr const char* ON_ANIMATION_ENDED = "ON_ANIMATION_ENDED";
    static constexpr const char* ON_ANIMATION_DESTROYED = "ON_ANIMATION_DESTROYED";

    void Play(std::string animationName, sAnimationParameters parameters = {});
    void PlayNextAnimation();
    void PlayDefaultAnimation();
    void Stop(bool clearsQueue = true);
    // Holds still, and goes on from there.
    void PauseAnimation() { InternalAnimator()->SetEnabled(false); }
    void ResumeAnimation() { InternalAnimator()->SetEnabled(true); }

    bool IsPlaying() const { return m_IsPlaying; }
    bool IsPlaying(std::string_view animationName);
    bool IsPlayingDefaultAnimation();
    // Empty when it has ended.
    const std::string& CurrentAnimation() const { return m_LastAnimationName; }
    // Whether default animations fill the time when nothing else is waiting.
    void SetAutomatic(bool isAutomatic) { m_PlayAutomatically = isAutomatic; }
    void SetIdleAnimations(std::vector<std::string> names) { m_DefaultAnimationNames = std::move(names); }

    bool AnimationExists(std::string_view name) { return bool(GetAnimationClip(name)); }
    // Also of the animators below it, if they are asked. None of this name.
    Ref<AnimationClip> GetAnimationClip(std::string_view name, bool inChildren = false);
    // In seconds; 0 when there is none of this name.
    float GetAnimationClipLength(std::string_view name);

    float GetSpeed() const { return m_Speed; }
    void SetSpeed(float speed);

    // The part of the object that is called "Root", which shows all of it.
    bool IsRootActive() const { return !m_Root || m_Root->IsActiveSelf(); }
    void ToggleRoot(bool isActive);

    void SetAnimationController(Held<AnimationController> controller);
    // In one of the places that the controller keeps for such clips.
    void AddAnimationClip(Held<AnimationClip> clip);
    void RemoveAnimationClip(std::string_view name);
    void PlayAnimationClip(Held<AnimationClip> clip, sAnimationParameters parameters = {}, bool autoAddMissingClips = true);

    // None when its object has no state machine.
    Ref<Animator> InternalAnimator();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    struct sQueued
    {
        std::string m_Name;
        sAnimationParameters m_Parameters;
    };

    void Initialize();
    // `endedName` is what observers hear of as ended, if it is not the animation that was played last.
    void PlayNow(std::string name, sAnimationParameters parameters, std::string endedName = {});
    void Repeat();
    void SetBackwards(bool isBackwards);
    void Notify(const char* key, const std::string& animationName);
    // Called by the clips, at their beginning and their end.
    void OnAnimationClipStart();
    void OnAnimationClipEnd();

    std::vector<Held<AnimationClip>> m_DefaultAnimations;
    bool m_PlayDefaultAtRandom = false;
    eAnimationWrap m_WrapMode = eAnimationWrap::DEFAULT;
    bool m_PlayAutomatically = true;
    Held<AnimationClip> m_OnEnabledAnimation;
    float m_CrossFadeDuration = 0.1f;
    float m_Speed = 1;

    Ref<Animator> m_Animator;
    Ref<SceneObject> m_Root;
    RuntimeClips m_RuntimeClips;
    std::deque<sQueued> m_AnimationQueue;
    std::string m_LastAnimationName;
    sAnimationParameters m_LastParameters;
    eAnimationWrap m_InitialWrapMode = eAnimationWrap::DEFAULT;
    std::map<std::string, std::function<void(const std::string&)>, std::less<>> m_OnClipEnded;
    std::vector<std::string> m_DefaultAnimationNames;
    std::size_t m_DefaultAnimationIndex = 0;
    // On the way back of a PING_PONG.
    bool m_IsBackwards = false;
    bool m_IsPlaying = false;
    bool m_IsInitialized = false;
};
}
