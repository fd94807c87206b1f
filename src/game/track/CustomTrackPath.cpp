#include "game/track/CustomTrackPath.h"

#include "game/track/TrackPieceComponent.h"

namespace game
{
ENGINE_FIELDS(CustomTrackPath, m_TrackPieceComponent)
}
