#pragma once

#include "engine/Engine.h"

namespace game
{
class IObserver;

// Something that has news for others: a button, a train, the flow of screens.
class ISubject
{
public:
    // Once, however often it is asked for.
    virtual void RegisterObserver(Ref<IObserver> observer) = 0;
    virtual void UnregisterObserver(Ref<IObserver> observer) = 0;
    // Most news is a sNotification; some subjects send a plain value.
    virtual void NotifyObservers(const Value& arguments = {}) = 0;

protected:
    ~ISubject() = default;
};
}
