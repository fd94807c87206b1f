#pragma once

#include "settings/screen/sections/SettingsSection.h"
#include "ui/toolkit/PUIButton.h"

namespace game
{
// Lets parents start all over, where the game can do that.
class ResetSection : public SettingsSection
{
    ENGINE_CLASS(ResetSection, SettingsSection)

protected:
    bool IsSectionEnabled() const override { return Super::IsSectionEnabled() && SettingsConfiguration::GetResetHandler(); }
    void RegisterDelegates() override;
    void UnregisterDelegates() override;

private:
    void OnResetButtonReleased(Ref<IPUIButton> button);

    Ref<PUIButton> m_ResetButton;
};
}
