/*
 * Runs a flash as two chained fades of the renderer's alpha, with the sound in a routine
 * alongside. CameraFlashStart fades in, calls m_FlashMidway at full light and then fades out,
 * which ends with m_FlashCompleted; CameraFlashEnd runs the second half only. Both stop the
 * routines under way first, so that two fades don't work on the same alpha.
 */
#include "game/menu/photo/CameraFlash.h"

#include "audio/AudioManager.h"
#include "core/animation/InterpolationAnimation.h"
#include "core/extensions/DelegateExtensions.h"
#include "core/time/StoppableRoutine.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Renderer.h"

namespace game
{
ENGINE_FIELDS(CameraFlash, m_SFXFlash, m_VOFlash, m_FlashFadeInDuration, m_FlashFadeOutDuration)

void CameraFlash::Display() { Owner()->SetActive(true); }

void CameraFlash::CameraFlashStart()
{
    Display();
    StopRoutines();
    StartStoppableRoutine(this, CameraFlashFadeInRoutine(), false);
    StartStoppableRoutine(this, CameraSFXRoutine(), false);
}

void CameraFlash::CameraFlashEnd()
{
    Display();
    StopRoutines();
    StartStoppableRoutine(this, CameraFlashFadeOut(), false);
}

Routine CameraFlash::CameraFlashFadeInRoutine()
{
    co_yield Fade(m_FlashFadeInDuration, true);
    SafeInvoke(m_FlashMidway);
    StartStoppableRoutine(this, CameraFlashFadeOut(), false);
}

Routine CameraFlash::CameraFlashFadeOut()
{
    co_yield Fade(m_FlashFadeOutDuration, false);
    SafeInvoke(m_FlashCompleted);
}

Routine CameraFlash::Fade(float duration, bool isIn)
{
    const Ref<Material> light = Get<Renderer>()->OwnMaterial();
    const double start = GameTime();
    // A duration of 0 or less skips the loop, and the end value is set at once below.
    for (float ratio = 0; ratio < 1 && duration > 0;)
    {
        ratio = InterpolationAnimation::GetInterpolationRatio(0, duration, float(GameTime() - start), eEaseInOutType::EXPO);
        light->SetAlpha(isIn ? ratio : 1 - ratio);
        co_yield NextFrame();
    }
    light->SetAlpha(isIn ? 1 : 0);
}

Routine CameraFlash::CameraSFXRoutine()
{
    const Ref<AudioManager> audio = AudioManager::Instance();
    if (m_SFXFlash)
    {
        audio->StopSFX();
        audio->PlaySFX(m_SFXFlash);
        // The word waits until the sound has played out; without a sound it starts at once.
        co_yield Seconds(m_SFXFlash->Length());
    }
    if (m_VOFlash)
    {
        audio->StopVOSFX();
        audio->PlayVOSFX(m_VOFlash);
    }
}
}
