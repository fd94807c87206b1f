#include "audio/VOElement.h"

#include "audio/AudioManager.h"
#include "audio/VoiceoverManager.h"

namespace game
{
ENGINE_FIELDS(VOElement, m_Text, m_FillImage, m_Checkmark, &VOElement::OnButtonPress)

void VOElement::OnCreate()
{
    VoiceoverManager::VoiceoverStarted().Add(this, &VOElement::OnVOPlayed);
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
    const Ref<VOElement> self = this;
    const auto end = [self](Ref<VoiceoverResource>)
    {
        if (self)
            self->OnPlayed();
    };
    const auto start = [self](Ref<VoiceoverResource>)
    {
        if (self)
            self->m_IsPlaying = true;
    };
    VoiceoverManager::Instance()->Play(m_VOResource, {.m_OnStart = start, .m_OnEnd = end, .m_OnInterrupt = end}, {}, m_LanguageOverride);
}

void VOElement::OnPlayed()
{
    if (m_FillImage)
        m_FillImage->SetFillAmount(0);
    m_IsPlaying = m_InitiatedPlay = false;
}

void VOElement::OnVOPlayed(const ManagedVoiceover& voiceover)
{
    if (m_VOResource && !m_InitiatedPlay && voiceover.Resource()->Name() == m_VOResource->Name())
        SetChecked(true);
}
}
