#pragma once

#include "engine/canvas/Button.h"
#include "ui/toolkit/IPUIButton.h"
#include "ui/toolkit/PUIText.h"

namespace game
{
// A button with a label. Released is a tap: the finger was lifted where it was pressed.
class PUIButton : public Button, public IPUIButton
{
    ENGINE_CLASS(PUIButton, Button)

public:
    // None for one that shows only a picture.
    Ref<PUIText> GetText() const { return m_Text; }

    void OnPointerDown(sPointer& pointer) override;
    void OnPointerClick(sPointer& pointer) override;
    void OnSubmit() override;

private:
    void RaiseReleased();

    Ref<PUIText> m_Text;
};
}
