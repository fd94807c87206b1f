#pragma once

#include "ui/toolkit/IPUIButton.h"

namespace game
{
class PemboUIConfiguration;

// Stands beside a button and does something when that is used. Screens are put together from buttons and effects.
class PUIButtonEffect : public Component
{
    ENGINE_CLASS(PUIButtonEffect, Component)

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    virtual void OnButtonDeselected(Ref<IPUIButton>) {}
    virtual void OnButtonPressed(Ref<IPUIButton>) {}
    virtual void OnButtonReleased(Ref<IPUIButton>) {}
    virtual void OnButtonSelected(Ref<IPUIButton>) {}
    // Also when it is made, once there is a configuration.
    virtual void OnConfigurationUpdated(Ref<PemboUIConfiguration>) {}

    Ref<IPUIButton> GetButton() const { return m_Button; }

    // Under which the configuration speaks of this effect.
    std::string m_ConfigID;

private:
    Ref<IPUIButton> m_Button;
};
}
