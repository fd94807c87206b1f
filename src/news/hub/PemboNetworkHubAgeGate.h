#pragma once

#include "engine/Engine.h"
#include "persistence/time/DurationTracker.h"
#include "settings/gates/AgeGate.h"

namespace game
{
struct CachedAd;

// Asks for a grown-up before a tap on the card leads out of the game.
class PemboNetworkHubAgeGate : public Object
{
public:
    // Whoever opens it hears this first.
    Event<AgeGate::eResult> Closed;

    // The icon that was tapped is part of the question.
    void Show(const CachedAd& ad);

private:
    void OnOpened();
    void OnClosed(AgeGate::eResult result);
    static void SetHubCameraEnabled(bool isEnabled);

    DurationTracker m_DurationTracker;
};
}
