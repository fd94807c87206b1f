/*
 * Ties the audio manager into the startup of modules, with a settings class whose single flag the
 * initializer reads.
 */
#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class AudioManagerSettings : public ModuleSettings
{
    ENGINE_CLASS(AudioManagerSettings, ModuleSettings)

public:
    // Voices are looked for in the player's language first.
    bool IsVoiceoverLocalized() const { return m_IsVoiceoverLocalized; }

private:
    bool m_IsVoiceoverLocalized = true;
};

class AudioManagerInitializer : public ModuleInitializerWith<AudioManagerSettings>
{
    ENGINE_CLASS(AudioManagerInitializer, ModuleInitializerWith<AudioManagerSettings>)

protected:
    void InitializeModule() override;
    // True as soon as the manager exists, even if something else asked for it first.
    bool IsModuleInitialized() const override;
};
}
