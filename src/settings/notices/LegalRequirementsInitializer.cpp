/*
 * Creates and loads the notice's configuration when the module starts, and shares that one object
 * through Configuration.
 */
#include "settings/notices/LegalRequirementsInitializer.h"

namespace game
{
ENGINE_FIELDS(LegalRequirementsInitializer)

namespace
{
PerRun<Held<LegalPopupConfiguration>> s_Configuration;
}

Ref<LegalPopupConfiguration> LegalRequirementsInitializer::Configuration() { return *s_Configuration; }

void LegalRequirementsInitializer::InitializeModule()
{
    *s_Configuration = MakeAsset<LegalPopupConfiguration>();
    // The object has to be stored before this, as Configuration reads it from there.
    Configuration()->Load();
    OnSuccess();
}
}
