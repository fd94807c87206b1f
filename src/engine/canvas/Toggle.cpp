/*
 * Lets toggles be on or off, alone or in a group that, while enabled, switches the others off when
 * one goes on. Taps and SetOn both end in Set, which stores the value, settles it with the group,
 * fades the mark and then raises ValueChanged. The group calls back into SetOn of its members, so
 * Set runs nested.
 */
#include "engine/canvas/Toggle.h"

#include <algorithm>

namespace engine
{
ENGINE_FIELDS(ToggleGroup, m_AllowsNone)
ENGINE_FIELDS(Toggle, m_IsOn, m_Mark, m_Group)

// The group

void ToggleGroup::Register(Ref<Toggle> toggle)
{
    if (std::find(m_Members.begin(), m_Members.end(), toggle) == m_Members.end())
        m_Members.push_back(toggle);
}

Ref<Toggle> ToggleGroup::ActiveToggle() const
{
    for (const Ref<Toggle>& toggle : m_Members)
        if (toggle && toggle->IsOn())
            return toggle;
    return {};
}

void ToggleGroup::SwitchOthersOff(const Toggle& toggle)
{
    // Walks a copy, since SetOn raises ValueChanged and a listener may register or unregister
    // members meanwhile.
    for (const Ref<Toggle>& other : std::vector(m_Members))
        if (other && &*other != &toggle)
            other->SetOn(false);
}

// The toggle

void Toggle::Flip()
{
    if (IsActiveAndEnabled() && IsInteractable())
        SetOn(!m_IsOn);
}

void Toggle::Set(bool isOn, bool isTold)
{
    if (m_IsOn == isOn)
        return;
    const bool isGrouped = m_Group && m_Group->IsEnabled();
    // Stored before the group is asked: each toggle that goes off looks for an active one, and has
    // to find this one to be let go.
    m_IsOn = isOn;
    if (isGrouped && isOn)
        m_Group->SwitchOthersOff(*this);
    else if (isGrouped && !m_Group->AllowsNone() && !m_Group->ActiveToggle())
    {
        // The last one stays on.
        m_IsOn = true;
        return;
    }
    ShowValue(!IsActiveAndEnabled());
    if (isTold)
        ValueChanged.Raise(m_IsOn);
}

void Toggle::ShowValue(bool isInstant)
{
    if (m_Mark)
        m_Mark->FadeAlphaTo(m_IsOn ? 1 : 0, isInstant ? 0 : Colours().m_FadeDuration);
}

void Toggle::SetGroup(Ref<ToggleGroup> group)
{
    if (m_Group)
        m_Group->Unregister(this);
    m_Group = group;
    if (!m_Group)
        return;
    m_Group->Register(this);
    if (m_IsOn)
        m_Group->SwitchOthersOff(*this);
}

void Toggle::OnCreate()
{
    Super::OnCreate();
    SetGroup(m_Group);
}

void Toggle::OnEnable()
{
    Super::OnEnable();
    ShowValue(true);
}

void Toggle::OnDestroy()
{
    if (m_Group)
        m_Group->Unregister(this);
    Super::OnDestroy();
}
}
