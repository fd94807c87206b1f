/*
 * Plays clips by name on an Animator, one after another, and tells observers when they begin and
 * end. Play either queues a request or starts it through PlayNow, which sets speed, wrap mode and
 * trigger. Events put into the clips report back to OnAnimationClipStart and OnAnimationClipEnd,
 * and there it is decided whether a clip repeats, stays, or gives way to the queue or a default
 * animation. m_LastAnimationName and m_IsPlaying carry the state between these steps. Initialize
 * has to come before the Animator is used, so the methods that need it call it themselves.
 */
#include "core/animation/PemboAnimator.h"

#include "core/notifications/Notification.h"
#include "engine/base/Random.h"
#include "engine/data/Comparison.h"

namespace game
{
ENGINE_FIELDS(PemboAnimator, m_DefaultAnimations, m_PlayDefaultAtRandom, m_WrapMode, m_PlayAutomatically, m_OnEnabledAnimation,
              m_CrossFadeDuration, m_Speed, &PemboAnimator::OnAnimationClipStart, &PemboAnimator::OnAnimationClipEnd)

namespace
{
// Clip events name their function as text, so these have to match the two methods listed in
// ENGINE_FIELDS.
constexpr const char* CLIP_START = "OnAnimationClipStart";
constexpr const char* CLIP_END = "OnAnimationClipEnd";

void AddEvent(AnimationClip& clip, float time, const char* function)
{
    // A clip that already has an event for this function gets no second one, so adding the same
    // clip again does not report its end twice.
    if (std::ranges::find(clip.Events(), function, &sClipEvent::m_Function) == clip.Events().end())
        clip.AddEvent({time, function, ""});
}

// By these the animator learns where a clip stands.
void AddEvents(AnimationClip& clip)
{
    AddEvent(clip, 0, CLIP_START);
    AddEvent(clip, clip.Length(), CLIP_END);
}

Ref<SceneObject> FindRoot(Ref<SceneObject> object)
{
    // Depth first and starting with the object itself; the first match wins, and none gives an
    // empty reference.
    if (EqualsIgnoringCase(object->Name(), "Root"))
        return object;
    for (std::size_t i = 0; i < object->ChildCount(); ++i)
        if (const Ref<SceneObject> found = FindRoot(object->Child(i)))
            return found;
    return {};
}
}

// Beginning and end

void PemboAnimator::Initialize()
{
    // The flag is set before the work, because SetAnimationController below calls back into here
    // and would otherwise never return.
    if (std::exchange(m_IsInitialized, true))
        return;
    m_Animator = Owner()->GetBelow<Animator>(true);
    if (m_Animator && m_Animator->Controller())
        SetAnimationController(m_Animator->Controller());
    else
        LogWarning("There are no AnimationControllers on " + Owner()->Name());
    if (m_DefaultAnimationNames.empty())
        for (const Held<AnimationClip>& clip : m_DefaultAnimations)
            m_DefaultAnimationNames.push_back(clip ? clip->Name() : "");
    // PlayNow overwrites m_WrapMode for each animation, so the configured one is kept for those
    // that name none.
    m_InitialWrapMode = m_WrapMode;
    SetSpeed(m_Speed);
    m_Root = FindRoot(Owner());
}

// Through one of its own, in which clips can be replaced.
void PemboAnimator::SetAnimationController(Held<AnimationController> controller)
{
    Initialize();
    if (!m_Animator)
        return;
    // One that can already replace clips is used as it is; others are wrapped.
    Held<OverrideController> own = Cast<OverrideController>(Ref<AnimationController>(controller));
    if (!own)
        own = OverrideController::Make(controller, controller->Name());
    for (const Ref<AnimationClip>& clip : own->Clips())
        AddEvents(*clip);
    m_Animator->SetController(Ref<AnimationController>(&*own));
    // Shares the controller the Animator plays from, so clips added or removed at run time take
    // effect there.
    m_RuntimeClips.SetController(own);
}

Ref<Animator> PemboAnimator::InternalAnimator()
{
    Initialize();
    return m_Animator;
}

void PemboAnimator::OnEnable()
{
    Initialize();
    // The clip chosen for this moment goes before the default animations.
    if (m_OnEnabledAnimation)
        Play(m_OnEnabledAnimation->Name());
    else if (m_PlayAutomatically)
        PlayDefaultAnimation();
}

void PemboAnimator::OnDisable()
{
    if (!m_LastAnimationName.empty())
        Notify(ON_ANIMATION_ENDED, m_LastAnimationName);
    Stop();
}

void PemboAnimator::OnDestroy()
{
    if (!m_LastAnimationName.empty())
        Notify(ON_ANIMATION_DESTROYED, m_LastAnimationName);
    m_RuntimeClips.SetController({});
    Super::OnDestroy();
}

void PemboAnimator::Notify(const char* key, const std::string& animationName)
{
    NotifyObservers(sNotification(key, Owner(), animationName));
}

// Playing

void PemboAnimator::Play(std::string animationName, sAnimationParameters parameters)
{
    Initialize();
    if (animationName.empty())
        return;
    if (parameters.m_IsQueued)
    {
        m_AnimationQueue.push_back({std::move(animationName), std::move(parameters)});
        // The new request is at the back by now, and PlayNextAnimation takes the front, so one
        // queued earlier goes first.
        if (!m_IsPlaying || (m_PlayAutomatically && !IsPlayingDefaultAnimation()))
            PlayNextAnimation();
        return;
    }
    // Emptying the name makes PlayNow treat even the same animation as a new one. Play("Idle")
    // during "Idle" is therefore announced as an end and a beginning.
    const std::string before = std::exchange(m_LastAnimationName, "");
    if (parameters.m_ClearsQueue)
        m_AnimationQueue.clear();
    if (const auto ended = m_OnClipEnded.find(before); m_IsPlaying && ended != m_OnClipEnded.end())
        std::function(ended->second)(before);
    PlayNow(std::move(animationName), std::move(parameters), before);
}

void PemboAnimator::PlayNow(std::string name, sAnimationParameters parameters, std::string endedName)
{
    // An unknown name plays nothing and leaves m_IsPlaying false.
    m_IsPlaying = AnimationExists(name);
    if (!m_IsPlaying)
        return;
    // From here on the state's name counts; m_LastAnimationName and m_OnClipEnded use it too.
    name = m_RuntimeClips.StateOf(name);
    // A trigger set earlier and not yet used could otherwise start its clip as well.
    for (const Ref<AnimationClip>& clip : m_Animator->Controller()->Clips())
        m_Animator->ResetTrigger(m_RuntimeClips.StateOf(clip->Name()));
    // SetSpeed stores the value, so a speed of 2 given once also holds for later animations that
    // give none. The wrap mode falls back to the initial one instead. This also ends any playing
    // backwards.
    SetSpeed(parameters.m_Speed.value_or(m_Speed));
    m_WrapMode = parameters.m_WrapMode.value_or(m_InitialWrapMode);
    if (parameters.m_OnClipEnded)
        m_OnClipEnded[name] = parameters.m_OnClipEnded;
    if (parameters.m_CrossFades)
        m_Animator->CrossFade(name, parameters.m_CrossFadeDuration.value_or(m_CrossFadeDuration));
    else
        m_Animator->SetTrigger(name);

    m_LastParameters = std::move(parameters);
    const std::string before = std::exchange(m_LastAnimationName, name);
    // A LOOP round comes through here with its own name and is not announced again.
    if (name == before)
        return;
    // PlayNextAnimation passes no ended name, so the animation that was last is the one reported.
    if (endedName.empty())
        endedName = before;
    if (!endedName.empty())
        Notify(ON_ANIMATION_ENDED, endedName);
    Notify(ON_PLAY_ANIMATION, name);
}

void PemboAnimator::PlayNextAnimation()
{
    // The queue comes first, then the defaults if they play by themselves, and otherwise the
    // animator falls idle.
    if (!m_AnimationQueue.empty())
    {
        sQueued next = std::move(m_AnimationQueue.front());
        m_AnimationQueue.pop_front();
        PlayNow(std::move(next.m_Name), std::move(next.m_Parameters));
    }
    else if (m_PlayAutomatically && !m_DefaultAnimationNames.empty())
        PlayDefaultAnimation();
    else
        m_IsPlaying = false;
}

void PemboAnimator::PlayDefaultAnimation()
{
    Initialize();
    if (m_DefaultAnimationNames.empty())
        return;
    const std::size_t count = m_DefaultAnimationNames.size();
    // In turn, three names give the indices 0, 1, 2 and then 0 again. The random number has to
    // stay below the count.
    const std::size_t index = m_PlayDefaultAtRandom ? std::size_t(GlobalRandom().Int(0, int(count))) : m_DefaultAnimationIndex % count;
    if (!m_PlayDefaultAtRandom)
        m_DefaultAnimationIndex = (index + 1) % count;
    // Queued, so requests that are already waiting are played before it.
    Play(m_DefaultAnimationNames[index], {.m_WrapMode = m_InitialWrapMode, .m_Speed = m_Speed, .m_IsQueued = true});
}

void PemboAnimator::Stop(bool clearsQueue)
{
    // With this false, a later Play does not call the end callback of the stopped animation.
    m_IsPlaying = false;
    if (clearsQueue)
    {
        m_AnimationQueue.clear();
        m_OnClipEnded.clear();
    }
    if (m_Animator)
        m_Animator->Stop();
}

void PemboAnimator::SetSpeed(float speed)
{
    m_Speed = speed;
    SetBackwards(false);
}

void PemboAnimator::SetBackwards(bool isBackwards)
{
    m_IsBackwards = isBackwards;
    // m_Speed itself keeps its sign: a speed of 1.5 is handed on as -1.5, and turning round again
    // restores it.
    if (m_Animator)
        m_Animator->SetNumber(Animator::SPEED, isBackwards ? -m_Speed : m_Speed);
}

bool PemboAnimator::IsPlaying(std::string_view animationName)
{
    Initialize();
    return m_Animator && m_Animator->IsInState(animationName);
}

bool PemboAnimator::IsPlayingDefaultAnimation()
{
    return std::ranges::any_of(m_DefaultAnimationNames, [this](const std::string& name) { return !name.empty() && IsPlaying(name); });
}

void PemboAnimator::ToggleRoot(bool isActive)
{
    if (m_Root)
        m_Root->SetActive(isActive);
}

// What the clips report

void PemboAnimator::OnAnimationClipStart()
{
    // Back at its beginning, it goes forwards again.
    if (m_IsBackwards)
    {
        // Closes the PING_PONG round that Repeat turned round at the clip's end. In forward play
        // m_IsBackwards is false and the event changes nothing.
        SetBackwards(false);
        m_Animator->Play(m_LastAnimationName);
    }
}

void PemboAnimator::OnAnimationClipEnd()
{
    // Copied, because the callback and PlayNow can change the field.
    const std::string ended = m_LastAnimationName;
    const bool isRepeating = m_WrapMode == eAnimationWrap::LOOP || m_WrapMode == eAnimationWrap::PING_PONG;
    // A repeating clip goes on until something is queued, then gives way at the end of its round.
    if (isRepeating && m_AnimationQueue.empty())
        return Repeat();
    m_IsPlaying = false;
    if (ended.empty())
        return;
    // Read before the callback, which may start an animation with another wrap mode.
    const bool isStaying = m_WrapMode == eAnimationWrap::CLAMP_FOREVER;
    // Taken out of the map before the call, so it runs once and may register a new one under the
    // same name.
    if (const auto callback = m_OnClipEnded.extract(ended))
        callback.mapped()(ended);
    // It may have begun another.
    if (!m_IsPlaying && !isStaying)
        PlayNextAnimation();
    // If another animation has begun, PlayNow has dealt with the notice of the end. Here nothing
    // follows, and the name is cleared first so that an observer that calls Play does not cause a
    // second notice.
    if (!m_IsPlaying)
    {
        m_LastAnimationName.clear();
        Notify(ON_ANIMATION_ENDED, ended);
    }
}

void PemboAnimator::Repeat()
{
    // LOOP starts the clip afresh with the same parameters, its end callback included. PING_PONG
    // runs it back until OnAnimationClipStart turns it round.
    if (m_WrapMode == eAnimationWrap::LOOP)
        PlayNow(m_LastAnimationName, m_LastParameters);
    else
        SetBackwards(true);
}

// Clips

Ref<AnimationClip> PemboAnimator::GetAnimationClip(std::string_view name, bool inChildren)
{
    Initialize();
    // Clips added at run time go before those of the controller, and other animators below are
    // asked last.
    if (const Ref<AnimationClip> added = m_RuntimeClips.Find(name))
        return added;
    if (m_Animator && m_Animator->Controller())
        for (const Ref<AnimationClip>& clip : m_Animator->Controller()->Clips())
            if (clip->Name() == name)
                return clip;
    if (inChildren)
        for (const Ref<PemboAnimator>& other : Owner()->GetAllBelow<PemboAnimator>())
            if (const Ref<AnimationClip> clip = &*other != this ? other->GetAnimationClip(name) : Ref<AnimationClip>())
                return clip;
    return {};
}

float PemboAnimator::GetAnimationClipLength(std::string_view name)
{
    const Ref<AnimationClip> clip = GetAnimationClip(name);
    // An unknown clip has the length 0.
    return clip ? clip->Length() : 0;
}

void PemboAnimator::AddAnimationClip(Held<AnimationClip> clip)
{
    Initialize();
    // Without these events the end of the clip would go unnoticed, and neither its callback nor
    // the queue would move on.
    AddEvents(*clip);
    if (m_RuntimeClips.Add(clip))
        m_Animator->Rebind();
}

void PemboAnimator::RemoveAnimationClip(std::string_view name)
{
    m_RuntimeClips.Remove(name);
    if (m_Animator)
        m_Animator->Rebind();
}

void PemboAnimator::PlayAnimationClip(Held<AnimationClip> clip, sAnimationParameters parameters, bool autoAddMissingClips)
{
    // A missing clip that may not be added still goes to Play, where PlayNow drops it.
    if (autoAddMissingClips && !AnimationExists(clip->Name()))
        AddAnimationClip(clip);
    Play(clip->Name(), std::move(parameters));
}
}
