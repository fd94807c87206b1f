#include "ui/toolkit/PUIButtonEffect.h"

#include "app/flow/FlowManager.h"
#include "audio/AudioManager.h"
#include "engine/canvas/Selectable.h"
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
    m_IsDown = true;
    m_WayDown = ScaleTo(Owner(), {1.04f, 0.9f, 1}, 0.06f);
}

// A short tap goes all the way down, too.
void SquashButtonEffect::OnFrame()
{
    const Ref<Selectable> key = m_IsDown ? Get<Selectable>() : nullptr;
    if (!m_IsDown || !m_WayDown.IsOver() || (key && key->State() == eSelectionState::PRESSED))
        return;
    m_IsDown = false;
    ScaleTo(Owner(), {1, 1, 1}, 0.3f).Ease(eEase::OUT_BACK, 4);
}

void SquashButtonEffect::OnDisable()
{
    Super::OnDisable();
    if (!std::exchange(m_IsDown, false))
        return;
    Tweens::Kill(Owner());
    Owner()->SetLocalScale({1, 1, 1});
}

void SoundButtonEffect::OnButtonPressed(Ref<IPUIButton>) { PlayTap(m_PressedSoundEffect); }

void SoundButtonEffect::OnButtonReleased(Ref<IPUIButton>) { PlayTap(m_ReleasedSoundEffect); }
}
