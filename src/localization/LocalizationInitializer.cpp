/*
 * Makes the LocalizationService from the fonts in the settings and registers it in CoreServices;
 * the module counts as initialized once a service is found there.
 */
#include "localization/LocalizationInitializer.h"

#include "core/singletons/CoreServices.h"
#include "localization/LocalizationService.h"

namespace game
{
ENGINE_FIELDS(LocalizationInitializer)

void LocalizationInitializer::InitializeModule()
{
    CoreServices::Set<ILocalizationService>(std::make_shared<LocalizationService>(m_Settings->Fonts()));
    OnSuccess();
}

bool LocalizationInitializer::IsModuleInitialized() const { return CoreServices::Get<ILocalizationService>() != nullptr; }
}
