#pragma once

#include "ui/widgets/sprites/PemboSprite.h"
#include "ui/widgets/sprites/PemboSpriteAnimationData.h"

namespace game
{
// A sprite that plays clips, picture by picture. It stands still while the game is paused.
class PemboAnimatedSprite : public PemboSprite
{
    ENGINE_CLASS(PemboAnimatedSprite, PemboSprite)

public:
    // A clip is about to begin; it has come to a frame with an event; it is over, or there was nothing to play.
    std::function<void(Ref<PemboAnimatedSprite>, int clipId)> m_AnimationStartedDelegate;
    std::function<void(Ref<PemboAnimatedSprite>, const PemboSpriteAnimationClip&, const PemboSpriteAnimationFrame&, int frame)>
        m_AnimationEventDelegate;
    std::function<void(Ref<PemboAnimatedSprite>, int clipId)> m_AnimationCompleteDelegate;

    void Play(std::string_view name, bool playInReverse = false) { PlayFromFrame(FindClip(name), 0, playInReverse); }
    void Play(int clipId, bool playInReverse = false) { PlayFromFrame(clipId, 0, playInReverse); }
    void PlayFromFrame(int clipId, int frame, bool playInReverse = false);
    // It will be played soon.
    void ExpectClip(int clipId) const;
    void Pause() { m_IsPaused = true; }
    void Resume() { m_IsPaused = false; }
    // Keeps the picture that it has come to.
    void Stop() { m_CurrentClip = -1; }
    // From 0, its beginning, to 1, its end.
    void SetRatio(float ratio);
    // Which frame comes at a time counted in frames, and whether the clip is over then. It takes the place of the clips' own ways to go on.
    using Behaviour = std::function<int(const PemboSpriteAnimationClip& clip, float clipTime, bool& isCompleted)>;
    void SetCustomBehaviourForAllAnimations(Behaviour behaviour) { m_CustomBehaviour = std::move(behaviour); }
    void RemoveCustomBehaviour() { m_CustomBehaviour = {}; }
    bool IsPlaying() const { return CurrentClip() && !m_IsPaused; }
    // None after the end.
    const PemboSpriteAnimationClip* CurrentClip() const { return Clip(m_CurrentClip); }

    Ref<PemboSpriteAnimationData> AnimationData() const { return m_AnimationData; }
    void SetAnimationData(Ref<PemboSpriteAnimationData> data);
    // The one that was asked for last.
    int ClipId() const { return m_ClipId; }
    // Shows how a clip begins, without playing it.
    void SetClipId(int clipId);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    int FindClip(std::string_view name) const { return m_AnimationData ? m_AnimationData->GetClipIdByName(name) : -1; }
    // None for one without frames.
    const PemboSpriteAnimationClip* Clip(int clipId) const;
    int GetNextFrame(const PemboSpriteAnimationClip& clip, bool& isCompleted);
    void SetFrame(const PemboSpriteAnimationClip& clip, int frame);
    void ShowFrame(const PemboSpriteAnimationFrame& frame) { SwitchCollectionAndSprite(frame.m_SpriteAtlas, frame.m_SpriteName); }
    void Complete();

    Ref<PemboSpriteAnimationData> m_AnimationData;
    int m_ClipId = 0;
    bool m_PlayAutomaticallyOnStart = false;
    bool m_PlayReverseOnStart = false;

    Behaviour m_CustomBehaviour;
    int m_CurrentClip = -1;
    // Another number for each play, since whoever hears of an event may begin a new one.
    unsigned m_PlayNumber = 0;
    // Counted in frames.
    float m_ClipTime = 0;
    int m_PreviousFrame = -1;
    bool m_IsPaused = false;
    bool m_IsReversed = false;
    // For clips that go there and back.
    bool m_IsGoingForward = true;
    bool m_HasChangedDirection = false;
};
}
