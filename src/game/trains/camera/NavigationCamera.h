#pragma once

#include "core/notifications/SubjectObserver.h"
#include "engine/render/Camera.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class BasicTrain;
class Bumper;

// Follows the engine that the child drives.
class NavigationCamera : public SubjectObserver
{
    ENGINE_CLASS(NavigationCamera, SubjectObserver)

public:
    Ref<BasicTrain> SelectedTrain() const { return m_SelectedBasicTrain; }
    bool IsNavigationModeActive() const { return m_IsNavigationModeActive; }
    Ref<Camera> GetCamera() const { return m_NavigationCamera; }

    // The followed car has hit a buffer, or met another head-on, without driving itself.
    virtual void OnBumperCollision(Ref<Bumper>) {}
    virtual void OnFaceOff() {}
    // The followed car bursts through a wall: something of it lands on the window.
    virtual void PlayParticlesAnimation(eCrashWallType) {}

protected:
    Ref<Camera> m_NavigationCamera;
    Ref<BasicTrain> m_SelectedBasicTrain;
    bool m_IsNavigationModeActive = false;
};
}
