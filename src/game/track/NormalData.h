#pragma once

#include "engine/Engine.h"

namespace game
{
// How far the track is tilted at one place of a path. Between two of these the tilt blends.
struct NormalData
{
    // From the start of the path. It follows from the ratio whenever the path gets another length.
    float m_Distance = 0;
    float m_Ratio = 0;
    // Degrees that turn straight up into the up of the track, in the path's own space.
    Vector3 m_Normal;

    ENGINE_RECORD(m_Distance, m_Ratio, m_Normal)
};
}
