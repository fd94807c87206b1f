/*
 * Decides when two lines are the same, makes copies of them and measures their sound. Sameness
 * goes by name and settings, not by object.
 */
#include "audio/VoiceoverResource.h"

// Too far apart to be looked for one by one.
template <>
const engine::EnumTable& engine::EnumOf<game::VoiceoverResource::ePriority>()
{
    using enum game::VoiceoverResource::ePriority;
    // Texts and numbers pair up by position. MEDIUM has no place of its own, as its 0 is already
    // DEFAULT's.
    static const EnumTable s_Table{
        {EnumText<game::VoiceoverResource::ePriority, VERY_LOW, LOW, DEFAULT, HIGH, VERY_HIGH>(), {-2000, -1000, 0, 1000, 2000}}};
    return s_Table;
}

namespace game
{
ENGINE_FIELDS(VoiceoverResource, m_DelayDuration, m_DisableDuration, m_PostPlaybackDelayDuration, m_IsForced, m_IsQueueable, m_Priority)

bool VoiceoverResource::AreEqual(Ref<VoiceoverResource> one, Ref<VoiceoverResource> other) { return one && other && one->Equals(*other); }

Held<VoiceoverResource> VoiceoverResource::Copy(std::string localeOverride) const
{
    const auto copy = ToRef<VoiceoverResource>(&*CopyAsset(*this));
    // Equals compares names, so the copy needs this one to count as the same line as its original.
    copy->SetName(Name());
    copy->m_LocaleOverride = std::move(localeOverride);
    return copy;
}

bool VoiceoverResource::Equals(const VoiceoverResource& other) const
{
    // Force, the silence afterwards and the language don't count.
    return Name() == other.Name() && m_DelayDuration == other.m_DelayDuration && m_DisableDuration == other.m_DisableDuration &&
           m_IsQueueable == other.m_IsQueueable && m_Priority == other.m_Priority;
}

float VoiceoverResource::PlaybackDuration()
{
    const Ref<AudioClip> clip = GetAudioClip();
    return clip ? clip->Length() : 0;
}
}
