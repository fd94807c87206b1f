/*
 * Listens to the pause events between OnEnable and OnDisable. One enabled in mid-pause is not told
 * of that pause, but still hears its end.
 */
#include "core/time/PausableBehaviour.h"

#include "core/time/PauseManager.h"

namespace game
{
ENGINE_FIELDS(PausableBehaviour)

void PausableBehaviour::OnEnable()
{
    PauseManager::Paused().Add(this, &PausableBehaviour::OnPaused);
    PauseManager::Resumed().Add(this, &PausableBehaviour::OnResumed);
}

void PausableBehaviour::OnDisable()
{
    PauseManager::Paused().Remove(this, &PausableBehaviour::OnPaused);
    PauseManager::Resumed().Remove(this, &PausableBehaviour::OnResumed);
}
}
