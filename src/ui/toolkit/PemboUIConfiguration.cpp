/*
 * Reads settings of buttons from a JSON document into a map by id, leaving unset what is missing
 * or of the wrong type.
 */
#include "ui/toolkit/PemboUIConfiguration.h"

#include "core/log/Depembo.h"

namespace game
{
ENGINE_FIELDS(PemboUIConfiguration)

namespace
{
constexpr std::string_view BUTTON_EFFECTS = "ButtonEffects";
}

ButtonEffectsSettings::ButtonEffectsSettings(const Hashtable& settings)
{
    const JsonValue *const action = settings.Find("FlowAction"), *const gate = settings.Find("UseAgeGate");
    if (const std::string* const text = action ? action->As<std::string>() : nullptr)
        m_FlowAction = *text;
    else if (action && !action->IsNull())
        Depembo::LogWarning("PemboUI: a \"FlowAction\" is no text and is left out");
    // Anything but true or false leaves this unset, so UseAgeGate keeps the caller's value.
    if (const bool* const uses = gate ? gate->As<bool>() : nullptr)
        m_UseAgeGate = *uses;
}

void PemboUIConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const JsonValue* const member = document.Values().Find(BUTTON_EFFECTS);
    if (!member)
        return;
    // From here on the old settings are gone, even if the section turns out to be no object.
    m_ButtonEffectsSettings.clear();
    const Hashtable* const effects = member->As<Hashtable>();
    if (!effects)
        return;
    for (const auto& [id, value] : *effects)
        if (!id.empty())
        {
            // An id whose value is no object still gets an entry, with nothing set.
            const Hashtable* const settings = value.As<Hashtable>();
            m_ButtonEffectsSettings[id] = settings ? ButtonEffectsSettings(*settings) : ButtonEffectsSettings();
        }
}
}
