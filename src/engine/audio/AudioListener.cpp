/*
 * Keeps the enabled listeners in the order of their enabling, so that the one before takes over
 * when the last is disabled.
 */
#include "engine/audio/AudioListener.h"

#include "engine/base/PerRun.h"

namespace engine
{
ENGINE_FIELDS(AudioListener)

namespace
{
PerRun<std::vector<Ref<AudioListener>>> s_Enabled;
}

Ref<AudioListener> AudioListener::Current() { return s_Enabled->empty() ? Ref<AudioListener>() : s_Enabled->back(); }

void AudioListener::OnEnable() { s_Enabled->push_back(this); }

void AudioListener::OnDisable() { std::erase(*s_Enabled, Ref(this)); }
}
