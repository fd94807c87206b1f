#pragma once

#include "engine/Engine.h"

namespace game
{
// What else of a gate can be shown or left out.
class IAgeGateViewUI
{
public:
    virtual ~IAgeGateViewUI() = default;

    // Whoever taps there wants to go back.
    Event<> CloseButtonAction;

    virtual void SetShowChallengeMessage(bool isShown) = 0;
    virtual void SetShowCloseButton(bool isShown) = 0;
    virtual void SetShowLeavingAppDisclaimer(bool isShown) = 0;
    virtual void SetShowTitle(bool isShown) = 0;
    // A tap beside the card.
    virtual void SetFullScreenCloseButtonEnabled(bool isEnabled) = 0;
};
}
