/*
 * Ties the switch in the settings to the stored advertisement preference, and offers it only if
 * both the base section and the helper allow it. A separate component makes the row's container
 * active whenever its view gains focus.
 */
#include "ads/AdvertisementsSection.h"

#include "ads/AdvertisementHelper.h"
#include "persistence/saving/UserPreferences.h"

namespace game
{
ENGINE_FIELDS(AdvertisementsSection)
ENGINE_FIELDS(AdvertisementsSectionViewComponent, m_SectionContainer)

bool AdvertisementsSection::IsSectionEnabled() const { return Super::IsSectionEnabled() && AdvertisementHelper::CanToggleAdvertisement(); }
bool AdvertisementsSection::LoadState() const { return UserPreferences::AdvertisementsEnabled(); }
void AdvertisementsSection::SaveState(bool isOn) { UserPreferences::SetAdvertisementsEnabled(isOn); }

void AdvertisementsSectionViewComponent::OnFocusGain()
{
    Super::OnFocusGain();
    if (m_SectionContainer)
        m_SectionContainer->Owner()->SetActive(true);
}
}
