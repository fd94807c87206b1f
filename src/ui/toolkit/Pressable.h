#pragma once

#include "ui/toolkit/IPUIButton.h"
#include "ui/toolkit/PUIEventSystem.h"

namespace game
{
// Lets a widget of the engine tell of fingers and keys as everything does that can be pressed on a canvas screen: only while it
// can be used. Released comes with the tap, before the widget acts on it.
template <class Widget>
class Pressable : public Widget, public IPUIButton, public IPUIElement
{
public:
    void OnPointerEnter(sPointer& pointer) override
    {
        Widget::OnPointerEnter(pointer);
        Tell(Selected);
    }
    void OnPointerExit(sPointer& pointer) override
    {
        Widget::OnPointerExit(pointer);
        Tell(Deselected);
        LetGo();
    }
    void OnPointerDown(sPointer& pointer) override
    {
        Widget::OnPointerDown(pointer);
        Tell(Pressed);
    }
    void OnPointerClick(sPointer& pointer) override
    {
        Tell(Released);
        Widget::OnPointerClick(pointer);
        LetGo();
    }
    void OnSelect() override
    {
        Widget::OnSelect();
        Tell(Selected);
    }
    void OnDeselect() override
    {
        Widget::OnDeselect();
        Tell(Deselected);
    }
    void OnSubmit() override
    {
        Tell(Released);
        Widget::OnSubmit();
    }

private:
    void Tell(const Event<Ref<IPUIButton>>& event)
    {
        if (this->IsInteractable())
            event.Raise(Ref<IPUIButton>(*this, this));
    }
    // A finger leaves nothing selected behind, unless somebody has chosen something else by now.
    void LetGo()
    {
        const Ref<EventSystem> events = EventSystem::Current();
        if (events && events->Selected() == this->Owner())
            PUIEventSystem::SetSelectedSceneObject({});
    }
};
}
