#pragma once

#include "settings/screen/sections/SettingsSection.h"

namespace game
{
// "Write to us", with the maker's address for those who write elsewhere. Not there as long as nobody reads the letters.
class LetterSection : public SettingsSection
{
    ENGINE_CLASS(LetterSection, SettingsSection)

protected:
    void Initialize(Ref<SettingsConfiguration> configuration) override;
    bool IsSectionEnabled() const override;

private:
    Ref<PUIText> m_Address;
};
}
