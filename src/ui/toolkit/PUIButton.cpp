#include "ui/toolkit/PUIButton.h"

namespace game
{
ENGINE_FIELDS(PUIButton, m_Text)

void PUIButton::OnPointerDown(sPointer& pointer)
{
    Super::OnPointerDown(pointer);
    if (IsInteractable())
        Pressed.Raise(Ref<IPUIButton>(*this, this));
}

void PUIButton::OnPointerClick(sPointer& pointer)
{
    Super::OnPointerClick(pointer);
    RaiseReleased();
}

void PUIButton::OnSubmit()
{
    Super::OnSubmit();
    RaiseReleased();
}

void PUIButton::RaiseReleased()
{
    if (IsInteractable())
        Released.Raise(Ref<IPUIButton>(*this, this));
}
}
