/*
 * Holds the settings of one movement and applies poses to parts. The same pose type serves for the
 * start of a movement, where only some values may be marked, and for the resting pose, where all
 * are.
 */
#include "game/trains/looks/TrainAnimationData.h"

namespace game
{
ENGINE_FIELDS(TrainAnimationData, m_AnimationId, m_AnimaitonAnchor, m_InitialAnchorState, m_ReinitializeAnchorsOnPlay, m_DoTranslation,
              m_Translation, m_TranslationEaseType, m_TranslateLoopType, m_TranslateLoopCount, m_TranslateDuration, m_TranslationDelay,
              m_DoRotation, m_Rotation, m_RotationEaseType, m_RotationLoopType, m_RotationLoopCount, m_RotationDuration, m_RotationDelay,
              m_RotateMode, m_DoScaling, m_Scale, m_ScaleEaseType, m_ScaleLoopType, m_ScaleLoopCount, m_ScaleDuration, m_ScaleDelay)

void TrainAnimationData::TrainAnchorState::ApplyTo(Ref<SceneObject> part) const
{
    // An anchor of NONE leads to no part, and the pose is then skipped.
    if (!part)
        return;
    // With only the position marked, the part moves there but keeps its turn and size.
    if (m_ChangeLocalPosition)
        part->SetLocalPosition(m_LocalPosition);
    if (m_ChangeLocalRotation)
        part->SetLocalAngles(m_LocalRotation);
    if (m_ChangeLocalScale)
        part->SetLocalScale(m_LocalScale);
}
}
