#pragma once

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/tween/Tween.h"

namespace game
{
// The way into the game scene: the main menu's camera flies to where the builder's camera looks from.
class GameSceneIntroBehaviour : public Component
{
    ENGINE_CLASS(GameSceneIntroBehaviour, Component)

public:
    static constexpr float INTRO_DURATION = 3;

    void StartIntroSequence(Ref<Camera> introCamera);
    // Once. Known after the start: the first time of all takes twice as long.
    float SequenceDuration() const { return std::max(m_TranslationDuration, m_RotationDuration); }
    std::function<void()> m_OnSequenceEnded;

private:
    float m_TranslationDuration = INTRO_DURATION, m_RotationDuration = INTRO_DURATION;
    eEase m_TranslationEaseType = eEase::IN_OUT_CUBIC, m_RotationEaseType = eEase::IN_OUT_CUBIC;
};
}
