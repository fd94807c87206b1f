#pragma once

#include "core/touch/TouchHandler.h"

namespace game
{
// Connects a component with the touch manager. The component has one as a member, made with `this`, registers it when it
// wants to be touched, and unregisters it in OnDestroy at the latest:
//
//     ButtonComponent m_Touch{this};
//     …
//     m_Touch.RegisterTouchComponent(eTouchPriority::INTERFACE2);
class BaseTouchComponent : public ITouchHandler
{
public:
    BaseTouchComponent(const BaseTouchComponent&) = delete;

    // Nothing but the priority changes when it is registered already. Without a touch manager it stays unregistered.
    void RegisterTouchComponent(eTouchPriority priority = eTouchPriority::LOWEST);
    void UnregisterTouchComponent();

    // What it takes, and which fingers it holds.
    TouchHandler& GetTouchHandler() { return m_TouchHandler; }
    // The object of the component.
    Ref<SceneObject> Owner() const override { return m_Owner ? m_Owner->Owner() : nullptr; }

protected:
    explicit BaseTouchComponent(Ref<Component> owner, bool swallowsTouches) : m_Owner(owner)
    {
        m_TouchHandler.m_swallowsTouches = swallowsTouches;
    }
    virtual ~BaseTouchComponent() = default;
    bool IsHoldingFinger() const { return !m_TouchHandler.m_claimedTouches.empty(); }

private:
    Ref<Component> m_Owner;
    TouchHandler m_TouchHandler{*this};
};

// What a touch component calls: a component that is also one of these.
template <class T, class Interface>
concept TouchOwner = std::is_base_of_v<Component, T> && std::is_base_of_v<Interface, T>;
}
