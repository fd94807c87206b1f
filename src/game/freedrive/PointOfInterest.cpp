/*
 * Lists a place's fields for the engine; the includes complete the types that the header only
 * declares.
 */
#include "game/freedrive/PointOfInterest.h"

#include "game/freedrive/AutoPilotZone.h"
#include "game/track/TrackPath.h"

namespace game
{
ENGINE_FIELDS(PointOfInterest, m_CameraTarget, m_AutoPilotZone, m_Path, m_PointOfInterestType)
}
