/*
 * Plays a clip before and after the hand's travel and turns an arrow along the way. The steps
 * follow each other: ShowHintObject, MoveHintOnPath, PlayEndAnimation, then m_EndAnimationTimer,
 * which calls HideHintObject. The travel animates a ratio from 0 to 1, and OnUpdateHint derives
 * both position and direction from it.
 */
#include "game/builder/hints/AnimatedHandPathHint.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(AnimatedHandPathHint, m_Animation, m_StartAnimationName, m_EndAnimationName, m_AnimationSpeed, m_ArrowTip,
              &AnimatedHandPathHint::StartLeftHint, &AnimatedHandPathHint::StartRightHint)

void AnimatedHandPathHint::OnCreate()
{
    // Before one that plays at once starts with them.
    m_InfinitLoopSetting = m_IsInfinitlyLooping;
    m_LoopSetting = m_IsLooping;
    m_EndAnimationTimer.m_IsHandlingPauseManager = true;
    m_EndAnimationTimer.m_OnDone = [this] { HideHintObject(); };
    Super::OnCreate();
}

void AnimatedHandPathHint::OnFrame()
{
    Super::OnFrame();
    m_EndAnimationTimer.Update();
}

void AnimatedHandPathHint::StartHint()
{
    // StopHint clears both flags, and the base class clears m_IsLooping after the last counted
    // run, so each start restores them.
    m_IsInfinitlyLooping = m_InfinitLoopSetting;
    m_IsLooping = m_LoopSetting;
    Super::StartHint();
}

void AnimatedHandPathHint::ShowHintObject()
{
    Super::ShowHintObject();
    PlayClip(m_StartAnimationName);
    if (m_ArrowTip)
        m_ArrowTip->Owner()->SetActive(false);
}

void AnimatedHandPathHint::PlayClip(const std::string& clip)
{
    if (!m_Animation || clip.empty())
        return;
    m_Animation->SetSpeed(clip, m_AnimationSpeed);
    m_Animation->Play(clip);
}

float AnimatedHandPathHint::ClipDuration(const std::string& clip) const
{
    // A clip of 2 seconds at speed 2 takes 1 second.
    return m_Animation && !clip.empty() ? m_Animation->Length(clip) / m_AnimationSpeed : 1;
}

void AnimatedHandPathHint::MoveHintOnPath()
{
    // Does not call the inherited version, which would move the same object a second time.
    SetTrailActive(true);
    // Shared by the two functions below, which outlive this call.
    const auto ratio = std::make_shared<float>(0.0f);
    m_Travel = Animate(
                   m_HintObject, [ratio] { return *ratio; },
                   [this, ratio](float value)
                   {
                       *ratio = value;
                       OnUpdateHint(value);
                   },
                   1, m_MouvementDuration)
                   .Ease(eEase::LINEAR)
                   .OnComplete(this, &AnimatedHandPathHint::PlayEndAnimation);

    if (m_ArrowTip)
    {
        m_ArrowTip->Owner()->SetActive(true);
        // Arrow and trail start invisible and fade in over the length of the start clip.
        m_ArrowTip->OwnMaterial()->SetAlpha(0);
    }
    if (m_Trail)
        m_Trail->OwnMaterial()->SetAlpha(0);
    FadeMarks(1, ClipDuration(m_StartAnimationName));
}

void AnimatedHandPathHint::OnUpdateHint(float ratio)
{
    // The direction comes from two points this far apart: at 0.5 it looks ahead to 0.51, at 0.995
    // back to 0.985.
    constexpr float STEP = 0.01f;
    const auto at = [&](float place) { return m_CurrentPath->GetPointOnPath(place, eSpace::WORLD); };
    const Vector3 here = at(ratio);
    m_HintObject->SetPosition(here);
    if (!m_ArrowTip)
        return;
    // At the end, where it came from.
    const Vector3 way = ratio + STEP > 1 ? here - at(std::max(ratio - STEP, 0.0f)) : at(ratio + STEP) - here;
    // The angle is measured from the x axis, so at zero the arrow's picture has to point along it.
    // Depth is ignored.
    m_ArrowTip->Owner()->SetLocalAngles({0, 0, Vector2::SignedAngle({1, 0}, {way.x, way.y})});
}

void AnimatedHandPathHint::PlayEndAnimation()
{
    const float duration = ClipDuration(m_EndAnimationName);
    PlayClip(m_EndAnimationName);
    m_EndAnimationTimer.Start(duration);
    FadeMarks(0, duration);
}

void AnimatedHandPathHint::FadeMarks(float alpha, float seconds)
{
    // A fade that still runs would write the same alpha as the new one.
    m_ArrowFade.Kill();
    m_TrailFade.Kill();
    if (m_ArrowTip)
        m_ArrowFade = FadeTo(m_ArrowTip->OwnMaterial(), alpha, seconds).Ease(eEase::OUT_CIRC);
    if (m_Trail)
        m_TrailFade = FadeTo(m_Trail->OwnMaterial(), alpha, seconds).Ease(eEase::OUT_CIRC);
}

void AnimatedHandPathHint::KillTweens()
{
    m_Travel.Kill();
    m_ArrowFade.Kill();
    m_TrailFade.Kill();
}

void AnimatedHandPathHint::StopHint()
{
    m_IsLooping = m_IsInfinitlyLooping = false;
    KillTweens();
    // Otherwise the timer could still call HideHintObject on a stopped hint.
    m_EndAnimationTimer.Stop();
    SetTrailActive(false);
    Super::StopHint();
}

void AnimatedHandPathHint::SetHintPosition(Vector3 position)
{
    // The current path is set by StartHint, so before the first start this does nothing.
    if (m_CurrentPath)
        m_CurrentPath->Owner()->SetPosition(position);
}
}
