/*
 * Ties an effect to the button on its object and to the widgets' configuration. Button events
 * reach the virtual handlers between OnEnable and OnDisable. A subclass that overrides OnCreate,
 * OnEnable or OnDisable must call the one here, or the button isn't found, heard or let go.
 */
#include "ui/toolkit/PUIButtonEffect.h"

#include "ui/toolkit/PUIInitializer.h"

namespace game
{
ENGINE_FIELDS(PUIButtonEffect, m_ConfigID)

void PUIButtonEffect::OnCreate()
{
    m_Button = Get<IPUIButton>();
    PUIInitializer::ConfigurationUpdated().AddOnce(this, &PUIButtonEffect::OnConfigurationUpdated);
    // An effect made after the configuration arrived would otherwise wait for the next update.
    // m_Button is set by now, so the handler can already ask for GetButton.
    if (PUIInitializer::Configuration())
        OnConfigurationUpdated(PUIInitializer::Configuration());
}

void PUIButtonEffect::OnEnable()
{
    if (!m_Button)
        return;
    m_Button->Deselected.AddOnce(this, &PUIButtonEffect::OnButtonDeselected);
    m_Button->Pressed.AddOnce(this, &PUIButtonEffect::OnButtonPressed);
    m_Button->Released.AddOnce(this, &PUIButtonEffect::OnButtonReleased);
    m_Button->Selected.AddOnce(this, &PUIButtonEffect::OnButtonSelected);
}

void PUIButtonEffect::OnDisable()
{
    if (!m_Button)
        return;
    m_Button->Deselected.Remove(this, &PUIButtonEffect::OnButtonDeselected);
    m_Button->Pressed.Remove(this, &PUIButtonEffect::OnButtonPressed);
    m_Button->Released.Remove(this, &PUIButtonEffect::OnButtonReleased);
    m_Button->Selected.Remove(this, &PUIButtonEffect::OnButtonSelected);
}
}
