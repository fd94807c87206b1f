/*
 * Declares a selectable whose two input paths, pointer click and submit, both end in the one
 * Clicked event.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/canvas/Selectable.h"

namespace engine
{
// Does something when it is tapped.
class Button : public Selectable, public IPointerClickHandler, public ISubmitHandler
{
    ENGINE_CLASS(Button, Selectable)

public:
    Event<> Clicked;

    void OnPointerClick(sPointer& pointer) override;
    void OnSubmit() override;
};
}
