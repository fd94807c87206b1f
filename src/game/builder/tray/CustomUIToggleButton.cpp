/*
 * Lets a tab react only while it is heard, which is asked anew at each call, so the answer can
 * change between press and release.
 */
#include "game/builder/tray/CustomUIToggleButton.h"

#include "game/builder/tray/TrayState.h"
#include "game/grid/pieces/Surroundings.h"

namespace game
{
ENGINE_FIELDS(CustomUIToggleButton, m_PressedAnimationId, m_PressedSpriteName)

bool CustomUIToggleButton::IsHeard() { return IsTutorialStepActive() || TrayState::Now().m_IsListeningToTabs; }

// Fingers find it also if nobody hears it yet.
void CustomUIToggleButton::OnStart()
{
    Super::OnStart();
    Initialize();
}

void CustomUIToggleButton::SetButtonOn(bool isOn)
{
    if (IsHeard())
        Super::SetButtonOn(isOn);
}

bool CustomUIToggleButton::OnButtonDown()
{
    if (!IsHeard() || !Super::OnButtonDown())
        return false;
    Show(m_PressedAnimationId, m_PressedSpriteName);
    return true;
}

void CustomUIToggleButton::OnButtonUp()
{
    if (!IsHeard())
        return;
    Super::OnButtonUp();
    // Puts the look for the current state back in place of the pressed one.
    Super::SetButtonOn(IsButtonOn());
}

void CustomUIToggleButton::OnButtonFire()
{
    if (IsHeard())
        Super::OnButtonFire();
}

void CustomUIToggleButton::OnButtonCancel()
{
    // Not gated, so a press can still lose its pressed look after the tabs have stopped being
    // heard.
    Super::OnButtonCancel();
    Super::SetButtonOn(IsButtonOn());
}
}
