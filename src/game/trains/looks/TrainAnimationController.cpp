/*
 * Plays one movement at a time on the parts of a car. PlayAnimation stops the old movement, looks
 * up the data of the new one, sets the first pose and starts up to three tweens, for place, turn
 * and size. OnCreate must have run first, since it records the resting poses to which parts
 * return. Pausing and resuming act on the same three tweens.
 */
#include "game/trains/looks/TrainAnimationController.h"

#include "audio/AudioManager.h"
#include "game/catalogue/tables/SFXData.h"

namespace game
{
ENGINE_FIELDS(TrainAnimationController, m_TrainAnchor, m_TrainBottomAnchor, m_BodyOnlyAnchor, m_AnimationDatas)

void TrainAnimationController::OnCreate()
{
    // Notes place, turn and size of each part before any movement has touched it. All three marks
    // are set, so Rest brings back the whole pose. Parts the car doesn't have are left out.
    for (const AnimationAnchor anchor : {AnimationAnchor::WHOLE_TRAIN, AnimationAnchor::WHOLE_BOTTOM, AnimationAnchor::BODY_ONLY})
        if (const Ref<SceneObject> part = PartOf(anchor))
            m_RestingStates.push_back({anchor, true, true, true, part->LocalPosition(), part->LocalAngles(), part->LocalScale()});
    m_Pausable = std::make_unique<PausableComponent>(this);
}

void TrainAnimationController::OnStart()
{
    // Someone may have started a movement between creation and start; idling must not replace it.
    if (!m_IsPlaying)
        PlayAnimation(eTrainAnimationId::IDLE);
}

void TrainAnimationController::OnDestroy()
{
    // The tweens move objects of the car and must not outlive this component.
    for (const Tween& tween : m_Tweens)
        tween.Kill();
    m_Pausable.reset();
}

// Gives nothing for NONE and for a part that isn't set; callers have to expect that.
Ref<SceneObject> TrainAnimationController::PartOf(AnimationAnchor anchor) const
{
    switch (anchor)
    {
    case AnimationAnchor::WHOLE_TRAIN:
        return m_TrainAnchor;
    case AnimationAnchor::WHOLE_BOTTOM:
        return m_TrainBottomAnchor;
    case AnimationAnchor::BODY_ONLY:
        return m_BodyOnlyAnchor;
    case AnimationAnchor::NONE:
        break;
    }
    return {};
}

Ref<TrainAnimationData> TrainAnimationController::GetAnimationData(eTrainAnimationId id) const
{
    // Empty entries are passed over, and of two entries with the same id the first wins.
    const auto found =
        std::ranges::find_if(m_AnimationDatas, [&](const Ref<TrainAnimationData>& data) { return data && data->m_AnimationId == id; });
    return found == m_AnimationDatas.end() ? nullptr : *found;
}

void TrainAnimationController::PlayAnimation(eTrainAnimationId id, const Modifier& modifier)
{
    // m_IsPlaying stays true when a movement with an end has run out. To play the same one again,
    // call StopAnimation first.
    if (m_IsPlaying && id == m_CurrentAnimationId)
        return;
    // Comes before the lookup, so a car without the wanted movement stops the old one all the
    // same. The parts stay where they are; whether they go to rest is up to the data of the new
    // movement.
    StopAnimation(false);
    const Ref<TrainAnimationData> data = GetAnimationData(id);
    if (!data)
        return LogError("Animation of id " + std::string(NameOf(id)) + " is not found!");
    m_CurrentAnimationId = id;
    Play(*data, modifier);
    PlaySound(id);
}

void TrainAnimationController::Play(const TrainAnimationData& data, const Modifier& modifier)
{
    // Rest has to come before the first pose, or it would wipe it out. What the pose doesn't mark
    // then keeps its resting value.
    if (data.m_ReinitializeAnchorsOnPlay)
        Rest();
    data.m_InitialAnchorState.ApplyTo(PartOf(data.m_InitialAnchorState.m_AnimationAnchor));
    // The part that moves may be another than the one that was posed.
    const Ref<SceneObject> part = PartOf(data.m_AnimaitonAnchor);
    if (!part)
        return;

    // Starts one motion in its slot. m_IsPlaying is set only here, so a movement that is just a
    // pose doesn't count as playing and can be asked for again at once.
    const auto run = [&](Tween& tween, const Tween& motion, eEase ease, int loops, eLoop loop, float delay)
    {
        tween = motion;
        tween.Ease(ease).Loops(loops, loop).Delay(delay * modifier.m_DelayDurationMultiplier);
        m_IsPlaying = true;
    };
    // Durations and delays are scaled apart: with a duration multiplier of 0.5, a turn of 2
    // seconds takes 1, but its delay stays as it was.
    const auto lasting = [&](float seconds) { return seconds * modifier.m_DurationMultiplier; };
    if (data.m_DoTranslation)
        run(m_Tweens[0], MoveLocalTo(part, data.m_Translation + modifier.m_AdditionnalPosition, lasting(data.m_TranslateDuration)),
            data.m_TranslationEaseType, data.m_TranslateLoopCount, data.m_TranslateLoopType, data.m_TranslationDelay);
    // The additional angles are added to the target and not to the first pose; place and size do
    // the same.
    if (data.m_DoRotation)
        run(m_Tweens[1],
            TurnTo(part, data.m_Rotation + modifier.m_AdditionnalRotation, lasting(data.m_RotationDuration), data.m_RotateMode),
            data.m_RotationEaseType, data.m_RotationLoopCount, data.m_RotationLoopType, data.m_RotationDelay);
    if (data.m_DoScaling)
        run(m_Tweens[2], ScaleTo(part, data.m_Scale + modifier.m_AdditionnalScale, lasting(data.m_ScaleDuration)), data.m_ScaleEaseType,
            data.m_ScaleLoopCount, data.m_ScaleLoopType, data.m_ScaleDelay);
}

void TrainAnimationController::PlaySound(eTrainAnimationId id)
{
    const auto& sounds = Global::SFXData::ENGINE_ANIMATION_TO_SFX;
    // A movement without a sound, or a scene without an audio manager, stays silent.
    if (const auto sound = sounds.find(id); sound != sounds.end() && !AudioManager::IsInstanceNull())
        AudioManager::Instance()->Play3DSFXUnderTransform(this, Owner(), sound->second,
                                                          Global::SFXData::AudioSourceDatas::TRAIN_STUNTS_AUDIO_SOURCE_DATA);
}

void TrainAnimationController::StopAnimation(bool reset)
{
    // Empties each slot as well, so that a later pause or resume finds no old tween there.
    for (Tween& tween : m_Tweens)
        std::exchange(tween, {}).Kill();
    m_IsPlaying = false;
    m_CurrentAnimationId = eTrainAnimationId::NONE;
    if (reset)
        Rest();
}

void TrainAnimationController::Rest()
{
    // The poses are local, so the order doesn't matter even when one part hangs below another.
    for (const TrainAnimationData::TrainAnchorState& state : m_RestingStates)
        state.ApplyTo(PartOf(state.m_AnimationAnchor));
}

void TrainAnimationController::PauseAnimation()
{
    for (const Tween& tween : m_Tweens)
        tween.Pause();
}

void TrainAnimationController::ResumeAnimation()
{
    for (const Tween& tween : m_Tweens)
        tween.Resume();
}
}
