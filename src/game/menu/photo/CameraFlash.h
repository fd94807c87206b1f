#pragma once

#include "engine/Engine.h"

namespace engine
{
class AudioClip;
}

namespace game
{
// The light of a photograph: it fades in and out, with a sound and a word.
class CameraFlash : public Component
{
    ENGINE_CLASS(CameraFlash, Component)

public:
    // All is white, so the picture can be taken; and all is over.
    std::function<void()> m_FlashMidway, m_FlashCompleted;

    void CameraFlashStart();
    // From full light on.
    void CameraFlashEnd();

protected:
    virtual void Display();
    virtual Routine CameraSFXRoutine();
    virtual Routine CameraFlashFadeInRoutine();

private:
    Routine CameraFlashFadeOut();
    // To full light or back to none.
    Routine Fade(float duration, bool isIn);

    Ref<AudioClip> m_SFXFlash, m_VOFlash;
    float m_FlashFadeInDuration = 0.2f, m_FlashFadeOutDuration = 0.2f;
};
}
