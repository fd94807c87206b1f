/*
 * Adds up the distance travelled and places the owner at that share of the path's length.
 */
#include "game/track/BezierPathObject.h"

namespace game
{
ENGINE_FIELDS(BezierPathObject, m_Velocity, m_LookAtDistance, m_Path)

void BezierPathObject::OnFrame()
{
    m_CurrentDistance += m_Velocity * FrameTime();
    const float ratio = Clamp01(m_CurrentDistance / m_Path->Length());
    Owner()->SetPosition(m_Path->GetPointOnPath(ratio));

    // Not clamped, unlike the ratio: once the point ahead reaches the end of the path, the owner
    // keeps its last heading.
    const float ahead = (m_CurrentDistance + m_LookAtDistance) / m_Path->Length();
    if (m_LookAtDistance > 0 && ahead < 1)
        Owner()->LookAt(m_Path->GetPointOnPath(ahead), m_Path->GetWorldUp(ratio));
}
}
