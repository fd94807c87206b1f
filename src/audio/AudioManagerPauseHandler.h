#pragma once

#include "core/time/PausableBehaviour.h"

namespace game
{
class AudioManager;

// Stands beside the AudioManager. A paused game is silent but for its music.
class AudioManagerPauseHandler : public PausableBehaviour
{
    ENGINE_CLASS(AudioManagerPauseHandler, PausableBehaviour)

public:
    static constexpr bool ONE_PER_OBJECT = true;

protected:
    void OnCreate() override;
    void OnPaused() override;
    void OnResumed() override;

private:
    Ref<AudioManager> m_AudioManager;
};
}
