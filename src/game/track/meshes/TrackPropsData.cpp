/*
 * Lists the stored fields of TrackPropsData for the engine.
 */
#include "game/track/meshes/TrackPropsData.h"

namespace game
{
ENGINE_FIELDS(TrackPropsData, m_PropsTemplate, m_TrackOffset, m_SpacingOnTrack, m_StartRatio, m_EndRatio)
}
