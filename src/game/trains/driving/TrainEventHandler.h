#pragma once

#include "core/notifications/Notification.h"
#include "core/notifications/Subject.h"

namespace game
{
// Through it a car learns what happens to it: a ramp, a station, another car. The driving camera and the car's own parts
// listen too.
class TrainEventHandler : public Subject
{
    ENGINE_CLASS(TrainEventHandler, Subject)

public:
    // With any values: `HandleEvent("SpeedBoostTrigger", 2, eTrainVFXType::BOOST)`.
    template <class... Args>
    void HandleEvent(std::string key, Args&&... values)
    {
        NotifyObservers(sNotification(std::move(key), std::forward<Args>(values)...));
    }
};
}
