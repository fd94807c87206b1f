/*
 * Pauses and resumes the listeners and raises an event for each change. Resume undoes the steps of
 * Pause in reverse order, and a repeated call of either does nothing.
 */
#include "core/PauseManager.h"

#include "core/PausableComponent.h"

namespace game
{
namespace
{
// They outlive the manager.
PerRun<Event<>> s_Paused, s_Resumed;
}

Event<>& PauseManager::Paused() { return *s_Paused; }
Event<>& PauseManager::Resumed() { return *s_Resumed; }

void PauseManager::Pause()
{
    if (m_IsPaused)
        return;
    Paused().Raise();
    // Set after the event and before the walk: handlers of Paused run with it still false, the
    // listeners' PauseBegin with it true.
    m_IsPaused = true;
    m_Listeners.Walk([](PausableComponent& pausable) { pausable.PauseBegin(); });
}

void PauseManager::Resume()
{
    if (!m_IsPaused)
        return;
    m_Listeners.Walk([](PausableComponent& pausable) { pausable.PauseEnd(); });
    m_IsPaused = false;
    Resumed().Raise();
}

void PauseManager::Clear()
{
    Singleton::Clear();
    ClearAll();
}
}
