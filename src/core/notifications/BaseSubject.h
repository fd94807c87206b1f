#pragma once

#include "core/extensions/LiveList.h"
#include "core/notifications/IObserver.h"

namespace game
{
// The observers of one subject, in the order in which they registered. Those that are destroyed hear nothing more.
class BaseSubject : public Object, public ISubject
{
public:
    BaseSubject() : m_Subject(this) {}
    // Observers are told of this subject in place of the list itself.
    explicit BaseSubject(Ref<ISubject> subject) : m_Subject(subject) {}

    void RegisterObserver(Ref<IObserver> observer) override;
    void UnregisterObserver(Ref<IObserver> observer) override;
    // Also reaches those that register meanwhile. What an observer throws ends the pass and reaches the caller.
    void NotifyObservers(const Value& arguments = {}) override;

private:
    Ref<ISubject> m_Subject;
    LiveList<IObserver> m_ObserverList;
};
}
