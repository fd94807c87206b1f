#pragma once

#include "engine/tween/Motions.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
// One of the movements that a car makes on top of its way: it breathes, rocks, turns somersaults.
class TrainAnimationData : public Component
{
    ENGINE_CLASS(TrainAnimationData, Component)

public:
    // The parts of a car that move by themselves.
    enum class AnimationAnchor
    {
        NONE,
        WHOLE_TRAIN,
        BODY_ONLY,
        WHOLE_BOTTOM,
    };

    // Where a part stands. Only what is marked counts.
    struct TrainAnchorState
    {
        AnimationAnchor m_AnimationAnchor = AnimationAnchor::NONE;
        bool m_ChangeLocalPosition = false, m_ChangeLocalRotation = false, m_ChangeLocalScale = false;
        Vector3 m_LocalPosition, m_LocalRotation, m_LocalScale{1, 1, 1};

        void ApplyTo(Ref<SceneObject> part) const;

        ENGINE_RECORD(m_AnimationAnchor, m_ChangeLocalPosition, m_LocalPosition, m_ChangeLocalRotation, m_LocalRotation, m_ChangeLocalScale,
                      m_LocalScale)
    };

    // For one play: a fast train turns faster, a long flight gives it more time.
    struct TrainAnimationDataModifier
    {
        float m_DurationMultiplier = 1, m_DelayDurationMultiplier = 1;
        Vector3 m_AdditionnalPosition, m_AdditionnalRotation, m_AdditionnalScale;
    };

    eTrainAnimationId m_AnimationId = eTrainAnimationId::NONE;
    // What moves. NONE only takes up the first pose.
    AnimationAnchor m_AnimaitonAnchor = AnimationAnchor::NONE;
    TrainAnchorState m_InitialAnchorState;
    // All parts go back to where they rest first.
    bool m_ReinitializeAnchorsOnPlay = true;

    bool m_DoTranslation = false;
    Vector3 m_Translation;
    eEase m_TranslationEaseType = eEase::LINEAR;
    eLoop m_TranslateLoopType = eLoop::INCREMENTAL;
    // Below 0 without an end.
    int m_TranslateLoopCount = 1;
    float m_TranslateDuration = 0, m_TranslationDelay = 0;

    bool m_DoRotation = false;
    Vector3 m_Rotation;
    eEase m_RotationEaseType = eEase::LINEAR;
    eLoop m_RotationLoopType = eLoop::INCREMENTAL;
    int m_RotationLoopCount = 1;
    float m_RotationDuration = 0, m_RotationDelay = 0;
    eTurn m_RotateMode = eTurn::ADD_OWN;

    bool m_DoScaling = false;
    Vector3 m_Scale{1, 1, 1};
    eEase m_ScaleEaseType = eEase::LINEAR;
    eLoop m_ScaleLoopType = eLoop::INCREMENTAL;
    int m_ScaleLoopCount = 1;
    float m_ScaleDuration = 0, m_ScaleDelay = 0;
};
}
