#pragma once

#include "engine/Engine.h"

namespace game
{
class GridObject;
class TrackPath;

enum class eJumpType
{
    SMALL,
    BIG,
};

// The plan of one car's flight from a ramp, made when it is launched.
struct JumpData
{
    // Where the landing object stood then. If it stands elsewhere at the end, the car has nothing to land on.
    int m_InitialLandingTileIndex = -1;
    Ref<GridObject> m_LandingGridObject;
    // Through the air, and on after landing. None means no landing.
    Ref<TrackPath> m_JumpPath, m_LandingPath;
    bool m_IsCrashing = false;
    bool m_LandingOnFlat = false;
    eJumpType m_JumpType = eJumpType::SMALL;
    // Somersaults take as long as the flight.
    float m_LengthRatioComparedToSingleJump = 0;
};
}
