/*
 * Measures a prop between its two anchors in its own space; without both, the stored length stays.
 */
#include "game/track/meshes/TrackProp.h"

namespace game
{
ENGINE_FIELDS(TrackProp, m_LenghtAnchorA, m_LenghtAnchorB, m_Lenght, m_OverrideTrackOffset, m_TrackOffsetOverride)

void TrackProp::Initialize()
{
    if (m_LenghtAnchorA && m_LenghtAnchorB)
        m_Lenght = Vector3::Distance(Owner()->ToLocal(m_LenghtAnchorA->Position()), Owner()->ToLocal(m_LenghtAnchorB->Position()));
}
}
