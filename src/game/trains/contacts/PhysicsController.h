#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
class PhysicsComponent;

// Watches all that was set moving on one board until it has come to rest.
class PhysicsController : public SubjectObserver
{
    ENGINE_CLASS(PhysicsController, SubjectObserver)

public:
    // Switched off, things pass through each other and cars hold still in their stunts. The game's screens switch it on.
    static bool PhysicsEnabled() { return *s_PhysicsEnabled; }
    static void SetPhysicsEnabled(bool isEnabled) { *s_PhysicsEnabled = isEnabled; }

    // False when it was watched already.
    bool HandlePhysicsComponentsMovement(Ref<PhysicsComponent> component);
    // False when it was not watched.
    bool UnhandlePhysicsComponentMovement(Ref<PhysicsComponent> component);
    // All are at rest from now on.
    void ForceResetPhysicsComponents();

private:
    // Seconds between two looks.
    static constexpr float ITTERATION_TIME = 1;

    struct sWatched
    {
        Ref<PhysicsComponent> m_Component;
        // Since the last look.
        bool m_HasMoved;
    };
    sWatched* Find(Ref<PhysicsComponent> component);
    Routine HandleMovingObjects();
    void Look(Ref<PhysicsComponent> component);

    static PerRun<bool> s_PhysicsEnabled;
    std::vector<sWatched> m_RegisteredPhysicsComponents;
    StartedRoutine m_HandleMovingObjects;
};
}
