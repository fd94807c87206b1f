/*
 * Lists the seven anchors of TrainCameraAnchors as fields for the engine's macro.
 */
#include "game/trains/driving/TrainCameraAnchors.h"

namespace game
{
ENGINE_FIELDS(TrainCameraAnchors, m_TrainCenterAnchor, m_CameraPositionAnchor, m_FarCameraPositionAnchor, m_AnticipatedCameraLookAtAnchor,
              m_BumpingCameraAnchor, m_CameraLookAtAnchor, m_FarCameraLookAtAnchor)
}
