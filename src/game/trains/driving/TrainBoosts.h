#pragma once

#include "core/notifications/Notification.h"
#include "game/trains/looks/TrainVFXType.h"

namespace game
{
class BasicTrain;

// What boosters do to a train: it runs faster for a while, in a cape and with lightning. In a warp gate only its light is seen.
class TrainBoosts
{
public:
    explicit TrainBoosts(BasicTrain& car) : m_Car(car) {}

    void AddBooster(eTrainVFXType effect);
    // As many as the track gives.
    void Take(const sNotification& news);
    void ClearSpeedBoosts();
    // They have worn off.
    void HideInConvoy();

    void ActivateWarpspaceMode();
    void DeactivateWarpspaceMode();
    // Its body is seen again, whatever has become of the gate.
    void LeaveWarpspace();

private:
    BasicTrain& m_Car;
    bool m_IsInWarpspaceMode = false;
};
}
