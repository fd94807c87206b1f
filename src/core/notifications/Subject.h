#pragma once

#include "core/notifications/IObserver.h"

namespace game
{
class BaseSubject;

// A component with news for others.
class Subject : public Component, public ISubject
{
    ENGINE_CLASS(Subject, Component)

public:
    void RegisterObserver(Ref<IObserver> observer) override;
    void UnregisterObserver(Ref<IObserver> observer) override;
    void NotifyObservers(const Value& arguments = {}) override;

protected:
    // Forgets the observers.
    void OnDestroy() override;

private:
    const std::shared_ptr<BaseSubject>& Observers();

    // Most subjects are never observed, so it is made on first use.
    std::shared_ptr<BaseSubject> m_BaseSubject;
};
}
