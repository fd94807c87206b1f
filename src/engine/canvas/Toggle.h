#pragma once

#include "engine/base/Event.h"
#include "engine/canvas/Selectable.h"

namespace engine
{
class Toggle;

// Toggles of which only one is on at a time.
class ToggleGroup : public Component
{
    ENGINE_CLASS(ToggleGroup, Component)

public:
    // Whether the one that is on can be switched off.
    bool AllowsNone() const { return m_AllowsNone; }
    void SetAllowsNone(bool allows) { m_AllowsNone = allows; }

    // Toggles that name the group do this themselves. They stay members while they are hidden.
    virtual void Register(Ref<Toggle> toggle);
    virtual void Unregister(Ref<Toggle> toggle) { std::erase(m_Members, toggle); }
    const std::vector<Ref<Toggle>>& Members() const { return m_Members; }
    // The first that is on, or none.
    Ref<Toggle> ActiveToggle() const;

private:
    friend class Toggle;
    void SwitchOthersOff(const Toggle& toggle);

    bool m_AllowsNone = false;

    std::vector<Ref<Toggle>> m_Members;
};

// Is on or off, and changes with a tap.
class Toggle : public Selectable, public IPointerClickHandler, public ISubmitHandler
{
    ENGINE_CLASS(Toggle, Selectable)

public:
    // Raised before whoever sets another value goes on.
    Event<bool> ValueChanged;

    bool IsOn() const { return m_IsOn; }
    // In a group, the others are switched off and report it first.
    void SetOn(bool isOn) { Set(isOn, true); }
    Ref<ToggleGroup> Group() const { return m_Group; }
    void SetGroup(Ref<ToggleGroup> group);

    void OnPointerClick(sPointer&) override { Flip(); }
    void OnSubmit() override { Flip(); }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDestroy() override;
    // Shows whether it is on: after each change, and when it appears.
    virtual void ShowValue(bool isInstant);

private:
    friend class ToggleGroup;
    void Flip();
    void Set(bool isOn, bool isTold);

    bool m_IsOn = false;
    // Seen only while it is on.
    Ref<Graphic> m_Mark;
    Ref<ToggleGroup> m_Group;
};
}
