/*
 * Puts the maker's address into its text and counts as disabled while that address is empty.
 */
#include "settings/screen/sections/LetterSection.h"

#include "ui/toolkit/PUIText.h"

namespace game
{
ENGINE_FIELDS(LetterSection, m_Address)

void LetterSection::Initialize(Ref<SettingsConfiguration> configuration) { m_Address->SetValue(configuration->Maker().m_Address); }

// The base class is asked first, as it fails without a configuration, which is read next.
bool LetterSection::IsSectionEnabled() const { return Super::IsSectionEnabled() && !Configuration()->Maker().m_Address.empty(); }
}
