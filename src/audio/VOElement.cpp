/*
 * Lets one row play its line and follows that line through the events of the VoiceoverManager. A
 * press only sets m_InitiatedPlay and asks the manager; the bar fills once VoiceoverStarted()
 * names the line, and VoiceoverEnded() clears bar and flags. A line that the manager ignores
 * raises both events too, so the row comes to rest then as well.
 */
#include "audio/VOElement.h"

#include "audio/AudioManager.h"
#include "audio/VoiceoverManager.h"

namespace game
{
ENGINE_FIELDS(VOElement, m_Text, m_FillImage, m_Checkmark, &VOElement::OnButtonPress)

void VOElement::OnCreate()
{
    VoiceoverManager::VoiceoverStarted().Add(this, &VOElement::OnVOPlayed);
    VoiceoverManager::VoiceoverEnded().Add(this, &VOElement::OnVOEnded);
    if (m_FillImage)
        m_FillImage->SetFillAmount(0);
}

void VOElement::OnFrame()
{
    if (!m_IsPlaying || !m_FillImage)
        return;
    const Ref<AudioSource> narrator = AudioManager::Instance()->NarratorAudioSource();
    // None is played while voices are switched off.
    const float length = narrator->Clip() ? narrator->Clip()->Length() : 0;
    // At 1.5 of 6 seconds a quarter is filled; without a clip the length is 0 and nothing is
    // divided.
    m_FillImage->SetFillAmount(length > 0 ? narrator->Position() / length : 0);
}

void VOElement::Setup(Ref<VoiceoverResource> resource, bool hasPlayed)
{
    m_VOResource = resource;
    SetChecked(hasPlayed);
    if (resource)
    {
        Owner()->SetName(resource->Name());
        if (m_Text)
            m_Text->SetText(resource->Name());
    }
    Owner()->SetActive(true);
}

void VOElement::SetChecked(bool isChecked)
{
    if (m_Checkmark)
        m_Checkmark->Owner()->SetActive(isChecked);
}

void VOElement::OnButtonPress()
{
    if (!m_VOResource)
        return;
    m_InitiatedPlay = true;
    VoiceoverManager::Instance()->Play(m_VOResource, {}, {}, m_LanguageOverride);
}

bool VOElement::IsSaidBy(const ManagedVoiceover& voiceover) const
{
    // Names are compared because the manager plays copies of the resources.
    return m_VOResource && voiceover.Resource()->Name() == m_VOResource->Name();
}

void VOElement::OnVOPlayed(const ManagedVoiceover& voiceover)
{
    if (!IsSaidBy(voiceover))
        return;
    // A line asked for here fills the bar but earns no mark.
    if (m_InitiatedPlay)
        m_IsPlaying = true;
    else
        SetChecked(true);
}

// Also when everything was stopped, which those who asked for a line aren't told.
void VOElement::OnVOEnded(const ManagedVoiceover& voiceover)
{
    if (!IsSaidBy(voiceover))
        return;
    if (m_FillImage)
        m_FillImage->SetFillAmount(0);
    m_IsPlaying = m_InitiatedPlay = false;
}
}
