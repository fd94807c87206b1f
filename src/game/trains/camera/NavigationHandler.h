#pragma once

#include "core/notifications/SubjectObserver.h"
#include "game/trains/camera/NavigationCamera.h"

namespace game
{
class TrainController;

// The way into driving: tells the engines and the driving camera when the child rides along.
class NavigationHandler : public SubjectObserver
{
    ENGINE_CLASS(NavigationHandler, SubjectObserver)

public:
    void Initialize();
    Ref<game::NavigationCamera> GetNavigationCamera() const { return m_NavigationCamera; }

    // The camera takes its place behind this engine; it is seen once it is activated.
    void SetReady(Ref<Engine> engine);
    void ActivateNavigationCamera() { m_NavigationCamera->ActivateCamera(); }
    void DeactivateNavigationMode();
    void OnSameTrainReselected() { m_NavigationCamera->OnSameTrainReselected(); }

    // A finger on the empty screen, in pixels since its last move.
    void OnScreenDragged(Vector2 delta) { m_NavigationCamera->OnScreenDragged(delta.x * DEGREES_PER_PIXEL); }
    void OnScreenRelease() { m_NavigationCamera->OnScreenRelease(); }

    // Of new engines.
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

private:
    // They hear of it from now on.
    void TellEngines(const TrainController& trains);

    static constexpr float DEGREES_PER_PIXEL = 0.35f;

    Ref<game::NavigationCamera> m_NavigationCamera;
};
}
