/*
 * Lists the camera target, autopilot zone and path that the engine fills in.
 */
#include "game/trains/freedrive/PointOfInterest.h"

#include "game/track/TrackPath.h"
#include "game/trains/freedrive/AutoPilotZone.h"

namespace game
{
ENGINE_FIELDS(PointOfInterest, m_CameraTarget, m_AutoPilotZone, m_Path)
}
