#pragma once

#include "core/log/Depembo.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Motions.h"

namespace game
{
class PemboNetworkHubButton;

// Moves the button when it comes, goes and changes its picture. It stands on the same object, and does nothing by itself; each template has
// one of the kinds below.
class PemboNetworkHubButtonUIEffect : public Component
{
    ENGINE_CLASS(PemboNetworkHubButtonUIEffect, Component)

public:
    // The picture is to change: somewhere on its way the effect says when.
    virtual void StartEffect() {}
    virtual void PlaySlideEffect() {}
    // At once, or as the button goes.
    virtual void StopEffect(bool stopAnimation);

    // None, and an error, when the object has no such component.
    template <class T>
    static Ref<T> GetComponentInObject(Ref<SceneObject> object)
    {
        const Ref<T> found = object->Get<T>();
        if (!found)
            Depembo::LogError("Cannot find component");
        return found;
    }

protected:
    void OnCreate() override;
    void OnDestroy() override { m_CurrentTween.Kill(); }

    virtual bool CanSwitchIcon() { return true; }
    void ChangeIcon();
    static Wait Pause(float seconds);
    static float FrameSeconds();
    void ScaleTo(Vector3 scale, float seconds, std::function<void()> done = {});

    Tween m_CurrentTween;
    Ref<PemboNetworkHubButton> m_PemboNetworkHubButton;
};

// By clips that an artist has made: In, Out, Still, Idle_01, Idle_02 and ChangeIcons.
class PemboNetworkHubButtonUIBlurb : public PemboNetworkHubButtonUIEffect
{
    ENGINE_CLASS(PemboNetworkHubButtonUIBlurb, PemboNetworkHubButtonUIEffect)

public:
    void StartEffect() override;
    void PlaySlideEffect() override;
    void StopEffect(bool stopAnimation) override;

protected:
    virtual Routine SlideIn() = 0;
    virtual Routine Change() = 0;
    // Waits until the clip is over.
    Wait Play(const char* clip) const;

    Ref<ClipPlayer> m_Animation;
};

// Waves, and turns on its heel for the next game.
class PemboNetworkHubButtonUIBlurbWave : public PemboNetworkHubButtonUIBlurb
{
    ENGINE_CLASS(PemboNetworkHubButtonUIBlurbWave, PemboNetworkHubButtonUIBlurb)

public:
    void StopEffect(bool stopAnimation) override;

protected:
    Routine SlideIn() override;
    Routine Change() override;

private:
    Ref<ParticleSystem> m_IntroSparkles;
};

// Comes up like a balloon, and bobs.
class PemboNetworkHubButtonUIBlurbBalloon : public PemboNetworkHubButtonUIBlurb
{
    ENGINE_CLASS(PemboNetworkHubButtonUIBlurbBalloon, PemboNetworkHubButtonUIBlurb)

protected:
    Routine SlideIn() override;
    Routine Change() override;
};

// Turns about itself, and shows another game from behind.
class PemboNetworkHubButtonUISpinner : public PemboNetworkHubButtonUIEffect
{
    ENGINE_CLASS(PemboNetworkHubButtonUISpinner, PemboNetworkHubButtonUIEffect)

public:
    void StartEffect() override;
    void StopEffect(bool stopAnimation) override;

protected:
    void OnStart() override { m_OriginalScale = Owner()->LocalScale(); }
    bool CanSwitchIcon() override;
    virtual void OnScaleComplete();

    // The narrowest that it gets, and the seconds until then.
    float m_SpinScaleThreshold = 0.15f, m_Duration = 0.1f;
    Vector3 m_OriginalScale{1, 1, 1};
    bool m_IsSpinning = false;
};

// Shrinks to a dot and pops out again.
class PemboNetworkHubButtonUIPunchScale : public PemboNetworkHubButtonUISpinner
{
    ENGINE_CLASS(PemboNetworkHubButtonUIPunchScale, PemboNetworkHubButtonUISpinner)

public:
    void StartEffect() override;

protected:
    void OnScaleComplete() override;

private:
    float m_MaxScaleUp = 0.3f;
};

// A value of the picture's material runs from one end to the other, and the picture changes on the way.
class PemboNetworkHubButtonUILight : public PemboNetworkHubButtonUIEffect
{
    ENGINE_CLASS(PemboNetworkHubButtonUILight, PemboNetworkHubButtonUIEffect)

public:
    void StartEffect() override;

protected:
    struct sRun
    {
        const char* m_Value;
        float m_End, m_ChangeAt, m_After;
    };
    virtual sRun GetRun() const = 0;
    virtual void OnStep() {}

private:
    Routine Shine();

    Ref<MeshRenderer> m_Renderer;
    float m_ShiningTime = 0.5f;
};

// A light runs over it.
class PemboNetworkHubButtonUIShine : public PemboNetworkHubButtonUILight
{
    ENGINE_CLASS(PemboNetworkHubButtonUIShine, PemboNetworkHubButtonUILight)

protected:
    sRun GetRun() const override { return {"_ShineLocation", 2, 1.1f, 2}; }
};

// It flashes, and stars fly.
class PemboNetworkHubButtonUISparkle : public PemboNetworkHubButtonUILight
{
    ENGINE_CLASS(PemboNetworkHubButtonUISparkle, PemboNetworkHubButtonUILight)

protected:
    sRun GetRun() const override { return {"_FlashAmount", 0.7f, 0.6f, 0}; }
    void OnStep() override { m_SparkleParticleSystem->Play(); }

private:
    Ref<ParticleSystem> m_SparkleParticleSystem;
};
}
