#pragma once

#include "core/time/StoppableRoutine.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"

namespace game
{
class AnimatedHandPathHint;
class UIButton;

// Shows one thing of the collection large before the shelves. It comes in a puff of smoke and turns slowly; a finger spins it; the
// close key or the back key lets it go.
class CollectionShowcase : public Component
{
    ENGINE_CLASS(CollectionShowcase, Component)

public:
    // It is closed. A thing that was made for it tells this twice.
    Event<> m_OnShowCaseDone;

    bool IsShowcasing() const { return m_IsRunning; }
    void StopShowcase() { OnTap(); }

    // Of a finger: how far it has moved, and that it was lifted or has gone far.
    void OnSwipeMove(Vector2 way);
    void OnSwipe(Vector2 way);

protected:
    // Degrees a second.
    static constexpr float ROTATION_SPEED = 35;
    static constexpr float SHOWCASE_VECTOR_REDUCTION_FACTOR = 0.35f;
    // In which a thing comes out of the smoke or the bag.
    static constexpr float JUMP_DURATION = 0.5f;

    void OnCreate() override;
    void OnDestroy() override;

    // Shows what stands ready.
    void StartShowcase(Ref<SceneObject> spawnedObject);
    void PlayParticleSystem();

    virtual void DestroySpawnedObject();
    // From its beginning to its end, unless it is stopped before.
    virtual Routine Showcase(Ref<SceneObject> spawnedObject);
    virtual Routine ShowFader();
    virtual void PlayShowcaseVO(const std::string& itemId);
    virtual void RotateShowcasedObject(float) {}
    virtual void StopShowcaseRoutine();

    Ref<Light> m_ShowcaseLight;

private:
    static constexpr float SWIPE_HINT_TIME = 5, LEAVE_HINT_TIME = 30;

    Routine Run(Ref<SceneObject> spawnedObject);
    void BeginShowcase();
    void ShowCloseButton();
    void CountToLeaveHint();
    void Spin();
    void StopSwipeHint() const;
    Routine ExhaustSwipeMomentum();
    void OnTap();
    void GiveBackKeyBack();

    Ref<ParticleSystem> m_SpawningParticleSystem;
    Ref<MeshRenderer> m_Fader;
    Ref<UIButton> m_Button;
    Ref<Component> m_ButtonCollider;
    // A hand that spins it. None in the tutorial.
    Ref<AnimatedHandPathHint> m_SwipeHint;
    float m_SwipeSpeedFactor = 5, m_MomentumDeceleration = 0.5f, m_MomentumMin = -50, m_MomentumMax = 50;

    // Any of them. Whatever closes one, closes all.
    static PerRun<bool> s_IsShowcasing;
    bool m_IsRunning = false;
    StartedRoutine m_ShowcaseRoutine, m_FaderRoutine;
    Colour m_InitialFaderColor;
    float m_SwipeHintTime = 0, m_LeaveHintTime = 0;
    // A finger turns it; one has just let go.
    bool m_IsSwiping = false, m_WasSwiping = false;
    // With which it turns on.
    float m_Momentum = 0;
};
}
