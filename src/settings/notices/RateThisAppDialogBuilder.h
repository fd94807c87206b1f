#pragma once

#include "engine/Engine.h"

namespace game
{
// Asks parents to rate the game.
class RateThisAppDialogBuilder
{
public:
    // Whoever says yes passes a gate first, with so many tries.
    bool m_UseAgeGate = true;
    int m_MaxAgeGateAttempts = 2;

    Event<>& Closed() { return m_Closed; }

    void Show() const;

private:
    static void ShowAgeGate(int attempts);

    Event<> m_Closed;
};
}
