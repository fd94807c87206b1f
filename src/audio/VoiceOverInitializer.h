#pragma once

#include "audio/VoiceOverSettings.h"
#include "modules/ModuleInitializer.h"

namespace game
{
// Gets the game ready to speak, if the family wants it to.
class VoiceOverInitializer : public ModuleInitializerWith<VoiceOverSettings>
{
    ENGINE_CLASS(VoiceOverInitializer, ModuleInitializerWith<VoiceOverSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
