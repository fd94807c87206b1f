#pragma once

#include "core/time/StoppableRoutine.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Tween.h"

namespace engine
{
class Camera;
}

namespace game
{
class ARCameraWorldScale;
class ARIpadHint;
class Treasure;
class TreasureHuntController;

// Plays what happens around a chest, right before the child: it shows itself when the hunt begins, and how to find it; found, it comes
// near and opens, and its gear flies into the panel. A camera of its own draws it over the room meanwhile.
class TreasurePayoff : public Component
{
    ENGINE_CLASS(TreasurePayoff, Component)

public:
    // The chest has been opened, and the hunt's view is back.
    Event<> m_OnPayoffDone;

    void Init(Ref<TreasureHuntController> hunt);

    void StartChestIntro(Ref<Treasure> chest, std::function<void()> onEnded);
    // At once, and without the call. False when none was going on.
    bool CancelChestIntro();

    void StartPayoff(Ref<Treasure> chest);
    bool IsPlayingPayoff() const { return bool(m_Treasure); }

private:
    Routine PlayChestIntro();
    Routine PlayPayoff();
    Routine SayFound();

    void SwapToPayoffCamera(float worldScale);
    void SwapToARCamera();
    Tween MoveToCenter();
    Tween Squash();
    Tween FlyGear();
    Tween FlyGearToPanel();
    void Finish();

    // Before the payoff camera: where a found chest stands, and one that shows itself.
    Ref<SceneObject> m_TreasureInScreenCenterAnchor, m_IntroTreasureInScreenCenterAnchor;
    Ref<Camera> m_PayoffCamera, m_ARCamera;
    Ref<ARCameraWorldScale> m_PayoffCameraWorldScale, m_ARCameraWorldScale;
    Ref<ParticleSystem> m_AppearParticles, m_DiseappearSparksParticles;
    Ref<ARIpadHint> m_ARIpadHint;

    Ref<TreasureHuntController> m_TreasureHuntController;
    Ref<Treasure> m_Treasure, m_ShowCaseTreasure;
    std::function<void()> m_OnIntroEnded;
    StoppableRoutine m_Intro;
    bool m_IsHintDone = false;
};
}
