/*
 * Holds the replacement fonts that LocalizationInitializer passes to the LocalizationService;
 * later entries win over earlier ones.
 */
#pragma once

#include "localization/LocalizedFont.h"
#include "modules/ModuleSettings.h"

namespace game
{
class LocalizationSettings : public ModuleSettings
{
    ENGINE_CLASS(LocalizationSettings, ModuleSettings)

public:
    const std::vector<LocalizedFont>& Fonts() const { return m_Fonts; }

private:
    std::vector<LocalizedFont> m_Fonts;
};
}
