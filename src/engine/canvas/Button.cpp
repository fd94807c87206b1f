/*
 * Raises Clicked for taps and submits while the button is active and interactable; a submit shows
 * the press first.
 */
#include "engine/canvas/Button.h"

namespace engine
{
ENGINE_FIELDS(Button)

void Button::OnPointerClick(sPointer&)
{
    if (IsActiveAndEnabled() && IsInteractable())
        Clicked.Raise();
}

void Button::OnSubmit()
{
    if (!IsActiveAndEnabled() || !IsInteractable())
        return;
    ShowPress();
    Clicked.Raise();
}
}
