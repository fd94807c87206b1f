#include "ui/toolkit/PUIButtonEffect.h"

#include "app/flow/FlowManager.h"
#include "audio/AudioManager.h"
#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(PUIButtonEffect)
ENGINE_FIELDS(FlowButtonEffect, m_Action)
ENGINE_FIELDS(SquashButtonEffect)
ENGINE_FIELDS(SoundButtonEffect, m_PressedSoundEffect, m_ReleasedSoundEffect)

namespace
{
void PlayTap(Ref<AudioClip> clip)
{
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->PlayUISFX(clip);
}
}

void PUIButtonEffect::OnEnable()
{
    if (const Ref<IPUIButton> button = Get<IPUIButton>())
    {
        button->Pressed.AddOnce(this, &PUIButtonEffect::Press);
        button->Released.AddOnce(this, &PUIButtonEffect::Release);
    }
}

void PUIButtonEffect::OnDisable()
{
    if (const Ref<IPUIButton> button = Get<IPUIButton>())
    {
        button->Pressed.Remove(this, &PUIButtonEffect::Press);
        button->Released.Remove(this, &PUIButtonEffect::Release);
    }
}

void FlowButtonEffect::OnButtonReleased(Ref<IPUIButton>)
{
    if (!m_Action.empty() && !FlowManager::IsInstanceNull())
        FlowManager::Instance()->TriggerAction(m_Action);
}

void SquashButtonEffect::OnButtonPressed(Ref<IPUIButton>)
{
    Tweens::Kill(Owner());
    Owner()->SetLocalScale({1, 1, 1});
    PunchScale(Owner(), {0.06f, -0.1f, 0}, 0.4f, 6, 0.6f);
}

void SoundButtonEffect::OnButtonPressed(Ref<IPUIButton>) { PlayTap(m_PressedSoundEffect); }

void SoundButtonEffect::OnButtonReleased(Ref<IPUIButton>) { PlayTap(m_ReleasedSoundEffect); }
}
