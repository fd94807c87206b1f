#pragma once

#include "core/extensions/LiveList.h"
#include "core/singletons/Singleton.h"

namespace engine
{
class ClipPlayer;
}

namespace game
{
class PausableComponent;

// The pause of the whole game. It holds tweens and clips; frames, routines and hooks go on, and whoever else should stand
// still listens here or asks IsPaused.
// Components derive from PausableBehaviour, plain objects hold a PausableComponent, routines run by StartStoppableRoutine.
class PauseManager : public Singleton<PauseManager>
{
public:
    // Never makes the manager: without one nothing is paused.
    static bool IsPaused() { return !IsInstanceNull() && Instance()->m_IsPaused; }

    // Paused is raised first, then the listeners are told; at the end the other way round. For both handlers of the events
    // the game is not paused.
    void Pause();
    void Resume();
    static Event<>& Paused();
    static Event<>& Resumed();

    // One that registers twice is told twice.
    void RegisterListener(Ref<PausableComponent> pausable) { m_Listeners.Add(pausable); }
    void UnregisterListener(Ref<PausableComponent> pausable) { m_Listeners.Remove(pausable); }
    void ClearAll() { m_Listeners.Clear(); }
    void Clear() override;

private:
    void HoldAnimations();
    void ResumeAnimations();

    LiveList<PausableComponent> m_Listeners;
    // Those that the pause has stopped.
    std::vector<Ref<ClipPlayer>> m_Animations;
    bool m_IsPaused = false;
};
}
