/*
 * Decides whether the notice is due, by its settings, its translation and what was last confirmed.
 * SaveLastShown writes the same two values that ShouldShowCurrentPopup compares, so a confirmed
 * notice stays away until one of them changes.
 */
#include "settings/notices/LegalRequirementsManager.h"

#include "engine/device/DeviceFacts.h"
#include "localization/GetLocalizedText.h"
#include "persistence/device/Device.h"
#include "persistence/saving/SaveManager.h"
#include "settings/notices/LegalRequirementsInitializer.h"

namespace game
{
bool LegalRequirementsManager::ShouldShowPopup()
{
    const Ref<LegalPopupConfiguration> notice = LegalRequirementsInitializer::Configuration();
    // Comes before all other checks: a forced notice needs neither to be enabled nor translated.
    if (notice && notice->InternalForceShow())
        return Device::IsInternal();
    return notice && notice->Enabled() && HasLocalizedString(notice->MessageKey()) && ShouldShowCurrentPopup();
}

bool LegalRequirementsManager::HasLocalizedString(const std::string& key)
{
    const std::string text = GetLocalizedText(key, "");
    // A text equal to its key counts as not translated.
    return !text.empty() && text != key;
}

bool LegalRequirementsManager::ShouldShowCurrentPopup()
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    // One difference is enough: the same notice returns after a step from 1.2 to 1.3. Needs a
    // configuration, which ShouldShowPopup has checked by then.
    return saves->Load(LAST_SHOWN_APP_VERSION, "") != AppFacts().m_Version ||
           saves->Load(LAST_SHOWN_CONFIG_KEY, "") != LegalRequirementsInitializer::Configuration()->MessageKey();
}

void LegalRequirementsManager::SaveLastShown()
{
    SaveManager::Instance()->Save(LAST_SHOWN_APP_VERSION, AppFacts().m_Version);
    SaveManager::Instance()->Save(LAST_SHOWN_CONFIG_KEY, LegalRequirementsInitializer::Configuration()->MessageKey());
}
}
