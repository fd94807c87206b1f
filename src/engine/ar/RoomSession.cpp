/*
 * Opens the device's surroundings while the component is enabled, and closes them when it is
 * disabled or the app pauses.
 */
#include "engine/ar/RoomSession.h"

#include "engine/ar/Surroundings.h"

namespace engine
{
ENGINE_FIELDS(RoomSession)

void RoomSession::OnEnable() { Surroundings::SetOpen(true); }
void RoomSession::OnDisable() { Surroundings::SetOpen(false); }

void RoomSession::OnAppPause(bool isPaused)
{
    // A disabled one must not open them when the app comes back.
    if (IsEnabled())
        Surroundings::SetOpen(!isPaused);
}
}
